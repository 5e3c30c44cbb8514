#include "engine/audio/Mixer.h"

#include <AL/al.h>
#include <AL/alc.h>
#include <AL/alext.h>

#include <algorithm>
#include <cmath>

#include "engine/core/Log.h"

namespace skip {

// OpenAL's loopback device, which mixes into memory.
struct Mixer::Device {
  ALCdevice* handle = nullptr;
  ALCcontext* context = nullptr;
  LPALCRENDERSAMPLESSOFT render = nullptr;

  Device();
  ~Device();
};

Mixer::Device::Device() {
  const auto open = reinterpret_cast<LPALCLOOPBACKOPENDEVICESOFT>(
      alcGetProcAddress(nullptr, "alcLoopbackOpenDeviceSOFT"));
  render =
      reinterpret_cast<LPALCRENDERSAMPLESSOFT>(alcGetProcAddress(nullptr, "alcRenderSamplesSOFT"));
  if (open && render) handle = open(nullptr);
  const ALCint wishes[] = {ALC_FORMAT_CHANNELS_SOFT, ALC_STEREO_SOFT, ALC_FORMAT_TYPE_SOFT,
                           ALC_FLOAT_SOFT, ALC_FREQUENCY, kRate,
                           // Both would colour or delay what the songs were mixed to sound like.
                           ALC_HRTF_SOFT, ALC_FALSE, ALC_OUTPUT_LIMITER_SOFT, ALC_FALSE, 0};
  if (handle) context = alcCreateContext(handle, wishes);
  if (!context || !alcMakeContextCurrent(context))
    Log::Error("The sound mixer does not start; the game is silent.");
}

Mixer::Device::~Device() {
  alcMakeContextCurrent(nullptr);
  if (context) alcDestroyContext(context);
  if (handle) alcCloseDevice(handle);
}

struct Mixer::Voice {
  int number = 0;
  ClipRef clip;
  Settings settings;
  double from = 0;            // second asked for
  std::optional<Time> since;  // it stood there then; its place is found at the next fetch
  int wait = 0;               // frames of silence before it begins
  ALuint source = 0;          // 0: not begun
  bool ended = false;

  ~Voice() {
    if (source) alDeleteSources(1, &source);
  }
  void Apply() const {
    alSourcef(source, AL_GAIN, std::max(settings.volume, 0.0f));
    alSourcef(source, AL_PITCH, std::max(settings.pitch, 0.01f));
    alSourcei(source, AL_LOOPING, settings.loop);
  }
};

namespace {

double SecondsBetween(Mixer::Time from, Mixer::Time to) {
  return std::chrono::duration<double>(to - from).count();
}

// A clip's samples as OpenAL holds them; goes with the clip or with the device.
struct Buffer {
  std::weak_ptr<void> device;
  ALuint number = 0;
  ~Buffer() {
    if (const auto alive = device.lock()) alDeleteBuffers(1, &number);
  }
};

// Loud moments bend towards full scale instead of being cut off there.
float Soften(float sample) {
  constexpr float kKnee = 0.9f;
  const float size = std::abs(sample);
  if (size <= kKnee) return sample;
  return std::copysign(kKnee + (1 - kKnee) * std::tanh((size - kKnee) / (1 - kKnee)), sample);
}

}  // namespace

Mixer::Mixer(bool forSoundCard) : forSoundCard(forSoundCard) {}

Mixer::~Mixer() {
  const std::lock_guard lock(mutex);
  voices.clear();
}

Mixer::Voice* Mixer::Find(int number) const {
  for (const auto& voice : voices)
    if (voice->number == number) return voice->ended ? nullptr : voice.get();
  return nullptr;
}

void Mixer::Prepare(Clip& clip) {
  std::shared_ptr<Device> holder;
  {
    const std::lock_guard lock(mutex);
    if (!device) device = std::make_shared<Device>();
    holder = device;
  }
  const auto known = std::static_pointer_cast<Buffer>(clip.buffer);
  if (!holder->context || (known && known->device.lock() == holder)) return;
  // Always in stereo: a mono buffer would be placed in the room and lose level there.
  std::vector<std::int16_t> doubled;
  if (clip.channels == 1)
    for (const std::int16_t sample : clip.samples) doubled.insert(doubled.end(), 2, sample);
  const auto& samples = clip.channels == 1 ? doubled : clip.samples;
  const auto buffer = std::make_shared<Buffer>();
  buffer->device = holder;
  alGenBuffers(1, &buffer->number);
  alBufferData(buffer->number, AL_FORMAT_STEREO16, samples.data(),
               static_cast<ALsizei>(samples.size() * sizeof samples[0]), clip.rate);
  clip.buffer = buffer;
}

int Mixer::Play(const ClipRef& clip, double fromSecond, const Settings& settings,
                std::optional<Time> since) {
  if (!clip || clip->SampleCount() == 0) return 0;
  Prepare(*clip);  // before the lock, for which the sound card would have to wait
  const std::lock_guard lock(mutex);
  if (!device->context) return 0;
  if (settings.loop && fromSecond > 0) fromSecond = std::fmod(fromSecond, clip->Length());
  if (fromSecond >= clip->Length()) return 0;

  auto voice = std::make_unique<Voice>();
  voice->number = nextNumber++;
  voice->clip = clip;
  voice->settings = settings;
  voice->from = fromSecond;
  if (since && forSoundCard)
    voice->since = since;
  else
    Place(*voice, fromSecond);
  voices.push_back(std::move(voice));
  return voices.back()->number;
}

void Mixer::Place(Voice& voice, double second) {
  voice.since.reset();
  if (second >= 0) return Begin(voice, second);
  const double pitch = std::max(voice.settings.pitch, 0.01f);
  voice.wait = static_cast<int>(std::lround(-second / pitch * kRate));
  if (voice.wait == 0) Begin(voice, 0);
}

void Mixer::Begin(Voice& voice, double second) {
  const Clip& clip = *voice.clip;
  auto sample = std::llround(second * clip.rate);
  if (voice.settings.loop) sample %= clip.SampleCount();
  alGetError();
  alGenSources(1, &voice.source);
  alSourcei(voice.source, AL_BUFFER,
            static_cast<ALint>(static_cast<const Buffer*>(clip.buffer.get())->number));
  alSourcei(voice.source, AL_DIRECT_CHANNELS_SOFT, AL_TRUE);
  alSourcei(voice.source, AL_SAMPLE_OFFSET,
            static_cast<ALint>(std::min<long long>(sample, clip.SampleCount() - 1)));
  voice.Apply();
  alSourcePlay(voice.source);
  if (alGetError() != AL_NO_ERROR) voice.ended = true;  // more voices than anybody could hear
}

void Mixer::Stop(int number) {
  const std::lock_guard lock(mutex);
  Voice* voice = Find(number);
  if (!voice) return;
  if (voice->source) alSourceStop(voice->source);
  voice->ended = true;
  jumped = true;
}

void Mixer::Change(int number, const Settings& settings) {
  const std::lock_guard lock(mutex);
  Voice* voice = Find(number);
  if (!voice || voice->settings == settings) return;
  voice->settings = settings;
  if (voice->source) voice->Apply();
}

bool Mixer::IsPlaying(int number) const {
  const std::lock_guard lock(mutex);
  return Find(number) != nullptr;
}

double Mixer::Position(int number, Time now) const {
  const std::lock_guard lock(mutex);
  const Voice* voice = Find(number);
  if (!voice) return 0;
  const double pitch = voice->settings.pitch;
  if (voice->since) return voice->from + SecondsBetween(*voice->since, now) * pitch;
  // A card plays one piece while it fetches the next, which is heard after that.
  const double ahead =
      forSoundCard && !paused ? std::max(2 * pieceSeconds - SecondsBetween(fetched, now), 0.0) : 0;
  if (!voice->source) return (-static_cast<double>(voice->wait) / kRate - ahead) * pitch;
  ALint sample = 0;
  alGetSourcei(voice->source, AL_SAMPLE_OFFSET, &sample);
  const double mixed = static_cast<double>(sample) / voice->clip->Rate();
  return std::max(mixed - ahead * pitch, std::min(voice->from, mixed));
}

void Mixer::SetVolume(float newVolume) {
  const std::lock_guard lock(mutex);
  volume = std::max(newVolume, 0.0f);
}

void Mixer::SetPaused(bool now) {
  const std::lock_guard lock(mutex);
  if (paused != now) jumped = true;
  paused = now;
}

void Mixer::RenderVoices(float* to, int frames) {
  while (frames > 0) {
    // Up to the next voice that begins, so that each begins on its very sample.
    int piece = frames;
    bool sounding = false;
    for (const auto& voice : voices) {
      if (voice->ended) continue;
      if (voice->source)
        sounding = true;
      else
        piece = std::min(piece, voice->wait);
    }
    if (sounding)
      device->render(device->handle, to, piece);
    else
      std::fill_n(to, 2 * piece, 0.0f);
    to += 2 * piece;
    frames -= piece;
    for (const auto& voice : voices) {
      if (voice->ended || voice->source) continue;
      voice->wait -= piece;
      if (voice->wait == 0) Begin(*voice, 0);
    }
  }
}

// Leads from the last sample heard to the new ones within 3 ms, which takes the
// click out of a sudden end.
void Mixer::SmoothJump(float* to, int frames) {
  const int length = std::min(frames, kRate * 3 / 1000);
  const float step[2] = {last[0] - to[0], last[1] - to[1]};
  for (int i = 0; i < length; ++i)
    for (int channel = 0; channel < 2; ++channel)
      to[2 * i + channel] += step[channel] * static_cast<float>(length - i) / length;
  jumped = false;
}

void Mixer::PlaceDue(Time now) {
  for (const auto& voice : voices)
    if (voice->since && !voice->ended) {
      const double late = SecondsBetween(*voice->since, now) + pieceSeconds;
      Place(*voice, voice->from + late * voice->settings.pitch);
    }
}

void Mixer::Mix(float* to, int frames, Time now) {
  if (frames <= 0) return;
  const std::lock_guard lock(mutex);
  pieceSeconds = static_cast<double>(frames) / kRate;
  if (paused) {
    std::fill_n(to, 2 * frames, 0.0f);
  } else {
    PlaceDue(now);
    RenderVoices(to, frames);
  }
  // A new volume is reached within the piece, not at once.
  const float step = (volume - heardVolume) / static_cast<float>(frames);
  for (int i = 0; i < frames; ++i) {
    heardVolume = i + 1 == frames ? volume : heardVolume + step;
    for (int at = 2 * i; at < 2 * i + 2; ++at) to[at] *= heardVolume;
  }
  if (jumped) SmoothJump(to, frames);
  std::transform(to, to + 2 * frames, to, Soften);
  std::copy_n(to + 2 * frames - 2, 2, last);
  if (!paused) {
    fetched = now;
    for (const auto& voice : voices) {
      if (!voice->source || voice->ended) continue;
      ALint state = 0;
      alGetSourcei(voice->source, AL_SOURCE_STATE, &state);
      voice->ended = state != AL_PLAYING;
    }
  }
}

void Mixer::Collect() {
  std::vector<std::unique_ptr<Voice>> gone;
  const std::lock_guard lock(mutex);
  for (auto& voice : voices)
    if (voice->ended) gone.push_back(std::move(voice));
  std::erase(voices, nullptr);
}

}  // namespace skip
