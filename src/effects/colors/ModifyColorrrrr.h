#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/render/Gradient.h"
#include "engine/render/ParticleSystem.h"

namespace skip {

class FontGradient;
class Image;
class MeshRenderer;
class RawImage;
class SkinnedMeshRenderer;
class SpriteRenderer;
class Trail;
class WireframeRenderer;

// Lets one thing of a scene or a screen follow the moods by lists of its own: it
// takes the entry of the present mood, for whatever it was given to paint.
class ModifyColorrrrr : public Component {
 public:
  // --- what it paints; the first that is set, materials and particles when none is.
  // With nothing of all that it takes what stands beside it.
  Ref<RawImage> rawImage;  // its colour fades, in `shadeTime` seconds; -1: it keeps it
  Ref<skip::FontGradient> FontGradient;
  Ref<SpriteRenderer> spriteRenderer;
  Ref<skip::Image> Image;
  Ref<MeshRenderer> meshRenderer;
  Ref<SkinnedMeshRenderer> skinnedMeshRenderer;
  Ref<WireframeRenderer> wireframeRenderer;
  std::vector<MaterialRef> materials;
  std::vector<std::string> rendererColoPropertyName;  // of each material
  std::vector<Ref<Drawable>> notShareMaterials;       // painted alone
  std::vector<std::string> notShareMaterialsPropertyName;
  std::vector<Ref<ParticleSystem>> particleSystems;
  std::vector<Ref<Trail>> trailRenderers;

  // --- with what, an entry for each mood
  std::vector<std::shared_ptr<Texture>> textures;
  std::vector<SpriteRef> Sprites;
  std::vector<Color> colors, colors2;
  Gradient gradient;         // its keys, where there are no colours
  bool ModifyAlpha = false;  // the first one's alpha holds for all
  float shadeTime = -1;

  void SetColor(int index);
  void ChangeImage(std::size_t index);
  void ChangeWireframeRenderer(std::size_t index);
  void ChangeMaterialsByColor(std::size_t index);
  void ChangeTex(std::size_t index);  // of both kinds of models
  void ChangeMeshRenderer(std::size_t index);
  void ChangeSkinnedMeshRenderer(std::size_t index);

  void FindSpriteRenderer();
  void Findsi();  // a picture of a screen
  void FindC();   // a model
  void Finds();   // one that bends
  void FindWireframeRenderer();
  void FindFontGradient();

  void OnCreated() override;
  void OnEnabled() override;
  void OnFrame() override;

 private:
  bool NamesNothing() const;
  void ChangeRawImage(std::size_t index);
  void PaintAll(std::size_t index);
  Color KeyOf(std::size_t index) const;
  void PaintMaterials(const Color& color);

  bool fading = false;
  float elapsed = 0;
  Color fromColor, toColor;
};

}  // namespace skip
