#include "ui/parts/ComMarquee.h"

#include "engine/core/Registered.h"
#include "engine/ui/Rect.h"
#include "engine/ui/Text.h"

namespace skip {

static const Registered<ComMarquee> registered{
    "ComMarquee",
    {Field("graphic", &ComMarquee::graphic), Field("speed", &ComMarquee::speed),
     Field("padding", &ComMarquee::padding), Field("Index", &ComMarquee::Index)}};

namespace {
constexpr int kRest = 90;
}

void ComMarquee::OnCreated() {
  graphic->resized.Add(*this, [this] { Measure(); });
  Measure();
}

void ComMarquee::Measure() {
  Rect& rect = graphic->object().EnsureRect();
  room = object().EnsureRect().Width();
  const float wanted = graphic->PreferredWidth();
  overflow = std::max(0.0f, wanted - room);
  turns = Index;
  direction = -1;
  rest = kRest;
  rect.SetAnchors({0, 0}, {0, 1});
  rect.SetPivot({0, 0.5f});
  rect.SetSizeDelta({std::max(room, wanted + 1), 0});
  rect.SetAnchoredPosition(Vec2(0));
}

void ComMarquee::OnFrame() {
  if (object().GetRect()->Width() != room) Measure();
  if (overflow <= 0 || turns == 0 || --rest > 0) return;
  Rect& rect = graphic->object().EnsureRect();
  const float x = rect.AnchoredPosition().x + direction * speed;
  rect.SetAnchoredPosition({x, 0});
  if (direction < 0 ? x > -overflow - padding : x < padding) return;
  if (direction > 0 && turns > 0) --turns;
  direction = -direction;
  rest = kRest;
}

}  // namespace skip
