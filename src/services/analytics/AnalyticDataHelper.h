#pragma once

#include <string>

#include "engine/core/Listeners.h"
#include "services/analytics/AnalyticsService.h"
#include "shell/core/AnalyticsEventId.h"
#include "shell/core/ComponentSingleton.h"

namespace skip {

class SongData;

// What a single player does, and what is known of them: a second kind of
// report, with names of its own. One saved switch turns off both kinds.
class AnalyticDataHelper : public ComponentSingleton<AnalyticDataHelper> {
 public:
  static bool OpenTrack();  // the switch, as it stood at the start
  static void Track(const std::string& name, ReportValues values = {});
  static void Track(AnalyticsEventId id, ReportValues values = {}) {
    Track(std::string(NameOf(id)), std::move(values));
  }
  // For guests, who may add what they know of it.
  Listeners<const std::string&, ReportValues&> tracking;
  // Which song it is; all of a player's own are called the same.
  static ReportValues About(const SongData& song);
  static void SetUserProperty(const std::string& name, ReportValue value);
  static void SetTotalStarNew(int stars) { SetUserProperty("total_star", stars); }
  // These grow for as long as the game is installed.
  static void SetAddTotalGameTime(double seconds);
  static void SetAddTotalCar(int cards);

  // Where the player is and what they touch there; the first page of a run says that
  // the start has gone well. Values of its own take the place of the page's name and song.
  static void SetPageShow(const std::string& page, ReportValues values = {}, int songId = 0);
  static void SetButtonClick(const std::string& button, const std::string& page, int songId);

  void OnStarted() override;
  void OnPause(bool paused) override;
  void OnQuit() override { RecordGameTime(); }

 private:
  void OnInstance() override;
  Sequence TellOfStart();
  void RecordGameTime();                         // tells of the stretch of play that ends now
  double stretchBegan = 0, sessionDuration = 0;  // seconds
};

}  // namespace skip
