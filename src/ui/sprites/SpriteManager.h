#pragma once

#include <string_view>

#include "engine/render/Texture.h"

namespace skip {

class Image;

// Pictures by name, case ignored, for names that come from tables: one that
// does not exist gives the picture that stands for its kind.
class SpriteManager {
 public:
  static SpriteRef GetSprite(std::string_view name);
  static SpriteRef GetCover(std::string_view name);  // of a song
  static SpriteRef GetScene(std::string_view name);  // behind a song that loads
  static SpriteRef GetDefaultSprite();
  static SpriteRef GetDefaultCover();
};

}  // namespace skip
