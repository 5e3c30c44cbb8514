/*
 * Checks when the Rating component asks for a rating at the home screen. Each visit makes a home
 * object with the component, adds three-star songs and sends the question that popups answer.
 */
#include <gmock/gmock.h>

#include "data/state/GameState.h"
#include "engine/core/Messages.h"
#include "engine/core/Registered.h"
#include "shell/MessageNames.h"
#include "shell/TestGame.h"

namespace skip {
namespace {

TEST(RatingTest, AsksAfterGoodSongsAtMostTwiceADayAndOnlyWithAPageToLeadTo) {
  TestGame game;
  const auto visits = [&](bool othersBegin = false) {
    std::vector<bool> asked;
    for (int visit = 0; visit < 5; ++visit) {
      Object& home = Object::Create("home");
      home.AddComponent(*ComponentType::Find("Rating"));
      gameState().DayAchieveThreeStarCount += visit == 1 ? 1 : 2;
      const bool isTaken = othersBegin && visit == 0;  // by another popup
      // When another popup has the visit, the && keeps the message from being sent at all.
      asked.push_back(!isTaken && engine().messages->Ask(MessageNames::HomeStands));
      // Otherwise the component of this visit would answer in the next one too.
      home.Destroy();
    }
    return asked;
  };
  EXPECT_THAT(visits(), testing::Each(false));
  engine().files->Write("settings.json", R"({"storePage": "https://example.org"})");
  gameState().DayAchieveThreeStarCount = -1;
  game.Restart();
  EXPECT_THAT(visits(true), testing::ElementsAre(false, true, true, false, false));
  // Setting the count of requests back allows two more after the restart.
  gameState().OpenRateUsCount = 0;
  game.Restart();
  EXPECT_THAT(visits(), testing::ElementsAre(false, true, true, false, false));
}

}  // namespace
}  // namespace skip
