/*
 * Plays music and sounds by name for objects in a scene. Music starts when its object is enabled,
 * after loading if Preload asks for that. Sounds run on timers, and those of PlaySound stop when
 * the object is disabled.
 */
#include "effects/places/SceneSounds.h"

#include "engine/core/Registered.h"
#include "engine/core/Schedule.h"
#include "hub/GameFlow.h"
#include "resources/audio/AudioClipLoader.h"
#include "resources/audio/AudioManager.h"

namespace skip {

static const Registered<SceneMusic> registeredMusic{
    "SceneMusic",
    {Field("MusicName", &SceneMusic::MusicName), Field("Preload", &SceneMusic::Preload)}};
static const Registered<PlaySound> registeredSound{
    "PlaySound",
    {Field("SoundName", &PlaySound::SoundName), Field("Delay", &PlaySound::Delay),
     Field("Repeat", &PlaySound::Repeat)}};
static const Registered<DelayedSound> registeredDelayed{
    "DelayedSound",
    {Field("SoundName", &DelayedSound::SoundName), Field("Delay", &DelayedSound::Delay)}};

void SceneMusic::OnEnabled() {
  // The name is copied into the callback, so the loader can call it later without reading this
  // component.
  const auto play = [name = MusicName](int) { AudioManager::Instance().PlayMusic(name, true, 0); };
  Preload ? AudioClipLoader::Instance().Preload({MusicName}, play) : play(0);
}

// Loaded with the scene, so that no song waits for it.
void PlaySound::OnCreated() {
  AudioClipLoader::Instance().Preload(AudioManager::Instance().SoundsOf(SoundName), {});
}

void PlaySound::PlayIn(int seconds) {
  In(static_cast<float>(seconds), [this] {
    AudioManager::Instance().PlaySound(SoundName);
    // Each sound books the next one, so a Repeat of 0 ends the chain after the first.
    if (Repeat > 0) PlayIn(Repeat);
  });
}

void DelayedSound::Play() {
  In(static_cast<float>(Delay), [name = SoundName] { GameFlow::PlaySound(name); });
}

}  // namespace skip
