/*
 * Converts points between the world, the camera's space and pixels, and finds the main camera
 * among those listed with the renderer. View and Projection are worked out anew at each call from
 * the object's place and the fields, so nothing has to be refreshed after a change. WorldToScreen
 * takes a point through both, and ScreenToWorld undoes that for a known distance.
 */
#include "engine/render/Camera.h"

#include <glm/gtc/matrix_transform.hpp>

#include "engine/core/Engine.h"
#include "engine/core/Registered.h"
#include "engine/render/Renderer.h"

namespace skip {

template <>
inline constexpr EnumName<ClearMode> kEnumNames<ClearMode>[] = {
    {"color", ClearMode::Color}, {"depth", ClearMode::Depth}, {"nothing", ClearMode::Nothing}};

// Listed from creation to destruction, on or off, so that Main can fall back to one that is off.
void Camera::OnCreated() { engine().renderer->cameras.Add(*this); }
void Camera::OnDestroyed() { engine().renderer->cameras.Remove(*this); }

Camera* Camera::Main() {
  Camera* on = nullptr;
  Camera* off = nullptr;
  engine().renderer->cameras.Each([&](Camera& camera) {
    if (!camera.marked) return;
    Camera*& place = camera.IsActiveAndEnabled() ? on : off;
    if (!place) place = &camera;
  });
  return on ? on : off;
}

Vec2 Camera::PixelSize() const {
  return target ? Vec2(target->Width(), target->Height())
                : Vec2(engine().Width(), engine().Height());
}

float Camera::Aspect() const { return PixelSize().x / PixelSize().y; }

// Inverse of the object's turn and place; its scale is not used. The position is turned as well,
// because the matrix adds its last column after turning.
Mat4 Camera::View() const {
  const Quat turn = glm::conjugate(object().Rotation());
  Mat4 view = glm::mat4_cast(turn);
  view[3] = Vec4(turn * -object().Position(), 1);
  return view;
}

Mat4 Camera::Projection() const {
  if (projection) return *projection;
  if (halfHeight > 0) {
    const float halfWidth = halfHeight * Aspect();
    return glm::orthoLH_NO(-halfWidth, halfWidth, -halfHeight, halfHeight, nearest, farthest);
  }
  return glm::perspectiveLH_NO(glm::radians(fieldOfView), Aspect(), nearest, farthest);
}

Vec3 Camera::WorldToScreen(const Vec3& position) const {
  const Vec4 seen = View() * Vec4(position, 1);
  const Vec4 drawn = Projection() * seen;
  const Vec2 share = Vec2(drawn) / (drawn.w == 0 ? 1 : drawn.w) * 0.5f + 0.5f;
  return {share * PixelSize(), seen.z};
}

Vec3 Camera::ScreenToWorld(const Vec3& position) const {
  // The camera's space keeps z; x and y follow from the place on the screen.
  const Vec2 drawn = Vec2(position) / PixelSize() * 2.0f - 1.0f;
  const Mat4 lens = Projection();
  // With the perspective built above w is z, without perspective it is 1. At 60 degrees lens[1][1]
  // is about 1.732, so the top edge (drawn.y 1) at z 10 gives y = 10 / 1.732, about 5.77. A
  // projection set by hand must not mix x and y, as each is solved alone.
  const float w = lens[2][3] * position.z + lens[3][3];
  const Vec2 seen((drawn.x * w - lens[2][0] * position.z - lens[3][0]) / lens[0][0],
                  (drawn.y * w - lens[2][1] * position.z - lens[3][1]) / lens[1][1]);
  return object().Position() + object().Rotation() * Vec3(seen, position.z);
}

static const Registered<Camera> registered{
    "Camera",
    {Field("fieldOfView", &Camera::fieldOfView), Field("halfHeight", &Camera::halfHeight),
     Field("nearest", &Camera::nearest), Field("farthest", &Camera::farthest),
     Field("clear", &Camera::clear), Field("background", &Camera::background),
     Field("layers", &Camera::layers), Field("main", &Camera::marked),
     Field("order", &Camera::order), Field("every", &Camera::every)}};

}  // namespace skip
