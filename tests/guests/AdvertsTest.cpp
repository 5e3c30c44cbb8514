/*
 * Drives the game's adverts with a scripted service. The maker put into Door<AdvertService> builds
 * a Service, whose Start keeps the listener; a test then plays the service's part through tell and
 * lets frames pass before it looks at what was loaded, shown or reported. Service and Figures keep
 * their records in static members, so a test can read them without the instance, but they outlast
 * it and have to be cleared. The former maker goes back into the Door at the end.
 */
#include <gtest/gtest.h>

#include "data/state/GameState.h"
#include "engine/EngineFixture.h"
#include "engine/audio/Audio.h"
#include "engine/core/Input.h"
#include "engine/core/Messages.h"
#include "engine/files/Files.h"
#include "engine/host/TestDevice.h"
#include "guests/adverts/ADIFreeRewardWnd.h"
#include "guests/adverts/AdMax.h"
#include "guests/adverts/AdRevenue.h"
#include "guests/adverts/Interstitials.h"
#include "services/analytics/AnalyticsService.h"
#include "services/remote/CloudServices.h"
#include "shell/MessageNames.h"
#include "ui/UiFixture.h"

namespace skip {
namespace {

// Does what each case says, and keeps what it was asked for.
struct Service : AdvertService {
  // Until Start has run, tell is empty or still holds an earlier test's listener, so the tests
  // here fetch AdMax or Interstitials before they send an event.
  bool Start(std::function<void(AdEvent)> listener) override {
    tell = std::move(listener);
    return true;
  }
  void Load(AdFormat, const std::string& unit) override { loads.push_back(unit); }
  void Show(AdFormat, const std::string& unit, int) override {
    shows.push_back(unit);
    // The answers come from inside Show, before it returns; an empty list makes a service that
    // stays silent.
    for (const AdEvent::Kind kind : answers) tell({.kind = kind, .unit = unit});
  }
  void SetSegment(int, const std::vector<int>& values) override { segment = values; }
  static inline std::vector<int> segment;
  static inline std::function<void(AdEvent)> tell;
  static inline std::vector<std::string> loads, shows;
  static inline std::vector<AdEvent::Kind> answers;
};

class AdvertsTest : public EngineTest {
 protected:
  AdvertsTest() {
    // The maker has to be in place before Restart, so that what starts the service afterwards gets
    // this one.
    before = Door<AdvertService>::Put(
        []() -> std::unique_ptr<AdvertService> { return std::make_unique<Service>(); });
    Service::loads.clear(), Service::shows.clear();
    Service::answers = {AdEvent::Shown, AdEvent::Closed};
    Restart();
  }
  ~AdvertsTest() override { Door<AdvertService>::Put(before); }
  static void Tell(AdEvent::Kind kind) { Service::tell({.kind = kind, .unit = AdUnits::Rewarded}); }
  void Fill(const std::string& unit, double revenue) {
    Service::tell({.kind = AdEvent::Loaded, .unit = unit, .revenue = revenue});
    Frames(2);
  }

  Door<AdvertService>::Maker before;
};

TEST_F(AdvertsTest, ARequestEndsOnceWhateverTheServiceDoes) {
  using enum AdEvent::Kind;
  // Earned counts only between Shown and the end of the request: {Shown, Closed, Earned} ends
  // unpaid, and after ShowFailed the later events change nothing. With {Shown, Earned} and no
  // Closed it still ends, and as paid.
  const struct {
    const char* what;
    std::vector<AdEvent::Kind> answers;
    bool earned;
  } cases[] = {{"as it should", {Shown, Earned, Closed}, true},
               {"left early", {Shown, Closed}, false},
               {"breaks", {ShowFailed}, false},
               {"breaks, then goes on", {ShowFailed, Shown, Earned, Closed}, false},
               {"answers twice", {Shown, Earned, Earned, Closed, Closed}, true},
               {"pays too late", {Shown, Closed, Earned}, false},
               {"forgets to close", {Shown, Earned}, true},
               {"never answers", {}, false}};
  for (const auto& [what, answers, earned] : cases) {
    SCOPED_TRACE(what);
    AdMax& adverts = AdMax::Instance();
    Tell(Loaded);
    Frames(2);
    Service::answers = answers;
    std::vector<bool> ends;
    adverts.Show(AdUnits::Rewarded, RewardAdType::Continue,
                 [&](bool paid) { ends.push_back(paid); });
    adverts.Show(AdUnits::Rewarded, RewardAdType::Continue,
                 [&](bool paid) { EXPECT_FALSE(paid); });  // one at a time
    // 130 seconds leave room for the cases without a Closed, which can only end by time running
    // out.
    Frames(130, 1);
    EXPECT_EQ(ends, std::vector<bool>{earned});
    EXPECT_FALSE(adverts.OnScreen());
    EXPECT_EQ(Service::loads.back(), AdUnits::Rewarded);  // the next one
  }
}

TEST_F(AdvertsTest, AUnitThatDoesNotLoadIsAskedForLessAndLessOften) {
  AdMax::Instance();
  std::vector<int> pauses;
  for (int failure = 0; failure < 9; ++failure) {
    Service::loads.clear();
    Tell(AdEvent::LoadFailed);
    Tell(AdEvent::LoadFailed);  // while one is due already
    Frames(1, 0);
    int seconds = 0;
    while (Service::loads.empty() && seconds < 200) {
      Frames(1, 0.5), Frames(1, 0.5);
      ++seconds;
    }
    pauses.push_back(seconds);
    // Two failures were told, but the second neither adds a request nor lengthens the wait.
    EXPECT_EQ(Service::loads.size(), 1u);
  }
  // The wait doubles from 1 to 64 seconds over seven failures. At the eighth the request goes out
  // within the frame of no length, so 0 is counted, and the ninth starts again at 1.
  EXPECT_EQ(pauses, (std::vector<int>{1, 2, 4, 8, 16, 32, 64, 0, 1}));
}

TEST_F(AdvertsTest, ANativeOneComesFirstWhateverItPays) {
  for (const bool native : {true, false}) {
    SCOPED_TRACE(native);
    Files::WritePath(package / "tables/RemoteData1.txt",
                     "for people\nId\tDefaultHitSoundData\n9\t" + std::to_string(int{native}));
    Restart();
    AdMax& adverts = AdMax::Instance();
    EXPECT_EQ(adverts.NativeSDKPriceHigh(true, true, true), "");
    // With the first flag alone, inter at 1 is preferred to inter2 at 5 when the table holds 1,
    // and inter2 wins when it holds 0. The tie at 5 with the rewarded unit goes to inter2.
    Fill(AdUnits::Inter, 1), Fill(AdUnits::Inter2, 5), Fill(AdUnits::Rewarded, 5);
    EXPECT_EQ(adverts.NativeSDKPriceHigh(true, false, false), native ? "inter" : "inter2");
    EXPECT_EQ(adverts.NativeSDKPriceHigh(true, true, true), "inter2");
    EXPECT_EQ(adverts.NativeSDKPriceHigh(false, false, false), "");
    // Of two native units at the same 0.01, native3 is named, and it beats the 5 of inter2 only
    // when the table holds 1.
    Fill("native7", 0.01), Fill("native3", 0.01);
    EXPECT_EQ(adverts.NativeSDKPriceHigh(true, true, true), native ? "native3" : "inter2");
  }
}

TEST_F(AdvertsTest, BeforeEachThirdOfferAfterAFallComesOneAndWhatIsOwedDoesNotCount) {
  Interstitials::Instance();
  std::string offers;
  for (const bool ready : {false, true, true, true, true, true, true, true, true}) {
    if (ready) Fill(AdUnits::Inter, 1);
    Service::shows.clear();
    gameState().EnterReviveCount = offers.size() == 6 ? 0 : 1;  // a new player's first fall
    engine().messages->Ask(MessageNames::ReviveOffer);
    offers += Service::shows.empty() ? '-' : 'x';
    Frames(2);
  }
  // The first offer finds nothing loaded, so its advert is owed and comes before the second.
  // Offers three and four then pass and the fifth has one. The seventh, with EnterReviveCount at
  // 0, isn't counted, so the next comes at the ninth instead of the eighth.
  EXPECT_EQ(offers, "-x--x---x");
}

TEST_F(AdvertsTest, OneBetweenTwoScreensCountsOnceItIsSeenWhateverItWasFor) {
  using enum AdEvent::Kind;
  AdMax& adverts = AdMax::Instance();
  Interstitials& between = Interstitials::Instance();
  gameState().adicoldtime = 90;
  for (const RewardAdType purpose : {RewardAdType::ShowInts, RewardAdType::Continue}) {
    for (const bool comes : {false, true}) {
      SCOPED_TRACE(comes);
      Fill(AdUnits::Inter, 1);
      Service::answers = comes ? std::vector{Shown, Earned, Closed} : std::vector{ShowFailed};
      adverts.Show(AdUnits::Inter, purpose, [](bool) {});
      Frames(5);
      // A failed one leaves the way free; one that was shown starts the 90 seconds of adicoldtime,
      // which the 91 below outlast so that the second purpose starts free too.
      EXPECT_EQ(between.MayShow(), !comes);
    }
    Frames(91, 1);
  }
}

TEST_F(AdvertsTest, WhoLetsTheGameRestMeetsOneOnAnyScreen) {
  AdMax::Instance();
  Fill("native1", 1);
  gameState().Gamestate = GamePhase::INGAME;
  for (const auto kind : {InputEvent::Kind::Down, InputEvent::Kind::Up}) {
    engine().input->Push({kind, 0, {10, 10}, {}});
    Frames(1);
  }
  // 29 seconds of rest are too few. Each input below starts the count again, and the 3 seconds
  // after the last stretch bring the rest to about 32, which is enough.
  Frames(29, 1);
  using enum InputEvent::Kind;
  for (const auto kind : {Wheel, Text, KeyDown, Move}) {  // who does something doesn't rest
    engine().input->Push({kind, 0, {10, 20}, "x"});
    Frames(29, 1);
    EXPECT_TRUE(Service::shows.empty());
  }
  Frames(3, 1);
  EXPECT_EQ(Service::shows, std::vector<std::string>{"native1"});
}

TEST_F(AdvertsTest, WhatDidNotComeWithoutANetworkIsAskedForOnceItIsBack) {
  const auto device = std::make_shared<TestDevice>();
  engine().device = device;
  AdMax::Instance();
  device->online = false;
  Service::tell({.kind = AdEvent::LoadFailed, .unit = AdUnits::Banner});
  // A first failure is otherwise followed by a request after 1 second, so here it is the missing
  // network that holds it back.
  Frames(90, 1);
  EXPECT_TRUE(Service::loads.empty());
  device->online = true;
  Frames(2);
  EXPECT_EQ(Service::loads, std::vector{AdUnits::Banner});
}

TEST_F(AdvertsTest, WhoComesBackMeetsOneUnlessTheGameHadSentThemAway) {
  AdMax::Instance();
  const auto away = [this](int seconds) {
    Fill(AdUnits::Open, 1);
    Service::shows.clear();
    running->SetPaused(true);
    running->SetPaused(false);
    // The clock is put forward by hand, so a stay of any length takes a single frame of no
    // duration.
    running->Frame(0, running->clock.Utc() + std::chrono::seconds(seconds));
    Frames(3);
    return !Service::shows.empty();
  };
  Fill(AdUnits::Open, 1);
  EXPECT_TRUE(Service::shows.empty()) << "the first look at the game is not spoilt";
  EXPECT_TRUE(away(1));
  engine().messages->Send(MessageNames::SetAppOpenCooling, 60);
  engine().messages->Send(MessageNames::SetAppOpenCooling, 0);
  EXPECT_TRUE(away(1)) << "it did not come to that";
  engine().messages->Send(MessageNames::SetAppOpenCooling, 60);
  // 60 seconds away are still within the cooling, and so are 8 more; a further 12, 80 in all, end
  // it, and then one second is enough again.
  EXPECT_FALSE(away(60));
  EXPECT_FALSE(away(8));
  EXPECT_TRUE(away(12));
  EXPECT_TRUE(away(1));
}

TEST_F(UiTest, AllThatComeBetweenTwoVisitsHomeLeadToAGift) {
  engine().templates->guests = {"adverts"};
  Service::answers = {AdEvent::Shown, AdEvent::Closed};
  // This test doesn't derive from AdvertsTest, so it puts the maker in itself and has to give the
  // former one back.
  const auto before = Door<AdvertService>::Put(
      []() -> std::unique_ptr<AdvertService> { return std::make_unique<Service>(); });
  AdMax::Instance();
  for (int song = 0; song < 4; ++song) {
    Service::tell({.kind = AdEvent::Loaded, .unit = AdUnits::Inter});
    Frames(2);
    EXPECT_TRUE(Interstitials::Instance().Show([] {}));
    Frames(5);
  }
  std::vector<bool> gifts;
  while (engine().messages->Ask(MessageNames::HomeStands)) {
    gifts.push_back(ADIFreeRewardWnd::Instance().Need("equip").ActiveSelf());
    ADIFreeRewardWnd::Instance().Close();
  }
  // Four adverts give a single gift: the window is up at the first pass and, once closed, not at
  // the second.
  EXPECT_THAT(gifts, testing::ElementsAre(true, false));
  Door<AdvertService>::Put(before);
}

// --- what they earn

TEST_F(AdvertsTest, TheFirstOneOfADayTellsWhatThePlayerIsWorthAtEachStart) {
  AdRevenue::SetDayEcpm(0.02);
  for (const char* start : {"first", "second"}) {
    Service::segment.clear();
    AdRevenue::SetMaxReportKeywords();
    EXPECT_EQ(Service::segment, (std::vector{1, 3})) << start;
    Restart();
  }
}

struct Figures : AnalyticsService {
  void Track(const std::string& name, const ReportValues&) override { ++tracked[name]; }
  void LogEvent(const std::string& name, const ReportValues&) override { ++logged[name]; }
  static inline std::map<std::string, int> tracked, logged;
};

TEST_F(AdvertsTest, SumsReportWhenTheyHaveGrownEnough) {
  const auto others = Door<AnalyticsService>::Put(
      []() -> std::unique_ptr<AnalyticsService> { return std::make_unique<Figures>(); });
  Restart();
  // The counts are emptied for each payment while the sums in AdRevenue go on growing, so the
  // order of the calls below matters: the first three bring the total to 0.001, 0.002 and 0.0105.
  const auto paid = [](double revenue) {
    Figures::tracked.clear();
    AdRevenue::CalRevenue({.kind = AdEvent::Paid, .revenue = revenue});
    return Figures::tracked;
  };
  using Names = std::map<std::string, int>;
  const Names impression{{"ad_impression", 1}, {"ad_impression_5", 1}, {"ad_impression_10", 1}};
  const auto with = [&](Names more) {
    more.insert(impression.begin(), impression.end());
    return more;
  };
  EXPECT_EQ(paid(0.001), impression);  // a hair too little
  EXPECT_EQ(paid(0.001), with({{"ad_revenue_each_1", 1}}));
  EXPECT_EQ(paid(0.0085), with({{"ad_revenue_each_1", 1},
                                {"ad_revenue_each_10", 1},
                                {"ad_revenue_each_10_80", 1},
                                {"ad_revenue_each_10_90", 1}}));
  Names large = paid(5);
  EXPECT_EQ(large["ad_revenue_large"], 5);  // itself, and four sums
  EXPECT_EQ(large["ad_revenue_all_800"], 1);
  EXPECT_FALSE(large.contains("ad_impression"));
  EXPECT_FALSE(paid(5).contains("ad_revenue_all_800"));
  Door<AnalyticsService>::Put(others);
}

TEST_F(AdvertsTest, ARewardedOneIsASuccessAlsoWhenNobodyHasWaitedForIt) {
  const auto others = Door<AnalyticsService>::Put(
      []() -> std::unique_ptr<AnalyticsService> { return std::make_unique<Figures>(); });
  Restart();
  CloudServices::Instance();
  AdMax::Instance();
  Fill(AdUnits::Rewarded, 1);
  engine().messages->Ask(MessageNames::RewardPause, RewardAdType::FreeDiamonds, [](bool) {});
  // One success is logged although the standing answers, Shown and Closed, hold no Earned.
  EXPECT_EQ(Figures::logged["adv_request_success"], 1);
  Door<AnalyticsService>::Put(others);
}

}  // namespace
}  // namespace skip
