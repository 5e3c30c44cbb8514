/*
 * Plays the start of the game over small packages and checks which scene it leads to, what the
 * player is told and what is reported. A test takes Package, changes or removes files, builds a
 * TestGame and lets Play run StartGame and some seconds of frames. The fixture puts its own
 * screens and report receiver behind the Doors, and these write into static lists that outlive the
 * engines. Saved values carry over from one start to the next within a test, so the order of Play,
 * Restart and Kill matters.
 */
#include <gmock/gmock.h>
#include <sqlite3.h>

#include "data/TestTables.h"
#include "data/account/PlayerAccount.h"
#include "data/state/GameState.h"
#include "data/tables/SongTable.h"
#include "engine/core/Messages.h"
#include "engine/core/Prototype.h"
#include "engine/core/World.h"
#include "engine/ui/Slider.h"
#include "hub/StartGame.h"
#include "hub/start/MainScript.h"
#include "hub/start/SplashScene.h"
#include "shell/MessageNames.h"
#include "shell/RoomsAbove.h"
#include "shell/TestGame.h"
#include "shell/core/Reports.h"

namespace skip {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using testing::UnorderedElementsAre;

// The smallest content that starts: the test tables, a start scene with a bar up to 100, and two
// scenes of one object each. Nothing in the Song scene here takes Start away, which is why tests
// find both loaded.
std::map<std::string, std::string> Package() {
  std::map<std::string, std::string> files = TestTables();
  files["tables/RemoteData1.txt"] = "for people\nId\tDefaultHitSoundData\n5\t3\n";
  files["scenes/Start.json"] = R"({"objects": [
    {"name": "Bootstrap", "survives": true, "MainScript": {}},
    {"name": "splash", "anchor": "fill", "AlphaGroup": {},
     "SplashScene": {"curtain": ".", "howFar": "percent", "loadBar": "bar", "showTipObject": "percent"},
     "children": [{"name": "bar", "anchor": "bottom", "Slider": {"max": 100}},
                  {"name": "percent", "anchor": "bottom", "Text": {}}]}]})";
  files["scenes/Home.json"] = R"({"objects": [{"name": "home"}]})";
  files["scenes/Song.json"] = R"({"objects": [{"name": "song"}]})";
  return files;
}

// Keeps the names of events in a static list, so a test can read them without holding the receiver
// that the Door's maker created. Names that begin with qv_ are dropped.
struct HeardReports : Reports::Receiver {
  void Event(const std::string& name, const Reports::Properties&) override {
    if (!name.starts_with("qv_")) names.push_back(name);
  }
  static inline std::vector<std::string> names;
};

// Games are locals of the test bodies, so they end before the fixture puts the former makers back.
// The receiver goes back first, in the destructor's body, then the screens and resources as the
// member above is destroyed.
class StartTest : public testing::Test {
 protected:
  StartTest() { HeardReports::names.clear(); }
  ~StartTest() override { Door<Reports::Receiver>::Put(before); }

  // From the first frame until all is loaded, and the screens are left to themselves.
  void Play(TestGame& game, double seconds = 3) {
    StartGame(*game.engine);
    // The default of three seconds makes about 180 frames.
    for (double t = 0; t < seconds; t += 1.0 / 60) game.Frame();
  }
  static std::vector<std::string> Scenes() {
    std::vector<std::string> names;
    for (const auto& scene : engine().world->Scenes())
      if (!scene->Name().empty()) names.push_back(scene->Name());
    return names;
  }

  RoomsAbove above;
  Door<Reports::Receiver>::Maker before = Door<Reports::Receiver>::Put(
      []() -> std::unique_ptr<Reports::Receiver> { return std::make_unique<HeardReports>(); });
};

TEST_F(StartTest, LeadsIntoTheFirstSongUntilThatIsPlayedAndThenHome) {
  TestGame game(Package());
  Play(game);
  // The song scene takes the start away itself, once it can be seen.
  EXPECT_THAT(Scenes(), UnorderedElementsAre("Start", "Song"));
  EXPECT_EQ(engine().world->ActiveScene().Name(), "Song");
  EXPECT_EQ(gameState().playSong->SortId, 1);

  game.Kill();  // in the middle of it
  Play(game);
  EXPECT_THAT(Scenes(), UnorderedElementsAre("Start", "Song"));

  gameState().SettlementOccurCount = 1;  // who plays it once more may leave it
  // Restart ends the engine in good order, so the count is kept though no frame has followed it.
  // After a Kill it would be gone.
  game.Restart();
  Play(game);
  EXPECT_THAT(Scenes(), ElementsAre("Home"));
}

// The channel table has one group, called last song. The start goes to the song in LastPlaySongId
// only while that is unlocked: 1003 is locked at first and leads Home, and after SetIsUnLock(1) it
// is played, but not as a first song.
TEST_F(StartTest, OneTestGroupGoesStraightOnWithTheLastSong) {
  auto package = Package();
  package["tables/ChannelData.txt"] =
      "for people\nId\tName\tPercent\tPercentOldUser\n1\tlast song\t1\t1\n";
  TestGame game(package);
  gameState().NeedTutorial = 0;
  gameState().LastPlaySongId = 1003;
  game.Restart();
  Play(game);
  EXPECT_EQ(engine().world->ActiveScene().Name(), "Home") << "it was free yesterday";
  SongTable::Instance().GetItem(1003)->SetIsUnLock(1);
  game.Restart();
  Play(game);
  EXPECT_EQ(engine().world->ActiveScene().Name(), "Song");
  EXPECT_EQ(gameState().playSong->SongId, 1003);
  EXPECT_FALSE(gameState().IsFirstSong);
}

TEST_F(StartTest, AFeatureThatIsNamedTwiceComesOnceAndAMisspeltOneIsToldOf) {
  auto package = Package();
  // A guest is found by its folder in the package, so both names need at least one file there. For
  // carin there is none.
  for (const std::string guest : {"cairn", "finds"})
    package["templates/guests/" + guest + "/windows/HomeWnd.json"] = "{}";
  TestGame game(package);
  engine().files->Write("settings.json", R"({"features": "cairn finds cairn carin"})");
  std::vector<std::string> told;
  // Listens during StartGame alone, so that other warnings do not count. It must be forgotten
  // before the list it writes to is gone.
  const int listener = Log::Listen([&](LogKind kind, std::string_view text) {
    if (kind == LogKind::Warning) told.emplace_back(text);
  });
  StartGame(*game.engine);
  Log::Forget(listener);
  EXPECT_THAT(engine().templates->guests, ElementsAre("cairn", "finds"));
  EXPECT_THAT(told, ElementsAre("settings.json: there is no feature carin"));
}

TEST_F(StartTest, TheBarOnlyGrowsAndEndsFull) {
  TestGame game(Package());
  StartGame(*game.engine);
  // The start scene and its bar can be found only after these frames.
  game.Frame(), game.Frame();
  const Ref<Slider> bar = engine().world->FindComponent<Slider>();
  float last = 0;
  for (int frame = 0; frame < 180; ++frame) {
    // Equal values are allowed, as the bar may stand still for a frame, but it must not fall back.
    EXPECT_GE(bar->Value(), last);
    last = bar->Value();
    game.Frame();
  }
  EXPECT_EQ(last, 100);
}

TEST_F(StartTest, WhileSomebodyHoldsItUpTheBarCanBeSeen) {
  TestGame game(Package());
  StartGame(*game.engine);
  game.Frame(), game.Frame();
  const Ref<SplashScene> start = engine().world->FindComponent<SplashScene>();
  bool waits = true;
  // The answer reads waits when it is asked, so changing the variable later is enough to let the
  // start go on.
  engine().messages->Answer(MessageNames::StartWaits, *start, [&] { return waits; });
  const auto seen = [&](double seconds) {
    for (double t = 0; t < seconds; t += 1.0 / 60) game.Frame();
    return start->howFar->ActiveSelf();
  };
  // A short wait shows no progress: the object is still hidden after 0.3 seconds and visible after
  // 2.3.
  EXPECT_FALSE(seen(0.3));
  EXPECT_TRUE(seen(2));
  waits = false;
  seen(2);
  EXPECT_EQ(engine().world->ActiveScene().Name(), "Song");
}

// Four things are broken at once: a row whose id is no number, an empty table, no account data and
// no song scene. The first song would be due, but without its scene the way leads Home, and the
// player gets no message.
TEST_F(StartTest, PlaysOnWithoutWhatOnlyASideOfTheGameNeeds) {
  auto package = Package();
  package["tables/ShopSkinData.txt"] = "for people\nid\tproductID\none\t8956\n";  // no number
  package["tables/TipData.txt"] = "";
  package.erase("data/account.json");
  package.erase("scenes/Song.json");
  TestGame game(package);
  Play(game);
  EXPECT_THAT(Scenes(), ElementsAre("Home"));
  EXPECT_THAT(RoomsAbove::messages, IsEmpty());
}

TEST_F(StartTest, PlaysOnWhenNothingCanBeSaved) {
  auto package = Package();
  package["../player"] = "a file where the player's folder should be";
  // Names count from the package folder, so ../player lands where the engine wants its data
  // folder, and a file there keeps it from being made.
  TestGame closed(package);
  Play(closed);
  EXPECT_THAT(RoomsAbove::messages, ElementsAre("saved_barred"));
  RoomsAbove::pressOk();
  for (int frame = 0; frame < 60; ++frame) closed.Frame();
  EXPECT_THAT(Scenes(), UnorderedElementsAre("Start", "Song"));
  // The values of a first start are there in memory even though none can be written.
  EXPECT_EQ(gameState().NeedTutorial, 2);
}

TEST_F(StartTest, TellsOfADamagedStoreBeforeAnythingElse) {
  TestGame game(Package());
  Play(game);
  // The engine must let go of the store before the file is overwritten. The Play above was needed
  // to have a store at all.
  game.engine.reset();
  Files::WritePath(game.folder / "player/saved.db", "no longer a store of anything");
  game.Restart();
  Play(game);
  EXPECT_THAT(RoomsAbove::messages, ElementsAre("saved_set_aside"));
  // The start stands still until the message is answered; one second of frames after pressOk the
  // song is there.
  EXPECT_THAT(Scenes(), ElementsAre("Start"));
  RoomsAbove::pressOk();
  for (int frame = 0; frame < 60; ++frame) game.Frame();
  EXPECT_THAT(Scenes(), UnorderedElementsAre("Start", "Song"));
  // Trouble with saving while the game runs is told as a toast, in the frame after the signal.
  engine().preferences->stopped.Tell();  // later the disk is full
  game.Frame();
  EXPECT_THAT(RoomsAbove::toasts, ElementsAre("saved_not_kept"));
}

TEST_F(StartTest, StartsWhateverTheSavedValuesHold) {
  TestGame game(Package());
  Play(game);
  gameState().NeedTutorial = 0;
  game.engine.reset();
  // Texts that decipher to no number and no date, and some that do not decipher at all.
  sqlite3* store = nullptr;
  ASSERT_EQ(sqlite3_open((game.folder / "player/saved.db").c_str(), &store), SQLITE_OK);
  // Numbers the rows from 1 and gives even ones the word damaged and odd ones the other text. The
  // key is renamed to one inside the selection so that the last condition can tell it from the key
  // of the row being changed.
  EXPECT_EQ(sqlite3_exec(store,
                         "UPDATE saved SET value = CASE rank % 2 WHEN 0 THEN 'damaged' ELSE "
                         "'c2l4dGVlbiBieXRlcyAuLg==' END FROM (SELECT key AS one, "
                         "row_number() OVER () AS rank FROM saved) WHERE key = one",
                         nullptr, nullptr, nullptr),
            SQLITE_OK);
  // Makes sure that there was enough to damage; over an almost empty store the test would prove
  // nothing.
  EXPECT_GT(sqlite3_changes(store), 15);
  sqlite3_close(store);
  game.Restart();
  Play(game);
  EXPECT_TRUE(MainScript::Instance().Ready());
  EXPECT_THAT(RoomsAbove::messages, IsEmpty());
}

TEST_F(StartTest, SaysWhenThereIsNothingToPlay) {
  // With no package at all StartGame throws; with one empty table it runs and tells the player
  // instead.
  EXPECT_THROW(StartGame(*TestGame().engine), std::runtime_error);
  for (const char* missing : {"tables/SongData.txt", "tables/WeaponData.txt",
                              "tables/SceneData.txt", "tables/LevelExpData.txt"}) {
    // Clears the messages of the round before. It stands before the game so that it outlives it.
    const RoomsAbove fresh;
    auto package = Package();
    package[missing] = "for people\nSongId\tId\tLevel\n";
    TestGame game(package);
    Play(game);
    EXPECT_FALSE(MainScript::Instance().Ready()) << missing;
    EXPECT_THAT(RoomsAbove::messages, ElementsAre("content_missing")) << missing;
    RoomsAbove::pressOk();
    EXPECT_TRUE(engine().Quitting());
  }
}

TEST_F(StartTest, CountsDaysAcrossLeapYearsAndClocksThatAreSetBack) {
  TestGame game(Package());
  // The list is cleared before the clock moves, so it also holds what the still running game
  // reports of the new day. The count goes up by one after each start: it is 1 after a new day,
  // which sets it to 0 first, and 2 after a second start on the same day.
  const auto startOn = [&](DateTime day) {
    HeardReports::names.clear();
    game.SetTime(day);
    game.Restart();
    Play(game);
    gameState().DayAchieveThreeStarCount += 1;
    return HeardReports::names;
  };
  // TestGame begins on 15 March, so the clock is moved to February before the game is first
  // played.
  game.SetTime(MakeDate(2024, 2, 28, 23, 50));
  game.Restart();
  EXPECT_THAT(startOn(MakeDate(2024, 2, 28, 23, 55)), testing::Not(testing::Contains("gt_open")));
  EXPECT_EQ(gameState().IsNewUser, 0);
  // Ten minutes after the last start, but past midnight: days are counted by the calendar, not by
  // 24 hours.
  EXPECT_THAT(startOn(MakeDate(2024, 2, 29, 0, 5)),
              testing::IsSupersetOf({"gt_open", "get_open_2nd", "user_homevisit_2nd"}));
  EXPECT_EQ(gameState().IsNewUser, 1);
  EXPECT_EQ(gameState().DayAchieveThreeStarCount, 1);  // a new day began
  startOn(MakeDate(2024, 2, 29, 20));
  EXPECT_EQ(gameState().DayAchieveThreeStarCount, 2);  // the same day
  // The year times 1000 plus the day: 29 February is day 31 + 29 = 60.
  EXPECT_EQ(gameState().GameDayofYear, 2024060);
  for (const int day : {1, 2}) {
    gameState().IsVIP = 1;
    gameState().mAccount->GoBoundsNum = 2;
    game.SetTime(MakeDate(2024, 3, day, 0, 1));
    game.Frame();
    EXPECT_EQ(gameState().IsVIP, 0) << "midnight has passed while the game ran";
    EXPECT_EQ(gameState().mAccount->GoBoundsNum, 0);
  }
  // From 2 March back to 1 February: an earlier day is not taken for the second one, and IsNewUser
  // stays as it was.
  EXPECT_THAT(startOn(MakeDate(2024, 2, 1)), testing::Not(testing::Contains("get_open_2nd")));
  EXPECT_EQ(gameState().IsNewUser, 1);
}

}  // namespace
}  // namespace skip
