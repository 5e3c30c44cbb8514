#pragma once

#include "engine/render/Texture.h"

namespace skip {

class Object;

// What stands behind windows with the style flag Background.
//
// Behind the topmost page it is a picture or, with none set, the lake itself;
// what lies further back on that layer is neither drawn nor touched meanwhile.
// Behind boxes and popups it is a veil over all that is below.
class BackgroundExtWnd {
 public:
  // After every change of the windows.
  static void Locate();

  static void Setbg(SpriteRef picture);      // none: the lake
  static void Setbg();                       // the scene of the chosen song
  static void PlayVisiable(float duration);  // fades the picture in
  // What was seen until now fades away over what has come, and is gone.
  static void FadeVisiable(Object& old, float duration);
};

// The soft water behind windows with the style flag BackgroundBlur. There is one at
// a time, and none below a page that wants a clear view.
class BackgroundBlurWnd {
 public:
  static void Locate();  // after every change of the windows
};

}  // namespace skip
