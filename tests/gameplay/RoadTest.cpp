/*
 * Plays charts made on the spot through the whole song scene and checks what the road makes of
 * them: which stones are laid and where, how a landing is judged, and what is seen, felt and heard
 * with it. Usually Load builds the scene and lays the road, Start sets the clock going, Play
 * steers and advances it, and the judgements arrive by message in judged; some tests call Land on
 * a stone directly instead. Tables take effect with BeginAnew, so they are written before it,
 * while changes to the account follow it, because it makes a new account.
 */
#include <gmock/gmock.h>

#include "SongFixture.h"
#include "data/state/TestGroups.h"
#include "engine/host/TestDevice.h"
#include "gameplay/SongEffects.h"
#include "gameplay/ball/RotateController.h"
#include "shell/GameConst.h"

namespace skip {
namespace {

// What a listener would notice: the time of the song at each landing.
TEST_F(SongTest, EveryLandingIsOnItsNoteHoweverTheFramesFall) {
  std::vector<ChartNote> notes;
  // The lines run 0, 384, 128, 512, 256 and over again, so the pebble has to move at each hop. The
  // last note lies at 1.5 + 0.37 * 239 = 89.93 s.
  for (int i = 0; i < 240; ++i) notes.push_back(Note(1.5f + 0.37f * i, 128 * (i * 3 % 5)));
  GameScene& song = Load(notes);
  Start();
  std::vector<double> landings;
  // Six frames of 0.0165 s and one of 0.019 s average about 0.01686 s, so 6000 frames cover some
  // 101 s, enough for the last note. The limit ends the loop should the song not end by itself.
  for (int i = 0; song.IsPlaying() && i < 6000; ++i) {
    PlayFrame(i % 7 == 0 ? 0.019 : 0.0165);
    while (landings.size() < judged.size()) landings.push_back(song.mPassedTime);
  }
  // An ASSERT, because the loop below reads landings by the index of the notes. A landing is
  // noticed at the end of its frame, so it may be off by as much as the longest frame, 0.019 s.
  ASSERT_EQ(landings.size(), notes.size());
  for (std::size_t i = 0; i < notes.size(); ++i)
    EXPECT_NEAR(landings[i], notes[i].StartTime, 0.019) << "note " << i;
  EXPECT_EQ(PlayStats::Instance().PrefectCount, 240);
}

TEST_F(SongTest, ALongFrameIsJudgedStoneByStone) {
  steers.reset();
  Load({Note(1), Note(1.1f, 128), Note(1.2f), Note(1.7f), Note(2.2f, 512), Note(2.3f)});
  Start();
  Play(0.95);
  // One frame from about 0.97 s to 1.57 s makes three notes due together. The next one reaches
  // about 2.47 s and passes the notes at 1.7, 2.2 and 2.3 s, of which the last must stay unjudged.
  Frames(1, 0.6);
  EXPECT_EQ(judged, (std::vector{Landing::Perfect, Landing::Good, Landing::Perfect}));
  Frames(1, 0.9);
  EXPECT_EQ(judged.size(), 5u) << "nothing comes after a fall";
  EXPECT_EQ(judged.back(), Landing::Death);
}

TEST_F(SongTest, EveryKindOfStoneCanBePlayedPerfectly) {
  using namespace StoneKind;
  ChartNote decoys = Note(2, 128, Decoys);
  decoys.Gunbolt = "2-1";
  const struct {
    const char* name;
    std::vector<ChartNote> notes;
    // Counts what is judged, not the notes: a single screw note gives 9 or 13 landings, and a long
    // body without its tail gives none.
    int landings;
    int DoMove = 1;  // 0: the road leads the pebble to leaning stones
  } cases[] = {
      {"wide", {Note(2, 0, Wide)}, 1},
      {"quick", {Note(2, 300, Half), Note(2.125f, 300, Half), Note(2.25f, 300, Half)}, 3},
      {"moving", {Note(2, 256, Moving)}, 1},
      {"leaning", {Note(2, 512, Leaning)}, 1},
      {"leaning, led", {Note(2, 512, Leaning)}, 1, 0},
      {"gems", {Note(2, 100, GemBar)}, 1},
      {"between decoys", {decoys}, 1},
      {"beside a hazard, which asks for no landing", {Note(2, 256, Hazard)}, 0},
      {"short screw run", {Note(2, 256, Screw, 3)}, 9},
      {"long screw run", {Note(2, 256, Screw, 4.4f)}, 13},
      {"long",
       {Note(2, 64, LongHead, 3), Note(2.4f, 64, LongBody), Note(2.7f, 64, LongBody),
        Note(3, 64, LongTail)},
       4},
      {"long, without pieces", {Note(2, 64, LongHead, 3), Note(3, 64, LongTail)}, 2},
      {"long, without its tail", {Note(2, 64, LongHead, 3), Note(2.4f, 64, LongBody)}, 1},
      {"ride and wall", {Note(2, 400, Ride), Note(3, 400, Wall)}, 2},
      {"traps, which nobody sees", {Note(2, 0, Trap), Note(2, 0, LateTrap)}, 0},
  };
  for (const auto& one : cases) {
    SCOPED_TRACE(one.name);
    gameState().playSong->DoMove = one.DoMove;
    std::vector<ChartNote> notes = one.notes;
    // A plain stone before and one behind make up the 2 that is added to the expected landings.
    // The last, at 5.5 s, is well within the 7 s played.
    notes.insert(notes.begin(), Note(1.5f));
    notes.push_back(Note(5.5f, 400));
    judged.clear();
    GameScene& song = Load(notes);
    Start();
    Play(7);
    EXPECT_EQ(judged, std::vector(one.landings + 2, Landing::Perfect));
    EXPECT_EQ(PlayStats::Instance().fixedData.AllBeatNoteNum, one.landings + 2);
    EXPECT_TRUE(song.isEnd());
    song.object().Destroy();
  }
}

TEST_F(SongTest, OfALongStoneOnlyTheEndsAreFelt) {
  using namespace StoneKind;
  // The engine owns the device from the reset on. The bare pointer is for reading the pulses later
  // and is valid as long as the engine keeps this device.
  auto* device = new TestDevice;
  engine().device.reset(device);
  Load({Note(1), Note(2, 64, LongHead, 3), Note(2.4f, 64, LongBody), Note(2.7f, 64, LongBody),
        Note(3, 64, LongTail), Note(9)});
  Start();
  Play(4);
  EXPECT_EQ(judged.size(), 5u);
  // The plain stone at 1 s, the head and the tail. The two bodies are judged but not felt, and the
  // note at 9 s is not reached.
  EXPECT_EQ(device->pulses.size(), 3u);
}

TEST_F(SongTest, OnlyTheWayToTheMiddleCounts) {
  using namespace StoneKind;
  const struct {
    int kind;
    const char* decoys;
    int lives;
    float x;
    Landing landing;
  } cases[] = {
      {Plain, "", 1, 1.0f, Landing::Perfect}, {Plain, "", 1, -1.01f, Landing::Good},
      {Plain, "", 1, 3.0f, Landing::Good},    {Plain, "", 1, 3.3f, Landing::Death},
      {Wide, "", 1, 7.1f, Landing::Good},     {Wide, "", 1, 7.3f, Landing::Death},
      {Hazard, "", 2, 0, Landing::LifeLost},  {Hazard, "", 1, 0, Landing::Death},
      {Hazard, "", 1, 2.1f, Landing::None},   {Decoys, "2-1", 2, 4, Landing::LifeLost},
      {Decoys, "0-1", 2, 4, Landing::Death},  {Decoys, "0-1", 2, -4, Landing::LifeLost},
      {Decoys, "oops", 2, 4, Landing::Death},
  };
  for (const auto& one : cases) {
    SCOPED_TRACE(testing::Message() << "kind " << one.kind << " at " << one.x);
    ChartNote note = Note(2, 256, one.kind);
    note.Gunbolt = one.decoys;
    GameScene& song = Load({note});
    PlayStats::Instance().ResumeLife(one.lives);
    BlockTrigger& stone = *song.mRoadGame->listObstasclePos[0].mObject;
    if (one.kind == Hazard) {
      // This landing must not cost a life either: with two lives, the unprotected one that follows
      // has to be LifeLost, and would be Death if one were gone already.
      EXPECT_EQ(stone.Land({one.x, 5, 5}, true), Landing::None) << "protected";
    }
    EXPECT_EQ(stone.Land({one.x, 5, 5}, false), one.landing);
    EXPECT_EQ(BallCtrl::Instance().isDie(), one.landing == Landing::Death);
    song.object().Destroy();
  }
}

TEST_F(SongTest, SharpEyesFindTheMiddleOfTheMiddle) {
  JoinGroup(TestGroups::SharpEyes);
  BeginAnew();
  GameScene& song = Load({Note(2), Note(3)});
  const auto land = [&](int stone, float x) {
    return song.mRoadGame->listObstasclePos[stone].mObject->Land({x, 5, 5}, false);
  };
  // Elsewhere 1.0 is still Perfect; for this group the limit lies between 0.5 and 0.7.
  EXPECT_EQ(land(0, 0.5f), Landing::Perfect);
  EXPECT_EQ(land(1, 0.7f), Landing::Good);
}

TEST_F(SongTest, StonesLieWhereTheirNotesSay) {
  ChartNote right = Note(2, 256, StoneKind::Decoys), both = right;
  // The first number is the side, 1 for right and 2 for both. On the right the second number is
  // the count, giving 5.2, 10.4 and 15.6; on both sides there is one each, although it says 3.
  right.Gunbolt = "1-3", both.Gunbolt = "2-3";
  std::vector<ChartNote> notes{Note(1, 0), Note(1.5f, 128), right, both};
  for (int i = 0; i < 12; ++i) notes.push_back(Note(3 + 0.5f * i));
  GameScene& song = Load(notes);
  const auto& road = song.mRoadGame->listObstasclePos;
  EXPECT_EQ(road[0].mObject->object().Position(), Vec3(-5.2f, 0, 17));
  EXPECT_EQ(road[1].mObject->object().Position(), Vec3(-2.6f, 0, 25.5f));
  std::vector<float> sides;
  for (int i : {2, 3})
    for (const auto& decoy : road[i].mObject->XJList) sides.push_back(decoy->object().Position().x);
  const std::vector<float> expected{5.2f, 10.4f, 15.6f, -5.2f, 5.2f};
  EXPECT_THAT(sides, testing::Pointwise(testing::FloatEq(), expected));

  // Gives the first and last index that has a stone at the moment, or -1 twice if there is none.
  const auto lying = [&road] {
    std::pair<int, int> range{-1, -1};
    for (int i = 0; i < static_cast<int>(road.size()); ++i)
      if (road[i].mObject) range = {range.first < 0 ? i : range.first, i};
    return range;
  };
  EXPECT_EQ(lying(), std::pair(0, 9)) << "ten at the start";
  Start();
  Play(1.1);
  EXPECT_EQ(lying(), std::pair(0, 9)) << "the first landing lays none";
  Play(0.5);
  EXPECT_EQ(lying(), std::pair(0, 10));
  // The clock is now just past 4.5 s, the eighth note. Seven landings after the first would lay up
  // to index 16, but the road of 16 notes ends at 15; the seventh and eighth landings have taken
  // up stones 0 and 1.
  Play(2.95);
  EXPECT_EQ(song.mRoadGame->jumpIndex, 8);
  EXPECT_EQ(lying(), std::pair(2, 15)) << "the seventh landing takes up the first stone";
}

TEST_F(SongTest, AStoneSlidesTheSameWayInEachPlay) {
  GameScene& song = Load({Note(3, 256, StoneKind::Moving), Note(4, 256, StoneKind::Moving)});
  const auto slide = [&] {
    Start();
    Play(1.5);
    return song.mRoadGame->listObstasclePos[0].mObject->object().Position().x;
  };
  const float first = slide();
  // The second play runs in the same scene, so a slide that carried on from the first play would
  // show as a different x after the same 1.5 s.
  engine().messages->Send(MessageNames::LevelRePlay, 0);
  song.ChooseDifficulty();
  EXPECT_NEAR(slide(), first, 1e-3f);
}

class TestGem : public Pickup {
 public:
  void Hit() override {
    object().SetActive(false);
    PlayStats::Instance().ModifyDiamondCount(1);
  }
};
// The name under which the stone template written below asks for this component.
const Registered<TestGem> registeredGem{"TestGem"};

TEST_F(SongTest, ASwiftDragEndsAsFarToTheRightAsToTheLeft) {
  const auto end = [](float drag) {
    auto& steered = Object::Create("pebble").Add<RotateController>();
    // Four frames of drag, then 26 without, so that the place where the pebble ends is compared
    // and not one it passes through.
    for (int frame = 0; frame < 30; ++frame) steered.Move(frame < 4 ? drag : 0);
    return steered.object().LocalPosition().x;
  };
  EXPECT_GT(end(0.1f), RotateController::kRange);
  EXPECT_FLOAT_EQ(end(0.1f), -end(-0.1f));
}

TEST_F(SongTest, OnlyAPerfectLandingTakesTheGemsOfAStone) {
  package.Write("templates/song/stones/LongKuai.json",
                R"({"use": "song/stones/Stone",
                    "children": [{"name": "gem", "TestGem": {}}, {"name": "gem", "TestGem": {}}]})");
  const int wide = StoneKind::Wide, gems = StoneKind::GemBar;
  Load({Note(1, 256, wide), Note(1.5f, 256, gems), Note(2, 100, gems), Note(5, 256, gems)});
  steers.reset();
  Start();
  Play(2.3);
  EXPECT_EQ(judged, (std::vector{Landing::Perfect, Landing::Perfect, Landing::Good}));
  EXPECT_EQ(PlayStats::Instance().DiamondGainCount, 2);
}

TEST_F(SongTest, PlainStonesHaveTheLookThatIsChosenOrComesWithThePebble) {
  const auto stone = [this](const std::string& rows, int chosen) {
    package.Write("tables/KuaiData.txt", "looks\nId\tLeftWeaponStr\tInfo\n" + rows);
    BeginAnew();
    // Has to follow BeginAnew, which replaces the account, and precede Load, which lays the stone.
    gameState().mAccount->SelectedKuaiId = chosen;
    return Load({Note(1)}).mRoadGame->listObstasclePos[0].mObject->object().Name();
  };
  const std::string first = "5001\tDefaultKuai\t-\n";
  EXPECT_EQ(stone("", 5001), "DefaultKuai");
  EXPECT_EQ(stone(first + "5002\tLilyPad\tPebble4017\n", 5001), "DefaultKuai");
  EXPECT_EQ(stone(first + "5002\tLilyPad\tPebble4017\n", 5002), "LilyPad");
  // Stone 5001 is chosen, yet the row that names Pebble4001, the one pebble in the fixture's
  // table, wins. Naming Pebble4017 did not have that effect above.
  EXPECT_EQ(stone(first + "5002\tLilyPad\tPebble4001\n", 5001), "LilyPad");
}

TEST_F(SongTest, OneTestGroupHopsOverLilyPads) {
  JoinGroup(TestGroups::WaterGarden);
  BeginAnew();
  std::vector<std::string> names;
  for (const NotePoint& note :
       Load({Note(1), Note(2, 256, StoneKind::Wide), Note(3, 256, StoneKind::Hazard)})
           .mRoadGame->listObstasclePos)
    names.push_back(note.mObject->object().Name());
  EXPECT_EQ(names, (std::vector<std::string>{"LilyPad", "LilyPadWide", "LilyPadSmall"}));
}

TEST_F(SongTest, ANoteMayChimeAndBeSoft) {
  std::vector<ChartNote> notes{Note(1), Note(2), Note(3)};
  notes[1].SoundEffects = 1;
  notes[1].Volume = 0.5f;
  Load(notes);
  Start();
  // These lists are static and outlive a test, and the fixture does not clear the loudness.
  // Clearing after Start leaves just the sounds of the run.
  MusicEar::sounds.clear();
  MusicEar::loudness.clear();
  Play(2.5);
  EXPECT_EQ(MusicEar::sounds, (std::vector<std::string>{"Sound_Hit", "hitZs"}));
  EXPECT_EQ(MusicEar::loudness, (std::vector{1.0f, 0.5f}));
}

// With its note, but not before it is found, however far ahead the music is.
TEST_F(SongTest, AStarIsHeardAtEveryDelay) {
  for (const int delay : {-600, -150, 0, 150, 600}) {
    SCOPED_TRACE(delay);
    gameState().MusicDelayTime = delay;
    std::vector<ChartNote> notes{Note(1), Note(2), Note(4)};
    notes[1].NodeType = NodeType::Star;
    GameScene& song = Load(notes);
    Start();
    MusicEar::sounds.clear();
    MusicEar::heardAt.clear();
    while (song.mPassedTime < 3) PlayFrame();
    const auto star = std::ranges::find(MusicEar::sounds, GameConst::Sound_HitStar);
    ASSERT_NE(star, MusicEar::sounds.end());
    // Sounds and times share an index, as both were cleared together while a song exists. At 600
    // ms the star is due at 2.6 s, but at -600 ms still at 2 s, when it is landed on.
    EXPECT_NEAR(MusicEar::heardAt[star - MusicEar::sounds.begin()], 2 + std::max(delay, 0) / 1000.0,
                0.02);
    song.object().Destroy();
  }
}

TEST_F(SongTest, ALandingIsHeardWithItsNoteAlsoAcrossAPause) {
  for (const int delay : {0, 150, -150, 600, -600}) {
    SCOPED_TRACE(delay);
    gameState().MusicDelayTime = delay;
    GameScene& song = Load({Note(1.003f), Note(1.511f), Note(1.636f), Note(1.747f), Note(3.5f)});
    Start();
    MusicEar::heardAt.clear();
    while (song.mPassedTime < 1.2) PlayFrame();
    song.PauseGame();
    const std::size_t heard = MusicEar::heardAt.size();
    Frames(120);
    EXPECT_EQ(MusicEar::heardAt.size(), heard);
    song.CloseCountDown();
    while (song.mPassedTime < 2.8) PlayFrame();
    // The note at 3.5 s stays out of the count even at -600 ms: it is due at 2.9 s and the loop
    // stops at 2.8 s. At that delay all four sounds are due before the pause, at 600 ms all after
    // it. The 0.001 s is far less than a frame, so a sound must be placed within its frame.
    ASSERT_EQ(MusicEar::heardAt.size(), 4u);
    for (const auto& [number, note] : {std::pair{0, 1.003}, {1, 1.511}, {2, 1.636}, {3, 1.747}})
      EXPECT_NEAR(MusicEar::heardAt[number], note + delay / 1000.0, 0.001);
    song.object().Destroy();
  }
}

}  // namespace
}  // namespace skip
