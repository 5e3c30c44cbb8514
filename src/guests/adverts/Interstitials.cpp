#include "guests/adverts/Interstitials.h"

#include <algorithm>
#include <array>

#include "data/state/GameState.h"
#include "data/tables/SongTable.h"
#include "data/tables/WeaponTable.h"
#include "engine/core/Input.h"
#include "engine/core/Messages.h"
#include "engine/core/Tween.h"
#include "engine/ui/Rect.h"
#include "guests/adverts/ADIFreeRewardWnd.h"
#include "guests/adverts/AdMax.h"
#include "guests/adverts/AdReports.h"
#include "guests/adverts/AdvertWindows.h"
#include "hub/GameFlow.h"
#include "services/analytics/AnalyticHelper.h"
#include "shell/MessageNames.h"
#include "shell/core/GameUtil.h"
#include "shell/doors/Screens.h"
#include "ui/windows/UIRoot.h"

namespace skip {

class BackWnd;
class RateUsWnd;
class ReviveWnd;
class SensitiveWnd;
class SettlementWndNew;

static const Registered<Interstitials> registered{"Interstitials"};

using enum AnalyticsEventId;

namespace {

constexpr float kMuchMemory = 4;    // gigabytes
constexpr int kEvery = 3;           // of the revive offers of a song: the 1st, 4th, 7th …
constexpr float kIdle = 30;         // seconds in which nobody does anything
constexpr float kNativePause = 15;  // seconds between two that nobody asked for
constexpr float kBannerHeight = 80, kMakesRoom = 0.3f;

constexpr std::array<std::string_view, 7> kWithBanner{
    "LoadingWnd",       "PrepareWnd",          "PauseWnd",   "ReviveWnd",
    "SettlementWndNew", "NotEnoughDiamondWnd", "ThreeGemWnd"};
constexpr std::array<std::string_view, 3> kTabs{"MainUIWnd", "ShopWnd", "SettingsWnd"};

bool Has(const auto& names, const std::string& name) {
  return std::ranges::find(names, name) != names.end();
}

}  // namespace

bool Interstitials::UseDoubleAdi() { return gameState().GetMemoryLevel() > kMuchMemory; }

void Interstitials::OnInstance() {
  Messages& messages = *engine().messages;
  messages.Answer(MessageNames::ScreenPause, *this,
                  [this](const Onward& onward) { return Show(onward); });
  messages.Answer(MessageNames::ReviveOffer, *this,
                  [this] { return !others && BeforeReviveOffer(); });
  // After each advert there is something to tell, so those go first who come now and then.
  for (const auto& stands : {MessageNames::HomeStands, MessageNames::ResultStands})
    messages.Answer(stands, *this, [this, stands] {
      return !others && (OthersTake(stands) || OfferFreeReward());
    });
  messages.Listen(MessageNames::LevelRePlay, *this, [this] {
    GameState& state = gameState();
    if (window != "ReviveWnd" || state.IsNewUser != 1) return;
    if (state.NativeReviveTimes % 2 == 1) Show([] {});
  });
}

bool Interstitials::MayShow() {
  if (GameUtil::IsNewerDay(Now(), countedDay)) {
    countedDay = Now();
    shownToday = 0;
  }
  const GameState& state = gameState();
  const double now = engine().clock.RealNow();
  const int songs =
      state.IsNewUser == 1 ? state.ShowIntsAdNeedPlayCount : state.FirstGameShowIntsAdNeedPlayCount;
  return state.hasRemoveAds != 1 && shownToday < kMostADay && state.PlayCountForAd >= songs &&
         now >= state.ShowIntsAdNeedTime && !(lastClosed && now - *lastClosed < state.adicoldtime);
}

// Who was told of one in time may have gone on to a song meanwhile.
void Interstitials::ShowAnnounced() {
  if (Has(kTabs, screens().ActiveWindowName()) && AdMax::Instance().MayInterrupt()) Show([] {});
}

bool Interstitials::Show(const Onward& onward) {
  AdMax& adverts = AdMax::Instance();
  // Who has rested to open this song is left alone until its result.
  if (adverts.OnScreen() || gameState().ShowAdvEnterGame || !MayShow()) return false;
  AdReports::Placed("interstitial", adverts.CanShowNative());
  const std::string unit = NextUnit(), window = screens().ActiveWindowName();
  AnalyticHelper::QVFireEvent(adi_should_show, {{"window", window}});
  AnalyticHelper::QVFireEvent(unit.empty() ? load_adi_fail : adi_request_success,
                              {{"window", window}});
  if (unit.empty()) return false;
  const bool native = AdUnits::FormatOf(unit) == AdFormat::Native;
  adverts.Show(unit, RewardAdType::ShowInts, [this, onward, native](bool) {
    const bool seen = AdMax::Instance().WasSeen();
    // One that kept the player waiting in vain has its pause, too.
    if ((native && seen) || AdMax::Instance().NeverCame()) lastClosed = engine().clock.RealNow();
    GameFlow::Close<InterCountdownWnd>();
    if (seen) steps += 1;
    onward();
  });
  return true;
}

std::string Interstitials::NextUnit() {
  AdMax& adverts = AdMax::Instance();
  const std::string unit = adverts.NativeSDKPriceHigh(true, false, false);
  if (unit.empty()) {
    adverts.Load(AdUnits::Inter);
    if (UseDoubleAdi()) adverts.Load(AdUnits::Inter2);
  }
  return unit;
}

void Interstitials::CountSeen() {
  // After a song's result the next one may come as soon as if there had been none.
  if (!GameFlow::Exist<SettlementWndNew>()) lastClosed = engine().clock.RealNow();
  shownToday += 1;
  gameState().PlayCountForAd = 0;
  AdiShow += 1;
  AnalyticHelper::QVMilestone(
      AdiShow,
      {{1, adi_show_1}, {3, adi_show_3}, {6, adi_show_6}, {9, adi_show_9}, {15, adi_show_15}});
}

void Interstitials::RequestInterstitialVideo() {
  if (engine().random.Below(100) > 50) Show([] {});
}

// Whether somebody else has something for this moment.
bool Interstitials::OthersTake(const Question<>& moment) {
  others = true;
  const bool taken = engine().messages->Ask(moment);
  others = false;
  return taken;
}

// The offer opens once the advert has closed, so its seconds are all the player's.
bool Interstitials::BeforeReviveOffer() {
  // Who has an offer of their own asks for an advert themselves.
  if (OthersTake(MessageNames::ReviveOffer)) return true;
  GameState& state = gameState();
  if (state.IsNewUser == 0 && state.EnterReviveCount == 0) return false;  // the very first fall
  state.NativeReviveTimes += 1;
  // Where one is owed it comes now, and this offer does not count.
  if (state.ShowReviveADi == 0) {
    state.ShowReviveTimes += 1;
    if (state.ShowReviveTimes % kEvery != 1) return false;
  }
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
void Interstitials::OnFocus(bool focused) { away = away || !focused; }

void Interstitials::OnFrame() {
  const Input& input = *engine().input;
  if (!input.Touches().empty() || (idle && input.IsUsed()))
    idle = 0;
  else if (idle)
    *idle += engine().clock.RealFrameTime();
  if (idle > kIdle && AdMax::Instance().MayInterrupt()) {
    idle = 0;
    ShowNative();
  }
  std::string now = screens().ActiveWindowName();
  if (now != window) {
    const std::string before = std::exchange(window, std::move(now));
    ShowAtWindow(before, window);
    away = false;
  }
  ShowBanner(WantsBanner() && AdMax::Instance().IsReady(AdUnits::Banner));
}

void Interstitials::ShowAtWindow(const std::string& from, const std::string& to) {
  if (to == "PauseWnd" && !away) return static_cast<void>(Show([] {}));
  if (!Has(kTabs, from) || !Has(kTabs, to)) return;
  const GameState& state = gameState();
  const bool wanted =
      state.ShowAdOnSwitchTab > 0 || (to != "ShopWnd" && state.ShowAdOnBackMain > 0);
  if (wanted && MayShow() && !NextUnit().empty())
    GameFlow::OpenWnd<InterCountdownWnd>();  // nobody expects one here
  else
    ShowNative();
}

void Interstitials::ShowNative() {
  const double now = engine().clock.RealNow();
  if (gameState().hasRemoveAds == 1 || (lastNative && now - *lastNative < kNativePause)) return;
  const std::string native = AdMax::Instance().NativeSDKPriceHigh(false, false, false);
  AdReports::Placed("native", !native.empty());
  if (!native.empty())
    AdMax::Instance().Show(native, RewardAdType::ShowInts,
                           [this](bool) { lastNative = engine().clock.RealNow(); });
}

bool Interstitials::WantsBanner() const {
  const GameState& state = gameState();
  if (state.hasRemoveAds == 1 || state.GetBannerAdShow != 1) return false;
  if (state.IsFirstSong || state.NeedTutorial != 0 || state.InSplash) return false;
  // Some boxes leave the window below them in charge.
  return Has(kWithBanner, window) || GameFlow::Exist<BackWnd>() ||
         GameFlow::Exist<SensitiveWnd>() || GameFlow::Exist<RateUsWnd>();
}

// All screens make room for it.
void Interstitials::ShowBanner(bool shown) {
  if (std::exchange(bannerShown, shown) == shown) return;
  for (int layer = 0; layer < static_cast<int>(ECanvasLayer::unknown); ++layer) {
    Object& column = UIRoot::Instance()->SafeLayer(static_cast<ECanvasLayer>(layer));
    Rect& place = column.EnsureRect();
    Animate(
        column, [&place] { return place.LowerLeftOffset().y; },
        [&place](float foot) {
          place.SetOffsets({place.LowerLeftOffset().x, foot}, place.UpperRightOffset());
        },
        shown ? kBannerHeight : 0, kMakesRoom);
  }
  if (shown)
    advertService().Show(AdFormat::Banner, AdUnits::Banner, 0);
  else
    advertService().Hide(AdUnits::Banner);
}

// Every third one gives something, five times a day, when home or a result stands. Those beyond a
// gift lead to the next one.
bool Interstitials::OfferFreeReward() {
  if (steps == 0) return false;
  GameState& state = gameState();
  if (GameUtil::IsNewerDay(Now(), state.ShowShopDetainmentWndDateTime)) {
    state.ShowShopDetainmentWndDateTime = Now();
    state.DailyRewardCount = 0;
    state.DailyADICount = state.DailyADICount % ADIFreeRewardWnd::kSteps;  // on the way to a gift
  }
  const bool left =
      WeaponTable::Instance().GetNextUnlockedItem() || SongTable::Instance().GetUnLockADSong();
  constexpr int kSteps = ADIFreeRewardWnd::kSteps;
  const int seen = steps, now = std::min(seen, kSteps - state.DailyADICount % kSteps);
  steps = 0;
  if (!left || state.DailyRewardCount >= GameState::DailyMaxRewardCount) return false;
  steps = seen - now;
  state.DailyADICount += now - 1;  // the window counts the last one
  GameFlow::OpenWnd<ADIFreeRewardWnd>();
  return true;
}

}  // namespace skip
