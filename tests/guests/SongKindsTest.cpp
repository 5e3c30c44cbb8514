/*
 * Checks song cards that have a special way into their song: by level, trial, crowns,
 * advertisement or snowflakes. Show builds a card of one kind around a new song, and WaysIn tells
 * which of its buttons are visible. The season's clock and its snowflakes then change while a card
 * is on the screen, to see whether its buttons follow.
 */
#include "data/tables/SongTable.h"
#include "engine/ui/Text.h"
#include "guests/season/ChristmasData.h"
#include "ui/UiFixture.h"
#include "ui/menu/UISongItem.h"

namespace skip {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// Cards with a way of their own into their song.
class SongKindsTest : public UiTest {
 protected:
  SongKindsTest() { engine().templates->guests = {"songGroups", "season"}; }

  // Each song gets an id of its own, so nothing remembered about an earlier one touches it. The
  // old card is destroyed first, which leaves one card on the layer, and a frame runs so that the
  // new card can settle.
  UISongItem& Show(const std::string& kind, SongLockType lock, const std::string& needs) {
    const SongRef song = SongRef::Make();
    song->SongId = nextId++;
    song->UnlockType = static_cast<int>(lock);
    song->UnlockNum = needs;
    song->EventUnlockNum = -1;
    if (card) card->object().Destroy();
    card = UIWidget::Copy("widgets/" + kind, &UIRoot::Instance()->SafeLayer(ECanvasLayer::Main))
               .Get<UISongItem>();
    card->SetData(song);
    Frames(1);
    return *card;
  }
  // The names are tried in a fixed order, so callers can compare the list with ElementsAre.
  std::vector<std::string> WaysIn() const {
    std::vector<std::string> shown;
    for (const char* way : {"mBtnEnter", "mBtnCostEnter", "mBtnAdEnter", "mBtnTryEnter"})
      if (card->Need(way).IsActive()) shown.push_back(way);
    return shown;
  }

  Ref<UISongItem> card;
  int nextId = 5001;
};

TEST_F(SongKindsTest, EachOffersItsOwnWay) {
  using enum SongLockType;
  Show("UISongItemStars", OPEN, "9").OnClickCard();
  Wait(0.3);
  EXPECT_THAT(WaysIn(), IsEmpty());
  EXPECT_FALSE(gameState().playSong) << "below its level it cannot be played";
  Show("UISongItemTry", Try, "200");
  EXPECT_THAT(WaysIn(), ElementsAre("mBtnCostEnter", "mBtnTryEnter"));
  // Of the two numbers, the card shows the one after the bar.
  Show("UISongItemCrowns", Crowns, "1|3");
  EXPECT_EQ(card->Need<Text>("mUnlockCrown").GetText(), "3");

  const auto& season = ChristmasData::Instance();
  ASSERT_TRUE(season.DuringChristmas());
  Show("UISongItemEventAd", Activity, "900");
  EXPECT_THAT(WaysIn(), ElementsAre("mBtnAdEnter"));
  // Moves the clock in one frame to a second after the season's end. The card for the same song
  // then asks for the price instead of an advertisement.
  game->Frame(std::chrono::duration<double>(season.XmasOverTime() - Now()).count() + 1);
  card->Refresh();
  EXPECT_THAT(WaysIn(), ElementsAre("mBtnCostEnter"));
}

TEST_F(SongKindsTest, SnowflakesOpenTheSongOfTheSeasonTheMomentTheySuffice) {
  engine().templates->guests = {"season"};
  Object& row = UIWidget::Copy("parts/SongRow", &UIRoot::Instance()->SafeLayer(ECanvasLayer::Main));
  card = row.GetBelow<UISongItem>(true);
  const SongRef song = SongTable::Instance().GetItem(1015);
  card->SetData(song);
  EXPECT_THAT(WaysIn(), ElementsAre("mBtnTryEnter"));
  // Sets exactly the number needed. No Refresh follows, so the card has to hear of the change by
  // itself.
  ChristmasData::Instance().SetSnowNum(song->EventUnlockNum);
  EXPECT_EQ(song->IsUnLock(), 1);
  EXPECT_THAT(WaysIn(), ElementsAre("mBtnEnter"));
}

}  // namespace
}  // namespace skip
