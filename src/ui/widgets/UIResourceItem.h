#pragma once

#include <functional>

#include "ui/widgets/UIWidget.h"

namespace skip {

class Text;

// A number the player owns, with its picture. When it changes the number runs
// to its new value, lights up, and the picture pulses.
class UIResourceItem : public UIWidget {
 public:
  using ValueGetter = std::function<int()>;
  void Watch(ValueGetter value);
  void Refresh();  // reads the value again; the first one just stands there
  int CurValue() const { return curValue; }

  Object& Icon() const { return *icon; }
  void AddGemOrStarTween();

  // --- authored
  Ref<Object> icon;
  Ref<Text> valueText;

 private:
  void ShowNumber(float number);
  ValueGetter getter;
  int curValue = 0;
  float shown = 0;
};

}  // namespace skip
