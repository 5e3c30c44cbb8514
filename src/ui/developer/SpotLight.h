#pragma once

#include <string>

#include "ui/widgets/UIWidget.h"

namespace skip {

// Leaves one control of a screen in the light: that alone can be touched. Then, or when
// one touches beside it, the lesson ends. For developers who try how a lesson would feel:
// "spot shop".
class SpotLight : public UIWidget {
 public:
  static void PointAt(const std::string& control);

 protected:
  void Initialize() override;
};

}  // namespace skip
