/*
 * Runs the carps and the bombs of a song. OnFrame walks the road's notes with two indices, next
 * for carps and nextBomb for bombs, then deals with the touches, and at last ends a carp whose
 * note is over. Begin sets boss, Hit counts the taps, and Finish turns them into points or a lost
 * life, while LetGo drops the carp without either. Since boss points into the road's list, it has
 * to be let go when the road is laid anew.
 */
#include "guests/bosses/Bosses.h"

#include <algorithm>
#include <utility>

#include "data/state/GameState.h"
#include "data/tables/SmallTables.h"
#include "data/tables/SongData.h"
#include "engine/core/Engine.h"
#include "engine/core/Input.h"
#include "engine/core/Messages.h"
#include "engine/core/Pool.h"
#include "engine/core/Registered.h"
#include "engine/core/World.h"
#include "engine/ui/UiSystem.h"
#include "gameplay/road/BlockTrigger.h"
#include "gameplay/road/RunGameController.h"
#include "gameplay/song/GameScene.h"
#include "gameplay/song/PlayStats.h"
#include "gameplay/song/RunTuning.h"
#include "guests/bosses/Carp.h"
#include "hub/GameFlow.h"
#include "shell/GameTuning.h"
#include "shell/MessageNames.h"
#include "shell/debug/Commands.h"
#include "shell/util/CommonUtil.h"

namespace skip {

static const Registered<Bosses> registered{"Bosses"};
static const RegisteredCommand bombs{68, "bombs", [] { Bosses::TestBomb() = !Bosses::TestBomb(); },
                                     RegisteredCommand::Panel::Closes};

namespace {
constexpr int bossTargetNum = 10;     // taps that make it as large as it gets
constexpr float kBetweenTaps = 0.2f;  // seconds, of those that are felt
constexpr float kTap = 0.3f;          // seconds that a finger stays at most
constexpr float kCarpsApart = 10;     // seconds, at least
constexpr float kBombBefore = 0.15f;  // seconds around its note in which a bomb goes off
constexpr float kBombShows = 2.5f;    // seconds before its note
constexpr Vec3 kOnStone{0, 0.4f, 0};

// A diamond outside the lanes for fingers is no bomb, so a mirrored road has none.
bool IsBomb(const NotePoint& note) {
  return note.mType == NodeType::Diamond && Bosses::HasSide(note);
}
}  // namespace

bool& Bosses::TestBomb() {
  struct Switch {
    bool on = true;
  };
  return engine().Own<Switch>().on;
}

// A road made from the player's own music uses the whole width, as does a mirrored one, and
// these two are its left edge.
bool Bosses::HasSide(const NotePoint& note) {
  const bool usesAll = gameState().playSong->SelfPlayAudio == 1 || ChosenMode() == SongMode::Hard;
  return (note.line == 1 || note.line == 2) && !usesAll;
}

std::optional<int> Bosses::SideOf(const Touch& touch) {
  const bool counts = touch.phase == TouchPhase::Began || touch.phase == TouchPhase::Ended;
  if (!counts || engine().ui->Touched(touch.position)) return {};
  // At a width of 1080 an x of 539 is the left side and 540 already the right.
  return 2 * touch.position.x < static_cast<float>(engine().Width()) ? 1 : 2;
}

void Bosses::OnCreated() {
  Messages& messages = *engine().messages;
  messages.Listen(MessageNames::LevelStart, *this, [this] {
    next = nextBomb = 0;
    calmUntil = 0;
    // Only a new song forgets that a carp was tapped. A revive keeps it, so letting one go still
    // costs a life afterwards.
    isKnown = false;
    LetGo();
  });
  messages.Listen(MessageNames::LevelRevive, *this, [this] {
    next = nextBomb = 0;  // the road begins again some stones back, with new figures
    // Song time jumps back, and the old limit would keep carps away for too long.
    calmUntil = 0;
    LetGo();
  });
  messages.Listen(MessageNames::LevelGameMiss, *this, [this] { LetGo(); });
  messages.Listen(MessageNames::RunSettled, *this, [this] { LetGo(); });
}

void Bosses::OnFrame() {
  const GameScene& song = *object().Get<GameScene>();
  if (!TestBomb() || !song.IsPlaying()) return;
  // Finish can only give points here, as Miss does nothing once the song has ended.
  if (song.isEnd()) {  // the taps beside its last stone count, too
    if (boss) Finish();
    return;
  }
  const auto& road = song.mRoadGame->listObstasclePos;
  const auto place = SceneTable::Instance().GetItem(gameState().sceneId);
  // A note counts as begun only this much after its beginTime, and its end must then still lie
  // ahead. That keeps short ones out: with 0.5, a note from 10 to 10.3 gets no carp.
  const float late = static_cast<float>(place->FrontDistance) / GameTuning::BuffData_Amplify /
                     RunTuning::Instance().PlayBoltTime;
  // Each note is passed once. One that comes up in the calm time is skipped for good, not put off,
  // even if it lasts beyond it.
  for (; next < static_cast<int>(road.size()) && road[next].beginTime + late <= song.mPassedTime;
       ++next)
    if (road[next].endTime > song.mPassedTime && song.mPassedTime >= calmUntil) Begin(road[next]);
  ShowBombs(song);
  // Touches come after Begin and before Finish, so a tap in the first or last frame of a carp
  // counts. Press runs without a carp too, for the bombs.
  for (const Touch& touch : engine().input->Touches()) {
    const auto side = SideOf(touch);
    if (side && touch.phase == TouchPhase::Began) Press(song, *side);
    if (side && touch.phase == TouchPhase::Ended && boss) Release();
  }
  if (boss && song.mPassedTime > boss->endTime) Finish();
}

void Bosses::ShowBombs(const GameScene& song) {
  const auto& road = song.mRoadGame->listObstasclePos;
  for (; nextBomb < static_cast<int>(road.size()); ++nextBomb) {
    const NotePoint& note = road[nextBomb];
    // This relies on notes in order of time. At second 20 a note at 22.5 gets its bomb, while one
    // at 23 stops the walk until later.
    if (note.beginTime > song.mPassedTime + kBombShows) return;
    if (note.beginTime < song.mPassedTime || !IsBomb(note)) continue;
    // The index stays where it is, so the same note is tried again in the next frame, and those
    // behind it wait.
    if (!note.mObject) return;  // its stone is yet to be laid
    if (Object* bomb = engine().pool->Spawn(
            engine().templates->Load("song/" + std::string(SceneObjectNames::SceneObj_Bomb)),
            nullptr, note.position + kOnStone))
      bomb->Get<Urchin>()->note = &note;
  }
}

void Bosses::Press(const GameScene& song, int side) {
  // A tap on either side hits the carp, and the same tap may set off a bomb.
  if (boss) Hit();
  const auto& road = song.mRoadGame->listObstasclePos;
  // Only the note begun last and the one after it can be near enough: with next at 5 these are 4
  // and 5. The limits hold at both ends of the road.
  for (int i = std::max(next - 1, 0); i < std::min(next + 1, static_cast<int>(road.size())); ++i) {
    const NotePoint& note = road[i];
    if (!IsBomb(note) || note.line != side) continue;
    // A bomb at second 12 goes off for a tap at 11.9, but not for one at 12.2.
    if (std::abs(note.beginTime - song.mPassedTime) >= kBombBefore) continue;
    for (Urchin* urchin : engine().world->FindComponents<Urchin>())
      if (urchin->note == &note) urchin->Burst();
    Vibrate(false, false);
    // A protected song still sees the burst and feels it, but goes on.
    if (!song.IsProtected()) GameScene::Instance()->Die();
  }
}

void Bosses::Begin(const NotePoint& note) {
  if (boss) Finish();
  boss = &note;
  // The calm counts from the end of the note: if it ends at 30, the next carp can come from 40 on.
  calmUntil = note.endTime + kCarpsApart;
  bossHitNum = 0;
  // The carp is only what is seen. If none can be spawned, boss is still set and taps count.
  if (Object* swimmer = engine().pool->Spawn(
          engine().templates->Load("song/" + std::string(SceneObjectNames::SceneObj_Boss))))
    carp = swimmer->Get<Carp>();
  if (carp) carp->Come();
  engine().messages->Send(MessageNames::LevelPopBossSurplusText, "");
}

void Bosses::Vibrate(bool isDouble, bool isBossHit) {
  // Taps that come too fast leave before the state of a double touch is changed.
  if (isBossHit && !CommonUtil::CheckTimeInterval("Bosses.Vibrate", kBetweenTaps)) return;
  const double now = engine().clock.Now();
  const bool second = now < doubleVibrateUntil;
  // The first finger of a double touch only sets a time limit and is not felt. The second one
  // within it is, and clears the limit, so a third begins a new pair. A single touch clears it as
  // well.
  doubleVibrateUntil = isDouble && !second ? now + GameTuning::Double_Click_Vibrate_WaitTime : 0;
  if (isDouble && !second) return;
  GameFlow::Vibrate(isDouble ? gameTuning().Vibrate_Time_Fierce : gameTuning().Vibrate_Time_Weak);
}

void Bosses::Hit() {
  ++bossHitNum;
  lastHit = engine().clock.Now();
  Vibrate(false, true);
  if (carp) carp->Grow(static_cast<float>(bossHitNum) / bossTargetNum);
  engine().messages->Send(MessageNames::LevelPopBossSurplusText, std::to_string(bossHitNum));
}

// A finger that stays has only taken up the road again, after a pause or a slip.
void Bosses::Release() {
  // A tap lifted after 0.2 seconds makes carps known, one held for 0.5 does not. Until then a carp
  // that is let go costs nothing.
  if (engine().clock.Now() - lastHit < kTap) isKnown = true;
}

void Bosses::Finish() {
  // The carp goes first, but bossHitNum keeps its value until the next Begin and can still be used
  // below.
  LetGo(bossHitNum);
  PlayStats& stats = PlayStats::Instance();
  if (bossHitNum > 0)
    stats.ModifyScore(bossHitNum * stats.bossPoints);
  else if (isKnown)
    Miss();
}

void Bosses::Miss() {
  GameScene& song = *GameScene::Instance();
  if (song.IsProtected() || song.isEnd()) return;
  PlayStats& stats = PlayStats::Instance();
  stats.ShowJudgement(Landing::LifeLost);
  // True from LifeNumReduce ends the song, false only shakes the camera.
  stats.LifeNumReduce(false) ? song.Die() : GameScene::ShakeCamera();
}

void Bosses::LetGo(int hits) {
  // The exchange lets the closing text go out once per carp, however often this is called. The
  // mark at its end tells that it is the last: "7!" after seven taps that count, "!" alone after
  // none.
  if (std::exchange(boss, nullptr))
    engine().messages->Send(MessageNames::LevelPopBossSurplusText,
                            (hits > 0 ? std::to_string(hits) : "") + "!");
  if (carp) carp->Leave();
  carp = nullptr;
}

}  // namespace skip
