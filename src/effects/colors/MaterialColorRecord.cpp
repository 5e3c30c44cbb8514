/*
 * Paints the materials of an object and those below it on behalf of the colour controller.
 * OnCreated collects the renderers, and FollowMoods registers the record, or its particle system,
 * under colorChangeId; from then on the controller calls the Modify methods. Those that set a
 * colour and those that add a step both go through EachMaterial or EachInSlot, which pass over
 * materials lacking the property. Apart from that, the record runs a timed fade of `material` in
 * OnFrame and swaps whole materials in ChangeTex, which OnDisabled undoes.
 */
#include "effects/colors/MaterialColorRecord.h"

#include <algorithm>
#include <utility>

#include "effects/colors/ColorBlend.h"
#include "effects/colors/ColorController.h"
#include "engine/core/Engine.h"
#include "engine/core/Registered.h"
#include "engine/ui/Image.h"
#include "gameplay/song/GameScene.h"

namespace skip {

using Record = MaterialColorRecord;

static const Registered<Record> registered{
    "MaterialColorRecord",
    {Field("colorChangeId", &Record::colorChangeId),
     Field("isParticleSystem", &Record::isParticleSystem),
     Field("materialIndex", &Record::materialIndex), Field("textures", &Record::textures),
     Field("materials", &Record::materials), Field("meshRenderer", &Record::meshRenderer),
     Field("material", &Record::material), Field("modifyColor", &Record::modifyColor),
     Field("FeverColor", &Record::FeverColor)}};

namespace {

// The name is made at the first call and kept, so it does not depend on the order in which static
// objects of different files are set up.
const PropertyName& MainColorProperty() {
  static const PropertyName name = "color";
  return name;
}
const PropertyName& ColorTextureProperty() {
  static const PropertyName name = "mainTexture";
  return name;
}
constexpr float kSwapFade = 0.5f;

// Adds all four channels without clamping. Callers put 0 into those that must stay as they are.
void Increase(Material& material, PropertyName name, const Color& by) {
  const Color color = material.GetColor(name);
  material.Set(name, Color{color.r + by.r, color.g + by.g, color.b + by.b, color.a + by.a});
}

// The alpha of a material's main colour, on its way.
Tween FadeTo(Mortal& owner, const MaterialRef& material, float alpha, float seconds) {
  // The functions hold their own copy of the reference, as the tween runs on after this call has
  // returned. Each write takes the red, green and blue of that moment, so a mood that changes them
  // meanwhile is not overwritten.
  return Animate(
      owner, [material] { return material->GetColor(MainColorProperty()).a; },
      [material](float value) {
        material->Set(MainColorProperty(),
                      material->GetColor(MainColorProperty()).WithAlpha(value));
      },
      alpha, seconds);
}

}  // namespace

void Record::OnCreated() { GetAllRenderersMaterial(); }

// Runs on enabling and again at the start, since the controller may not be there the first time.
// Repeating it does no harm, because the controller ignores what it already has.
void Record::FollowMoods() {
  ColorController* colors = ColorController::Instance();
  if (colorChangeId.empty() || !colors) return;
  if (!isParticleSystem)
    colors->AddColorChanger(colorChangeId, *this);
  else if (auto* system = object().Get<ParticleSystem>())
    colors->AddParticleSystemChanger(colorChangeId, *system);
}

// The entry is sought under the present colorChangeId, so that must still be the one the record
// registered with.
void Record::OnDestroyed() {
  ColorController* colors = ColorController::Instance();
  if (colorChangeId.empty() || !colors) return;
  if (!isParticleSystem)
    colors->RemoveColorChanger(colorChangeId, *this);
  else if (auto* system = object().Get<ParticleSystem>())
    colors->RemoveParticleSystemChanger(colorChangeId, *system);
}

// The list is a snapshot: renderers that are added below the object later are painted only after
// another call.
void Record::GetAllRenderersMaterial() {
  std::vector<Drawable*> found;
  object().CollectBelow(found);
  renderers.assign(found.begin(), found.end());
}

template <class Action>
void Record::EachMaterial(PropertyName having, Action action) {
  for (const Ref<Drawable>& renderer : renderers)
    if (renderer)
      for (const MaterialRef& one : renderer->materials)
        if (one && one->Has(having)) action(*one);
}

template <class Action>
void Record::EachInSlot(PropertyName having, Action action) {
  for (const Ref<Drawable>& renderer : renderers) {
    // A renderer without a material in this slot gives null and is left out.
    const MaterialRef one = renderer ? renderer->SharedMaterial(materialIndex) : nullptr;
    if (one && one->Has(having)) action(*one);
  }
}

void Record::ModifyAllRenderersColor(const Color& color, PropertyName colorName) {
  EachMaterial(colorName, [&](Material& one) {
    // Each material keeps its own alpha, so the alpha written in the table has no effect here.
    one.Set(colorName, color.WithAlpha(one.GetColor(colorName).a));
  });
}

void Record::ModifyAllRenderersColorByIncrement(const Color& color, PropertyName colorName) {
  EachMaterial(colorName, [&](Material& one) { Increase(one, colorName, color.WithAlpha(0)); });
}

void Record::ModifyOneMaterialColor(const Color& color, PropertyName colorName) {
  EachInSlot(colorName, [&](Material& one) {
    one.Set(colorName, color.WithAlpha(one.GetColor(colorName).a));
  });
}

void Record::ModifyOneMaterialColorByIncrement(const Color& color, PropertyName colorName) {
  EachInSlot(colorName, [&](Material& one) { Increase(one, colorName, color.WithAlpha(0)); });
}

void Record::ModifyAllRenderesAlpha(float alpha, PropertyName colorName) {
  EachMaterial(colorName, [&](Material& one) {
    one.Set(colorName, one.GetColor(colorName).WithAlpha(alpha));
  });
}

void Record::ModifyAllRenderesAlphaByIncrement(float alpha, PropertyName colorName) {
  EachMaterial(colorName, [&](Material& one) { Increase(one, colorName, {0, 0, 0, alpha}); });
}

// Unlike the calls for materials, this takes over the alpha of the given colour too. An image has
// no named property to choose, so that argument goes unused.
void Record::ModifyImageColor(const Color& color, PropertyName) {
  if (auto* image = object().Get<Image>()) image->SetColor(color);
}

void Record::ModifyOneMaterialColorJianBian(const Color& color, PropertyName colorName1,
                                            int index) {
  if (!material || !material->Has(colorName1)) return;
  const Color& wanted = index == 5 ? modifyColor : index == 4 ? FeverColor : color;
  fadeProperty = colorName1.Text();
  // The fade starts from what the material shows now, so a call in the middle of a running fade
  // turns towards the new colour without a jump. Alpha is taken from the start colour and stays
  // the same throughout.
  fadeFrom = material->GetColor(colorName1);
  fadeTo = wanted.WithAlpha(fadeFrom.a);
  fadeElapsed = 0;
  // Outside a song there is no fade, and the colour is set at once.
  isFading = GameScene::Plays();
  if (!isFading) material->Set(colorName1, fadeTo);
}

void Record::OnFrame() {
  if (!isFading) return;
  fadeElapsed += engine().clock.FrameTime();
  // Once the time is over, the share becomes exactly 1, so the last write lands on fadeTo. With a
  // duration of 0.3, 0.15 seconds give the halfway colour. The material was checked when the fade
  // began and must stay set until it ends.
  if (fadeElapsed > fadeDuration) isFading = false;
  material->Set(fadeProperty, Lerp(fadeFrom, fadeTo, isFading ? fadeElapsed / fadeDuration : 1));
}

void Record::ChangeTex(int index, bool isPrefect) {
  // A perfect hit turns look 1 into look 2. A negative index becomes a huge number here and fails
  // the range check below.
  const auto at = static_cast<std::size_t>(index == 1 && isPrefect ? 2 : index);
  if (!meshRenderer || at >= materials.size() || !materials[at]) return;
  // Only the first swap remembers the material. A second one would otherwise store a swapped look
  // as the original, and OnDisabled would bring back the wrong one.
  if (!std::exchange(Over, true)) before = meshRenderer->SharedMaterial();
  if (index == 1) {
    meshRenderer->SetSharedMaterial(materials[at]);
    // Look 1 fades out in half a second, whereas the look of a perfect hit stays as it is.
    if (!isPrefect) fadeTween = FadeTo(*this, materials[at], 0, kSwapFade);
    return;
  }
  // The fading material may be shared and is used again, so its tween is stopped and its alpha put
  // back to 1. Without that it would still be invisible at the next hit.
  fadeTween.Kill();
  if (materials.size() > 1 && materials[1]) FadeTo(*this, materials[1], 1, 0);
  meshRenderer->SetSharedMaterial(materials[at]);
}

void Record::OnDisabled() {
  // Clearing Over lets the next ChangeTex remember the material anew.
  if (std::exchange(Over, false) && meshRenderer) meshRenderer->SetSharedMaterial(before);
}

void Record::ModifyTex(int, bool useRule) {
  // With the rule on, a record that already has another look keeps it, so a change of mood does
  // not wipe out a hit. ChangeTex sets Over itself, so after one swap such calls do nothing until
  // the record is disabled.
  if (!useRule || !Over) ChangeTex(0, false);
}

void Record::ModifyTexNew(int index) {
  const auto at = static_cast<std::size_t>(index);
  // A mood without a picture leaves the present one in place; pictures do not come round again as
  // colours do.
  if (materials.empty() || !materials[0] || at >= textures.size()) return;
  materials[0]->Set(ColorTextureProperty(), textures[at]);
}

// The result replaces the main colour, so a second call mixes upon the result of the first. Alpha
// is mixed by the same rule as the other channels.
void Record::Blend(const Color& color, float (*mix)(float, float, float)) {
  EachMaterial(MainColorProperty(), [&](Material& one) {
    const Color base = one.GetColor(MainColorProperty());
    one.Set(MainColorProperty(),
            Color{mix(base.r, color.r, blendThreshold), mix(base.g, color.g, blendThreshold),
                  mix(base.b, color.b, blendThreshold), mix(base.a, color.a, blendThreshold)});
  });
}

void Record::BlendNormalAllRenderersColor(const Color& color, float percent) {
  // A percent above 1 counts as 1. At 0.25 a channel of 0.2 under one of 0.8 becomes 0.8 * 0.25 +
  // 0.2 * 0.75 = 0.35, and the same call again gives 0.4625.
  const float p = std::min(percent, 1.0f);
  EachMaterial(MainColorProperty(), [&](Material& one) {
    const Color base = one.GetColor(MainColorProperty());
    const auto mix = [p](float under, float over) { return over * p + under * (1 - p); };
    one.Set(MainColorProperty(), Color{mix(base.r, color.r), mix(base.g, color.g),
                                       mix(base.b, color.b), mix(base.a, color.a)});
  });
}

// This method and those after it differ only in the function they hand to Blend, so another mode
// needs just a function of the same signature.
void Record::BlendMultiplyAllRenderersColor(const Color& color) {
  Blend(color, ColorBlend::Multiply);
}
void Record::ScreenAllRenderersColor(const Color& color) { Blend(color, ColorBlend::Screen); }
void Record::LinearDodgeAllRenderersColor(const Color& color) {
  Blend(color, ColorBlend::LinearDodge);
}
void Record::LinearBurnAllRenderersColor(const Color& color) {
  Blend(color, ColorBlend::LinearBurn);
}
void Record::ColorDodgeAllRenderersColor(const Color& color) {
  Blend(color, ColorBlend::ColorDodge);
}
void Record::ColorBurnAllRenderersColor(const Color& color) { Blend(color, ColorBlend::ColorBurn); }
void Record::OverlayAllRenderersColor(const Color& color) { Blend(color, ColorBlend::Overlay); }
void Record::HardLightAllRenderersColor(const Color& color) { Blend(color, ColorBlend::HardLight); }
void Record::SoftLightAllRenderersColor(const Color& color) { Blend(color, ColorBlend::SoftLight); }
void Record::VividLightAllRenderersColor(const Color& color) {
  Blend(color, ColorBlend::VividLight);
}

}  // namespace skip
