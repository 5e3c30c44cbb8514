#pragma once

#include <initializer_list>
#include <string>
#include <string_view>
#include <utility>

#include "services/analytics/AnalyticsService.h"
#include "shell/core/AnalyticsEventId.h"

namespace skip {

// Reports what happens in the game. Every report also says whether the player
// has been here before and, if `paged`, on which screen it happened. It can be
// called at any time and never fails.
class AnalyticHelper {
 public:
  // Once, early in each start: settles whether the player has been here before.
  static void Initialize();
  static bool IsReturning();

  static void QVFireEvent(AnalyticsEventId id, ReportValues values = {}, bool paged = true,
                          bool reportAttribution = false);
  static void QVFireEvent(const std::string& name, ReportValues values = {}, bool paged = true,
                          bool reportAttribution = false);
  static void QVSongEvent(AnalyticsEventId id, int songId, ReportValues values = {},
                          bool reportAttribution = false);
  static void QVEquipEvent(AnalyticsEventId id, const std::string& equipment,
                           ReportValues values = {}, bool reportAttribution = false);

  // Of a number that has just grown: some have an event of their own.
  using Milestones = std::initializer_list<std::pair<int, AnalyticsEventId>>;
  static void QVMilestone(int number, Milestones events);

  // A song has begun, was played well, or was not. Only the log hears of these.
  static void StartLevel(int songId);
  static void FinishLevel(int songId);
  static void FailLevel(int songId);

  // The player is on this screen now; and the first time ever that this one came up.
  static void SetLocaltion(std::string_view window);
  static void FirstShowWndEvnet(std::string_view window);

 private:
  static void SendEvent(const std::string& name, const ReportValues& values,
                        bool reportAttribution);
};

}  // namespace skip
