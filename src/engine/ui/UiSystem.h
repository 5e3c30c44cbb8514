#pragma once

namespace skip {

// Leads fingers to the controls under them, lays the screens out and draws them.
class UiSystem {
 public:
  void Resize(int width, int height);
  void StepPointer();
  void StepScroll();
  void StepLayout();
};

}  // namespace skip
