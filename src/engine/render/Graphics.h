#pragma once

#include <memory>
#include <string_view>

namespace skip {

// Drawing where nobody looks, for tests, pictures and measurements: a window that exists in
// memory only. What is drawn into it goes the same way as into a player's. Where none can be
// made, the game draws into a picture. A host with a window brings its own graphics.
class Graphics {
 public:
  Graphics(int width, int height);  // fails with std::runtime_error where nothing can draw
  ~Graphics();
  void Resize(int width, int height);  // before the engine does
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
