#pragma once

#include <deque>
#include <string>
#include <vector>

#include "data/Held.h"
#include "engine/core/Component.h"
#include "gameplay/notes/NoteData.h"
#include "gameplay/song/NoteSounds.h"

namespace skip {

class RunGameController;
class SceneColors;
class SongData;

// One song while it is played, from the screen before its start to its result.
// It holds the song's clock, and keeps the music in step with it, also after a
// pause or a revive: the music plays at the clock's time less the delay that the
// player has set.
class GameScene : public Component {
 public:
  // The song that is loaded, or none.
  static GameScene* Instance();
  static bool Plays();  // there is one, and its clock runs
  static bool Rests();  // in the middle of a hop, and all that goes with the pebble rests, too

  // --- handed in before Initialize
  std::vector<ChartNote> normalNoteData, hardNoteData;
  std::string mSceneName;  // the scenery

  float musicFrom = 0;      // second of the recording in which the song begins
  bool keepsResult = true;  // a run is worth something

  // Lays an empty road and opens the screen on which the player starts.
  void Initialize();
  // Lays the road for the song's saved mode.
  void ChooseDifficulty();
  // What the mode asks for. A hard road is the other way round each time.
  std::vector<ChartNote> NextNotes();

  // --- where the run stands: nobody else keeps it
  enum class Stage {
    Ready,    // the road lies, the player may start
    Resting,  // paused, or counting down
    Playing,
    Won,     // behind the last stone, while the song still sounds
    Fallen,  // it may be brought back
    Over,
  };
  bool IsPlaying() const { return stage == Stage::Playing || stage == Stage::Won; }
  bool isEnd() const { return stage >= Stage::Won; }
  bool HasFallen() const { return stage == Stage::Fallen; }

  // --- the song's clock, in seconds; it runs while the song plays
  double mPassedTime = 0;
  float GetEndPointTime() const;
  float GetEndPos() const;  // the same on the road
  // More road behind the last stone, from the first whole beat after `gap` seconds on. The
  // clock runs on; the music begins anew with the lap.
  void AddLap(std::vector<ChartNote> notes, int round, float gap);
  void SetPace(float factor);  // of clock and music, up to the next play
  static float MusicDelay();   // by which the music is behind it, as the player has set
  double ChartTime() const { return mPassedTime - laps.front().begin; }  // since the lap began
  // The clock's second at which the recording begins, in each lap anew.
  float MusicBegin() const { return laps.front().begin - musicFrom; }
  double MusicTime() const { return mPassedTime - MusicBegin(); }
  float LapEnd() const { return laps.front().end; }
  float GetProgress() const;  // 0 to 1, of the lap; in cup mode on the way through both
  float SongPlayed() const;   // 0 to 1; all of it from the second lap on

  // --- for the screens
  void PauseGame();
  void CloseCountDown();  // goes on at once
  void StopPlay();        // the run has ended, unless a revive brings it back
  void FinishLevel();     // the song is over; its music fades
  void ShowGameOver();    // keeps what the run was worth, then shows it

  // --- for the road
  void Die();                 // the pebble has missed
  static void ShakeCamera();  // it has lost a life
  // So many seconds of play in which it cannot.
  void Protect(float seconds) { protectedUntil = mPassedTime + seconds; }
  bool IsProtected() const { return mPassedTime < protectedUntil; }
  // The second of the stone on which the next revive begins; below 0: on the one that was missed.
  float CheckPointTime = -1;

  NoteSounds sounds;

  Ref<RunGameController> mRoadGame;

  void OnCreated() override;
  void OnFrame() override;
  void OnPause(bool paused) override;
  void OnFocus(bool focused) override;
  void OnQuit() override;
  void OnDestroyed() override;

 private:
  void Enter(Stage next);

  // --- set-up (GameScene.cpp)
  Sequence SetUp();
  void OfferStart();
  void ResetPlay();
  void PickColors();

  // --- play (GamePlay.cpp)
  void OnPlayGame();
  void LookAway();
  Sequence Play();
  void Go();
  void Halt(Stage next);
  Sequence StartMusic();
  void KeepMusicInStep();
  void ProcessMusicError(float ahead);
  void BeginLap();
  void FireColorEvents();
  void OnResumeGame();
  Sequence Resume(int seconds);

  // --- ends (GameEnd.cpp)
  void GameOver(float delay);
  void SettleRun();      // whichever way it ends; nothing when that has been done
  void SettleUnshown();  // no result comes that would count it up
  Sequence EndRun(bool fallen);
  void ReplayGame(int mode);
  void ReviveGame();
  void GoBackTo(float second);

  Stage stage = Stage::Ready;
  struct Lap {
    float begin = 0, end = 0;
    int round = 0;
  };
  std::deque<Lap> laps{{}};  // the one that is played, and those that follow
  SongMode mode = SongMode::Normal;
  bool mirrored = false;  // the hard road, every second time
  std::vector<TimedSceneEvent> colorEvents;
  Ref<SceneColors> mColorController;
  float pace = 1;
  double protectedUntil = 0;
  int framesApart = 0;       // clock and music
  float catchingUp = 1;      // how much faster the clock runs until they are together
  bool inStep = false;       // they have been together since the music began
  Held<SongData> unsettled;  // the song of a run that has begun and is not in the books yet
  bool musicFades = false;   // the song has ended by itself
  bool endEventSent = false;
  SequenceHandle starting, music, resuming;  // what sets clock and music going
  SequenceHandle ending;
};

}  // namespace skip
