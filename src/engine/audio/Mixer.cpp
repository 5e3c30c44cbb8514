#include "engine/audio/Mixer.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace skip {

struct Mixer::Voice {
  int number = 0;
  ClipRef clip;
  Settings settings;
  double from = 0;             // second asked for
  std::optional<Time> since;   // it stood there then; its place is found at the next fetch
  bool whole = false;          // nothing may be left out
  int wait = 0;                // frames of silence before it begins
  double at = 0;               // the clip's sample that is mixed next
  std::optional<float> heard;  // the volume reached
  bool leaving = false, ended = false;

  float Pitch() const { return std::max(settings.pitch, 0.01f); }
  void Place(double second);
  void Read(long long first, int size, std::vector<std::int16_t>& to) const;
  void Add(float* to, int frames, std::vector<std::int16_t>& samples);
};

namespace {

constexpr float kLeaving = 0.15f;  // seconds from full volume to silence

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

// The next sample is that of a second of the clip; below 0: silence first.
void Mixer::Voice::Place(double second) {
  since.reset();
  at = std::min(std::round(std::max(second, 0.0) * clip->rate), clip->count - 1.0);
  if (at > 0) heard = 0;  // in the middle of a sound it fades in
  wait = static_cast<int>(std::lround(std::max(-second, 0.0) / Pitch() * kRate));
}

// In stereo. Around a loop lies the loop, around other clips silence.
void Mixer::Voice::Read(long long first, int size, std::vector<std::int16_t>& to) const {
  const int count = clip->count;
  to.assign(2 * static_cast<std::size_t>(size), 0);
  for (int done = 0; done < size;) {
    const long long place = first + done;
    const auto from = static_cast<int>(settings.loop ? (place + count) % count : place);
    const int more = from < 0 ? -from : std::min(size - done, count - from);
    if (more <= 0) return;
    if (from >= 0) {
      std::int16_t* const piece = &to[2 * static_cast<std::size_t>(done)];
      clip->Fetch(from, more, piece);
      if (clip->channels == 1)
        for (int i = more - 1; i >= 0; --i) piece[2 * i] = piece[2 * i + 1] = piece[i];
    }
    done += more;
  }
}

// Between two samples of the clip it interpolates with the four around them (Catmull-Rom).
void Mixer::Voice::Add(float* to, int frames, std::vector<std::int16_t>& samples) {
  if (frames == 0) return;
  const double step = static_cast<double>(Pitch()) * clip->rate / kRate;
  const auto first = static_cast<long long>(at);
  const double begin = at - static_cast<double>(first);
  Read(first - 1, static_cast<int>(begin + step * frames) + 4, samples);

  constexpr float kFull = 1 / 32768.0f;
  const float full = clip->gain * kFull;
  float volume = std::clamp(settings.volume, 0.0f, 1.0f) * full;
  const float before = heard.value_or(volume);
  if (leaving) volume = std::max(before - full * frames / (kLeaving * kRate), 0.0f);
  const float rise = (volume - before) / frames;
  heard = volume;
  if (step == 1 && begin == 0) {
    const std::int16_t* const next = &samples[2];
    if (rise == 0)
      for (int i = 0; i < 2 * frames; ++i) to[i] += next[i] * volume;
    else
      for (int i = 0; i < 2 * frames; ++i) to[i] += next[i] * (before + rise * (i / 2 + 1));
  } else {
    for (int i = 0; i < frames; ++i) {
      const double place = begin + step * i;
      const auto whole = static_cast<std::size_t>(place);
      const float t = static_cast<float>(place - static_cast<double>(whole));
      for (int channel = 0; channel < 2; ++channel) {
        const std::int16_t* const near = &samples[2 * whole + channel];
        const float a = near[0], b = near[2], c = near[4], d = near[6];
        const float between =
            b + 0.5f * t * (c - a + t * (2 * a - 5 * b + 4 * c - d + t * (3 * (b - c) + d - a)));
        to[2 * i + channel] += between * (before + rise * (i + 1));
      }
    }
  }
  at += step * frames;
  if (settings.loop)
    at = std::fmod(at, clip->count);
  else
    ended = at >= clip->count;
  if (leaving && volume == 0) ended = true;
}

Mixer::Mixer(bool forSoundCard) : forSoundCard(forSoundCard) {}

Mixer::~Mixer() = default;

Mixer::Voice* Mixer::Find(int number) const {
  for (const auto& voice : voices)
    if (voice->number == number) return voice->ended || voice->leaving ? nullptr : voice.get();
  return nullptr;
}

int Mixer::Play(const ClipRef& clip, double fromSecond, const Settings& settings,
                std::optional<Time> since, Time now) {
  if (!clip || clip->SampleCount() == 0) return 0;
  const std::lock_guard lock(mutex);
  if (settings.loop && fromSecond > 0) fromSecond = std::fmod(fromSecond, clip->Length());
  if (fromSecond >= clip->Length()) return 0;

  auto voice = std::make_unique<Voice>();
  voice->number = nextNumber++;
  voice->clip = clip;
  voice->settings = settings;
  voice->from = fromSecond;
  voice->whole = !since;
  if (forSoundCard)
    voice->since = since.value_or(now);
  else
    voice->Place(fromSecond);
  voices.push_back(std::move(voice));
  return voices.back()->number;
}

void Mixer::Stop(int number) {
  const std::lock_guard lock(mutex);
  Voice* voice = Find(number);
  if (!voice) return;
  voice->leaving = true;
  if (voice->since || voice->wait > 0) voice->ended = true;  // nobody has heard it yet
}

void Mixer::Change(int number, const Settings& settings) {
  const std::lock_guard lock(mutex);
  Voice* voice = Find(number);
  if (voice) voice->settings = settings;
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
  const double sinceFetched =
      forSoundCard && !paused ? std::min(SecondsBetween(fetched, now), 2 * pieceSeconds) : 0;
  if (voice->wait > 0) return (sinceFetched - static_cast<double>(voice->wait) / kRate) * pitch;
  return voice->at / voice->clip->Rate() + sinceFetched * pitch;
}

void Mixer::SetVolume(float newVolume) {
  const std::lock_guard lock(mutex);
  volume = std::max(newVolume, 0.0f);
}

void Mixer::SetPaused(bool now) {
  const std::lock_guard lock(mutex);
  if (std::exchange(paused, now) != now) {
    jumped = true;
    fetched = std::chrono::steady_clock::now();
  }
  for (const auto& voice : voices)
    if (voice->leaving) voice->ended = true;  // or its end would be heard when all goes on
}

void Mixer::RenderVoices(float* to, int frames) {
  std::fill_n(to, 2 * frames, 0.0f);
  for (const auto& voice : voices) {
    if (voice->ended) continue;
    const int silent = std::min(voice->wait, frames);  // each begins on its very sample
    voice->wait -= silent;
    voice->Add(to + 2 * silent, frames - silent, samples);
  }
}

// Leads from the last sample heard to the new ones within 3 ms, which takes the
// click out of a pause.
void Mixer::SmoothJump(float* to, int frames) {
  const int length = std::min(frames, kRate * 3 / 1000);
  const float step[2] = {last[0] - to[0], last[1] - to[1]};
  for (int i = 0; i < length; ++i)
    for (int channel = 0; channel < 2; ++channel)
      to[2 * i + channel] += step[channel] * static_cast<float>(length - i) / length;
  jumped = false;
}

// All is heard two pieces after its moment: a card plays one while it fetches the
// next, and what was asked for just after a fetch has to wait for another.
void Mixer::PlaceDue(Time now) {
  for (const auto& voice : voices)
    if (voice->since && !voice->ended) {
      const double late = SecondsBetween(*voice->since, now) - pieceSeconds;
      voice->Place(voice->from + (voice->whole ? std::min(late, 0.0) : late) * voice->Pitch());
    }
}

// What was due until now, unheard.
void Mixer::Pass(Time now) {
  constexpr double kMost = 10;  // seconds
  const int frames = static_cast<int>(std::min(SecondsBetween(fetched, now), kMost) * kRate);
  if (frames <= 0) return;
  std::vector<float> nobody(2 * static_cast<std::size_t>(frames));
  Fill(nobody.data(), frames, fetched + std::chrono::nanoseconds(frames * 1'000'000'000LL / kRate));
  unheard = true;
}

void Mixer::RunOn(Time now) {
  constexpr double kAsleep = 0.25;  // seconds
  const std::lock_guard lock(mutex);
  if (!paused && (unheard || SecondsBetween(fetched, now) > kAsleep)) Pass(now);
}

// Out of silence. A card fetches its first piece before that is due.
void Mixer::BeginCard(int frames, Time now) {
  Pass(now);
  for (const auto& voice : voices) voice->wait += frames;
  last[0] = last[1] = 0;
  jumped = true;
  unheard = false;
}

void Mixer::Mix(float* to, int frames, Time now) {
  if (frames <= 0) return;
  const std::lock_guard lock(mutex);
  if (unheard && !paused) BeginCard(frames, now);
  Fill(to, frames, now);
}

void Mixer::Fill(float* to, int frames, Time now) {
  pieceSeconds = static_cast<double>(frames) / kRate;
  if (paused) {
    std::fill_n(to, 2 * frames, 0.0f);
  } else {
    PlaceDue(now);
    RenderVoices(to, frames);
  }
  // A new volume is reached within the piece, not at once.
  const float step = (volume - heardVolume) / static_cast<float>(frames);
  if (step != 0 || volume != 1)
    for (int i = 0; i < 2 * frames; ++i) to[i] *= heardVolume + step * (i / 2 + 1);
  heardVolume = volume;
  if (jumped) SmoothJump(to, frames);
  std::transform(to, to + 2 * frames, to, Soften);
  std::copy_n(to + 2 * frames - 2, 2, last);
  fetched = now;
}

void Mixer::Collect() {
  std::vector<std::unique_ptr<Voice>> gone;
  const std::lock_guard lock(mutex);
  for (auto& voice : voices)
    if (voice->ended) gone.push_back(std::move(voice));
  std::erase(voices, nullptr);
}

}  // namespace skip
