#include "engine/render/Animator.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Engine.h"
#include "engine/core/Log.h"
#include "engine/core/Registered.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/Renderer.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Groups.h"

namespace skip {

namespace {
using What = Animation::What;

// The colour of whatever shows the object.
Color ColorOf(const Object& object) {
  if (const auto* graphic = object.Get<Graphic>()) return graphic->GetColor();
  if (const auto* sprite = object.Get<SpriteRenderer>()) return sprite->color;
  if (const auto* mesh = object.Get<MeshRenderer>())
    if (const MaterialRef material = mesh->SharedMaterial()) return material->GetColor("color");
  return {};
}

void Paint(const Object& object, const Color& color) {
  if (auto* graphic = object.Get<Graphic>())
    graphic->SetColor(color);
  else if (auto* sprite = object.Get<SpriteRenderer>())
    sprite->color = color;
  else if (auto* mesh = object.Get<MeshRenderer>())
    mesh->OwnMaterial().Set("color", color);
}

Vec4 Read(Object& object, What what) {
  switch (what) {
    case What::Position:
    case What::Offset:
      return Vec4(object.LocalPosition(), 0);
    case What::Rotation:
      return Vec4(object.LocalEuler(), 0);
    case What::Scale:
      return Vec4(object.LocalScale(), 0);
    case What::Active:
      return Vec4(object.ActiveSelf() ? 1 : 0);
    case What::Alpha:
      if (const auto* group = object.Get<AlphaGroup>()) return Vec4(group->alpha);
      return Vec4(ColorOf(object).a);
    case What::Color:
      break;
  }
  const Color color = ColorOf(object);
  return {color.r, color.g, color.b, color.a};
}

void Write(Object& object, What what, const Vec4& value) {
  switch (what) {
    case What::Position:
    case What::Offset:
      return object.SetLocalPosition(Vec3(value));
    case What::Rotation:
      return object.SetLocalEuler(Vec3(value));
    case What::Scale:
      return object.SetLocalScale(Vec3(value));
    case What::Active:
      return object.SetActive(value.x > 0.5f);
    case What::Color:
      return Paint(object, {value.r, value.g, value.b, value.a});
    case What::Alpha:
      break;
  }
  if (auto* group = object.Get<AlphaGroup>())
    group->alpha = value.x;
  else
    Paint(object, ColorOf(object).WithAlpha(value.x));
}
}  // namespace

void Animator::OnEnabled() {
  engine().renderer->animators.Add(*this);
  if (object().LocalPosition() != left) places.erase("");  // somebody has put it elsewhere
  if (animation) Enter(0, 0, 0);
}

void Animator::OnDisabled() {
  engine().renderer->animators.Remove(*this);
  left = object().LocalPosition();
}

void Animator::Play(std::string_view state, float normalizedTime) {
  CrossFade(state, 0, normalizedTime);
}

void Animator::CrossFade(std::string_view state, float seconds, float normalizedTime) {
  const int number = animation ? animation->Find(state) : -1;
  if (number < 0)
    return Log::Error(object().Name() + ": its animation has no state \"" + std::string(state) +
                      "\"");
  Enter(number, seconds, normalizedTime);
}

bool Animator::IsIn(std::string_view state) const {
  return current >= 0 && animation->states[static_cast<std::size_t>(current)].name == state;
}

Animator::Value& Animator::Parameter(std::string_view name) {
  const auto known = parameters.find(name);
  return known != parameters.end() ? known->second : parameters[std::string(name)];
}

float Animator::Get(std::string_view name) const {
  const auto known = parameters.find(name);
  return known == parameters.end() ? 0 : known->second.value;
}

void Animator::Enter(int state, float seconds, float normalizedTime) {
  current = state;
  time = normalizedTime;
  fade = seconds;
  faded = 0;
  targets.clear();
  for (const Animation::Track& track : animation->states[static_cast<std::size_t>(state)].tracks) {
    Object* target = track.object.empty() ? &object() : object().Find(track.object);
    if (!target) Log::Error(object().Name() + ": there is no \"" + track.object + "\" to animate");
    Target& entry = targets.emplace_back();
    if (!target) continue;
    entry.object = target;
    entry.from = Read(*target, track.what);
    if (track.what == What::Rotation) {  // the short way round
      const Vec4 to = track.At(0);
      entry.from += 360.0f * glm::round((to - entry.from) / 360.0f);
    }
    if (track.what == What::Offset)
      entry.place =
          Vec4(places.try_emplace(track.object, target->LocalPosition()).first->second, 0);
  }
  Write();
}

void Animator::Write() {
  const Animation::State& state = animation->states[static_cast<std::size_t>(current)];
  const float share = state.loop ? time - std::floor(time) : std::min(time, 1.0f);
  const float mix = fade > 0 ? std::min(faded / fade, 1.0f) : 1;
  for (std::size_t i = 0; i < state.tracks.size() && i < targets.size(); ++i) {
    const Target target = targets[i];  // switching an object may end this animation
    if (!target.object) continue;
    const Animation::Track& track = state.tracks[i];
    const Vec4 value = target.place + track.At(share * state.length);
    skip::Write(*target.object, track.what, target.from + (value - target.from) * mix);
    if (!IsActiveAndEnabled()) return;
  }
}

bool Animator::IsOpen(const Animation::Way& way) const {
  if (time < way.after) return false;
  return std::all_of(way.when.begin(), way.when.end(), [this](const Animation::Condition& one) {
    const float value = Get(one.parameter);
    return one.comparison == '<'   ? value < one.value
           : one.comparison == '>' ? value > one.value
                                   : value == one.value;
  });
}

bool Animator::Take(const std::vector<Animation::Way>& ways) {
  const auto way = std::find_if(ways.begin(), ways.end(),
                                [this](const Animation::Way& one) { return IsOpen(one); });
  if (way == ways.end()) return false;
  for (const Animation::Condition& condition : way->when)
    if (Value& used = Parameter(condition.parameter); used.trigger) used.value = 0;
  Enter(way->to, way->fade, 0);
  return true;
}

void Animator::Step(float elapsed) {
  if (current < 0) return;
  const Animation::State& state = animation->states[static_cast<std::size_t>(current)];
  const float pace = speed * state.speed * (state.speedBy.empty() ? 1 : Get(state.speedBy));
  time += elapsed * pace / state.length;
  faded += elapsed;
  if (!Take(state.ways) && !Take(animation->ways)) Write();
}

static const Registered<Animator> registered{
    "Animator", {Field("animation", &Animator::animation), Field("speed", &Animator::speed)}};

}  // namespace skip
