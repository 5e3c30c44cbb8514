/*
 * Runs a real engine against a sound card that is absent, slow to open, stuck or gone, and checks
 * that the game goes on meanwhile. The card is SDL's disk driver writing into a FIFO, so whoever
 * reads the other end decides how it behaves. Await drives the frames by hand until a condition
 * holds. The environment variables must be set before the Engine is built. The last test needs no
 * device and feeds CardWatch made-up times and frame counts.
 */
#include <SDL2/SDL.h>
#include <fcntl.h>
#include <gmock/gmock.h>
#include <sys/stat.h>
#include <unistd.h>

#include <atomic>
#include <csignal>
#include <thread>

#include "engine/EngineFixture.h"
#include "engine/TemporaryFolder.h"
#include "engine/audio/Audio.h"
#include "engine/audio/SoundCard.h"
#include "engine/core/Log.h"

namespace skip {
namespace {

// Frames of the game until `come`, for some seconds at most.
bool Await(Audio& audio, const std::function<bool()>& come) {
  // The condition is asked before each frame, so one that already holds costs no wait. 800 frames
  // of 10 ms make about eight seconds at most.
  for (int frame = 0; frame < 800 && !come(); ++frame) {
    SDL_Delay(10);
    audio.Step(0.01);
  }
  return come();
}

EngineSetup WithSound() {
  EngineSetup setup;
  setup.sound = true;
  return setup;
}

// SDL counts sound and events together.
TEST(SoundCardTest, WithoutACardTheWindowKeepsItsEvents) {
  ::setenv("SDL_AUDIODRIVER", "none", 1);
  // The test takes its own count on the events. If the engine gave back more than it took, this
  // count would be gone when SDL_WasInit is asked below.
  SDL_InitSubSystem(SDL_INIT_EVENTS);
  std::atomic<bool> told = false;
  const int listener = Log::Listen([&](LogKind, std::string_view) { told = true; });
  {
    Engine game(WithSound());
    EXPECT_TRUE(Await(*game.audio, [&] { return told.load(); }));
    EXPECT_FALSE(game.audio->HasDevice());
  }
  Log::Forget(listener);
  EXPECT_TRUE(SDL_WasInit(SDL_INIT_EVENTS));
  SDL_QuitSubSystem(SDL_INIT_EVENTS);
}

// Takes what the card plays, lets it wait, or hangs up.
class SoundServer {
 public:
  SoundServer() {
    // Writing to a FIFO whose reader has closed raises SIGPIPE, which would end the whole test
    // program. Ignored, it becomes an ordinary write error.
    std::signal(SIGPIPE, SIG_IGN);
    ::mkfifo(path.c_str(), 0600);
    ::setenv("SDL_AUDIODRIVER", "disk", 1);
    ::setenv("SDL_DISKAUDIOFILE", path.c_str(), 1);
  }
  ~SoundServer() { HangUp(); }
  void Answer() {
    // Without O_NONBLOCK this open would wait for a writer. After Stick the pipe is still open,
    // and the same one is read on.
    if (pipe < 0) pipe = ::open(path.c_str(), O_RDONLY | O_NONBLOCK | O_CLOEXEC);
    answers = true;
    listening = std::thread([this] {
      std::vector<char> heard(1 << 16);
      for (; answers; SDL_Delay(1))
        if (::read(pipe, heard.data(), heard.size()) < 0 && errno != EAGAIN) return;
    });
  }
  void Stick() {
    // The flag must fall before the join, or the thread would never end. The pipe stays open
    // unread, so a writer fills it and then blocks, which is a stuck server and not a lost one.
    answers = false;
    listening.join();
  }
  void HangUp() {
    // The reader is joined before its descriptor is closed. The exchange leaves -1, so the next
    // Answer opens the FIFO anew.
    if (answers) Stick();
    ::close(std::exchange(pipe, -1));
  }

 private:
  TemporaryFolder folder;
  const std::string path = folder / "card";
  int pipe = -1;
  std::atomic<bool> answers = false;
  std::thread listening;
};

TEST(SoundCardTest, AStuckServerHoldsUpNothing) {
  SoundServer server;
  auto game = std::make_unique<Engine>(WithSound());
  AudioSource& music = Object::Create("music").Add<AudioSource>();
  music.clip = Clip::FromSamples("long", 1, 8000, std::vector<float>(8000 * 60, 0.1f));
  music.Play();
  const auto has = [&] { return game->audio->HasDevice(); };
  const auto playsOn = [&] {
    const float before = music.Position();
    return Await(*game->audio, [&] { return music.Position() > before + 0.5f; });
  };
  // Nobody reads the FIFO yet, so there is no device, but the position must still advance.
  EXPECT_TRUE(playsOn());
  EXPECT_FALSE(has());
  server.Answer();
  EXPECT_TRUE(Await(*game->audio, has));
  EXPECT_TRUE(playsOn());

  server.HangUp();
  EXPECT_TRUE(Await(*game->audio, [&] { return !has(); }));
  server.Answer();
  EXPECT_TRUE(Await(*game->audio, has));

  server.Stick();
  EXPECT_TRUE(playsOn());
  const auto began = std::chrono::steady_clock::now();
  game->audio->SetPaused(true);
  game->audio->SetPaused(false);
  game.reset();
  EXPECT_LT(std::chrono::steady_clock::now() - began, std::chrono::seconds(4));
  // What was left behind ends as soon as the server answers.
  server.Answer();
  for (int wait = 0; wait < 400 && SDL_WasInit(SDL_INIT_AUDIO); ++wait) SDL_Delay(10);
  EXPECT_FALSE(SDL_WasInit(SDL_INIT_AUDIO));
}

TEST(SoundCardTest, OnlyABusyMachineRunsDry) {
  const struct {
    const char* machine;
    std::vector<double> fetched;  // of each second, in parts
    bool dry;
  } cases[] = {{"healthy", {1.1, 1, 1.001, 0.999, 1, 1, 1, 1, 1, 1}, false},
               {"busy", {1, 1, 1, 0.97, 0.95, 0.98, 0.9, 0.97, 0.97, 1}, true},
               {"plugged in", {1, 1, 1, 1, 0.3, 1, 1, 1, 1, 1}, false},
               {"changed for seconds", {1, 1, 0.4, 0, 0.6, 1, 1, 1, 1, 1}, false},
               {"asleep", {1, 1, 0.4, 0, 0, 0, 0, 0, 0, 0}, false}};
  // The size of the loss does not decide: "busy" lacks 0.26 seconds spread over six of its seconds
  // and is dry, while "plugged in" lacks 0.7 within a single second and is not.
  for (const auto& [machine, fetched, dry] : cases) {
    SCOPED_TRACE(machine);
    Mixer::Time now{};
    CardWatch watch(now);
    double frames = 0;
    bool found = false;
    for (const double part : fetched) {
      now += std::chrono::seconds(1);
      // The count is a running total, never reset between seconds.
      frames += part * Mixer::kRate;
      found |= watch.RunsDry(now, static_cast<long long>(frames));
    }
    EXPECT_EQ(found, dry);
  }
}

}  // namespace
}  // namespace skip
