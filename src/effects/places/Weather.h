#pragma once

#include <memory>
#include <string>

#include "engine/core/Component.h"
#include "engine/core/Tween.h"
#include "engine/render/Material.h"

namespace skip {

class ParticleSystem;

// One kind of weather. Each mood of a place asks for its own by number, and a
// burst in the song asks for 3. Particles are there for their number alone;
// materials flare up for a moment when theirs is called.
class ChangeWeather : public Component {
 public:
  static constexpr int kColorFlash = 66, kDip = 1;  // what _type can be; else: a pulse

  int id = 0;
  Ref<ParticleSystem> particle;
  MaterialRef material;
  float EndValue = 0;
  std::shared_ptr<Texture> texture;  // for a moment in place of the material's own
  int _type = 0;
  std::string ChangeName;  // the number that pulses; empty: "flare", which rests at 0
  Color orgiColor, TargetColor;

  void Change(int type);
  void OnStarted() override;
  void OnDisabled() override;

 private:
  // There, a while, and back again.
  void Pulse(const char* property, float there, float seconds, float wait, float back,
             float backSeconds);
  void FadeTo(const Color& color);
  Tween pulseTween;
  std::shared_ptr<Texture> orgitexture;
};

// Lets a material flare up when its weather comes: the alpha of its "flare".
class WeatherFlash : public Component {
 public:
  MaterialRef material;
  int _type = 0;

  void ChangeWeather(int type);
  void OnStarted() override;
  void OnEnabled() override { FadeTo(0, kAtOnce); }

 private:
  static constexpr float kAtOnce = 0.01f;
  Tween FadeTo(float alpha, float seconds);
  Tween running;
};

}  // namespace skip
