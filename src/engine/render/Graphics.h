#pragma once

#include <memory>
#include <string_view>

namespace skip {

// Drawing without a window: a graphics context that exists in memory only, for
// tests, pictures and measurements. A host with a window brings its own.
class Graphics {
 public:
  Graphics();  // fails with std::runtime_error where nothing can draw
  ~Graphics();
  Graphics(const Graphics&) = delete;
  Graphics& operator=(const Graphics&) = delete;

  // Whether anything can be drawn on this thread. Without graphics the game
  // runs all the same; textures then know their size and nothing else.
  static bool Ready();
  static bool Knows(std::string_view extension);  // of the graphics library
  static int LargestTexture();                    // pixels on a side
  // There is no graphics card: the processor fills every pixel.
  static bool InSoftware();

 private:
  struct State;
  std::unique_ptr<State> state;
};

}  // namespace skip
