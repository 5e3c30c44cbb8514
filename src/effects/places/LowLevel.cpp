/*
 * Lightens a scene by the IsLowLevel flag of the game state: one component switches its object
 * off, the other rewrites a particle burst at the start. Hiding can happen at creation, at
 * enabling or by message, and `hidden` remembers whether there is something to bring back.
 */
#include "effects/places/LowLevel.h"

#include "data/state/GameState.h"
#include "data/tables/SongData.h"
#include "engine/core/Engine.h"
#include "engine/core/Registered.h"
#include "engine/render/ParticleSystem.h"
#include "shell/MessageNames.h"

namespace skip {

static const Registered<LowLevelAutoDisable> autoDisable{
    "LowLevelAutoDisable",
    {Field("needAlwaysExcute", &LowLevelAutoDisable::needAlwaysExcute),
     Field("needHardDisable", &LowLevelAutoDisable::needHardDisable)}};
static const Registered<LowLevelParticleSystemModifyer> modifyer{
    "LowLevelParticleSystemModifyer",
    {Field("burstMin", &LowLevelParticleSystemModifyer::burstMin),
     Field("burstMax", &LowLevelParticleSystemModifyer::burstMax)}};

void LowLevelAutoDisable::OnCreated() {
  if (gameState().IsLowLevel) Hide();
  if (!needAlwaysExcute) return;
  engine().messages->Listen(MessageNames::VisualEffects, *this, [this](bool on) {
    if (!on) return Hide();
    // An object that was already off when it was hidden stays off.
    if (std::exchange(hidden, false)) object().SetActive(true);
  });
}

void LowLevelAutoDisable::OnEnabled() {
  const auto& song = gameState().playSong;
  const bool hard = needHardDisable && song && ChosenMode() == SongMode::Hard;
  if (hard || (needAlwaysExcute && gameState().IsLowLevel)) Hide();
}

void LowLevelAutoDisable::Hide() {
  // A second Hide finds the object inactive; without the `or` it would forget the first, and the
  // object would not come back.
  hidden = hidden || object().ActiveSelf();
  object().SetActive(false);
}

void LowLevelParticleSystemModifyer::OnStarted() {
  auto* particles = object().Get<ParticleSystem>();
  if (!particles || !gameState().IsLowLevel) return;
  const auto least = static_cast<float>(burstMin), most = static_cast<float>(burstMax);
  // `front` needs an element. Later bursts keep their numbers.
  if (particles->bursts.empty()) particles->bursts.emplace_back();
  particles->bursts.front() = {0, {least, most}};
}

}  // namespace skip
