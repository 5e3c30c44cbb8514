#pragma once

#include <functional>
#include <string>

#include "engine/core/Component.h"

namespace skip {

// Shows an advert where a reward asks for a quiet pause: the best paid one that
// is there. If there is none it looks for one, for a few seconds.
class RewardedAds : public Component {
 public:
  using Ended = std::function<void(bool earned)>;
  void OnCreated() override;

 private:
  void Take(const Ended& ended);
  static std::string Best();
  Sequence Wait(Ended ended);
  SequenceHandle waiting;
};

}  // namespace skip
