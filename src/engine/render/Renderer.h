#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/render/Batcher.h"
#include "engine/render/Material.h"
#include "engine/render/Mesh.h"
#include "engine/render/RenderTexture.h"
#include "engine/render/Roster.h"
#include "engine/render/Shader.h"
#include "engine/render/Texture.h"

namespace skip {

class Animator;
class Camera;
class Drawable;
class Fog;
class Light;

// Draws the frame: scene cameras with their image hooks into a target of the
// chosen resolution, then the canvases of the UI over it.
//
// With a window it draws into that (which needs a depth buffer of its own); in
// a context without one it keeps the picture itself.
class Renderer {
 public:
  // Without graphics nothing is drawn, but animations and particles run on.
  explicit Renderer(bool graphics);
  ~Renderer();

  void Step(float elapsed);  // animation controllers, then particles
  void DrawFrame();
  // Whether the last frame would have been the same picture as the one before: then it was not
  // drawn, and the window keeps what it has.
  bool PictureStands() const { return pictureStands; }
  // The next frame paints all that is painted only now and then, such as the sky.
  void PaintAll() { paintsAll = true; }
  void Resize(int width, int height);  // of the window, in pixels
  // Waits until everything asked for has been drawn; for measurements.
  void Finish();

  // 0.1 to 1: share of the window's size at which the scene is drawn.
  void SetRenderScale(float scale);
  // The same for what lies behind everything, sky and water: half the picture's
  // work, and soft by nature. The rest stays sharp, unless hooks repaint it.
  void SetBackgroundScale(float scale);

  // What the window shows, top row first, RGBA. Right after DrawFrame, before
  // the host hands the picture to the window.
  std::vector<std::uint8_t> ReadPixels(int& width, int& height);
  // PNG of the same.
  bool SavePicture(const std::string& file);

  // Fills one picture with another, through a material with a screen shader.
  void Paint(const Texture& source, const RenderTexture& to, const Material& material);

  // Lets go of all looks and models of a folder that nobody uses any more.
  void Forget(std::string_view folder);

  // Something soft covers all of the scene: for this frame its last picture will do.
  void KeepScene() { keepsScene = true; }
  bool KeepsScene() const { return keepsScene; }

  // Draws a thing of the world that lies on a screen; called in drawing order.
  void DrawOnScreen(Drawable& part, Batcher& screen);

  // The UI system draws here, after the scene.
  std::function<void(Batcher&)> drawUi;

  Shaders shaders;
  Sprites sprites;
  Materials materials;
  Meshes meshes;
  struct Figures {
    int drawCalls = 0;
    int triangles = 0;
  } figures;

  // Particles draw their chances from a seed of their own: what is only seen
  // must not change the course of the game.
  std::uint64_t NextSeed() { return ++seeds * 0x9E3779B97F4A7C15ull; }

  // What the loaded scenes bring to the picture; components enlist themselves.
  Roster<Animator> animators;
  Roster<Drawable> drawables;
  Roster<Camera> cameras;
  Roster<Light> lights;
  Roster<Fog> fogs;

 private:
  struct State;
  std::unique_ptr<State> state;
  std::uint64_t seeds = 0;
  bool keepsScene = false, paintsAll = false, pictureStands = false;
};

}  // namespace skip
