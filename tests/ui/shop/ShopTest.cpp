/*
 * Drives the shop window by touches, messages and direct changes to the account and the tables,
 * and checks the cards, the gems and the pebble that is worn. The fixture supplies the purse and
 * helpers that open the shop, find a card by its product id and sit through a house card. What a
 * test changes before the shop opens shows how the window is built; what it changes afterwards
 * shows how an open or hidden window keeps up. Pebble 4001 is worn at the start, so many checks
 * compare against it.
 */
#include <map>

#include "data/state/RecordStore.h"
#include "data/state/TestGroups.h"
#include "engine/core/Messages.h"
#include "engine/core/World.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "hub/GameFlow.h"
#include "hub/PebbleFlow.h"
#include "services/adverts/HouseCards.h"
#include "shell/GameTuning.h"
#include "shell/MessageNames.h"
#include "shell/TextKeys.h"
#include "ui/UiFixture.h"
#include "ui/popups/NotEnoughDiamondWnd.h"
#include "ui/result/DiscoverBallWnd.h"
#include "ui/shop/ShopWnd.h"
#include "ui/shop/UIEquGroup.h"
#include "ui/shop/UIShopSkinItem.h"
#include "ui/text/LocalizationText.h"
#include "ui/widgets/UIMainMenu.h"

namespace skip {
namespace {

class ShopTest : public UiTest {
 protected:
  // Enough for pebble 4002 or for one surprise at 500, but not for pebble 4005 at 1500 or for a
  // second surprise.
  ShopTest() { gameState().mAccount->Gem = 700; }
  void Open() {
    GameFlow::OpenWnd<ShopWnd>();
    // Gives the window half a second of frames; a test that has to watch the cards arrive opens
    // the window itself.
    Wait(0.5);
  }
  static WeaponRef Pebble(int id) { return WeaponTable::Instance().GetItem(id); }
  // Throws instead of returning null, so a missing card fails the test where it is looked up, and
  // tests can also check that a card is absent.
  static UIEquItem& Card(int id) {
    for (UIEquItem* card : engine().world->FindComponents<UIEquItem>())
      if (card->GetProductId() == id) return *card;
    throw std::runtime_error("no card");
  }
  static int Worn() { return gameState().mAccount->SelectedWeaponId; }
  static int Gems() { return gameState().mAccount->Gem; }
  // Half a second longer than a house card lasts, so that its reward has arrived when the test
  // goes on.
  void Stay() { Wait(HouseCards::kLength + 0.5); }
};

TEST_F(ShopTest, EachPebbleSaysHowItIsWon) {
  // The number in type decides the state, and needs holds what that type asks for, with two values
  // parted by a bar for type 7. A lend counts as owned for type 6 but changes nothing for type 1.
  const struct {
    int type;
    const char* needs;
    bool lent, owned;
    PebbleState state;
  } cases[] = {
      {0, "0", false, false, PebbleState::Owned},
      {1, "500", false, false, PebbleState::ForGems},
      {1, "500", true, false, PebbleState::ForGems},  // only two kinds can be lent
      {1, "500", false, true, PebbleState::Owned},
      {2, "1", false, false, PebbleState::ForCards},
      {3, "1", false, false, PebbleState::NotHere},
      {4, "1", false, false, PebbleState::NotHere},
      {5, "500", false, false, PebbleState::ForGems},
      {6, "3", false, false, PebbleState::ToTry},
      {6, "3", true, false, PebbleState::Owned},
      {7, "500|3", false, false, PebbleState::GemsOrTry},
      {8, "3", false, false, PebbleState::AtLevel},
  };
  for (const auto& [type, needs, lent, owned, state] : cases) {
    WeaponData pebble;
    pebble.Id = 4777;
    pebble.UnlockType = type;
    pebble.UnlockNum = needs;
    pebble.TryDuration = 10;
    pebble.LastTryDateTime() = lent ? Now() : kMinDate;
    pebble.SetIsUnlock(owned);
    EXPECT_EQ(StateOf(pebble), state) << type << needs;
    // Being worn outranks every state in the table, whatever the type. Pebble 4001 is put back on
    // afterwards, or the next round's first check would find 4777 still worn.
    gameState().mAccount->SelectedWeaponId = 4777;
    EXPECT_EQ(StateOf(pebble), PebbleState::Worn);
    gameState().mAccount->SelectedWeaponId = 4001;
  }
}

TEST_F(ShopTest, OnlyThePriceBuysAPebbleOnceAndItIsWornAtOnce) {
  Open();
  // Looking changes only the name in the light: neither the worn pebble nor the purse may move.
  Tap("4002/blockCast");  // to look at it
  Frames(2);
  EXPECT_EQ(Worn(), 4001);
  EXPECT_EQ(Gems(), 700);
  EXPECT_EQ(ShopWnd::Instance().Need("worn").Control("name")->Get<LocalizationText>()->key,
            "pebble_nickname_4002");
  Tap("4002/cost");
  Frames(2);
  const int cost = Pebble(4002)->GetUnlockNum(0);
  EXPECT_EQ(Gems(), 700 - cost);
  // The purse is filled again so that a second purchase could be paid for; only the pebble being
  // owned already can stop it.
  gameState().mAccount->Gem = 700;
  PebbleDeals::Instance().Buy(Pebble(4002));  // a second touch that was on its way
  EXPECT_EQ(Gems(), 700);
  EXPECT_EQ(SecurePrefs::GetString("Account.PebblesPaid", ""), "4002|" + std::to_string(cost))
      << "should it ever go";
  EXPECT_EQ(Worn(), 4002);
  // The worn pebble's bonus of 5 percent acts as a factor, hence 1.05.
  EXPECT_FLOAT_EQ(gameTuning().AddGoldGetRate, 1.05f);
  EXPECT_TRUE(Card(4002).Need("worn").ActiveSelf());
  EXPECT_TRUE(Card(4001).Need("equip").ActiveSelf());
  Card(4001).OnClickBlockCast();
  EXPECT_EQ(Worn(), 4001);

  PebbleDeals::Instance().Buy(Pebble(4005));  // 1500
  ASSERT_TRUE(GameFlow::Exist<NotEnoughDiamondWnd>());
  EXPECT_EQ(NotEnoughDiamondWnd::Instance().Need<Text>("description").GetText(),
            Localization::Name(TextKeys::BonusGems, 10));
  EXPECT_EQ(Gems(), 700);
  EXPECT_EQ(Pebble(4005)->IsUnlock(), 0);

  // The card is looked up at each call, so the same check works before and after the purse
  // changes. An unaffordable price is drawn partly transparent.
  const auto price = [] { return Card(4005).Need<Text>("price").GetColor().a; };
  EXPECT_LT(price(), 1);
  // Exactly the price, the smallest sum that has to count as enough.
  gameState().mAccount->Gem = Pebble(4005)->GetUnlockNum(0);
  GameFlow::NotifyResourcesChanged();
  EXPECT_EQ(price(), 1);
  EXPECT_FALSE(GameFlow::Exist<NotEnoughDiamondWnd>()) << "nothing is missing any more";
  EXPECT_THAT(errors, testing::IsEmpty());
}

TEST_F(ShopTest, WhatOpensWhileTheShopIsHiddenHasNoPriceAnyMore) {
  Open();
  // The cards are held from before the shop is hidden, so the checks below look at the same ones
  // throughout.
  const Ref<UIEquItem> won = &Card(4002), lent = &Card(4005);
  const std::vector<UIShopSkinItem*> ornaments = engine().world->FindComponents<UIShopSkinItem>();
  ASSERT_FALSE(ornaments.empty());
  ShopWnd::Instance().Hide();
  Pebble(4002)->SetIsUnlock(1);  // a gift
  // The gift takes effect on the hidden card without a message, while the pass below is announced
  // by one. The other card keeps its price in between, which shows that only the opened pebble was
  // touched.
  EXPECT_FALSE(won->Need("cost").ActiveSelf());
  EXPECT_TRUE(lent->Need("cost").ActiveSelf());
  gameState().IsVIP = 1;
  engine().messages->Send(MessageNames::UpdataAllSkinAndWeapon);
  EXPECT_FALSE(lent->Need("cost").ActiveSelf());
  for (const UIShopSkinItem* ornament : ornaments)
    EXPECT_FALSE(ornament->Need("costButton").ActiveSelf()) << ornament->GetProductId();
}

TEST_F(ShopTest, APebbleThatOnlyAnEveningPassHasOpenedClosesWithIt) {
  Open();
  ShopWnd::Instance().ChangeBtnStay(ShopWnd::kGems);
  Object& row = ShopWnd::Instance().Need("pebbleForRest");
  // The order matters: the row has to open with the pass before it can be seen to close without
  // it. Nothing is bought in between, so the pass alone decides which button shows.
  for (const bool pass : {true, false}) {
    gameState().IsVIP = pass;
    engine().messages->Send(MessageNames::UpdataAllSkinAndWeapon);
    EXPECT_EQ(row.Control("equip")->ActiveSelf(), pass);
    EXPECT_EQ(row.Control("advert")->ActiveSelf(), !pass);
  }
}

TEST_F(ShopTest, TheShelfIsFoundAsItWasLeftAndTheWornPebbleStandsInTheLight) {
  Pebble(4002)->SetIsUnlock(1);
  Open();
  // Holds the two objects themselves, so later calls read their current places without searching
  // for the cards again.
  const auto places = [&first = Card(4001).object(), &second = Card(4002).object()] {
    return std::pair(first.SiblingIndex(), second.SiblingIndex());
  };
  const auto before = places();
  ShopWnd::Instance().ChangeBtnStay(ShopWnd::kGems);
  // Ends on the pebble that was worn before. Passing through 4002 while the shelf is out of sight
  // must leave no trace in the order.
  for (const int worn : {4002, 4001}) gameState().mAccount->SelectedWeaponId = worn;
  Wait(0.1);
  EXPECT_EQ(places(), before);

  ShopWnd::Instance().ChangeBtnStay(ShopWnd::kPebbles);
  Wait(0.1);
  // Leaves another pebble in the light, so that after hiding and showing the name can only be
  // right if it was set anew from what is worn.
  Tap("4005/blockCast");  // to look at it
  ShopWnd::Instance().Hide();
  ShopWnd::Instance().Show();
  EXPECT_EQ(ShopWnd::Instance().Need("worn").Control("name")->Get<LocalizationText>()->key,
            "pebble_nickname_4001");
}

TEST_F(ShopTest, NoPebbleOfTheShelfMovesWhileTheOthersCome) {
  for (const int own : {4002, 4005, 4009}) Pebble(own)->SetIsUnlock(1);
  // Opened without the helper's wait, because the frames in which the cards arrive are the ones to
  // be watched.
  GameFlow::OpenWnd<ShopWnd>();
  std::map<int, int> places;
  for (int frame = 0; frame < 30; ++frame, Frames(1))
    for (const UIEquItem* card : engine().world->FindComponents<UIEquItem>()) {
      const int id = card->GetProductId(), place = card->object().SiblingIndex();
      // For an id already known, emplace changes nothing and returns the old entry, so each later
      // frame is compared with the place where the card was first seen.
      EXPECT_EQ(places.emplace(id, place).first->second, place) << id;
    }
  EXPECT_EQ(places[4001], 0);
  EXPECT_EQ(places[4003], 1) << "closed ones come first";
  // Places count from 0, so with ten cards the last one stands at 9.
  EXPECT_EQ(places[4009], std::ssize(places) - 1);
}

// Also in a shop that was left among the gems, and in one that lies open at midnight.
TEST_F(ShopTest, ADayWithAllPausesTakenOffersNoneAndTheNextOneDoes) {
  Open();
  ShopWnd::Instance().ChangeBtnStay(ShopWnd::kGems);
  ShopWnd::Instance().Hide();
  RecordStore::Instance().SetRecordDataForDayInt("Adverts.DailyRewardCount", 30);
  // The shop was left among the gems, whose tab is gone today, so it has to come back on the
  // shelf, where the card of 4001 can be touched.
  Open();
  EXPECT_EQ(Unreachable("4001/blockCast"), "");
  // The pointers are taken once, so the same objects are checked before and after midnight.
  const std::pair<Object*, const char*> offers[] = {
      {&ShopWnd::Instance().Need("tabGems"), "gems"},
      {&ShopWnd::Instance().Need("freeGems"), "+20"},
      {&Card(4003).Need("advert"), "a pebble"},
      {&Card(4006).Need("try"), "a trial"},
  };
  for (const auto& [offer, name] : offers) EXPECT_FALSE(offer->ActiveSelf()) << name;
  Pebble(4006)->SetIsUnlock(1);  // nothing is left to try
  // The clock moves on by a day first and the message follows, so whoever answers it already reads
  // the new date.
  game->Frame(0.01, engine().clock.Utc() + std::chrono::days(1));
  engine().messages->Send(MessageNames::NewDay);
  for (const auto& [offer, name] : offers)
    EXPECT_EQ(offer->ActiveSelf(), std::string_view(name) != "a trial") << name;
}

TEST_F(ShopTest, NobodyRestsForGemsThatAreOnTheirWay) {
  gameState().advcoldtime = 0;
  Open();
  // One gem short, so that a single pause is enough to close the gap.
  gameState().mAccount->Gem = Pebble(4002)->GetUnlockNum(0) - 1;
  Tap("4002/cost");
  Wait(0.5);
  Tap("advert");
  Stay();
  const int gems = Gems();
  // Without this the rest would prove nothing: the window may refuse another pause only because
  // the price is covered by now.
  ASSERT_GE(gems, Pebble(4002)->GetUnlockNum(0));
  Tap("NotEnoughDiamondWnd/advert");
  EXPECT_FALSE(HouseCards::Instance().Showing());
  EXPECT_FALSE(GameFlow::Exist<NotEnoughDiamondWnd>());
  // Had a second card started after all, its gems would have arrived by the end of this wait.
  Stay();
  EXPECT_EQ(Gems(), gems);
  EXPECT_THAT(errors, testing::IsEmpty());
}

TEST_F(ShopTest, EachRunPointsItOutUntilItIsOpened) {
  GameFlow::pebbleDays().InShopRedPoint = Now();  // an earlier run has been here today
  // The badge is held across the opening, so the same object is seen to go out.
  const Object& badge = UIRoot::Instance()->MainMenu().Need("shopTag");
  EXPECT_TRUE(badge.ActiveSelf());
  Open();
  EXPECT_FALSE(badge.ActiveSelf());
}

// Where it was bought it stays as long as the shelf is seen.
TEST_F(ShopTest, ABoughtPebbleLeavesTheClosedOnesWhileNobodyLooks) {
  Open();
  const auto isBehind = [](int one, int other) {
    return Card(one).object().SiblingIndex() > Card(other).object().SiblingIndex();
  };
  // The pebble is owned from here on, but its card stays in front of 4003 until the shelf has been
  // left and entered again.
  PebbleDeals::Keep(Pebble(4002));
  EXPECT_FALSE(isBehind(4002, 4003));
  ShopWnd::Instance().ChangeBtnStay(ShopWnd::kGems);
  ShopWnd::Instance().ChangeBtnStay(ShopWnd::kPebbles);
  EXPECT_TRUE(isBehind(4002, 4003));
}

TEST_F(ShopTest, ThePebbleThatIsWornAgainHopsFromItsStone) {
  Open();
  const Object& pebble = Card(4001).Need("model");
  // Waits until the hop is well off the stone, for 60 frames at most. The assertion after it makes
  // sure there is a height to fall back from.
  for (int frame = 0; frame < 60 && pebble.LocalPosition().y < 0.3f; ++frame) Frames(1);
  ASSERT_GE(pebble.LocalPosition().y, 0.3f);
  Pebble(4002)->SetIsUnlock(1);
  // Both changes fall between two frames, so the pebble is worn at either end of them. The hop
  // must start over all the same, which leaves it below 0.1 one frame later.
  for (const int worn : {4002, 4001}) gameState().mAccount->SelectedWeaponId = worn;
  Frames(1);
  EXPECT_LT(pebble.LocalPosition().y, 0.1f);
}

TEST_F(ShopTest, QuietPausesLendAPebbleUntilItStays) {
  Open();
  // The first two trials only lend the pebble: it is worn and shows the time left, but is not
  // owned. The third makes it the player's own, and the time disappears.
  for (int trial = 1; trial <= 3; ++trial) {
    PebbleDeals::Instance().Ask(Pebble(4006), PebbleDeals::Reward::Trial);
    Stay();
    EXPECT_EQ(Pebble(4006)->TryTimes(), trial);
    EXPECT_EQ(Worn(), 4006);
    EXPECT_EQ(Pebble(4006)->IsUnlock(), trial == 3);
    EXPECT_EQ(Card(4006).Need("tryTime").ActiveSelf(), trial < 3);
    // One frame of 601 seconds outlasts the lend. The three seconds after it let the shelf notice
    // and put 4001 back on, except after the third trial.
    game->Frame(601);
    Wait(3);
    EXPECT_EQ(Worn(), trial == 3 ? 4006 : 4001) << "the shelf takes it back by itself";
  }
}

TEST_F(ShopTest, AllPebblesWithTheBonusThatWasRaisedSaySo) {
  Pebble(4002)->SetIsUnlock(1);
  gameState().mAccount->SelectedWeaponId = 4002;
  Open();
  const auto bonus = [](int id) { return Card(id).Need<Text>("bonusText").GetText(); };
  ASSERT_EQ(bonus(4002), "+5%");
  Tap("levelUp");
  Stay();
  EXPECT_NE(bonus(4002), "+5%");
  // Pebble 4003 is not owned, yet its card must show the raised bonus too, since both share it.
  EXPECT_EQ(bonus(4003), bonus(4002));

  // The stored level lies beyond the table's end. Drawing the cards again must cope with it
  // without reporting an error.
  SecurePrefs::SetInt("Buff.5_Level", 99);  // an older table had more levels
  engine().messages->Send(MessageNames::UpdataShop, 4002, 4002);
  EXPECT_THAT(errors, testing::IsEmpty());
}

TEST_F(ShopTest, OneTestGroupIsThankedForItsPauses) {
  gameState().OtherChannel = std::string(TestGroups::Thanks);
  Open();
  EXPECT_EQ(Card(4003).Need<Text>("thanks").GetText(), "+2");
  // Read before the pause, so the thanks are measured as a difference and do not depend on what
  // the account starts with.
  const int coins = gameState().mAccount->ResCoin;
  PebbleDeals::Instance().Ask(Pebble(4003), PebbleDeals::Reward::Unlock);
  Stay();
  EXPECT_EQ(Worn(), 4003);
  EXPECT_EQ(gameState().mAccount->ResCoin, coins + 2);
}

TEST_F(ShopTest, ThePebbleAmongTheGemsIsWonByAPauseWhateverElseWouldOpenIt) {
  // Type 6 would normally offer trials, three of them here. In the row among the gems a single
  // pause must still win the pebble for good.
  Pebble(4003)->UnlockType = 6;
  Pebble(4003)->UnlockNum = "3";
  Open();
  ShopWnd::Instance().ChangeBtnStay(ShopWnd::kGems);
  Wait(0.1);
  Object& row = ShopWnd::Instance().Need("pebbleForRest");
  // Joins the names of the visible buttons, so one comparison also proves the others hidden: two
  // at once would read "equipadvert".
  const auto shown = [&] {
    std::string ways;
    for (const char* way : {"worn", "equip", "advert"})
      if (row.Control(way)->ActiveSelf()) ways += way;
    return ways;
  };
  EXPECT_EQ(shown(), "advert");
  row.Control("advert")->Get<Button>()->clicked.Tell();
  Stay();
  EXPECT_EQ(Worn(), 4003);
  EXPECT_EQ(shown(), "worn");
  gameState().mAccount->SelectedWeaponId = 4001;
  EXPECT_EQ(shown(), "equip");
  gameState().advcoldtime = 0;
  // Two pauses of the six are not enough, so the purse must still hold the 700 it began with.
  for (int pause = 1; pause <= 2; ++pause) {  // the first pack takes six
    Tap("packs/get");
    Stay();
    EXPECT_EQ(Gems(), 700);
  }
  EXPECT_THAT(errors, testing::IsEmpty());
}

TEST_F(ShopTest, ASurpriseIsFoundOncePaidAndNeverAskedForAgain) {
  Open();
  Tap("random");
  // 700 less the price of 500. The 200 left cannot pay for the second try below, which therefore
  // ends in the window about missing gems.
  EXPECT_EQ(Gems(), 200);
  const int found = Worn();
  EXPECT_NE(found, 4001);
  EXPECT_EQ(Pebble(found)->IsUnlock(), 1);
  EXPECT_EQ(SecurePrefs::GetString("Account.PebblesPaid", ""), std::to_string(found) + "|500");
  EXPECT_TRUE(GameFlow::Exist<DiscoverBallWnd>());
  Tap("take");
  EXPECT_FALSE(GameFlow::Exist<DiscoverBallWnd>());
  Tap("random");
  EXPECT_TRUE(GameFlow::Exist<NotEnoughDiamondWnd>());
  EXPECT_EQ(Gems(), 200);
}

TEST_F(ShopTest, NoSurpriseIsToBeHadForLessBesideIt) {
  Pebble(4002)->SetIsUnlock(1);  // what comes next on the shelf is earned by a level
  Open();
  // The draw is random, so it is repeated. If a cheaper pebble came up once in ten draws, the
  // chance of missing it 200 times would be below one in a billion.
  for (int time = 0; time < 200; ++time) {
    gameState().mAccount->Gem = 500;
    ShopWnd::Instance().Need<Button>("random").clicked.Tell();
    const WeaponRef found = Pebble(Worn());
    // The find is locked again and taken off before its state is read, or it would count as worn.
    // This also puts it back among the pebbles that can be drawn next.
    found->SetIsUnlock(0);
    gameState().mAccount->SelectedWeaponId = 4001;
    ASSERT_THAT(StateOf(*found), testing::AnyOf(PebbleState::ForGems, PebbleState::GemsOrTry));
    ASSERT_GE(found->GetUnlockNum(0), 500);
  }
}

TEST_F(ShopTest, ALevelReachedMeanwhileOpensItsPebble) {
  Open();
  EXPECT_FALSE(Card(4004).Need("claim").ActiveSelf());
  ShopWnd::Instance().Hide();
  // Set while the shop is hidden, so the claim button has to appear through the reopening.
  gameState().mAccount->Level = 4;
  Open();
  Card(4004).Need<Button>("claim").clicked.Tell();
  EXPECT_EQ(Worn(), 4004);
}

TEST_F(ShopTest, APebbleWithoutAModelIsLeftOut) {
  Pebble(4005)->Info = "Nowhere";
  Open();
  // The lookup throws when no card carries the id, which is how the test sees that the card was
  // left out.
  EXPECT_THROW(Card(4005), std::runtime_error);
  EXPECT_NO_THROW(Card(4006));
}

TEST_F(ShopTest, AnOfferWithoutAPebbleIsLeftOutAndNamed) {
  // The offer now names a product that has no pebble. Its neighbours must still get their cards.
  ShopGroupTable::Instance().GetShopDataByProductId("4005")->productID = "4055";
  GameLog::SetDebugLevel(static_cast<int>(EDebugLevel::Warn));
  std::string log;
  const int listener = Log::Listen([&](LogKind, std::string_view text) { log += text; });
  Open();
  // The listener writes into the local string by reference, so it is removed before that string
  // goes out of scope.
  Log::Forget(listener);
  EXPECT_THAT(log, testing::HasSubstr("4055"));
  EXPECT_NO_THROW(Card(4006));
}

}  // namespace
}  // namespace skip
