#pragma once

#include <memory>
#include <vector>

#include "engine/core/Component.h"
#include "engine/render/Material.h"

namespace skip {

// Whether a part of the spectrum ends at the next one, or goes over into it.
enum class FilterMode { Point, Bilinear };

// Writes the music that is heard into a texture of one row, a pixel for each
// part of the spectrum, for all that dances in shaders: their "spectrum".
class MusicTexture : public Component {
 public:
  static constexpr int kBands = 64;

  MaterialRef material;
  std::vector<MaterialRef> shownBy;  // others that dance to it, too
  float delay = 0.0166f;             // how much a band can change in a second
  float multiplyer = 1;
  FilterMode filterMode = FilterMode::Bilinear;

  // Whether music may be seen now: at home, in a song that runs, and while one is offered back.
  static bool IsDancing();

  void OnStarted() override;
  void OnFrame() override;

 private:
  std::vector<float> spactrumDataDelay;
  std::shared_ptr<Texture> dataTexture;
};

}  // namespace skip
