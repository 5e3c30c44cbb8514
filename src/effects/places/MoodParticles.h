#pragma once

#include <map>
#include <vector>

#include "engine/render/Gradient.h"
#include "engine/render/ParticleSystem.h"
#include "shell/core/ComponentSingleton.h"

namespace skip {

// What the effects of a place share: a gradient for each mood, from 1, and one colour for all.
struct ChangeColorResScriptable {
  Color DownColor;
  std::map<int, Gradient> NeedChangeColorMaterial;
};
void ReadAuthored(const Authored& from, ChangeColorResScriptable& to);

class ScriptableAssetManager
    : public ComponentSingleton<ScriptableAssetManager, SingletonLife::Scene> {
 public:
  skip::ChangeColorResScriptable ChangeColorResScriptable;
};

// Particles that wear the gradient of the mood.
class ColorTest : public Component {
 public:
  std::vector<Ref<ParticleSystem>> particleSystems;  // none authored: all below
  bool IsColor = false;  // its last colour from the start; else all of it over their lives

  void SetColor(int index);
  void FindC();
  void OnCreated() override;
  void OnStarted() override;

 private:
  Gradient gradient;
};

}  // namespace skip
