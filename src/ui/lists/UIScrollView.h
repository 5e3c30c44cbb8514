#pragma once

#include <vector>

#include "engine/ui/Layout.h"
#include "engine/ui/ScrollArea.h"
#include "engine/ui/UiTweens.h"
#include "ui/lists/UIListItem.h"

namespace skip {

// A short list: a row T for each thing it shows, all of them alive, one after the
// other as the layout group of `content` has it. Long ones are InfiniteScroll's.
template <class T>
class UIScrollView {
 public:
  explicit UIScrollView(Object& content, ScrollArea* area = nullptr)
      : content(&content), area(area) {}

  template <class Data>
  T& AddItem(Data data, const std::string& name = "") {
    T& item = UIWidget::Create<T>(content.Get());
    if (!name.empty()) item.object().SetName(name);
    item.SetData(std::move(data));
    if (elementSize != Vec2(0)) item.SetSize(elementSize);
    items.push_back(&item);
    return item;
  }
  template <class List>
  void AddItems(const List& list) {
    BeginUpdate();
    for (const auto& data : list) AddItem(data);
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
  void Clear() { RemoveRange(0); }

  // --- how they stand
  void SetElementSize(const Vec2& size) {
    elementSize = size;
    for (const Ref<T>& item : items) item->SetSize(size);
  }
  void SetElementSpacing(const Vec2& spacing) {
    Change([&](LayoutGroup& group) { group.spacing = spacing; });
  }
  void SetPadding(const Vec4& padding) {  // left, bottom, right, top
    Change([&](LayoutGroup& group) { group.padding = padding; });
  }
  // Between these two the content keeps its size, however much comes and goes.
  void BeginUpdate() { Fit(false); }
  void EndUpdate() { Fit(true); }

  // Glides so far from the bottom (0) to the top (1).
  void Roll(float position, float seconds, std::function<void()> onComplete = {}) {
    if (area) ScrollTo(*area, 1, position, seconds).OnComplete(std::move(onComplete));
  }

 private:
  template <class Action>
  void Change(Action action) {
    if (auto* group = content->Get<LayoutGroup>()) action(*group), group->Changed();
  }
  void Fit(bool on) {
    if (auto* fitter = content->Get<ContentFitter>()) fitter->SetEnabled(on);
  }

  Ref<Object> content;
  Ref<ScrollArea> area;
  std::vector<Ref<T>> items;
  Vec2 elementSize{0};  // 0: as their template has it
};

}  // namespace skip
