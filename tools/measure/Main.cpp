// Measures what players feel. Prints a line for each figure: NAME VALUE UNIT.
#include <GLES3/gl3.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <ctime>
#include <fstream>
#include <functional>
#include <iostream>
#include <map>

#include "Driver.h"
#include "analysis/BasicController.h"
#include "engine/audio/Audio.h"
#include "engine/files/Files.h"
#include "engine/render/Renderer.h"
#include "engine/ui/UiSystem.h"
#include "hub/GameFlow.h"
#include "hub/StartGame.h"

namespace {

using namespace skip;

constexpr const char* kStartOnly = "--start-only";
constexpr const char* kCostliest = "1008";  // of all places that one costs most to draw

void Print(const char* name, double value, const char* unit) {
  std::printf("%s %.4g %s\n", name, value, unit);
  std::fflush(stdout);
}

double Median(std::vector<double> values) {
  const auto middle = values.begin() + static_cast<std::ptrdiff_t>(values.size() / 2);
  std::nth_element(values.begin(), middle, values.end());
  return *middle;
}

double SecondsOf(clockid_t clock) {
  timespec time{};
  ::clock_gettime(clock, &time);
  return static_cast<double>(time.tv_sec) + static_cast<double>(time.tv_nsec) * 1e-9;
}

// The mean cost of an action that runs once in each of so many frames. Some of them
// have more to do than others, such as painting the evening.
double Cost(int frames, clockid_t clock, const std::function<void()>& before,
            const std::function<void()>& action) {
  double cost = 0;
  for (int i = 0; i < frames; ++i) {
    before();
    const double began = SecondsOf(clock);
    action();
    cost += SecondsOf(clock) - began;
  }
  return cost / frames;
}

int StartOnly() {
  TestHost host({});
  host.Start(StartGame);
  for (int frame = 0; frame < 60 * 60; ++frame) {
    host.Frame();
    if (host.engine().ui->Controls().empty()) continue;
    host.engine().renderer->DrawFrame();
    glFinish();
    host.Kill();
  }
  return 1;
}

void MeasureStart(const char* program) {
  std::vector<double> starts;
  for (int i = 0; i < 5; ++i) {
    const double before = SecondsOf(CLOCK_MONOTONIC);
    const pid_t game = ::fork();
    if (game == 0) {
      ::execl(program, program, kStartOnly, nullptr);
      ::_exit(1);
    }
    int status = 0;
    ::waitpid(game, &status, 0);
    if (status != 0) throw DriveError("start: no screen took a touch");
    starts.push_back(SecondsOf(CLOCK_MONOTONIC) - before);
  }
  Print("start", Median(starts), "s");
}

double ResidentMb() {
  std::ifstream status("/proc/self/status");
  for (std::string word; status >> word;)
    if (word == "VmRSS:") {
      double kilobytes = 0;
      status >> kilobytes;
      return kilobytes / 1024;
    }
  return 0;
}

// The longest frame after a tap that opens a screen, in processor time of the game's own
// thread: what is drawn beside it would have its own processor elsewhere.
double Stall(Engine& game, const std::string& control, double seconds) {
  const TouchPlace place = game.ui->FindTouchPlace(control);
  if (!place.found) throw DriveError(control + ": " + place.reason);
  double longest = 0;
  for (int i = 0; i < seconds * 60; ++i) {
    if (i < 2)
      game.input->Push({i ? InputEvent::Kind::Up : InputEvent::Kind::Down, 0, place.position, {}});
    const double began = SecondsOf(CLOCK_THREAD_CPUTIME_ID);
    game.Frame(1.0 / 60);
    glFinish();
    longest = std::max(longest, SecondsOf(CLOCK_THREAD_CPUTIME_ID) - began);
  }
  return 1e3 * longest;
}

void Follow(Driver& driver, const char* journey) {
  std::ifstream lines(journey);
  for (std::string line; std::getline(lines, line);) {
    if (line.empty() || line[0] == '#') continue;
    const nlohmann::json answer = driver.Do(line);
    if (answer.contains("error")) throw DriveError("song: " + answer["error"].get<std::string>());
  }
}

// In the middle of a song.
void MeasureSong(const std::string& song) {
  TestHost host({});
  for (const auto& [name, value] : std::map<std::string, std::string>{{"NeedTutorial", "0"},
                                                                      {"ShowPlayGameWndNum", "2"},
                                                                      {"hasUnlockAllSongs", "1"},
                                                                      {"LastPlaySongId", song}})
    Driver::SetSaved(host.engine(), name, value);
  host.Start(StartGame);
  Driver driver(host);
  Follow(driver, SONG_JOURNEY);

  Engine& game = host.engine();
  game.drawing = false;
  glFinish();                    // else the last picture, still being drawn, counts as logic
  game.audio->KeepHeard(false);  // nobody listens, so it would only pile up
  const auto steer = [&] { driver.MoveSteeringFinger(); };
  const auto frame = [&] { game.Frame(1.0 / 60); };
  const auto steerAndFrame = [&] { steer(), frame(); };
  const auto draw = [&] {
    game.renderer->DrawFrame();
    glFinish();
  };
  Print("frame-logic", 1e6 * Cost(600, CLOCK_PROCESS_CPUTIME_ID, steer, frame), "µs");
  for (int i = 0; i < 90; ++i) steerAndFrame(), draw();  // until drivers have settled
  Print("memory", ResidentMb(), "MB");
  // In turns, so that both pictures have the same stretch of the road to draw.
  double rich = 0, light = 0;
  for (int turn = 0; turn < 8; ++turn) {
    GameFlow::SetVisualEffects(turn % 2 == 0);
    steerAndFrame(), draw();  // makes what it needs
    (turn % 2 ? light : rich) += 1e3 / 4 * Cost(30, CLOCK_MONOTONIC, steerAndFrame, draw);
  }
  GameFlow::SetVisualEffects(true);
  Print("frame-draw", rich, "ms");
  Print("frame-draw-light", light, "ms");
  game.drawing = true;
  Print("stall-pause", Stall(game, "pauseBtn", 1), "ms");
  Print("stall-result", Stall(game, "back", 3), "ms");
  Print("stall-home", Stall(game, "home", 2), "ms");
  Print("stall-shop", Stall(game, "shop", 2), "ms");
  game.drawing = false;
  Print("shop-draw", 1e3 * Cost(120, CLOCK_MONOTONIC, frame, draw), "ms");
}

// How fast a player's own music becomes a road, once it is decoded.
void MeasureAnalysis() {
  const ClipRef song = Clip::Decode("", Package(Host::PackageFolder()).Path("music/Undertow"));
  std::vector<float> samples(static_cast<std::size_t>(song->SampleCount()) * song->Channels());
  song->Read(0, song->SampleCount(), samples.data());
  const ClipRef decoded = Clip::FromSamples("", song->Channels(), song->Rate(), samples);
  const double seconds = Cost(
      5, CLOCK_PROCESS_CPUTIME_ID, [] {},
      [&] {
        MusicAnalysis analysis(decoded);
        while (analysis.Step()) {
        }
        BasicController(analysis, Random(1)).CreatePoint();
      });
  Print("analysis", song->Length() / seconds, "s/s");
}

}  // namespace

int main(int count, char** words) {
  if (count > 1 && std::string(words[1]) == kStartOnly) return StartOnly();
  const std::string song = count > 1 ? words[1] : kCostliest;
  int failed = 0;
  for (const std::function<void()>& measure :
       {std::function<void()>([&] { MeasureStart(words[0]); }),
        std::function<void()>([&] { MeasureSong(song); }), std::function<void()>(MeasureAnalysis)})
    try {
      measure();
    } catch (const std::exception& error) {
      std::cerr << error.what() << std::endl;
      failed = 1;
    }
  return failed;
}
