/*
 * Lets a burst return itself to the pool once it is over, and plays the particle systems below an
 * object when a ChangeWeather event of the burst kind arrives.
 */
#include "gameplay/SongPieces.h"

#include "engine/core/Engine.h"
#include "engine/core/Pool.h"
#include "engine/core/Registered.h"
#include "engine/render/Animator.h"
#include "engine/render/ParticleSystem.h"
#include "gameplay/road/BlockTrigger.h"
#include "shell/core/EventBus.h"

namespace skip {

static const Registered<PlayHitEffect> registeredEffect{
    "PlayHitEffect", {Field("Prefect", &PlayHitEffect::Prefect)}};
static const Registered<QipaoPlay> registeredBurst{"QipaoPlay"};

void PlayHitEffect::OnFrame() {
  const Animator* animator = object().GetBelow<Animator>();
  // Where there is an animator, it alone decides: at 0.9 the burst stays, past 1 it goes back even
  // if particles are still flying.
  const bool over = animator ? animator->NormalizedTime() > 1 : ParticlesHaveStopped(object());
  if (over) engine().pool->Recycle(&object());
}

void PlayHitEffect::ShowPrefect(bool shown) {
  if (Prefect) Prefect->SetActive(shown);
}

void QipaoPlay::OnStarted() {
  EventBus::Subscribe(EventNames::ChangeWeather, *this, &QipaoPlay::ChangeWeather);
}

void QipaoPlay::ChangeWeather(int kind) {
  if (kind != BlockTrigger::kWeatherBurst) return;
  std::vector<ParticleSystem*> bursts;
  object().CollectBelow(bursts);
  for (ParticleSystem* burst : bursts) burst->Play();
}

}  // namespace skip
