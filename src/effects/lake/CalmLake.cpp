/*
 * Shows the lake's view while no main camera is active, and hides it otherwise.
 */
#include "effects/lake/CalmLake.h"

#include "engine/core/Registered.h"

namespace skip {

static const Registered<CalmLake> registered{
    "CalmLake", {Field("view", &CalmLake::view), Field("camera", &CalmLake::camera)}};

// Settled at once, without waiting for the first late step.
void CalmLake::OnCreated() { OnLateStep(); }

void CalmLake::OnLateStep() {
  const Camera* main = Camera::Main();
  if (view) view->SetActive(!main || !main->IsActiveAndEnabled());
}

}  // namespace skip
