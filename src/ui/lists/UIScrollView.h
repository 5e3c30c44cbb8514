#pragma once

#include <vector>

#include "engine/ui/Layout.h"
#include "engine/ui/ScrollArea.h"
#include "engine/ui/UiTweens.h"
#include "ui/lists/UIListItem.h"

namespace skip {

enum class ScrollViewStyle { horizontal, vertical, grid };

// A short list: a row T for each thing it shows, all of them alive, as the layout group of
// `content` has them. Long ones are InfiniteScroll's.
template <class T>
class UIScrollView {
 public:
  // The style is for a content that has no group of its own yet.
  explicit UIScrollView(Object& content, ScrollArea* area = nullptr,
                        ScrollViewStyle style = ScrollViewStyle::vertical)
      : content(&content), area(area), mStyle(style) {
    EnsureGroup();
    if (!area || mStyle == ScrollViewStyle::grid) return;
    area->horizontal = mStyle == ScrollViewStyle::horizontal;
    area->vertical = !area->horizontal;
  }

  template <class Data>
  T& AddItem(Data data, const std::string& name = "") {
    T& item = UIWidget::Create<T>(content.Get());
    if (!name.empty()) item.object().SetName(name);
    item.SetData(std::move(data));
    if (elementSize != Vec2(0)) item.SetSize(elementSize);
    items.push_back(&item);
    return item;
  }
  // A row that lies in the content already.
  template <class Data>
  T& AddItem(Data data, Object& existing) {
    T& item = UIWidget::Attach<T>(existing);
    item.SetData(std::move(data));
    if (IndexOf(item) < 0) items.push_back(&item);
    return item;
  }
  // With `findExisting` the rows that are there already are filled first.
  template <class List>
  void AddItems(const List& list, bool findExisting = false) {
    const int there = findExisting ? content->ChildCount() : 0;
    BeginUpdate();
    int next = 0;
    for (const auto& data : list) {
      while (next < there && !content->Child(next).template Get<T>()) ++next;
      next < there ? AddItem(data, content->Child(next++)) : AddItem(data);
    }
    EndUpdate();
  }

  // --- those that are there, in their order
  const std::vector<Ref<T>>& Items() const { return items; }
  int ItemCount() const { return static_cast<int>(items.size()); }
  T* GetItem(std::string_view name) const {
    for (const Ref<T>& item : items)
      if (item && item->object().Name() == name) return item.Get();
    return nullptr;
  }
  int IndexOf(const T& wanted) const {
    const auto found =
        std::ranges::find(items, &wanted, [](const Ref<T>& one) { return one.Get(); });
    return found == items.end() ? -1 : static_cast<int>(found - items.begin());
  }

  // --- their objects go with them. A count of 0: all from there on.
  void RemoveRange(int from, int count = 0) {
    if (from < 0 || from >= ItemCount()) return;
    const int end = count <= 0 ? ItemCount() : std::min(from + count, ItemCount());
    for (int i = from; i < end; ++i)
      if (items[i]) items[i]->Close();
    items.erase(items.begin() + from, items.begin() + end);
  }
  bool Remove(const T& item) {
    const int at = IndexOf(item);
    if (at >= 0) RemoveRange(at, 1);
    return at >= 0;
  }
  bool Remove(std::string_view name) {
    const T* item = GetItem(name);
    return item && Remove(*item);
  }
  void Clear() { RemoveRange(0); }

  // --- how they stand
  void SetElementSize(const Vec2& size) {
    elementSize = size;
    for (const Ref<T>& item : items) item->SetSize(size);
    if (auto* grid = content->Get<GridGroup>()) grid->cell = size, grid->Changed();
  }
  void SetElementSpacing(const Vec2& spacing) {
    Change([&](LayoutGroup& group) { group.spacing = spacing; });
  }
  void SetPadding(const Vec4& padding) {  // left, bottom, right, top
    Change([&](LayoutGroup& group) { group.padding = padding; });
  }
  // Of a grid: so many columns or, where these are 0, so many rows.
  void SetConstraint(int columns, int rows = 0) {
    auto* grid = content->Get<GridGroup>();
    if (!grid) return;
    grid->columns = columns;
    grid->rows = rows;
    grid->Changed();
  }
  // Between these two the content keeps its size, however much comes and goes.
  void BeginUpdate() { Fit(false); }
  void EndUpdate() { Fit(true); }

  // Glides so far from the bottom (0) to the top (1), or until this item is in sight.
  void Roll(float position, float seconds, std::function<void()> onComplete = {}) {
    if (area) ScrollTo(*area, 1, position, seconds).OnComplete(std::move(onComplete));
  }
  void RollTo(const T& item, float seconds, std::function<void()> onComplete = {}) {
    if (!area) return;
    const Box all = area->Content()->EnsureRect().Pixels();
    const float hidden = all.Size().y - area->Viewport().EnsureRect().Pixels().Size().y;
    const float above = all.max.y - item.object().EnsureRect().Pixels().max.y;
    Roll(hidden > 0 ? Clamp01(1 - above / hidden) : 1, seconds, std::move(onComplete));
  }

 private:
  void EnsureGroup() {
    if (!content->Get<LayoutGroup>()) {
      if (mStyle == ScrollViewStyle::vertical) content->Add<VerticalGroup>();
      if (mStyle == ScrollViewStyle::horizontal) content->Add<HorizontalGroup>();
      if (mStyle == ScrollViewStyle::grid) content->Add<GridGroup>();
    }
    mStyle = content->Get<GridGroup>()         ? ScrollViewStyle::grid
             : content->Get<HorizontalGroup>() ? ScrollViewStyle::horizontal
                                               : ScrollViewStyle::vertical;
  }
  template <class Action>
  void Change(Action action) {
    if (auto* group = content->Get<LayoutGroup>()) action(*group), group->Changed();
  }
  void Fit(bool on) {
    if (auto* fitter = content->Get<ContentFitter>()) fitter->SetEnabled(on);
  }

  Ref<Object> content;
  Ref<ScrollArea> area;
  ScrollViewStyle mStyle;
  std::vector<Ref<T>> items;
  Vec2 elementSize{0};  // 0: as their template has it
};

}  // namespace skip
