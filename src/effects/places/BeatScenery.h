#pragma once

#include "engine/core/Component.h"
#include "engine/core/Math.h"
#include "engine/render/Drawable.h"

namespace skip {

enum class EHitBPMDisplayObj {
  Yun = 0,
  FangZi = 1,
  Yu = 2,
  Chuan = 3
};  // cloud, house, fish, boat

// Scenery that swells a little on every beat, and more on accents.
class HitBPMDisplay : public Component {
 public:
  EHitBPMDisplayObj eHitBPMDisplayObj = EHitBPMDisplayObj::Yun;

  void Accent(float line);
  void HitBPMLine(bool isAccent);
  void restoration() { lastAccentTime = 0; }

  void OnCreated() override;
  void OnEnabled() override;

 private:
  void Pulse(bool isAccent);
  Vec3 baseScale{1};
  float pulseDuration = 0.3f;
  double lastAccentTime = 0;
};

// Ground whose surface lies calmer once the colours of a song are set.
class AccentDisplay : public Component {
 public:
  Ref<Drawable> Ground;
  bool TopSpacing = true;

  void InitSceneColor();
  void OnCreated() override;
};

}  // namespace skip
