#include "engine/core/Object.h"
#include "engine/core/Registered.h"
#include "engine/ui/Rect.h"

namespace skip {
namespace {

// A row that somebody adds to home. Everything below it makes room, as long as it is shown.
class HomeRow : public Component {
 public:
  float room = 0;  // units, with the gap to the next one

  void OnStarted() override {
    stands = true;
    OnEnabled();
  }
  void OnEnabled() override {
    if (stands && !std::exchange(takesRoom, true)) PushDown(room);
  }
  // Home itself may be hidden with all its rows: then they stay where they are.
  void OnDisabled() override {
    if (!object().ActiveSelf() && std::exchange(takesRoom, false)) PushDown(-room);
  }

 private:
  // Of two rows at one place the later one is below.
  void PushDown(float units) const {
    constexpr float kGap = 24;  // with which a list may begin
    const float top = object().GetRect()->UpperRightOffset().y;
    bool later = false;
    for (Object* other : object().Parent()->Children()) {
      if (other == &object()) later = true;
      Rect& place = other->EnsureRect();
      const Vec2 low = place.LowerLeftOffset(), high = place.UpperRightOffset();
      if (other == &object() || place.AnchorMax().y != 1 || high.y > top + kGap ||
          (high.y == top && !later))
        continue;
      const bool hangs = place.AnchorMin().y == 1;  // else it is stretched
      place.SetOffsets(hangs ? low - Vec2(0, units) : low, high - Vec2(0, units));
    }
  }
  bool stands = false, takesRoom = false;
};
const Registered<HomeRow> registered{"HomeRow", {Field("room", &HomeRow::room)}};

}  // namespace
}  // namespace skip
