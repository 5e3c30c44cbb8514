#include "Wanderer.h"

#include <malloc.h>

#include <algorithm>

#include "engine/core/Engine.h"
#include "engine/core/Input.h"

namespace skip {

using Json = nlohmann::json;

namespace {

constexpr std::size_t kLinesKept = 30;
// The longest wait of the game is that for a song to be prepared.
constexpr double kPatience = 20;
constexpr double kMinute = 60;
// MB between the second and the last quarter of a long run. The renderer of the
// test host keeps the programs that it compiles for each new mixture on the screen.
constexpr double kGrowth = 40;

const std::vector<const char*> kSizes{"540x960", "500x1160", "720x960", "960x540", "320x480"};
const std::vector<const char*> kKeys{"Escape", "Return", "Space", "Backspace", "A", "Left"};
const std::vector<const char*> kTexts{"a", "pap er", "(", "[a-", "ليل", "水", "%s%n", "\\"};

template <class T>
const T& OneOf(const std::vector<T>& list, Random& random) {
  return list[static_cast<std::size_t>(random.Below(static_cast<int>(list.size())))];
}

constexpr int kLarge = 1 << 20;

// Of small pieces; large ones are songs and pictures, which come and go.
double MegabytesInUse() { return static_cast<double>(::mallinfo2().uordblks) / 1e6; }

// What is left when little is open.
double Least(const std::vector<double>& values, std::size_t from, std::size_t to) {
  return *std::min_element(values.begin() + static_cast<std::ptrdiff_t>(from),
                           values.begin() + static_cast<std::ptrdiff_t>(to));
}

double Rounded(double value) { return std::round(value * 10) / 10; }

}  // namespace

Wanderer::Wanderer(Engine& game, std::uint64_t seed) : game(game), random(seed) {
  ::mallopt(M_MMAP_THRESHOLD, kLarge);  // these are counted apart
  lastLook = arrived = lastTouchable = game.clock.RealNow();
  nextWeighing = lastLook + kMinute;
}

std::string Wanderer::Next(const Json& state) {
  LookAround(state);
  std::string line;
  const int dice = random.Below(100);
  if (hidden)
    line = "foreground";
  else if (!lines.empty() && lines.back().starts_with("tap") && random.Chance(0.15f))
    line = lines.back();  // somebody who is in a hurry
  else if (dice < 45)
    line = TouchSomething(state["controls"]);
  else if (dice < 65)
    line = "wait " + std::to_string(random.Between(0.0f, 1.5f));
  else if (dice < 75)
    line = "drag " + Place() + " " + Place() + " " + std::to_string(random.Between(0.02f, 0.6f));
  else if (dice < 80)
    line = "tap " + Place();
  else if (dice < 85)
    line = "wait " + std::to_string(random.Below(40));
  else if (dice < 94)
    line =
        OneOf<const char*>({"steer on", "steer on", "steer on", "steer off", "steer miss"}, random);
  else if (dice < 96)
    line = std::string("key ") + OneOf(kKeys, random);
  else if (dice < 97)
    line = std::string("resize ") + OneOf(kSizes, random);
  else if (dice < 98)
    line = "background";
  else if (game.input->textFocus)
    line = std::string("type ") + OneOf(kTexts, random);
  else
    line = "wait 0.1";
  hidden = line == "background";
  lines.push_back(line);
  if (lines.size() > kLinesKept) lines.pop_front();
  return line;
}

std::string Wanderer::TouchSomething(const Json& controls) {
  if (controls.empty()) return "wait 0.2";
  const Json& control =
      controls[static_cast<std::size_t>(random.Below(static_cast<int>(controls.size())))];
  const auto within = [&](const char* from, const char* size) {
    return std::to_string(std::max(
        0.0f,
        control[from].get<float>() + control[size].get<float>() * random.Between(0.1f, 0.9f)));
  };
  return "tap " + within("x", "w") + " " + within("y", "h");
}

std::string Wanderer::Place() {
  return std::to_string(random.Below(game.Width())) + " " +
         std::to_string(random.Below(game.Height()));
}

void Wanderer::LookAround(const Json& state) {
  const double now = game.clock.RealNow();
  std::string here;
  for (const Json& window : state["windows"])
    here += (here.empty() ? "" : " ") + window.get<std::string>();
  Visit& visit = visits[screen];
  visit.all += now - lastLook;
  visit.longest = std::max(visit.longest, now - arrived);
  if (here != screen) arrived = now;
  screen = here;
  lastLook = now;

  // The picture behind a screen takes touches, too, and does nothing with them.
  const bool touchable =
      std::any_of(state["controls"].begin(), state["controls"].end(),
                  [](const Json& control) { return control["name"] != "Background"; });
  if (hidden || touchable) lastTouchable = now;
  if (now >= nextWeighing) {
    megabytes.push_back(MegabytesInUse());
    nextWeighing = now + kMinute;
  }
}

std::string Wanderer::Fault() {
  if (game.Quitting()) return "the game has ended";
  // A long wait of the wanderer's own is no fault of the screen.
  if (lastLook - lastTouchable > kPatience)
    return "nothing to touch for " + std::to_string(kPatience) + " s in \"" + screen + "\"";
  const std::size_t quarter = megabytes.size() / 4;
  if (quarter >= 3 &&
      Least(megabytes, 3 * quarter, 4 * quarter) - Least(megabytes, quarter, 2 * quarter) > kGrowth)
    return "memory grows: " + Report()["megabytes"].dump();
  return {};
}

std::string Wanderer::LastLines() const {
  std::string text;
  for (const std::string& line : lines) text += (text.empty() ? "" : " | ") + line;
  return text;
}

Json Wanderer::Report() const {
  Json report{{"megabytes", Json::array()}, {"screens", Json::object()}};
  for (const double value : megabytes) report["megabytes"].push_back(Rounded(value));
  for (const auto& [name, visit] : visits)
    report["screens"][name] = {Rounded(visit.all), Rounded(visit.longest)};
  return report;
}

}  // namespace skip
