// How each kind of target takes on a colour, at once or by a step.

#include "effects/colors/ColorController.h"
#include "effects/colors/MaterialColorRecord.h"
#include "engine/core/Object.h"
#include "engine/render/Camera.h"
#include "engine/ui/Graphic.h"

namespace skip {

namespace {

// Fades in colours of the record's own: one in another light, one in all moods.
constexpr const char* kFeverOnlyConfigName = "FeverOnly";
// These numbers are the index that ModifyOneMaterialColorJianBian expects: 4 and 5 choose colours
// kept in the record, and 0 leaves it with the one given.
constexpr int kGivenColor = 0, kFeverColor = 4, kOwnColor = 5;

// Sums are not clamped. Small errors add up on the way and vanish when ApplyTargetColor sets the
// exact colour at the end.
void Add(Color& to, const Color& step, bool alphaToo = true) {
  to = {to.r + step.r, to.g + step.g, to.b + step.b, alphaToo ? to.a + step.a : to.a};
}

}  // namespace

// The loop runs over the live list, so an action must not add or remove records under this name.
template <class Action>
void ColorController::EachRecord(const ColorChangeConfig& config, Action action) {
  const auto records = colorChangers.find(config.name);
  if (records == colorChangers.end()) return;
  for (const Ref<MaterialColorRecord>& record : records->second)
    if (record) action(*record);
}

// Materials are shared: a step of the first record reaches the others.
template <class Action>
void ColorController::FirstRecord(const ColorChangeConfig& config, Action action) {
  // Were every record to take the step, three records sharing one material would move it by 0.12
  // in a frame where 0.04 was meant.
  const auto records = colorChangers.find(config.name);
  if (records != colorChangers.end() && !records->second.empty() && records->second.front())
    action(*records->second.front());
}

template <class Action>
void ColorController::EachParticleSystem(const ColorChangeConfig& config, Action action) {
  const auto systems = particleChangers.find(config.name);
  if (systems == particleChangers.end()) return;
  for (const Ref<ParticleSystem>& system : systems->second)
    if (system) action(*system);
}

void ColorController::PaintParticles(ColorTargetKind kind, const Color& color) {
  // Kind 4 writes the low colour and the first key of the colours over life, kind 5 the high
  // colour and the second key. Systems with too few keys are passed over.
  const std::size_t end = kind == ColorTargetKind::ParticleColorMin ? 0 : 1;
  for (const Ref<ParticleSystem>& system : partycleList)
    if (system) (end == 0 ? system->color.low : system->color.high) = color;
  for (const Ref<ParticleSystem>& system : testList)
    if (system && system->colorOverLife.colors.size() > end)
      system->colorOverLife.colors[end].color = color;
}

void ColorController::AddParticles(ParticleSystem& system, bool overLife) {
  (overLife ? testList : partycleList).emplace_back(&system);
  // PaintParticles knows no single system, so both lists are painted again for the sake of the new
  // one. Before a table is read there are no rows, and the system keeps its colours.
  for (const ColorChangeConfig& config : colorConfigs.configs)
    if (config.type == ColorTargetKind::ParticleColorMin ||
        config.type == ColorTargetKind::ParticleColorMax)
      PaintParticles(config.type, config.ColorOf(currentColorId));
}

// Sets final values, whatever was there before, so it may be called at any time and repeated. Most
// kinds need only the colour; colorId counts for ColorTexture, where the mood's number picks a
// picture.
void ColorController::ApplyTargetColor(const ColorChangeConfig& config, const Color& color,
                                       int colorId) {
  const std::string& property = config.property;
  switch (config.type) {
    case ColorTargetKind::CameraBackground:
      if (Camera* camera = Camera::Main()) camera->background = color;
      break;
    case ColorTargetKind::Fog:
      // How thick the air is stays the scene's own.
      if (Fog* fog = Fog::Current()) fog->color = color.WithAlpha(fog->color.a);
      break;
    case ColorTargetKind::SceneLight:
      if (mLight) mLight->color = color;
      break;
    case ColorTargetKind::RendererColor:
      EachRecord(config, [&](auto& record) { record.ModifyAllRenderersColor(color, property); });
      break;
    case ColorTargetKind::ParticleColorMin:
    case ColorTargetKind::ParticleColorMax:
      PaintParticles(config.type, color);
      break;
    case ColorTargetKind::MaterialSlotColor:
      EachRecord(config, [&](auto& record) { record.ModifyOneMaterialColor(color, property); });
      break;
    case ColorTargetKind::RendererAlpha:
      // Objects that have faded out are switched off instead of being drawn with no alpha. Their
      // records stay registered, as only OnDestroyed removes them, so a later mood with alpha
      // above 0 can switch them on again.
      EachRecord(config, [&](auto& record) {
        if (color.a > 0) record.object().SetActive(true);
        record.ModifyAllRenderesAlpha(color.a, property);
        if (color.a <= 0) record.object().SetActive(false);
      });
      break;
    case ColorTargetKind::RegisteredParticleMin:
      EachParticleSystem(config, [&](auto& system) { system.color.low = color; });
      break;
    case ColorTargetKind::RegisteredParticleMax:
      EachParticleSystem(config, [&](auto& system) { system.color.high = color; });
      break;
    case ColorTargetKind::ImageColor:
      EachRecord(config, [&](auto& record) { record.ModifyImageColor(color, property); });
      break;
    case ColorTargetKind::MaterialSwap:
      EachRecord(config, [&](auto& record) {
        // Records that are switched off are left alone, so they keep the material they have.
        if (record.IsActiveAndEnabled()) record.ModifyTex(colorId, true);
      });
      break;
    case ColorTargetKind::MaterialColorFade: {
      // EndLight clears its mark before the change runs, so at the end of that change the
      // FeverOnly row already gets the record's modifyColor again, and at the end of BeginLight's
      // change its FeverColor.
      const int own = HasOtherLight() ? kFeverColor : kOwnColor;
      const int which = config.name == kFeverOnlyConfigName ? own : kGivenColor;
      // This only starts the fade. The record carries it on in its own OnFrame, after the
      // controller's change is over.
      FirstRecord(config, [&](auto& record) {
        record.ModifyOneMaterialColorJianBian(color, property, which);
      });
      break;
    }
    case ColorTargetKind::ColorTexture:
      // Under another light the number lies behind the moods: with three moods it is 3, so a
      // fourth picture is shown if the record has one, and otherwise the present one stays.
      EachRecord(config, [&](auto& record) { record.ModifyTexNew(colorId); });
      break;
  }
}

// Adds a share of the way to whatever is painted now. What the records do to shared materials goes
// through FirstRecord, while colours that each object holds itself are stepped one by one.
void ColorController::ApplyColorStep(const ColorChangeConfig& config) {
  const std::string& property = config.property;
  const Color& step = config.deltaColor;
  switch (config.type) {
    case ColorTargetKind::Fog:
      // The fog keeps its alpha here as it does in ApplyTargetColor; otherwise the steps would
      // change its thickness and the end would not put it back.
      if (Fog* fog = Fog::Current()) Add(fog->color, step, /*alphaToo=*/false);
      break;
    case ColorTargetKind::SceneLight:
      if (mLight) Add(mLight->color, step);
      break;
    case ColorTargetKind::RendererColor:
      FirstRecord(config,
                  [&](auto& record) { record.ModifyAllRenderersColorByIncrement(step, property); });
      break;
    case ColorTargetKind::ParticleColorMin:
      // Only the low and high colours move by steps. The colours over life in testList wait for
      // PaintParticles at the end.
      for (const Ref<ParticleSystem>& system : partycleList)
        if (system) Add(system->color.low, step);
      break;
    case ColorTargetKind::ParticleColorMax:
      for (const Ref<ParticleSystem>& system : partycleList)
        if (system) Add(system->color.high, step);
      break;
    case ColorTargetKind::MaterialSlotColor:
      FirstRecord(config,
                  [&](auto& record) { record.ModifyOneMaterialColorByIncrement(step, property); });
      break;
    case ColorTargetKind::RendererAlpha:
      // Something that fades in from nothing was switched off, so it must come on at the first
      // step to be seen on its way. Something that fades out stays on until ApplyTargetColor finds
      // its alpha at 0. Rows whose alpha does not change leave their objects as they are.
      if (step.a != 0) EachRecord(config, [](auto& record) { record.object().SetActive(true); });
      FirstRecord(config, [&](auto& record) {
        record.ModifyAllRenderesAlphaByIncrement(step.a, property);
      });
      break;
    case ColorTargetKind::RegisteredParticleMin:
      EachParticleSystem(config, [&](auto& system) { Add(system.color.low, step); });
      break;
    case ColorTargetKind::RegisteredParticleMax:
      EachParticleSystem(config, [&](auto& system) { Add(system.color.high, step); });
      break;
    case ColorTargetKind::ImageColor:
      // An image holds its own colour, so each record takes the step, alpha included.
      EachRecord(config, [&](auto& record) {
        auto* image = record.object().template Get<Graphic>();
        if (!image) return;
        Color color = image->GetColor();
        Add(color, step);
        image->SetColor(color);
      });
      break;
    default:  // the others wait for the end of the change
      break;
  }
}

}  // namespace skip
