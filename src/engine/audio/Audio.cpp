#include "engine/audio/Audio.h"

#include <SDL2/SDL.h>
#include <dlfcn.h>

#include <algorithm>
#include <future>
#include <map>
#include <thread>

#include "engine/audio/Mixer.h"
#include "engine/audio/Recording.h"
#include "engine/audio/Spectrum.h"
#include "engine/core/Authored.h"
#include "engine/core/Engine.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/files/Files.h"
#include "engine/host/Device.h"

namespace skip {

namespace {

// The sound card fetches pieces of this many frames, 10 ms: a landing is heard when it is seen.
constexpr int kPiece = 512;
// A virtual machine often misses that deadline, so it gets a buffer twice as long.
constexpr std::string_view kLate[] = {"virtual", "vmware", "kvm", "qemu", "standard pc"};
// So does a busy machine, known by a card that fetches too little twice in a row: that
// much less than what passes in so many seconds. Once alone, another card was plugged in.
constexpr double kMissed = 0.01, kWatched = 3;
constexpr int kLongestPiece = 4 * kPiece;
constexpr int kOneShotsAtMost = 48;
// A sound server that begins anew needs a moment, and would not get a card that the game took.
constexpr std::chrono::seconds kLookAgain(2);
// One that is stuck never answers: the game goes on without it, and ends without it.
constexpr std::chrono::seconds kPatience(2);

int PieceFor(const std::string& computer) {
  const std::string model = LowerCase(computer);
  const auto names = [&](std::string_view late) { return model.find(late) != model.npos; };
  return std::ranges::any_of(kLate, names) ? 2 * kPiece : kPiece;
}

void Hush(const char*, int, const char*, int, const char*, ...) {}

// ALSA explains at length on the terminal what it tried; one line of ours says it all.
void HushAlsa() {
  using SetHandler = int (*)(decltype(&Hush));
  if (const auto set =
          reinterpret_cast<SetHandler>(::dlsym(RTLD_DEFAULT, "snd_lib_error_set_handler")))
    set(Hush);
}

// On a thread that may never return, unlike one of std::async, for which its future waits.
std::future<SDL_AudioDeviceID> Beside(std::function<SDL_AudioDeviceID()> work) {
  std::packaged_task<SDL_AudioDeviceID()> task(std::move(work));
  auto answer = task.get_future();
  std::thread(std::move(task)).detach();
  return answer;
}

// Silent at first; 0: there is none.
SDL_AudioDeviceID OpenCard(Mixer& mixer, int piece) {
  HushAlsa();
  SDL_AudioSpec wish{};
  wish.freq = Mixer::kRate;
  wish.format = AUDIO_F32SYS;
  wish.channels = 2;
  wish.samples = static_cast<Uint16>(piece);
  wish.userdata = &mixer;
  wish.callback = [](void* mixer, Uint8* to, int size) {
    static_cast<Mixer*>(mixer)->Mix(reinterpret_cast<float*>(to),
                                    size / static_cast<int>(2 * sizeof(float)));
  };
  if (!SDL_WasInit(SDL_INIT_AUDIO) && SDL_InitSubSystem(SDL_INIT_AUDIO) != 0) return 0;
  return SDL_OpenAudioDevice(nullptr, 0, &wish, nullptr, 0);
}

struct Playing {
  int voice;
  Ref<AudioSource> source;
  float scale = 1;  // of a one-shot
};

}  // namespace

struct Audio::State {
  State(bool device, bool virtualTime)
      : mixer(device && !virtualTime), wanted(device && !virtualTime), virtualTime(virtualTime) {}

  void UseCard(SDL_AudioDeviceID opened);
  void SeekCard(bool serverAnew);
  bool TakeCard(std::chrono::seconds patience);
  bool CloseCard();
  void KeepCard();
  bool MissesPieces(Mixer::Time now);
  Mixer::Settings SettingsOf(const AudioSource& source) const {
    const float heard = hushed && !source.aloud ? 0 : source.music ? 1 : effectsVolume;
    return {source.volume * heard, source.pitch, source.loop};
  }
  Mixer::Settings SettingsOfShot(const AudioSource& source, float scale) const {
    return {SettingsOf(source).volume * scale, source.pitch, false};
  }

  Mixer mixer;
  bool wanted;  // a sound card
  bool virtualTime;
  SDL_AudioDeviceID card = 0;
  int piece = kPiece;  // frames that it fetches
  Mixer::Time counted{};
  long long fetched = 0;  // until then
  bool missed = false;
  std::future<SDL_AudioDeviceID> opening;  // another one, or closing it: both may take their time
  std::string whyNone;                     // as SDL told the thread that opened
  Mixer::Time looked{};                    // for one
  bool putAside = false;                   // the card, until the game goes on
  float effectsVolume = 1;
  bool hushed = false;

  Mixer::Time frameBegan{};
  std::vector<Playing> sources, oneShots;
  std::vector<std::future<void>> loads;
  std::map<std::string, std::weak_ptr<Clip>> packaged;
  skip::Spectrum spectrum;
  const AudioSource* measured = nullptr;  // in this frame; many ask for it
  const std::vector<float> silence;

  double due = 0;  // frames, where no card asks for them
  std::vector<float> mixed, heard;
  bool keepHeard = false;
};

void Audio::State::UseCard(SDL_AudioDeviceID opened) {
  card = opened;
  looked = counted = std::chrono::steady_clock::now();
  fetched = mixer.Mixed();
  missed = false;
  if (card) SDL_PauseAudioDevice(card, 0);
}

// Beside the frames, which it would hold up.
void Audio::State::SeekCard(bool serverAnew) {
  opening = Beside([this, serverAnew, piece = piece] {
    if (serverAnew) SDL_QuitSubSystem(SDL_INIT_AUDIO);  // it knows only the one that it met first
    const SDL_AudioDeviceID opened = OpenCard(mixer, piece);
    if (!opened) whyNone = SDL_GetError();
    return opened;
  });
}

// False while it is still being opened or closed.
bool Audio::State::TakeCard(std::chrono::seconds patience) {
  if (!opening.valid()) return true;
  if (opening.wait_for(patience) != std::future_status::ready) return false;
  UseCard(opening.get());
  return true;
}

// SDL waits for the card's thread, and that one for the server. False if it is stuck.
bool Audio::State::CloseCard() {
  if (card)
    opening = Beside([closed = std::exchange(card, 0)] {
      SDL_CloseAudioDevice(closed);
      return SDL_AudioDeviceID{};
    });
  return TakeCard(kPatience);
}

// Headphones are plugged in, and sound servers begin anew. Until there is a card again,
// the frames mix, so that every position runs on.
void Audio::State::KeepCard() {
  const auto now = std::chrono::steady_clock::now();
  if (opening.valid()) {
    TakeCard(std::chrono::seconds(0));
  } else if (card && SDL_GetAudioDeviceStatus(card) == SDL_AUDIO_STOPPED) {
    CloseCard();
  } else if (card && piece < kLongestPiece && MissesPieces(now)) {
    piece *= 2;
    if (CloseCard()) SeekCard(/*serverAnew=*/false);
  } else if (wanted && !card && now - looked > kLookAgain) {
    SeekCard(/*serverAnew=*/true);
  }
}

// A card that fetches nothing at all is asleep.
bool Audio::State::MissesPieces(Mixer::Time now) {
  const double passed = std::chrono::duration<double>(now - counted).count();
  if (passed < kWatched) return false;
  const long long before = std::exchange(fetched, mixer.Mixed());
  const auto came = static_cast<double>(fetched - before);
  counted = now;
  const bool again =
      std::exchange(missed, came > 0 && came < passed * Mixer::kRate * (1 - kMissed));
  return again && missed;
}

Audio::Audio(bool device, bool virtualTime) : state(std::make_unique<State>(device, virtualTime)) {
  if (!state->wanted) return;
  state->piece = PieceFor(engine().device->Model());
  state->SeekCard(/*serverAnew=*/false);
  if (!state->TakeCard(kPatience))
    Log::Warning("The sound server does not answer, so the game is silent.");
  else if (!state->card)
    Log::Warning("No sound device was found, so the game is silent (" + state->whyNone + ").");
}

Audio::~Audio() {
  Recording::abandoned = true;
  state->loads.clear();  // waits for them
  Recording::abandoned = false;
  if (!state->wanted) return;
  if (state->TakeCard(kPatience) && state->CloseCard())
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
  else
    static_cast<void>(state.release());  // the thread that is stuck would come back to it
}

void Audio::SetMasterVolume(float volume) { state->mixer.SetVolume(volume); }

void Audio::SetEffectsVolume(float volume) { state->effectsVolume = volume; }

void Audio::SetHushed(bool hushed) { state->hushed = hushed; }
bool Audio::IsHushed() const { return state->hushed; }

// A card that is open wakes the machine hundreds of times a second, also for silence.
void Audio::SetPaused(bool paused) {
  State& s = *state;
  s.mixer.SetPaused(paused);
  if (paused) s.TakeCard(kPatience);
  if (paused && s.card) {
    s.CloseCard();
    s.putAside = true;
  } else if (!paused && std::exchange(s.putAside, false) && !s.opening.valid()) {
    s.SeekCard(/*serverAnew=*/false);
  }
}
bool Audio::HasDevice() const { return state->card != 0 || !state->wanted; }
int Audio::Rate() const { return Mixer::kRate; }

void Audio::Play(AudioSource& source, float fromSecond, bool inTime) {
  state->mixer.Stop(source.voice);
  source.voice = state->mixer.Play(source.clip, fromSecond, state->SettingsOf(source),
                                   inTime ? std::optional(state->frameBegan) : std::nullopt);
  if (source.voice) state->sources.push_back({source.voice, &source});
}

void Audio::Stop(AudioSource& source) {
  state->mixer.Stop(source.voice);
  source.voice = 0;
}

bool Audio::IsPlaying(const AudioSource& source) const {
  return state->mixer.IsPlaying(source.voice);
}

float Audio::Position(const AudioSource& source) const {
  return static_cast<float>(state->mixer.Position(source.voice));
}

void Audio::PlayOnce(AudioSource& source, const ClipRef& sound, float scale, float wait) {
  auto& oneShots = state->oneShots;
  if (oneShots.size() >= kOneShotsAtMost) {
    state->mixer.Stop(oneShots.front().voice);
    oneShots.erase(oneShots.begin());
  }
  if (const int voice = state->mixer.Play(sound, -wait, state->SettingsOfShot(source, scale)))
    oneShots.push_back({voice, &source, scale});
}

void Audio::Load(const std::string& name, const std::string& path,
                 std::function<void(ClipRef)> done) {
  Load([name, path] { return Clip::Decode(name, path); }, std::move(done));
}

void Audio::Load(std::function<ClipRef()> decode, std::function<void(ClipRef)> done) {
  auto load = [decode = std::move(decode), done = std::move(done)] {
    ClipRef clip;
    std::string error;
    try {
      clip = decode();
    } catch (...) {
      error = Log::CurrentError();
    }
    engine().Post([clip, error, done] {
      if (!error.empty()) Log::Error("a recording cannot be read: " + error);
      done(clip);
    });
  };
  // In virtual time a thread would answer in another frame at each run.
  if (state->virtualTime)
    load();
  else
    state->loads.push_back(std::async(std::launch::async, std::move(load)));
}

ClipRef Audio::Packaged(const std::string& name) {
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
  if (std::exchange(state->measured, &source) != &source)
    state->spectrum.Measure(*source.clip, Position(source), source.volume * source.clip->gain);
  return state->spectrum.Bins();
}

void Audio::BeginFrame() {
  state->frameBegan = std::chrono::steady_clock::now();
  state->measured = nullptr;
}

void Audio::Step(double elapsed) {
  State& s = *state;
  // Volume and pitch are plain fields that anybody may have written in this frame.
  std::erase_if(s.sources, [&s](const Playing& playing) {
    const AudioSource* source = playing.source.Get();
    if (source)
      s.mixer.Change(playing.voice, s.SettingsOf(*source));
    else
      s.mixer.Stop(playing.voice);
    return !s.mixer.IsPlaying(playing.voice);
  });
  std::erase_if(s.oneShots, [&s](const Playing& shot) {
    if (!s.mixer.IsPlaying(shot.voice)) return true;
    if (const AudioSource* source = shot.source.Get())
      s.mixer.Change(shot.voice, s.SettingsOfShot(*source, shot.scale));
    return false;
  });
  std::erase_if(s.loads, [](const std::future<void>& load) {
    return load.wait_for(std::chrono::seconds(0)) == std::future_status::ready;
  });

  s.KeepCard();
  if (!s.card) {
    s.due += elapsed * Mixer::kRate;
    const int frames = static_cast<int>(std::clamp(s.due + 1e-6, 0.0, 10.0 * Mixer::kRate));
    s.due -= frames;
    if (s.mixed.size() < 2u * frames) s.mixed.resize(2u * frames);
    s.mixer.Mix(s.mixed.data(), frames);
    if (s.keepHeard) s.heard.insert(s.heard.end(), s.mixed.begin(), s.mixed.begin() + 2 * frames);
  }
  s.mixer.Collect();
}

void Audio::KeepHeard(bool keep) { state->keepHeard = keep; }
std::vector<float> Audio::TakeHeard() { return std::exchange(state->heard, {}); }

void ReadAuthored(const Authored& from, ClipRef& to) {
  to = from.IsNone() ? nullptr : engine().audio->Packaged(from.Text());
  // Silence is no reason to do without all that would be seen.
  if (!to && !from.IsNone()) Log::Error("there is no sound \"" + from.Text() + "\"");
}

}  // namespace skip
