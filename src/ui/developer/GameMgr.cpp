/*
 * Runs a demo road from the built-in song, with the time passed since the start as its one clock.
 * A block's second in the song gives its place along the road, so pace times time says where the
 * pebble is. Two iterators walk the same chart: nextGround keeps a few stones laid ahead, nextAir
 * hangs blocks on the arcs between them. Each frame lays air blocks, steers, and then hops, which
 * also drops passed stones and lays new ones; the camera follows in the late step.
 */
#include "ui/developer/GameMgr.h"

#include <algorithm>

#include "engine/core/Input.h"
#include "engine/core/Random.h"
#include "gameplay/ball/DragSteering.h"
#include "gameplay/ball/RotateController.h"
#include "gameplay/song/RunTuning.h"
#include "hub/GameFlow.h"
#include "shell/FixedKeys.h"
#include "shell/debug/Commands.h"
#include "shell/util/TransformUtil.h"
#include "ui/menu/MainUIWnd.h"
#include "ui/widgets/UIMainMenu.h"
#include "ui/widgets/UIResourceBar.h"
#include "ui/windows/UIRoot.h"
#include "ui/windows/WindowManager.h"

namespace skip {

static const Registered<GameMgr> registered{
    "GameMgr",
    {Field("DownSpeed", &GameMgr::DownSpeed), Field("stone", &GameMgr::stone),
     Field("airBlock", &GameMgr::airBlock), Field("ring", &GameMgr::ring),
     Field("ball", &GameMgr::ball), Field("camera", &GameMgr::camera),
     Field("groundRoot", &GameMgr::groundRoot), Field("airRoot", &GameMgr::airRoot),
     Field("playerRotater", &GameMgr::playerRotater)}};

namespace {

constexpr float kGravity = 60;     // of the pebble
constexpr float kAhead = 2;        // seconds in which an air block is there before its time
constexpr float kSideways = 2.3f;  // how far from the middle a stone may lie
constexpr float kFollows = 3;      // a share of the way a second
constexpr std::size_t kStones = 6;
constexpr float kBehind = 1;  // seconds until what has been passed goes

constexpr float kRingEnds = 9.52f;  // second of the song
constexpr int kSegments = 7;
constexpr float kSegmentTurn = 60;
constexpr float kRingHeight = 5;  // of its middle

// The cap at 1 keeps a long frame from overshooting: 0.02 seconds give 0.06 of the way, anything
// over a third of a second the whole of it.
float ShareOfWay() { return std::min(engine().clock.FrameTime() * kFollows, 1.0f); }

// There, and back home.
void Change() {
  // The same word leads out again: a GameMgr that can be found means the demo is already running.
  if (GameMgr::Find()) return GameFlow::LoadScene(SceneNames::Launcher);
  if (MainUIWnd::Exist()) {
    UIRoot::Instance()->MainMenu().Fade();
    UIRoot::Instance()->ResourceBar().Fade();
  }
  WindowManager::CloseAll();
  GameFlow::LoadScene("Demo");
}
const RegisteredCommand demo{77, "demo", Change, RegisteredCommand::Panel::Closes};

const RegisteredCommand pace{140, "trackpace",
                             [](float speed) { RunTuning::Instance().ballspeed = speed; }};

}  // namespace

void GameMgr::OnStarted() {
  // The pace is copied once, so a "trackpace" typed during the run does not move this road. The
  // lower bound of 1 also keeps OnArc from dividing by zero.
  ballspeed = std::clamp(RunTuning::Instance().ballspeed.Get(), 1.0f, 100.0f);
  cameraOffset = camera->Position().z - ball->Position().z;
  nextGround = nextAir = BuiltInSong::data().blocks.begin();
  LayGround();
}

Vec3 GameMgr::PlaceOf(const Block& block, float x) const {
  return {x, DownSpeed * block.zTime, ballspeed * block.zTime};
}

// A straight line between two stones plus a parabola that is zero at both. A hop of one second has
// gravity 60 / 1.5 = 40 and rises 40 * 0.5 * 0.5 / 2 = 5 above the line at its middle; one of half
// a second rises 2.5. The two places must differ in z, since the length of the hop is a divisor.
Vec3 GameMgr::OnArc(const Vec3& from, const Vec3& to, float time) const {
  const float whole = (to.z - from.z) / ballspeed, flown = time - from.z / ballspeed;
  const float gravity = kGravity / (0.5f + whole * whole);
  Vec3 place = Lerp(from, to, flown / whole);
  place.y += gravity * flown * (whole - flown) / 2;
  return place;
}

void GameMgr::LayGround() {
  const auto& blocks = BuiltInSong::data().blocks;
  for (; tiles.size() < kStones && nextGround != blocks.end(); ++nextGround) {
    // Air blocks are left to nextAir, and a ring is laid in passing; neither counts towards the
    // six stones.
    if (nextGround->index == Block::Air) continue;
    if (nextGround->index == Block::Ring) {
      LayRing(*nextGround);
      continue;
    }
    const Vec3 place = PlaceOf(*nextGround, engine().random.Between(-kSideways, kSideways));
    stone->Instantiate(groundRoot.Get()).SetLocalPosition(place);
    tiles[nextGround->Pos] = place;
  }
}

void GameMgr::LayRing(const Block& block) {
  if (!ring) return;
  const Vec3 begin = PlaceOf(block, 0), end = PlaceOf({kRingEnds}, 0);
  for (int i = 0; i < kSegments; ++i) {
    Object& segment = ring->Instantiate(groundRoot.Get());
    const Quat turn = FromEuler({0, 0, kSegmentTurn * static_cast<float>(i)});
    const Vec3 middle =
        Lerp(begin, end, static_cast<float>(i) / (kSegments - 1)) + Vec3(0, kRingHeight, 0);
    // Each segment hangs one radius from a middle raised by that radius. The first therefore lies
    // at road height, the fourth, turned by 180 degrees, 10 above it, and the seventh is back at
    // the bottom where the ring ends.
    segment.SetLocalPosition(middle + turn * Vec3(0, -kRingHeight, 0));
    segment.SetLocalRotation(turn);
  }
}

void GameMgr::LayAirBlock(const Block& block) {
  // The first stone after the block ends its arc and the one before begins it: between stones 4
  // and 8, block 6 hangs on the arc from 4 to 8.
  const auto to = tiles.upper_bound(block.Pos);
  if (to == tiles.begin() || to == tiles.end()) return;  // nobody would hop there
  airBlock->Instantiate(airRoot.Get())
      .SetLocalPosition(OnArc(std::prev(to)->second, to->second, block.zTime));
}

void GameMgr::OnFrame() {
  mPassedTime += engine().clock.FrameTime();
  const auto& blocks = BuiltInSong::data().blocks;
  for (; nextAir != blocks.end() && nextAir->zTime <= mPassedTime + kAhead; ++nextAir)
    if (nextAir->index == Block::Air) LayAirBlock(*nextAir);
  // Steering comes before Hop, which adds the sideways offset to the pebble's place.
  Steer();
  Hop();
}

void GameMgr::Hop() {
  // A loop, because a long frame may pass several stones. One stone stays in any case, as the
  // start of the arc or as the place to rest after the last hop.
  while (tiles.size() > 1 && std::next(tiles.begin())->second.z <= ballspeed * mPassedTime) {
    tiles.erase(tiles.begin());
    LayGround();
  }
  const Vec3 from = tiles.begin()->second;
  const auto to = std::next(tiles.begin());
  const bool isFirst = ballspeed * mPassedTime < from.z;
  Vec3 place = isFirst             ? OnArc(Vec3(0), from, mPassedTime)
               : to != tiles.end() ? OnArc(from, to->second, mPassedTime)
                                   : from;
  if (playerRotater) place.x += playerRotater->object().LocalPosition().x;
  ball->SetLocalPosition(place);
  // Children were added in the order of the road, so the search may stop at the first that is not
  // yet far enough behind. At a pace of 20 that is 20 units.
  for (const Ref<Object>& root : {groundRoot, airRoot})
    while (root->ChildCount() > 0 &&
           root->Child(0).LocalPosition().z < place.z - kBehind * ballspeed)
      root->Child(0).Destroy();
}

void GameMgr::Steer() {
  const Input& input = *engine().input;
  if (!playerRotater || input.PrimaryDown()) return;
  if (input.PrimaryHeld())
    return playerRotater->Move(input.PrimaryDelta().x / DragSteering::RoadWidth());
  playerRotater->Stop();
  Object& aside = playerRotater->object();
  // Without a finger the pebble glides back to the middle by a share of what is left.
  aside.SetLocalPosition(aside.LocalPosition() * (1 - ShareOfWay()));
}

void GameMgr::OnLateStep() {
  const float goal = ball->Position().z + cameraOffset;
  TransformUtil::SetPosZ(*camera, Lerp(camera->Position().z, goal, ShareOfWay()));
}

}  // namespace skip
