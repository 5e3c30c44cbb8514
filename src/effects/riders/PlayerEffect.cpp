/*
 * Plays the particle effects around a companion and runs its two panels on the water. OnCreated
 * finds everything by name and hands the coloured effects to the ColorController; OnDestroyed
 * takes them out again. Index 0 is the left side and 1 the right one throughout. Hold and Answer
 * share the splashes: the loop flag that Hold sets keeps Answer from carrying one off to a stone.
 * The rings' opacity lives in ringAlpha, which a tween changes and ShowRings passes on to the
 * drawables.
 */
#include "effects/riders/PlayerEffect.h"

#include <string>

#include "data/state/GameState.h"
#include "data/tables/SmallTables.h"
#include "data/tables/SongData.h"
#include "effects/colors/ColorController.h"
#include "effects/riders/AnimationStateController.h"
#include "engine/core/Engine.h"
#include "engine/core/Registered.h"
#include "engine/core/Tween.h"
#include "shell/GameTuning.h"

namespace skip {

static const Registered<PlayerEffect> registered{"PlayerEffect"};

namespace {

constexpr float kRingAlpha = 0.5f, kRingFade = 1;  // seconds
constexpr Range kStone{40, 60}, kHeld{16, 24};     // drops of a splash
constexpr Range kQuickStone{20, 30};               // where they come fast

template <class Action>
void EachSide(Side side, Action action) {
  // Side::Both passes both tests, so the action runs for 0 and then for 1.
  if (side != Side::Right) action(std::size_t{0});
  if (side != Side::Left) action(std::size_t{1});
}

// A companion may do without some of them.
ParticleSystem* At(const std::vector<Ref<ParticleSystem>>& effects, std::size_t number) {
  return number < effects.size() ? effects[number].Get() : nullptr;
}

}  // namespace

PlayerEffect::Effects PlayerEffect::Numbered(std::string_view name) const {
  Effects found;
  // The count so far is the next number, so a gap ends the search: with spray0 and spray2, only
  // spray0 is found.
  while (Object* effect = object().Find(std::string(name) + std::to_string(found.size())))
    found.emplace_back(effect->Get<ParticleSystem>());
  return found;
}

void PlayerEffect::OnCreated() {
  hitBladeEffect = Numbered("spray");
  beatEffect = Numbered("beat");
  whirlWeaponEffect = Numbered("whirl");
  for (const char* name : {"boss", "bossEnd"})
    if (Object* effect = object().Find(name))
      bossExplodeEffect.emplace_back(effect->Get<ParticleSystem>());
  missEffect = object().Find("miss");
  SetupClickPanels();
  // Taken before any Answer moves a splash to a stone; SetBeatEffectLoop brings it back here for a
  // hold.
  for (std::size_t side = 0; side < clickPanel.size(); ++side)
    if (const ParticleSystem* splash = At(beatEffect, side))
      beatEffectHomePositions[side] = splash->object().LocalPosition();
  ShowRings();
  // They wear the colours of the song's moods.
  if (ColorController* colors = ColorController::Instance()) {
    for (const Effects& effects : {beatEffect, bossExplodeEffect})
      for (const auto& effect : effects) colors->AddParticles(*effect, false);
    for (const ClickPanel& panel : clickPanel) colors->AddParticles(*panel.perfect, true);
  }
}

void PlayerEffect::OnDestroyed() {
  // At teardown the controller may be gone already, and then there is nothing to take out.
  ColorController* colors = ColorController::Instance();
  if (!colors) return;
  for (const Effects& effects : {beatEffect, bossExplodeEffect})
    for (const auto& effect : effects) std::erase(colors->partycleList, effect);
  for (const ClickPanel& panel : clickPanel) std::erase(colors->testList, panel.perfect);
}

// Where the place says so, the panels lie further out and are larger.
void PlayerEffect::SetupClickPanels() {
  const auto place = SceneTable::Instance().GetItem(gameState().sceneId);
  for (std::size_t side = 0; side < clickPanel.size(); ++side) {
    ClickPanel& panel = clickPanel[side];
    panel.root = object().Find("panel" + std::to_string(side));
    panel.ring = panel.root->Find("ring")->Get<Drawable>();
    panel.spare = panel.root->Find("spare")->Get<Drawable>();
    panel.good = panel.root->Find("good")->Get<ParticleSystem>();
    panel.perfect = panel.root->Find("perfect")->Get<ParticleSystem>();
    // The authored size is the base for ExpandClickPanel, so it must be read before that changes
    // it.
    panel.ringScale = panel.ring->object().LocalScale();
    // In thousandths, 1500 making the ring half as wide again; a negative value keeps the authored
    // size.
    if (place && place->PerfectAreaRateView >= 0)
      panel.ringScale *= static_cast<float>(place->PerfectAreaRateView) / 1000;
    // Also in thousandths, with the left side mirrored: 2500 puts the panels at -2.5 and 2.5.
    if (place && place->PerfectAreaX >= 0)
      panel.root->SetLocalX(static_cast<float>(place->PerfectAreaX) / (side == 0 ? -1000 : 1000));
  }
  ExpandClickPanel();
}

void PlayerEffect::ExpandClickPanel() {
  for (const ClickPanel& panel : clickPanel) {
    // Starts from the stored scale and not from the present one, so that repeated calls do not add
    // up.
    panel.ring->object().SetLocalScale(panel.ringScale * gameTuning().perfectAreaSizeRate);
    panel.spare->object().SetActive(true);
  }
}

void PlayerEffect::ShowBladeEffect(int index) {
  // A negative index becomes a huge one in the cast, and At answers it with none.
  if (ParticleSystem* spray = At(hitBladeEffect, static_cast<std::size_t>(index))) spray->Play();
}

void PlayerEffect::Hold(Side side, bool holds) {
  EachSide(side, [&](std::size_t i) {
    if (ParticleSystem* whirl = At(whirlWeaponEffect, i)) holds ? whirl->Play() : whirl->Stop();
    clickPanel[i].ring->object().SetActive(!holds);
    SetBeatEffectLoop(i, holds);
  });
}

void PlayerEffect::SetBeatEffectLoop(std::size_t side, bool loops) {
  ParticleSystem* splash = At(beatEffect, side);
  if (!splash) return;
  splash->loop = loops;
  // The end of a hold only clears the flag, which lets Answer use the splash at stones again.
  if (!loops) return;
  // An earlier Answer may have left it at a stone.
  splash->object().SetLocalPosition(beatEffectHomePositions[side]);
  splash->bursts = {{0, kHeld}};
  splash->Play();
}

void PlayerEffect::Answer(Side side, bool isPerfect, const Vec3& stone) {
  const bool quick = ChosenMode() == SongMode::Hard;
  for (const ClickPanel& panel : clickPanel) panel.spare->object().SetActive(false);
  EachSide(side, [&](std::size_t i) {
    (isPerfect ? clickPanel[i].perfect : clickPanel[i].good)->Play();
    // Perfect landings use the second pair: on the right that is 1 + 2 = 3. A companion without
    // that pair shows no splash for them.
    ParticleSystem* splash = At(beatEffect, isPerfect ? i + clickPanel.size() : i);
    // The plain splash of the side tells whether its paw is held, for a perfect landing too. Its
    // index is in range here, as it is no greater than that of the splash just found.
    if (!splash || beatEffect[i]->loop) return;  // it splashes at the drum
    splash->bursts = {{0, quick ? kQuickStone : kStone}};
    splash->object().SetPosition(stone);
    splash->Play();
  });
}

void PlayerEffect::ShowMissEffect(bool shown) {
  if (missEffect) missEffect->SetActive(shown);
}

void PlayerEffect::Play(std::string_view name) {
  if (Object* effect = object().Find(name)) effect->Get<ParticleSystem>()->Play();
}

void PlayerEffect::PlayAt(std::string_view name, const Vec3& place) {
  // Moved first, so that the burst starts at the new place; a name that is not found does nothing
  // in either step.
  if (Object* effect = object().Find(name)) effect->SetPosition(place);
  Play(name);
}

void PlayerEffect::ClickPanelFadeInOut(bool in) {
  // A fade still under way would write ringAlpha against the new one. The new fade takes ringAlpha
  // as it stands, so one that is turned round halfway does not jump.
  engine().tweens->KillAll(*this);
  Animate(
      *this, [this] { return ringAlpha; },
      [this](float alpha) {
        ringAlpha = alpha;
        ShowRings();
      },
      in ? kRingAlpha : 0.0f, kRingFade);
}

void PlayerEffect::ResetEffect() {
  std::vector<ParticleSystem*> effects;
  object().CollectBelow(effects, true);
  for (ParticleSystem* effect : effects) effect->Clear();
}

void PlayerEffect::ShowRings() {
  static const PropertyName kColor = "color";
  for (const ClickPanel& panel : clickPanel)
    for (const auto& ring : {panel.ring, panel.spare}) {
      // The colour comes from the shared material, but only the drawable's own override is
      // written, so others with that material keep their opacity.
      const Color color = ring->SharedMaterial()->GetColor(kColor);
      ring->Overrides().Set(kColor, Vec4(color.r, color.g, color.b, ringAlpha));
    }
}

}  // namespace skip
