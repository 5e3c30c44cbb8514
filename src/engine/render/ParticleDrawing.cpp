#include <algorithm>
#include <cmath>

#include "engine/core/Object.h"
#include "engine/render/Batcher.h"
#include "engine/render/ParticleSystem.h"
#include "engine/render/Pass.h"
#include "engine/render/SceneView.h"

namespace skip {

namespace {

// Where things of the world are for the one who looks at them.
struct Eye {
  Vec3 right, up;            // span the picture
  Vec4 aside, above, depth;  // what tells of a place how far it is to the side, up and away
  float wide, tall;          // a unit that is one away, in the picture

  Eye(const Vec3& right, const Vec3& up)
      : right(right), up(up), aside(Row(0)), above(Row(1)), depth(Row(3)) {
    wide = glm::dot(Vec3(aside), right);
    tall = glm::dot(Vec3(above), up);
  }
  static Vec4 Row(int i) {
    const Mat4& view = Pass::Current().viewProjection;
    return {view[0][i], view[1][i], view[2][i], view[3][i]};
  }

  float Distance(const Vec3& at) const { return glm::dot(depth, Vec4(at, 1)); }

  // How what flies so moves over the picture.
  Vec2 Seen(const Vec3& at, const Vec3& flight) const {
    // What comes nearer also moves away from the picture's middle.
    const float nearing = glm::dot(Vec3(depth), flight) / std::max(Distance(at), 0.1f);
    return {glm::dot(flight, right) - glm::dot(aside, Vec4(at, 1)) / wide * nearing,
            glm::dot(flight, up) - glm::dot(above, Vec4(at, 1)) / tall * nearing};
  }
};

}  // namespace

void ParticleSystem::Show(SceneView& view) {
  if (particles.empty()) return;
  const Mat4& world = object().WorldMatrix();
  const float scale = inWorld ? 1 : glm::length(Vec3(world[0]));
  const Vec3 middle = inWorld ? center : Vec3(world * Vec4(center, 1));
  if (!view.Sees(middle, radius * scale)) return;
  MarkVisible();
  view.AddFlat(*this, object().Position(), order);
}

void ParticleSystem::DrawFlat(Batcher& batcher, const Vec3& right, const Vec3& up) {
  static std::vector<Vertex2D> corners;  // kept, so that a frame takes no memory
  corners.clear();

  const Eye eye(right, up);
  const Mat4& world = object().WorldMatrix();
  const Mat4 place = inWorld ? Mat4(1) : world;
  const float scale = glm::length(Vec3(place[0]));
  const bool level = facing == ParticleFacing::Level;
  const Vec3 across = level ? Normalized(world[0]) : right;
  const Vec3 along = level ? Normalized(world[2]) : up;
  const Vec2 uvMin = sprite ? sprite->uvMin : Vec2(0), uvMax = sprite ? sprite->uvMax : Vec2(1);
  const Vec2 form = sprite ? sprite->size / std::max(sprite->size.x, sprite->size.y) : Vec2(1);

  for (const Particle& particle : particles) {
    const float share = particle.age / particle.lifetime;
    Color paint = colorOverLife.At(share);
    paint = {paint.r * particle.color.r, paint.g * particle.color.g, paint.b * particle.color.b,
             paint.a * particle.color.a};
    const Vec3 at = place * Vec4(particle.position, 1);
    float side = particle.size * scale * sizeOverLife.At(share);
    if (smallest > 0) side = std::max(side, smallest * 2 * eye.Distance(at) / std::abs(eye.tall));
    if (paint.a < 1.0f / 255 || side <= 0) continue;

    // Half the width and half the height of its picture.
    const float angle = glm::radians(particle.turn), c = std::cos(angle), s = std::sin(angle);
    Vec3 x = (across * c + along * s) * form.x * side / 2.0f;
    Vec3 y = (along * c - across * s) * form.y * side / 2.0f;
    if (facing == ParticleFacing::Flight) {
      const Vec2 way = eye.Seen(at, place * Vec4(particle.velocity, 0));
      const float speed = glm::length(way);
      if (speed > 1e-5f) {
        x = (right * way.y - up * way.x) / speed * (side / 2);
        y = (right * way.x + up * way.y) / speed * (side / 2 + speed * stretch / 2);
      }
    }
    corners.push_back({at - x + y, uvMin, paint, {0, 0}});
    corners.push_back({at + x + y, {uvMax.x, uvMin.y}, paint, {1, 0}});
    corners.push_back({at + x - y, uvMax, paint, {1, 1}});
    corners.push_back({at - x - y, {uvMin.x, uvMax.y}, paint, {0, 1}});
  }
  batcher.Quads(sprite ? sprite->texture.get() : nullptr, Ink::Picture, corners,
                FlatLook(additive));
}

}  // namespace skip
