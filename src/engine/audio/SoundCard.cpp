#include "engine/audio/SoundCard.h"

#include <SDL2/SDL.h>
#include <dlfcn.h>

#include <algorithm>
#include <atomic>
#include <condition_variable>
#include <future>
#include <utility>

#include "engine/core/Log.h"
#include "engine/core/Text.h"

namespace skip {

namespace {

// The card fetches pieces of this many frames, 10 ms: a landing is heard when it is seen.
constexpr int kPiece = 512;
// A virtual machine often misses that deadline, so it gets a buffer twice as long.
constexpr std::string_view kLate[] = {"virtual", "vmware", "kvm", "qemu", "standard pc"};
// So does any other that misses it all the time, until this is reached.
constexpr int kLongestPiece = 4 * kPiece;

using Seconds = std::chrono::duration<double>;
constexpr Seconds kGlance(0.25);  // at a card that plays
// A sound server that begins anew needs a moment, and would not get a card that the game took.
constexpr Seconds kLookAgain(2);
constexpr Seconds kPatience(1);  // at the end; a card mostly closes within a tenth of it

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

}  // namespace

// All that the thread touches. Nobody else asks SDL about sound, which might be stuck in it.
struct SoundCard::Keeper {
  void Run();
  Seconds Keep(bool rests);
  bool IsLost() const;
  bool Open();
  void Close();
  void Forget();
  void Fetch(float* to, int frames);

  std::shared_ptr<Mixer> mixer;
  int piece;  // frames

  std::mutex mutex;
  std::condition_variable changed;
  bool paused = false, ending = false;
  std::promise<void> ended;

  std::atomic<bool> open = false;
  std::atomic<long long> fetched = 0;

  SDL_AudioDeviceID card = 0;
  bool listed = false;  // SDL has a list of cards, and it is not empty
  CardWatch watch{{}};
  bool told = false;  // how the first search went
};

void SoundCard::Keeper::Run() {
  std::unique_lock lock(mutex);
  while (!ending) {
    const bool rests = paused;
    lock.unlock();
    const Seconds next = Keep(rests);
    lock.lock();
    const auto news = [&] { return ending || paused != rests; };
    rests ? changed.wait(lock, news) : void(changed.wait_for(lock, next, news));
  }
  lock.unlock();
  Close();
  Forget();
  ended.set_value();
}

// Returns when to look again.
Seconds SoundCard::Keeper::Keep(bool rests) {
  const bool lost = card && IsLost();
  const bool runsDry = !lost && card && piece < kLongestPiece &&
                       watch.RunsDry(std::chrono::steady_clock::now(), fetched);
  if (runsDry) piece *= 2;
  if (lost || runsDry || rests) Close();
  const bool seeks = !card && !lost && !rests;
  if (lost || (seeks && !Open())) Forget();
  return card ? kGlance : kLookAgain;
}

// Where a newer SDL stands in for this one, only its list tells that the server has gone.
bool SoundCard::Keeper::IsLost() const {
  return SDL_GetAudioDeviceStatus(card) == SDL_AUDIO_STOPPED ||
         (listed && SDL_GetNumAudioDevices(0) == 0);
}

bool SoundCard::Keeper::Open() {
  HushAlsa();
  SDL_AudioSpec wish{};
  wish.freq = Mixer::kRate;
  wish.format = AUDIO_F32SYS;
  wish.channels = 2;
  wish.samples = static_cast<Uint16>(piece);
  wish.userdata = this;
  wish.callback = [](void* self, Uint8* to, int size) {
    static_cast<Keeper*>(self)->Fetch(reinterpret_cast<float*>(to),
                                      size / static_cast<int>(2 * sizeof(float)));
  };
  if (SDL_WasInit(SDL_INIT_AUDIO) || SDL_InitSubSystem(SDL_INIT_AUDIO) == 0)
    card = SDL_OpenAudioDevice(nullptr, 0, &wish, nullptr, 0);
  if (!std::exchange(told, true) && !card)
    Log::Warning(std::string("No sound device was found, so the game is silent (") +
                 SDL_GetError() + ").");
  if (!card) return false;
  listed = SDL_GetNumAudioDevices(0) > 0;
  fetched = 0;
  watch = CardWatch(std::chrono::steady_clock::now());
  open = true;
  SDL_PauseAudioDevice(card, 0);
  return true;
}

void SoundCard::Keeper::Close() {
  open = false;
  if (card) SDL_CloseAudioDevice(std::exchange(card, 0));
}

// The sound server: SDL knows only the one that it met first. It counts who wants sound and,
// with it, events: to let go once too often would take those of the window along.
void SoundCard::Keeper::Forget() {
  if (SDL_WasInit(SDL_INIT_AUDIO)) SDL_QuitSubSystem(SDL_INIT_AUDIO);
}

void SoundCard::Keeper::Fetch(float* to, int frames) {
  fetched += frames;
  mixer->Mix(to, frames);
}

SoundCard::SoundCard(std::shared_ptr<Mixer> mixer, const std::string& computer)
    : keeper(std::make_shared<Keeper>()) {
  keeper->mixer = std::move(mixer);
  keeper->piece = PieceFor(computer);
  thread = std::thread([keeper = keeper] { keeper->Run(); });
}

SoundCard::~SoundCard() {
  const auto ended = keeper->ended.get_future();
  {
    const std::lock_guard lock(keeper->mutex);
    keeper->ending = true;
  }
  keeper->changed.notify_one();
  ended.wait_for(kPatience) == std::future_status::ready ? thread.join() : thread.detach();
}

void SoundCard::SetPaused(bool paused) {
  {
    const std::lock_guard lock(keeper->mutex);
    keeper->paused = paused;
  }
  keeper->changed.notify_one();
}

bool SoundCard::IsOpen() const { return keeper->open; }

// Once alone, another card was plugged in.
bool CardWatch::RunsDry(Mixer::Time now, long long frames) {
  constexpr double kWatched = 3, kMissed = 0.01;  // seconds, and how much of them
  // One that fetches nothing at all is asleep, or being changed: the count begins anew.
  if (std::exchange(seen, frames) == frames) {
    counted = now;
    fetched = frames;
    missed = false;
  }
  const double passed = Seconds(now - counted).count();
  if (passed < kWatched) return false;
  const auto came = static_cast<double>(frames - std::exchange(fetched, frames));
  counted = now;
  const bool misses = came < passed * Mixer::kRate * (1 - kMissed);
  return std::exchange(missed, misses) && misses;
}

}  // namespace skip
