/*
 * Fits ornaments, lines, dots and panes to the size of a text or another graphic. Each component
 * arranges itself once at the start and again whenever its source reports `resized` or `redrawn`.
 * The helpers in the unnamed namespace measure the words, so that ornaments, lines and dots agree
 * on how long a text is.
 */
#include "ui/parts/TextFrame.h"

#include "engine/core/Log.h"
#include "engine/core/Registered.h"
#include "engine/ui/Rect.h"
#include "engine/ui/Text.h"

namespace skip {

static const Registered<TextGetSize> registeredEnds{
    "TextGetSize",
    {Field("leftPoint", &TextGetSize::leftPoint), Field("rightPoint", &TextGetSize::rightPoint),
     Field("offset", &TextGetSize::offset)}};
static const Registered<TextUnderLine> registeredLine{"TextUnderLine"};
static const Registered<LineGetSize> registeredOther{"LineGetSize",
                                                     {Field("LinePoint", &LineGetSize::LinePoint)}};
static const Registered<TextLink> registeredLink{"TextLink",
                                                 {Field("linkText", &TextLink::linkText)}};
static const Registered<UGUISizeAutoChange> registeredPane{
    "UGUISizeAutoChange",
    {Field("target", &UGUISizeAutoChange::target), Field("top", &UGUISizeAutoChange::top),
     Field("bottom", &UGUISizeAutoChange::bottom), Field("left", &UGUISizeAutoChange::left),
     Field("right", &UGUISizeAutoChange::right)}};

namespace {
// Capped on each axis by the text's own rect: words 300 wide in a rect of 200 count as 200.
// Without a text the size is zero, which makes a stretched line zero wide.
Vec2 SizeOf(const Text* text) {
  if (!text) return Vec2(0);
  return glm::min(Vec2(text->PreferredWidth(), text->PreferredHeight()),
                  text->object().GetRect()->Size());
}
Text* WordsOver(const Object& line) { return line.Parent() ? line.Parent()->Get<Text>() : nullptr; }
void Stretch(Object& line, const Text* words) {
  Rect& rect = line.EnsureRect();
  rect.SetSize({SizeOf(words).x, rect.Height()});
}
}  // namespace

Vec2 TextGetSize::GetSize() const { return SizeOf(object().Get<Text>()); }

void TextGetSize::OnCreated() {
  auto* words = object().Get<Text>();
  if (!words || !leftPoint || !rightPoint) return;
  words->resized.Add(*this, [this] { Arrange(); });
  Arrange();
}

// Needs both points, which OnCreated has checked before it calls this or listens. Words 120 wide
// with an offset of 10 put them at -70 and 70.
void TextGetSize::Arrange() {
  const float reach = GetSize().x / 2 + offset;
  leftPoint->EnsureRect().SetAnchoredPosition({-reach, 0});
  rightPoint->EnsureRect().SetAnchoredPosition({reach, 0});
}

void TextUnderLine::OnCreated() {
  if (Text* words = WordsOver(object())) words->resized.Add(*this, [this] { Refresh(); });
  Refresh();
}

void TextUnderLine::Refresh() { Stretch(object(), WordsOver(object())); }

void LineGetSize::OnCreated() {
  auto* words = object().Get<Text>();
  if (!words || !LinePoint) return;
  const auto stretch = [this, words] {
    // Asked again at each redraw, as the line may have gone since OnCreated.
    if (LinePoint) Stretch(*LinePoint, words);
  };
  words->redrawn.Add(*this, stretch);
  stretch();
}

void TextLink::OnStarted() {
  if (!linkText) return;
  constexpr Vec2 kBelow{0, -15};
  // Letters refer to nothing that would have to be copied with them.
  struct : Twins {
    Object* Of(Object*) const override { return nullptr; }
    Component* Of(Component*) const override { return nullptr; }
  } none;
  dots = &Object::Create("dots", &linkText->object()).Add<Text>();
  ComponentType::Of(typeid(Text)).CopyFields(*linkText, *dots, none);
  // The dots are a child of the text and must not take its touches.
  dots->hit = false;
  dots->SetOverflow(TextOverflow::Show);
  dots->SetText(".");
  // Measured while the text is a single dot; CreateLink divides by this width, so it has to come
  // first.
  apart = dots->PreferredWidth();
  Rect& row = dots->object().EnsureRect();
  row.SetAnchors(Vec2(0), Vec2(1));
  // The same offset at both corners moves the row 15 down without changing its size, which follows
  // the text through the anchors.
  row.SetOffsets(kBelow, kBelow);
  linkText->redrawn.Add(*this, [this] { CreateLink(); });
  CreateLink();
}

// One more than the words are long: the last letter stands on dots, too.
void TextLink::CreateLink() {
  if (apart <= 0) return;  // letters without a size
  // Words 100 wide and a dot of 7 give 14, and one more makes 15 dots.
  const int count = RoundToInt(SizeOf(linkText.Get()).x / apart) + 1;
  dots->SetText(std::string(static_cast<std::size_t>(count), '.'));
}

void UGUISizeAutoChange::OnCreated() {
  if (!target) return Log::Error(object().Name() + " has no target whose size it could take");
  target->redrawn.Add(*this, [this] { Fit(); });
  Fit();
}

// Sets the size alone, not the place: a target of 200 by 40 with margins of 10 at the sides and 5
// above and below gives 220 by 50.
void UGUISizeAutoChange::Fit() {
  const Vec2 margins(left + right, bottom + top);
  object().EnsureRect().SetSize(target->object().EnsureRect().Size() + margins);
}

}  // namespace skip
