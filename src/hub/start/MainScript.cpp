#include "hub/start/MainScript.h"

#include "data/account/Pebbles.h"
#include "data/account/PlayerAccount.h"
#include "data/state/GameState.h"
#include "data/state/TestGroups.h"
#include "data/tables/AllTables.h"
#include "data/tables/DailyFreeSongs.h"
#include "data/tables/SmallTables.h"
#include "engine/core/Messages.h"
#include "engine/host/Device.h"
#include "engine/render/Graphics.h"
#include "hub/GameFlow.h"
#include "shell/FixedKeys.h"
#include "shell/GameConst.h"
#include "shell/GameSettings.h"
#include "shell/GameTuning.h"
#include "shell/MessageNames.h"
#include "shell/TextKeys.h"
#include "shell/core/GameLog.h"
#include "shell/core/GameUtil.h"
#include "shell/core/Reports.h"
#include "shell/doors/Resources.h"
#include "shell/doors/Screens.h"

namespace skip {

static const Registered<MainScript> registered{"MainScript"};

namespace {

void ReadCoolDown(int row, float& seconds) {
  if (const auto setting = RemoteDataTable::Instance().GetItem(row))
    seconds = static_cast<float>(setting->DefaultHitSoundData);
}

}  // namespace

Until MainScript::WaitForReady() {
  return Until([] { return Instance().Ready(); });
}

void MainScript::OnStarted() {
  const int chosen = gameState().DebugLevel;
  const auto usual =
      gameSettings().Flag(SettingNames::Developer) ? EDebugLevel::Info : EDebugLevel::Warn;
  GameLog::SetDebugLevel(chosen >= 1 ? chosen : static_cast<int>(usual));
  GameFlow::SetVisualEffects(!gameState().IsLowLevel);
  CheckFirstOpen();
}

void MainScript::Initialize() {
  if (std::exchange(initDone, true)) return;
  ResetDailyCounters();
  TimeEventManager::Instance().AddDailyRefreshEvent(this);
  Reports::Event(AnalyticsEventId::qv_StartUp);
  resources().BeginUpdate(
      {.remoteUrl = gameSettings().Text(SettingNames::ResourceServer),
       .groups = {std::string(GameConst::RES_GROUP), std::string(GameConst::RES_GROUP1)},
       .checkUpdate = engine().device->NetworkReachable()},
      [] { Instance().Run(OrQuit(Instance().UpdateFinish())); });
}

Sequence MainScript::OrQuit(Sequence part) {
  try {
    co_await std::move(part);
  } catch (const std::exception& error) {
    GameLog::Error("The start has failed: {0}", error.what());
    screens().ShowMessage(screens().Text(TextKeys::ContentMissing), [] { engine().Quit(); });
  }
}

Sequence MainScript::UpdateFinish() {
  Reports::Event(AnalyticsEventId::qv_LoadConfig);
  // A table that is missing or has a broken row costs only what hangs on it;
  // without these there is no game.
  if (const auto missing = CreateAllConfigTables(); !missing.empty())
    throw std::runtime_error("there is no table " + missing.front());
  co_await NextFrame{};
  gameState().InitAllData();
  if (const auto first = GroupThemeTable::Instance().GetItem(1))  // until one has played elsewhere
    gameTuning().currentTheme = first->ThemeId;
  // What all pebbles bring counts while the evening pass holds, and no longer.
  engine().messages->Listen(MessageNames::UpdataAllSkinAndWeapon, *this, &Pebbles::CountBonus);

  Reports::Event(AnalyticsEventId::qv_InitUIRoot);
  screens().CreateCommonComponent();

  ReadCoolDown(RemoteDataTable::kInterstitialPause, gameState().adicoldtime);
  if (gameState().OtherChannel == TestGroups::ShortPauses) gameState().adicoldtime = 40;
  ReadCoolDown(RemoteDataTable::kRewardedPause, gameState().advcoldtime);
  resources().SetHitSoundVolume(static_cast<float>(gameState().IsHitSoundOn));
  Reports::Event(AnalyticsEventId::qv_Star);
  ready = true;
  Reports::Event(AnalyticsEventId::qv_InitAds);
  const bool astc = Graphics::Knows("GL_KHR_texture_compression_astc_ldr");
  Reports::Track("device_textures", {{"astc4x4", astc ? "true" : "false"}});
}

// Frames are what one sees: while the game is hidden there are none, and its clock stands.
float MainScript::PlayDuration() const { return static_cast<float>(engine().clock.RealNow()); }

void MainScript::LevelLoadFinish() { Run(SceneEntered()); }

Sequence MainScript::SceneEntered() {
  co_await Seconds{0.6f};
  if (!gameState().IsNeedTutorial()) GameFlow::ShowLoading(false);
}

void MainScript::OnDailyRefresh() {
  const bool pass = gameState().IsVIP == 1;
  ResetDailyCounters();
  TimeEventManager::Instance().AddDailyRefreshEvent(this);
  if (!gameState().mAccount) return;  // the game is only getting ready
  gameState().mAccount->BeginDay();
  DailyFreeSongs::GetDailyFreeSongData();
  engine().messages->Send(MessageNames::NewDay);
  if (!pass) return;
  GameFlow::NotifyResourcesChanged();
  engine().messages->Send(MessageNames::UpdataAllSkinAndWeapon);
}

void MainScript::ResetDailyCounters() {
  const DateTime now = Now();
  const int today = static_cast<int>(CalendarDay(now).year()) * 1000 + DayOfYear(now);
  if (gameState().GameDayofYear == today) return;
  gameState().OpenRateUsCount = 0;
  gameState().DayAchieveThreeStarCount = 0;
  gameState().DaySetEcpm = false;
  gameState().EcpmRevenue = 0;
  if (gameState().GameDayofYear > 0) gameState().IsVIP = 0;  // an evening pass ends with its day
  gameState().GameDayofYear = today;
}

void MainScript::CheckFirstOpen() {
  const DateTime now = Now();
  if (!SecurePrefs::HasKey(SavedKeys::OpenDate)) {  // the very first start
    gameState().OpenDate = gameState().FirstOpenDate = now;
    return;
  }
  const DateTime opened = gameState().OpenDate;
  if (GameUtil::IsNewerDay(now, opened)) gameState().IsNewUser = 1;
  const Reports::Properties who{{"new", gameState().IsNewUser == 0 ? "true" : "false"}};
  if (DayOfYear(opened + std::chrono::days(1)) == DayOfYear(now)) {
    gameState().OpenDate = kLongAgo;
    Reports::Event(AnalyticsEventId::get_open_2nd, who);
  }
  Reports::Event(AnalyticsEventId::gt_open, who);
}

}  // namespace skip
