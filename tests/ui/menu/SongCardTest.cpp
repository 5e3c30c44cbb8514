/*
 * Checks the song card of the menu: which ways in it shows for each kind of lock, what a tap
 * costs, and when the song opens and starts. A test makes a song with Song(), puts it on the
 * shared card with Show(), taps, and reads the outcome from the song, the card and the game state.
 * The card lives on from one Show() to the next, so leftovers of a former song would be seen.
 * Started() empties the slot it reads, which keeps the rounds of a loop apart.
 */
#include <set>

#include "data/state/TestGroups.h"
#include "engine/core/Messages.h"
#include "engine/host/TestDevice.h"
#include "engine/render/ParticleSystem.h"
#include "engine/ui/Text.h"
#include "resources/audio/AudioClipLoader.h"
#include "resources/audio/AudioManager.h"
#include "services/adverts/HouseCards.h"
#include "shell/MessageNames.h"
#include "shell/TextKeys.h"
#include "ui/UiFixture.h"
#include "ui/menu/TryPlaySong.h"
#include "ui/menu/UISongItem.h"
#include "ui/popups/NotEnoughDiamondWnd.h"
#include "ui/popups/SmallWindows.h"

namespace skip {

class NoNetworkWnd;

namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// A card at home that shows a song of the test's own making.
class SongCardTest : public UiTest {
 protected:
  SongCardTest() { gameState().mAccount->Gem = 300; }

  // The demand stays text because its form depends on the lock: a plain number, two numbers with a
  // bar between them, or nothing at all.
  SongRef Song(SongLockType lock, const std::string& needs) {
    const SongRef song = SongRef::Make();
    song->SongId = nextId++;
    song->Name = "Song " + std::to_string(song->SongId);
    song->UnlockType = static_cast<int>(lock);
    song->UnlockNum = needs;
    return song;
  }
  template <class Card = UISongItem>
  UISongItem& Show(const SongRef& song) {
    // A result card passes this cast for UISongItem as well, since it derives from it. A plain
    // Show() would therefore keep it; whoever wants the home card back has to destroy it first.
    if (card && !dynamic_cast<Card*>(card.Get())) card->object().Destroy();
    if (!card) card = &UIWidget::Create<Card>(&UIRoot::Instance()->SafeLayer(ECanvasLayer::Main));
    card->SetData(song);
    Frames(1);
    return *card;
  }
  std::vector<std::string> WaysIn() const {
    std::vector<std::string> shown;
    for (const char* way :
         {"mBtnEnter", "mBtnCostEnter", "mBtnAdEnter", "mBtnTryEnter", "condition"})
      if (card->Need(way).IsActive()) shown.push_back(way);
    return shown;
  }
  static void MakeFree(const SongRef& song) {
    gameState().DailyFreeSongID = song->SongId;
    gameState().DailyFreeSongTime = Now();
  }
  // The song that is being started, if any.
  int Started() {
    // The wait lets a start that is still on its way arrive. Taking the song out of the slot makes
    // a second call answer 0 until something is started anew.
    Wait(0.2);
    const SongRef song = std::exchange(gameState().playSong, nullptr);
    return song ? song->SongId : 0;
  }

  Ref<UISongItem> card;
  int nextId = 5001;
};

TEST_F(SongCardTest, ShowsWhatOpensTheSong) {
  using enum SongLockType;
  // An OPEN song that wants 1 is open for this player, and one that wants 4 is not. At home the
  // way in depends on the lock; on the result each closed song here offers the ad button alone.
  const struct {
    SongLockType lock;
    const char* needs;
    std::vector<std::string> home, result;
  } cases[] = {
      {OPEN, "4", {"condition"}, {"mBtnAdEnter"}},
      {OPEN, "1", {"mBtnEnter"}, {"mBtnEnter"}},
      {Crowns, "1|3", {"condition"}, {"mBtnAdEnter"}},
      {Crowns, "1", {"condition"}, {"mBtnAdEnter"}},  // no number of crowns is ever enough
      {DIAMOND, "200", {"mBtnCostEnter"}, {"mBtnAdEnter"}},
      {Gold, "200", {"mBtnCostEnter"}, {"mBtnAdEnter"}},
      {Activity, "200", {"mBtnCostEnter"}, {"mBtnAdEnter"}},
      {Try, "200", {"mBtnCostEnter", "mBtnTryEnter"}, {"mBtnAdEnter"}},
      {ADUnlock, "1", {"mBtnAdEnter"}, {"mBtnAdEnter"}},
  };
  for (const auto& [lock, needs, home, result] : cases) {
    for (const bool onResult : {false, true}) {
      const SongRef song = Song(lock, needs);
      // The home card of this case must not be the result card of the last one, which Show() would
      // keep.
      if (card) card->object().Destroy();
      onResult ? Show<UISongItemAD>(song) : Show(song);
      EXPECT_EQ(WaysIn(), onResult ? result : home) << static_cast<int>(lock) << needs;
      MakeFree(song);
      // There is no new SetData(): a refresh alone has to show that the free day outranks the
      // lock.
      card->Refresh();
      EXPECT_THAT(WaysIn(), ElementsAre("mBtnEnter"));
    }
  }
}

TEST_F(SongCardTest, AClosedSongSaysWhatItWants) {
  using enum SongLockType;
  // For crowns the number behind the bar picks the text: 0 speaks of a level, 1 of crowns. The 4
  // before it is what the text names in both cases.
  const struct {
    SongLockType lock;
    const char* needs;
    std::string_view hint;
  } cases[] = {{OPEN, "4", TextKeys::SongWantsLevel},
               {Crowns, "4|0", TextKeys::SongWantsLevel},
               {Crowns, "4|1", TextKeys::SongWantsCrowns}};
  for (const auto& [lock, needs, hint] : cases) {
    Show(Song(lock, needs)).OnClickCard();
    Frames(1);
    EXPECT_EQ(LockedSongInfoWnd::Instance().Need<Text>("hint").GetText(),
              Localization::Name(hint, 4));
    LockedSongInfoWnd::Instance().Close();
  }
}

TEST_F(SongCardTest, ANewSongLeavesNothingOfTheOldOne) {
  const SongRef earned = Song(SongLockType::OPEN, "1");
  Show(earned);
  // Nobody has tapped: showing an OPEN song whose demand is met is enough to mark it as opened and
  // to play the effect.
  EXPECT_EQ(earned->IsUnLock(), 1);
  EXPECT_TRUE(card->Need<ParticleSystem>("mUnlockEffect").IsPlaying());
  const SongRef free = Song(SongLockType::DIAMOND, "200");
  MakeFree(free);
  Show(free);
  EXPECT_TRUE(card->Need<ParticleSystem>("mUnlockEffect").HasStopped());
  free->SetIsUnLock(1);  // no longer for a day only
  card->Refresh();
  for (const char* trace : {"DailyFree", "condition"})
    EXPECT_FALSE(card->Need(trace).ActiveSelf()) << trace;
  EXPECT_FALSE(card->HasPendingCalls());  // the clock of the free day
}

TEST_F(SongCardTest, AFreeSongIsClosedAgainAfterMidnight) {
  const SongRef song = SongTable::Instance().GetItem(1005);
  MakeFree(song);
  Show(song);
  EXPECT_THAT(WaysIn(), ElementsAre("mBtnEnter"));
  const DateTime midnight = std::chrono::floor<std::chrono::days>(Now()) + std::chrono::days(1);
  // Jumps to 66 seconds before midnight; after the second that follows 65 are left, which reads
  // 00:01:05.
  game->Frame(std::chrono::duration<double>(midnight - Now()).count() - 66);
  Wait(1);
  EXPECT_EQ(card->Need<Text>("dailyfreecountdowntxt").GetText(), "00:01:05");
  game->Frame(24 * 3600);
  // The test sends the message of the new day itself, and then waits a little over a second so
  // that the countdown gets its turn.
  engine().messages->Send(MessageNames::NewDay);
  Wait(1.1);
  EXPECT_THAT(WaysIn(), ElementsAre("mBtnCostEnter"));
  EXPECT_FALSE(card->HasPendingCalls());
}

TEST_F(SongCardTest, GemsOpenASongOnceAndStartIt) {
  // An empty price does not mean free: the song stays closed and nothing is paid. The case that
  // succeeds comes last, as it spends all 300 gems.
  const struct {
    const char* price;
    int left;
    bool opens;
  } cases[] = {{"301", 300, false}, {"", 300, false}, {"300", 0, true}};
  for (const auto& [price, left, opens] : cases) {
    const SongRef song = Song(SongLockType::DIAMOND, price);
    Show(song);
    Tap("mBtnCostEnter");
    EXPECT_EQ(gameState().mAccount->Gem, left) << price;
    EXPECT_EQ(song->IsUnLock() == 1, opens) << price;
    EXPECT_EQ(Started(), opens ? song->SongId : 0) << price;
    GameFlow::Close<NotEnoughDiamondWnd>();
  }
}

TEST_F(SongCardTest, OneTestGroupPlaysOnlyWhatItKnowsWithoutANetwork) {
  bool& online = static_cast<TestDevice&>(*engine().device).online;
  gameState().OtherChannel = std::string(TestGroups::Connected);
  gameState().FirstOpenDate = Now();
  const auto starts = [&](const SongRef& song) {
    Show(song).OnClickCard();
    return Started() == song->SongId;
  };
  online = false;
  EXPECT_TRUE(starts(Song(SongLockType::OPEN, "1"))) << "the first day is everybody's";
  game->Frame(24 * 3600);
  Wait(1);
  const SongRef unknown = Song(SongLockType::OPEN, "1");
  EXPECT_FALSE(starts(unknown));
  EXPECT_TRUE(GameFlow::Exist<NoNetworkWnd>());
  // Once the song is noted as opened and played, it starts although the network is still gone.
  gameState().SetUnlockAndPlayedSongID(unknown->SongId);
  EXPECT_TRUE(starts(unknown));
  online = true;
  EXPECT_TRUE(starts(Song(SongLockType::OPEN, "1")));
}

TEST_F(SongCardTest, AQuietPauseOpensASongOnlyAtItsEnd) {
  const SongRef song = Song(SongLockType::ADUnlock, "1");
  Show(song);
  Tap("mBtnAdEnter");
  // Unreachable() tells what keeps a tap from the button and is empty when nothing does.
  EXPECT_FALSE(Unreachable("mBtnAdEnter").empty());
  HouseCards::Instance().Leave();
  Frames(1);
  EXPECT_EQ(Unreachable("mBtnAdEnter"), "");
  EXPECT_EQ(song->IsUnLock(), 0);
  Wait(60);  // until the next one is offered

  Tap("mBtnAdEnter");
  // The card now carries another song, so the pause has to open the song it was asked for and not
  // the one the card shows at the end.
  Show(Song(SongLockType::DIAMOND, "200"));  // the list was drawn anew meanwhile
  Wait(HouseCards::kLength);
  EXPECT_EQ(song->IsUnLock(), 1);
  EXPECT_EQ(Started(), song->SongId);
}

TEST_F(SongCardTest, AQuietPauseOpensTheSongItWasAskedForWhateverBecomesOfItsCard) {
  const SongRef song = Song(SongLockType::ADUnlock, "1"), other = Song(SongLockType::ADUnlock, "1");
  Show(song).OnClickCard();
  Show(other).OnClickCard();  // one pause at a time
  card->object().Destroy();   // the window has become wider, and has room for fewer
  Wait(HouseCards::kLength);
  EXPECT_EQ(song->IsUnLock(), 1);
  EXPECT_EQ(other->IsUnLock(), 0);
  EXPECT_EQ(Started(), song->SongId);
}

TEST_F(SongCardTest, OnTheResultATapOnAnyClosedSongOpensItForAQuietPause) {
  for (const SongLockType lock : {SongLockType::OPEN, SongLockType::Try, SongLockType::Crowns}) {
    const SongRef song = Song(lock, "200");
    Show<UISongItemAD>(song).OnClickCard();
    Wait(HouseCards::kLength);
    EXPECT_EQ(song->IsUnLock(), 1) << static_cast<int>(lock);
    EXPECT_EQ(Started(), song->SongId) << static_cast<int>(lock);
    Wait(60);  // until the next one is offered
  }
}

TEST_F(SongCardTest, ATrialLeavesTheSongClosed) {
  const SongRef song = Song(SongLockType::Try, "200");
  Show(song);
  Tap("mBtnTryEnter");
  Wait(HouseCards::kLength);
  // The song starts as if it were open, yet IsUnLock() stays 0, so the lock still holds for the
  // next time.
  EXPECT_EQ(Started(), song->SongId);
  EXPECT_EQ(song->IsUnLock(), 0);
}

TEST_F(SongCardTest, TwoTapsOnTheCardPayOnceAndOnlyWhereThatIsTheWayIn) {
  using enum SongLockType;
  // Gold pays 100 of 300 at the first tap, and a second payment would leave 100 instead of 200. A
  // tap on the card of a DIAMOND song costs nothing, though its button does. Gold stands last
  // because its payment lowers the balance for any case after it.
  for (const SongLockType lock : {OPEN, DIAMOND, Crowns, Gold}) {
    const SongRef song = Song(lock, "100");
    Show(song).OnClickCard();
    card->OnClickCard();
    EXPECT_EQ(gameState().mAccount->Gem, lock == Gold ? 200 : 300) << static_cast<int>(lock);
    EXPECT_EQ(Started(), lock == Gold ? song->SongId : 0) << static_cast<int>(lock);
  }
}

TEST_F(SongCardTest, WhoKeepsTheMenuSilentHearsOnlyThePartOfASong) {
  gameState().IsMusicOn = 0;
  AudioManager& audio = AudioManager::Instance();
  AudioClipLoader::Instance().Preload({"FirstLight"},
                                      [&](int) { audio.PlayMusic("FirstLight", true, 0); });
  Wait(1);
  const SongRef song = Song(SongLockType::OPEN, "1");
  song->File = "Undertow";
  TryPlaySong::Instance().Listen(song);
  std::set<std::string> heard;
  for (int i = 0; i < 120; ++i) {
    Frames(1);
    // A source at volume 0 may be playing and does not count as heard. The check demands that
    // Undertow was heard in some frame and nothing else in any of the 120.
    for (const AudioSource* source : engine().world->FindComponents<AudioSource>())
      if (source->IsPlaying() && source->volume > 0) heard.insert(source->clip->name);
  }
  EXPECT_THAT(heard, ElementsAre("Undertow"));
}

}  // namespace
}  // namespace skip
