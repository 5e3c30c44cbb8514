/*
 * Lets a rider hold one of several tools, lean with the finger or towards a given place, and keep
 * the words of a landing above it. FrogTools hands its animators to GunController over the event
 * bus, then asks for a tool when the level starts and for a lean when steering is taken away.
 * GunController keeps the animators by number, and its OnFrame decides between shots on the one
 * kind of road and words, lean and drag on the other. Both do their song work only beneath a
 * BallCtrl.
 */
#include "effects/riders/GunController.h"

#include <algorithm>
#include <cmath>

#include "data/account/PlayerAccount.h"
#include "data/state/GameState.h"
#include "data/tables/WeaponTable.h"
#include "effects/places/Searchlight.h"
#include "engine/core/Input.h"
#include "engine/core/Messages.h"
#include "engine/core/Object.h"
#include "engine/core/Registered.h"
#include "engine/core/World.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "engine/ui/Rect.h"
#include "gameplay/ball/BallCtrl.h"
#include "gameplay/ball/DragSteering.h"
#include "gameplay/road/RunGameController.h"
#include "gameplay/song/GameScene.h"
#include "gameplay/song/PlayStats.h"
#include "gameplay/song/RunTuning.h"
#include "shell/MessageNames.h"
#include "shell/core/EventBus.h"
#include "shell/util/TransformUtil.h"

namespace skip {

static const Registered<GunController> registered{
    "GunController",
    {Field("player", &GunController::player), Field("holder", &GunController::holder),
     Field("unit", &GunController::unit)}};
static const Registered<FrogTools> registeredTools{
    "FrogTools", {Field("tools", &FrogTools::tools), Field("aim", &FrogTools::aim)}};

namespace {
constexpr float kFarthest = 20;    // units to either side
constexpr float kRestYaw = -5;     // degrees
constexpr float kCurious = 3;      // times as far as it would have to turn
constexpr float kUsualSpeed = 35;  // of steering: there the road's width is the whole way
constexpr float kFollows = 0.6f;   // of what is left, each frame
constexpr float kTurnsRight = 5, kTurnsLeft = 10;  // degrees a unit
constexpr float kWordsReach = 300;                 // from the middle, so that all can be read
constexpr int kTap = 1;                            // what BonusDisplay tells of

// The place, turn and size of the holder for one choice of PlayerDir; a negative x in `scale`
// mirrors it.
struct Hand {
  float x, yaw;
  Vec3 scale;
};
constexpr Hand kHands[] = {{-0.08060192f, -0.007f, {3, 3, 3}}, {-0.7f, 9.32f, {-3, 3, 3}}};
}  // namespace

void GunController::OnCreated() {
  // Done before the test for a pebble, so that a rider on a shelf also has its tool on the chosen
  // side.
  ChangeGunPosDir();
  EventBus::Subscribe(EventNames::ChangeGunPosDir, *this, &GunController::ChangeGunPosDir);
  if (!object().GetAbove<BallCtrl>()) return;  // on a shelf it only shows them
  EventBus::Subscribe(EventNames::PlayerAnimator, *this, &GunController::PlayerAnimator);
  EventBus::Subscribe(EventNames::ChangeGun, *this, &GunController::SetCurrenGun);
  EventBus::Subscribe(EventNames::AutoSetPos, *this, &GunController::AutoSetPos);
  EventBus::Subscribe(EventNames::FindGunAnimator, *this, &GunController::SetAnimator);
  EventBus::Subscribe(EventNames::RefPrefectText, *this, &GunController::RefPrefectText);
  // A rider that is put on before the start, or comes in the middle, finds them there.
  for (const skip::RefPrefectText* words :
       engine().world->FindComponents<skip::RefPrefectText>(true))
    RefPrefectText(&words->object());
  EventBus::Subscribe(EventNames::restoration, *this, &GunController::restoration);
  EventBus::Subscribe(EventNames::RefDogPos, *this, &GunController::LookOver);
  engine().messages->Listen(MessageNames::LevelStart, *this, [this] { restoration(); });
}

void GunController::PlayerAnimator(std::string name) {
  const auto tool = static_cast<std::size_t>(current);
  if (tool >= animator.size() || !animator[tool]) return;
  // The name may be a state or a trigger: a state is played at once, and anything else is set as a
  // trigger.
  if (animator[tool]->HasState(name))
    animator[tool]->Play(name);
  else
    animator[tool]->SetTrigger(name);
}

void GunController::RefPrefectText(Ref<Object> words) {
  if (words->GetRect()) perfectText.push_back(words);  // those on the water stay there
}

void GunController::SetAnimator(Ref<Animator> tool, int index) {
  if (index < 0) return;
  const auto place = static_cast<std::size_t>(index);
  // Tools may arrive in any order; the places between stay empty until theirs comes, and users of
  // the list test for that.
  if (place >= animator.size()) animator.resize(place + 1);
  animator[place] = tool;
}

void GunController::SetCurrenGun(int tool) {
  // A tool whose number has no place yet is refused, so the animators must have been handed over
  // before a change is asked for.
  if (tool == current || tool < 0 || tool >= static_cast<int>(animator.size())) return;
  const auto show = [this](int one, bool shown) {
    if (const auto& it = animator[static_cast<std::size_t>(one)]) it->object().SetActive(shown);
  };
  show(current, false);
  show(tool, true);
  current = tool;
  PlayerAccount& account = *gameState().mAccount;
  account.CurrenGun = tool;
  // Tool 0 takes its aim from SelectedWeaponId, every other number from SelectedWeaponId2.
  const WeaponRef aim = WeaponTable::Instance().GetItem(tool != 0 ? account.SelectedWeaponId2
                                                                  : account.SelectedWeaponId);
  if (aim)
    EventBus::Publish(EventNames::ChangeZhunxing, engine().renderer->sprites.Find(aim->ZXname));
}

void GunController::ChangeGunPosDir() {
  if (!holder || !gameState().mAccount) return;
  const Hand& hand = kHands[gameState().mAccount->PlayerDir != 0 ? 1 : 0];
  holder->SetLocalX(hand.x);
  holder->SetLocalEuler(VectorUtil::ChangeY(holder->LocalEuler(), hand.yaw));
  holder->SetLocalScale(hand.scale);
}

void GunController::restoration() {
  // A target left in place would pull the rider away again in the next frame of play.
  target.reset();
  Lean(0, kRestYaw);
}

// An animal of the place is more interesting than a road that waits.
void GunController::LookOver(Ref<Object> animal) {
  const Vec3 way = animal->Position() - object().Position();
  // The angle is measured from straight ahead, z, towards x. An animal at x 1, z 1 is at 45
  // degrees, which gives a yaw of -3 * 45 = -135.
  Lean(0, -kCurious * glm::degrees(std::atan2(way.x, way.z)));  // it sits with its back to it
}

void GunController::Lean(float x, float yaw) {
  // `side` is kept in units of the road, even without a `player`; `unit` scales just the model's
  // movement. Drag and GoTowards both start from this value.
  side = x;
  if (!player) return;
  player->SetLocalX(x * unit);
  player->SetLocalEuler({0, yaw, 0});
}

void GunController::OnFrame() {
  const GameScene* song = GameScene::Instance();
  if (!song || !object().GetAbove<BallCtrl>()) return;
  const Input& input = *engine().input;
  const bool paused = RunTuning::Instance().IsPauseBtn;
  // On this road a tap is told to others as a shot, and the return leaves out words, target and
  // dragging.
  if (gameState().Gamestate == GamePhase::INGLOD) {
    if (!paused && song->IsPlaying() && input.PrimaryDown())
      EventBus::Publish(EventNames::BonusDisplay, kTap);
    return;
  }
  if (!song->IsPlaying() || paused || PlayStats::Instance().lifeNum < 1) return;
  PlaceWords();
  // The pull towards the target comes first, so a finger that moves in the same frame has the last
  // word and drops the target. A finger held still leaves it.
  if (target) GoTowards(*target);
  if (input.PrimaryHeld()) Drag();
}

void GunController::PlaceWords() {
  // Must come before front() is used below, as words can be destroyed while they are still in the
  // list.
  std::erase_if(perfectText, [](const Ref<Object>& words) { return !words; });
  const Camera* eye = Camera::Main();
  if (!eye || perfectText.empty()) return;
  const Vec2 seen(eye->WorldToScreen(object().Position()));
  // The rider's place on the screen is turned into the space of the first words' parent, and the
  // one x is then used for all of them.
  PlaceWords(std::clamp(perfectText.front()->Parent()->EnsureRect().FromPixels(seen).x,
                        -kWordsReach, kWordsReach));
}

void GunController::PlaceWords(float x) {
  // Each is tested again because OnDestroyed comes here directly, without the clearing out above.
  // Its 0 puts the words back in the middle.
  for (const Ref<Object>& words : perfectText)
    if (words) TransformUtil::SetAnchoredPosX(*words->GetRect(), Rect::Mirrored() ? -x : x);
}

void GunController::Drag() {
  const float moved = engine().input->PrimaryDelta().x / DragSteering::RoadWidth();
  if (moved == 0) return;
  target.reset();
  const float speed = RunTuning::Instance().PlayerSpeed() / kUsualSpeed;
  // A drag over the whole road's width covers 2 * 20 = 40 units at a speed of 35. A quarter of the
  // width gives 10 units, or 20 at a speed of 70; the clamp holds the sum within 20 to either
  // side.
  const float x = std::clamp(side + 2 * kFarthest * moved * speed, -kFarthest, kFarthest);
  // One degree for each unit, counted from the rest position: x 10 gives a yaw of 5.
  Lean(x, kRestYaw + x);
}

void GunController::GoTowards(float x) {
  // Covers 0.6 of the remaining way each frame: from 0 towards 10 it reaches 6, then 8.4. The yaw
  // grows with the place reached, so 6 turns it by 30 degrees, and -6 on the way to -10 by -60.
  const float at = Lerp(side, x, kFollows);
  Lean(at, x >= 0 ? kTurnsRight * at : kTurnsLeft * at);
}

void FrogTools::OnCreated() {
  if (!object().GetAbove<BallCtrl>()) return;
  engine().messages->Listen(MessageNames::LevelStart, *this, [this] { Begin(); });
  engine().messages->Listen(MessageNames::InputIsEnable, *this,
                            [this](bool steered) { LookAhead(steered); });
}

void FrogTools::OnStarted() {
  if (!object().GetAbove<BallCtrl>()) return;
  // The position in `tools` becomes the number in GunController, so tools[1] is what a ChangeGun
  // of 1 shows.
  for (int i = 0; i < static_cast<int>(tools.size()); ++i)
    EventBus::Publish(EventNames::FindGunAnimator, tools[static_cast<std::size_t>(i)], i);
}

void FrogTools::Begin() {
  const bool shoots = gameState().Gamestate == GamePhase::INGLOD;
  // Some places have an aim of their own.
  bool given = false;
  for (CrosshairPulse* other : engine().world->FindComponents<CrosshairPulse>(true)) {
    // The search also finds a pulse within this rider; counting it would make the rider's own aim
    // hide itself.
    if (other->object().IsBelow(object())) continue;
    other->object().SetActive(shoots);
    given = true;
  }
  // The rider's own aim appears only if the place has none, so that two never show together.
  if (aim) aim->SetActive(shoots && !given);
  EventBus::Publish(EventNames::ChangeGun, shoots ? 1 : 0);
}

// Where the pebble finds its way alone, the rider looks ahead.
void FrogTools::LookAhead(bool steered) {
  const auto* road = RunGameController::Find();
  // The middle goes to GunController as its target, and it leans there over the next frames until
  // a drag or a restart clears it.
  if (!steered && road && GameScene::Plays())
    EventBus::Publish(EventNames::AutoSetPos, road->NextMiddle());
}

}  // namespace skip
