#pragma once

#include <cstdint>
#include <memory>
#include <optional>

#include "engine/core/Component.h"
#include "engine/core/Math.h"
#include "engine/render/RenderTexture.h"

namespace skip {

// What a camera does with the picture before it draws.
enum class ClearMode { Color, Depth, Nothing };

// An eye in a scene. It looks along its object's forward direction; the world
// is left-handed: x to the right, y up, z away from a camera that is not turned.
class Camera : public Component {
 public:
  float fieldOfView = 60;  // from top to bottom, degrees
  float halfHeight = 0;    // not 0: no perspective, and this much to see up and down
  float nearest = 0.3f, farthest = 200;
  ClearMode clear = ClearMode::Color;
  Color background{0, 0, 0, 1};
  int layers = 1;                         // one bit for each render layer it sees: 1 is the scene's
  bool marked = false;                    // the scene's main one
  int order = 0;                          // lower ones draw first
  std::shared_ptr<RenderTexture> target;  // none: the window
  int every = 1;                          // draws its target in one of so many frames
  std::optional<Mat4> projection;         // set by hand, in place of the fields above

  // The marked one of the loaded scenes: one that is on, else one that is off.
  static Camera* Main();

  // Positions on the screen are pixels of the window, origin bottom left; z is the
  // distance in front of the camera.
  Vec3 WorldToScreen(const Vec3& position) const;
  Vec3 ScreenToWorld(const Vec3& position) const;
  Vec2 PixelSize() const;  // of what it draws into
  float Aspect() const;    // width / height

  // From the world to the camera's space and to the picture (OpenGL's -1 to 1).
  Mat4 View() const;
  Mat4 Projection() const;

  // At the end of the next drawing, copies what this camera has drawn into `to`,
  // fitted to its size. Not every frame is drawn.
  void CaptureInto(std::shared_ptr<RenderTexture> to) { capture = std::move(to); }
  bool IsCapturing() const { return capture != nullptr; }  // still to come

  void OnCreated() override;
  void OnDestroyed() override;

 private:
  friend class Renderer;
  std::shared_ptr<RenderTexture> capture;
  std::int64_t drawnInFrame = -1000;
};

// Stands beside a camera or right below it and repaints its picture. Several do
// it one after another, in the order of the components.
class ImageHook : public Component {
 public:
  // Whether it has anything to do in this frame; passing the picture on costs time.
  virtual bool Wants() const { return true; }
  // Must fill the whole destination; Renderer::Paint does it through a material.
  virtual void OnImage(const Texture& source, const RenderTexture& destination) = 0;
};

}  // namespace skip
