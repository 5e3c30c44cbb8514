/*
 * Puts substitute services behind the Door and checks which reports reach them, with which values
 * and from what moment on. AnalyticHelper, AnalyticDataHelper and Reports are the senders, and
 * Listening keeps what arrives in static fields. The fixture installs it before the game is built,
 * starts the services and then forgets what the start itself reported. After a Restart the
 * services have to be started again before events get through. The last test does the same for
 * settings from afar and what is kept of them.
 */
#include <gmock/gmock.h>

#include "data/TestTables.h"
#include "data/state/GameState.h"
#include "data/tables/SongData.h"
#include "services/analytics/AnalyticDataHelper.h"
#include "services/analytics/AnalyticHelper.h"
#include "services/remote/CloudServices.h"
#include "services/remote/RemoteConfig.h"
#include "shell/TestGame.h"
#include "shell/core/Reports.h"

namespace skip {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// The comparison lets ElementsAre check a name and its values in one go.
struct Report {
  std::string name;
  ReportValues values;
  bool operator==(const Report&) const = default;
};

struct Listening : AnalyticsService {
  // Reports at once whether the service is ready. With works set to false it is one that could not
  // start.
  void Start(std::function<void(bool ready)> done) override { done(works); }
  void StartAttribution(std::function<void(std::string)>) override { ++attributions; }
  void LogEvent(const std::string& name, const ReportValues& values) override {
    // Thrown before anything is recorded, to see that the exception stops short of the caller in
    // the game.
    if (name == "broken") throw std::runtime_error("the line is dead");
    events.push_back({name, values});
  }
  void LogAttribution(const std::string& name, const ReportValues& values) override {
    attributed.push_back({name, values});
  }
  void Track(const std::string& name, const ReportValues& values) override {
    // Keeps each name but only the values of the latest call.
    tracked.push_back(name);
    lastTracked = values;
  }
  void SetUser(const ReportValues& values) override { known = values; }
  void SetSuperProperties(const ReportValues& values) override { machine = values; }
  // Static because the Door makes the instance. The records therefore outlive a Restart and even a
  // test, which is why Forget is needed.
  static inline std::vector<Report> events, attributed;
  static inline ReportValues known, machine, lastTracked;
  static inline bool works = true;
  static inline int attributions = 0;
  static inline std::vector<std::string> tracked;
};

class ReportsTest : public testing::Test {
 protected:
  ReportsTest() {
    Start();
    Forget();
  }
  // Runs before the members are destroyed, so the former maker is back while the game still
  // stands.
  ~ReportsTest() override { Door<AnalyticsService>::Put(before); }
  void Start() {
    CloudServices::Instance();
    game.Frame(), game.Frame();
  }
  // Leaves works, known, machine and lastTracked as they are, so a test that changes works has to
  // restore it.
  static void Forget() {
    Listening::events.clear(), Listening::attributed.clear(), Listening::tracked.clear();
    Listening::attributions = 0;
  }

  // Has to stand before the game: members are built in order, and the game must find this maker
  // already in place.
  Door<AnalyticsService>::Maker before = Door<AnalyticsService>::Put(
      []() -> std::unique_ptr<AnalyticsService> { return std::make_unique<Listening>(); });
  TestGame game{TestTables()};
};

TEST_F(ReportsTest, SayWhoWhereAndWhat) {
  // The 2 arrives as the text "2", while the 0.5 and the 64-bit score below keep their types. No
  // location is added yet, since none has been set.
  AnalyticHelper::QVFireEvent(AnalyticsEventId::btn_pause, {{"lives", 2}}, false);
  AnalyticHelper::SetLocaltion("PauseWnd");
  AnalyticHelper::QVSongEvent(AnalyticsEventId::star_50, 1001,
                              {{"share", 0.5}, {"score", std::int64_t{1} << 40}}, true);
  // Reports from this side get the same additions, "returning" and the location.
  Reports::Event("from below", {{"a", "b"}});

  using Texts = ReportValues;
  EXPECT_THAT(
      Listening::events,
      ElementsAre(Report{"btn_pause", Texts{{"lives", "2"}, {"returning", "0"}}},
                  Report{"page_pausewnd", {}},
                  Report{"star_50", Texts{{"song", "1001"},
                                          {"share", 0.5},
                                          {"score", std::int64_t{1} << 40},
                                          {"returning", "0"},
                                          {"location", "page_pausewnd"}}},
                  Report{"from below",
                         Texts{{"a", "b"}, {"returning", "0"}, {"location", "page_pausewnd"}}}));
  ASSERT_EQ(Listening::attributed.size(), 1u);
  // The attribution line gets the score as text: 2 to the power of 40 is 1099511627776.
  EXPECT_EQ(Listening::attributed[0].values[2].second, ReportValue("1099511627776"));
}

struct NoScrews : RemoteSettingsService {
  // Settings that fail in this way must not keep the reports from going out.
  void Fetch(std::function<void(std::optional<Values>)>) override {
    throw std::runtime_error("out of order");
  }
};

TEST_F(ReportsTest, WaitForTheServiceThatIsToHearThem) {
  const auto settings = Door<RemoteSettingsService>::Put(
      []() -> std::unique_ptr<RemoteSettingsService> { return std::make_unique<NoScrews>(); });
  // The failing service comes first, so that the shared field is true again for the tests that
  // follow.
  for (const bool works : {false, true}) {
    Listening::works = works;
    game.Restart();
    Forget();
    AnalyticHelper::QVFireEvent("early");
    EXPECT_THAT(Listening::events, IsEmpty());
    Start();
    AnalyticHelper::QVFireEvent("late");
    // An early event is held back until the service has answered. If it is ready, "early" and
    // "late" both arrive; if not, neither does.
    EXPECT_EQ(Listening::events.size(), works ? 2u : 0u);
  }
  Door<RemoteSettingsService>::Put(settings);
}

TEST_F(ReportsTest, ADeadLineNeverReachesTheGame) {
  EXPECT_NO_THROW(AnalyticHelper::QVFireEvent("broken"));
}

TEST_F(ReportsTest, TellWhereThePlayerIsAndWhatTheyTouch) {
  AnalyticHelper::SetLocaltion("MainUIWnd");
  AnalyticHelper::SetLocaltion("ShopWnd");
  AnalyticHelper::QVFireEvent(AnalyticsEventId::btn_shop_back);
  AnalyticHelper::QVFireEvent(AnalyticsEventId::finish);
  AnalyticDataHelper::Track(AnalyticsEventId::request_song);
  // Five calls and five entries, but not one for each: the main screen brings two, the shop one,
  // the button one, "finish" none and the request one.
  EXPECT_THAT(Listening::tracked, ElementsAre("enter_game_success", "page_show", "page_show",
                                              "button_click", "request_song"));
  AnalyticDataHelper::SetPageShow("shop", {{"shelf", 2}}, 1001);
  // The 1001 does not show up among the values.
  EXPECT_EQ(Listening::lastTracked, (ReportValues{{"shelf", 2}}));
}

TEST_F(ReportsTest, WhatPlayersCallTheirOwnSongsStaysWithThem) {
  SongData song;
  song.Name = "Grandma sings";
  // A negative id marks a player's own song. Both its id and its name are then replaced by "own",
  // so neither leaves the device.
  song.SongId = -5;
  EXPECT_EQ(AnalyticDataHelper::About(song),
            (ReportValues{{"song", std::string("own")}, {"name", std::string("own")}}));
  song.SongId = 7;
  EXPECT_EQ(AnalyticDataHelper::About(song),
            (ReportValues{{"song", std::string("7")}, {"name", song.Name}}));
}

TEST_F(ReportsTest, WhatAnotherKindOfAdvertHasPaidIsNoRewardedOne) {
  for (const bool other : {true, false}) {
    Forget();
    gameState().NativeReplaceADV = other;
    AnalyticHelper::QVFireEvent(AnalyticsEventId::adv_show_success);
    AnalyticDataHelper::Track("reward");
    EXPECT_EQ(Listening::events.empty(), other);
    EXPECT_EQ(Listening::tracked.empty(), other);
  }
}

TEST_F(ReportsTest, AStretchOfPlayTellsOfItsOwnSongs) {
  // Created before the count grows, so that the first stretch starts from the right number.
  AnalyticDataHelper::Instance();
  for (const int songs : {3, 0, 2}) {
    gameState().PlayCount += songs;
    game.engine->SetPaused(true);
    EXPECT_EQ(Listening::tracked.back(), "play_time");
    // PlayCount itself goes 3, 3, 5, while the report carries the growth since the last one: 3, 0,
    // 2.
    EXPECT_EQ(Listening::lastTracked.back().second, ReportValue(songs));
    game.engine->SetPaused(false);
  }
}

TEST_F(ReportsTest, SumsGrowOverAllStarts) {
  AnalyticDataHelper::SetAddTotalCar(2);
  game.Restart();
  AnalyticDataHelper::SetAddTotalCar(3);
  // The 2 from before the restart is kept and added to: 2 + 3 = 5.
  EXPECT_EQ(Listening::known, (ReportValues{{"total_car", 5}}));
}

TEST_F(ReportsTest, KnowWhoHasBeenHereBefore) {
  AnalyticDataHelper::Instance();
  EXPECT_FALSE(AnalyticHelper::IsReturning());
  // The first start counts as new however long it lasts; only the next one makes a returning
  // player.
  game.Restart();
  AnalyticDataHelper::Instance();
  EXPECT_TRUE(AnalyticHelper::IsReturning());
}

TEST_F(ReportsTest, OneSwitchTurnsThemOff) {
  const auto start = [this] {
    AnalyticDataHelper::Instance();
    Start();
  };
  start();
  Forget();
  AnalyticDataHelper::Track("one");
  // Set while the old game still runs, and kept over the restart for the next start to find.
  SecurePrefs::SetInt("Analytics.Open", 0);
  game.Restart();
  start();
  AnalyticDataHelper::Track("two");
  AnalyticHelper::QVFireEvent("three", {}, true, true);
  // "one" was sent before the switch was turned and stays in the record, which shows that the line
  // worked until then.
  EXPECT_THAT(Listening::tracked, ElementsAre("one"));
  EXPECT_THAT(Listening::events, IsEmpty());
  EXPECT_THAT(Listening::attributed, IsEmpty());
  EXPECT_EQ(Listening::attributions, 0);
}

TEST_F(ReportsTest, TellLargeScreensFromSmallAndSlimOnes) {
  struct Screen : TestDevice {
    explicit Screen(float perInch) : dots(perInch) {}
    float DotsPerInch() const override { return dots; }
    float dots;
  };
  const struct {
    int width, height;
    float dots;
    std::string kind;
  } cases[] = {{2560, 1600, 320, "Pad"},
               {1080, 1920, 400, "Phone"},
               {2400, 1080, 160, "Phone"},
               {2560, 1600, 0, "Phone"}};
  // Across the corners the first screen measures about 3019 dots, or 9.4 inches at 320 per inch,
  // and the second about 5.5 inches. The third has more than 16 inches but is over twice as long
  // as wide, so it counts as a phone. With 0 dots per inch no size can be worked out, and the
  // answer is a phone too.
  for (const auto& [width, height, dots, kind] : cases) {
    game.Restart();
    // Put in after Restart, which brings a new engine, and before the helper is created and
    // describes the machine.
    game.engine->device = std::make_unique<Screen>(dots);
    game.engine->Resize(width, height);
    AnalyticDataHelper::Instance();
    game.Frame();
    EXPECT_THAT(Listening::machine, testing::Contains(std::pair("device", ReportValue(kind))))
        << width << " x " << height << ", " << dots;
  }
}

// An empty answer stands for a fetch that failed.
struct Screws : RemoteSettingsService {
  void Fetch(std::function<void(std::optional<Values>)> done) override { done(answer); }
  static inline std::optional<Values> answer;
};

TEST(RemoteConfigTest, KeepsWhatFitsForTheNextStartsToo) {
  const auto before = Door<RemoteSettingsService>::Put(
      []() -> std::unique_ptr<RemoteSettingsService> { return std::make_unique<Screws>(); });
  Screws::answer = {{"Ad_Show_SwitchTab", "3"},
                    {"ad_show_backmain", "3"},
                    {"BannerAdShow", "many"},
                    {"Nothing", "1"}};
  TestGame game{TestTables()};
  const auto start = [&] {
    CloudServices::Instance();
    game.Frame(), game.Frame(), game.Frame();
  };
  start();
  Screws::answer = {};  // no network
  game.Restart();
  start();
  // The 3 comes from the first start, as the second got no answer. The name in small letters has
  // left its setting at 0, and "many", which is no number, has left the last one at 1.
  EXPECT_EQ(gameState().ShowAdOnSwitchTab, 3);
  EXPECT_EQ(gameState().ShowAdOnBackMain, 0);
  EXPECT_EQ(gameState().GetBannerAdShow, 1);

  using Pair = std::array<float, 2>;
  // Parts after the second are ignored. If one of the two is missing or no whole number, both
  // become 0, so half a pair is never returned.
  for (const auto& [text, pair] :
       std::initializer_list<std::pair<const char*, Pair>>{{"6|2", {6, 2}},
                                                           {"6|2|late", {6, 2}},
                                                           {"6", {0, 0}},
                                                           {"6|", {0, 0}},
                                                           {"6|2.5", {0, 0}}}) {
    // Written straight to the place where fetched settings are kept, the name with "Remote."
    // before it.
    SecurePrefs::SetString("Remote.Revive_Text", text);
    EXPECT_EQ(RemoteConfig::GetFloatArray("Revive_Text"), pair) << text;
  }
  Door<RemoteSettingsService>::Put(before);
}

}  // namespace
}  // namespace skip
