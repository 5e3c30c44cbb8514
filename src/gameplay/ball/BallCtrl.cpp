#include "gameplay/ball/BallCtrl.h"

#include <algorithm>
#include <utility>

#include "engine/core/Engine.h"
#include "engine/core/Messages.h"
#include "engine/core/Registered.h"
#include "gameplay/song/GameScene.h"
#include "gameplay/song/RunTuning.h"
#include "shell/MessageNames.h"
#include "shell/core/EventBus.h"

namespace skip {

// After the song clock and the finger, so that a landing sees both of its own frame.
static const Registered<BallCtrl> registered{"BallCtrl", {}, -10};

namespace {

// Heights below the anchor, around which a screw run turns.
constexpr float kRest = -3.8f;  // on a stone
constexpr float kSunk = kRest - RunTuning::HoldDepth;
constexpr float kSinkSpeed = 10;     // as the stones do
constexpr float kQuickBeat = 0.17f;  // notes this close are hopped in a flat arc
constexpr float kQuickPull = 100;
constexpr float kScrewTurn = 345;  // degrees over a whole run
constexpr float kWinRise = 0.1f;   // seconds
constexpr float kSlowFrame = 1 / 30.0f;
constexpr double kOnNextFrame = 0.001;  // seconds; a note so near to it waits for it

}  // namespace

void BallCtrl::OnInstance() { FindParts(); }

void BallCtrl::OnStarted() {
  if (!GameScene::Plays()) ShowTuoWei(false);
}

void BallCtrl::init() {
  landed = nullptr;
  flight.leaves = false;
  EndRide();
  seat = kRest;
  TurnAnchor(0);
  SetIsDie(false);
}

void BallCtrl::PlaceAt(const Vec3& position) {
  object().SetPosition(position);
  seat = object().LocalPosition().y;
}

bool BallCtrl::isDie() const {
  const GameScene* song = GameScene::Instance();
  return song && song->HasFallen();
}

void BallCtrl::SetIsDie(bool falls) {
  if (falls)
    landed = nullptr;
  else if (!object().ActiveSelf())
    object().SetActive(true);
}

void BallCtrl::jumpTo(const Hop& hop, std::function<void()> whenLanded) {
  if (!landed) TakeOff(hop, std::move(whenLanded));
  OnJumpPointAction.Tell();
  // Last of all: an error in one of its handlers ends this call.
  // A screw's beat is that of all its hops.
  EventBus::Publish(EventNames::JumpTime,
                    hop.way == Way::Screw ? static_cast<float>(TimeLeft()) : hop.beat);
}

void BallCtrl::TakeOff(const Hop& hop, std::function<void()> whenLanded) {
  const GameScene& song = *GameScene::Instance();
  Flight next;
  next.way = hop.way;
  next.start = landingFrame == engine().clock.FrameNumber() ? flight.end : song.mPassedTime;
  next.end = std::max(hop.landAt, next.start);
  next.from = object().LocalPosition();
  next.to = hop.to;
  next.seconds = static_cast<float>(next.end - next.start);

  const RunTuning& tuning = RunTuning::Instance();
  const float pull = hop.beat <= kQuickBeat ? kQuickPull : tuning.HitPointScale;
  const float square = next.seconds * next.seconds;
  if (hop.way == Way::Screw) {
    next.gravity = -5 * pull / (0.3f + square);
    next.turnTo = turn + (hop.beat > 0 ? kScrewTurn * next.seconds / hop.beat : 0);
  } else {
    next.gravity = -pull / (tuning.DoubleHz + square);
    next.turnTo = turn > 0 ? 360 : 0;  // the rest of the way round
  }
  next.turnFrom = turn;
  flight = next;
  landed = std::move(whenLanded);
}

double BallCtrl::TimeLeft() const { return flight.end - GameScene::Instance()->mPassedTime; }

void BallCtrl::Win() {
  OnWinAction.Tell();
  OnJumpPointAction.Tell();
  engine().messages->Send(MessageNames::LevelActivePauseBtn, false);
  flight.leaves = true;
  winClock = 0;
  flight.gravity = -kQuickPull / (1 + RunTuning::Instance().DoubleHz);
  ySpeed = -flight.gravity / 2;
}

void BallCtrl::OnFrame() {
  const GameScene* song = GameScene::Instance();
  if (!song) return;
  const float elapsed = engine().clock.FrameTime();
  if (song->HasFallen())
    Fall(elapsed);
  else if (flight.leaves)
    RunOut(elapsed);
  else if (song->IsPlaying())
    Fly(*song, elapsed);
}

void BallCtrl::Fly(const GameScene& song, float elapsed) {
  seat = MoveTowards(seat, LongKuai || movefrontKuai ? kSunk : kRest, kSinkSpeed * elapsed);
  // A landing belongs to the frame in which its note begins, so that both are heard
  // together. A long frame holds several, but says nothing about the length of the next one.
  const double reach = song.mPassedTime + std::min(elapsed, kSlowFrame) - kOnNextFrame;
  while (landed && flight.end < reach) Land();
  if (landed) ShowFlight(song.mPassedTime);
}

void BallCtrl::Land() {
  ShowFlight(flight.end);
  ySpeed = flight.gravity * flight.seconds / 2;  // should it fall on
  landingFrame = engine().clock.FrameNumber();
  std::exchange(landed, nullptr)();
}

void BallCtrl::ShowFlight(double songTime) {
  const double length = flight.end - flight.start;
  // Slightly below 0 in the frame of a landing that came early: the way ahead stays even.
  const float way = length > 0 ? static_cast<float>((songTime - flight.start) / length) : 1;
  const float part = std::clamp(way, 0.0f, 1.0f);

  Vec3 at = object().LocalPosition();
  at.z = flight.from.z + (flight.to.z - flight.from.z) * way;
  if (flight.way == Way::Steered) at.x = Lerp(flight.from.x, flight.to.x, part);
  at.y = seat;
  if (!LongKuai && !movefrontKuai)
    at.y -= flight.gravity * flight.seconds * flight.seconds * part * (1 - part) / 2;
  object().SetLocalPosition(at);
  TurnAnchor(Lerp(flight.turnFrom, flight.turnTo, part));
}

void BallCtrl::TurnAnchor(float degrees) {
  if (degrees >= 360) degrees = 0;
  if (turn == degrees) return;
  turn = degrees;
  if (Object* anchor = object().Parent()) anchor->SetLocalEuler({0, 0, turn});
}

void BallCtrl::Fall(float elapsed) {
  Vec3 at = object().LocalPosition();
  at.z += RunTuning::Instance().PlayBoltTime * elapsed;
  at.y += ySpeed * elapsed + flight.gravity * elapsed * elapsed / 2;
  ySpeed += flight.gravity * elapsed;
  object().SetLocalPosition(at);
}

void BallCtrl::RunOut(float elapsed) {
  winClock += elapsed;
  Vec3 at = object().LocalPosition();
  at.z += 2 * RunTuning::Instance().PlayBoltTime * elapsed;
  if (winClock < kWinRise) at.y += ySpeed * elapsed + flight.gravity * elapsed * elapsed / 2;
  ySpeed += flight.gravity * elapsed;
  object().SetLocalPosition(at);
}

}  // namespace skip
