/*
 * Sends rewards flying to a counter, one at a time, and reports when the last has landed. Both
 * public burst calls run the coroutine Burst, which gets each flyer from Launch; ThrowCoin uses
 * Launch directly. Each landing triggers one shared flash through the mover's destroyEvent.
 * ClearAllTrackMover raises a counter that running bursts compare with their own copy, and so
 * stops them.
 */
#include "ui/flights/TrackMoverManager.h"

#include "engine/core/Pool.h"
#include "shell/GameConst.h"
#include "ui/flights/TrackMover.h"
#include "ui/widgets/UIResourceBar.h"
#include "ui/windows/UIRoot.h"

namespace skip {

static const Registered<TrackMoverManager> registered{"TrackMoverManager"};

namespace {

constexpr int kSilent = 9;
// Types 1, 2 and 9 launch nothing, and 9 also goes without the sound.
constexpr bool Flies(int type) { return type != 1 && type != 2 && type != kSilent; }
constexpr float kPause = 0.15f;                // between two gems
constexpr float kLowest = 30, kHighest = 160;  // headings they leave with, degrees

// Of the bar that the player sees; several windows have one.
Ref<Object> GemCounter() {
  for (const UIResourceBar* bar : engine().world->FindComponents<UIResourceBar>())
    if (bar->object().Layer() != RenderLayer::Hidden) return &bar->GetDiamondTF();
  return {};
}

}  // namespace

void TrackMoverManager::CreateDiamondOrReviveCoinTrackMover(int type, int num, const Vec3& pos,
                                                            std::function<void()> overEvent) {
  // An empty kind keeps the burst's timing without any flyers: a num of 3 still waits 0.45 seconds
  // before overEvent.
  Run(Burst(Flies(type) ? "flights/Gem" : "", num, pos, {}, std::move(overEvent)));
  if (type != kSilent) GameFlow::PlaySound(GameConst::Sound_Diamond);
}

void TrackMoverManager::FlyTo(const Ref<Object>& counter, std::string_view kind, int num,
                              const Vec3& pos, std::function<void()> overEvent) {
  Run(Burst(std::string(kind), num, pos, counter, std::move(overEvent)));
  GameFlow::PlaySound(GameConst::Sound_Diamond);
}

// Strings, position and target are taken by value, because the coroutine goes on after its caller
// has returned and references could dangle.
Sequence TrackMoverManager::Burst(std::string kind, int num, Vec3 pos, Ref<Object> to,
                                  std::function<void()> overEvent) {
  const int round = clears;
  Ref<TrackMover> last;
  for (; num > 0 && round == clears; --num) {
    // The gem counter is looked up anew for each gem, so later ones follow if another window's bar
    // has come into view meanwhile.
    if (!kind.empty()) last = Launch(kind, pos, to ? to : GemCounter());
    co_await Seconds{kPause};
  }
  // Waits for the last one launched only. Nothing launched, or a mover that is gone, counts as
  // landed, so overEvent still follows.
  co_await Until{[&last] { return !last || !last->IsMoving(); }};
  if (overEvent) overEvent();
}

void TrackMoverManager::ThrowCoin(const Vec3& from, const Ref<Object>& to) {
  Launch("flights/Coin", from, to);
}

Ref<TrackMover> TrackMoverManager::Launch(const std::string& kind, const Vec3& from,
                                          const Ref<Object>& to) {
  Object* flying = engine().pool->Spawn(engine().templates->Load(kind),
                                        &UIRoot::Instance()->RootLayer(ECanvasLayer::Guide));
  if (!flying) return {};
  flying->SetPosition(from);
  const Ref<TrackMover> mover = flying->Get<TrackMover>();
  // Movers that have ended are dropped here, since nothing else removes them one by one and the
  // list would keep growing.
  std::erase_if(mFlying, [](const Ref<TrackMover>& other) { return !other || !other->IsMoving(); });
  mFlying.push_back(mover);
  // Must be set before StartMove, which ends the flight on the spot if the target is empty.
  mover->destroyEvent = [this, to] { Flash(to); };
  mover->StartMove(to, engine().random.Between(kLowest, kHighest));
  return mover;
}

// All landings share one.
void TrackMoverManager::Flash(const Ref<Object>& target) {
  if (!target) return;
  if (!mArrivalEffect)
    mArrivalEffect =
        &UIWidget::Copy("flights/Flash", &UIRoot::Instance()->RootLayer(ECanvasLayer::Guide));
  mArrivalEffect->SetPosition(TrackMover::GoalOf(*target));
  // Switched off and on again so that the effect starts afresh, even if the previous landing's
  // flash is still showing.
  mArrivalEffect->SetActive(false);
  mArrivalEffect->SetActive(true);
}

void TrackMoverManager::ClearAllTrackMover() {
  // Bursts notice the new count after their current pause and launch no more. The movers are
  // destroyed without EndMove, so no flash is shown for them.
  ++clears;
  for (const Ref<TrackMover>& mover : std::exchange(mFlying, {}))
    if (mover && mover->IsMoving()) mover->object().Destroy();
}

}  // namespace skip
