#pragma once

#include <string>

#include "shell/doors/Adverts.h"

namespace skip {

struct AdEvent;

// Tells the makers what becomes of each advert, and of each wish for one.
class AdReports {
 public:
  static void Hear(const AdEvent& event, RewardAdType purpose);
  // A unit is asked for at the service.
  static void Requested(const std::string& unit);
  // A moment for an advert has come; whether a native one could serve.
  static void Placed(const std::string& place, bool native);
};

}  // namespace skip
