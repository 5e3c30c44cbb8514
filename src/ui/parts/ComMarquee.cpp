/*
 * Slides a text that is wider than its place. Measure sets the text back to its beginning and
 * works out the overflow and the side it starts from; OnFrame then rests, moves and turns round at
 * either end, and FadeSides follows each move. A new width, text size or reading direction leads
 * to a new Measure.
 */
#include "ui/parts/ComMarquee.h"

#include "engine/core/Registered.h"
#include "engine/ui/Groups.h"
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
  rect.SetSizeDelta({std::max(room, wanted + 1), 0});
  // It begins with its first letter, whichever way the screen around it is read.
  mirrored = Rect::Mirrored();
  const int end = static_cast<int>(graphic->GetText().size());
  const bool leftwards = graphic->CaretAt(0) > graphic->CaretAt(end);
  // With this sign OnFrame can count x alike for both directions: 0 is the beginning, and below 0
  // lies what comes later in the text.
  way = leftwards == mirrored ? 1.0f : -1.0f;
  const float start = way > 0 ? 0 : 1;
  rect.SetAnchors({start, 0}, {start, 1});
  rect.SetPivot({start, 0.5f});
  rect.SetAnchoredPosition(Vec2(0));
  FadeSides();
}

void ComMarquee::FadeSides() {
  auto* mask = object().Get<RectMask>();
  if (!mask || mask->fadeAside <= 0) return;
  const Box room = object().GetRect()->Local(), text = graphic->object().GetRect()->Local();
  const float at = graphic->object().LocalPosition().x;
  // How far the text reaches past each edge. With fadeAside 20, 5 hidden units fade that side by a
  // quarter.
  const Vec2 hidden{room.min.x - at - text.min.x, at + text.max.x - room.max.x};
  mask->sides = glm::clamp(hidden / mask->fadeAside, 0.0f, 1.0f);
}

void ComMarquee::OnFrame() {
  if (object().GetRect()->Width() != room || Rect::Mirrored() != mirrored) Measure();
  // An Index of -1 never gets to 0, because only positive turns are counted down.
  if (overflow <= 0 || turns == 0 || --rest > 0) return;
  Rect& rect = graphic->object().EnsureRect();
  const float x = way * rect.AnchoredPosition().x + direction * speed;
  rect.SetAnchoredPosition({way * x, 0});
  FadeSides();
  // With overflow 50 and padding 10 it turns at -60 and then at 10.
  if (direction < 0 ? x > -overflow - padding : x < padding) return;
  if (direction > 0 && turns > 0) --turns;
  direction = -direction;
  rest = kRest;
}

}  // namespace skip
