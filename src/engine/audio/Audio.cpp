/*
 * Keeps the game's sounds in step with its frames: sources start voices in a mixer, and the lists
 * here remember which source steers which voice. BeginFrame notes the time that PlayInTime counts
 * from and hands out the clips that have finished loading. Step then carries the sources' present
 * volume and pitch to their voices, forgets voices that have ended, and mixes the frame itself
 * where no sound card does it. Loading runs through futures, so that a decode can fail without the
 * frame noticing more than an empty clip.
 */
#include "engine/audio/Audio.h"

#include <algorithm>
#include <map>

#include "engine/audio/Mixer.h"
#include "engine/audio/SoundCard.h"
#include "engine/audio/Spectrum.h"
#include "engine/core/Authored.h"
#include "engine/core/Beside.h"
#include "engine/core/Log.h"
#include "engine/files/Files.h"
#include "engine/host/Device.h"

namespace skip {

namespace {

constexpr int kOneShotsAtMost = 48;
// The voice is kept apart from the source's own number, which changes with the next Play, and the
// source may be gone before its voice ends.
struct Playing {
  int voice;
  Ref<AudioSource> source;
  float scale = 1;  // of a one-shot
};
struct Loading {
  std::future<ClipRef> clip;
  std::function<void(ClipRef)> done;
};

// get() throws again whatever the decoding threw; here that becomes an empty clip, so the one who
// asked still gets an answer.
ClipRef Take(std::future<ClipRef>& loaded) {
  try {
    return loaded.get();
  } catch (...) {
    Log::Error("a recording cannot be read: " + Log::CurrentError());
    return nullptr;
  }
}

}  // namespace

struct Audio::State {
  State(bool device, bool virtualTime) : mixer(std::make_shared<Mixer>(device && !virtualTime)) {
    if (device && !virtualTime) card = std::make_unique<SoundCard>(mixer, engine().device->Model());
  }

  void MixFrame(double elapsed);
  // Hushing goes before all else, then music passes the effects volume by: an effect at 0.5 under
  // an effects volume of 0.4 plays at 0.2.
  Mixer::Settings SettingsOf(const AudioSource& source) const {
    const float heard = hushed && !source.aloud ? 0 : source.music ? 1 : effectsVolume;
    return {source.volume * heard, source.pitch, source.loop};
  }
  // A one-shot never loops, even from a source that does; otherwise it would not end by itself.
  Mixer::Settings SettingsOfShot(const AudioSource& source, float scale) const {
    return {SettingsOf(source).volume * scale, source.pitch, false};
  }

  const std::shared_ptr<Mixer> mixer;  // the card's, too
  std::unique_ptr<SoundCard> card;     // none: nobody wants to hear anything
  float effectsVolume = 1;
  bool hushed = false;

  Mixer::Time frameBegan{};
  std::vector<Playing> sources, oneShots;
  std::vector<Loading> loads;
  std::map<std::string, std::weak_ptr<Clip>> packaged;
  skip::Spectrum spectrum;
  const AudioSource* measured = nullptr;  // in this frame; many ask for it
  const std::vector<float> silence;

  double due = 0;  // frames, where no card asks for them
  std::vector<float> mixed, heard;
  bool keepHeard = false;
};

void Audio::State::MixFrame(double elapsed) {
  due += elapsed * Mixer::kRate;
  // The part of a sample that is left over stays in "due" for the next call, so no time is lost
  // over many frames. The tiny addition keeps a rounding error from turning 734.9999999 into 734.
  // One call mixes ten seconds at most, and the rest waits.
  const int frames = static_cast<int>(std::clamp(due + 1e-6, 0.0, 10.0 * Mixer::kRate));
  due -= frames;
  if (mixed.size() < 2u * frames) mixed.resize(2u * frames);
  mixer->Mix(mixed.data(), frames);
  if (keepHeard) heard.insert(heard.end(), mixed.begin(), mixed.begin() + 2 * frames);
}

Audio::Audio(bool device, bool virtualTime) : state(std::make_unique<State>(device, virtualTime)) {}

Audio::~Audio() = default;

void Audio::SetMasterVolume(float volume) { state->mixer->SetVolume(volume); }

void Audio::SetEffectsVolume(float volume) { state->effectsVolume = volume; }

void Audio::SetHushed(bool hushed) { state->hushed = hushed; }
bool Audio::IsHushed() const { return state->hushed; }

void Audio::SetPaused(bool paused) {
  state->mixer->SetPaused(paused);
  if (state->card) state->card->SetPaused(paused);
}
bool Audio::HasDevice() const { return !state->card || state->card->IsOpen(); }
int Audio::Rate() const { return Mixer::kRate; }

void Audio::Play(AudioSource& source, float fromSecond, bool inTime) {
  state->mixer->Stop(source.voice);
  source.voice = state->mixer->Play(source.clip, fromSecond, state->SettingsOf(source),
                                    inTime ? std::optional(state->frameBegan) : std::nullopt);
  // Voice 0 means that nothing was started. An entry of the voice stopped above stays in the list
  // until the next Step finds it silent.
  if (source.voice) state->sources.push_back({source.voice, &source});
}

void Audio::Stop(AudioSource& source) {
  state->mixer->Stop(source.voice);
  source.voice = 0;
}

bool Audio::IsPlaying(const AudioSource& source) const {
  return state->mixer->IsPlaying(source.voice);
}

float Audio::Position(const AudioSource& source) const {
  return static_cast<float>(state->mixer->Position(source.voice));
}

void Audio::PlayOnce(AudioSource& source, const ClipRef& sound, float scale, float wait) {
  auto& oneShots = state->oneShots;
  if (oneShots.size() >= kOneShotsAtMost) {
    // New ones are added at the back, so the front is the oldest.
    state->mixer->Stop(oneShots.front().voice);
    oneShots.erase(oneShots.begin());
  }
  // The source's own voice number is left alone, so Stop and IsPlaying on the source don't reach
  // this voice. A wait is a start before the beginning: 0.01 starts at -0.01.
  if (const int voice = state->mixer->Play(sound, -wait, state->SettingsOfShot(source, scale)))
    oneShots.push_back({voice, &source, scale});
}

void Audio::Load(const std::string& name, const std::string& path,
                 std::function<void(ClipRef)> done) {
  Load([name, path] { return Clip::Decode(name, path); }, std::move(done));
}

void Audio::Load(std::function<ClipRef()> decode, std::function<void(ClipRef)> done) {
  state->loads.push_back({Beside(std::move(decode)), std::move(done)});
}

ClipRef Audio::Packaged(const std::string& name) {
  // Only a weak hold: once nobody uses the clip it is freed, and the next call decodes it again,
  // on the calling thread. A name without a file is looked up anew each time.
  std::weak_ptr<Clip>& known = state->packaged[name];
  ClipRef clip = known.lock();
  if (clip) return clip;
  const std::string path = engine().package->Path(name);
  if (!path.empty()) clip = Clip::Decode(name.substr(name.rfind('/') + 1), path);
  known = clip;
  return clip;
}

const std::vector<float>& Audio::Spectrum(const AudioSource& source) {
  if (!IsPlaying(source) || !source.clip || source.volume <= 0) return state->silence;
  // Measured once for a source that is asked for repeatedly in a frame. All sources share one
  // result, so use the bins before asking for another source's.
  if (std::exchange(state->measured, &source) != &source)
    state->spectrum.Measure(*source.clip, Position(source), source.volume * source.clip->gain);
  return state->spectrum.Bins();
}

void Audio::BeginFrame() {
  state->frameBegan = std::chrono::steady_clock::now();
  state->measured = nullptr;
  std::erase_if(state->loads, [](Loading& load) {
    if (!HasCome(load.clip)) return false;
    // Posted rather than called, because a "done" that starts another Load would add to the list
    // while it is being swept.
    engine().Post([clip = Take(load.clip), done = std::move(load.done)] { done(clip); });
    return true;
  });
}

void Audio::Step(double elapsed) {
  State& s = *state;
  // Volume and pitch are plain fields that anybody may have written in this frame.
  std::erase_if(s.sources, [&s](const Playing& playing) {
    const AudioSource* source = playing.source.Get();
    if (source)
      s.mixer->Change(playing.voice, s.SettingsOf(*source));
    else
      s.mixer->Stop(playing.voice);
    return !s.mixer->IsPlaying(playing.voice);
  });
  // Unlike the voices above, a one-shot whose source is gone isn't stopped: it plays on with its
  // last settings.
  std::erase_if(s.oneShots, [&s](const Playing& shot) {
    if (!s.mixer->IsPlaying(shot.voice)) return true;
    if (const AudioSource* source = shot.source.Get())
      s.mixer->Change(shot.voice, s.SettingsOfShot(*source, shot.scale));
    return false;
  });

  // After the changes above, so that they are heard in this frame's samples.
  s.card ? s.mixer->RunOn() : s.MixFrame(elapsed);
  s.mixer->Collect();
}

void Audio::KeepHeard(bool keep) { state->keepHeard = keep; }
std::vector<float> Audio::TakeHeard() { return std::exchange(state->heard, {}); }

void ReadAuthored(const Authored& from, ClipRef& to) {
  to = from.IsNone() ? nullptr : engine().audio->Packaged(from.Text());
  // Silence is no reason to do without all that would be seen.
  if (!to && !from.IsNone()) Log::Error("there is no sound \"" + from.Text() + "\"");
}

}  // namespace skip
