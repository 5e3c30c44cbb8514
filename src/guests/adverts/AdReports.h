#pragma once

#include <string>

#include "shell/doors/Adverts.h"

namespace skip {

enum class AdFormat;
struct AdEvent;

// Tells the makers what becomes of each advert, and of each wish for one.
class AdReports {
 public:
  static std::string NameOf(AdFormat format);
  static void Hear(const AdEvent& event, RewardAdType purpose);
  // The unit that is about to be shown, of all that stood ready.
  static void Chosen(const std::string& unit);
  // A unit is asked for at the service.
  static void Requested(const std::string& unit);
  // A moment for an advert has come; whether a native one could serve.
  static void Placed(const std::string& place, bool native);
};

}  // namespace skip
