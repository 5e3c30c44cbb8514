#include "guests/pebbleStrip/ComWeapon.h"

#include "engine/core/Registered.h"
#include "ui/shop/UIEquItem.h"

namespace skip {

static const Registered<ComWeapon> registered{"ComWeapon"};

static constexpr int kLimited = 5;  // an UnlockType

void ComWeapon::OnCreated() {
  card = object().Get<UIEquItem>();
  card->drawn.Add(
      *this, [this] { card->SetShown("limitedMark", card->Pebble()->UnlockType == kLimited); });
}

void ComWeapon::SetSelected(bool show) { card->SetShown("selected", show); }

}  // namespace skip
