/*
 * Checks the reminders that the game leaves with the device, and what it keeps of a country and an
 * install channel told to it from outside. The reminder tests read the plans straight from the
 * TestDevice. The last test feeds raw answers through a file and a substitute analytics service,
 * then looks at what has reached the game state.
 */
#include <gtest/gtest.h>

#include "data/TestTables.h"
#include "data/state/GameState.h"
#include "engine/host/TestHost.h"
#include "hub/StartGame.h"
#include "services/analytics/AnalyticDataHelper.h"
#include "services/phone/DailyPush.h"
#include "services/remote/CloudServices.h"
#include "shell/MessageNames.h"
#include "shell/TestGame.h"
#include "shell/doors/Screens.h"

namespace skip {
namespace {

TEST(DailyPushTest, RemindsAtNoonAndInTheEveningOnceEach) {
  TestGame game;
  // Looks the device up on each call, because a reference kept over Restart could point to a
  // device that is gone.
  const auto device = []() -> TestDevice& { return static_cast<TestDevice&>(*engine().device); };
  const auto reminders = [&] {
    std::vector<DateTime> times;
    for (const auto& [id, reminder] : device().reminders) times.push_back(reminder.when);
    return times;
  };
  // One minute before noon, so both of the day's reminders are still ahead.
  game.SetTime(MakeDate(2026, 3, 15, 11, 59));
  DailyPush::Instance();
  game.Frame();
  const std::vector planned{MakeDate(2026, 3, 15, 12), MakeDate(2026, 3, 15, 19)};
  EXPECT_EQ(reminders(), planned);
  // Coming back from a pause must not add a second pair.
  engine().SetPaused(true);
  engine().SetPaused(false);
  EXPECT_EQ(reminders(), planned);

  // Whoever is here when the first one comes needs no other, whenever it was planned.
  const auto waiting = device().reminders;
  game.Restart();
  // Hands the copied plans to the device of the new start, as a phone would still hold them. The
  // new start has to end up with the same two times, not four.
  device().reminders = waiting;
  DailyPush::Instance();
  game.Frame();
  EXPECT_EQ(reminders(), planned);
  device().reminded.Tell();
  EXPECT_EQ(reminders(), std::vector<DateTime>());
}

TEST(DailyPushTest, SpeaksInWords) {
  TestHost::Options options;
  options.graphics = false;
  TestHost host(options);
  // The whole game is started here because the title is compared with a text that the screens look
  // up.
  host.Start(StartGame);
  host.Frames(2);
  const auto& reminders = static_cast<TestDevice&>(*engine().device).reminders;
  ASSERT_FALSE(reminders.empty());
  EXPECT_EQ(reminders.begin()->second.title, screens().Text("reminder_title_1"));
}

// What comes from outside may be anything.
struct Origins : AnalyticsService {
  // Answers at once, from a static field, since the service is built by the Door and the test
  // never holds it. The field must be set before a game can ask.
  void StartAttribution(std::function<void(std::string)> tell) override { tell(conversion); }
  static inline std::string conversion;
};

TEST(CloudServicesTest, KeepsACountryAndAChannelOnlyIfTheyAreOne) {
  // Put returns the maker that was there before, which goes back at the end so that later tests
  // get their usual service.
  const auto before = Door<AnalyticsService>::Put(
      []() -> std::unique_ptr<AnalyticsService> { return std::make_unique<Origins>(); });
  const struct {
    const char *country, *keptCountry, *conversion, *keptChannel;
  } cases[] = {
      {R"({"country": "de"})", "DE", R"({"status": "Non-Organic", "source": "Lake Radio"})",
       "Lake Radio"},
      {"<html>", "FR", R"({"status": "Organic", "source": "x"})", "direct"},
      {R"({"country": "Germany"})", "FR", "[1]", "direct"},
      {R"({"country": 5})", "FR", R"({"status": "Non-organic", "source": "\n\u0007"})", "direct"}};
  for (const auto& [country, keptCountry, conversion, keptChannel] : cases) {
    SCOPED_TRACE(country);
    Origins::conversion = conversion;
    TestGame game{TestTables()};
    const std::string answer = game.folder / "answer.json";
    Files::WritePath(answer, country);
    // The country service is a file here, so its answer can be any text. The setting is written
    // before Restart for the new start to read.
    engine().files->Write("settings.json", R"({"countryService": "file://)" + answer + "\"}");
    game.Restart();
    // "FR" is both the country that a bad answer must not replace and the sign that no answer has
    // been taken yet.
    gameState().CountryCodeByIp = "FR";
    CloudServices::Instance();
    AnalyticDataHelper::Instance();
    // Ends early once a country is accepted. The cases that are to keep "FR" run through all 50
    // frames.
    for (int i = 0; i < 50 && gameState().CountryCodeByIp == "FR"; ++i) game.Frame();
    EXPECT_EQ(gameState().CountryCodeByIp, keptCountry);
    EXPECT_EQ(gameState().InstallChannel, keptChannel);
  }
  Door<AnalyticsService>::Put(before);
}

}  // namespace
}  // namespace skip
