/*
 * Opens the home window and checks what its song list, tabs and large card show for a given state
 * of the game. Tests write that state into gameState(), gameTuning() and the songs first, then
 * open or refresh the window and read its controls. The scroll position takes two steps:
 * SetPositionRecord() has to run before contentPosition is up to date. Waits belong to the checks,
 * since some tests look on purpose while the window is still fading or moving.
 */
#include <set>

#include "data/state/RecordStore.h"
#include "engine/core/Messages.h"
#include "engine/core/World.h"
#include "engine/ui/Groups.h"
#include "engine/ui/Image.h"
#include "engine/ui/Rect.h"
#include "engine/ui/Text.h"
#include "gameplay/song/PlayStats.h"
#include "hub/PebbleFlow.h"
#include "hub/start/MainScript.h"
#include "shell/GameTuning.h"
#include "shell/MessageNames.h"
#include "shell/TextKeys.h"
#include "shell/doors/Resources.h"
#include "ui/UiFixture.h"
#include "ui/menu/MainUIWnd.h"
#include "ui/menu/UICurrentSong.h"
#include "ui/menu/UISongItem.h"
#include "ui/ownsongs/DIYSongTipsItem.h"
#include "ui/popups/MessageBoxWnd.h"
#include "ui/result/SongOutcome.h"
#include "ui/shop/TryWeaponWnd.h"
#include "ui/text/LanguageManager.h"

namespace skip {
namespace {

class HomeTest : public UiTest {
 protected:
  void Open() {
    // Tests that look at the first moments of the window call this directly and choose their own
    // wait.
    MainUIWnd::Instance().Open();
    Wait(1);  // it has settled
  }
  // The song of a row of the list that is shown.
  static int SongAt(int row) {
    // Rows are controls named by their number, counted from 0 at the top.
    return MainUIWnd::Instance().Need(std::to_string(row)).GetBelow<UISongItem>()->GetSongId();
  }
};

TEST_F(HomeTest, AnotherNewSongLeadsTheListEachTime) {
  SongList fresh = SongTable::Instance().GetAllItem();
  // Only the copied list is shortened. Its entries still refer to the songs of the table, so
  // changing a lock below changes what home shows.
  std::erase_if(fresh, [](const SongRef& song) { return song->New != 1; });
  fresh[0]->LockType() = SongLockType::Crowns;
  Open();
  EXPECT_EQ(SongAt(0), fresh[1]->SongId) << "the other one has no price";
  // Then all others, in their order.
  EXPECT_EQ(SongAt(1), 1001);
  std::set<int> seen;
  // The insertion fails for a song already seen, so the leading song must not appear a second time
  // in its usual place.
  for (int row = 0; row < 6; ++row) EXPECT_TRUE(seen.insert(SongAt(row)).second) << row;
  // Now more than one new song may lead, and each update has to bring a different one to the top
  // than before.
  fresh[0]->LockType() = SongLockType::DIAMOND;
  for (int turn = 0; turn < 4; ++turn) {
    const int first = SongAt(0);
    MainUIWnd::UpdateAllSong();
    EXPECT_NE(SongAt(0), first) << turn;
  }
  // Once every song is unlocked no new one is put in front, and the list begins with its usual
  // first song.
  for (const SongRef& song : SongTable::Instance().GetAllItem()) song->SetIsUnLock(1);
  MainUIWnd::UpdateAllSong();
  EXPECT_EQ(SongAt(0), 1001);
}

TEST_F(HomeTest, WhereItWasLeftItsRowsComeInFromTheTop) {
  gameTuning().currentTab = 0;
  // Home opens scrolled far down, so the fade has to start with the rows in view and not with row
  // 0. After 0.2 seconds the upper rows must be ahead of the lower ones.
  gameTuning().contentPosition = 1500;
  MainUIWnd::Instance().Open();
  Wait(0.2);
  const auto clear = [](const char* row) {
    return MainUIWnd::Instance().Need(row).GetBelow<AlphaGroup>()->alpha;
  };
  EXPECT_GT(clear("7"), clear("8"));
  EXPECT_GT(clear("8"), clear("9"));
}

TEST_F(HomeTest, CardsOfSongsThatHaveChangedAreDrawnAgain) {
  Open();
  const auto* card = MainUIWnd::Instance().Need("2").GetBelow<UISongItem>();
  const SongRef song = card->Data();
  int drawn = 0;
  const_cast<UISongItem*>(card)->drawn.Add(MainUIWnd::Instance(), [&] { ++drawn; });
  // With no song marked as changed, showing the window again must not draw the card.
  MainUIWnd::Instance().Active();
  EXPECT_EQ(drawn, 0);
  gameState().dirtySongs = {song->SongId};
  // Two calls but one drawing: the mark has to be used up by the first.
  for (int i = 0; i < 2; ++i) MainUIWnd::Instance().Active();
  EXPECT_EQ(drawn, 1);
}

// The first one is never shown, the second comes and goes.
TEST_F(HomeTest, ARowTakesRoomFromWhatIsBelowItAsLongAsItIsShown) {
  Author("home", R"({"anchor": "fill", "children": [
    {"name": "tabs", "anchor": "fillTop", "at": [0, -480], "size": [0, 120]},
    {"name": "list", "anchor": "fill", "inset": [0, 150, 0, 600]},
    {"name": "none", "anchor": "fillTop", "at": [0, -618], "size": [0, 120],
     "HomeRow": {"room": 134}},
    {"name": "row", "anchor": "fillTop", "at": [0, -618], "size": [0, 120],
     "HomeRow": {"room": 134}}]})");
  Object& home = UIWidget::Copy("home", &UIRoot::Instance()->SafeLayer(ECanvasLayer::Main));
  const auto top = [&](const char* part) {
    return home.Find(part)->GetRect()->UpperRightOffset().y;
  };
  home.Find("none")->SetActive(false);
  Frames(2);
  // The list begins at -600 and one shown row takes 134, which gives -734. The hidden row takes
  // nothing.
  EXPECT_EQ(top("list"), -734);
  home.Find("row")->SetActive(false);
  // No frame runs in between, so hiding a row must give its room back at once.
  EXPECT_EQ(top("list"), -600);
  for (const char* row : {"none", "row"}) home.Find(row)->SetActive(true);
  Frames(2);
  // Both rows are shown now: -600 less twice 134 is -868. The second row moves by the first one's
  // room only, from -618 to -752, and the tabs above them stay.
  EXPECT_EQ(top("list"), -868);
  EXPECT_EQ(top("row"), -752);
  EXPECT_EQ(top("tabs"), -480);
}

TEST_F(HomeTest, TwoQuickTapsOnTheTabLeadBackToTheTop) {
  Open();
  const auto position = [] {
    MainUIWnd::Instance().SetPositionRecord();
    return gameTuning().contentPosition;
  };
  const struct {
    // Each pause is measured from the tap before it. In the last case the second tap comes too
    // late, but it counts as the first of a new pair, which the third completes.
    std::vector<double> pauses;  // before each tap but the first
    bool top;
  } cases[] = {{{0.3}, true}, {{0.6}, false}, {{0.6, 0.4}, true}};
  for (const auto& [pauses, top] : cases) {
    Drag({270, 200}, {270, 500});
    Wait(2);
    // Without this a list that had not moved would pass as one that came back.
    ASSERT_GT(position(), 100);
    Tap("songs");
    for (const double pause : pauses) {
      // For a pause of 0.3 seconds, 18 frames, this waits 16 and leaves two to the tap.
      Wait(pause - 2.0 / 60);  // a tap takes two frames
      Tap("songs");
    }
    Wait(0.6);
    EXPECT_EQ(position() < 1, top) << pauses.size() << pauses[0];
  }
}

TEST_F(HomeTest, KeysLeafThroughTheSongsUnlessAnotherScreenIsInFront) {
  Open();
  const auto after = [this](const char* key) {
    game->input->Push({.kind = InputEvent::Kind::KeyDown, .text = key});
    Wait(2);
    MainUIWnd::Instance().SetPositionRecord();
    return gameTuning().contentPosition;
  };
  const float page = after("PageDown"), end = after("End");
  EXPECT_GT(page, 500);
  EXPECT_GT(end, page + 500);
  EXPECT_LT(after("PageUp"), end - 500);
  MessageBoxWnd::Show({.content = "In front"});
  // The key must be ignored while the box is in front. The same key works once the box is closed.
  EXPECT_GT(after("Home"), 500);
  MessageBoxWnd::Instance().Close();
  EXPECT_LT(after("Home"), 1);
}

TEST_F(HomeTest, NobodyPaysAPriceThatHasNotBeenSeenYet) {
  // A reference, so the checks below read the current amount.
  const Saved<int>& gems = gameState().mAccount->Gem;
  gameState().mAccount->Gem = 1000;
  Open();
  // The place is kept, because the button is to be pressed just as home comes back. The first
  // press must cost nothing; the same press a second later pays.
  const Vec2 price = engine().ui->FindTouchPlace("mBtnCostEnter").position;
  Tap("tabHot");
  Wait(1);
  Tap("tabHome");
  Drag(price, price, 1);
  EXPECT_EQ(gems, 1000);
  Wait(1);
  Drag(price, price, 1);
  EXPECT_LT(gems, 1000);
}

TEST_F(HomeTest, TheOfferOfTheDayWaitsForWhoLeavesAtOnce) {
  game->Frame(0.01, WallTime(std::chrono::years(56)));  // not the day of the first start
  MainUIWnd::Instance().Open();
  Wait(0.2);
  Tap("playArea");
  Wait(0.35);  // home fades
  EXPECT_FALSE(TryWeaponWnd::Exist());
  // The offer was not shown but is still due, so leaving quickly does not use it up.
  EXPECT_TRUE(GameFlow::NeedShowTryWeaponTipsWnd());
}

TEST_F(HomeTest, TheLargeCardTellsOfTheRoadThatWasPlayedLast) {
  const SongRef song = SongTable::Instance().GetFirstSong();
  gameState().SetPlaySong(song);
  const auto play = [&](SongMode mode, int stars, float progress, int score) {
    song->IsHard() = mode;
    PlayStats& run = PlayStats::Instance();
    // The statistics are shared by all runs, so what the last one left here is cleared before the
    // next is settled.
    run.way = PlayStats::WayToPlay();
    run.StarCount = stars, run.GameProgress = progress, run.Score = score;
    SongOutcome::Settle(song);
    MainUIWnd::Instance().Open();
    auto& card = *MainUIWnd::Instance().Need<UICurrentSong>("currentSong").object().Parent();
    std::string seen = card.Control("score")->Get<Text>()->GetText();
    // Every visible row is added to the text, so a row left over from another mode would spoil the
    // comparison.
    for (const char* row : {"stars", "crowns", "cups"})
      if (card.Control(row)->IsActive()) seen += std::string(" ") + row;
    seen += " " + card.Control("grade")->Get<Image>()->GetSprite()->name;
    MainUIWnd::Instance().Close();
    return seen;
  };
  const auto best = [](int score) { return Localization::Name(TextKeys::BestScore, score); };
  EXPECT_EQ(play(SongMode::Normal, 0, 0.1f, 200), best(200) + " stars sealB");
  EXPECT_EQ(play(SongMode::Cups, 2, 1, 900), best(900) + " cups sealS");
  // Each mode keeps its own best: 100 points do not replace the 200 of the earlier normal run, nor
  // do the 900 of the cup run show up here.
  EXPECT_EQ(play(SongMode::Normal, 0, 0.1f, 100), best(200) + " stars sealB");
  EXPECT_EQ(play(SongMode::Hard, 1, 0.85f, 50), best(50) + " crowns sealA");
}

struct HeardMusic : Resources {
  // Remembers the file instead of playing it, in a static that can be read without the instance.
  void PlayMusic(const std::string& file, bool, float) override { last = file; }
  static inline std::string last;
};

TEST_F(HomeTest, WhenTheDayClosesTheSongThatPlaysTheNextOneIsSeenAndHeard) {
  Door<Resources>::Put(
      []() -> std::unique_ptr<Resources> { return std::make_unique<HeardMusic>(); });
  const SongRef song = SongTable::Instance().GetItem(1005);
  song->SetIsUnLock(1);
  gameState().LastPlaySongId = 1005;
  Open();
  EXPECT_EQ(HeardMusic::last, "GlassGarden");
  // The song is locked while home is open, so both the card and the music have to move on to
  // another song with the update.
  song->SetIsUnLock(0);
  MainUIWnd::UpdateAllSong();
  EXPECT_EQ(MainUIWnd::Instance().Need<UICurrentSong>("currentSong").Data()->SongId, 1001);
  EXPECT_EQ(HeardMusic::last, "FirstLight");
}

TEST_F(HomeTest, AfterMidnightOtherSongsAreFreeWhereverHomeWasScrolledTo) {
  MainScript& script = MainScript::Instance();
  game->Frame(0.01, WallTime(std::chrono::years(56)));
  Open();  // the very first evening has none
  Drag({270, 800}, {270, 300});
  const auto scrolledTo = [] {
    MainUIWnd::Instance().SetPositionRecord();
    return gameTuning().contentPosition;
  };
  // Starting with -1 makes the insertion below fail for that id as well as for a song that was
  // free the night before.
  std::set<int> free{-1};
  for (int night = 0; night < 2; ++night) {
    Wait(2);
    // Taken after the list has come to rest, so any difference after the refresh is the refresh's
    // doing.
    const float place = scrolledTo();
    game->Frame(0.01, engine().clock.Utc() + std::chrono::days(1));
    script.OnDailyRefresh();
    EXPECT_EQ(scrolledTo(), place);
    // The free song is expected in row 3, which is looked up with the list back at its top.
    MainUIWnd::Instance().SetBackToTop();
    Wait(1);
    EXPECT_EQ(SongAt(3), gameState().DailyFreeSongID);
    EXPECT_TRUE(free.insert(SongAt(3)).second) << night;
    Drag({270, 800}, {270, 300});
  }
}

TEST_F(HomeTest, AnOwnSongShowsItsPriceOnDaysThatHaveOne) {
  // The count is stored for the present day only. It keeps the price hidden today, and tomorrow it
  // no longer applies.
  RecordStore::Instance().SetRecordDataForDayInt("Adverts.DailyRewardCount", 30);
  Open();
  Tap("tabFavourites");
  const auto isShown = [] {
    return engine().world->FindComponents<DIYSongTipsItem>().at(0)->Need("price").IsActive();
  };
  EXPECT_FALSE(isShown());
  game->Frame(0.01, engine().clock.Utc() + std::chrono::days(1));
  // The window stays open, so the item has to react to the message itself.
  engine().messages->Send(MessageNames::NewDay);
  EXPECT_TRUE(isShown());
}

TEST_F(HomeTest, TheLargeCardOffersNoClosedSong) {
  const struct {
    // The song played last is shown if it is open, otherwise the last own one, otherwise 1001.
    // With 1006 and 1005 both closed, for example, the card falls back to 1001.
    int last, own, shown;
  } cases[] = {{1002, 1001, 1002}, {1005, 0, 1001}, {1006, 1002, 1002}, {1006, 1005, 1001}};
  for (const auto& [last, own, shown] : cases) {
    gameState().LastPlaySongId = last;
    gameState().LastOwnSongId = own;
    MainUIWnd::Instance().Open();
    EXPECT_EQ(MainUIWnd::Instance().Need<UICurrentSong>("currentSong").Data()->SongId, shown);
    MainUIWnd::Instance().Close();
  }
}

}  // namespace
}  // namespace skip
