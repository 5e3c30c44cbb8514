// Laying the stones of the road, and taking them up again.

#include <cmath>
#include <utility>

#include "data/state/GameState.h"
#include "data/tables/SongData.h"
#include "engine/core/Pool.h"
#include "engine/core/Prototype.h"
#include "engine/core/Schedule.h"
#include "engine/core/World.h"
#include "engine/render/Animator.h"
#include "gameplay/SongEffects.h"
#include "gameplay/ball/BallCtrl.h"
#include "gameplay/road/BlockTrigger.h"
#include "gameplay/road/RunGameController.h"
#include "gameplay/song/GameScene.h"
#include "gameplay/song/RunTuning.h"
#include "shell/debug/DebugSettings.h"
#include "shell/util/VectorUtil.h"

namespace skip {

namespace {

constexpr int kAhead = 10;  // stones that lie before the pebble
constexpr int kBehind = 5;  // and after it

constexpr float kLaneReach = RoadSize::kReach;
constexpr float kLaneCount = 512;

// Where the head of a long stone ends and its tail begins, from their middles.
constexpr float kHeadHalf = RoadSize::kLongEnd;
constexpr float kPieceLength = 3.2f;  // of a body piece that is not stretched

constexpr float kScrewRadius = 3.8f;

constexpr float kMarkerHeight = 1.5f, kMarkerHeightOverStar = 4;

constexpr Vec3 kOutOfSight{1, 10000, 1};
constexpr float kBurdenStays = 5;  // seconds

float LaneToX(int line) { return kLaneReach * (2 * static_cast<float>(line) / kLaneCount - 1); }
float DepthAt(float time) { return RunTuning::Instance().PlayBoltTime * time; }

float Rise() { return RunTuning::Instance().MinBoltTime() / RunTuning::Instance().PlayBoltTime; }

// Where it lies on a road that sinks; the song lifts all of it to the pebble.
Vec3 Sunk(const Vec3& at) { return at + Vec3(0, Rise() * at.z, 0); }
// What is long lies along such a road, not level.
Vec3 Slope() { return {-glm::degrees(std::atan(Rise())), 0, 0}; }

}  // namespace

float RunGameController::EndPos() const { return DepthAt(EndPointTime()); }

void RunGameController::SpawnAhead() {
  const int count = static_cast<int>(listObstasclePos.size());
  while (spawnIndex < count) {
    NotePoint& note = listObstasclePos[spawnIndex];
    // A long stone is laid whole.
    if (!note.head && spawnIndex >= jumpIndex + kAhead) break;
    SpawnStone(note);
    if (note.Traits().hop != StoneHop::Around) Answer(note, spawnIndex, note.beginTime, false);
    ++spawnIndex;
  }
}

// The beat is counted from one of the first stones on: of a road that was heard in the music,
// the player's own or one of tools/chart, from the very first.
void RunGameController::StartBeatLines(float second) {
  const SongData& song = *gameState().playSong;
  const bool first = song.IsHeard() || std::abs(second - song.FirstBPM) < 0.01f;
  if (!first || std::exchange(startLineCreated, true)) return;
  if (auto* lines = engine().world->FindComponent<BeatLines>()) lines->CreatStartLine(second);
}

// Developers see how the song fares with more to draw.
void RunGameController::SpawnBurden() {
  for (int i = 0; i < DebugSettings::Instance().NeedLag; ++i) {
    Object& burden = plainStone->Instantiate(ObstascleRoot.Get());
    burden.SetPosition(kOutOfSight);
    burden.DestroyIn(kBurdenStays);
  }
}

const Template& RunGameController::StoneOf(StoneForm form) const {
  switch (form) {
    case StoneForm::HalfKuai:
      return HalfKuai;
    case StoneForm::SmallLongKuai:
      return SmallLongKuai;
    case StoneForm::LongKuai:
      return LongKuai;
    case StoneForm::DefaultKuai7:
      return DefaultKuai7;
    case StoneForm::Head:
      return LongHead;
    case StoneForm::Body:
      return LongBody;
    case StoneForm::Tail:
      return LongTail;
    case StoneForm::MoveWall:
      return MoveWall;
    case StoneForm::DefaultKuai:
      break;
  }
  return plainStone;
}

void RunGameController::SpawnStone(NotePoint& note) {
  StartBeatLines(note.beginTime);
  SpawnBurden();

  const Vec3 at{LaneToX(note.line), 0, DepthAt(note.beginTime)};
  const StoneTraits& traits = note.Traits();
  switch (traits.hop) {
    case StoneHop::Around:
      note.position = VectorUtil::GetVectorZ(at);
      note.screwTiles.clear();
      Every(
          0, 0.08f, [this, &note] { SpawnScrewTile(note); }, note.ScrewLength());
      break;
    case StoneHop::Led: {
      const float lean = at.x == 0 ? 0 : std::copysign(45.0f, at.x);
      Place(note, at, {0, 0, lean});
      break;
    }
    case StoneHop::Hold:
      Place(note, at, Slope());
      break;
    case StoneHop::Glide:
      break;  // comes with the tail, which says how long it gets
    case StoneHop::LetGo:
      SpawnLongPieces(note);
      break;
    case StoneHop::Arrive: {
      BlockTrigger& wall = Place(note, VectorUtil::GetVectorZ(at), {});
      if (ChosenMode() == SongMode::Hard && spawnIndex > 0)
        SpawnLargeGem(listObstasclePos[spawnIndex - 1], wall);
      break;
    }
    default: {
      const Vec3 tilt{-RunTuning::Instance().Tilt(), 0, 0};
      BlockTrigger& stone = Place(note, at, tilt);
      if (traits.Has(StoneTraits::TakesLives)) SpawnSideStones(note, stone);
    }
  }
}

BlockTrigger& RunGameController::Place(NotePoint& note, const Vec3& at, const Vec3& turn) {
  Object* object = engine().pool->Spawn(StoneOf(note.Traits().form), ObstascleRoot.Get(), Sunk(at),
                                        FromEuler(turn));
  if (!object) throw std::runtime_error("a stone of the road has no template");
  BlockTrigger& stone = *object->Get<BlockTrigger>();
  stone.Init(note);
  note.position = at;
  note.mObject = &stone;
  SpawnMarkers(note, stone);
  return stone;
}

void RunGameController::SpawnSideStones(NotePoint& note, BlockTrigger& stone) {
  for (int i = 0; i < note.sides.count; ++i) {
    const bool both = note.sides.side == SideStones::Both;
    const int side = both ? 2 * i - 1 : note.sides.side == SideStones::Right ? i + 1 : -i - 1;
    Vec3 at = note.position;
    at.x += static_cast<float>(side) * kLaneReach;
    Object* decoy = engine().pool->Spawn(DefaultKuai7, ObstascleRoot.Get(), Sunk(at),
                                         FromEuler({-RunTuning::Instance().Tilt(), 0, 0}));
    stone.XJList.push_back(decoy->Get<BlockTrigger>());
    stone.XJList.back()->Init(note);
  }
}

void RunGameController::SpawnLongPieces(NotePoint& tail) {
  const NotePoint& head = *tail.head;
  const float begin = DepthAt(head.beginTime) + kHeadHalf,
              end = DepthAt(tail.beginTime) - kHeadHalf;
  const int pieces = static_cast<int>(head.LongList.size()) - 1;
  for (int i = 0; i < pieces; ++i) {
    NotePoint& note = *head.LongList[i];
    const float length = (end - begin) / static_cast<float>(pieces);
    const float middle = begin + length * (static_cast<float>(i) + 0.5f);
    Object& piece = Place(note, {head.position.x, 0, middle}, Slope()).object();
    piece.Child(0).SetLocalScale({1, 1, length / kPieceLength});
    if (piece.ChildCount() > 1) piece.Child(1).SetActive(note.Event > 0);
  }
  Place(tail, {head.position.x, 0, DepthAt(tail.beginTime)}, Slope());
}

void RunGameController::SpawnScrewTile(NotePoint& note) {
  // Once round the line that the pebble's anchor takes.
  const int index = static_cast<int>(note.screwTiles.size()), last = note.ScrewLength() - 1;
  if (index > last) return;
  const float part = static_cast<float>(index) / static_cast<float>(last);
  const float second = note.beginTime + part * (note.endTime - note.beginTime);
  const Vec3 at{0, 0, DepthAt(second)};
  Object* object = engine().pool->Spawn(plainStone, ObstascleRoot.Get(), Sunk(at));
  object->RotateAround(object->Position() + Vec3(0, kScrewRadius, 0), {0, 0, 1}, part * 360);
  note.screwTiles.push_back(object->Get<BlockTrigger>());
  note.screwTiles.back()->Init(note);
  Answer(note, index, second, false);
}

void RunGameController::SpawnMarkers(const NotePoint& note, BlockTrigger& stone) {
  const auto put = [&stone](const Template& original, float height, float scale) {
    Object* marker = engine().pool->Spawn(original, &stone.object(), {0, height, 0});
    if (marker) marker->SetLocalScale(scale);
    return marker;
  };
  const StoneTraits& traits = note.Traits();
  const bool showsStar = note.mType == NodeType::Star && !traits.IsLong() &&
                         traits.hop != StoneHop::Led && traits.hop != StoneHop::Arrive;
  if (showsStar) stone.star = put(StarPoint, 0, 2);
  if (note.noteId == hightPoint) stone.highPoint = put(HightPoint, 0, 1.5f);

  // The first song shows the first stones with an arrow.
  if (showsWay && traits.Has(StoneTraits::ShowsWay)) {
    stone.arrow = put(JianTou, showsStar ? kMarkerHeightOverStar : kMarkerHeight, 1);
    // All arrows move together.
    Animator* animator = stone.arrow ? stone.arrow->GetBelow<Animator>() : nullptr;
    if (animator && arrowAnimator) animator->Play("point", arrowAnimator->NormalizedTime());
    arrowAnimator = animator;
  }
}

// On the harder road a ride is no rest: a gem worth several lies on its far side.
void RunGameController::SpawnLargeGem(const NotePoint& ride, BlockTrigger& wall) {
  constexpr float kAside = 3.2f, kHeight = 1.1f, kBeforeWall = 0.35f;  // of the way
  const float way = wall.block->position.z - ride.position.z;
  wall.find =
      engine().pool->Spawn(LargeGem, &wall.object(),
                           {ride.position.x > 0 ? -kAside : kAside, kHeight, -kBeforeWall * way});
  if (wall.find) wall.find->SetLocalScale(2.3f);
}

void RunGameController::RecycleBehind() {
  for (; recycleIndex < jumpIndex - kBehind; ++recycleIndex)
    if (BlockTrigger* stone = listObstasclePos[recycleIndex].mObject.Get()) stone->RecycleObj();
}

void RunGameController::TakeUp() {
  CancelCalls();  // also the stones of a screw run that are still to come
  for (NotePoint& note : listObstasclePos) {
    if (note.mObject) note.mObject->RecycleObj();
    for (const Ref<BlockTrigger>& tile : note.screwTiles)
      if (tile && tile->block == &note) tile->RecycleObj();
  }
  GameScene::Instance()->sounds.Clear();
  engine().pool->Recycle(holdTrail.Get());
  screwStep = 0;
}

void RunGameController::ClearData() {
  TakeUp();
  listObstasclePos.clear();
  spawnIndex = recycleIndex = 0;
}

}  // namespace skip
