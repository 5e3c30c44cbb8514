/*
 * Shows each judgement as a mark from the pool and keeps those that stand in a queue, oldest
 * first. AddNewJudgment drops the marks that have gone, then either pulses the newest or spawns
 * another and sends all to their heights. A mark told to leave is taken out of the queue at once,
 * so it frees its place while its animation still plays.
 */
#include "ui/ingame/JudgeResultQueue.h"

#include <utility>

#include "engine/core/Engine.h"
#include "engine/core/Pool.h"
#include "engine/core/Registered.h"
#include "engine/core/Tween.h"
#include "engine/render/Animator.h"
#include "engine/ui/Groups.h"
#include "engine/ui/UiTweens.h"

namespace skip {

static const Registered<JudgeResultQueue> registered{
    "JudgeResultQueue",
    {Field("judgmentTemplate", &JudgeResultQueue::judgmentTemplate),
     Field("positions", &JudgeResultQueue::positions)}};

namespace {
constexpr float kFaint = 0.4f, kStepBack = 0.05f;  // older ones leave the word to the new one
constexpr float kRise = 0.2f;   // seconds to the next height; a fast passage stays readable
constexpr float kPast = 0.55f;  // size of those that are no longer the newest
constexpr float kGrown = 0.2f;  // share of its state after which a mark has its full size
constexpr float kPulse = 1.16f;

std::string_view StateOf(Judgement type) { return type == Judgement::PREFECT ? "perfect" : "good"; }

}  // namespace

void JudgeResultQueue::OnCreated() {
  // One more than there are heights, because the oldest is still leaving when its successor
  // appears: three heights need four marks.
  engine().pool->Prepare(judgmentTemplate, static_cast<int>(positions.size()) + 1);
}

void JudgeResultQueue::AddNewJudgment(Judgement type) {
  // Comes before any use of front or back, which must not meet a mark that has been destroyed or
  // switched off.
  std::erase_if(queue, [](const Ref<Object>& mark) { return !mark || !mark->ActiveSelf(); });
  // Only the newest is compared, so good, perfect, good gives three marks and no pulse.
  if (!queue.empty() && queue.back()->GetBelow<Animator>()->IsIn(StateOf(type)))
    return Pulse(*queue.back(), type);
  if (queue.size() == positions.size()) {
    queue.front()->GetBelow<Animator>()->CrossFade("leave", 0.1f);
    queue.erase(queue.begin());
  }
  // It starts 40 under the newest height and rises into place with the others below.
  Object* mark =
      engine().pool->Spawn(judgmentTemplate, &object(), Vec3(0, positions.back() - 40, 0));
  if (!mark) return;
  // A mark that is used again may still have the faint alpha of its last turn.
  mark->Get<AlphaGroup>()->alpha = 1;
  mark->GetBelow<Animator>()->Play(StateOf(type));
  queue.push_back(mark);

  // Counted back from the end, so the newest gets the last height: with three heights and two
  // marks the older one goes to positions[1] and the newer to positions[2].
  auto height = positions.end() - static_cast<std::ptrdiff_t>(queue.size());
  for (const Ref<Object>& standing : queue) {
    MoveYTo(*standing, *height++, kRise).In(Ease::OutCubic);
    if (standing == mark) continue;
    ScaleTo(*standing, kPast, kRise).In(Ease::OutCubic);
    FadeTo(*standing->Get<AlphaGroup>(), kFaint, kStepBack);
  }
}

void JudgeResultQueue::Pulse(Object& mark, Judgement type) {
  // Starts the state at a fifth of its length, so the mark does not grow from nothing again but
  // jumps to 1.16 and settles back to 1.
  mark.GetBelow<Animator>()->Play(StateOf(type), kGrown);
  mark.SetLocalScale(Vec3(kPulse));
  ScaleTo(mark, 1, kRise).In(Ease::OutCubic);
}

void JudgeResultQueue::Clear() {
  for (const Ref<Object>& mark : std::exchange(queue, {}))
    if (mark && mark->ActiveSelf()) mark->GetBelow<Animator>()->CrossFade("leave", 0.1f);
}

}  // namespace skip
