/*
 * Repaints the camera's picture with one material, and lets it through unpainted until that
 * material is there and whole.
 */
#include "effects/camera/ShaderScreenEffect.h"

#include "engine/core/Engine.h"
#include "engine/core/Registered.h"
#include "engine/render/Renderer.h"
#include "shell/core/GameUtil.h"

namespace skip {

static const Registered<ShaderScreenEffect> registered{
    "ShaderScreenEffect", {Field("screenShader", &ShaderScreenEffect::screenShader)}};

void ShaderScreenEffect::OnStarted() {
  Camera* camera = Camera::Main();
  // An effect that already sits on a camera stays there; any other is put under the main one, if
  // there is one.
  if (camera && !object().Get<Camera>()) GameUtil::SetTransformToParent(object(), camera->object());
}

bool ShaderScreenEffect::Wants() const { return screenShader && screenShader->IsWhole(); }

void ShaderScreenEffect::OnImage(const Texture& source, const RenderTexture& destination) {
  engine().renderer->Paint(source, destination, *screenShader);
}

}  // namespace skip
