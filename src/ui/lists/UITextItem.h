#pragma once

#include <string_view>

#include "ui/widgets/UIWidget.h"

namespace skip {

// A row that only says something, such as a heading. Its data is the key of the text.
class UITextItem : public DataWidget<std::string_view> {
 protected:
  void OnUpdate() override;
};

}  // namespace skip
