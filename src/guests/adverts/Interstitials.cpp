#include "guests/adverts/Interstitials.h"

#include <algorithm>
#include <array>

#include "data/state/GameState.h"
#include "data/tables/SongTable.h"
#include "data/tables/WeaponTable.h"
#include "engine/core/Input.h"
#include "engine/core/Messages.h"
#include "guests/adverts/ADIFreeRewardWnd.h"
#include "guests/adverts/AdMax.h"
#include "guests/adverts/AdvertWindows.h"
#include "hub/GameFlow.h"
#include "shell/MessageNames.h"
#include "shell/core/GameUtil.h"
#include "shell/doors/Screens.h"

namespace skip {

class ReviveWnd;

static const Registered<Interstitials> registered{"Interstitials"};

namespace {

constexpr float kMuchMemory = 4;    // gigabytes
constexpr int kEvery = 3;           // of the revive offers of a song: the 1st, 4th, 7th …
constexpr float kIdle = 30;         // seconds without a touch
constexpr float kNativePause = 15;  // seconds between two that nobody asked for

constexpr std::array<std::string_view, 10> kWithBanner{
    "LoadingWnd",   "PrepareWnd",          "PauseWnd",  "ReviveWnd", "SettlementWndNew",
    "SensitiveWnd", "NotEnoughDiamondWnd", "RateUsWnd", "BackWnd",   "ThreeGemWnd"};
constexpr std::array<std::string_view, 3> kTabs{"MainUIWnd", "ShopWnd", "SettingsWnd"};

bool Has(const auto& names, const std::string& name) {
  return std::ranges::find(names, name) != names.end();
}
int Remote(const char* name) { return Saved<int>(std::string("Remote.") + name, 0); }

}  // namespace

bool Interstitials::UseDoubleAdi() { return gameState().GetMemoryLevel() > kMuchMemory; }

void Interstitials::OnCreated() {
  ComponentSingleton::OnCreated();
  Messages& messages = *engine().messages;
  messages.Answer(MessageNames::ScreenPause, *this,
                  [this](const Onward& onward) { return Show(onward, true); });
  messages.Answer(MessageNames::LevelEnding, *this,
                  [this](bool fallen) { return fallen && BeforeReviveOffer(); });
  messages.Listen(MessageNames::LevelRePlay, *this, [this] {
    GameState& state = gameState();
    if (window != "ReviveWnd" || state.IsNewUser != 1) return;
    if (++state.NativeReviveTimes % 2 == 1) Show([] {});
  });
}

bool Interstitials::MayShow() {
  if (GameUtil::IsNewerDay(Now(), countedDay)) {
    countedDay = Now();
    shownToday = 0;
  }
  const double now = engine().clock.RealNow();
  return gameState().hasRemoveAds != 1 && shownToday < kMostADay &&
         !(lastClosed && now - *lastClosed < gameState().adicoldtime);
}

bool Interstitials::Show(const Onward& onward, bool withGift) {
  AdMax& adverts = AdMax::Instance();
  if (adverts.OnScreen() || !MayShow()) return false;
  std::vector<std::string> units = AdUnits::Natives();
  units.push_back(AdUnits::Inter);
  if (UseDoubleAdi()) units.push_back(AdUnits::Inter2);
  const std::string unit = adverts.BestPaid(units);
  if (unit.empty()) return false;
  adverts.Show(unit, [this, onward, withGift](bool) {
    lastClosed = engine().clock.RealNow();
    shownToday += 1;
    onward();
    if (withGift) OfferFreeReward();
  });
  return true;
}

// The offer opens once the advert has closed, so its seconds are all the player's.
bool Interstitials::BeforeReviveOffer() {
  GameState& state = gameState();
  state.ShowReviveTimes += 1;
  if (state.ShowReviveTimes % kEvery != 1 && state.ShowReviveADi == 0) return false;
  const auto offer = [] { GameFlow::OpenWnd<ReviveWnd>(); };
  state.ShowReviveADi = 0;
  if (Show(offer)) return true;
  state.ShowReviveADi = 1;  // owed
  if (!MayShow() || !AdMax::Instance().IsReady(AdUnits::Offer)) return false;
  InterRewardOfferWnd::Offer([offer](bool) { offer(); });
  return true;
}

// --- those that nobody waits for

void Interstitials::OnPause(bool paused) { away = away || paused; }

void Interstitials::OnFrame() {
  idle = engine().input->Touches().empty() ? idle + engine().clock.RealFrameTime() : 0;
  if (idle > kIdle && gameState().Gamestate == GamePhase::INHOME) {
    idle = 0;
    ShowNative();
  }
  const IWindow* active = screens().ActiveWindow();
  std::string now = active ? active->PrefabName() : "";
  if (now == window) return;
  const std::string before = std::exchange(window, std::move(now));
  ShowAtWindow(before, window);
  ShowBanner(window);
  away = false;
}

void Interstitials::ShowAtWindow(const std::string& from, const std::string& to) {
  if (to == "PauseWnd" && !away) return static_cast<void>(Show([] {}));
  if (!Has(kTabs, from) || !Has(kTabs, to)) return;
  const bool wanted =
      Remote("Ad_Show_SwitchTab") > 0 || (to != "ShopWnd" && Remote("Ad_Show_BackMain") >= 1);
  if (!wanted || !Show([] {}, true)) ShowNative();
}

void Interstitials::ShowNative() {
  const double now = engine().clock.RealNow();
  const std::string native = AdMax::Instance().BestPaid(AdUnits::Natives());
  if (native.empty() || gameState().hasRemoveAds == 1) return;
  if (lastNative && now - *lastNative < kNativePause) return;
  AdMax::Instance().Show(native, [this](bool) { lastNative = engine().clock.RealNow(); });
}

void Interstitials::ShowBanner(const std::string& at) {
  const bool shown = Has(kWithBanner, at) && gameState().hasRemoveAds != 1 &&
                     !gameState().IsFirstSong && gameState().NeedTutorial == 0;
  if (shown)
    advertService().Show(AdFormat::Banner, AdUnits::Banner);
  else
    advertService().Hide(AdUnits::Banner);
}

// Every third one gives something, five times a day.
void Interstitials::OfferFreeReward() {
  GameState& state = gameState();
  if (GameUtil::IsNewerDay(Now(), state.ShowShopDetainmentWndDateTime)) {
    state.ShowShopDetainmentWndDateTime = Now();
    state.DailyRewardCount = state.DailyADICount = 0;
  }
  const bool left =
      WeaponTable::Instance().GetNextUnlockedItem() || SongTable::Instance().GetUnLockADSong();
  if (left && state.DailyRewardCount < GameState::DailyMaxRewardCount)
    GameFlow::OpenWnd<ADIFreeRewardWnd>();
}

}  // namespace skip
