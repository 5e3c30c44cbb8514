#include "engine/render/Atmosphere.h"

#include "engine/core/Engine.h"
#include "engine/core/Registered.h"
#include "engine/render/Renderer.h"

namespace skip {

void Light::OnEnabled() { engine().renderer->lights.Add(*this); }
void Light::OnDisabled() { engine().renderer->lights.Remove(*this); }
Light* Light::Current() { return engine().renderer->lights.First(); }

void Fog::OnEnabled() { engine().renderer->fogs.Add(*this); }
void Fog::OnDisabled() { engine().renderer->fogs.Remove(*this); }
Fog* Fog::Current() { return engine().renderer->fogs.First(); }

static const Registered<Light> registeredLight{"Light", {Field("color", &Light::color)}};
static const Registered<Fog> registeredFog{
    "Fog", {Field("color", &Fog::color), Field("from", &Fog::from), Field("to", &Fog::to)}};

}  // namespace skip
