#pragma once

#include "engine/core/Object.h"
#include "engine/ui/Image.h"
#include "engine/ui/Rect.h"
#include "ui/sprites/SpriteManager.h"

namespace skip {

// Pictures on images, by name.
namespace ImageSetter {

// The image becomes as large as the picture is.
inline Image& SetImageNativeSize(std::string_view name, Image& image) {
  image.SetSprite(SpriteManager::GetSprite(name));
  image.object().EnsureRect().SetSize(image.SpriteSize());
  return image;
}

}  // namespace ImageSetter

}  // namespace skip
