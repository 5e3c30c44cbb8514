/*
 * Paints whatever the component refers to with the entry of the present mood. SetColor runs on
 * enabling and on the ChangeColor event; it reads the mood's index from ThemeColorTable, picks a
 * kind of target and passes the index on to the matching Change method or to PaintAll. A list too
 * short for the index leaves its target as it was or, for bare materials, hands over to the
 * gradient. The colour of rawImage alone takes time: SetColor starts that fade and OnFrame carries
 * it on.
 */
#include "effects/colors/ModifyColorrrrr.h"

#include <algorithm>

#include "data/tables/ThemeColorTable.h"
#include "effects/colors/ColorController.h"
#include "effects/gradients/UIGradient.h"
#include "effects/places/Wires.h"
#include "engine/core/Engine.h"
#include "engine/core/Registered.h"
#include "engine/render/SkinnedMeshRenderer.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/render/Trail.h"
#include "engine/ui/Image.h"
#include "gameplay/song/GameScene.h"
#include "shell/core/EventBus.h"

namespace skip {

using Painter = ModifyColorrrrr;
static const Registered<Painter> registered{
    "ModifyColorrrrr",
    {Field("rawImage", &Painter::rawImage),
     Field("FontGradient", &Painter::FontGradient),
     Field("spriteRenderer", &Painter::spriteRenderer),
     Field("Image", &Painter::Image),
     Field("meshRenderer", &Painter::meshRenderer),
     Field("skinnedMeshRenderer", &Painter::skinnedMeshRenderer),
     Field("wireframeRenderer", &Painter::wireframeRenderer),
     Field("materials", &Painter::materials),
     Field("rendererColoPropertyName", &Painter::rendererColoPropertyName),
     Field("notShareMaterials", &Painter::notShareMaterials),
     Field("notShareMaterialsPropertyName", &Painter::notShareMaterialsPropertyName),
     Field("particleSystems", &Painter::particleSystems),
     Field("trailRenderers", &Painter::trailRenderers),
     Field("textures", &Painter::textures),
     Field("Sprites", &Painter::Sprites),
     Field("colors", &Painter::colors),
     Field("colors2", &Painter::colors2),
     Field("gradient", &Painter::gradient),
     Field("ModifyAlpha", &Painter::ModifyAlpha),
     Field("shadeTime", &Painter::shadeTime)}};

namespace {
constexpr const char* kPicture = "mainTexture";

// As good as equal.
bool Same(const Color& a, const Color& b) {
  // Compares the squared distance over all four channels, so colours less than about 0.00001 apart
  // count as equal.
  const Vec4 off(a.r - b.r, a.g - b.g, a.b - b.b, a.a - b.a);
  return glm::dot(off, off) < 1e-10f;
}
}  // namespace

// Each Find method overwrites its reference with whatever Get returns, which is why OnCreated
// calls them only when nothing was named.
void Painter::FindSpriteRenderer() { spriteRenderer = object().Get<SpriteRenderer>(); }
// Inside the class, Image means the member, so the type has to be written skip::Image; the same
// goes for FontGradient.
void Painter::Findsi() { Image = object().Get<skip::Image>(); }
void Painter::FindC() { meshRenderer = object().Get<MeshRenderer>(); }
void Painter::Finds() { skinnedMeshRenderer = object().Get<SkinnedMeshRenderer>(); }
void Painter::FindWireframeRenderer() { wireframeRenderer = object().Get<WireframeRenderer>(); }
void Painter::FindFontGradient() { FontGradient = object().Get<skip::FontGradient>(); }

// A filled list of materials does not count as a target here. For a model it holds the entries to
// swap in, one for each mood, and the model itself may still have to be found beside the
// component.
bool Painter::NamesNothing() const {
  const bool one = rawImage || FontGradient || spriteRenderer || Image || meshRenderer ||
                   skinnedMeshRenderer || wireframeRenderer;
  return !one && textures.empty() && rendererColoPropertyName.empty() &&
         notShareMaterials.empty() && particleSystems.empty() && trailRenderers.empty();
}

void Painter::OnCreated() {
  if (NamesNothing()) {
    FindFontGradient();
    FindSpriteRenderer();
    Findsi();
    FindWireframeRenderer();
    // SetColor asks for models before it asks for wireframeRenderer, so a model found here as well
    // would be painted in its place.
    if (!wireframeRenderer) FindC(), Finds();  // else its lines are all there is to paint
  }
  EventBus::Subscribe(EventNames::ChangeColor, *this, &Painter::SetColor);
}

void Painter::OnEnabled() {
  // Takes the present mood at once instead of waiting for the next event.
  if (ColorController::Instance()) SetColor(0);
}

// The argument is not used: the index comes from the table, and a negative one counts as 0. A
// rawImage ends the work at once, whereas after FontGradient the chain below still runs, in which
// the first kind of target that is set wins.
void Painter::SetColor(int) {
  const ThemeColorTable& moods = ThemeColorTable::Instance();
  if (moods.SceneThemeColors.empty()) return;
  const auto index = static_cast<std::size_t>(std::max(moods.CurrenThemeColorKuaiIndex(), 0));
  if (rawImage) return ChangeRawImage(index);
  if (FontGradient) {
    if (index < colors.size()) FontGradient->topColor = colors[index];
    if (index < colors2.size()) FontGradient->bottomColor = colors2[index];
    FontGradient->Refresh();
  }
  if (spriteRenderer) {
    if (index < Sprites.size()) spriteRenderer->sprite = Sprites[index];
  } else if (Image) {
    ChangeImage(index);
  } else if (meshRenderer || skinnedMeshRenderer) {
    ChangeTex(index);
  } else if (wireframeRenderer) {
    ChangeWireframeRenderer(index);
  } else if (!textures.empty()) {
    // Once there are textures, colours and gradient are not consulted, even when the index lies
    // beyond the textures.
    for (const MaterialRef& material : materials)
      if (material && index < textures.size()) material->Set(kPicture, textures[index]);
  } else if (index < colors.size()) {
    // With 2 colours and 5 gradient keys, moods 0 and 1 come here and moods 2 to 4 go to PaintAll.
    // Drawables, particles and trails are reached only by PaintAll.
    ChangeMaterialsByColor(index);
  } else if (index < gradient.colors.size()) {
    PaintAll(index);
  }
}

void Painter::ChangeRawImage(std::size_t index) {
  if (index < textures.size()) rawImage->SetTexture(textures[index]);
  if (shadeTime == -1 || index >= colors.size() || Same(colors[index], rawImage->GetColor()))
    return;
  // Starts from the colour shown now, so a mood that changes in the middle of a fade causes no
  // jump.
  fromColor = rawImage->GetColor();
  toColor = colors[index];
  elapsed = 0;
  fading = true;
}

void Painter::OnFrame() {
  if (!fading) return;
  elapsed += engine().clock.FrameTime();
  // Decided before painting, so the last frame sets exactly toColor. With a shadeTime of 0.5, an
  // elapsed time of 0.25 gives the halfway colour and 0.51 the final one; when GameScene no longer
  // plays, the fade jumps to its end.
  fading = elapsed <= shadeTime && GameScene::Plays();
  if (rawImage)
    rawImage->SetColor(fading ? Lerp(fromColor, toColor, elapsed / shadeTime) : toColor);
}

// The index must lie within gradient.colors; the callers check it. With ModifyAlpha the first
// alpha key replaces the alpha of whichever colour is chosen.
Color Painter::KeyOf(std::size_t index) const {
  const Color& color = gradient.colors[index].color;
  return ModifyAlpha && !gradient.alphas.empty() ? color.WithAlpha(gradient.alphas[0].alpha)
                                                 : color;
}

void Painter::ChangeImage(std::size_t index) {
  // With ModifyAlpha the alpha comes from the first colour: if colors[0] has 0.5 and colors[2] has
  // 1, mood 2 is painted at 0.5.
  if (index < colors.size())
    Image->SetColor(ModifyAlpha ? colors[index].WithAlpha(colors[0].a) : colors[index]);
  else if (index < gradient.colors.size())
    Image->SetColor(KeyOf(index));
}

void Painter::ChangeWireframeRenderer(std::size_t index) {
  if (index < gradient.colors.size()) wireframeRenderer->SetLineColor(gradient.colors[index].color);
}

void Painter::ChangeTex(std::size_t index) {
  ChangeMeshRenderer(index);
  ChangeSkinnedMeshRenderer(index);
}

void Painter::ChangeMeshRenderer(std::size_t index) {
  if (meshRenderer && index < materials.size()) meshRenderer->SetSharedMaterial(materials[index]);
}

void Painter::ChangeSkinnedMeshRenderer(std::size_t index) {
  if (skinnedMeshRenderer && index < materials.size())
    skinnedMeshRenderer->SetSharedMaterial(materials[index]);
}

// Pairs materials and property names by position and stops at the shorter list, so a material
// without a name stays unpainted.
void Painter::PaintMaterials(const Color& color) {
  for (std::size_t i = 0; i < std::min(materials.size(), rendererColoPropertyName.size()); ++i)
    if (materials[i]) materials[i]->Set(rendererColoPropertyName[i], color);
}

// Needs an index within colors. Unlike in ChangeImage, the fixed alpha comes from the gradient's
// first alpha key, not from the first colour.
void Painter::ChangeMaterialsByColor(std::size_t index) {
  const bool fixed = ModifyAlpha && !gradient.alphas.empty();
  PaintMaterials(fixed ? colors[index].WithAlpha(gradient.alphas[0].alpha) : colors[index]);
}

void Painter::PaintAll(std::size_t index) {
  const Color color = KeyOf(index);
  PaintMaterials(color);
  const std::size_t own = std::min(notShareMaterials.size(), notShareMaterialsPropertyName.size());
  for (std::size_t i = 0; i < own; ++i)
    if (notShareMaterials[i])
      notShareMaterials[i]->OwnMaterial().Set(notShareMaterialsPropertyName[i], color);
  for (const Ref<ParticleSystem>& system : particleSystems)
    if (system) system->color = {color, color};
  // A trail runs out to nothing: its end has the same colour with alpha 0.
  for (const Ref<Trail>& trail : trailRenderers)
    if (trail) trail->startColor = color, trail->endColor = color.WithAlpha(0);
}

}  // namespace skip
