#pragma once

#include "engine/core/Sequence.h"
#include "shell/core/ComponentSingleton.h"
#include "shell/core/TimeEventManager.h"

namespace skip {

// The one object that is there from the first frame to the last. It gets the
// game ready: fetches what the server has new, reads the tables and the
// player's account, sets up what all screens share. Until Ready nothing that
// needs game data may run. Work that must outlive its scene runs on it, too.
class MainScript : public ComponentSingleton<MainScript>, public DailyRefreshListener {
 public:
  // Begins to get the game ready. Every scene asks for it, only the first call counts.
  void Initialize();
  bool Ready() const { return ready; }
  static Until WaitForReady();
  // Runs a part of the start. Where it fails the player is told, instead of a bar
  // that stands still.
  static Sequence OrQuit(Sequence part);

  // A scene has been set up and may be seen: what covers its loading goes in a moment.
  void LevelLoadFinish();

  // Seconds in which the game could be seen, since it was started.
  float PlayDuration() const;

  void OnStarted() override;
  void OnDailyRefresh() override;  // midnight, while the game runs

 private:
  Sequence UpdateFinish();
  Sequence SceneEntered();
  static void ResetDailyCounters();
  static void CheckFirstOpen();

  bool initDone = false, ready = false;
};

}  // namespace skip
