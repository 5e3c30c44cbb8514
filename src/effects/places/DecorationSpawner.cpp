/*
 * Lays scenery along the road while a song plays, out of the set authored for the present place.
 * Positions along the road are kept as song times and become distances through Speed. Each frame
 * OnFrame tops up the fixed pieces, picks the one before the camera and lets JudgeCreate decide
 * whether side, middle or high pieces are due. Pieces over and beside the road are kept in
 * roadObjects, which Fade and ResetPlay walk through. Pieces come from the pool, so whatever an
 * earlier use changed on them must be set again.
 */
#include "effects/places/DecorationSpawner.h"

#include <algorithm>
#include <cstdlib>
#include <utility>

#include "data/state/GameState.h"
#include "effects/colors/ColorController.h"
#include "engine/core/Engine.h"
#include "engine/core/Pool.h"
#include "engine/core/Registered.h"
#include "engine/core/Schedule.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "gameplay/song/GameScene.h"
#include "gameplay/song/PlayStats.h"
#include "gameplay/song/RunTuning.h"
#include "hub/GameFlow.h"
#include "shell/core/EventBus.h"
#include "shell/core/GameUtil.h"

namespace skip {

class ReviveWnd;

static const Registered<ObjectWidth> registeredWidth{"ObjectWidth",
                                                     {Field("width", &ObjectWidth::width)}};
static const Registered<DecorationSpawner> registered{
    "DecorationSpawner", {Field("places", &DecorationSpawner::places)}};

namespace {

constexpr float kSideDepth = 30, kLeftLater = 20;  // so that the two sides differ
constexpr float kBeyondEnd = 150;
constexpr float kFirst = 5;  // seconds
constexpr int kFadeSteps = 10;

// Units per second: dividing a distance by it gives seconds, multiplying a time by it gives a
// place on the road.
float Speed() { return RunTuning::Instance().PlayBoltTime; }  // of the road

float WidthOf(const Object& piece) {
  const auto* width = piece.Get<ObjectWidth>();
  return width ? width->width : 0;
}

}  // namespace

void ReadAuthored(const Authored& from, std::map<int, DecorationSet>& to) {
  for (const std::string& place : from.Members()) {
    const Authored set = from.Member(place);
    // The place's id is the key, and members that are not authored keep the defaults of
    // DecorationSet.
    DecorationSet& made = to[std::atoi(place.c_str())];
    const auto read = [&set](const char* name, auto& field) {
      if (set.Has(name)) ReadAuthored(set.Member(name), field);
    };
    read("side", made.side);
    read("middle", made.middle);
    read("high", made.high);
    read("static", made.fixed);
    read("camera", made.camera);
    read("extraDelayMin", made.extraDelayMin);
    read("extraDelayMax", made.extraDelayMax);
    read("extraDistance", made.extraDistance);
    read("sideDeltaTime", made.sideDeltaTime);
    read("highDeltaTime", made.highDeltaTime);
    read("createdDistance", made.createdDistance);
    read("doubleSide", made.doubleSide);
    read("roadSideXMin", made.roadSideXMin);
    read("roadSideXMax", made.roadSideXMax);
  }
}

void DecorationSpawner::OnCreated() {
  const auto found = places.find(gameState().sceneId);
  if (found == places.end()) return SetEnabled(false);
  // Points into the map, so this entry of places must stay where it is as long as the spawner
  // runs. A place without an entry has switched the component off above.
  set = &found->second;
  sideTime = set->sideDeltaTime;
  highTime = set->highDeltaTime;
  chance.Seed(engine().renderer->NextSeed());
  EventBus::Subscribe(EventNames::restoration, *this, &DecorationSpawner::ResetPlay);
}

void DecorationSpawner::OnFrame() {
  const GameScene* song = GameScene::Instance();
  const float end = song ? song->GetEndPointTime() : 0;
  if (end <= 0) return;
  CreateStaticObject(song->GetEndPos());
  // What is fixed to the eye may have a second look, for the second half of the song.
  const int half = set->camera.size() > 1 && song->mPassedTime > end / 2 ? 1 : 0;
  // A new one is made only when there is none or the half has changed: with two looks and a song
  // of 120 seconds, the second comes after 60.
  if (Camera* camera = Camera::Main(); camera && (!cameraObject || half != cameraHalf))
    CreateCameraObj(camera->object(), cameraHalf = half);
  if (song->IsPlaying()) JudgeCreate(static_cast<float>(song->mPassedTime), end);
  // Acts only when the window's presence differs from hidden, and flips hidden in the same step,
  // so each fade starts once and not every frame.
  if (GameFlow::Exist<ReviveWnd>() != hidden) (hidden = !hidden) ? HideAll() : ShowAll();
}

// One step a frame, so that none of them makes more than one piece over the road.
void DecorationSpawner::JudgeCreate(float passTime, float endTime) {
  // The song time at which the pebble gets to where new pieces appear. At 15 units a second, 75
  // units ahead means 5 seconds from now.
  const float horizon = passTime + set->createdDistance / Speed();
  // Nothing is due before nextTime comes inside the horizon, and nothing more is laid over the
  // last stretch of extraDistance.
  if (nextTime >= horizon || nextTime > endTime - set->extraDistance / Speed()) return;
  if (horizon / endTime < PlayStats::Instance().fixedData.starValue[0]) return;
  // Judged before nextTime is raised to the horizon, since a raised time could pass highTime too
  // early.
  const bool high = nextTime > highTime;
  nextTime = std::max(nextTime, horizon);  // what would lie behind the pebble is left out
  // Reached only when a piece over the road is due, so sideDeltaTime is the least gap between side
  // pieces, not an exact one.
  if (nextTime > sideTime) {
    CreateSideObjects(horizon);
    sideTime = horizon + set->sideDeltaTime;
  }
  if (high) {  // the air over the road is its own until it has passed
    CreateRoadObject(set->high, horizon);
    // Both get the same time, and high asks for a strictly later one, so the next piece over the
    // road is from the middle set.
    nextTime = highTime = horizon + set->highDeltaTime;
    return;
  }
  CreateRoadObject(set->middle, nextTime);
  // With the default distances and 15 units a second the gap is (75 + 60) / 15 = 9 seconds, plus
  // the rest by chance.
  nextTime += (set->createdDistance + set->extraDistance) / Speed() +
              static_cast<float>(chance.Below(set->extraDelayMin, set->extraDelayMax));
}

void DecorationSpawner::CreateSideObjects(float time) {
  SpawnSideObject(time, 1);
  if (set->doubleSide) SpawnSideObject(time, -1);
}

void DecorationSpawner::SpawnSideObject(float time, float side) {
  Object* piece = CreateRoadObject(set->side, time);
  if (!piece) return;
  // Half the width is added so that the gap counts from the piece's inner edge: 10 wide with a gap
  // of 5 puts its centre at 10. The width is known only once the piece is spawned, hence the move
  // afterwards.
  const float aside = WidthOf(*piece) / 2 + chance.Between(set->roadSideXMin, set->roadSideXMax);
  const float along = chance.Between(0.0f, kSideDepth) + (side < 0 ? kLeftLater : 0);
  piece->Translate({side * aside, 0, along}, true);
}

Object* DecorationSpawner::CreateRoadObject(const std::vector<Template>& names, float time) {
  if (names.empty()) return nullptr;
  const int number = chance.Below(static_cast<int>(names.size()));
  const Vec3 at{0, 0, time * Speed()};
  Object* piece = engine().pool->Spawn(names[static_cast<std::size_t>(number)], &object(), at);
  if (!piece) return nullptr;
  // In another light the air stays clear.
  const ColorController* colors = ColorController::Instance();
  const bool away = colors && colors->HasOtherLight() && piece->Get<MaterialColorRecord>();
  // Set in both cases, because a piece from the pool may still be on the layer of its last use.
  // Hidden pieces are kept in the list like the others.
  GameUtil::ChangeChildrenLayer(*piece, away ? RenderLayer::Hidden : RenderLayer::Scene);
  roadObjects.push_back(piece);
  return piece;
}

void DecorationSpawner::CreateStaticObject(float allDistance) {
  if (set->fixed.empty()) return;
  const float wanted = allDistance + kBeyondEnd;
  float width = staticObjects.empty() ? 0 : WidthOf(*staticObjects.back());
  // Runs every frame but spawns only while the row is too short. With pieces 100 long and an end
  // at 400, 550 is wanted and six are laid. ResetPlay leaves them, so a new run does not lay them
  // twice.
  while (width * static_cast<float>(staticObjects.size()) < wanted) {
    const float before = width * static_cast<float>(staticObjects.size());
    Object* piece = engine().pool->Spawn(set->fixed.front(), &object(), {0, 0, before});
    if (!piece) return;
    staticObjects.push_back(piece);
    width = WidthOf(*piece);
    if (width <= 0) return;  // one is all there can be
  }
}

void DecorationSpawner::CreateCameraObj(Object& cameraObjsTF, int index) {
  if (index >= static_cast<int>(set->camera.size())) return;
  engine().pool->Recycle(cameraObject.Get());
  const Template& look = set->camera[static_cast<std::size_t>(index)];
  if (!look) return;
  // Before the eye, as far away as it was authored.
  const Object& original = look->Original();
  cameraObject =
      engine().pool->Spawn(look, &cameraObjsTF, original.LocalPosition(), original.LocalRotation());
}

void DecorationSpawner::ResetPlay() {
  // The next pieces wear the materials of these.
  if (std::exchange(hidden, false)) ShowAll();
  for (const Ref<Object>& piece : roadObjects) engine().pool->Recycle(piece.Get());
  roadObjects.clear();
  engine().pool->Recycle(cameraObject.Get());
  // Being empty makes OnFrame fetch a new one, whichever half was shown.
  cameraObject = nullptr;
  nextTime = kFirst;
  sideTime = set->sideDeltaTime;
  highTime = set->highDeltaTime;
}

// Pieces of a kind share their materials: one of each fades them all.
void DecorationSpawner::Fade(float way) {
  std::vector<const Material*> faded;
  for (const Ref<Object>& piece : roadObjects) {
    auto* record = piece ? piece->GetBelow<MaterialColorRecord>() : nullptr;
    const auto* look = piece ? piece->GetBelow<Drawable>() : nullptr;
    const Material* material = look ? look->SharedMaterial().get() : nullptr;
    // Without this check two pieces of one material would each run a fade on it, and its alpha
    // would change twice as fast.
    if (!record || std::find(faded.begin(), faded.end(), material) != faded.end()) continue;
    faded.push_back(material);
    Run(FadeRecord(record, way));
  }
}

Sequence DecorationSpawner::FadeRecord(Ref<MaterialColorRecord> record, float way) {
  // The record is looked at again after every wait, as its piece may be gone by then. The closing
  // call sets the exact end, 0 or 1, whatever alpha the steps began from.
  for (int i = 0; record && i < kFadeSteps; ++i) {
    record->ModifyAllRenderesAlphaByIncrement(way * 0.05f, "color");
    co_await Seconds{0.05f};
  }
  if (record) record->ModifyAllRenderesAlpha(way < 0 ? 0 : 1, "color");
}

}  // namespace skip
