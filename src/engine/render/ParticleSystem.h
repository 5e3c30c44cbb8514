#pragma once

#include <vector>

#include "engine/core/Listeners.h"
#include "engine/core/Random.h"
#include "engine/render/Drawable.h"
#include "engine/render/Gradient.h"
#include "engine/render/Texture.h"

namespace skip {

enum class ParticleShape { Point, Ball, Disc, Ring, Box };
enum class ParticleFacing {
  Camera,  // turned to whoever looks
  Level,   // flat on the water, as rings are
  Flight   // along its way, and longer the faster it is
};

// Many small pictures that come, fly and fade: sparks, mist, fireflies, rings
// on the water. It starts again at every activation.
class ParticleSystem : public Drawable {
 public:
  struct Burst {
    float time = 0;
    Range count;
  };

  // --- when and how many
  float duration = 5;  // of one round, seconds
  bool loop = true;
  float delay = 0;
  float rate = 10;  // a second
  std::vector<Burst> bursts;
  int most = 200;  // at a time
  bool startsItself = true;
  bool warm = false;  // starts as if one round had passed

  // --- where from and where to; "up" is the object's own
  ParticleShape shape = ParticleShape::Point;
  Vec3 area{1};  // its size; of a disc and a ring x and z
  Vec3 direction{0, 1, 0};
  float spread = 0;       // degrees around the direction; 180: everywhere
  bool outwards = false;  // away from the middle instead
  Range speed{1, 1};
  float gravity = 0, drag = 0;  // units a second, a second; share of the speed lost a second
  float wander = 0;             // how far it strays, as a firefly does
  bool inWorld = false;         // stays behind when the object moves

  // --- each particle
  Range lifetime{1, 1}, size{1, 1}, turn{0, 0}, spin{0, 0};  // seconds, units, degrees, a second
  ColorRange color;
  Gradient colorOverLife;
  Curve sizeOverLife;
  SpriteRef sprite;
  bool additive = false;
  ParticleFacing facing = ParticleFacing::Camera;
  float stretch = 0;   // seconds of flight that one facing its flight covers
  float smallest = 0;  // share of the picture's height

  // Told where each one meets the water, at height 0 of the world; it ends there.
  Listeners<const Vec3&> fallen;

  // --- play; each with all systems below, too, unless told otherwise
  void Play(bool withBelow = true);  // goes on after a pause, else starts afresh
  void Pause(bool withBelow = true);
  void Stop(bool withBelow = true);   // no new ones; those in the air end their lives
  void Clear(bool withBelow = true);  // none at all
  void Emit(int count);
  bool IsPlaying() const { return state == State::Playing; }
  // No more to come and none in the air.
  bool HasStopped() const { return state == State::Stopped && particles.empty(); }
  int Count() const { return static_cast<int>(particles.size()); }

  void OnEnabled() override;
  void OnDisabled() override;
  void Step(float elapsed) override;
  void Show(SceneView& view) override;
  void DrawFlat(Batcher& batcher, const Vec3& right, const Vec3& up) override;

 private:
  enum class State { Stopped, Playing, Paused };
  struct Particle {
    Vec3 position, velocity;
    float age, lifetime, size, turn, spin, phase;
    Color color;
  };
  template <class Action>
  void WithBelow(bool below, Action action);
  void Begin();
  void Advance(float elapsed);
  void EmitDue(float from, float to);
  void Add(const Mat4& place);
  void Fly(float elapsed);
  void TellOfFallen();
  void FindBounds();

  State state = State::Stopped;
  float time = 0, due = 0;
  Random chance{1};
  std::vector<Particle> particles;
  Vec3 center{0};
  float radius = 0;
};

// Whether all particle systems on an object and below it have stopped.
bool ParticlesHaveStopped(const Object& object);

}  // namespace skip
