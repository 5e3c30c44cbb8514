/*
 * Checks what the switch for visual effects does to lights, particle bursts and the wave of a
 * camera. Each test makes its objects from short descriptions or by hand, turns the switch through
 * GameFlow and looks at them on both sides of the change.
 */
#include "effects/camera/RoadCamera.h"
#include "effects/places/LowLevel.h"
#include "engine/core/Pool.h"
#include "engine/render/ParticleSystem.h"
#include "gameplay/SongFixture.h"
#include "hub/GameFlow.h"

namespace skip {
namespace {

using LowLevelTest = EngineTest;

TEST_F(LowLevelTest, LightsGoAndComeWithTheSwitch) {
  const auto make = [](const char* fields) -> Object& {
    return Prototype::Read(
               R"({ "name": "light", "LowLevelAutoDisable": )" + std::string(fields) + " }",
               "light")
        ->Instantiate();
  };
  Object& follows = make(R"({ "needAlwaysExcute": true })");
  Object& stays = make("{}");
  Object& dark = make(R"({ "needAlwaysExcute": true })");
  // Hidden before the switch is touched, so turning the effects on again must not be what shows
  // it.
  dark.SetActive(false);
  GameFlow::SetVisualEffects(false);
  EXPECT_FALSE(follows.IsActive());
  EXPECT_TRUE(stays.IsActive()) << "until the scene is made anew";
  // The same description as the light that stayed, but made while the effects are off: it starts
  // hidden.
  EXPECT_FALSE(make("{}").IsActive());
  GameFlow::SetVisualEffects(true);
  EXPECT_TRUE(follows.IsActive());
  EXPECT_FALSE(dark.IsActive()) << "somebody else keeps it hidden";
}

TEST_F(LowLevelTest, BurstsAreThinned) {
  // With a rate of 0, what is counted comes from the burst of 60 alone.
  const Template sparks = Prototype::Read(
      R"({ "name": "sparks", "ParticleSystem": { "rate": 0, "bursts": [[0, 60]] },
           "LowLevelParticleSystemModifyer": { "burstMin": 4, "burstMax": 6 } })",
      "sparks");
  const auto count = [&] {
    Object* burst = engine().pool->Spawn(sparks);
    Frames(20);
    const int seen = burst->Get<ParticleSystem>()->Count();
    // The burst goes back to the pool, so the second count may get the same object and must still
    // be thinned.
    engine().pool->Recycle(burst);
    return seen;
  };
  EXPECT_EQ(count(), 60);
  GameFlow::SetVisualEffects(false);
  const int few = count();
  EXPECT_GE(few, 4);
  EXPECT_LE(few, 6);
}

using LowLevelSongTest = SongTest;

TEST_F(LowLevelSongTest, NoWaveBendsThePicture) {
  Load({Note(1)});
  Object& eye = Object::Create("eye");
  eye.Add<Camera>().marked = true;
  auto& wave = eye.Add<ScreenWaveEffect>();
  wave.material = std::make_shared<Material>();
  // The wave is set going once, before the loop: with the effects off it must want nothing even
  // so.
  wave.Wave();
  for (const bool on : {true, false}) {
    GameFlow::SetVisualEffects(on);
    EXPECT_EQ(wave.Wants(), on);
  }
}

}  // namespace
}  // namespace skip
