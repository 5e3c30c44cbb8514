#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <mutex>
#include <string>
#include <vector>

#include "engine/core/Clock.h"
#include "engine/core/Random.h"

namespace skip {

class Audio;
class Device;
class Files;
class Http;
class Input;
class Messages;
class Package;
class Pool;
class Preferences;
class Renderer;
class Schedule;
class SpareFolder;
class Templates;
class Tweens;
class UiSystem;
class World;

// What a host decides before the game starts.
struct EngineSetup {
  std::string packageFolder;  // the built content
  std::string dataFolder;     // the player's own: saved state, downloads; empty: nothing is kept
  std::shared_ptr<Device> device = {};  // the machine's answers; none: it tells nothing
  std::uint64_t seed = 1;
  WallTime wallTime{};            // used by hosts in virtual time
  int width = 540, height = 960;  // of the window, pixels
  bool graphics = false;          // a GL context is current
  bool sound = false;             // false: silence, but positions run
  bool virtualTime = false;       // sound is mixed by frames, not by the clock on the wall
};

// The game's surroundings in one place: time, chance, files, sound, picture,
// and all that lives and happens. A host makes one and calls Frame; everybody
// else reaches it with `engine()`.
class Engine {
 public:
  explicit Engine(const EngineSetup& setup);
  ~Engine();

  // One frame, start to end, after so many real seconds. Events were pushed into `input` before.
  void Frame(double elapsed, WallTime utc);
  void Frame(double elapsed);  // virtual time: the wall clock moves on by as much
  void Resize(int width, int height);
  void SetPaused(bool paused);
  void SetFocused(bool focused);
  void SetCovered(bool covered);  // by somebody else's picture in the same window
  bool Focused() const { return focused && !covered; }  // else the player looks at something else
  void Quit();  // asks the host to end the game after this frame
  bool Quitting() const { return quitting; }

  bool drawing = true;  // off: the frame is complete but for its picture
  bool inPlay = false;  // a song runs: every picture counts
  int frameRate = 60;   // pictures a second at most; the game may be content with 30

  // Work for the main thread, from any thread: it runs at the start of the next frame.
  void Post(std::function<void()> work);

  // The game's own services: one of each type, made at the first call. They end
  // with the engine, after the world, so nothing of one run reaches the next.
  template <class T>
  T& Own() {
    static const std::size_t place = ownKinds++;
    if (place >= own.size()) own.resize(place + 1);
    if (!own[place]) {
      const auto made = std::make_shared<T>();  // may ask for others meanwhile
      own[place] = made;
    }
    return *static_cast<T*>(own[place].get());
  }

  int Width() const { return setup.width; }
  int Height() const { return setup.height; }
  const EngineSetup& Setup() const { return setup; }

  Clock clock;
  Random random;
  // Held by pointers so that this header stays light; all of them exist as long as the engine.
  std::unique_ptr<Files> files;
  std::unique_ptr<Package> package;
  std::unique_ptr<Preferences> preferences;
  std::shared_ptr<Device> device;
  std::unique_ptr<Http> http;
  std::unique_ptr<Input> input;
  std::unique_ptr<Messages> messages;
  std::unique_ptr<Schedule> schedule;
  std::unique_ptr<Tweens> tweens;
  std::unique_ptr<Audio> audio;
  std::unique_ptr<Renderer> renderer;
  std::unique_ptr<UiSystem> ui;
  std::unique_ptr<Templates> templates;

 private:
  static inline std::size_t ownKinds = 0;
  std::vector<std::shared_ptr<void>> own;

 public:
  // Last of all, so that they end first, while all that they use is still there.
  std::unique_ptr<World> world;
  std::unique_ptr<Pool> pool;

 private:
  void Advance(double elapsed, WallTime utc);
  void FixedSteps();
  EngineSetup setup;
  std::chrono::seconds localOffset{0};
  std::unique_ptr<SpareFolder> spareFolder;  // of a second game on the same folder
  std::mutex postedMutex;
  std::vector<std::function<void()>> posted, working;
  double fixedDue = 0;
  bool paused = false, focused = true, covered = false, quitting = false;
};

// The engine that runs. There is one at a time.
Engine& engine();
bool EngineExists();

}  // namespace skip
