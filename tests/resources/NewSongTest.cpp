/*
 * Runs the game without graphics against a local resource server and checks what is played when
 * that server offers a song the package lacks, a changed chart, or other files for a song the
 * package has. The fixture builds the offer from the package's own files, publishes it and writes
 * the server's address into the settings. Begin starts a host on that data folder, and Play then
 * takes one song as far as the level start. A changed offer is published before Begin, and since
 * the folder outlives each host, a second Begin meets what the first one left there.
 */
#include <gmock/gmock.h>

#include "ResourceServer.h"
#include "data/state/GameState.h"
#include "data/tables/SongTable.h"
#include "engine/TemporaryFolder.h"
#include "engine/core/Messages.h"
#include "engine/files/Files.h"
#include "engine/host/TestHost.h"
#include "gameplay/song/GameScene.h"
#include "hub/GameFlow.h"
#include "hub/StartGame.h"
#include "resources/audio/AudioManager.h"
#include "resources/download/BundleCache.h"
#include "resources/download/ResManager.h"
#include "shell/FixedKeys.h"
#include "shell/GameTuning.h"
#include "shell/MessageNames.h"

namespace skip {
namespace {

constexpr int kLesson = 1001, kNewcomer = 1090;

std::string Packaged(const std::string& name) {
  const Bytes content = Package(Host::PackageFolder()).Data(name).value_or(Bytes());
  return {content.begin(), content.end()};
}

// A texture file without any light.
std::string Picture(char width, char height) {
  std::string file = "STEX";
  // Each number takes four bytes with the low one first, so Picture(3, 2) is 4 + 12 + 24 = 40
  // bytes long, the last 24 of them zero.
  for (const char number : {width, height, '\0'}) file += {number, 0, 0, 0};
  return file + std::string(static_cast<std::size_t>(4 * width * height), '\0');
}

// The whole game over its own package, with a server that has one song more.
class NewSongTest : public testing::Test {
 protected:
  NewSongTest() {
    std::string songs = Packaged("tables/SongData.txt");
    std::string row = songs.substr(songs.find("1001\t1\tFirst Light"));
    // The text still runs to the end of the table here. Cutting it after its first line end leaves
    // a single row that can be appended as it is.
    row.resize(row.find('\n') + 1);
    // 18 is the length of the text searched for above, tabs included, so the id, the second column
    // and the name are replaced together.
    row.replace(0, 18, std::to_string(kNewcomer) + "\t0\tNewcomer");
    // Ends because "Newcomer" does not contain the text that is looked for.
    for (std::size_t at; (at = row.find("FirstLight")) != row.npos;)
      row.replace(at, 10, "Newcomer");
    offer = {
        {"base/tables/SongData.txt", songs + row},
        {"base/tables/ChannelData.txt", "for people\nId\tName\tPercent\n1\tfirst listeners\t1\n"},
        {"base/tables/GroupThemeData.txt", "for people\nGroupId\tThemeId\n1\t3\n"},
        {"songs/charts/Newcomer.txt", Packaged("charts/FirstLight.txt")},
        {"songs/covers/Newcomer.tex", Picture(3, 2)},
        {"songs/music/Newcomer.zip", Zipped("Newcomer.flac", Packaged("music/FirstLight.flac"))}};
    server.Publish(offer);
    data.Write("settings.json", R"({"resourceServer": ")" + server.Address() + "\"}");
  }

  void Begin() {
    // The old host goes first. With the assignment alone, the new one would be built while the old
    // one still stood.
    host.reset();
    host = std::make_unique<TestHost>(TestHost::Options{.data = data.path, .graphics = false});
    host->Start(StartGame);
    Until([] { return GameScene::Instance() != nullptr; });
  }
  template <class Condition>
  void Until(Condition done) {
    // Gives up after 1800 frames. The assertion leaves only this helper when it fails, so the
    // calling test runs on.
    for (int i = 0; i < 60 * 30 && !done(); ++i) host->Frame();
    ASSERT_TRUE(done());
  }
  // Returns its number of notes.
  std::size_t Play(int song) {
    gameState().SetPlaySong(SongTable::Instance().GetItem(song));
    GameFlow::LoadScene(std::string(SceneNames::Song));
    // Begin has already waited for a GameScene, so without these frames the wait below could be
    // met by the old one.
    host->Frames(2);
    Until([] { return GameScene::Instance() != nullptr; });
    host->Frames(20);
    const std::size_t notes = GameScene::Instance()->normalNoteData.size();
    GameScene::Instance()->ChooseDifficulty();
    engine().messages->Send(MessageNames::LevelStart);
    host->Frames(120);
    return notes;
  }

  TemporaryFolder data;
  std::map<std::string, std::string> offer;
  ResourceServer server;
  std::unique_ptr<TestHost> host;
};

TEST_F(NewSongTest, IsFoundPlayedAndRenewed) {
  Begin();
  ASSERT_TRUE(SongTable::Instance().GetItem(kNewcomer));
  EXPECT_EQ(gameState().playSong->SongId, kLesson) << "although the new one stands before it";
  EXPECT_EQ(gameState().OtherChannel, "first listeners");
  EXPECT_EQ(gameTuning().currentTheme, 3);
  const std::size_t notes = Play(kNewcomer);
  EXPECT_GT(notes, 50u);
  // The music is expected to be one frame of a sixtieth of a second ahead of the scene's time, to
  // within a millisecond.
  EXPECT_NEAR(AudioManager::Instance().GetMusicTime(),
              GameScene::Instance()->mPassedTime + 1.0 / 60, 0.001);

  // Its cover is none of the package's: both who ask get the server's.
  std::vector<SpriteRef> covers;
  for (int i = 0; i < 2; ++i)
    BundleCache::Instance().LoadCover("Newcomer",
                                      [&](const SpriteRef& cover) { covers.push_back(cover); });
  GameFlow::LoadScene(std::string(SceneNames::Home));
  Until([&] { return covers.size() == 2; });
  EXPECT_EQ(covers[0]->size, Vec2(3, 2));
  EXPECT_EQ(covers[0], covers[1]);
  // One request for two callers: the second shares what the first one asked for.
  EXPECT_EQ(std::ranges::count(server.TakeAsked(), "songs/covers/Newcomer.tex"), 1);

  std::string& chart = offer["songs/charts/Newcomer.txt"];
  // The search starts before the final line end, so it finds the one that closes the row before.
  // "a\nb\n" has size 4, the search from 2 finds 1, and "a\n" is left.
  chart.resize(chart.rfind('\n', chart.size() - 2) + 1);  // a note less
  server.Publish(offer);
  Begin();
  EXPECT_EQ(Play(kNewcomer), notes - 1);
}

TEST_F(NewSongTest, ASongOfTheGamePlaysOnWhateverTheServerHasForIt) {
  std::string chart = Packaged("charts/FirstLight.txt");
  // Counted before the extra note is added, with two lines taken off that are no notes. If the
  // server's chart were played, the result would be one higher.
  const std::size_t stones = std::ranges::count(chart, '\n') - 2;
  chart += "256\t9000000\t0\t\t\t\t0\t1\t0\t\t0\t0\t0\n";  // long after the music
  offer["songs/charts/FirstLight.txt"] = chart;
  offer["songs/music/FirstLight.zip"] = "no recording";
  server.Publish(offer);
  Begin();
  bool there = false;
  // Asks for the false recording outright and waits for the answer, so that the song is played
  // only after the download has had its chance to do harm.
  ResManager::Instance().DownloadFile("songs", "music/FirstLight.zip", [&] { there = true; });
  Until([&] { return there; });
  EXPECT_EQ(Play(kLesson), stones);
}

}  // namespace
}  // namespace skip
