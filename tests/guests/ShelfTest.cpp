/*
 * Checks three screens on which guests show pebbles and songs: a strip that scrolls to the chosen
 * pebble, a list of welcome gifts, and a window that sells a song for gems. Each test wakes the
 * one guest it needs before it opens anything. It then reads the widgets as a player would see
 * them, and taps or drags them where the screen should answer.
 */
#include "data/tables/SongTable.h"
#include "data/tables/WeaponTable.h"
#include "engine/ui/Rect.h"
#include "engine/ui/ScrollArea.h"
#include "guests/homePopups/SongBoxes.h"
#include "guests/welcome/RewardListWnd.h"
#include "guests/welcome/UIRewardIcon.h"
#include "hub/GameFlow.h"
#include "ui/UiFixture.h"
#include "ui/shop/UIEquItem.h"

namespace skip {
namespace {

// Pebbles and songs that guests show on screens of their own.
class ShelfTest : public UiTest {
 protected:
  void Wake(const std::string& guest) { engine().templates->guests = {guest}; }
};

TEST_F(ShelfTest, AClosedPebbleOnTheStripComesToTheMiddleAndGetsTheFrame) {
  Wake("pebbleStrip");
  // The strip is written here as a small template that joins the scroll area, the centring and the
  // two buttons. It has to be there before the copy is made.
  Author("strip", R"({ "name": "strip", "size": [1656, 460], "Graphic": {},
      "ScrollArea": { "content": "cells", "horizontal": true, "vertical": false, "spring": false },
      "UIAutoCenteredScrollView": { "spacing": 24, "grown": 1 },
      "PebbleStrip": { "previous": "back", "next": "on" },
      "children": [ { "name": "cells", "anchor": "left", "size": [1656, 400] },
                    { "name": "back", "Graphic": {}, "Button": {} },
                    { "name": "on", "Graphic": {}, "Button": {} } ] })");
  Object& strip = UIWidget::Copy("strip", &UIRoot::Instance()->SafeLayer(ECanvasLayer::Main));
  Wait(2);
  // Collects all cells with an active frame rather than the first, so that a frame left on the old
  // pebble would be noticed.
  const auto chosen = [&] {
    std::vector<int> ids;
    for (Object* cell : strip.Get<ScrollArea>()->Content()->Children())
      if (cell->Get<UIEquItem>()->Need("selected").IsActive())
        ids.push_back(cell->Get<UIEquItem>()->GetProductId());
    return ids;
  };
  EXPECT_THAT(chosen(), testing::ElementsAre(4001));
  Tap("4002");
  // The strip needs time to glide; at once, the cell would still be on its way to the middle.
  Wait(1);
  EXPECT_THAT(chosen(), testing::ElementsAre(4002));
  EXPECT_NEAR(strip.Control("4002")->GetRect()->Pixels().Center().x, 270, 2);
}

TEST_F(ShelfTest, NoGiftIsSomethingThatThePlayerHas) {
  Wake("welcome");
  // Reads type and id of the icons from top to bottom and closes the window, so that the next call
  // of ShowWnd starts with a new choice.
  const auto gifts = [] {
    std::vector<UIRewardIcon*> icons;
    RewardListWnd::Instance().WndObject()->CollectBelow(icons);
    std::vector<std::pair<RewardIconType, int>> gifts;
    for (const UIRewardIcon* icon : icons)
      gifts.emplace_back(icon->Data().mIconType, icon->Data().mId);
    RewardListWnd::Instance().Close();
    return gifts;
  };
  using enum RewardIconType;
  using testing::ElementsAre;
  using testing::Pair;
  const SongTable& songs = SongTable::Instance();
  const WeaponTable& pebbles = WeaponTable::Instance();
  RewardListWnd::ShowWnd(true);
  EXPECT_THAT(gifts(), ElementsAre(Pair(Weapon, 4005), Pair(Song, 1004), Pair(Diamond, 0)));
  // With the first pebble and the first song owned, others have to take their places.
  songs.GetItem(1004)->SetIsUnLock(1);
  pebbles.GetItem(4005)->SetIsUnlock(1);
  RewardListWnd::ShowWnd(true);
  EXPECT_THAT(gifts(), ElementsAre(Pair(Weapon, 4002), Pair(Song, 1016), Pair(Diamond, 0)));
  // When no song and no pebble is left to give, gems fill all three places instead of a gift that
  // the player has already.
  for (const SongRef& song : songs.GetAllItem()) song->SetIsUnLock(1);
  for (const WeaponRef& pebble : pebbles.GetAllItem()) pebble->SetIsUnlock(1);
  RewardListWnd::ShowWnd(true);
  EXPECT_THAT(gifts(), ElementsAre(Pair(Diamond, 0), Pair(Diamond, 0), Pair(Diamond, 0)));
}

TEST_F(ShelfTest, OnlyThePriceBuysASongForWhichTheGemsSuffice) {
  Wake("homePopups");
  const SongRef song = SongTable::Instance().GetItem(1005);
  // Makes gems the way to this song, whatever the table says, and the account gets enough of them
  // for the price.
  song->UnlockType = static_cast<int>(SongLockType::Gold);
  gameState().mAccount->Gem = 450;
  GameFlow::OpenWnd<GlodFillPopWnd>([&] { GlodFillPopWnd::Instance().initWnd({song}); });
  Wait(1);
  const Rect& card = *GlodFillPopWnd::Instance().Need("list").Control("blockCast")->GetRect();
  const Vec2 place = card.Pixels().Center();
  // A single card fits into the list, so a drag of 150 must leave it exactly where it was.
  Drag(place, place + Vec2(0, 150));
  EXPECT_EQ(card.Pixels().Center(), place) << "all is in view";
  // A tap on the card itself must cost nothing; the button below takes the price, and no more than
  // that.
  Tap("GlodFillPopWnd/blockCast");
  EXPECT_EQ(gameState().mAccount->Gem, 450);
  Tap("GlodFillPopWnd/mBtnCostEnter");
  EXPECT_EQ(gameState().mAccount->Gem, 450 - song->GetUnlockNum(0));
}

}  // namespace
}  // namespace skip
