
#include "Common.h"
#include "SongFixture.h"
#include "engine/audio/Clip.h"
#include "engine/audio/WavFile.h"
#include "engine/core/World.h"
#include "engine/render/Camera.h"
#include "hub/GameFlow.h"
#include "shell/FixedKeys.h"
#include "shell/TextKeys.h"
#include "shell/doors/Screens.h"

namespace skip {
namespace {

struct Notices : Screens {
  void ShowToast(const std::string& text, float, float) override { shown.push_back(text); }
  void SetInputMask(bool on) override { masked = on; }
  // Static, because the door makes its own object and the tests have no hold on it.
  static inline std::vector<std::string> shown;
  static inline bool masked = false;
};

// A title, the column names, then three stones at 1, 1.5 and 2 seconds, well within the four
// seconds of music.
constexpr const char* kChart =
    "a chart\nLine\tStartTime\tEndTime\tItem\tIsHit\n"
    "256\t1000\t0\tStar\t0\n128\t1500\t0\tStar\t0\n384\t2000\t0\tStar\t0\n";

class LoadingTest : public SongTest {
 protected:
  LoadingTest() {
    // Put answers the maker that was there before. The destructor puts it back, as the door
    // outlives the test.
    realScreens = Door<Screens>::Put(
        []() -> std::unique_ptr<Screens> { return std::make_unique<Notices>(); });
    package.Write("scenes/Home.json", R"({"objects": []})");
    package.Write("scenes/2024.json", R"({"objects": []})");
    std::filesystem::copy(ContentPath("scenes/Song.json"), package.path + "/scenes/Song.json");
    package.Write("tables/SongData.txt", "\nsongs\nSongId\tSortId\tNote\tFile\n1\t1\tTune\tTune\n");
    package.Write("tables/SceneData.txt", "scenes\nId\tName\n2024\t2024\n");
    package.Write("tables/LevelExpData.txt", "levels\nLevel\tExp\n1\t10\n");
    package.Write("tables/BGConfig.txt", "themes\nID\tColor1\n9001\t1\n");
    package.Write("charts/Tune.txt", kChart);
    // 48000 × 4 samples on one channel at 48000 a second are four seconds of silence.
    const ClipRef silence = Clip::FromSamples("", 1, 48000, std::vector<float>(48000 * 4));
    WavFile::WriteAudioClipToFile(*silence, package.path + "/music/Tune.wav");
  }
  ~LoadingTest() override { Door<Screens>::Put(realScreens); }

  void LoadSong(Held<SongData> chosen = {}) {
    // The restart comes first, so that the song is chosen in the new game and the files a test has
    // written are in place.
    Restart();
    gameState().playSong = chosen;
    Notices::shown.clear();
    // Set beforehand, so that finding it false later shows that loading has lifted the mask.
    Notices::masked = true;
    GameFlow::LoadScene(std::string(SceneNames::Song));
    Frames(120);
  }
  bool IsLoaded(std::string_view scene) { return engine().world->IsLoaded(scene); }

 private:
  Door<Screens>::Maker realScreens;
};

TEST_F(LoadingTest, TheChosenSongIsPutIntoItsSurroundings) {
  LoadSong();
  ASSERT_TRUE(GameScene::Instance());
  EXPECT_TRUE(ScreenStandIn<PrepareWnd>::Get().open);
  EXPECT_FALSE(Notices::masked) << "or nobody could start it";
  EXPECT_EQ(gameState().PlaySongLength, 4);
  GameScene::Instance()->ChooseDifficulty();
  Start();
  Play(3);
  EXPECT_EQ(PlayStats::Instance().StarCount, 3);
  EXPECT_EQ(Notices::shown, std::vector<std::string>());

  // With its surroundings go the song, its road and its pebble.
  GameFlow::LoadScene(std::string(SceneNames::Home));
  Frames(2);
  EXPECT_FALSE(GameScene::Instance());
  EXPECT_FALSE(BallCtrl::Find());
}

TEST_F(LoadingTest, ANewPlayerSeesTheLakeOnceTheRoadLies) {
  Restart();
  gameState().NeedTutorial = 2;
  gameState().IsFirstSong = true;
  GameFlow::LoadScene(std::string(SceneNames::Song));
  bool wasDark = false;
  // Looks at the camera after each frame, since the darkness lasts only until the scene is there.
  // The count ends the loop if loading fails.
  for (int frame = 0; frame < 120 && !GameScene::Instance(); ++frame) {
    Frames(1);
    wasDark |= Camera::Main() && Camera::Main()->layers == 0;
  }
  EXPECT_TRUE(wasDark);
  EXPECT_EQ(Camera::Main()->layers, 513);
  EXPECT_EQ(Camera::Main()->clear, ClearMode::Depth);
}

TEST_F(LoadingTest, ASongGoesToItsPlaceOrToTheLakeWhenThatIsNotWhole) {
  package.Write("tables/SceneData.txt", "scenes\nId\tName\n2024\t2024\n2004\tquay\n");
  package.Write("tables/SongData.txt",
                "\nsongs\nSongId\tSortId\tNote\tFile\tScene\n1\t1\tTune\tTune\t2004\n");
  // A whole place is used. One that names a missing material or cannot be read gives way to 2024,
  // without a notice to the player.
  const struct {
    const char* scene;
    const char* played;
  } cases[] = {{R"({ "objects": [{ "Place": {} }] })", "quay"},
               {R"({ "objects": [{ "Place": { "folder": "quay" },
                                   "MeshRenderer": { "materials": ["quay/Gone"] } }] })",
                "2024"},
               {"{ not a scene", "2024"}};
  for (const auto& [scene, played] : cases) {
    SCOPED_TRACE(scene);
    package.Write("scenes/quay.json", scene);
    LoadSong();
    ASSERT_TRUE(GameScene::Instance());
    EXPECT_TRUE(IsLoaded(played));
    // Just one of the two is loaded: nothing of a place that failed stays behind.
    EXPECT_NE(IsLoaded("quay"), IsLoaded("2024"));
    EXPECT_EQ(Notices::shown, std::vector<std::string>());
  }
}

TEST_F(LoadingTest, APlayersOwnSongComesFromTheirFolders) {
  // The chart lies in the data folder under the song's Note, while the music is found by the full
  // path in File.
  data.Write("own-songs/Mine.txt", kChart);
  auto song = Held<SongData>::Make();
  song->SongId = -7;
  song->SelfPlayAudio = 1;
  song->Note = "Mine";
  song->File = package.path + "/mine.wav";
  const ClipRef music = Clip::FromSamples("", 1, 8000, std::vector<float>(8000 * 30));
  WavFile::WriteAudioClipToFile(*music, song->File);
  // Taken before loading, as the song must not take the place of the one remembered.
  const int shownAtHome = gameState().LastPlaySongId;
  LoadSong(song);
  ASSERT_TRUE(GameScene::Instance());
  EXPECT_EQ(GameScene::Instance()->normalNoteData.size(), 3u);
  EXPECT_EQ(gameState().LastPlaySongId.Stored(), shownAtHome);
}

TEST_F(LoadingTest, HomeKeepsItsSongWhenOneIsPlayedThatItDoesNotHave) {
  auto road = Held<SongData>::Make();
  // The table knows only song 1. The id is positive here, so it is not the sign that keeps the
  // song from being remembered.
  road->SongId = 9999;
  road->Note = road->File = "Tune";
  const int shownAtHome = gameState().LastPlaySongId;
  LoadSong(road);
  ASSERT_TRUE(GameScene::Instance());
  EXPECT_EQ(gameState().LastPlaySongId.Stored(), shownAtHome);
}

TEST_F(LoadingTest, StonesAreLaidInTheirOrderWhateverThatOfTheChart) {
  package.Write("charts/Tune.txt", "a chart\nLine\tStartTime\n1\t2000\n2\t1000\n3\t2000\n");
  LoadSong();
  ASSERT_TRUE(GameScene::Instance());
  std::vector<int> lines;
  for (const ChartNote& note : GameScene::Instance()->normalNoteData) lines.push_back(note.Line);
  EXPECT_EQ(lines, (std::vector{2, 1, 3}));
}

TEST_F(LoadingTest, WhatCannotBePlayedLeadsBackHomeWithANotice) {
  // One file is spoiled at a time. A single bad stone is enough to refuse a chart, as where the
  // first lies at 1 second and the second at 5, after the music has ended.
  const struct {
    const char* file;
    const char* content;  // none: the file is missing
  } cases[] = {{"charts/Tune.txt", nullptr},
               {"charts/Tune.txt", ""},
               {"charts/Tune.txt", "a chart\nLine\tStartTime\n"},
               {"charts/Tune.txt", "a chart\nLine\tStartTime\n256\tsoon\n"},
               {"charts/Tune.txt", "behind its end\nLine\tStartTime\n256\t1000\n256\t5000\n"},
               {"music/Tune.wav", nullptr},
               {"music/Tune.wav", "noise"},
               {"scenes/2024.json", nullptr}};
  for (const auto& [file, content] : cases) {
    SCOPED_TRACE(testing::Message() << file << ": " << (content ? content : "missing"));
    const std::filesystem::path path = std::filesystem::path(package.path) / file;
    const std::filesystem::path whole = std::filesystem::path(data.path) / "aside";
    // The whole file is kept aside and put back at the end, replacing the spoiled one. The checks
    // in between use EXPECT, which goes on after a failure, so the next case still finds a whole
    // package.
    std::filesystem::rename(path, whole);
    if (content) package.Write(file, content);
    LoadSong();
    EXPECT_FALSE(GameScene::Instance());
    EXPECT_TRUE(IsLoaded(SceneNames::Home));
    EXPECT_FALSE(IsLoaded(SceneNames::Song));
    // Exactly one notice, however the song failed.
    EXPECT_EQ(Notices::shown, std::vector<std::string>{std::string(TextKeys::SongLoadFailed)});
    std::filesystem::rename(whole, path);
  }
}

}  // namespace
}  // namespace skip
