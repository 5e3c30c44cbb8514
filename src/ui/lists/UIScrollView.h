#pragma once

#include <algorithm>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "ui/widgets/UIWidget.h"

namespace skip {

// A short list: a row T for each thing it shows, all of them alive, as the layout group of
// `content` has them. Long ones are InfiniteScroll's.
template <class T>
class UIScrollView {
 public:
  explicit UIScrollView(Object& content) : content(&content) {}

  template <class Data>
  T& AddItem(Data data, const std::string& name = "") {
    T& item = UIWidget::Create<T>(content.Get());
    if (!name.empty()) item.object().SetName(name);
    item.SetData(std::move(data));
    items.push_back(&item);
    return item;
  }

  const std::vector<Ref<T>>& Items() const { return items; }
  T* GetItem(std::string_view name) const {
    const auto found = std::ranges::find_if(
        items, [name](const Ref<T>& item) { return item->object().Name() == name; });
    return found == items.end() ? nullptr : found->Get();
  }

  // Their objects go with them.
  void Remove(std::string_view name) {
    if (T* item = GetItem(name)) item->Close();
    std::erase(items, nullptr);
  }
  void Clear() {
    for (const Ref<T>& item : std::exchange(items, {})) item->Close();
  }

 private:
  Ref<Object> content;
  std::vector<Ref<T>> items;
};

}  // namespace skip
