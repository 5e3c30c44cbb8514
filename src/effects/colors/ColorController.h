#pragma once

#include <map>
#include <string>
#include <vector>

#include "effects/colors/ColorTable.h"
#include "engine/render/Atmosphere.h"
#include "engine/render/ParticleSystem.h"
#include "gameplay/SongEffects.h"

namespace skip {

class MaterialColorRecord;

// The moods of the lake. A colour table names what changes with them (sky,
// water, mist, the rims of the stones); objects of the scene register under
// those names. The song moves from one mood to the next at its turning points.
class ColorController : public SceneColors {
 public:
  static ColorController* Instance();  // of the scenery that is loaded; may be none

  // The table of a scene and, where it has one, of the theme the song wears.
  void Init(const std::string& sceneName) override;

  void SetOriginalColor(int index) override;
  void SetColor(int index, bool random) override;
  void StartChangeColor(int originId, int targetId, bool random) override;
  int GetNextIndex(int index) const;
  // Another light for a while, made of the first mood's colours. Moods that the
  // song asks for meanwhile come when it is over.
  void BeginLight(Color (*tint)(const Color&));
  void EndLight();
  bool HasOtherLight() const { return moodAfterLight >= 0; }

  // --- what follows the moods; it takes on the present one at once
  void AddColorChanger(const std::string& id, MaterialColorRecord& record);
  void RemoveColorChanger(const std::string& id, MaterialColorRecord& record);
  void OnCliercolorChangers() { colorChangers.clear(); }  // of all materials
  void AddParticleSystemChanger(const std::string& id, ParticleSystem& system);
  void RemoveParticleSystemChanger(const std::string& id, ParticleSystem& system);
  void AddParticles(ParticleSystem& system, bool overLife);  // to one of the lists below

  // As the table calls the present mood; may be empty.
  std::string MoodName() const;
  // The accent of the present mood for the screens, as "#RRGGBB".
  std::string GetCurColorRGBA() const;

  float duration = 1.0f / 30;  // of a change, seconds; it goes in steps, one each frame
  std::string table;           // shown before a song brings its own
  Ref<Light> mLight;
  std::vector<Ref<ParticleSystem>> partycleList;  // their colours follow kinds 4 and 5
  std::vector<Ref<ParticleSystem>> testList;      // their colours over life do
  int CurrenIndex = 0;                            // of the theme's colours
  bool IsChanging() const { return stepsLeft > 0; }

  void OnCreated() override;
  void OnStarted() override;
  void OnFrame() override;

 private:
  void ChangeTo(int originId, int targetId);

  // --- ColorTargets.cpp
  void ApplyTargetColor(const ColorChangeConfig& config, const Color& color, int colorId);
  void ApplyColorStep(const ColorChangeConfig& config);
  void PaintParticles(ColorTargetKind kind, const Color& color);
  template <class Action>
  void EachRecord(const ColorChangeConfig& config, Action action);
  template <class Action>
  void FirstRecord(const ColorChangeConfig& config, Action action);
  template <class Action>
  void EachParticleSystem(const ColorChangeConfig& config, Action action);

  ColorTable colorConfigs;
  std::map<std::string, std::vector<Ref<MaterialColorRecord>>> colorChangers;
  std::map<std::string, std::vector<Ref<ParticleSystem>>> particleChangers;
  int stepsLeft = 0;
  int moodAfterLight = -1;  // below 0: there is no other light
};

}  // namespace skip
