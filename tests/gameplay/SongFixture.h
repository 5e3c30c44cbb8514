#pragma once

#include <algorithm>
#include <string>
#include <vector>

#include "data/account/PlayerAccount.h"
#include "data/state/GameState.h"
#include "data/tables/SongData.h"
#include "engine/EngineFixture.h"
#include "engine/core/Input.h"
#include "engine/core/Messages.h"
#include "engine/core/Prototype.h"
#include "engine/host/DriveProbe.h"
#include "gameplay/ball/BallCtrl.h"
#include "gameplay/road/BlockTrigger.h"
#include "gameplay/road/RunGameController.h"
#include "gameplay/song/GameScene.h"
#include "gameplay/song/PlayStats.h"
#include "shell/MessageNames.h"
#include "shell/core/EventBus.h"

namespace skip {

// A song with a chart made by the test, on the game's own road, and a finger
// that can play it. There are no screens: the test is the one who starts it.
class SongTest : public EngineTest {
 protected:
  SongTest() {
    std::filesystem::copy(CONTENT_FOLDER "/templates", package.path + "/templates",
                          std::filesystem::copy_options::recursive);
    package.Write("tables/WeaponData.txt", "pebbles\nId\tInfo\n4001\tPebble4001\n");
    Restart();

    gameState().mAccount = Held<PlayerAccount>::Make();
    gameState().playSong = Held<SongData>::Make();
    gameState().playSong->SongId = 1;
  }

  static ChartNote Note(float seconds, int line = 256, int kind = 0, float end = 0) {
    ChartNote note;
    note.StartTime = seconds * 1000;
    note.EndTime = end * 1000;
    note.Line = line;
    note.IsHit = kind;
    note.Init();
    return note;
  }

  GameScene& Load(std::vector<ChartNote> notes) {
    Object& made = engine().templates->Load("song/GameScene")->Instantiate();
    GameScene& song = *made.Get<GameScene>();
    song.normalNoteData = std::move(notes);
    song.Initialize();
    song.ChooseDifficulty();
    Frames(30);
    return song;
  }
  void Start() { engine().messages->Send(MessageNames::LevelStart); }

  // One frame with the finger where the script's finger would be.
  void PlayFrame(double elapsed = 1.0 / 60) {
    for (DriveProbe* probe : DriveProbe::All())
      if (const auto place = probe->SteerTo(how)) {
        engine().input->Push(
            {finger ? InputEvent::Kind::Move : InputEvent::Kind::Down, 0, *place, {}});
        finger = true;
      }
    Frames(1, elapsed);
  }
  void Play(double seconds) {
    for (int i = 0; i < seconds * 60; ++i) PlayFrame();
  }

  DriveProbe::Steering how = DriveProbe::Steering::Land;
  bool finger = false;
};

}  // namespace skip
