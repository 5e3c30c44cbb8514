#pragma once

#include "engine/render/Texture.h"

namespace skip {

// What stands behind windows with the style flag Background.
//
// Behind the topmost page it is a picture or, with none set, the lake itself;
// what lies further back on that layer is neither drawn nor touched meanwhile.
// Behind boxes and popups it is a veil over all that is below.
class BackgroundExtWnd {
 public:
  // After every change of the windows.
  static void Locate();

  static void Setbg(SpriteRef picture);                     // none: the lake
  static void Setbg();                                      // the scene of the chosen song
  static void PlayVisiable(bool visiable, float duration);  // fades the picture in or out
};

}  // namespace skip
