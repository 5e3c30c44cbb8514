#include "gameplay/loading/LevelScene.h"

#include "data/account/PlayerAccount.h"
#include "data/state/GameState.h"
#include "data/tables/SongTable.h"
#include "data/tables/ThemeColorTable.h"
#include "engine/core/Log.h"
#include "engine/core/Registered.h"
#include "engine/core/Schedule.h"
#include "engine/core/World.h"
#include "gameplay/SongScreens.h"
#include "gameplay/loading/GameSceneSetup.h"
#include "hub/GameFlow.h"
#include "shell/FixedKeys.h"
#include "shell/TextKeys.h"
#include "shell/core/Reports.h"
#include "shell/doors/Resources.h"
#include "shell/doors/Screens.h"

namespace skip {

static const Registered<LevelScene> registered{"LevelScene"};

namespace {

constexpr int kSurroundings = 2024;  // of every song
constexpr int kLesson = 1001;        // the song that teaches how to play
constexpr float kPatience = 20;      // seconds for a packaged song
constexpr float kUntilReturn = 5;    // after which the player may turn back

}  // namespace

void LevelScene::Initialize() {
  SceneBase::Initialize();
  screens().SetInputMask(false);  // whoever started the song has left it on
}

Sequence LevelScene::SceneInitSequence() {
  co_await LoadSong();
  co_await SceneBase::SceneInitSequence();
}

void LevelScene::ChooseSong() {
  GameState& state = gameState();
  if (!state.playSong) state.SetPlaySong(SongTable::Instance().GetFirstSong());
  SongData& song = *state.playSong;
  state.sceneId = song.Scene = state.lockScene ? state.lockSceneId : kSurroundings;
  ThemeColorTable::Instance().RandomTheme(song.SceneTheme);

  // It shows where to hop until it has been finished once.
  Saved<int>& guide = state.mAccount->XJGuide;
  if (guide != 2) guide = song.SongId == kLesson ? 1 : 0;
}

Sequence LevelScene::LoadSong() {
  resources().StopDownloads();
  ChooseSong();
  const SongRef song = gameState().playSong;
  const bool playerSong = song->SongId < 0;

  files.Fetch(*song,
              [](float share) { songScreens().UpdateProgress(static_cast<int>(share * 100)); });
  const DelayHandle wayBack = In(kUntilReturn, [] { songScreens().ShowReturn(true); });
  const double started = engine().clock.Now();
  co_await Until{[this, playerSong, started] {
    const bool late = engine().clock.Now() - started > kPatience;
    return !files.Waiting() || (late && !playerSong);
  }};
  DelayHandle(wayBack).Cancel();
  if (!files.Complete()) {
    co_await GoHome(playerSong);
    co_return;
  }

  gameState().PlaySongLength = files.length;
  songScreens().FillUp();
  const std::string surroundings = std::to_string(song->Scene);
  const SceneLoad load = GameFlow::LoadSceneOnTop(surroundings);
  co_await Until{[&load] { return load.Done(); }};
  if (load.Failed()) {
    co_await GoHome(playerSong);
    co_return;
  }
  // What the song makes belongs to its surroundings and goes with them.
  GameFlow::SetActiveScene(surroundings);
  songScreens().UpdateProgress(100);
  GameFlow::StopBackMusic();
  gameState().LastPlaySongId = song->SongId;
  if (!GameSceneSetup::InitGameScene(surroundings, std::move(files.notes),
                                     std::move(files.hardNotes))) {
    co_await GoHome(playerSong);
    co_return;
  }
  Reports::Event(AnalyticsEventId::qv_HomeMid);
}

Sequence LevelScene::GoHome(bool playerSong) {
  GameFlow::ShowToast(playerSong ? TextKeys::OwnSongLoadFailed : TextKeys::SongLoadFailed);
  co_await Seconds{playerSong ? 2.0f : 0.5f};
  GameFlow::LoadScene(std::string(SceneNames::Home));
}

}  // namespace skip
