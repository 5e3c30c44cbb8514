/*
 * Colours particle systems by the mood that is current in the theme table. ReadAuthored fills a
 * map from mood number to gradient, the scene's ScriptableAssetManager holds it, and ColorTest
 * looks its gradient up there at the start and whenever ChangeColor is heard.
 */
#include "effects/places/MoodParticles.h"

#include "data/tables/ThemeColorTable.h"
#include "engine/core/Registered.h"
#include "shell/core/EventBus.h"
#include "shell/util/Numbers.h"

namespace skip {

static const Registered<ScriptableAssetManager> registeredManager{
    "ScriptableAssetManager",
    {Field("ChangeColorResScriptable", &ScriptableAssetManager::ChangeColorResScriptable)}};
static const Registered<ColorTest> registeredTest{
    "ColorTest",
    {Field("particleSystems", &ColorTest::particleSystems), Field("IsColor", &ColorTest::IsColor)}};

void ReadAuthored(const Authored& from, ChangeColorResScriptable& to) {
  for (const std::string& name : from.Members()) {
    if (name == "DownColor")
      ReadAuthored(from.Member(name), to.DownColor);
    else if (const auto mood = ParseInt(name))
      ReadAuthored(from.Member(name), to.NeedChangeColorMaterial[*mood]);
    else
      from.Fail("\"" + name + "\" is no mood; they have numbers");
  }
}

void ColorTest::OnCreated() {
  EventBus::Subscribe(EventNames::ChangeColor, *this, &ColorTest::SetColor);
}

void ColorTest::OnStarted() {
  // The list has to be filled first, or SetColor would find nothing to paint.
  if (particleSystems.empty()) FindC();
  SetColor(0);
}

void ColorTest::FindC() {
  std::vector<ParticleSystem*> found;
  object().CollectBelow(found, true);
  particleSystems.assign(found.begin(), found.end());
}

// The number that comes with the event is not used; the table's current index decides.
void ColorTest::SetColor(int) {
  const ThemeColorTable& moods = ThemeColorTable::Instance();
  if (moods.SceneThemeColors.empty()) return;
  const auto& all =
      ScriptableAssetManager::Instance().ChangeColorResScriptable.NeedChangeColorMaterial;
  // The index counts from 0 and the authored moods from 1, so index 2 takes gradient 3. Without a
  // match the particles keep what they wear.
  const auto found = all.find(moods.CurrenThemeColorKuaiIndex() + 1);
  if (found == all.end() || found->second.colors.empty()) return;
  gradient = found->second;
  for (const Ref<ParticleSystem>& system : particleSystems) {
    if (!system) continue;
    const Color& last = gradient.colors.back().color;
    // Both ends of the range take the gradient's last colour but keep their own alpha.
    if (IsColor)
      system->color = {last.WithAlpha(system->color.low.a), last.WithAlpha(system->color.high.a)};
    else
      system->colorOverLife = gradient;
  }
}

}  // namespace skip
