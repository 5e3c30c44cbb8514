#pragma once

#include "engine/core/Component.h"
#include "engine/core/Math.h"

namespace skip {

// A picture of a screen in two colours, one above and one below: those of the
// theme that the screens wear. Its material says what it paints.
class UIGradient2 : public Component {
 public:
  void ApplyColor();
  void SetColor(const Color& top, const Color& bot);
  Color GetColorTop() const;
  Color GetColorBot() const;
  void Resume();          // both in full
  void Fade(float time);  // keeps them so, ten times in it, as long as it is seen

  // Goes over to the present theme in ten steps, as long as the page stays the same.
  void TweenBackColor(int page, float time);
  static int& tweenId();

  void OnStarted() override { ApplyColor(); }
  void OnEnabled() override;  // it is seen again: the theme may be another one by now

 private:
  Sequence Tween(int page, float time);
  Sequence StayFull(float pause);
};

}  // namespace skip
