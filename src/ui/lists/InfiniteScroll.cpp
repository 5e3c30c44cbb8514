/*
 * Lays out a long list with a small pool of views that are reused as it scrolls. InitData() has to
 * come first: it finds the scroll area, measures all items through OnHeight, makes the views and
 * fills them. From then on each move of the area runs Follow(), which passes the items from
 * FirstAt() on to Show(), and that asks OnFill only where a view changes its item. `shown`
 * remembers the item of each view, and FillFrom() forgets part of it to force a new fill.
 */
#include "ui/lists/InfiniteScroll.h"

#include <algorithm>
#include <numeric>

#include "engine/core/Engine.h"
#include "engine/core/Input.h"
#include "engine/core/Registered.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Groups.h"
#include "engine/ui/Rect.h"
#include "engine/ui/ScrollArea.h"
#include "engine/ui/UiSystem.h"

namespace skip {

static const Registered<InfiniteScroll> registered{
    "InfiniteScroll",
    {
        Field("ItemTemplate", &InfiniteScroll::ItemTemplate),
        Field("Type", &InfiniteScroll::Type),
        Field("extendCount", &InfiniteScroll::extendCount),
        Field("TopPadding", &InfiniteScroll::TopPadding),
        Field("BottomPadding", &InfiniteScroll::BottomPadding),
        Field("LeftPadding", &InfiniteScroll::LeftPadding),
        Field("RightPadding", &InfiniteScroll::RightPadding),
        Field("ItemSpacing", &InfiniteScroll::ItemSpacing),
        Field("IsPullTop", &InfiniteScroll::IsPullTop),
        Field("IsPullBottom", &InfiniteScroll::IsPullBottom),
        Field("IsPullLeft", &InfiniteScroll::IsPullLeft),
        Field("IsPullRight", &InfiniteScroll::IsPullRight),
        Field("PullLabel", &InfiniteScroll::PullLabel),
        Field("ReleaseLabel", &InfiniteScroll::ReleaseLabel),
        Field("LabelOffset", &InfiniteScroll::LabelOffset),
        Field("PullValue", &InfiniteScroll::PullValue),
    }};

namespace {
constexpr double kMovePause = 0.5;  // seconds between two moves
}

// The owner may come before the list has ever been shown.
void InfiniteScroll::InitOnce() {
  if (area) return;
  area = object().Get<ScrollArea>();
  area->moved.Add(*this, [this](const Vec2&) {
    Follow();
    if (OnPull) UpdatePull();
  });
  if (auto* view = area->Viewport().Get<Graphic>())
    view->redrawn.Add(*this, [this] { RefreshViews(); });
}

Rect& InfiniteScroll::Content() const { return area->Content()->EnsureRect(); }

// Downward the content moves up, so its place grows; to the right it moves left.
float InfiniteScroll::CurrentPosition() const {
  const Vec2 place = Content().AnchoredPosition();
  return Type == 0 ? place.y : -place.x;
}

void InfiniteScroll::SetOffset(float offset) {
  Vec2 place = Content().AnchoredPosition();
  place[Axis()] = Type == 0 ? offset : -offset;
  Content().SetAnchoredPosition(place);
}

// A running sum of sizes and spacing. Two rows of 240 with the default padding of 10 and spacing
// of 2 start at 10 and 252, the extra slot at 494; if OnHeight gives 0 for it, the content is 494
// + 0 + 10 = 504 long.
void InfiniteScroll::Measure() {
  const int before = Type == 0 ? TopPadding : LeftPadding;
  const int behind = Type == 0 ? BottomPadding : RightPadding;
  const int slots = Type == 0 ? count + 1 : count;
  starts.resize(static_cast<std::size_t>(slots));
  sizes.resize(starts.size());
  float end = static_cast<float>(before);
  for (int i = 0; i < slots; ++i) {
    if (i > 0) end += static_cast<float>(ItemSpacing);
    starts[i] = end;
    sizes[i] = static_cast<float>(OnHeight(i));
    end += sizes[i];
  }
  Vec2 size = Content().Size();
  size[Axis()] = end + static_cast<float>(behind);
  Content().SetSize(size);
}

// Rows that fit, by their average size, plus extendCount: a view of 1000 and rows of 240 give 4.2,
// rounded to 4, plus 4 = 8. Below an average of 1 the present number is returned, which also
// avoids a division by 0.
std::size_t InfiniteScroll::NeededViews() const {
  const float all = std::accumulate(sizes.begin(), sizes.end(), 0.0f);
  const float average = sizes.empty() ? 0 : std::floor(all / static_cast<float>(sizes.size()));
  if (average < 1) return views.size();  // an empty list says nothing of its rows
  const float room = area->Viewport().EnsureRect().Size()[Axis()];
  return static_cast<std::size_t>(extendCount + RoundToInt(room / average));
}

void InfiniteScroll::CreateViews() {
  for (const std::size_t needed = NeededViews(); views.size() < needed;) {
    Object& view = ItemTemplate->Instantiate(area->Content());
    Rect& rect = view.EnsureRect();
    rect.SetPivot(Type == 0 ? Vec2(0.5f, 1) : Vec2(0, 0.5f));
    rect.SetAnchors(Vec2(0, Type == 0 ? 1 : 0), Vec2(Type == 0 ? 1 : 0, 1));
    rect.SetOffsets(Vec2(0), Vec2(0));
    views.push_back(&view);
  }
}

void InfiniteScroll::InitData(int newCount) {
  InitOnce();
  count = newCount;
  Measure();
  CreateViews();
  SetOffset(0);
  // Speed left from before would carry the fresh list away from its start.
  area->Stop();
  FillFrom(0);
}

void InfiniteScroll::FillFrom(int item) {
  shown.resize(views.size(), -1);
  // Items from `item` on are forgotten, so Show() fills them again; views of earlier items keep
  // what they hold.
  std::replace_if(
      shown.begin(), shown.end(), [item](int was) { return was >= item; }, -1);
  Follow();
  // Views that got no item, as in a list shorter than the pool, are switched off.
  for (std::size_t slot = 0; slot < views.size(); ++slot) views[slot]->SetActive(shown[slot] >= 0);
}

// One item before the first that reaches into the view.
int InfiniteScroll::FirstAt(float offset) const {
  // With starts 10, 252, 494, 736 and offset 500, three starts are not beyond it, so item 2 holds
  // the offset and 3 - 2 = 1 is returned.
  const auto past = std::upper_bound(starts.begin(), starts.end(), offset);
  return std::max(0, static_cast<int>(past - starts.begin()) - 2);
}

void InfiniteScroll::Follow() {
  const int first = FirstAt(CurrentPosition());
  // Without views the range is empty, so Show() never divides by zero.
  const int end = std::min(count, first + static_cast<int>(views.size()));
  for (int item = first; item < end; ++item) Show(item);
}

void InfiniteScroll::Show(int item) {
  // Each item has a fixed slot: with 8 views item 11 goes to view 3, as item 3 is out of the range
  // by then.
  const std::size_t slot = static_cast<std::size_t>(item) % views.size();
  if (std::exchange(shown[slot], item) == item) return;
  Object& view = *views[slot];
  view.SetActive(true);
  view.SetName(std::to_string(item));
  Rect& rect = *view.GetRect();
  Vec2 place = rect.AnchoredPosition(), size = rect.SizeDelta();
  place[Axis()] = Type == 0 ? -starts[item] : starts[item];
  size[Axis()] = sizes[item];
  rect.SetAnchoredPosition(place);
  rect.SetSizeDelta(size);
  if (OnFill) OnFill(item, view);
}

void InfiniteScroll::UpdatePos(float offset) {
  SetOffset(offset);
  Follow();
}

void InfiniteScroll::ShowItem(int index) {
  const Object& view = area->Viewport();
  const auto* mask = view.Get<RectMask>();
  const float fadeBefore = mask ? mask->fadeAbove : 0, fadeBehind = mask ? mask->fadeBelow : 0;
  const float end = starts[index] + sizes[index] + fadeBehind;
  const float most = std::max(starts[index] - fadeBefore, 0.0f);
  // For an item from 494 to 734 in a view of 600 without fades, least is 134 and most 494: from
  // offset 0 the list moves to 134, from 1000 to 494. An item taller than the view would push
  // least past most; min() prevents that, and the item shows its start.
  const float least = std::min(end - view.GetRect()->Size()[Axis()], most);
  UpdatePos(std::clamp(CurrentPosition(), least, most));
}

void InfiniteScroll::RefreshViews() {
  const std::size_t needed = NeededViews();
  if (views.size() == needed) return;
  for (; views.size() > needed; views.pop_back()) views.back()->Destroy();
  CreateViews();
  // The slot depends on the size of the pool, so after a change the old places no longer hold and
  // all is filled anew.
  FillFrom(0);
}

void InfiniteScroll::Recycle(int index) {
  --count;
  Measure();
  // The pool keeps its size here, so items before `index` stay in their slots.
  FillFrom(index);
}

void InfiniteScroll::ApplyDataTo(int newCount, int added, Direction end) {
  const float offset = CurrentPosition();
  count = newCount;
  Measure();
  CreateViews();
  const bool before = end == Direction::Top || end == Direction::Left;
  // Items added in front push the rest on: three rows of 240 with a spacing of 2 make 726, and the
  // offset grows by as much.
  SetOffset(before ? offset + starts[added] - starts[0] : offset);
  FillFrom(0);
}

// --- moves

// A finger would reach it.
bool InfiniteScroll::IsInFront() const {
  const Vec2 middle = area->Viewport().EnsureRect().Pixels().Center();
  const Object* touched = engine().ui->Touched(middle);
  return touched && (touched == &object() || touched->IsBelow(object()));
}

void InfiniteScroll::OnFrame() {
  if (Type != 0) return;
  const auto pressed = [](std::string_view key) { return engine().input->KeyDown(key); };
  const int pages = int{pressed("PageDown")} - int{pressed("PageUp")};
  const bool toTop = pressed("Home"), toBottom = pressed("End");
  // The area is null until InitData() has run.
  if ((pages == 0 && toTop == toBottom) || !area || !IsInFront()) return;

  if (toTop) return MoveToSide(Direction::Top);
  if (toBottom) return MoveToSide(Direction::Bottom);
  const float view = area->Viewport().GetRect()->Height();
  const float hidden = Content().Height() - view;
  // Position runs from 1 at the top to 0: with a content of 2000 and a view of 600, one page down
  // takes off 600 / 1400 = 0.43.
  if (hidden > 0)
    MoveToTarget(Clamp01(area->Position(1) - static_cast<float>(pages) * view / hidden));
}

bool InfiniteScroll::MayMove() {
  const double now = engine().clock.RealNow();
  // A negative lastMove means that there was no move yet, so the first one is let through.
  if (lastMove >= 0 && now - lastMove < kMovePause) return false;
  lastMove = now;
  return true;
}

void InfiniteScroll::MoveToSide(Direction side) {
  const bool toZero = side == (Type == 0 ? Direction::Bottom : Direction::Left);
  if (MayMove()) Run(Move(toZero ? 0 : 1, 1, 0));
}

void InfiniteScroll::MoveToTarget(float position) {
  if (MayMove()) Run(Move(position, 2, 100));
}

// The speed that is left at the end lets the list settle softly.
Sequence InfiniteScroll::Move(float to, float length, float speedTo) {
  const int axis = Axis();
  const float from = area->Position(axis);
  const float way = to == 1 || to > from ? -1.0f : 1.0f;  // of the content
  float speed = 50;
  // Four times the frame time, so length 1 lasts a quarter of a second and length 2 a half.
  for (float t = 0; t <= length; t += engine().clock.FrameTime() * 4) {
    speed = Lerp(speed, speedTo, t);
    area->SetPosition(axis, Lerp(from, to, t));
    area->velocity[axis] = way * speed;
    co_await NextFrame{};
  }
  area->SetPosition(axis, to);
  area->velocity[axis] = way * std::max(speed, 50.0f);
}

}  // namespace skip
