/*
 * Turns states into animations, splashes and paws held on the drum, all read from one table.
 * SetState does the bookkeeping at once: it reports changed holds, picks the animation and
 * restarts the state's clock. OnFrame does the rest: it starts the animation, sets off the sprays
 * when their delay is over, and moves on to the row's next state when an ending animation is done.
 */
#include "effects/riders/AnimationStateController.h"

#include "effects/riders/PlayerEffect.h"
#include "engine/core/Engine.h"
#include "engine/core/Random.h"
#include "engine/core/Registered.h"
#include "gameplay/song/GameScene.h"

namespace skip {

static const Registered<AnimationStateController> registered{"AnimationStateController"};

namespace {

using enum CharacterState;

struct Row {
  const char* animation;
  int strokes = 1;                    // several have their number behind the name
  bool left = false, right = false;   // paws that rest on the drum
  CharacterState next = Run;          // when the animation is over,
  bool ends = false;                  // if it ever is
  std::array<int, 2> sprays{-1, -1};  // of the first stroke; each other has the next one
  float sprayAfter = 0;               // seconds
};
constexpr float kLight = 0.015f, kFirm = 0.044f, kTears = 0.1f;

// Rows stand in the order of CharacterState, because RowOf uses the state's number as index: Miss
// is 10 and finds "miss". A state added in the middle of the enum needs its row at the same place.
const std::array<Row, 14> kRows{{
    {"run"},
    {"left", 3, false, false, Run, true, {0, -1}, kLight},
    {"mid", 3, false, false, Run, true},
    {"right", 3, false, false, Run, true, {3, -1}, kLight},
    {"both", 1, false, false, Run, true, {6, 8}, kFirm},
    {"holdLeft", 1, true, false},
    {"holdRight", 1, false, true},
    {"holdBoth", 1, true, true},
    {"leftWhileRight", 1, false, true, RightContinuous, true, {7, -1}, kFirm},
    {"rightWhileLeft", 1, true, false, LeftContinuous, true, {9, -1}, kFirm},
    {"miss", 1, false, false, OverIdle, true, {-1, -1}, kTears},
    {"over"},
    {"bomb", 1, false, false, Run, true},
    {"revive", 1, false, false, Run, true},
}};
const Row& RowOf(CharacterState state) { return kRows[static_cast<std::size_t>(state)]; }

constexpr float kIntoStroke = 0.03f, kIntoRest = 0.15f;  // seconds

}  // namespace

void AnimationStateController::OnCreated() {
  animator = object().Get<Animator>();
  effects = object().Root().GetBelow<PlayerEffect>(true);
}

bool AnimationStateController::Holds(Side side) const {
  const Row& row = RowOf(current);
  return (side == Side::Right || row.left) && (side == Side::Left || row.right);
}

void AnimationStateController::SetInitAnimationState() {
  SetState(CharacterState::Run);
  // SetState has just chosen "run", so this must come after it. The state is still Run; the next
  // SetState replaces the name.
  animation = "wait";
}

void AnimationStateController::SetState(CharacterState state) {
  const Row &before = RowOf(current), &row = RowOf(state);
  // Only changes are reported. From LeftContinuous to RightHitWhenLeftContinuous the left paw
  // stays down, so its effect goes on unbroken.
  if (before.left != row.left) effects->Hold(Side::Left, row.left);
  if (before.right != row.right) effects->Hold(Side::Right, row.right);
  if (state != Miss && state != OverIdle) effects->ShowMissEffect(false);

  animation = row.animation;
  if (row.strokes > 1) {  // never the same twice
    // The step is at least 1 and less than the number of strokes, so it can't come back to the
    // same one: from 2 of three strokes, a step of 1 gives 0 and a step of 2 gives 1.
    stroke = (stroke + engine().random.Between(1, row.strokes - 1)) % row.strokes;
    animation += std::to_string(stroke);
  }
  current = state;
  seconds = 0;
  begun = sprayed = false;
}

void AnimationStateController::OnFrame() {
  // Returning here also stops `seconds`, so a spray that is still due waits as well.
  if (GameScene::Rests()) return PauseAnimation();
  ResumeAnimation();
  const Row& row = RowOf(current);
  if (!std::exchange(begun, true) && animator)
    animator->CrossFade(animation, row.ends ? kIntoStroke : kIntoRest);
  // Tested before the clock moves on, so a delay of 0 fires in the state's first frame. The third
  // right stroke shows spray 3 + 2 = 5; "both" has one stroke and shows 6 and 8 as they stand.
  if (!sprayed && seconds >= row.sprayAfter) {
    sprayed = true;
    if (current == Miss) effects->ShowMissEffect(true);
    for (int spray : row.sprays)
      if (spray >= 0) effects->ShowBladeEffect(row.strokes > 1 ? spray + stroke : spray);
  }
  seconds += engine().clock.FrameTime();
  // IsIn keeps the end of the animation before from counting as the end of this one. Without an
  // animator a state lasts until another is asked for.
  const bool over = animator && animator->IsIn(animation) && animator->NormalizedTime() >= 1;
  if (row.ends && over) SetState(row.next);
}

}  // namespace skip
