#pragma once

#include <string>
#include <vector>

#include "engine/core/Component.h"
#include "engine/core/Tween.h"
#include "engine/render/Drawable.h"
#include "engine/render/Texture.h"

namespace skip {

// Lets the colours of an object, and of all below it, follow the moods of the
// lake. It writes the materials that they share with others, so one change
// reaches everything that looks the same.
class MaterialColorRecord : public Component {
 public:
  std::string colorChangeId;      // the line of the colour table it follows; none: nobody's
  bool isParticleSystem = false;  // the object's particles follow, not its materials
  int materialIndex = 0;          // the slot that the ...OneMaterial... calls paint

  // --- colours of a property; alpha stays as it is
  void ModifyAllRenderersColor(const Color& color, PropertyName colorName);
  void ModifyAllRenderersColorByIncrement(const Color& color, PropertyName colorName);
  void ModifyOneMaterialColor(const Color& color, PropertyName colorName);
  void ModifyOneMaterialColorByIncrement(const Color& color, PropertyName colorName);
  void ModifyImageColor(const Color& color, PropertyName colorName);
  // --- its alpha alone
  void ModifyAllRenderesAlpha(float alpha, PropertyName colorName);
  void ModifyAllRenderesAlphaByIncrement(float alpha, PropertyName colorName);

  // Takes `material` to a colour, softly while a song runs. Index 4 has
  // FeverColor instead of the one given, 5 the record's own modifyColor.
  void ModifyOneMaterialColorJianBian(const Color& color, PropertyName colorName1, int index);

  // --- other looks: `materials` are the normal one, the one that fades, the one of a perfect hit
  void ChangeTex(int index, bool isPrefect);
  void ModifyTex(int index, bool useRule);
  void ModifyTexNew(int index);  // the picture of this mood

  // --- the main colour mixed with another one, as painting programs do it
  void BlendNormalAllRenderersColor(const Color& color, float percent);
  void BlendMultiplyAllRenderersColor(const Color& color);
  void ScreenAllRenderersColor(const Color& color);
  void LinearDodgeAllRenderersColor(const Color& color);
  void LinearBurnAllRenderersColor(const Color& color);
  void ColorDodgeAllRenderersColor(const Color& color);
  void ColorBurnAllRenderersColor(const Color& color);
  void OverlayAllRenderersColor(const Color& color);
  void HardLightAllRenderersColor(const Color& color);
  void SoftLightAllRenderersColor(const Color& color);
  void VividLightAllRenderersColor(const Color& color);

  void GetAllRenderersMaterial();  // looks again which there are

  std::vector<std::shared_ptr<Texture>> textures;
  std::vector<MaterialRef> materials;
  Ref<Drawable> meshRenderer;
  MaterialRef material;
  Color modifyColor, FeverColor;
  float blendThreshold = 128.0f / 255;
  float fadeDuration = 0.3f;

  void OnCreated() override;
  void OnEnabled() override { FollowMoods(); }  // out of the pool it may come into another song
  void OnStarted() override { FollowMoods(); }  // whose moods may come after it
  void OnFrame() override;
  void OnDisabled() override;  // it has its first look again
  void OnDestroyed() override;

 private:
  template <class Action>
  void EachMaterial(PropertyName having, Action action);
  template <class Action>
  void EachInSlot(PropertyName having, Action action);
  void FollowMoods();
  void Blend(const Color& color, float (*mix)(float base, float over, float threshold));

  std::vector<Ref<Drawable>> renderers;
  bool Over = false;  // it has another look already
  MaterialRef before;
  Tween fadeTween;

  bool isFading = false;
  float fadeElapsed = 0;
  std::string fadeProperty;
  Color fadeFrom, fadeTo;
};

}  // namespace skip
