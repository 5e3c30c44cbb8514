/*
 * Runs the hub's flows against a test game: paying, popups, choosing the next song, rankings, song
 * cards and finding a player's own music. HubTest builds the game and then loads its state;
 * MusicFolderTest adds a music folder and a component on which the scan runs while frames go by.
 * Failing drives are played by the readdir at the end, which stands in for the system's in this
 * whole program and changes its answers just while drivesFail is set.
 */
#include <dirent.h>
#include <dlfcn.h>
#include <gmock/gmock.h>

#include <atomic>
#include <cerrno>
#include <filesystem>
#include <thread>

#include "data/TestTables.h"
#include "data/account/PlayerAccount.h"
#include "data/state/GameState.h"
#include "data/tables/PlayerSongRecord.h"
#include "data/tables/SongTable.h"
#include "data/tables/WeaponTable.h"
#include "engine/core/Registered.h"
#include "engine/host/TestDevice.h"
#include "hub/GameFlow.h"
#include "hub/Global.h"
#include "hub/HintFlow.h"
#include "hub/Popups.h"
#include "hub/SongFlow.h"
#include "shell/MessageNames.h"
#include "shell/RoomsAbove.h"
#include "shell/TestGame.h"
#include "shell/TextKeys.h"
#include "shell/doors/Leaderboards.h"

namespace skip {
namespace {

using testing::ElementsAre;
using testing::Pair;

class HubTest : public testing::Test {
 protected:
  HubTest() { gameState().InitAllData(); }
  RoomsAbove above;
  TestGame game{TestTables()};
};

TEST_F(HubTest, TakesThePriceOrNothing) {
  struct Bar : Mortal {
  } bar;
  int refreshed = 0;
  game.engine->messages->Listen(MessageNames::UpdateResource, bar, [&] { ++refreshed; });
  struct Case {
    CostType type;
    int count, purse;
    bool paid;
    int left;
  };
  // A negative price is refused, or paying it would add gems. The star price passes without
  // touching the purse. Listeners are told once of a payment and not at all of a refusal.
  for (const Case& c : {Case{CostType::Gem, 10, 10, true, 0}, Case{CostType::Gem, 10, 9, false, 9},
                        Case{CostType::Gem, -5, 9, false, 9}, Case{CostType::Star, 5, 9, true, 9},
                        Case{CostType::Free, 0, 9, true, 9}}) {
    gameState().mAccount->Gem = c.purse;
    refreshed = 0;
    EXPECT_EQ(GameFlow::PayCost(c.type, c.count), c.paid) << c.count;
    EXPECT_EQ(gameState().mAccount->Gem, c.left) << c.count;
    EXPECT_EQ(refreshed, c.paid) << c.count;
  }
}

TEST_F(HubTest, AfterAPopupNobodyElseComesForAWhile) {
  std::string shown;
  const auto offer = [&](const char* name, bool wanted = true) {
    GameFlow::LetOnePopUp([&] { return shown += name, wanted; });
  };
  // False lets the next one be asked, so a and b are called; b returns true and c isn't asked.
  // After 60 seconds d may come, and then e is too soon.
  offer("a", false), offer("b"), offer("c");
  for (int second = 0; second < 60; ++second) game.engine->Frame(1);
  offer("d"), offer("e");
  for (int second = 0; second < 60; ++second) game.engine->Frame(1);
  // Counts as a popup although no offer was made, so f isn't asked even after a minute's wait.
  GameFlow::HasPoppedUp();
  offer("f");
  EXPECT_EQ(shown, "abd");
}

TEST_F(HubTest, KnowsWhatComesNextInTheCatalogue) {
  const auto id = [](const SongRef& song) { return song ? song->SongId : 0; };
  const SongTable& songs = SongTable::Instance();
  // The catalogue begins with 1002 and 1001 and ends with 1007, after which GetNextMusic finds
  // nothing. GetNextUnlockMusic below goes round to the start instead.
  EXPECT_EQ(id(GameFlow::GetNextMusic(nullptr)), 1002) << "although its row is not the first";
  EXPECT_EQ(id(GameFlow::GetNextMusic(songs.GetItem(1002))), 1001);
  EXPECT_EQ(id(GameFlow::GetNextMusic(songs.GetItem(1007))), 0);
  EXPECT_EQ(id(GameFlow::GetNextNotUnlockMusicById(1)), 1003);
  songs.GetItem(1003)->SetIsUnLock(1);
  EXPECT_EQ(id(GameFlow::GetNextUnlockMusic(songs.GetItem(1001))), 1003);
  EXPECT_EQ(id(GameFlow::GetNextUnlockMusicById(2)), 1007) << "one that only wants a level first";
  EXPECT_EQ(id(GameFlow::GetNextUnlockMusic(songs.GetItem(1007))), 1002) << "the first of all";
  gameState().SetUnlockAndPlayedSongID(1001);
  EXPECT_EQ(id(GameFlow::GetNextUnlockMusic2()), 1003);
  for (const SongRef& song : songs.GetAllItem()) gameState().SetUnlockAndPlayedSongID(song->SongId);
  gameState().SetPlaySong(songs.GetItem(1001));
  EXPECT_EQ(id(GameFlow::GetNextUnlockMusic2()), 1003) << "not the one that has just ended";

  // The weapon 4004 comes before the song 1004, and -1 says that nothing is left to give.
  EXPECT_EQ(GameFlow::GetSettlementRewardId(), 4004);
  WeaponTable::Instance().GetItem(4004)->SetIsUnlock(1);
  EXPECT_EQ(GameFlow::GetSettlementRewardId(), 1004);
  songs.GetItem(1004)->SetIsUnLock(1);
  EXPECT_EQ(GameFlow::GetSettlementRewardId(), -1);

  EXPECT_EQ(GameFlow::GetWeekDay(), 5) << "a Friday";
}

TEST_F(HubTest, AServerMayPutASongFirst) {
  SongList songs;
  for (const int id : {1002, 1243, 1001}) {
    songs.push_back(SongRef::Make());
    songs.back()->SongId = id;
  }
  std::vector<std::pair<int, int>> places;
  for (const SongRef& song : GameFlow::MoveFeaturedSongFirst(songs))
    places.emplace_back(song->SongId, song->SortId);
  // The others keep their order, and SortId is numbered anew from 1.
  EXPECT_THAT(places, ElementsAre(Pair(1243, 1), Pair(1002, 2), Pair(1001, 3)));
}

TEST_F(HubTest, APulseMayComeSomeFramesLater) {
  auto& device = static_cast<TestDevice&>(*game.engine->device);
  std::vector<std::size_t> felt;
  GameFlow::VibrateDelay(3);
  // Doesn't replace the request before it: one pulse is felt in frame 1 and the other in frame 3,
  // so the totals run 1, 1, 2, 2.
  GameFlow::VibrateDelay(1);
  for (int frame = 0; frame < 4; ++frame) {
    game.Frame();
    felt.push_back(device.pulses.size());
  }
  EXPECT_THAT(felt, ElementsAre(1, 1, 2, 2));
}

TEST_F(HubTest, ServersCountTheTimeInMilliseconds) {
  game.offset = std::chrono::minutes(330);
  game.Restart();
  // One day and 0.999 seconds, with an offset of 5 hours 30, comes out at 5 o'clock: the half hour
  // of the offset and the broken second are dropped.
  EXPECT_EQ(Global::JSLongToDataTime(86'400'999), MakeDate(1970, 1, 2, 5));
}

struct BusyBoards : Leaderboards {
  void Show(const std::string&, std::function<void(RankingStatus)> answered) override {
    answered(status);
  }
  void ReportScore(const std::string& board, std::int64_t) override { reported.push_back(board); }
  // Static, because the door has the object made by itself and the test holds no pointer to it.
  static inline RankingStatus status;
  static inline std::vector<std::string> reported;
};

TEST_F(HubTest, KnowsRankings) {
  using enum RankingStatus;
  // The former maker is kept and put back at the end, as the door outlasts this test.
  const auto before = Door<Leaderboards>::Put(
      []() -> std::unique_ptr<Leaderboards> { return std::make_unique<BusyBoards>(); });
  for (const auto& [status, text] : {std::pair{Timeout, TextKeys::RankingAway},
                                     {VersionUpdateRequired, TextKeys::RankingTooOld},
                                     {NotAuthorized, TextKeys::RankingSignIn}}) {
    BusyBoards::status = status;
    GameFlow::ShowTotalLeaderboard("board");
    EXPECT_EQ(RoomsAbove::toasts.back(), text);
  }
  BusyBoards::status = Valid;
  GameFlow::ShowTotalLeaderboard("board");
  EXPECT_EQ(RoomsAbove::toasts.size(), 3u);
  for (const char* board : {"", "board"}) GameFlow::ReportScore(board, 7);
  EXPECT_THAT(BusyBoards::reported, ElementsAre("board")) << "a player's own song has none";
  Door<Leaderboards>::Put(before);
}

struct Card : Mortal, ISongBehaviorListener {
  void OnSongBehavior() override {
    ++told;
    // Leaves the list while the cards are being told, which must not upset the round for those
    // after it.
    if (leaves) GameFlow::RemoveISong(this);
  }
  int told = 0;
  bool leaves = false;
};

TEST_F(HubTest, TellsEverySongCardOnceAndForgetsTheDead) {
  Card first, last;
  first.leaves = true;
  auto torn = std::make_unique<Card>();
  // The card last is entered twice but told once a round, and torn dies while still entered.
  for (Card* card : {&first, torn.get(), &last, &last}) GameFlow::AddISong(card);
  torn.reset();
  GameFlow::ChangeMusicNotes();
  GameFlow::ChangeMusicNotes();
  EXPECT_EQ(first.told, 1);
  EXPECT_EQ(last.told, 2);
}

struct Scanner : Component {};
const Registered<Scanner> registered{"Scanner"};

class MusicFolderTest : public HubTest {
 protected:
  MusicFolderTest() {
    auto device = std::make_unique<TestDevice>();
    device->musicFolder = music;
    game.engine->device = std::move(device);
  }
  static void Write(const std::string& path) { Files::WritePath(path, "x"); }
  void Look() {
    // Frames drive the sequence, and the short sleep gives time to the reading that goes on
    // outside them.
    const SequenceHandle look = scanner.Run(GameFlow::ScanningSongs());
    while (look.Running()) {
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
      game.Frame();
    }
  }
  // Below the music folder, all that was found.
  std::vector<std::string> Found() {
    Look();
    std::vector<std::string> found;
    for (const auto& [name, path] : GameFlow::SongsDIY()) {
      EXPECT_EQ(name, std::filesystem::path(path).stem());
      found.push_back(path.substr(music.size() + 1));
    }
    std::ranges::sort(found);
    return found;
  }
  const std::string music = game.folder / "Music", disk = game.folder / "disk";
  Scanner& scanner = Object::Create("scanner").Add<Scanner>();
};

TEST_F(MusicFolderTest, LeavesOutWhatIsNoMusicOfThePlayers) {
  // The ending counts in any case, and depth doesn't matter. A leading dot alone hides nothing:
  // "._slow.ogg" and the trash folder are left out, but the album that begins with three dots
  // stays.
  for (const char* file : {"/song.MP3", "/notes.txt", "/album/slow.ogg", "/album/._slow.ogg",
                           "/1/2/3/4/5/6/7/8/deep.wav", "/.Trash-1000/files/old.mp3",
                           "/$RECYCLE.BIN/old.mp3", "/...And Justice for All/one.mp3"})
    Write(music + file);
  EXPECT_THAT(Found(), ElementsAre("...And Justice for All/one.mp3", "1/2/3/4/5/6/7/8/deep.wav",
                                   "album/slow.ogg", "song.MP3"));
}

TEST_F(MusicFolderTest, FollowsLinksAndFindsEachSongOnce) {
  for (const std::string& file : {music + "/z/song.mp3", disk + "/far.mp3", disk + "/single.mp3"})
    Write(file);
  const auto link = [this](const std::string& name, const std::string& target) {
    std::filesystem::create_symlink(target, music + name);
  };
  // These lead back to what is already there, and z/round runs in a circle. The scan must still
  // end, and it keeps z/song.mp3, the path without a link.
  link("/a", music + "/z"), link("/a.mp3", music + "/z/song.mp3"), link("/z/round", music);
  link("/gone.mp3", disk + "/gone.mp3"), link("/itself.mp3", music + "/itself.mp3");
  link("/single.mp3", disk + "/single.mp3"), link("/single again.mp3", disk + "/single.mp3");
  // Of two links to one file, the one first by name stays. Once the file's folder is linked as
  // well, it is found as disk/single.mp3 instead.
  EXPECT_THAT(Found(), ElementsAre("single again.mp3", "z/song.mp3"));
  link("/disk", disk), link("/z/disk", disk);
  EXPECT_THAT(Found(), ElementsAre("disk/far.mp3", "disk/single.mp3", "z/song.mp3"));
}

// Files of these names stand for a drive that is pulled out just then, and for one that sleeps.
constexpr std::string_view kPulledOut = "pulled out", kAsleep = "asleep";
// Atomic, because the test sets it while another thread may be inside readdir.
std::atomic<bool> drivesFail = false;

TEST_F(MusicFolderTest, ADriveThatFailsTakesNothingElseAlong) {
  for (const std::string file :
       {"a/one.mp3", "b/pulled out", "c/asleep", "c/three.mp3", "d/four.mp3"})
    Write(music + '/' + file);
  drivesFail = true;
  // Folder c is lost with three.mp3 in it, yet d after it is still read.
  EXPECT_THAT(Found(), ElementsAre("a/one.mp3", "d/four.mp3"));
  EXPECT_TRUE(GameFlow::IsMusicDriveSilent());
  const auto start = std::chrono::steady_clock::now();
  Look();
  EXPECT_LT(std::chrono::steady_clock::now() - start, std::chrono::seconds(1)) << "it is known";
  // Lets the reader that waits in readdir go on; without this the loop below would not end.
  drivesFail = false;
  while (GameFlow::IsMusicDriveSilent()) std::this_thread::yield();
  EXPECT_THAT(Found(), ElementsAre("a/one.mp3", "c/three.mp3", "d/four.mp3"));
}

TEST_F(HubTest, ListsThePlayersSongsByTheirCharts) {
  EXPECT_TRUE(GameFlow::GetDIYSongs().empty());
  // A name that doesn't end in .txt and a chart without a record are passed over, so one song is
  // listed.
  for (const char* file : {"abc.txt", "abc.txt.new~", "no record.txt"})
    game.engine->files->Write(std::string("own-songs/") + file, "a chart");
  PlayerSongRecord record;
  record.songId = PlayerSongId("abc");
  record.audioPath = "/music/abc.mp3";
  record.WriteToPresis();
  const auto songs = GameFlow::GetDIYSongs();
  ASSERT_EQ(songs.size(), 1u);
  EXPECT_EQ(songs[0]->SongId, -1099313834);  // the same on every machine and for ever
}

}  // namespace
}  // namespace skip

// In place of the system's, by which folders are read.
extern "C" dirent* readdir(DIR* folder) {
  // RTLD_NEXT finds the readdir behind this one, the system's; a plain call would come back to
  // this function. Being static keeps it to one lookup.
  static const auto read = reinterpret_cast<decltype(&readdir)>(::dlsym(RTLD_NEXT, "readdir"));
  dirent* entry = read(folder);
  const std::string_view name = entry ? entry->d_name : "";
  while (name == skip::kAsleep && skip::drivesFail) std::this_thread::yield();
  if (name != skip::kPulledOut || !skip::drivesFail) return entry;
  // A null is also what readdir returns at the end of a folder; errno is what tells a failure from
  // that.
  errno = EIO;
  return nullptr;
}
