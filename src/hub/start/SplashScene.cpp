#include "hub/start/SplashScene.h"

#include <algorithm>

#include "data/account/PlayerAccount.h"
#include "data/state/GameState.h"
#include "data/state/RecordStore.h"
#include "data/state/TestGroups.h"
#include "data/tables/SongTable.h"
#include "engine/audio/Audio.h"
#include "engine/core/Messages.h"
#include "engine/core/Schedule.h"
#include "engine/core/Tween.h"
#include "engine/core/World.h"
#include "engine/files/Preferences.h"
#include "engine/host/Device.h"
#include "engine/render/Animator.h"
#include "engine/render/Camera.h"
#include "engine/ui/Groups.h"
#include "engine/ui/Image.h"
#include "engine/ui/LastPicture.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "hub/GameFlow.h"
#include "hub/start/HomeScene.h"
#include "hub/start/MainScript.h"
#include "shell/FixedKeys.h"
#include "shell/MessageNames.h"
#include "shell/TextKeys.h"
#include "shell/core/Reports.h"
#include "shell/debug/Commands.h"
#include "shell/doors/Resources.h"
#include "shell/doors/Screens.h"
#include "shell/util/Format.h"
#include "shell/util/MathUtil.h"

namespace skip {

// Said only once, so not over the road, where it would hide the next stones.
static Sequence TellOfFullDisk() {
  constexpr float kToRead = 4;
  do co_await NextFrame{};
  while (engine().inPlay);
  screens().ShowToast(screens().Text(TextKeys::SavedNotKept), kToRead);
}

static const Registered<SplashScene> registered{
    "SplashScene",
    {
        Field("howFar", &SplashScene::howFar),
        Field("loadBar", &SplashScene::loadBar),
        Field("showTipObject", &SplashScene::showTipObject),
        Field("curtain", &SplashScene::curtain),
        Field("lastSeen", &SplashScene::lastSeen),
    }};

namespace {
constexpr int kLong = 60;       // where the bar stands after half a second
constexpr float kTitle = 1.2f;  // seconds in which the game says its name to a new player
}  // namespace

void SplashScene::OnStarted() { Run(MainScript::OrQuit(Start())); }
void SplashScene::OnDestroyed() { gameState().InSplash = false; }

int SplashScene::ChooseFrameRate() {
  GameState& state = gameState();
  state.PhoneLevel = GameState::DeviceLevel();
  return state.PhoneLevel > 3 || !state.LimitFrameSwitch ? 60 : 30;
}

static const RegisteredCommand halfRate{104, "half-rate", [] {
                                          bool& limited = gameState().LimitFrameSwitch;
                                          limited = !limited;
                                          engine().frameRate = SplashScene::ChooseFrameRate();
                                        }};

Sequence SplashScene::Start() {
  const double began = engine().clock.Now();
  engine().frameRate = ChooseFrameRate();
  gameState().InSplash = true;
  RecordStore::Instance().InitRecordData();
  Reports::Event(AnalyticsEventId::qv_sound);
  resources().ApplySoundSwitches(gameState().IsMusicOn == 1, gameState().IsSoundOn == 1);
  Reports::Event(AnalyticsEventId::qv_language);
  screens().InitLanguage();  // first: what follows may have something to say
  Reports::Event(AnalyticsEventId::qv_initgame);
  MainScript& main = MainScript::Instance();
  main.Initialize();

  for (int progress = 10; !main.Ready(); progress = std::min(progress + 10, 90)) {
    ShowProgress(progress);
    howFar->SetActive(progress >= kLong);
    co_await Seconds{0.1f};
    GameFlow::HideSplash();
  }
  GameFlow::SetChannelJava(gameState().InstallChannel);
  engine().device->KeepAwake(true);
  CountReturn();
  co_await TellOfSavedValues();
  main.In(2, [] {  // on the first screen; a sound server has answered by then, or is stuck
    if (!engine().audio->HasDevice()) GameFlow::ShowToast(TextKeys::NoSoundDevice);
  });
  const double seen = engine().clock.Now() - began;
  const bool intoSong = ChooseSong();
  if (intoSong) {
    co_await Seconds{std::max(kTitle - static_cast<float>(seen), 0.0f)};
    co_await KeepLake();
  }
  co_await HandOver(std::string(intoSong ? SceneNames::Song : SceneNames::Home));
}

Sequence SplashScene::TellOfSavedValues() {
  Preferences& saved = *engine().preferences;
  saved.stopped.Add(MainScript::Instance(), [] { MainScript::Instance().Run(TellOfFullDisk()); });
  constexpr std::string_view kTexts[] = {"", TextKeys::SavedInUse, TextKeys::SavedNotKept,
                                         TextKeys::SavedMended, TextKeys::SavedSetAside};
  std::string_view key = kTexts[static_cast<int>(saved.AsFound())];
  if (key.empty()) co_return;
  const std::string barred = saved.Barred();
  if (saved.AsFound() == Preferences::Found::Closed && !barred.empty()) key = TextKeys::SavedBarred;
  screens().ShowMessage(FormatText(screens().Text(key), barred), [self = Ref(this)] {
    if (self) self->told = true;
  });
  co_await Until{[this] { return told; }};
}

bool SplashScene::ChooseSong() {
  GameState& state = gameState();
  if (state.KnowsTheGame()) state.NeedTutorial = 0;  // who plays the first song again may leave it
  if (state.NeedTutorial != 0) {
    HomeScene::ChooseFirstSong();
    Reports::Event(AnalyticsEventId::qv_enterguild);
    return true;
  }
  if (state.OtherChannel != TestGroups::LastSong) {
    Reports::Event(AnalyticsEventId::qv_entergame);
    return false;
  }
  const SongRef last = SongTable::Instance().GetItem(state.LastPlaySongId);
  state.IsFirstOld = last && last->IsOpen();  // it may have been free yesterday
  if (state.IsFirstOld) state.SetPlaySong(last);
  return state.IsFirstOld;
}

Sequence SplashScene::HandOver(std::string scene) {
  Reports::Event(AnalyticsEventId::qv_HomeStar);
  for (float waited = 0; engine().messages->Ask(MessageNames::StartWaits);
       waited += engine().clock.FrameTime()) {
    ShowProgress(std::min(95 + static_cast<int>(waited), 99));
    if (waited > 0.5f) howFar->SetActive(true);
    co_await NextFrame{};
  }
  ShowProgress(99);
  SceneLoad load = GameFlow::LoadSceneOnTop(scene);
  co_await Until{[&load] { return load.Done(); }};
  if (load.Failed()) {
    scene = SceneNames::Home;
    load = GameFlow::LoadSceneOnTop(scene);
    co_await Until{[&load] { return load.Done(); }};
  }
  if (load.Failed()) throw std::runtime_error("there is no home");
  ShowProgress(100);
  GameFlow::SetActiveScene(scene);
  co_await NextFrame{};
  Reports::Event(AnalyticsEventId::qv_HomeEnd);
  gameState().GetIsLowerBy3G();
  if (scene == SceneNames::Song) {
    co_await Until{[this] { return songStands; }};
    curtain->Add<RayCaster>().SetEnabled(false);  // the song can be begun already
  }
  co_await FadeOut();
  engine().world->Unload(std::string(SceneNames::Start));
}

// The song's lake is another one. It shows through the last picture of this one.
Sequence SplashScene::KeepLake() {
  engine().messages->Answer(MessageNames::LevelReady, *this, [this] {
    songStands = true;
    return false;
  });
  co_await KeepPicture(engine().world->FindComponent<Camera>(), lastSeen);
}

Sequence SplashScene::FadeOut() {
  // What was still to come, such as the game's name, would shine through the first screen.
  std::vector<Animator*> parts;
  curtain->CollectBelow(parts);
  for (Animator* part : parts) part->SetEnabled(false);
  AlphaGroup& group = *curtain->Get<AlphaGroup>();
  Animate(group, group.alpha, 0, 0.5f).In(Ease::OutCubic);  // its words leave room soon
  co_await Seconds{0.5f};
}

void SplashScene::ShowProgress(int percent) {
  percent = std::min(percent, 100);
  loadBar->SetValue(static_cast<float>(percent));
  showTipObject->SetText(MathUtil::ToPercent(static_cast<float>(percent) / 100));
}

// The days after the first one on which it matters whether a player is back.
void SplashScene::CountReturn() {
  Saved<std::string>& first = gameState().mAccount->FirstOpenGameTime;
  if (first == "") first = ShortDateText(Now());
  const int days = DayOfYear(Now()) - DayOfYear(ParseDate(first.Get()).value_or(kLongAgo));
  if (days == 1) Reports::Milestone(NameOf(AnalyticsEventId::user_homevisit_2nd));
  if (days == 3) Reports::Milestone(NameOf(AnalyticsEventId::user_homevisit_3rd));
  if (days == 7) Reports::Milestone(NameOf(AnalyticsEventId::user_homevisit_7th));
}

}  // namespace skip
