#include "ui/developer/GameMgr.h"

#include <algorithm>

#include "engine/core/Random.h"
#include "hub/GameFlow.h"
#include "shell/FixedKeys.h"
#include "shell/debug/Commands.h"
#include "ui/menu/MainUIWnd.h"
#include "ui/widgets/UIMainMenu.h"
#include "ui/widgets/UIResourceBar.h"
#include "ui/windows/UIRoot.h"
#include "ui/windows/WindowManager.h"

namespace skip {

static const Registered<GameMgr> registered{
    "GameMgr",
    {Field("DownSpeed", &GameMgr::DownSpeed), Field("stone", &GameMgr::stone),
     Field("airBlock", &GameMgr::airBlock), Field("ball", &GameMgr::ball),
     Field("camera", &GameMgr::camera), Field("groundRoot", &GameMgr::groundRoot),
     Field("airRoot", &GameMgr::airRoot)}};

namespace {

constexpr float kSpeed = 12;       // of the road, in a second
constexpr float kGravity = 60;     // of the pebble
constexpr float kAhead = 2;        // seconds in which an air block is there before its time
constexpr float kSideways = 2.3f;  // how far from the middle a stone may lie
constexpr float kFollows = 3;      // a share of the way a second
constexpr std::size_t kStones = 6;

// There, and back home.
void Change() {
  if (GameMgr::Find()) return GameFlow::LoadScene(SceneNames::Launcher);
  if (MainUIWnd::Exist()) {
    UIRoot::Instance()->MainMenu().Fade();
    UIRoot::Instance()->ResourceBar().Fade();
  }
  WindowManager::CloseAll();
  GameFlow::LoadScene("Demo");
}
const RegisteredCommand demo{77, "demo", Change, RegisteredCommand::Panel::Closes};

}  // namespace

void GameMgr::OnStarted() {
  cameraOffset = camera->Position().z - ball->Position().z;
  next = BuiltInSong::data().blocks.begin();
  for (const Block& block : BuiltInSong::data().blocks) {
    if (stones.size() == kStones) break;
    if (block.index == Block::Air) continue;
    const Vec3 place = PlaceOf(block, engine().random.Between(-kSideways, kSideways));
    stone->Instantiate(groundRoot.Get()).SetLocalPosition(place);
    stones[block.Pos] = place;
  }
}

Vec3 GameMgr::PlaceOf(const Block& block, float x) const {
  return {x, DownSpeed * block.zTime, kSpeed * block.zTime};
}

void GameMgr::OnFrame() {
  mPassedTime += engine().clock.FrameTime();
  for (; next != BuiltInSong::data().blocks.end() && next->zTime <= mPassedTime + kAhead; ++next)
    if (next->index == Block::Air) LayAirBlock(*next);
}

void GameMgr::LayAirBlock(const Block& block) {
  const auto to = stones.upper_bound(block.Pos);
  if (to == stones.begin() || to == stones.end()) return;  // nobody would hop there
  const Vec3 from = std::prev(to)->second;
  const float whole = (to->second.z - from.z) / kSpeed, flown = block.zTime - from.z / kSpeed;
  const float gravity = kGravity / (0.5f + whole * whole);
  Vec3 place = PlaceOf(block, Lerp(from.x, to->second.x, flown / whole));
  place.y += gravity * flown * (whole - flown) / 2;
  airBlock->Instantiate(airRoot.Get()).SetLocalPosition(place);
}

void GameMgr::OnLateStep() {
  Vec3 place = camera->Position();
  const float share = std::min(engine().clock.FrameTime() * kFollows, 1.0f);
  place.z = Lerp(place.z, ball->Position().z + cameraOffset, share);
  camera->SetPosition(place);
}

}  // namespace skip
