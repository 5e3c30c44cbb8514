#include "gameplay/loading/LevelScene.h"

#include <algorithm>
#include <utility>

#include "data/account/PlayerAccount.h"
#include "data/state/GameState.h"
#include "data/state/TestGroups.h"
#include "data/tables/SmallTables.h"
#include "data/tables/SongTable.h"
#include "data/tables/ThemeColorTable.h"
#include "engine/core/Log.h"
#include "engine/core/Registered.h"
#include "engine/core/Schedule.h"
#include "engine/core/World.h"
#include "engine/host/Device.h"
#include "engine/render/Camera.h"
#include "gameplay/SongEffects.h"
#include "gameplay/SongScreens.h"
#include "gameplay/loading/GameSceneSetup.h"
#include "hub/GameFlow.h"
#include "hub/HintFlow.h"
#include "resources/audio/AudioClipLoader.h"
#include "shell/FixedKeys.h"
#include "shell/TextKeys.h"
#include "shell/core/Reports.h"
#include "shell/doors/Resources.h"
#include "shell/doors/Screens.h"

namespace skip {

class NoNetworkWnd;

static const Registered<LevelScene> registered{
    "LevelScene", {Field("sceneRotation", &LevelScene::sceneRotation)}};

namespace {

constexpr int kLake = SceneTable::kNeeded;
constexpr int kLesson = 1001;      // the song that teaches how to play
constexpr int kLastInTurn = 4008;  // of the pebbles that a test group wears one after another
constexpr float kPatience = 20;    // seconds in which nothing comes of a song of the game
constexpr float kUntilReturn = 5;  // after which the player may turn back
// Why a song does not come: below the cover stands its name.
constexpr float kToRead = 2, kAboveCover = 720;

// A new player sees the game's title until the road lies, and nothing half made behind
// it: the evening's plain colour where the picture of the lake is missing.
class ClosedEye {
 public:
  ClosedEye() {
    // That of the title is still there, too.
    const std::vector<Camera*> eyes = engine().world->FindComponents<Camera>();
    if (!gameState().InTutorial() || eyes.empty()) return;
    camera = eyes.back();
    layers = std::exchange(camera->layers, 0);
    clear = std::exchange(camera->clear, ClearMode::Color);
  }
  ~ClosedEye() {
    if (!camera) return;
    camera->layers = layers;
    camera->clear = clear;
  }
  ClosedEye(const ClosedEye&) = delete;

 private:
  Ref<Camera> camera;
  int layers = 0;
  ClearMode clear{};
};

}  // namespace

void LevelScene::Initialize() {
  resources().StopDownloads();  // before the loading screen asks for its pictures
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
  state.sceneId = ChoosePlace(song);
  ThemeColorTable::Instance().RandomTheme(song.SceneTheme);

  if (state.OtherChannel == TestGroups::PebblesInTurn) {
    state.mAccount->SelectedWeaponId = ChangeSkinId;
    ChangeSkinId = ChangeSkinId < kLastInTurn ? ChangeSkinId + 1 : kFirstPebbleInTurn;
  }

  // It shows where to hop until it has been finished once.
  Saved<int>& guide = state.mAccount->XJGuide;
  if (guide != 2) guide = song.SongId == kLesson ? 1 : 0;
}

int LevelScene::ChoosePlace(const SongData& song) {
  int chosen = song.Scene;
  if (!sceneRotation.empty()) {
    const auto turn = static_cast<std::size_t>(std::max<int>(SceneRotationIndex, 0));
    const std::size_t now = turn < sceneRotation.size() ? turn : 0;
    chosen = sceneRotation[now];
    SceneRotationIndex = static_cast<int>(now) + 1;
  }
  if (gameState().lockScene) chosen = gameState().lockSceneId;
  return SceneTable::Instance().ContainsItem(chosen) ? chosen : kLake;
}

// A place that cannot be shown as it should be leaves the song to the lake.
Sequence LevelScene::LoadPlace() {
  Saved<int>& id = gameState().sceneId;
  while (place.empty()) {
    const Held<SceneData> row = SceneTable::Instance().GetItem(id);
    place = row ? row->Name : std::to_string(id);
    const SceneLoad load = GameFlow::LoadSceneOnTop(place);
    co_await Until{[&load] { return load.Done(); }};
    const auto* surroundings = engine().world->FindComponent<Surroundings>();
    if (!load.Failed() && (!surroundings || surroundings->IsWhole())) co_return;

    if (!load.Failed()) engine().world->Unload(place);
    const std::string broken = std::exchange(place, "");
    if (id == kLake) co_return;
    Log::Error("the place \"" + broken + "\" is not whole; the song is played at the lake");
    id = kLake;
    co_await NextFrame{};  // by then it is gone
  }
}

Sequence LevelScene::LoadSong() {
  const ClosedEye untilItStands;
  ChooseSong();
  const SongRef song = gameState().playSong;
  const bool playerSong = song->SelfPlayAudio == 1;

  const auto lastNews = std::make_shared<double>(engine().clock.Now());
  files.Fetch(*song, [lastNews, come = 0.0f](float share) mutable {
    if (share > std::exchange(come, share)) *lastNews = engine().clock.Now();
    songScreens().UpdateProgress(static_cast<int>(share * 100));
  });
  DelayHandle wayBack = In(kUntilReturn, [] { songScreens().ShowReturn(true); });
  co_await Until{[this, playerSong, &lastNews] {
    const bool late = engine().clock.Now() - *lastNews > kPatience;
    return !files.Waiting() || (late && !playerSong);
  }};
  wayBack.Cancel();
  if (!files.Waiting() && playerSong && songScreens().LaysNewRoad(*song))
    co_return GameFlow::LoadScene(SceneNames::Home);
  if (files.Waiting() || !files.Take()) {
    co_await GoHome(playerSong);
    co_return;
  }

  gameState().PlaySongLength = files.length;
  songScreens().FillUp();
  co_await LoadPlace();
  if (place.empty()) {
    co_await GoHome(playerSong);
    co_return;
  }
  // What the song makes belongs to its surroundings and goes with them.
  GameFlow::SetActiveScene(place);
  songScreens().UpdateProgress(100);
  GameFlow::StopBackMusic();
  if (SongTable::Instance().ContainsItem(song->SongId)) {  // home shows it, and plays it
    gameState().LastPlaySongId = song->SongId;
    if (song->Access() == SongAccess::Owned) gameState().LastOwnSongId = song->SongId;
  }
  if (!GameSceneSetup::InitGameScene(place, std::move(files.notes), std::move(files.hardNotes))) {
    co_await GoHome(playerSong);
    co_return;
  }
  Reports::Event(AnalyticsEventId::qv_HomeMid);
}

Sequence LevelScene::GoHome(bool playerSong) {
  const std::string_view fault = AudioClipLoader::Instance().WhyNoDIY();
  if (!playerSong && !engine().device->NetworkReachable())
    GameFlow::OpenWnd<NoNetworkWnd>();
  else
    GameFlow::ShowToast(!playerSong     ? TextKeys::SongLoadFailed
                        : fault.empty() ? TextKeys::OwnSongLoadFailed
                                        : fault,
                        kToRead, kAboveCover);
  co_await Seconds{playerSong ? 2.0f : 0.5f};
  GameFlow::LoadScene(SceneNames::Home);
}

}  // namespace skip
