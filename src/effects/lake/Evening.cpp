/*
 * Has a camera paint the sky into a texture and gives that texture to the materials that show it.
 * Enabled evenings stand in a list kept by the engine, the newest last, and EveningMirror takes
 * its texture from that one when it is enabled. OnLateStep decides in which frames the painter
 * works.
 */
#include "effects/lake/Evening.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "effects/colors/ColorController.h"
#include "engine/core/Engine.h"
#include "engine/core/Messages.h"
#include "engine/core/Registered.h"
#include "engine/render/Renderer.h"
#include "shell/MessageNames.h"

namespace skip {

static const Registered<Evening> registeredEvening{
    "Evening",
    {Field("size", &Evening::size), Field("painter", &Evening::painter),
     Field("painting", &Evening::painting), Field("shownBy", &Evening::shownBy),
     Field("own", &Evening::own), Field("tilt", &Evening::tilt), Field("every", &Evening::every)}};
static const Registered<EveningMirror> registeredMirror{"EveningMirror"};

static std::vector<Evening*>& Evenings() { return engine().Own<std::vector<Evening*>>(); }

Evening* Evening::Instance() {
  const auto& evenings = Evenings();
  return evenings.empty() ? nullptr : evenings.back();
}

void Evening::OnCreated() {
  if (!own)
    return engine().messages->Listen(MessageNames::AuroraChangeColor, *this,
                                     [this] { stale = true; });
  std::vector<Drawable*> parts;
  object().CollectBelow(parts, true);
  for (Drawable* part : parts)
    for (MaterialRef& material : part->materials) {
      const MaterialRef copy = engine().renderer->materials.LoadFresh(material->name);
      // Must come while material still names the old one; ShowOn then reaches the copy.
      std::ranges::replace(shownBy, material, copy);
      material = copy;
    }
}

void Evening::ShowOn(Material& material) const {
  if (painter && painter->target)
    material.Set("evening", std::shared_ptr<Texture>(painter->target));
}

void Evening::OnEnabled() {
  Evenings().push_back(this);
  // The texture has to exist before ShowOn, which passes over a painter without one. It outlasts a
  // disabling, so it is not made again.
  if (painter && !painter->target)
    painter->target = RenderTexture::Make(static_cast<int>(size.x), static_cast<int>(size.y));
  for (const MaterialRef& material : shownBy)
    if (material) ShowOn(*material);
  if (!painting) return;
  const float down = glm::radians(tilt);
  for (const MaterialRef& material : painting->materials)
    if (material) material->Set("lookDown", Vec4(std::sin(down), std::cos(down), 0, 0));
}

// An evening that was enabled earlier and is still there becomes the Instance again.
void Evening::OnDisabled() { std::erase(Evenings(), this); }

void Evening::OnLateStep() {
  // Frames may pass without being drawn; the painter waits for one that is.
  if (painting && painting->IsVisible()) rest = 3;
  if (!painter) return;
  const ColorController* colors = ColorController::Instance();
  // With every at 12 this gives 3 during a change; a smaller value, such as 2, stays.
  painter->every = colors && colors->IsChanging() ? std::min(every, 3) : every;
  // A song that begins anew wears another mood at once; its sky must not come later.
  if (std::exchange(stale, false)) rest = 0, painter->every = 1;
  // A painting just seen sets rest to 3, which is 2 after this line, so the painter is off for two
  // steps and on in the third.
  painter->SetEnabled(--rest <= 0);
}

void EveningMirror::OnEnabled() {
  const Evening* evening = Evening::Instance();
  const auto* drawable = object().Get<Drawable>();
  if (!evening || !drawable) return;
  for (const MaterialRef& material : drawable->materials)
    if (material) evening->ShowOn(*material);
}

}  // namespace skip
