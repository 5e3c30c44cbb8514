#pragma once

#include "engine/ui/Image.h"
#include "engine/ui/Rect.h"
#include "ui/sprites/SpriteManager.h"

namespace skip {

// Pictures on images, by name.
namespace ImageSetter {

// The image becomes as large as the picture is.
inline Image& SetImageNativeSize(std::string_view name, Image& image) {
  image.SetSprite(SpriteManager::GetSprite(name));
  image.object().EnsureRect().SetSize({image.Wish(0).preferred, image.Wish(1).preferred});
  return image;
}

}  // namespace ImageSetter

}  // namespace skip
