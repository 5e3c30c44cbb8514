/*
 * Writes its colour into the drawable's overrides when enabled; a later change of the field shows
 * only after another enabling.
 */
#include "effects/lake/Tint.h"

#include "engine/core/Registered.h"
#include "engine/render/Drawable.h"

namespace skip {

static const Registered<Tint> registered{"Tint", {Field("color", &Tint::color)}};

void Tint::OnEnabled() {
  if (auto* drawable = object().Get<Drawable>())
    drawable->Overrides().Set("color", Vec4(color.r, color.g, color.b, color.a));
}

}  // namespace skip
