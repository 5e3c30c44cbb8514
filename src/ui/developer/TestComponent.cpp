/*
 * Shows a text in yellow and lets it fade to white over the following frames, starting over with
 * each call of Test.
 */
#include "ui/developer/TestComponent.h"

#include "engine/core/Engine.h"
#include "engine/core/Registered.h"
#include "engine/ui/Text.h"

namespace skip {

static const Registered<TestComponent> registered{"TestComponent"};

void TestComponent::Test(const std::string& what) {
  Text& text = *object().Get<Text>();
  text.SetText(what);
  text.SetColor({1, 235 / 255.0f, 4 / 255.0f, 1});
}

void TestComponent::OnFrame() {
  Text& text = *object().Get<Text>();
  // A share of the remaining difference, so the fade slows towards its end: about 0.046 per frame
  // at 60 frames a second. The cap keeps a long frame from overshooting white.
  const float way = std::min(1.0f, engine().clock.FrameTime() * 2.75f);
  text.SetColor(Lerp(text.GetColor(), Color{1, 1, 1, 1}, way));
}

}  // namespace skip
