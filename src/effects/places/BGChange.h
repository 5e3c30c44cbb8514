#pragma once

#include "engine/render/ParticleSystem.h"
#include "engine/render/SpriteRenderer.h"

namespace skip {

// Two skies, one behind the other. When the mood changes, the next one opens in
// the present one like an iris; then both change places, and the one after it
// is made ready behind. They are sprites named sky-1, sky-2 …, or for one theme
// alone sky9002-1 …
class BGChange : public Component {
 public:
  Ref<Object> SpriteMask;        // its scale is how far the next one is open
  Ref<SpriteRenderer> BG1, BG2;  // the present one, the next one
  Ref<ParticleSystem> Kuang;     // bursts at each change; may be none

  void SetColor(int index);
  void OnCreated() override;
  void OnFrame() override;

 private:
  Sequence Reveal(int next);
  static void Show(SpriteRenderer& on, int index);
};

// The sky of that name: the theme's own one (-1: none), else the first there is.
void SetBGSpriteRenderer(SpriteRenderer& image, const std::string& name, int theme);

}  // namespace skip
