#include "effects/places/Conditions.h"

#include <algorithm>

#include "data/state/GameState.h"
#include "data/tables/SongData.h"
#include "engine/core/Engine.h"
#include "engine/core/Registered.h"
#include "engine/render/ParticleSystem.h"
#include "engine/render/Renderer.h"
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
static const Registered<LowLevelAutoDisable> registeredLow{
    "LowLevelAutoDisable",
    {Field("needAlwaysExcute", &LowLevelAutoDisable::needAlwaysExcute),
     Field("needHardDisable", &LowLevelAutoDisable::needHardDisable)}};
static const Registered<LowLevelParticleSystemModifyer> registeredModifyer{
    "LowLevelParticleSystemModifyer",
    {Field("burstMin", &LowLevelParticleSystemModifyer::burstMin),
     Field("burstMax", &LowLevelParticleSystemModifyer::burstMax)}};
static const Registered<SceneActive> registeredActive{"SceneActive"};
static const Registered<SceneVariantSwitch> registeredVariant{
    "SceneVariantSwitch", {Field("Obj", &SceneVariantSwitch::Obj)}};
static const Registered<ImportantFestivals> registeredFestivals{
    "ImportantFestivals", {Field("type", &ImportantFestivals::type)}};
static const Registered<FPStest> registeredTest{"FPStest", {Field("ID", &FPStest::ID)}};
static const Registered<ShowNewTrail> registeredTrail{"ShowNewTrail"};
static const Registered<SuDuXian> registeredWind{"SuDuXian", {Field("Obj", &SuDuXian::Obj)}};

namespace {
constexpr int kOpenIce = 2011, kInk = 2012;  // where the forest is gone
}

void LowPhoneOff::OnCreated() {
  if (gameState().GetMemoryLevel() <= static_cast<float>(level)) object().SetActive(false);
}

void MemoryLevelOff::OnCreated() {
  if (gameState().GetMemoryLevel() <= static_cast<float>(G)) object().SetActive(false);
}

void PhoneActiveByG::OnStarted() {
  object().SetActive((gameState().DeviceLevel() <= level) != reverse);
}

void LowLevelAutoDisable::OnCreated() {
  if (gameState().IsLowLevel) object().SetActive(false);
}

void LowLevelAutoDisable::OnEnabled() {
  const auto& song = gameState().playSong;
  if (needHardDisable && song && song->IsHard() == 1) object().SetActive(false);
}

void LowLevelAutoDisable::OnFrame() {
  if (needAlwaysExcute && gameState().IsLowLevel) object().SetActive(false);
}

void LowLevelParticleSystemModifyer::OnStarted() {
  auto* particles = object().Get<ParticleSystem>();
  if (!particles || !gameState().IsLowLevel) return;
  const int count = Random(engine().renderer->NextSeed()).Between(burstMin, burstMax);
  const auto exactly = static_cast<float>(count);
  if (particles->bursts.empty()) particles->bursts.emplace_back();
  particles->bursts[0] = {0, {exactly, exactly}};
}

void SceneActive::OnEnabled() {
  const int place = gameState().sceneId;
  if (place == kOpenIce || place == kInk) object().SetActive(false);
}

void SceneVariantSwitch::SetObj() {
  for (Object* child : object().Children()) Obj.push_back(child);
}

void SceneVariantSwitch::OnCreated() {
  for (std::size_t i = 0; i < Obj.size(); ++i)
    if (Obj[i]) Obj[i]->SetActive(static_cast<int>(i) == gameState().SceneSCId);
}

void ImportantFestivals::OnEnabled() {
  object().SetActive(static_cast<int>(type) == gameState().FestivalsType);
}

void FPStest::OnEnabled() {
  const std::vector<int>& tests = gameState().FPSlist;
  if (std::find(tests.begin(), tests.end(), ID) != tests.end()) object().SetActive(false);
}

void ShowNewTrail::OnCreated() { object().SetActive(PlayStats::Instance().ComboCountEnough()); }

void SuDuXian::OnCreated() {
  EventBus::Subscribe(EventNames::GamePos, *this, &SuDuXian::ChangeGamePos);
  ChangeGamePos();
}

void SuDuXian::ChangeGamePos() {
  if (Obj) Obj->SetActive(gameState().gamesPos == PlayFlowPos::INGAME);
}

}  // namespace skip
