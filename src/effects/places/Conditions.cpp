/*
 * Switches scenery on or off by the device, the place, the season or the state of the run. The
 * components don't work together: each compares its own authored value with the game state or the
 * play statistics. Most decide in a lifecycle callback and keep that answer until it runs again;
 * SuDuXian alone also listens for later changes.
 */
#include "effects/places/Conditions.h"

#include <algorithm>

#include "data/state/GameState.h"
#include "data/tables/PlaceNumbers.h"
#include "engine/core/Engine.h"
#include "engine/core/Registered.h"
#include "gameplay/song/PlayStats.h"
#include "shell/core/EventBus.h"

namespace skip {

template <>
inline constexpr EnumName<FestivalType> kEnumNames<FestivalType>[] = {
    {"None", FestivalType::None},
    {"Christmas", FestivalType::Christmas},
    {"Halloween", FestivalType::Halloween}};

static const Registered<LowPhoneOff> registeredPhone{"LowPhoneOff",
                                                     {Field("level", &LowPhoneOff::level)}};
static const Registered<MemoryLevelOff> registeredMemory{"MemoryLevelOff",
                                                         {Field("G", &MemoryLevelOff::G)}};
static const Registered<PhoneActiveByG> registeredByG{
    "PhoneActiveByG",
    {Field("reverse", &PhoneActiveByG::reverse), Field("level", &PhoneActiveByG::level)}};
static const Registered<SceneActive> registeredActive{"SceneActive"};
static const Registered<SeaSceneShowPoint> registeredPoint{"SeaSceneShowPoint"};
static const Registered<SceneVariantSwitch> registeredVariant{
    "SceneVariantSwitch", {Field("Obj", &SceneVariantSwitch::Obj)}};
static const Registered<ImportantFestivals> registeredFestivals{
    "ImportantFestivals", {Field("type", &ImportantFestivals::type)}};
static const Registered<FPStest> registeredTest{"FPStest", {Field("ID", &FPStest::ID)}};
static const Registered<ShowNewTrail> registeredTrail{"ShowNewTrail"};
static const Registered<SuDuXian> registeredWind{"SuDuXian", {Field("Obj", &SuDuXian::Obj)}};

void LowPhoneOff::OnCreated() {
  // The limit itself counts as too small: with level 3, a machine at 3 loses the object and one at
  // 3.5 keeps it.
  if (gameState().GetMemoryLevel() <= static_cast<float>(level)) object().SetActive(false);
}

void MemoryLevelOff::OnCreated() {
  if (gameState().GetMemoryLevel() <= static_cast<float>(G)) object().SetActive(false);
}

void PhoneActiveByG::OnStarted() {
  // The comparison with reverse flips the answer: at level 3, a device of level 2 shows the
  // object, but hides it if reverse is set.
  object().SetActive((gameState().DeviceLevel() <= level) != reverse);
}

void SceneActive::OnEnabled() {
  const int place = gameState().sceneId;
  if (place == PlaceNumbers::OpenIce || place == PlaceNumbers::Ink) object().SetActive(false);
}

void SeaSceneShowPoint::OnEnabled() {
  // Child(0) needs at least one child.
  if (object().ChildCount() == 0) return;
  const bool sea = gameState().sceneId == PlaceNumbers::OpenSea;
  // Both kinds of point are set each time, so a piece that is enabled again in another place does
  // not keep the old choice. Parts with other names are left alone.
  for (Object* point : object().Child(0).Children()) {
    if (point->Name() == "landPoint") point->SetActive(!sea);
    if (point->Name() == "seaPoint") point->SetActive(sea);
  }
}

void SceneVariantSwitch::SetObj() {
  for (Object* child : object().Children()) Obj.push_back(child);
}

void SceneVariantSwitch::OnCreated() {
  if (Obj.empty()) SetObj();
  // Position in the list is the variant's number: SceneSCId 1 shows the second and hides the rest,
  // and a number beyond the list hides them all. An empty entry still uses up its number.
  for (std::size_t i = 0; i < Obj.size(); ++i)
    if (Obj[i]) Obj[i]->SetActive(static_cast<int>(i) == gameState().SceneSCId);
}

void ImportantFestivals::OnEnabled() {
  // None is a value like the others: such an object is there while FestivalsType is 0.
  object().SetActive(static_cast<int>(type) == gameState().FestivalsType);
}

void FPStest::OnEnabled() {
  if (gameState().Tests(ID)) object().SetActive(false);
}

// Asked at creation alone, so a combo that grows or breaks later does not change an object already
// made.
void ShowNewTrail::OnCreated() { object().SetActive(PlayStats::Instance().ComboCountEnough()); }

void SuDuXian::OnCreated() {
  EventBus::Subscribe(EventNames::GamePos, *this, &SuDuXian::ChangeGamePos);
  // The event tells only of changes, so the present state has to be asked for once. Obj is
  // switched rather than this object.
  ChangeGamePos();
}

void SuDuXian::ChangeGamePos() {
  if (Obj) Obj->SetActive(gameState().gamesPos == PlayFlowPos::INGAME);
}

}  // namespace skip
