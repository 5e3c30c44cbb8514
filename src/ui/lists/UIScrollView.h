#pragma once

#include <algorithm>
#include <functional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/core/Text.h"
#include "engine/ui/Layout.h"
#include "engine/ui/ScrollArea.h"
#include "engine/ui/UiTweens.h"
#include "ui/widgets/UIWidget.h"

namespace skip {

enum class ScrollViewStyle { horizontal, vertical, grid };

// A short list: a row T for each thing it shows, all of them alive, as the layout group of
// `content` has them. Take it for up to some dozens of rows; InfiniteScroll is for long lists.
template <class T>
class UIScrollView {
 public:
  // `area` is what Roll moves. The style is for a content that has no group of its own yet.
  explicit UIScrollView(Object& content, ScrollArea* area = nullptr,
                        ScrollViewStyle style = ScrollViewStyle::vertical)
      : content(&content), area(area), mStyle(style) {
    EnsureGroup();
    if (mStyle == ScrollViewStyle::horizontal) GrowAside();
    if (!area || mStyle == ScrollViewStyle::grid) return;
    area->horizontal = mStyle == ScrollViewStyle::horizontal;
    area->vertical = !area->horizontal;
  }

  template <class Data>
  T& AddItem(Data data, const std::string& name = "") {
    return Take(UIWidget::Create<T>(&*content), std::move(data), name);
  }
  // A row that lies in the content already.
  template <class Data>
  T& AddItem(Data data, Object& existing, const std::string& name = "") {
    return Take(UIWidget::Attach<T>(existing), std::move(data), name);
  }
  // With `findExisting` the rows that lie there already are filled first.
  template <class List>
  void AddItems(const List& list, bool findExisting = false) {
    std::vector<Object*> there;
    if (findExisting) there = content->Children();
    std::erase_if(there, [](const Object* child) { return !child->template Get<T>(); });
    std::size_t next = 0;
    for (const auto& data : list)
      next < there.size() ? AddItem(data, *there[next++]) : AddItem(data);
  }

  // --- those that are there, in their order, counted from 0; a row that has closed itself is not
  std::vector<Ref<T>> Items() const {
    std::vector<Ref<T>> there = items;
    std::erase(there, nullptr);
    return there;
  }
  int ItemCount() const { return static_cast<int>(Items().size()); }
  T* GetItem(std::string_view name) const {
    for (const Ref<T>& item : Items())
      if (item->object().Name() == name) return item.Get();
    return nullptr;
  }
  int IndexOf(const T& item) const {  // -1: it is none of them
    const std::vector<Ref<T>> there = Items();
    const auto found = std::ranges::find(there, &item, &Ref<T>::Get);
    return found == there.end() ? -1 : static_cast<int>(found - there.begin());
  }

  // --- their objects go with them
  bool Remove(const T& item) { return RemoveAt(IndexOf(item)); }
  bool Remove(std::string_view name) {  // in any case
    for (const Ref<T>& item : Items())
      if (SameWord(item->object().Name(), name)) return Remove(*item);
    return false;
  }
  bool RemoveAt(int index) { return RemoveRange(index, 1); }
  // A count of 0: all from there on. False: there is nothing.
  bool RemoveRange(int from, int count = 0) {
    items = Items();
    if (from < 0 || from >= ItemCount() || count < 0) return false;
    const int some = count == 0 ? ItemCount() - from : std::min(count, ItemCount() - from);
    const auto first = items.begin() + from;
    const std::vector<Ref<T>> gone(first, first + some);
    items.erase(first, first + some);
    for (const Ref<T>& item : gone) item->Close();
    return true;
  }
  void Clear() { RemoveRange(0); }

  // --- how they stand
  void SetElementSize(const Vec2& size) {
    elementSize = size;
    for (const Ref<T>& item : Items()) Resize(*item);
    if (auto* grid = content->Get<GridGroup>()) {
      grid->cell = size;
      grid->Changed();
    }
  }
  void SetElementSpacing(const Vec2& spacing) { Set(&LayoutGroup::spacing, spacing); }
  // Left, right, top and bottom, in whole units: not in the order of the group's own value.
  void SetPadding(const Vec4& sides) {
    const Vec4 whole = glm::trunc(sides);
    Set(&LayoutGroup::padding, Vec4(whole.x, whole.w, whole.y, whole.z));
  }
  // Of a grid: so many columns or, where these are 0, so many rows.
  void SetConstraint(int columns, int rows = 0) {
    auto* grid = content->Get<GridGroup>();
    if (!grid) return;
    grid->columns = columns;
    grid->rows = rows;
    grid->Changed();
    if (columns == 0 && rows > 0) GrowAside();
  }

  // Glides so far from the bottom (0) to the top (1), or until this row is in sight.
  void Roll(float position, float seconds, std::function<void()> onComplete = {}) {
    if (area) ScrollTo(*area, 1, position, seconds).OnComplete(std::move(onComplete));
  }
  void Roll(const T& item, float seconds, std::function<void()> onComplete = {}) {
    if (!area) return;
    const Box all = area->Content()->EnsureRect().Pixels();
    const float hidden = all.Size().y - area->Viewport().EnsureRect().Pixels().Size().y;
    const float above = all.max.y - item.object().EnsureRect().Pixels().max.y;
    Roll(hidden > 0 ? Clamp01(1 - above / hidden) : 1, seconds, std::move(onComplete));
  }

 private:
  // Else its end stays out of reach.
  void GrowAside() {
    if (auto* fitter = content->Get<ContentFitter>()) fitter->width = true;
    if (area) area->horizontal = true;
  }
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
  template <class Data>
  T& Take(T& item, Data data, const std::string& name) {
    if (!name.empty()) item.object().SetName(name);
    item.SetData(std::move(data));
    if (elementSize != Vec2(0)) Resize(item);
    if (IndexOf(item) < 0) items.push_back(&item);
    return item;
  }
  // It holds for whatever lays the rows out, too.
  void Resize(T& item) {
    item.object().EnsureRect().SetSize(elementSize);
    item.object().template Ensure<LayoutElement>().SetSize(elementSize);
  }
  template <class Value>
  void Set(Value LayoutGroup::*field, const Value& value) {
    auto* group = content->Get<LayoutGroup>();
    if (!group) return;
    group->*field = value;
    group->Changed();
  }

  Ref<Object> content;
  Ref<ScrollArea> area;
  ScrollViewStyle mStyle;
  std::vector<Ref<T>> items;
  Vec2 elementSize{0};  // 0: as their template has it
};

}  // namespace skip
