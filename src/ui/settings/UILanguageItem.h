#pragma once

#include <functional>
#include <string>

#include "ui/widgets/UIWidget.h"

namespace skip {

// A language to choose, in its own words. Its data is "German_Deutsch".
class UILanguageItem : public DataWidget<std::string> {
 public:
  std::function<void(const std::string& data)> onClickAction;
  std::string Code() const { return Data().substr(0, Data().rfind('_')); }

 protected:
  void Initialize() override;
  void OnUpdate() override;

 private:
  void OnClickItem();
};

}  // namespace skip
