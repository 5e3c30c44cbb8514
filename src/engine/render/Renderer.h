#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/render/Batcher.h"
#include "engine/render/Material.h"
#include "engine/render/Texture.h"

namespace skip {

class Camera;
class RenderTexture;

// Draws the frame: scene cameras with their image hooks into a target of the
// chosen resolution, then the canvases of the UI over it.
class Renderer {
 public:
  // Without graphics nothing is drawn, but animations and particles run on.
  explicit Renderer(bool graphics);
  ~Renderer();

  void Step(float elapsed);  // animation controllers, then particles
  void DrawFrame();
  void Resize(int width, int height);

  // 0.6 to 1: share of the window's size at which the scene is drawn.
  void SetRenderScale(float scale);
  float RenderScale() const;

  // What the window shows, top row first, RGBA.
  std::vector<std::uint8_t> ReadPixels(int& width, int& height);
  // PNG of the same.
  bool SavePicture(const std::string& file);

  // The UI system draws here, after the scene.
  std::function<void(Batcher&)> drawUi;

  Sprites sprites;
  Materials materials;
  struct Figures {
    int drawCalls = 0;
    int triangles = 0;
  } figures;

 private:
  struct State;
  std::unique_ptr<State> state;
};

}  // namespace skip
