#pragma once

#include <functional>

#include "engine/core/Tween.h"
#include "ui/widgets/UIWidget.h"

namespace skip {

class Text;

// A number the player owns, with its picture. When it changes the number runs
// to its new value, lights up, and the picture pulses.
class UIResourceItem : public UIWidget {
 public:
  using ValueGetter = std::function<int()>;
  void Watch(ValueGetter value);  // which just stands there at first
  void Refresh();                 // reads it again

  Object& Icon() const { return *icon; }
  void AddGemOrStarTween();

  // --- authored
  Ref<Object> icon;
  Ref<Text> valueText;

 private:
  void ShowNumber(float number);
  ValueGetter getter;
  Tween run;
  int curValue = 0;
  float shown = 0;
};

}  // namespace skip
