/*
 * Plays the result screen as a person would: a song is started, its numbers are set, the level is
 * finished, and then taps and passing seconds show what the window does. The account is settled at
 * once when the level ends, while stars, points, gems and the level are shown bit by bit
 * afterwards. Much here checks that the two agree in the end, also when a tap, a card, midnight or
 * a way out comes in between. The times given to Play are therefore chosen to stop in the middle
 * of a certain step.
 */
#include "data/state/RecordStore.h"
#include "data/tables/SmallTables.h"
#include "data/tables/SongTable.h"
#include "engine/core/Messages.h"
#include "engine/render/Animator.h"
#include "engine/render/Camera.h"
#include "engine/render/ParticleSystem.h"
#include "engine/ui/ScrollArea.h"
#include "engine/ui/Text.h"
#include "gameplay/song/PlayStats.h"
#include "services/adverts/HouseCards.h"
#include "shell/MessageNames.h"
#include "shell/TextKeys.h"
#include "shell/core/Window.h"
#include "shell/doors/Screens.h"
#include "ui/flights/TrackMover.h"
#include "ui/ingame/PlayedGame.h"
#include "ui/menu/MainUIWnd.h"
#include "ui/result/DiscoverBallWnd.h"
#include "ui/result/SettlementWndNew.h"
#include "ui/result/SongOutcome.h"
#include "ui/text/Amount.h"
#include "ui/text/LanguageManager.h"
#include "ui/widgets/UIResourceBar.h"
#include "ui/windows/UIRoot.h"

namespace skip {
namespace {

class ResultTest : public PlayedGame {
 protected:
  // The result of a run that found so much.
  void Finish(int stars, int gems = 0) {
    // Only a missing road is started, so a test may call StartSong itself and change song or
    // account before the level ends.
    if (!GameScene::Instance() || !GameScene::Instance()->mRoadGame) StartSong(0.5);
    PlayStats& run = PlayStats::Instance();
    // Written last, just before the level ends, so that what was really played since the start
    // doesn't show in the result.
    run.StarCount = stars;
    run.DiamondGainCount = gems;
    run.Score = 12345;
    GameScene::Instance()->FinishLevel();
  }
  static Object& Control(const std::string& name) {
    return *SettlementWndNew::Instance().WndObject()->Control(name);
  }
  static std::string TextOn(const std::string& name) {
    return Control(name).Get<Text>()->GetText();
  }
  // One letter for each star from left to right: l for one that is lit, a for one that is just
  // lighting up, and a dash for one that is still dark. So "la-" means that the second is on its
  // way.
  static std::string Stars() {
    std::string stars;
    for (const char* star : {"star0", "star1", "star2"}) {
      const Animator& icon = *Control(star).Get<Animator>();
      stars += icon.IsIn("lit") ? 'l' : icon.IsIn("activate") ? 'a' : '-';
    }
    return stars;
  }
  // Empty when no window is active, so that a comparison fails instead of reading through null.
  static std::string Screen() {
    const IWindow* window = screens().ActiveWindow();
    return window ? window->PrefabName() : "";
  }
};

TEST_F(ResultTest, OnlyTheStarsThatAreNewLightUpOneByOne) {
  Until("lake");
  // Has to be there before the level ends, because the settling compares the run with it. With one
  // star kept, a run of three leaves two to light up.
  gameState().playSong->StarNum() = 1;
  StartSong(0.5);
  Finish(3);
  EXPECT_EQ(Stars(), "l--");
  Play(0.3);
  EXPECT_EQ(Stars(), "la-");
  Play(0.4);
  EXPECT_EQ(Stars(), "laa");
}

// They stand there from the first moment, when touches still wait.
TEST_F(ResultTest, ThreeStarsAreCheeredAlsoWhenTheyAreWonAgain) {
  Until("lake");
  gameState().playSong->StarNum() = 3;
  StartSong(0.5);
  Finish(3);
  Play(0.5);
  EXPECT_GT(Control("cheer").Get<ParticleSystem>()->Count(), 0);
}

TEST_F(ResultTest, ATapShowsAllOfItAtOnceAndTheResultCountsOnce) {
  Finish(2, 5);
  // Read right after the level ended and compared at the end: the gems are already in the account,
  // and neither the tap nor the flight may add them again.
  const int saved = gameState().mAccount->Gem;
  Play(0.55);  // stars and points are on their way
  Tap("page");
  EXPECT_EQ(Stars(), "ll-");
  // The thousands are set apart by a space that doesn't break the line.
  EXPECT_EQ(TextOn("score"), "12\u00A0345");
  EXPECT_EQ(gameState().SettlementOccurCount, 1);
  Play(3);
  EXPECT_EQ(Stars(), "ll-");
  EXPECT_EQ(gameState().SettlementOccurCount, 1);
  EXPECT_EQ(gameState().mAccount->Gem, saved);

  // The second round taps at a later step, when stars and points are done. The window is closed
  // first so that the next result opens a new one, which counts as the second.
  GameFlow::Close<SettlementWndNew>();
  Finish(1, 5);
  Play(1.3);  // the gems fly
  Tap("page");
  Play(3);
  EXPECT_EQ(gameState().SettlementOccurCount, 2);
  EXPECT_THAT(errors, testing::IsEmpty());
}

TEST_F(ResultTest, ANewLevelShinesOnceTheStarsAreCountedAndOnceMoreAtHome) {
  const auto level = [] { return UIRoot::Instance()->ResourceBar().level->valueText->GetText(); };
  const auto shines = [] {
    const Animator& light = UIRoot::Instance()->ResourceBar().Need<Animator>("profile");
    // The state alone is not enough, as an animator can rest in it after its clip has run out;
    // below 1 the light is still moving.
    return light.IsIn("shine") && light.NormalizedTime() < 1;
  };
  Finish(3);
  // The account has the new level at once, but the bar goes on showing the old one until the stars
  // have been counted.
  EXPECT_EQ(gameState().mAccount->Level, 2);
  Play(0.55);
  EXPECT_EQ(level(), "1");
  EXPECT_FALSE(shines());
  Tap("page");
  Play(1);
  EXPECT_EQ(level(), "2");
  EXPECT_TRUE(shines());
  EXPECT_EQ(TextOn("newLevel"), Localization::Name(TextKeys::UnlockAtLevel, 2));
  EXPECT_EQ(TextOn("openedSongs"), "White Breath");
  Play(4);
  EXPECT_FALSE(shines());

  // The first visit home shows the shine once more, the second one doesn't.
  for (const bool first : {true, false}) {
    GameFlow::OpenWnd<MainUIWnd>();
    Play(1);
    EXPECT_EQ(shines(), first);
    Play(5);
    GameFlow::Close<MainUIWnd>();
  }
}

// Once through the song is not yet the whole way to the cups.
TEST_F(ResultTest, ACupRunIsGradedByBothOfItsRoundsAndPaidForTheSong) {
  StartSong(0.5);
  engine().messages->Send(MessageNames::LevelRePlay, 2);
  if (Until("mStartArea")) Tap("mStartArea");
  Play(80);
  // The progress of the song is full after one round, and that is what the gems go by: three
  // grades of a hundred make at least 300. The grade looks at both rounds and stays at 1.
  EXPECT_EQ(PlayStats::Instance().GetGameProgress(), 1);
  GameScene::Instance()->FinishLevel();
  EXPECT_EQ(SongOutcome::Last().grade, 1);
  EXPECT_GE(SongOutcome::Last().gems, 300);
}

TEST_F(ResultTest, ANewLevelNamesTheSongsAndThePebblesThatItOpens) {
  StartSong(0.5);
  PlayerAccount& account = *gameState().mAccount;
  account.Level = 3;
  // Level and expData belong together, so both are set. With 8 stars the three of this run make
  // 11, enough for level 4.
  account.expData = LevelExpTable::Instance().GetItem(3);
  account.TotalStar = 8;
  Finish(3);
  EXPECT_EQ(account.Level, 4);
  EXPECT_THAT(
      TextOn("openedSongs"),
      testing::AllOf(testing::HasSubstr("Seventh Wave"),
                     testing::EndsWith(" · " + Localization::Name("pebble_nickname_4004"))));
}

TEST_F(ResultTest, ANewLevelIsToldOnceAQuietPauseIsOver) {
  Finish(3, 10);
  Play(0.55);
  Tap("triple");
  // Half a second of the card is left, so the window is still covered and the new level has to
  // wait.
  Play(HouseCards::kLength - 0.5);
  const Animator& block = *Control("block").Get<Animator>();
  EXPECT_FALSE(block.IsIn("levelUp")) << "nobody sees it now";
  Play(2.5);
  EXPECT_TRUE(block.IsIn("levelUp"));
}

TEST_F(ResultTest, ACardTriplesTheGemsOnce) {
  Finish(1, 10);
  Play(3);
  const int before = gameState().mAccount->Gem;
  Tap("triple");
  // Leaving the card before its end pays nothing, and the button can be used again.
  HouseCards::Instance().Leave();
  Play(0.5);
  EXPECT_EQ(gameState().mAccount->Gem, before);
  // Two taps at once, and a third while the gems are landing, still pay only once: 3 * 10 = 30.
  // After that the advice about missed stars takes the button's place.
  Tap("triple", "triple");
  Play(HouseCards::kLength + 0.1);
  Tap("triple");  // it stands there until the gems have landed
  Play(HouseCards::kLength + 3);
  EXPECT_EQ(gameState().mAccount->Gem, before + 30);
  EXPECT_FALSE(Control("triple").IsActive());
  EXPECT_TRUE(Control("starsMissed").IsActive());
  EXPECT_THAT(errors, testing::IsEmpty());
}

TEST_F(ResultTest, TheNextSongAsksForNothingOnceItIsOpen) {
  StartSong(0.5);
  // With each open song played and none free today, only a closed one is left to be offered, and
  // that one shows the lock.
  for (const SongRef& song : SongTable::Instance().GetAllItem())
    if (song->IsOpen()) gameState().SetUnlockAndPlayedSongID(song->SongId);
  gameState().DailyFreeSongID = gameState().DailyFreeSongID2 = 0;
  Finish(1);
  EXPECT_TRUE(Control("nextLock").ActiveSelf());
  for (const SongRef& song : SongTable::Instance().GetAllItem()) song->SetIsUnLock(1);
  // The window is already open, so it learns of the change only through this message.
  engine().messages->Send(MessageNames::RefreshSettlementSongData);
  EXPECT_FALSE(Control("nextLock").ActiveSelf());
}

TEST_F(ResultTest, AfterMidnightItLeadsToASongThatIsFreeNow) {
  StartSong(0.5);
  // On the day of the first start the free songs follow other rules, so that day is moved far
  // back.
  gameState().FirstOpenDate = kLongAgo;
  Finish(1);
  Play(2);
  const int yesterday = gameState().DailyFreeSongID;
  // Makes the free song a day old, so that the message has a reason to choose another one. The
  // button must then lead to the new song and not to the one found when the window opened.
  gameState().DailyFreeSongTime = Now() - std::chrono::days(1);
  engine().messages->Send(MessageNames::NewDay);
  Tap("next");
  Play(1);
  EXPECT_NE(gameState().playSong->SongId, yesterday);
  EXPECT_EQ(gameState().playSong->SongId, gameState().DailyFreeSongID);
}

TEST_F(ResultTest, AfterMidnightAQuietPauseTakesThePlaceOfAdvice) {
  StartSong(0.5);
  const auto rest = [](int times) {
    RecordStore::Instance().SetRecordDataForDayInt("Adverts.DailyRewardCount", times);
  };
  rest(30);  // the last one of the day
  Finish(1, 10);
  Play(3);
  EXPECT_TRUE(Control("starsMissed").ActiveSelf());
  rest(0);
  engine().messages->Send(MessageNames::NewDay);
  EXPECT_TRUE(Control("triple").ActiveSelf());
  EXPECT_FALSE(Control("starsMissed").ActiveSelf());
}

TEST_F(ResultTest, GemsThatStillFlyReachThePurseAndNoOtherScreen) {
  gameState().hasUnlockAllSongs = 1;
  for (const char* way : {"home", "replay", "next"}) {
    Finish(1, 10);
    Play(3);
    gameState().advcoldtime = 0;
    Tap("triple");
    // The card is over and the gems have just set out; leaving now must clear them away without
    // losing any from the number in the purse.
    Play(HouseCards::kLength + 0.4);
    const auto flying = [] { return engine().world->FindComponents<TrackMover>().size(); };
    EXPECT_GT(flying(), 0) << way;
    Tap(way);
    Play(0.3);
    EXPECT_EQ(flying(), 0) << way;
    Play(2);
    EXPECT_EQ(UIRoot::Instance()->ResourceBar().gem->valueText->GetText(),
              AmountText(gameState().mAccount->Gem))
        << way;
    // Home has no road, so the song is loaded again; the tap after it starts the road that the
    // next Finish ends.
    if (Screen() == "MainUIWnd") GameFlow::LoadScene("Song"), Play(3);
    Tap("mStartArea");
    Play(0.5);
  }
  EXPECT_THAT(errors, testing::IsEmpty());
}

TEST_F(ResultTest, OfTwoWaysOutTakenAtOnceOneHolds) {
  gameState().hasUnlockAllSongs = 1;  // else the next one may ask for a quiet pause first
  const std::pair<std::string, std::string> kEnds[] = {
      {"next", "PrepareWnd"}, {"replay", "PrepareWnd"}, {"home", "MainUIWnd"}};
  // All nine pairs are tried, also the same button twice. The first tap decides where it ends, and
  // the song changes only if that was "next".
  for (const auto& [first, end] : kEnds)
    for (const auto& [second, other] : kEnds) {
      SCOPED_TRACE(first + " and " + second);
      Finish(3, 3);
      Play(0.55);
      const int playedBefore = gameState().playSong->SongId;
      Tap(first, second);
      Play(3);
      EXPECT_EQ(Screen(), end);
      EXPECT_EQ(gameState().playSong->SongId != playedBefore, first == "next");
      if (Screen() == "MainUIWnd") GameFlow::LoadScene("Song"), Play(3);
      Tap("mStartArea");
      Play(0.5);
    }
  EXPECT_THAT(errors, testing::IsEmpty());
}

TEST_F(ResultTest, PlayedAgainASongCountsItsRevivesAnew) {
  Finish(1);
  Play(1);
  // Values left over from the run before; the replay has to set both back to 0.
  gameState().ShowReviveTimes = 2;
  gameState().NativeReviveTimes = 1;
  gameState().isUnLockShop = true;
  Tap("replay");
  Play(0.5);
  EXPECT_EQ(gameState().ShowReviveTimes, 0);
  EXPECT_EQ(gameState().NativeReviveTimes, 0);
  Tap("mWeaponButton");
  Play(0.5);
  Tap("back");
  Play(0.5);
  EXPECT_TRUE(Camera::Main()->IsActiveAndEnabled()) << "the road is seen again after the shop";
}

// --- a pebble that was found

TEST_F(ResultTest, TheFirstPebbleIsAGiftAndLaterOnesAskForACard) {
  Finish(0);
  Play(1);
  // Opens the window for one pebble and hands that pebble back, so that its lock can be read after
  // the window has closed.
  const auto find = [this](int id) {
    const WeaponRef pebble = WeaponTable::Instance().GetItem(id);
    GameFlow::OpenWnd<DiscoverBallWnd>([pebble] { DiscoverBallWnd::Instance().Init(pebble); });
    Play(0.3);
    return pebble;
  };
  // The first one is open as soon as it is shown, without a tap. The second stays closed when the
  // window is shut, and opens only after "take" and the whole card.
  EXPECT_EQ(find(4005)->IsUnlock(), 1);
  Tap("close");
  const WeaponRef second = find(4009);
  Tap("close");
  EXPECT_EQ(second->IsUnlock(), 0);
  find(4009);
  Tap("take");
  EXPECT_EQ(second->IsUnlock(), 0);
  Play(HouseCards::kLength + 0.1);
  EXPECT_EQ(second->IsUnlock(), 1);
  EXPECT_EQ(gameState().mAccount->SelectedWeaponId, 4009);
  EXPECT_FALSE(DiscoverBallWnd::Exist());
  EXPECT_THAT(errors, testing::IsEmpty());
}

TEST_F(ResultTest, EscapeLeadsHomeAlsoFromTheSongsFarBelow) {
  Finish(1);
  Play(2);
  Object& list = *Control("page").GetAbove<ScrollArea>()->object().Control("home");
  const float before = list.GetRect()->Pixels().min.y;
  using Kind = InputEvent::Kind;
  // One event in each frame, so that the list sees a drag and not a jump: from 200 to 900 in steps
  // of 35, which carries the home button more than 300 pixels away.
  for (int step = 0; step <= 20; ++step) {
    const Kind kind = step == 0 ? Kind::Down : step == 20 ? Kind::Up : Kind::Move;
    engine().input->Push({kind, 1, Vec2(270, 200 + 35 * step), {}});
    Frame();
  }
  Play(2);
  ASSERT_GT(list.GetRect()->Pixels().min.y, before + 300);
  engine().input->Push({.kind = Kind::KeyDown, .text = "Escape"});
  Play(1);
  EXPECT_EQ(Screen(), "MainUIWnd");
}

}  // namespace
}  // namespace skip
