/*
 * Paints a two-colour background through the material of the graphic beside it; the colours live
 * in that material, not in the component. Starting applies the present theme at once, while
 * enabling runs two sequences: one keeps both colours opaque, the other glides to the theme. A
 * page number shared by all instances decides how long a glide may go on.
 */
#include "effects/colors/UIGradient2.h"

#include "effects/gradients/Themes.h"
#include "engine/core/Engine.h"
#include "engine/core/Registered.h"
#include "engine/ui/Graphic.h"
#include "shell/GameTuning.h"

namespace skip {

static const Registered<UIGradient2> registered{"UIGradient2"};

namespace {

constexpr int kSteps = 10;

// Own is asked by type alone, so the number needs a type that nothing else uses.
struct TweenPage {
  int id = 0;
};

// The pointer is borrowed from the graphic: fetch it anew for each use and do not keep it across a
// wait.
Material* MaterialOf(const UIGradient2& gradient) {
  const auto* picture = gradient.object().Get<Graphic>();
  return picture ? picture->GetMaterial().get() : nullptr;
}

// Its first two colours count.
const Gradient* PresentTheme() {
  // Null stands for a missing manager, a number outside the list or a theme with fewer than two
  // colours, so callers may read colours 0 and 1 after one test.
  const ThemeManager* themes = ThemeManager::Instance();
  const Gradient* theme = themes ? themes->GetBackTheme(gameTuning().currentTheme) : nullptr;
  return theme && theme->colors.size() > 1 ? theme : nullptr;
}

}  // namespace

int& UIGradient2::tweenId() { return engine().Own<TweenPage>().id; }

void UIGradient2::SetColor(const Color& top, const Color& bot) {
  if (Material* material = MaterialOf(*this)) {
    material->Set("topColor", top);
    material->Set("bottomColor", bot);
  }
}

Color UIGradient2::GetColorTop() const {
  const Material* material = MaterialOf(*this);
  return material ? material->GetColor("topColor") : Color{};
}

Color UIGradient2::GetColorBot() const {
  const Material* material = MaterialOf(*this);
  return material ? material->GetColor("bottomColor") : Color{};
}

void UIGradient2::ApplyColor() {
  if (const Gradient* theme = PresentTheme())
    SetColor(theme->colors[0].color, theme->colors[1].color);
}

void UIGradient2::Resume() { SetColor(GetColorTop().WithAlpha(1), GetColorBot().WithAlpha(1)); }

void UIGradient2::OnEnabled() {
  constexpr float kGlide = 0.4f;
  Fade(kGlide);
  // Raising the number ends any glide still running at its next step, on other instances too.
  TweenBackColor(++tweenId(), kGlide);
}

// What lies behind is not ready to be seen, however thin a colour of the theme is.
void UIGradient2::Fade(float time) { Run(StayFull(time / kSteps)); }

Sequence UIGradient2::StayFull(float pause) {
  // The time given to Fade sets only the pace, 0.4 / 10 = 0.04 seconds between rounds. The loop
  // itself goes on until the top colour is found with alpha 0.
  while (GetColorTop().a > 0) {
    Resume();
    co_await Seconds{pause};
  }
}

void UIGradient2::TweenBackColor(int page, float time) { Run(Tween(page, time)); }

Sequence UIGradient2::Tween(int page, float time) {
  const Gradient* theme = PresentTheme();
  if (!theme) co_return;
  // Start and goal are copied before the first wait. Each step mixes from the same start, so step
  // 3 stands at 0.3 of the way and step 10 exactly on the goal.
  const Color top = GetColorTop(), bot = GetColorBot();
  const Color toTop = theme->colors[0].color, toBot = theme->colors[1].color;
  for (int step = 1; step <= kSteps && page == tweenId(); ++step) {
    const float share = static_cast<float>(step) / kSteps;
    SetColor(Lerp(top, toTop, share).WithAlpha(1), Lerp(bot, toBot, share).WithAlpha(1));
    co_await Seconds{time / kSteps};
  }
}

}  // namespace skip
