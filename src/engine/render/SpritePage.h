#pragma once

#include <string>

#include "engine/render/Texture.h"

namespace skip {

// A page of the atlas that sprites lie on. It is large, so its pixels are in memory only
// while something on it is drawn.
class SpritePage : public Texture {
 public:
  SpritePage(const std::string& path, bool seenFromAfar);  // resource name

  unsigned Id() const override;  // it is about to be drawn
  void Rest();                   // lets go of pixels that nobody has drawn for a while

 private:
  const bool seenFromAfar;                           // in a scene, which reads smaller copies there
  mutable std::shared_ptr<Texture> pixels, nothing;  // the second until the first is there
  mutable double drawn = 0;
};

}  // namespace skip
