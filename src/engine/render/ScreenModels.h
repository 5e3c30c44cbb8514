#pragma once

#include <optional>
#include <vector>

#include "engine/render/Batcher.h"
#include "engine/render/SceneView.h"

namespace skip {

// Draws things of the world on screens: a pebble on its card in the shop. They
// look as they do in a scene, and lists cut them as they cut everything else.
class ScreenModels {
 public:
  explicit ScreenModels(const Shaders& shaders) : view(shaders), batcher(shaders) {}

  void BeginFrame() { drawn = nullptr; }
  // Particles and pictures alone simply join `screen`. With a mesh among them
  // the whole model is drawn at its first part, over what `screen` holds so far.
  void Draw(Drawable& part, Batcher& screen);

 private:
  void DrawModel(const Object& root, const Batcher& screen);

  SceneView view;
  Batcher batcher;
  const Object* drawn = nullptr;  // the last model
  std::vector<Drawable*> parts;
};

}  // namespace skip
