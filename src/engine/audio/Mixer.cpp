#include "engine/audio/Mixer.h"

#include <AL/al.h>
#include <AL/alc.h>
#include <AL/alext.h>

#include <algorithm>
#include <array>
#include <cmath>

#include "engine/core/Log.h"

namespace skip {

namespace {
constexpr int kQueued = 2048;  // samples in a piece of a queue
constexpr int kStereo = 2 * sizeof(std::int16_t);
}  // namespace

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
                           ALC_HRTF_SOFT, ALC_FALSE, ALC_OUTPUT_LIMITER_SOFT, ALC_FALSE,
                           ALC_MAX_AUXILIARY_SENDS, 0, 0};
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

  // OpenAL holds only the next moments of the clip, in a queue. Samples are counted
  // from the beginning of the clip, on and on where it loops.
  std::vector<ALuint> buffers;    // all of them
  std::vector<ALuint> spare;      // out of the queue
  long long first = 0, last = 0;  // the queue's

  ~Voice() {
    if (source) alDeleteSources(1, &source);
    alDeleteBuffers(static_cast<ALsizei>(buffers.size()), buffers.data());
  }
  void Apply() const {
    alSourcef(source, AL_GAIN, std::max(settings.volume, 0.0f));
    alSourcef(source, AL_PITCH, Pitch());
  }
  float Pitch() const { return std::max(settings.pitch, 0.01f); }
  int Sample() const;  // of the clip, which is mixed next
  void Feed(int frames);
  bool Queue();
};

namespace {

double SecondsBetween(Mixer::Time from, Mixer::Time to) {
  return std::chrono::duration<double>(to - from).count();
}

// Loud moments bend towards full scale instead of being cut off there.
float Soften(float sample) {
  constexpr float kKnee = 0.9f;
  const float size = std::abs(sample);
  if (size <= kKnee) return sample;
  return std::copysign(kKnee + (1 - kKnee) * std::tanh((size - kKnee) / (1 - kKnee)), sample);
}

}  // namespace

int Mixer::Voice::Sample() const {
  ALint played = 0;
  alGetSourcei(source, AL_SAMPLE_OFFSET, &played);
  return static_cast<int>((first + played) % clip->SampleCount());
}

// Queues as much of the clip as the next frames can use up.
void Mixer::Voice::Feed(int frames) {
  constexpr int kAround = 64;  // which the resampler looks at beside them
  ALint done = 0, played = 0;
  for (alGetSourcei(source, AL_BUFFERS_PROCESSED, &done); done > 0; --done) {
    ALuint buffer = 0;
    ALint bytes = 0;
    alSourceUnqueueBuffers(source, 1, &buffer);
    alGetBufferi(buffer, AL_SIZE, &bytes);
    first += bytes / kStereo;
    spare.push_back(buffer);
  }
  alGetSourcei(source, AL_SAMPLE_OFFSET, &played);
  const double used = frames * Pitch() * clip->Rate() / kRate + kAround;
  while (last - first - played < used && Queue()) {
  }
}

// The next piece of the clip; false at its end.
bool Mixer::Voice::Queue() {
  const int count = clip->SampleCount();
  if (last >= count && !settings.loop) return false;
  std::array<std::int16_t, 2 * kQueued> piece;
  int size = 0;
  while (size < kQueued && (last < count || settings.loop)) {
    const int from = static_cast<int>(last % count), more = std::min(kQueued - size, count - from);
    clip->Fetch(from, more, &piece[size * clip->channels]);
    size += more;
    last += more;
  }
  // Always in stereo: a mono buffer would be placed in the room and lose level there.
  if (clip->channels == 1)
    for (int i = size - 1; i >= 0; --i) piece[2 * i] = piece[2 * i + 1] = piece[i];
  if (spare.empty()) {
    alGenBuffers(1, &buffers.emplace_back());
    spare.push_back(buffers.back());
  }
  alBufferData(spare.back(), AL_FORMAT_STEREO16, piece.data(), size * kStereo, clip->rate);
  alSourceQueueBuffers(source, 1, &spare.back());
  spare.pop_back();
  return true;
}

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

void Mixer::Prepare() {
  const std::lock_guard lock(mutex);
  if (!device) device = std::make_unique<Device>();
}

int Mixer::Play(const ClipRef& clip, double fromSecond, const Settings& settings,
                std::optional<Time> since) {
  if (!clip || clip->SampleCount() == 0) return 0;
  Prepare();
  if (!device->context) return 0;
  const std::lock_guard lock(mutex);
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
  voice.first = std::min<long long>(std::llround(second * clip.rate), clip.SampleCount() - 1);
  // In the middle of a sound OpenAL fades in, but not from the beginning of a queue.
  const ALint skipped = voice.first > 0;
  voice.last = voice.first -= skipped;
  alGetError();
  alGenSources(1, &voice.source);
  alSourcei(voice.source, AL_DIRECT_CHANNELS_SOFT, AL_TRUE);
  voice.Feed(1);
  alSourcei(voice.source, AL_SAMPLE_OFFSET, skipped);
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
  const double mixed = static_cast<double>(voice->Sample()) / voice->clip->Rate();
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
    int piece = std::min(frames, kRate / 10);  // a slow frame wants more than queues should hold
    bool sounding = false;
    for (const auto& voice : voices) {
      if (voice->ended) continue;
      if (voice->source)
        sounding = true;
      else
        piece = std::min(piece, voice->wait);
    }
    for (const auto& voice : voices)
      if (voice->source && !voice->ended) voice->Feed(piece);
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
