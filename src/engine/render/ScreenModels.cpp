#include "engine/render/ScreenModels.h"

#include "engine/core/Object.h"
#include "engine/render/Gl.h"
#include "engine/render/Graphics.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/Pass.h"

namespace skip {

namespace {
constexpr float kFar = 10000;  // pixels between a screen and whoever looks at it

// The top of what is no part of a screen itself.
const Object& ModelOf(const Object& part) {
  const Object* root = &part;
  while (!root->GetRect() && root->Parent() && !root->Parent()->GetRect()) root = root->Parent();
  return *root;
}

// On a long list most models are out of sight. Around the mesh there may be light.
bool IsFar(const MeshRenderer& body, const Box& clip) {
  if (!body.mesh) return false;
  const auto [center, radius] = body.Bounds();
  const Vec2 near = glm::clamp(Vec2(center), clip.min, clip.max);
  return glm::distance(near, Vec2(center)) > 2 * radius;
}

void SetScissor(const std::optional<Box>& clip) {
  if (!clip) return glDisable(GL_SCISSOR_TEST);
  const Pass& pass = Pass::Current();
  const Vec2 size = glm::max(clip->Size(), Vec2(0));
  const float bottom = pass.topFirst ? pass.size.y - clip->max.y : clip->min.y;
  glEnable(GL_SCISSOR_TEST);
  glScissor(RoundToInt(clip->min.x), RoundToInt(bottom), RoundToInt(size.x), RoundToInt(size.y));
}
}  // namespace

void ScreenModels::Draw(Drawable& part, Batcher& screen) {
  const Object& root = ModelOf(part.object());
  if (&root == drawn) return;
  if (!Graphics::Ready() || !root.GetBelow<MeshRenderer>())
    return part.DrawFlat(screen, Vec3(1, 0, 0), Vec3(0, 1, 0));
  drawn = &root;
  if (screen.Clip() && IsFar(*root.GetBelow<MeshRenderer>(), *screen.Clip())) return;
  screen.Flush();
  const Pass before = Pass::Current();
  DrawModel(root, screen);
  before.Begin();
}

void ScreenModels::DrawModel(const Object& root, const Batcher& screen) {
  Pass pass = Pass::Current();
  pass.fog.a = 0;
  pass.light.a = screen.fade;
  pass.Begin();
  // On screens nothing has a depth, so this can be the world's: away from the viewer.
  Mat4 window = pass.viewProjection;
  for (int column = 0; column < 4; ++column) window[column][2] = 0;
  window[2][2] = 1 / kFar;
  const Vec3 eye = root.Position() - Vec3(0, 0, kFar);
  Mat4 look(1);
  look[3] = Vec4(-eye, 1);
  Mat4 lens(1);
  lens[3] = Vec4(eye, 1);
  view.Begin(look, window * lens, eye);

  parts.clear();
  root.CollectBelow(parts);
  for (Drawable* part : parts)
    if (part->IsActiveAndEnabled() && part->object().Layer() != RenderLayer::Hidden)
      part->Show(view);
  SetScissor(screen.Clip());
  glDepthMask(GL_TRUE);
  if (view.TestsDepth()) glClear(GL_DEPTH_BUFFER_BIT);  // a whole window, for one pebble
  view.Draw(batcher);
  SetScissor(std::nullopt);
}

}  // namespace skip
