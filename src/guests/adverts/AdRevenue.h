#pragma once

namespace skip {

struct AdEvent;

// What adverts earn, for the makers' figures: by day, and in sums that report
// when they have grown enough.
class AdRevenue {
 public:
  static void Hear(const AdEvent& event);
  static void CalRevenue(const AdEvent& paid);
  static void CalRevenue(double more);  // to the total of all adverts
  // From the first advert that loads on a day: how much the player's time is worth.
  static void SetDayEcpm(double revenue);
  static void SetMaxReportKeywords();
};

}  // namespace skip
