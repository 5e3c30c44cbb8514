/*
 * Plays a rider's animations at the moments its pebble reports: hits, jumps, death, revival and a
 * win. The kind of rider decides which moments it answers and how. Triggers go through Ask and
 * direct states through Play, and both set the animator's speed. Long jumps may become a glide,
 * which Glides allows only with some time of the song between two of them. Without a pebble above
 * it, a rider just stands or shows itself.
 */
#include "effects/riders/IPlayerAnim.h"

#include <algorithm>

#include "engine/core/Authored.h"
#include "engine/core/Object.h"
#include "engine/core/Registered.h"
#include "gameplay/ball/BallCtrl.h"
#include "gameplay/song/GameScene.h"
#include "shell/core/EventBus.h"

namespace skip {

template <>
inline constexpr EnumName<RiderKind> kEnumNames<RiderKind>[] = {{"Plain", RiderKind::Plain},
                                                                {"Shop", RiderKind::Shop},
                                                                {"Camera", RiderKind::Camera},
                                                                {"Woman", RiderKind::Woman}};

static const Registered<IPlayerAnim> registered{
    "IPlayerAnim",
    {Field("kind", &IPlayerAnim::kind), Field("animator", &IPlayerAnim::animator),
     Field("mouth", &IPlayerAnim::mouth)}};

namespace {
constexpr float kLongHop = 0.5f;                         // seconds: longer ones are glided over
constexpr double kBetweenGlides = 2;                     // seconds of the song
constexpr float kHopLength = 0.4f, kGlideLength = 1.7f;  // as animated
constexpr float kShortest = 0.05f;                       // seconds of a hop that can still be seen
}  // namespace

void IPlayerAnim::OnCreated() {
  if (!animator) animator = object().Get<Animator>();
  // Stays empty for a rider that isn't on a pebble; the methods below take that as the sign that
  // there is nothing to listen to.
  pebble = object().GetAbove<BallCtrl>();
  if (pebble) EventBus::Subscribe(EventNames::JumpTime, *this, &IPlayerAnim::OnJumpTime);
}

void IPlayerAnim::OnEnabled() {
  if (!pebble) return;
  pebble->OnHitSoundPointAction.Add(*this, [this] { Attack(); });
  pebble->OnDieAction.Add(*this, [this] { Die(); });
  pebble->OnReviveAction.Add(*this, [this] { Stand(); });
  pebble->OnJumpPointAction.Add(*this, [this] { Jump(); });
  pebble->OnWinAction.Add(*this, [this] { Win(); });
}

void IPlayerAnim::OnDisabled() {
  if (!pebble) return;
  // The same five moments as in OnEnabled; one added there must be added here, or it would still
  // call a disabled rider.
  for (auto* moment : {&pebble->OnHitSoundPointAction, &pebble->OnDieAction,
                       &pebble->OnReviveAction, &pebble->OnJumpPointAction, &pebble->OnWinAction})
    moment->Remove(*this);
}

void IPlayerAnim::OnStarted() {
  Stand();
  Wake();
}

void IPlayerAnim::Ask(std::string_view trigger) {
  if (!animator) return;
  // Play may have left another speed from a hop fitted to its jump.
  animator->speed = 1;
  animator->SetTrigger(trigger);
}

void IPlayerAnim::Play(std::string_view state, float speed) {
  if (!animator) return;
  animator->speed = speed;
  animator->Play(state);
}

void IPlayerAnim::Stand() {
  // With the old time kept, a new song would block glides: 10 seconds in, after a glide at 90, the
  // difference is -80 and so not above 2.
  lastLongJump = 0;  // the song may begin anew
  Ask("stand");
}

void IPlayerAnim::Wake() {
  if (kind != RiderKind::Shop && kind != RiderKind::Woman) return;
  if (!pebble)
    Ask("show");
  else if (kind == RiderKind::Woman && GameScene::Plays())
    Jump(1);
}

void IPlayerAnim::Jump() {
  if (kind == RiderKind::Woman) return;  // it waits to hear for how long
  // A hop under way is left to finish; for the other kinds that get here each jump starts it
  // again.
  if (kind == RiderKind::Camera && animator && animator->IsIn("hopA") &&
      animator->NormalizedTime() < 1)
    return;
  Play("hopA", 1);
}

void IPlayerAnim::Jump(float seconds) {
  if (kind != RiderKind::Camera && kind != RiderKind::Woman) return;
  const bool fits = kind == RiderKind::Woman;  // its hop takes as long as the pebble's
  // Keeps the divisions below away from zero and limits the speed of a hop to 0.4 / 0.05 = 8.
  seconds = std::max(seconds, kShortest);
  // The animation's length over the jump's gives the speed: a glide over 1 second plays at 1.7, a
  // hop over 0.2 seconds at 0.4 / 0.2 = 2.
  if (Glides(seconds)) return Play("longHop", fits ? kGlideLength / seconds : 1);
  if (!fits) return Jump();
  otherWay = !otherWay;
  Play(otherWay ? "hopB" : "hopA", kHopLength / seconds);
}

bool IPlayerAnim::Glides(float seconds) {
  const GameScene* song = GameScene::Instance();
  if (seconds <= kLongHop || !song || song->mPassedTime - lastLongJump <= kBetweenGlides)
    return false;
  // A yes also records the time, so ask once for each jump; a second call at the same moment would
  // say no.
  lastLongJump = song->mPassedTime;
  return true;
}

void IPlayerAnim::Attack() {
  // A rider with a mouth moves that alone, whatever its kind. Without one, Camera and Woman don't
  // react to a hit.
  if (mouth)
    mouth->Play("hit");
  else if (kind == RiderKind::Plain || kind == RiderKind::Shop)
    Ask("attack");
}

void IPlayerAnim::Die() { Ask("die"); }

void IPlayerAnim::Win() {
  if (kind == RiderKind::Woman) Play("win", 1);
}

}  // namespace skip
