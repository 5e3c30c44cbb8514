/*
 * Keeps screens clear of a camera notch: SetCanvasBounds lowers the top anchor of its panel as the
 * depth changes, AlwaysTop shifts its object once at creation.
 */
#include "ui/parts/Notch.h"

#include "engine/core/Engine.h"
#include "engine/core/Registered.h"
#include "engine/host/Device.h"
#include "engine/ui/Rect.h"

namespace skip {

static const Registered<SetCanvasBounds> registered{"SetCanvasBounds",
                                                    {Field("panel", &SetCanvasBounds::panel)}};
static const Registered<AlwaysTop> registeredTop{"AlwaysTop"};

void SetCanvasBounds::OnFrame() {
  const float taken = static_cast<float>(engine().device->NotchDepth()) / engine().Height();
  // keptFree starts at 0, so without a notch the authored anchors stay untouched.
  if (std::exchange(keptFree, taken) == taken) return;
  Rect& column = panel->EnsureRect();
  // A notch of 100 in a height of 2000 puts the top at 0.95.
  column.SetAnchors(column.AnchorMin(), {column.AnchorMax().x, 1 - taken});
}

void AlwaysTop::OnCreated() {
  if (engine().device->NotchDepth() > 0) object().EnsureRect().SetAnchoredPosition({0, 22.9f});
}

}  // namespace skip
