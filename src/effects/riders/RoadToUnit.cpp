/*
 * Passes what happens in a song on to the companion's Player and PlayerEffect. OnCreated fetches
 * both and subscribes; Begin sets them going, GameOver fades the rings and restoration puts the
 * companion back to waiting. A landing goes through Land, which has the panel answer, and then
 * through Drum, which picks the paws' state from the stone's hop. Tap sets isBossing, which
 * changes how the Player takes later strokes. The note is read from the road game whenever a
 * message comes, and is not kept here.
 */
#include "effects/riders/RoadToUnit.h"

#include "effects/riders/Player.h"
#include "effects/riders/PlayerEffect.h"
#include "engine/core/Engine.h"
#include "engine/core/Messages.h"
#include "engine/core/Registered.h"
#include "engine/core/World.h"
#include "gameplay/road/BlockTrigger.h"
#include "gameplay/road/RunGameController.h"
#include "gameplay/song/GameScene.h"
#include "shell/EventNames.h"
#include "shell/GameTuning.h"
#include "shell/MessageNames.h"
#include "shell/core/EventBus.h"

namespace skip {

static const Registered<RoadToUnit> registered{"RoadToUnit"};

namespace {

Side SideOf(const NotePoint& note) {
  // Asked first, since IsLeft can only tell one side from the other.
  if (note.Traits().side == StoneSide::Both) return Side::Both;
  return note.IsLeft() ? Side::Left : Side::Right;
}

}  // namespace

void RoadToUnit::OnCreated() {
  unit = object().Get<Player>();
  effects = object().GetBelow<PlayerEffect>(true);
  Messages& messages = *engine().messages;
  messages.Listen(MessageNames::LevelStart, *this, &RoadToUnit::Begin);
  messages.Listen(MessageNames::LevelPopText, *this,
                  [this](int, Landing landing) { Land(landing); });
  messages.Listen(MessageNames::LevelPopBossSurplusText, *this, &RoadToUnit::Tap);
  messages.Listen(MessageNames::BuffMissToNormal, *this, [this] {  // a life is gone
    unit->SetAnimationState(CharacterState::Bomb);
    effects->PlayAt("bomb", Stone());
  });
  messages.Listen(MessageNames::LevelGameMiss, *this,
                  [this] { unit->SetAnimationState(CharacterState::Miss); });
  messages.Listen(MessageNames::LevelRevive, *this, [this] {
    // At once, as its usual way of closing in would take a while; the rings that GameOver faded
    // out come back below.
    unit->ToPebble();
    unit->SetAnimationState(CharacterState::Revive);
    effects->Play("revive");
    effects->ClickPanelFadeInOut(true);
  });
  // One run may bring this and RunSettled both; the second call only fades the rings towards
  // nothing once more.
  EventBus::Subscribe(EventNames::GameOver, *this, &RoadToUnit::GameOver);
  // However the run has ended, with or without its last stone.
  messages.Listen(MessageNames::RunSettled, *this, [this] { GameOver(0); });
  EventBus::Subscribe(EventNames::restoration, *this, &RoadToUnit::restoration);
}

// With a pebble that was found on the way it comes in the middle of the song.
void RoadToUnit::OnStarted() {
  // LevelStart has gone by in that case, so nothing else would set it going.
  if (GameScene::Instance()->IsPlaying()) Begin();
}

void RoadToUnit::Begin() {
  unit->PlayRun();
  unit->StartRunAnimation();
  effects->ExpandClickPanel();
  effects->ClickPanelFadeInOut(true);
}

void RoadToUnit::GameOver(float) { effects->ClickPanelFadeInOut(false); }
void RoadToUnit::restoration() {
  unit->SetInitAnimationState();
  effects->ResetEffect();
}

Vec3 RoadToUnit::Stone() {
  const NotePoint& note = GameScene::Instance()->mRoadGame->Note();
  // A note may have no object on the road; its own position serves then.
  return note.mObject ? note.mObject->object().Position() : note.position;
}

void RoadToUnit::Land(Landing landing) {
  // Other landings get no flash and no stroke; a miss has its listener in OnCreated.
  if (landing != Landing::Perfect && landing != Landing::Good) return;
  const NotePoint& note = GameScene::Instance()->mRoadGame->Note();
  effects->Answer(SideOf(note), landing == Landing::Perfect, Stone());
  if (note.mType == NodeType::Star) effects->PlayAt("star", Stone());
  if (note.Traits().Has(StoneTraits::Gems)) effects->PlayAt("gem", Stone());
  Drum(note);
}

void RoadToUnit::Drum(const NotePoint& note) {
  switch (note.Traits().hop) {
    // Both may come for one long note; InContinuousState ignores a side that is held already.
    case StoneHop::Hold:
    case StoneHop::Carried:
      return unit->InContinuousState(SideOf(note));
    case StoneHop::LetGo:
      // The side of the head counts, as that paw went down: begun on the left and ended on the
      // right, it is the left that lets go.
      return unit->OverPlayerLongPress(SideOf(*note.head));
    case StoneHop::Arrive:
      return unit->OverPlayerLongPress(Side::Both);
    default:
      return unit->OnMessage(SideOf(note));
  }
}

// A carp comes (no text), is tapped (a number) and leaves ("!", behind a number if that counts).
void RoadToUnit::Tap(const std::string& hits) {
  // "" only starts the carp's time and "!" only ends it. "7" plays "boss" and strikes; "7!" plays
  // "bossEnd" without a stroke. The test for empty comes first because back() needs a character.
  unit->isBossing = hits.empty() || hits.back() != '!';
  if (hits.empty() || hits == "!") return;
  // Without a carp in the world the burst is left out, but the stroke below still comes.
  if (const Object* carp = engine().world->Find(SceneObjectNames::SceneObj_Boss))
    effects->PlayAt(unit->isBossing ? "boss" : "bossEnd", carp->Position());
  if (unit->isBossing) unit->OnMessage(Side::Both);
}

}  // namespace skip
