/*
 * Shows or hides the extra of a perfect hit, and hands the object back to the pool when its effect
 * has ended.
 */
#include "effects/hits/PlayHitEffect.h"

#include "engine/core/Engine.h"
#include "engine/core/Pool.h"
#include "engine/core/Registered.h"
#include "engine/render/ParticleSystem.h"

namespace skip {

static const Registered<PlayHitEffect> registered{"PlayHitEffect",
                                                  {Field("Prefect", &PlayHitEffect::Prefect)}};

void PlayHitEffect::OnCreated() {
  // With no such child the animator stays empty, and OnFrame goes by the particles instead.
  if (const Object* child = object().Find("animation")) animator = child->Get<Animator>();
}

void PlayHitEffect::PlayAnim() {
  if (Prefect) Prefect->SetActive(true);
}

void PlayHitEffect::ResetState() {
  if (Prefect) Prefect->SetActive(false);
}

void PlayHitEffect::OnFrame() {
  if (animator ? animator->NormalizedTime() > 1 : ParticlesHaveStopped(object()))
    engine().pool->Recycle(&object());
}

}  // namespace skip
