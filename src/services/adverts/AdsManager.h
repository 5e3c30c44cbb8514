#pragma once

#include <string>

#include "shell/doors/Adverts.h"

namespace skip {

// Offers a reward for a quiet pause (HouseCards): not too soon after the last
// one, and not for ever in one day. Whoever gets none is told why.
class AdsManager : public Adverts {
 public:
  static constexpr int kMostADay = 30;

  bool AreOffered() const override;
  void ShowRewardAd(RewardAdType type, std::function<void()> refused,
                    RefTo<AdRewardReceiver> source, std::string_view place) override;

 private:
  bool IsTooSoon() const;
  static int RewardsToday();
  static bool IsOverRewardAstrict();  // enough for today
  static void ReportRequest(const std::string& place);
};

}  // namespace skip
