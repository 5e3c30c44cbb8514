/*
 * Moves particles on the CPU: while a system plays, Step calls Advance, which lets Fly move, age
 * and remove the living ones and then lets EmitDue add new ones through Emit and Add. Once
 * stopped, only Fly runs, until the list is empty. Random choices all come from `chance`, which is
 * seeded anew at activation, before Play. With `inWorld` positions and velocities are kept in
 * world space, otherwise in the object's own, so code that needs world heights has to convert them
 * first.
 */
#include "engine/render/ParticleSystem.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Engine.h"
#include "engine/core/Registered.h"
#include "engine/render/Renderer.h"

namespace skip {

namespace {

// sin(2 pi rounds) by a parabola, near enough for snow, at a tenth of its cost. `rounds` is
// never below 0.
float Sway(float rounds) {
  // The cast cuts towards zero, which is the floor only from 0 upwards. At 0.25 rounds half is
  // -0.25 and the result 1; at 0.75 it is -1, as with the sine.
  const float half = rounds - static_cast<float>(static_cast<int>(rounds)) - 0.5f;
  return half * (16 * std::abs(half) - 8);
}

}  // namespace

template <class Action>
void ParticleSystem::WithBelow(bool below, Action action) {
  // This system comes first, and is skipped below should the list hold it, so the action never
  // runs twice on it.
  action(*this);
  if (!below) return;
  std::vector<ParticleSystem*> all;
  object().CollectBelow(all);
  for (ParticleSystem* system : all)
    if (system != this) action(*system);
}

void ParticleSystem::Play(bool withBelow) {
  WithBelow(withBelow, [](ParticleSystem& system) {
    // Only a stopped system begins anew; a paused one keeps its time and its fraction in `due`.
    // Particles still in the air from before a Stop stay.
    if (system.state == State::Stopped) system.Begin();
    system.state = State::Playing;
  });
}

void ParticleSystem::Pause(bool withBelow) {
  WithBelow(withBelow, [](ParticleSystem& system) {
    // A stopped system is left as it is, so its last particles fly on.
    if (system.state == State::Playing) system.state = State::Paused;
  });
}

void ParticleSystem::Stop(bool withBelow) {
  WithBelow(withBelow, [](ParticleSystem& system) { system.state = State::Stopped; });
}

void ParticleSystem::Clear(bool withBelow) {
  WithBelow(withBelow, [](ParticleSystem& system) { system.particles.clear(); });
}

void ParticleSystem::OnEnabled() {
  Drawable::OnEnabled();
  // The seed has to come before Play, since a warm start already emits.
  chance.Seed(engine().renderer->NextSeed());
  particles.clear();
  state = State::Stopped;
  if (startsItself) Play(false);
}

void ParticleSystem::OnDisabled() {
  Drawable::OnDisabled();
  particles.clear();
  state = State::Stopped;
}

void ParticleSystem::Begin() {
  // The delay is negative time, for which EmitDue counts no rate. A round that repeats starts at
  // 0, so the delay passes only once.
  time = -delay;
  due = 0;
  // A negative `most` would turn into a huge size here.
  particles.reserve(static_cast<std::size_t>(std::max(most, 0)));
  if (!warm || !loop) return;
  // A round of 5 seconds is run in 40 steps of 0.125. The delay is part of it: with a delay of 2
  // the time ends near 3.
  constexpr int steps = 40;
  for (int i = 0; i < steps; ++i) Advance(duration / steps);
}

void ParticleSystem::Step(float elapsed) {
  // Paused particles keep their places, so the bounds still hold.
  if (state == State::Paused) return;
  if (state == State::Playing)
    Advance(elapsed);
  else if (!particles.empty())
    Fly(elapsed);
  FindBounds();
}

void ParticleSystem::Advance(float elapsed) {
  // The old ones fly first, so that new ones are not moved in the step that emits them.
  Fly(elapsed);
  const float before = time;
  time += elapsed;
  // Without a positive duration there is no end of a round, and it emits until Stop. Otherwise a
  // step over the end is split: with a duration of 5, going from 4.9 by 0.3 emits for 4.9 to 5 and
  // then for 0 to 0.2.
  if (duration <= 0 || time < duration) return EmitDue(before, time);
  EmitDue(before, duration);
  if (!loop) {
    state = State::Stopped;
    return;
  }
  time = std::fmod(time, duration);
  EmitDue(0, time);
}

void ParticleSystem::EmitDue(float from, float to) {
  // The start counts and the end does not, so a burst on the border of two steps goes off once.
  for (const Burst& burst : bursts)
    if (burst.time >= from && burst.time < to) Emit(RoundToInt(burst.count.At(chance.Unit())));
  // The fraction is carried over: at a rate of 10 and steps of 0.016, each adds 0.16, and the
  // seventh makes 1.12, which emits one and keeps 0.12.
  due += rate * std::max(to - std::max(from, 0.0f), 0.0f);
  const int count = static_cast<int>(due);
  due -= static_cast<float>(count);
  Emit(count);
}

void ParticleSystem::Emit(int count) {
  const Mat4 place = inWorld ? object().WorldMatrix() : Mat4(1);
  // What exceeds `most` is dropped, not made up for later.
  for (; count > 0 && Count() < most; --count) Add(place);
}

// Picks a place in a shape of width 1, stretches it by `area`, then picks a way and the remaining
// values.
void ParticleSystem::Add(const Mat4& place) {
  const auto around = [this] { return chance.Between(-0.5f, 0.5f); };
  Vec3 from(0);
  if (shape == ParticleShape::Box) from = {around(), around(), around()};
  if (shape == ParticleShape::Disc || shape == ParticleShape::Ring) {
    const Vec2 side = RandomUnitVector2(chance);
    // The root spreads them evenly over the disc: a quarter of them falls within half the radius,
    // which holds a quarter of the surface.
    const float far = shape == ParticleShape::Ring ? 0.5f : 0.5f * std::sqrt(chance.Unit());
    from = Vec3(side.x, 0, side.y) * far;
  }
  if (shape == ParticleShape::Ball)
    from = Normalized({around(), around(), around()}) * 0.5f * std::cbrt(chance.Unit());

  // A point has no outwards, so it falls back to `direction`.
  Vec3 way = outwards && from != Vec3(0) ? Normalized(from * area) : Normalized(direction);
  // The cross product needs an axis well away from the way, or it would come close to zero; hence
  // the change to x when the way is steep.
  if (spread > 0) {
    // Evenly over the cap of a ball around the way.
    const Vec3 aside =
        Normalized(glm::cross(way, std::abs(way.y) < 0.9f ? Vec3(0, 1, 0) : Vec3(1, 0, 0)));
    // This is the cosine of the angle to the way: 0.5 to 1 for a spread of 60 degrees, -1 to 1 for
    // 180.
    const float rise = 1 - chance.Unit() * (1 - std::cos(glm::radians(spread)));
    const Vec2 turned = RandomUnitVector2(chance);
    way = way * rise + (aside * turned.x + glm::cross(way, aside) * turned.y) *
                           std::sqrt(std::max(1 - rise * rise, 0.0f));
  }
  // The first column's length is the object's scale along x, which particles in the world have to
  // carry in their own size.
  const float scale = inWorld ? glm::length(Vec3(place[0])) : 1;
  particles.push_back(
      {place * Vec4(from * area, 1), Vec3(place * Vec4(way * speed.At(chance.Unit()), 0)), 0,
       std::max(lifetime.At(chance.Unit()), 1e-3f), size.At(chance.Unit()) * scale,
       turn.At(chance.Unit()), spin.At(chance.Unit()), chance.Unit(), color.At(chance.Unit())});
}

void ParticleSystem::Fly(float elapsed) {
  // Drag as a power gives the same loss of speed however the time is cut into steps.
  const float keep = std::exp(-drag * elapsed);
  const float stray = wander * elapsed;
  for (Particle& particle : particles) {
    particle.age += elapsed;
    particle.velocity = particle.velocity * keep - Vec3(0, gravity * elapsed, 0);
    particle.position += particle.velocity * elapsed;
    particle.turn += particle.spin * elapsed;
    // Wandering moves the position alone, so neither drag nor gravity acts on it. The three rates
    // differ to keep the axes from swaying together.
    if (stray == 0) continue;
    const float rounds = particle.phase + particle.age / (2 * kPi);
    particle.position +=
        Vec3(Sway(rounds * 1.3f), Sway(rounds * 1.7f + 0.3f), Sway(rounds * 1.1f + 0.25f)) * stray;
  }
  // This has to precede the removal, because it ends particles by setting their age. Without
  // listeners they fly on below height 0.
  if (!fallen.Empty()) TellOfFallen();
  std::erase_if(particles, [](const Particle& one) { return one.age >= one.lifetime; });
}

void ParticleSystem::TellOfFallen() {
  const Mat4 place = inWorld ? Mat4(1) : object().WorldMatrix();
  // Places are gathered first, since a listener may call Emit or Clear here and change the list
  // during the loop.
  std::vector<Vec3> met;
  for (Particle& particle : particles) {
    const Vec3 at = place * Vec4(particle.position, 1);
    if (at.y > 0) continue;
    particle.age = particle.lifetime;
    met.emplace_back(at.x, 0, at.z);
  }
  for (const Vec3& at : met) fallen.Tell(at);
}

void ParticleSystem::FindBounds() {
  if (particles.empty()) return;
  Vec3 low(1e30f), high(-1e30f);
  float largest = 0;
  for (const Particle& particle : particles) {
    low = glm::min(low, particle.position);
    high = glm::max(high, particle.position);
    const float longer = stretch > 0 ? glm::length(particle.velocity) * stretch : 0;
    largest = std::max(largest, particle.size + longer);
  }
  center = (low + high) * 0.5f;
  // Half the diagonal plus twice the largest size: corners 5 apart and a size of 1 give 4.5.
  radius = glm::distance(low, high) * 0.5f + largest * 2;
}

// Asked in every frame by each burst, so it takes no memory.
bool ParticlesHaveStopped(const Object& object) {
  // An inactive object counts as stopped with all below it. A paused system does not.
  if (!object.IsActive()) return true;
  for (const auto& component : object.Components())
    if (const auto* system = component->As<ParticleSystem>())
      if (!system->HasStopped()) return false;
  const auto& below = object.Children();
  return std::all_of(below.begin(), below.end(),
                     [](const Object* child) { return ParticlesHaveStopped(*child); });
}

template <>
inline constexpr EnumName<ParticleShape> kEnumNames<ParticleShape>[] = {
    {"point", ParticleShape::Point},
    {"ball", ParticleShape::Ball},
    {"disc", ParticleShape::Disc},
    {"ring", ParticleShape::Ring},
    {"box", ParticleShape::Box}};
template <>
inline constexpr EnumName<ParticleFacing> kEnumNames<ParticleFacing>[] = {
    {"camera", ParticleFacing::Camera},
    {"level", ParticleFacing::Level},
    {"flight", ParticleFacing::Flight}};

static void ReadAuthored(const Authored& from, ParticleSystem::Burst& to) {  // [time, count]
  if (from.Size() != 2) from.Fail("a burst has a time and a count");
  ReadAuthored(from.At(0), to.time);
  ReadAuthored(from.At(1), to.count);
}

// Ties names to members; `fallen` is not among them, so listeners are added in code.
static const Registered<ParticleSystem> registered{
    "ParticleSystem",
    {Field("duration", &ParticleSystem::duration),
     Field("loop", &ParticleSystem::loop),
     Field("delay", &ParticleSystem::delay),
     Field("rate", &ParticleSystem::rate),
     Field("bursts", &ParticleSystem::bursts),
     Field("most", &ParticleSystem::most),
     Field("startsItself", &ParticleSystem::startsItself),
     Field("warm", &ParticleSystem::warm),
     Field("shape", &ParticleSystem::shape),
     Field("area", &ParticleSystem::area),
     Field("direction", &ParticleSystem::direction),
     Field("spread", &ParticleSystem::spread),
     Field("outwards", &ParticleSystem::outwards),
     Field("speed", &ParticleSystem::speed),
     Field("gravity", &ParticleSystem::gravity),
     Field("drag", &ParticleSystem::drag),
     Field("wander", &ParticleSystem::wander),
     Field("inWorld", &ParticleSystem::inWorld),
     Field("lifetime", &ParticleSystem::lifetime),
     Field("size", &ParticleSystem::size),
     Field("turn", &ParticleSystem::turn),
     Field("spin", &ParticleSystem::spin),
     Field("color", &ParticleSystem::color),
     Field("colorOverLife", &ParticleSystem::colorOverLife),
     Field("sizeOverLife", &ParticleSystem::sizeOverLife),
     Field("sprite", &ParticleSystem::sprite),
     Field("additive", &ParticleSystem::additive),
     Field("facing", &ParticleSystem::facing),
     Field("stretch", &ParticleSystem::stretch),
     Field("smallest", &ParticleSystem::smallest),
     Field("materials", &ParticleSystem::materials),
     Field("order", &ParticleSystem::order)}};

}  // namespace skip
