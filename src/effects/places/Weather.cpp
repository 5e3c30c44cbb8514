/*
 * Turns ChangeWeather events into particles, material changes and flashes. Each ChangeWeather
 * component compares the event's type with its id and drives either its particles or its material,
 * where _type and ChangeName choose the property. WeatherFlash only raises and lowers the alpha of
 * one colour. Changes to a material run as tweens that end at its resting value, which OnStarted
 * sets first for ChangeWeather.
 */
#include "effects/places/Weather.h"

#include "data/account/PlayerAccount.h"
#include "data/state/GameState.h"
#include "engine/core/Object.h"
#include "engine/core/Registered.h"
#include "engine/core/Schedule.h"
#include "engine/render/ParticleSystem.h"
#include "shell/core/EventBus.h"
#include "shell/debug/Commands.h"

namespace skip {

static const Registered<ChangeWeather> registeredChange{
    "ChangeWeather",
    {Field("id", &ChangeWeather::id), Field("particle", &ChangeWeather::particle),
     Field("material", &ChangeWeather::material), Field("EndValue", &ChangeWeather::EndValue),
     Field("texture", &ChangeWeather::texture), Field("_type", &ChangeWeather::_type),
     Field("ChangeName", &ChangeWeather::ChangeName), Field("orgiColor", &ChangeWeather::orgiColor),
     Field("TargetColor", &ChangeWeather::TargetColor)}};
static const Registered<WeatherFlash> registeredFlash{
    "WeatherFlash",
    {Field("material", &WeatherFlash::material), Field("_type", &WeatherFlash::_type)}};

static const RegisteredCommand weather{
    93, "weather", [](int kind) { EventBus::Publish(EventNames::ChangeWeather, kind); }};

namespace {
// The properties that materials name for it.
constexpr const char* kPicture = "mainTexture";
constexpr const char* kColor = "color";
// A single number where ChangeWeather writes it, a colour where WeatherFlash does.
constexpr const char* kFlare = "flare";
constexpr const char* kCover = "cover";
constexpr int kStrong = 3;  // from here on weather is more than air
}  // namespace

// Puts the material at the value its pulse will return to: orgiColor, EndValue, or 0 for the
// flare. The picture is kept first, for OnDisabled and for the way back in Change.
void ChangeWeather::OnStarted() {
  EventBus::Subscribe(EventNames::ChangeWeather, *this, &ChangeWeather::Change);
  if (!material) return;
  if (texture) orgitexture = material->GetTexture(kPicture);
  if (_type == kColorFlash) return material->Set(kColor, orgiColor);
  if (_type == kDip)
    material->Set(kCover, EndValue);
  else if (ChangeName.empty())
    material->Set(kFlare, 0.0f);
  else
    material->Set(ChangeName, EndValue);
}

// The material is there in the next song, too.
void ChangeWeather::OnDisabled() {
  // A kept picture implies a material, since OnStarted takes it only after checking for one.
  if (orgitexture) material->Set(kPicture, orgitexture);
}

void ChangeWeather::Change(int type) {
  const auto& account = gameState().mAccount;
  if (account && account->tsbg == 1) return object().SetActive(false);
  // Particles answer to each type: their own id shows and plays them, any other hides them, so one
  // weather replaces another. Without particles, types below 3 do nothing.
  if (particle || type < kStrong) {
    if (!particle) return;
    particle->object().SetActive(type == id);
    if (type == id) particle->Play();
    return;
  }
  if (!material) return;
  if (texture && type == id) {
    material->Set(kPicture, texture);
    In(0.3f, [this] { material->Set(kPicture, orgitexture); });
  }
  // This kind answers to each type from 3 up, whatever its id; those below need their own. It
  // reaches TargetColor after 0.2 seconds, turns back at 0.5 and is done at 0.7.
  if (_type == kColorFlash) {
    FadeTo(TargetColor);
    In(0.5f, [this] { FadeTo(orgiColor); });
  } else if (type != id) {
    return;
  } else if (_type == kDip) {
    // Down to 0 in 0.3 seconds, a wait of 1, then back to EndValue in 1: 2.3 seconds in all.
    Pulse(kCover, 0, 0.3f, 1, EndValue, 1);
  } else if (ChangeName.empty()) {
    material->Set(kFlare, 0.0f);
    // Here EndValue is the peak and not the rest: up in 0.1 seconds, then at once down to 0 in
    // 1.5.
    Pulse(kFlare, EndValue, 0.1f, 0, 0, 1.5f);
  } else {
    Pulse(ChangeName.c_str(), 0, 0.3f, 0.3f, EndValue, 0.3f);
  }
}

void ChangeWeather::Pulse(const char* property, float there, float seconds, float wait, float back,
                          float backSeconds) {
  const auto to = [this, name = PropertyName(property)](float value, float time) {
    return Animate(
        *this, [this, name] { return material->Float(name); },
        [this, name](float now) { material->Set(name, now); }, value, time);
  };
  // Both legs are held in pulseTween, one after the other, so a new pulse ends whichever is
  // running and two do not write the same property. The second leg is made only when the first is
  // complete, from a copy of the helper, since this call has returned by then.
  pulseTween.Kill();
  pulseTween = to(there, seconds).OnComplete([this, to, wait, back, backSeconds] {
    pulseTween = to(back, backSeconds).Delay(wait);
  });
}

void ChangeWeather::FadeTo(const Color& color) {
  Animate(
      *this, [this] { return material->GetColor(kColor); },
      [this](const Color& now) { material->Set(kColor, now); }, color, 0.2f);
}

void WeatherFlash::OnStarted() {
  EventBus::Subscribe(EventNames::ChangeWeather, *this, &WeatherFlash::ChangeWeather);
}

Tween WeatherFlash::FadeTo(float alpha, float seconds) {
  if (!material) return {};
  // Only the alpha moves; the rest of the colour is read from the material at each step and
  // written back unchanged.
  return Animate(
      *this, [this] { return material->GetColor(kFlare).a; },
      [this](float now) { material->Set(kFlare, material->GetColor(kFlare).WithAlpha(now)); },
      alpha, seconds);
}

// Flashes only after the game has started and for its own type. The way back replaces the way up
// in running, so a new flash can end either.
void WeatherFlash::ChangeWeather(int type) {
  if (!gameState().gameStart || type != _type) return;
  running.Kill();
  running = FadeTo(1, kAtOnce).OnComplete([this] { running = FadeTo(0, 1.5f); });
}

}  // namespace skip
