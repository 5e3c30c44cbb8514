/*
 * Keeps track of which adverts are loaded and puts one at a time on the screen. The service's
 * events arrive through the callback given in Init and end in Hear, which updates the unit
 * concerned, starts the first loads once the service is ready, and then passes the event on. Show
 * mutes and covers the game and keeps the caller's callback; End undoes this, asks for the next
 * advert of that unit and calls back. End is reached when the advert closes or fails to show, or
 * from OnFrame when it takes too long.
 */
#include "guests/adverts/AdMax.h"

#include "data/state/GameState.h"
#include "data/tables/SmallTables.h"
#include "engine/audio/Audio.h"
#include "engine/core/Messages.h"
#include "engine/host/Device.h"
#include "gameplay/song/GameScene.h"
#include "guests/adverts/AdReports.h"
#include "guests/adverts/AdRevenue.h"
#include "guests/adverts/Interstitials.h"
#include "guests/adverts/OpenAdManager.h"
#include "guests/adverts/RevenueTable.h"
#include "guests/adverts/RewardedAds.h"
#include "services/analytics/AnalyticHelper.h"
#include "shell/GameSettings.h"
#include "shell/MessageNames.h"
#include "ui/windows/WindowManager.h"

namespace skip {

static const Registered<AdMax> registered{"AdMax"};

namespace {
constexpr float kStartsWithin = 5;  // seconds from the request to the picture
constexpr float kEndsWithin = 120;  // and from there to its end
constexpr int kLongestPause = 64;   // seconds between two loads, after many failures
}  // namespace

const std::vector<std::string>& AdUnits::Natives() {
  static const std::vector<std::string> names{"native1", "native2", "native3", "native4",
                                              "native5", "native6", "native7", "native8",
                                              "native9", "native10"};
  return names;
}

// Their service has nothing to show in some countries.
bool AdUnits::IsNativeOff() {
  const std::string country = gameState().CountryCodeByIp;
  // A remote priority of 0 turns them off in every country.
  return country == "CN" || country == "JP" || RemoteDataTable::Instance().NativePriority() == 0;
}

AdFormat AdUnits::FormatOf(const std::string& unit) {
  if (unit == Inter || unit == Inter2) return AdFormat::Interstitial;
  if (unit == Banner) return AdFormat::Banner;
  if (unit == Open) return AdFormat::AppOpen;
  if (unit == Offer) return AdFormat::RewardedInterstitial;
  // Any name not listed above and without the prefix counts as rewarded.
  return unit.starts_with("native") ? AdFormat::Native : AdFormat::Rewarded;
}

void AdMax::Init() {
  // Events are posted to the engine instead of being handled inside the service's call. By the
  // time one is handled this object may be gone, hence the check of self.
  const auto tell = [self = Ref(this)](AdEvent event) {
    engine().Post([self, event = std::move(event)] {
      if (self) self->Hear(event);
    });
  };
  started = advertService().Start(tell);
  AnalyticHelper::QVFireEvent(AnalyticsEventId::ad_sdk_initialize, {{"started", started}});
  if (!started) return;
  RevenueTable::Load();
  object().Add<RewardedAds>();
  object().Add<Interstitials>();
  object().Add<OpenAdManager>();
}

// Looks the name up with find, so that asking about an unknown unit does not create an entry.
bool AdMax::IsReady(const std::string& name) const {
  const auto found = units.find(name);
  return found != units.end() && found->second.ready;
}

void AdMax::Load(const std::string& name) {
  if (IsReady(name)) return;
  advertService().Load(AdUnits::FormatOf(name), name);
  AdReports::Requested(name);
}

bool AdMax::CanShowNative() const { return !BestPaid(AdUnits::Natives()).empty(); }

// Returns an empty name if nothing suitable is ready. A ready native advert wins even over a
// dearer one of another kind. Without one, byPrice decides between the best paid and the first
// ready in the order Inter, Inter2, Rewarded: with Inter at 2 and Rewarded at 5 that is Rewarded
// by price, else Inter.
std::string AdMax::NativeSDKPriceHigh(bool useInter, bool useReward, bool byPrice) const {
  std::vector<std::string> others;
  if (useInter) others = {AdUnits::Inter, AdUnits::Inter2};
  if (useReward) others.push_back(AdUnits::Rewarded);
  // others.front() below does not check readiness itself, so what is not ready has to go first.
  std::erase_if(others, [this](const std::string& name) { return !IsReady(name); });
  const std::vector<std::string>& natives = AdUnits::Natives();
  if (AdUnits::IsNativeOff()) {  // some may be left from before
    others.insert(others.end(), natives.begin(), natives.end());
    return BestPaid(others);
  }
  if (std::string native = BestPaid(natives); !native.empty()) return native;
  return byPrice || others.empty() ? BestPaid(others) : others.front();
}

// On equal revenue the earlier name stays. best is only ever a ready unit, so at() finds it.
std::string AdMax::BestPaid(const std::vector<std::string>& names) const {
  std::string best;
  for (const std::string& name : names)
    if (IsReady(name) && (best.empty() || units.at(name).revenue > units.at(best).revenue))
      best = name;
  return best;
}

bool AdMax::MayInterrupt() const {
  const Window* here = WindowManager::ActiveWindow();
  const bool isLeaving = here && (!here->InFront() || here->PrefabName() == "LoadingWnd");
  return !OnScreen() && !GameScene::Plays() && !isLeaving;
}

void AdMax::Show(const std::string& name, RewardAdType wish, std::function<void(bool)> whenEnded) {
  // A refusal is answered at once, so the caller hears back in this case too. whenEnded must hold
  // a function, as it is called unchecked.
  if (OnScreen() || !IsReady(name)) return whenEnded(false);
  ended = std::move(whenEnded);
  purpose = wish;
  unit = name;
  shown = earned = false;
  waited = 0;
  AdReports::Chosen(name);
  // Sound and cover stay like this until End; each way out of a shown advert has to go through it.
  engine().audio->SetMasterVolume(0);
  engine().SetCovered(true);
  const int seconds = RemoteDataTable::Instance().NativeShowTime();
  advertService().Show(AdUnits::FormatOf(name), name, seconds);
}

bool AdMax::NeverCame() const { return !shown && waited > kStartsWithin; }

void AdMax::OnFrame() {
  if (!OnScreen()) return;
  waited += engine().clock.RealFrameTime();
  // Shown sets waited back to 0, so the two limits follow each other: a picture that comes after 4
  // seconds may stay until about 124 seconds after the request.
  if (NeverCame() || waited > kEndsWithin) End(earned);
}

void AdMax::Begin() {
  AdRevenue::SetMaxReportKeywords();
  // Where the player has come from may be known only later.
  const std::string known = gameState().InstallChannel;
  // The channel still equals the one from the settings, so the keywords are set again when the
  // attribution arrives.
  if (known == gameSettings().Text(SettingNames::InstallChannel))
    engine().messages->Listen(MessageNames::AttributionComplete, *this,
                              [] { AdRevenue::SetMaxReportKeywords(); });
  Load(AdUnits::Open);
  // The other formats are asked for one second after the opening advert.
  In(1, [this] {
    Load(AdUnits::Rewarded);
    Load(AdUnits::Inter);
    Load(AdUnits::Banner);
    if (Interstitials::UseDoubleAdi()) Load(AdUnits::Inter2);
    if (AdUnits::IsNativeOff()) return;
    for (const std::string& native : AdUnits::Natives()) Load(native);
  });
}

void AdMax::Hear(const AdEvent& event) {
  AdReports::Hear(event, purpose);
  Unit& about = units[event.unit];
  // Events of units that are merely loading must not end or reward the advert on the screen.
  const bool ofThis = OnScreen() && event.unit == unit;
  switch (event.kind) {
    case AdEvent::Ready:
      Begin();
      break;
    case AdEvent::Loaded:
      about.ready = true;
      about.revenue = event.revenue;
      about.failures = 0;
      break;
    case AdEvent::LoadFailed:
      about.ready = false;
      LoadAgainLater(event);
      break;
    case AdEvent::Shown:
      if (ofThis) shown = true, waited = 0;
      break;
    case AdEvent::Earned:
      if (ofThis) earned = true;
      break;
    case AdEvent::ShowFailed:
      if (ofThis) End(false);
      break;
    case AdEvent::Closed:
      // The reward counts only if Earned came before Closed.
      if (ofThis) End(earned);
      break;
    case AdEvent::Clicked:
    case AdEvent::Paid:
    case AdEvent::Removed:
      break;
  }
  // Passed on last, so that listeners who ask IsReady find the state after this event.
  AdRevenue::Hear(event);
  told.Tell(event);
}

// After 1, 2, 4 seconds and so on, at last at once; then it begins anew.
void AdMax::LoadAgainLater(const AdEvent& failed) {
  Unit& about = units[failed.unit];
  if (about.reload.Running()) return;
  // The first failure waits 1 second, the seventh 64. The eighth would give 128, so the count
  // starts again and the load follows without a pause, except for interstitials, which do wait the
  // 128 seconds.
  int pause = 1 << about.failures++;
  if (pause > kLongestPause) {
    about.failures = 0;
    if (failed.format != AdFormat::Interstitial) pause = 0;
  }
  about.reload = Run(LoadIn(static_cast<float>(pause), failed.unit));
}

// Without a network nothing is asked for, and all that is missing once it is back.
Sequence AdMax::LoadIn(float pause, std::string name) {
  // name is held by value, because the sequence runs on after the event it came from is gone.
  co_await Seconds{pause};
  co_await Until([] { return engine().device->NetworkReachable(); });
  Load(name);
}

void AdMax::End(bool wasEarned) {
  engine().audio->SetMasterVolume(1);
  engine().SetCovered(false);
  // Must come before Load, which does nothing for a unit that is still marked ready.
  units[unit].ready = false;
  Load(unit);
  if (shown && AdUnits::FormatOf(unit) == AdFormat::Interstitial)
    Interstitials::Instance().CountSeen();
  // ended is emptied before the call, so a callback that stores a new one through Show does not
  // overwrite the function that is running.
  std::exchange(ended, {})(wasEarned);
}

}  // namespace skip
