#include "effects/riders/PlayerEffect.h"

#include <string>

#include "effects/colors/ColorController.h"
#include "effects/riders/AnimationStateController.h"
#include "engine/core/Engine.h"
#include "engine/core/Registered.h"
#include "engine/core/Tween.h"

namespace skip {

static const Registered<PlayerEffect> registered{"PlayerEffect"};

namespace {

constexpr float kRingAlpha = 0.5f, kRingFade = 1;  // seconds

template <class Action>
void EachSide(Side side, Action action) {
  if (side != Side::Right) action(std::size_t{0});
  if (side != Side::Left) action(std::size_t{1});
}

}  // namespace

PlayerEffect::Effects PlayerEffect::Numbered(std::string_view name) const {
  Effects found;
  while (Object* effect = object().Find(std::string(name) + std::to_string(found.size())))
    found.emplace_back(effect->Get<ParticleSystem>());
  return found;
}

void PlayerEffect::OnCreated() {
  hitBladeEffect = Numbered("spray");
  beatEffect = Numbered("beat");
  whirlWeaponEffect = Numbered("whirl");
  good = Numbered("good");
  perfect = Numbered("perfect");
  for (const char* ring : {"ring0", "ring1"})
    clickPanel.emplace_back(object().Find(ring)->Get<Drawable>());
  missEffect = object().Find("miss");
  ShowRings();
  // They wear the colours of the song's moods.
  if (ColorController* colors = ColorController::Instance()) {
    colors->partycleList.insert(colors->partycleList.end(), beatEffect.begin(), beatEffect.end());
    colors->testList.insert(colors->testList.end(), perfect.begin(), perfect.end());
  }
}

void PlayerEffect::OnDestroyed() {
  ColorController* colors = ColorController::Instance();
  if (!colors) return;
  for (const auto& effect : beatEffect) std::erase(colors->partycleList, effect);
  for (const auto& effect : perfect) std::erase(colors->testList, effect);
}

void PlayerEffect::ShowBladeEffect(int index) {
  hitBladeEffect.at(static_cast<std::size_t>(index))->Play();
}

void PlayerEffect::Hold(Side side, bool holds) {
  EachSide(side, [&](std::size_t i) {
    holds ? whirlWeaponEffect[i]->Play() : whirlWeaponEffect[i]->Stop();
    clickPanel[i]->object().SetActive(!holds);
  });
}

void PlayerEffect::Answer(Side side, bool isPerfect, const Vec3& stone) {
  EachSide(side, [&](std::size_t i) {
    (isPerfect ? perfect : good)[i]->Play();
    beatEffect[i]->object().SetPosition(stone);
    beatEffect[i]->Play();
  });
}

void PlayerEffect::ShowMissEffect(bool shown) { missEffect->SetActive(shown); }

void PlayerEffect::Play(std::string_view name) {
  if (Object* effect = object().Find(name)) effect->Get<ParticleSystem>()->Play();
}

void PlayerEffect::ClickPanelFadeInOut(bool in) {
  engine().tweens->KillAll(*this);
  Animate(
      *this, [this] { return ringAlpha; },
      [this](float alpha) {
        ringAlpha = alpha;
        ShowRings();
      },
      in ? kRingAlpha : 0.0f, kRingFade);
}

void PlayerEffect::ShowRings() {
  static const PropertyName kColor = "color";
  for (const auto& ring : clickPanel) {
    const Color color = ring->SharedMaterial()->GetColor(kColor);
    ring->Overrides().Set(kColor, Vec4(color.r, color.g, color.b, ringAlpha));
  }
}

}  // namespace skip
