/*
 * Passes each request on to the engine's Audio, which holds the mixer; the source itself keeps
 * only its settings and the number of its present voice. Starting it again replaces that voice,
 * while PlayOnce adds others beside it.
 */
#include "engine/audio/AudioSource.h"

#include "engine/audio/Audio.h"
#include "engine/core/Engine.h"
#include "engine/core/Registered.h"

namespace skip {

static const Registered<AudioSource> registeredSource{
    "AudioSource",
    {Field("clip", &AudioSource::clip), Field("volume", &AudioSource::volume),
     Field("pitch", &AudioSource::pitch), Field("loop", &AudioSource::loop),
     Field("playOnStart", &AudioSource::playOnStart), Field("music", &AudioSource::music),
     Field("aloud", &AudioSource::aloud)}};
static const Registered<AudioListener> registeredListener{"AudioListener"};

void AudioSource::Play(float fromSecond) { engine().audio->Play(*this, fromSecond, false); }
void AudioSource::PlayInTime(float fromSecond) { engine().audio->Play(*this, fromSecond, true); }
void AudioSource::Stop() { engine().audio->Stop(*this); }
bool AudioSource::IsPlaying() const { return engine().audio->IsPlaying(*this); }
float AudioSource::Position() const { return engine().audio->Position(*this); }
void AudioSource::PlayOnce(const ClipRef& sound, float scale, float wait) {
  engine().audio->PlayOnce(*this, sound, scale, wait);
}

void AudioSource::OnEnabled() {
  if (playOnStart) Play();
}
// Ends only the source's own voice; copies from PlayOnce have voices of their own.
void AudioSource::OnDisabled() { Stop(); }

}  // namespace skip
