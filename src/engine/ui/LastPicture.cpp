/*
 * Has a camera draw into a new texture, waits a short while for it, then puts the texture on the
 * image and switches the image's object on.
 */
#include "engine/ui/LastPicture.h"

#include "engine/core/Engine.h"
#include "engine/core/Object.h"
#include "engine/render/Camera.h"
#include "engine/render/RenderTexture.h"
#include "engine/ui/Image.h"

namespace skip {

namespace {
constexpr double kPatience = 0.2;  // seconds
}

Sequence KeepPicture(Ref<Camera> camera, Ref<RawImage> image) {
  if (!camera || !image) co_return;
  const Vec2 size = camera->PixelSize();
  const auto picture = RenderTexture::Make(static_cast<int>(size.x), static_cast<int>(size.y));
  camera->CaptureInto(picture);
  const double latest = engine().clock.RealNow() + kPatience;
  co_await Until{[camera, latest] {
    return !camera || !camera->IsCapturing() || engine().clock.RealNow() > latest;
  }};
  // Camera or image may be gone after the wait. When time ran out first, the image stays as it
  // was.
  if (!camera || camera->IsCapturing() || !image) co_return;
  image->SetTexture(picture);
  image->object().SetActive(true);
}

}  // namespace skip
