#pragma once

#include <array>

#include "shell/doors/Adverts.h"
#include "ui/windows/Window.h"

namespace skip {

class UIRewardIcon;
struct RewardData;

// Three rewards, for a good start or for a newcomer: one is for the taking, all
// of them for a house card. Only after a moment they can be declined.
class RewardListWnd : public WindowBase<RewardListWnd>, public AdRewardReceiver {
 public:
  static void ShowWnd(bool isWelldone);
  void OnAdRewarded() override;

 protected:
  void OnCreate() override;
  void OnClose() override;

 private:
  void Fill(bool isWelldone);
  void SetIconData(std::size_t index, const RewardData& reward);
  void OnPicked(const UIRewardIcon& picked);

  std::array<Ref<UIRewardIcon>, 3> icons;
  std::string kind;  // for the reports
};

}  // namespace skip
