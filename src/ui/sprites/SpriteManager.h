#pragma once

#include <string>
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
  // The same on an image; what the package lacks follows from the server, unless
  // the image shows something else by then.
  static void ShowCover(Image& image, const std::string& name);
  static void ShowScene(Image& image, const std::string& name);
};

}  // namespace skip
