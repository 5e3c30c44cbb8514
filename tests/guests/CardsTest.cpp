/*
 * Checks what reward cards and their fragments bring to the player. The first test lands on a few
 * stones and settles the run twice, watching one saved number. The fixture after it writes its own
 * song and pebble tables, and the second test draws from them until nothing closed is left. Each
 * card is granted before the next is drawn, so a draw can be held against all that earlier cards
 * opened.
 */
#include <map>

#include "gameplay/SongFixture.h"
#include "guests/cards/RewardCardData.h"

namespace skip {
namespace {

TEST_F(SongTest, EachLandingBringsAFragmentThatTheResultKeeps) {
  engine().templates->guests = {"cards"};
  Load({Note(1), Note(1.5f), Note(2), Note(9)});
  Start();
  // Passes the notes at 1, 1.5 and 2 but not the one at 9, hence three landings.
  Play(2.5);
  const Saved<int> kept("cardFragment", 0);
  EXPECT_EQ(kept, 0);  // a song that is left early brings nothing
  engine().messages->Send(MessageNames::RunSettled, 3);
  EXPECT_EQ(kept, 3);
  // With the count of landings cleared, a second settlement adds 0, so the total stays 3.
  PlayStats::Instance().ResetData();
  engine().messages->Send(MessageNames::RunSettled, 3);
  EXPECT_EQ(kept, 3);  // the next run starts at none
}

class PrizeCardTest : public EngineTest {
 protected:
  void Fill(int closedSongs, const std::string& pebbles) {
    std::string songs = "songs\nSongId\tSortId\tUnlockType\tUnlockNum\n";
    for (int i = 1; i <= closedSongs; ++i)
      songs += std::to_string(i) + "\t" + std::to_string(i) + "\t1\t100\n";
    package.Write("tables/SongData.txt", songs);
    package.Write("tables/WeaponData.txt", "pebbles\nId\tSkinRank\n4001\tB\n" + pebbles);
    // The tables are written first because the restarted game is to read them; the new account
    // lets its gems be compared with a sum that starts at 0.
    Restart();
    gameState().mAccount = Held<PlayerAccount>::Make();
  }
};

TEST_F(PrizeCardTest, EveryCardHoldsAPrizeThatIsThePlayersOnce) {
  Fill(12, "4002\tB\n4003\tA\n");
  std::map<CardQuality, int> drawn;
  int gems = 0, pebbles = 0, songs = 0;
  constexpr int kCards = 2000;
  for (int i = 0; i < kCards; ++i) {
    const RewardCardData card = RewardCardData::Draw();
    for (const SongRef& song : card.songs) EXPECT_EQ(song->IsUnLock(), 0) << "drawn twice";
    EXPECT_TRUE(!card.skinData || card.skinData->IsUnlock() == 0) << "drawn twice";
    if (card.Button() == BtnType::Open) {
      EXPECT_EQ(card.songs.size(), card.cardQuality == CardQuality::High ? 5u : 3u);
    }
    card.Grant();
    ++drawn[card.cardQuality];
    gems += card.DiamonCount;
    pebbles += card.skinData ? 1 : 0;
    songs += static_cast<int>(card.songs.size());
  }
  EXPECT_EQ(pebbles, 2);
  EXPECT_EQ(songs, 12);
  EXPECT_EQ(gameState().mAccount->Gem, gems);
  // Of 2000 draws, 1000 are expected with a standard deviation of about 22, so 90 is four of them.
  // For High it is 300 with about 16, and 70 is a little more than four, which keeps chance
  // failures rare.
  EXPECT_NEAR(drawn[CardQuality::Normal], kCards * 0.50, 90);
  EXPECT_NEAR(drawn[CardQuality::High], kCards * 0.15, 70);
}

}  // namespace
}  // namespace skip
