/*
 * Sets the chosen theme when a place is created and, when it is destroyed, has templates and
 * renderer forget its folder.
 */
#include "effects/places/Place.h"

#include "data/state/GameState.h"
#include "engine/core/Engine.h"
#include "engine/core/Prototype.h"
#include "engine/core/Registered.h"
#include "engine/render/Renderer.h"

namespace skip {

static const Registered<Place> registered{
    "Place", {Field("folder", &Place::folder), Field("theme", &Place::theme)}};

bool Place::IsWhole() const {
  // Without a folder there is nothing to wait for.
  return folder.empty() || engine().renderer->materials.AreWhole(folder);
}

void Place::OnCreated() { gameState().SelectedTheme = theme; }

void Place::OnDestroyed() {
  if (folder.empty()) return;  // the lake's things are everybody's
  engine().templates->Forget(folder);
  engine().renderer->Forget(folder);
}

}  // namespace skip
