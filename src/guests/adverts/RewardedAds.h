#pragma once

#include <functional>
#include <string>

#include "engine/core/Component.h"
#include "shell/doors/Adverts.h"

namespace skip {

// Shows an advert where a reward asks for a quiet pause: the best paid one that
// is there. If there is none it looks for one, for a few seconds.
class RewardedAds : public Component {
 public:
  void OnCreated() override;

 private:
  using Ended = std::function<void(bool earned)>;
  struct Request {
    RewardAdType purpose;
    Ended ended;
  };
  void Take(const Request& request);
  static std::string Best();
  static void Show(const std::string& unit, const Request& request);
  Sequence Wait(Request request);
  SequenceHandle waiting;
};

}  // namespace skip
