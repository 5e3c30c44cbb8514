#pragma once

#include <string_view>

#include "engine/ui/Layout.h"
#include "ui/widgets/UIWidget.h"

namespace skip {

// A row of a list. The size it is given holds for whatever lays the list out, too.
template <class T>
class UIListItem : public DataWidget<T> {
 public:
  void SetSize(const Vec2& size) {
    Object& row = this->object();
    row.EnsureRect().SetSize(size);
    row.Ensure<LayoutElement>().SetSize(size);
  }
};

// One that only says something, such as a heading. Its data is the key of the text.
class UITextItem : public UIListItem<std::string_view> {
 protected:
  void OnUpdate() override;
};

}  // namespace skip
