#pragma once

#include <string>
#include <vector>

#include "engine/core/Math.h"
#include "engine/render/Drawable.h"

namespace skip {

// Pictures that run over their surface: clouds, steam, neon signs, a kerb of
// light. Each kind writes the property "offset" of its materials, a share of the
// picture aside and down; what it depends on is its own.

// By so much a second, all the time.
class uvAnimation : public Component {
 public:
  int materialIndex = 0;
  std::string textureName = "offset";
  Vec2 uvAnimationRate{1, 0};
  void OnLateStep() override;

 private:
  Vec2 uvOffset{0};
};

// By so much a frame.
class DimianUV : public Component {
 public:
  MaterialRef mat;
  float Speed = 0, SpeedX = 0;
  void OnFrame() override;

 private:
  Vec2 offset{0};
};

// Several materials together, by so much a frame; with `FollowPlay` only while
// the song plays. A result stands still before them.
class UVMover : public Component {
 public:
  std::vector<MaterialRef> materials;
  std::vector<std::string> mainTexNames;  // a property for each
  float horizontalSpeed = 0, verticalSpeed = 0;
  bool FollowPlay = false;
  void OnEnabled() override;
  void OnLateStep() override;
  void OnDisabled() override { CancelCalls(); }

 private:
  Vec2 offset{0};
};

// Ground that streams towards the player while the song plays.
class ScrollingGround : public Component {
 public:
  void OnFrame() override;

 private:
  float v = 0;
};

// As fast as the run goes: faster in the harder modes.
class MaterialScroller : public Component {
 public:
  void OnFrame() override;

 private:
  float offset = 0;
};

}  // namespace skip
