#pragma once

#include "gameplay/SongEffects.h"

namespace skip {

// The light that runs along a long stone under the pebble: a body that grows
// behind a head, as fast as the road goes by, and thins out at the end. Its object
// has both as children.
class LongKuaiTouchMove : public HoldTrail {
 public:
  void Init(Object& tou, float endDepth) override;

  void OnEnabled() override;
  void OnFrame() override;
  void OnDisabled() override;

 private:
  void Fade();

  Ref<Object> trailBody, trailHead, followedBlock;
  bool growing = false;
  float growth = 0;
  float endDepth = 0;
  float fading = 0;  // seconds left
};

// The ring that closes around the pebble, as long as the song plays.
class XuLi : public ChargeRing {
 public:
  Ref<Object> YuanHuan;
  void ShowXuLi(float seconds) override;
  void OnFrame() override;

 private:
  float length = 0, left = 0;  // seconds
};

}  // namespace skip
