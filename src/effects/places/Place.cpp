#include "effects/places/Place.h"

#include "engine/core/Engine.h"
#include "engine/core/Prototype.h"
#include "engine/core/Registered.h"
#include "engine/render/Renderer.h"

namespace skip {

static const Registered<Place> registered{"Place", {Field("folder", &Place::folder)}};

bool Place::IsWhole() const { return engine().renderer->materials.AreWhole(folder); }

void Place::OnDestroyed() {
  engine().templates->Forget(folder);
  engine().renderer->Forget(folder);
}

}  // namespace skip
