/*
 * Looks for things that should not happen in the game, by comparing snapshots of its state, its
 * picture, its sound and its log. Between two calls of Fault a listener keeps the first error of
 * the log; Fault reports that one first, then asks its rules in turn until one complains. The
 * rules share the topmost window, the previous snapshot and a table of when each suspicion began,
 * so that what is odd only during a change is let pass. Fault has to be called steadily, as the
 * rules see nothing in between.
 */
#include "Witness.h"

#include <algorithm>
#include <set>

#include "engine/audio/AudioSource.h"
#include "engine/core/Engine.h"
#include "engine/core/Log.h"
#include "engine/core/World.h"
#include "engine/host/TestHost.h"
#include "engine/render/Renderer.h"

namespace skip {

using Json = nlohmann::json;

namespace {

constexpr const char *kHome = "MainUIWnd", *kSong = "InGameWnd", *kResult = "SettlementWndNew";

const std::set<std::string> kPages{kHome, "ShopWnd", "SettingsWnd"};
// A song stands still under these.
const std::set<std::string> kPauses{"PauseWnd", "ReviveWnd", "AdReviveWnd", "PrepareWnd", kResult};

bool Shows(const Json& state, const std::set<std::string>& windows) {
  return std::ranges::any_of(state["windows"],
                             [&](const Json& window) { return windows.contains(window); });
}

// The first control of that name, or null. It points into the state and is good only as long as
// that is.
const Json* Control(const Json& state, const std::string& name) {
  const auto found =
      std::ranges::find_if(state["controls"], [&](const Json& at) { return at["name"] == name; });
  return found == state["controls"].end() ? nullptr : &*found;
}

// The number that it shows, perhaps among words.
std::string NumberOn(const Json& control) {
  // All digits are joined: "1.23M" gives "123", and a text without digits gives an empty one.
  std::string digits = control["text"];
  std::erase_if(digits, [](char letter) { return letter < '0' || letter > '9'; });
  return digits;
}

// Compares the whole number, so a price of 50 is not found on a control that shows 150.
bool HasPrice(const Json& state, int price) {
  return std::ranges::any_of(state["controls"], [&](const Json& control) {
    return NumberOn(control) == std::to_string(price);
  });
}

}  // namespace

// The listener holds "this", so the destructor has to take it out of the log, and a copy would not
// be registered. Later errors are dropped until Fault has taken the first, which is often the
// cause of the others.
Witness::Witness(TestHost& host) : host(host) {
  listener = Log::Listen([this](LogKind kind, std::string_view text) {
    if (kind == LogKind::Error && error.empty()) error = "error in the log: " + std::string(text);
  });
}

Witness::~Witness() { Log::Forget(listener); }

std::string Witness::Fault(const Json& state) {
  window = state["windows"].empty() ? "" : state["windows"].back();
  // Emptied as it is read, so that one error is reported once and the next can be caught.
  std::string fault = std::exchange(error, {});
  for (const auto rule : {&Witness::Stage, &Witness::Time, &Witness::Picture, &Witness::Sound,
                          &Witness::Counters, &Witness::Belongings})
    if (fault.empty()) fault = (this->*rule)(state);
  // Kept after the rules, since Time and Belongings still need the older state. It is kept even
  // when there is a fault, so that a loss is reported once and not on each later call.
  before = state;
  return fault;
}

// True once "now" has held without a break for that many seconds of real time. With 1 second, and
// "now" true at 10.0, 10.6 and 11.0, the answers are no, no, yes. try_emplace leaves the first
// time as it was, and one call with false forgets it. Each suspicion needs its own name, or two
// would reset each other.
bool Witness::Lasts(const std::string& what, bool now, double seconds) {
  const double time = host.engine().clock.RealNow();
  if (!now) since.erase(what);
  return now && time - since.try_emplace(what, time).first->second >= seconds;
}

std::string Witness::Stage(const Json& state) {
  const bool song = Shows(state, kPauses) || Shows(state, {kSong, "GuideWnd", "TutorialWnd"});
  if (Lasts("page", song && Shows(state, kPages), 1))
    return "a page and a song's window are there together: " + state["windows"].dump();
  if (Lasts("tabs", song && Control(state, "songs") && Control(state, "settings"), 1))
    return "home's tabs lie over " + state["windows"].dump();
  return {};
}

std::string Witness::Time(const Json& state) {
  // Both snapshots have to show a pause, because the song may rightly have moved on until the
  // window opened between them. From 12.0 to 12.3 under a pause is a fault; staying at 12.0 or
  // going back is not.
  const bool pause = before.is_object() && Shows(state, kPauses) && Shows(before, kPauses);
  if (!pause || !state["song"].is_object() || !before["song"].is_object()) return {};
  // A run that ended before its music began leaves a time below 0; the next one waits at 0.
  if (state["song"]["time"] <= std::max(before["song"]["time"].get<double>(), 0.0)) return {};
  return "the song runs on under " + state["windows"].dump();
}

std::string Witness::Picture(const Json&) {
  constexpr double kFadesIn = 0.5;
  const bool stands = Lasts(kHome, window == kHome, kFadesIn);
  // The picture is judged once for each stay at home, half a second after arrival, since drawing
  // and reading it whole is costly. Leaving home makes "stands" false and so readies the next
  // check.
  const bool seen = std::exchange(homeSeen, stands);
  return stands && !seen && PlaceIsEmpty() ? "home stands on a black or even picture" : "";
}

// Beside its cards one sees the lake, from the sky to the near water.
bool Witness::PlaceIsEmpty() {
  // Reads the green of the third pixel in each row, a column near the edge. Pixels have four
  // bytes: in a picture 540 wide, that of row 1 is at (540 + 2) * 4 + 1 = 2169. If the brightest
  // and the darkest differ by less than 30, the picture counts as empty.
  constexpr int kEdge = 2, kGreen = 1, kDifference = 30;
  int width = 0, height = 0;
  host.DrawWhole();
  const std::vector<std::uint8_t> pixels = host.engine().renderer->ReadPixels(width, height);
  std::vector<int> greens;
  for (int y = 0; y < height; ++y)
    greens.push_back(pixels[(static_cast<std::size_t>(y) * width + kEdge) * 4 + kGreen]);
  const auto [darkest, brightest] = std::ranges::minmax(greens);
  return brightest - darkest < kDifference;
}

std::string Witness::Sound(const Json& state) {
  const bool heard = host.TakeHeard();
  if (!state.contains("music")) return {};
  // A result has no music. Its sounds, like all others, are heard only where a scene has an ear.
  const bool silent = window == kResult ? !host.engine().world->FindComponent<AudioListener>()
                                        : !heard && (window == kHome || window == kSong);
  // Quiet parts of a song are no fault: anything heard within the 4 seconds starts the count anew.
  if (Lasts("silence", silent, 4)) return "nothing can be heard in " + window;
  if (Lasts("music", state["music"].size() > 1, 1.5))
    return "music sounds over other music: " + state["music"].dump();
  return {};
}

// Those above home run to a new number.
std::string Witness::Counters(const Json& state) {
  for (const auto& [counter, value] :
       {std::pair("gem", "gems"), {"star", "stars"}, {"level", "level"}}) {
    // Away from home, or without that control, "number" becomes what is owned. The two then agree,
    // which also ends a count that had begun.
    const Json* shown = window == kHome ? Control(state, counter) : nullptr;
    const std::string owned = state["account"].is_null() ? "" : state["account"][value].dump();
    const std::string number = shown ? NumberOn(*shown) : owned;
    // From a million on it is written short, as 1.23M.
    const bool right = owned.size() > 6 ? owned.starts_with(number) : owned == number;
    // Two seconds leave time for a number that is still running up to what is owned.
    if (Lasts(counter, !right, 2))
      return "above home stands " + number + " for " + owned + " " + value;
  }
  return {};
}

std::string Witness::Belongings(const Json& state) {
  if (!before.is_object() || before["account"].is_null()) return {};
  const Json &had = before["account"], &has = state["account"];
  for (const char* kept : {"stars", "level"})
    if (has[kept] < had[kept]) return std::string(kept) + " were lost: " + had.dump() + has.dump();
  // From 500 to 450 gems, 50 were paid, and some control has to show 50. Both snapshots are
  // searched, as the one with the price may have gone or come with the purchase. Gems gained make
  // this negative and are not looked into.
  const int paid = had["gems"].get<int>() - has["gems"].get<int>();
  if (paid > 0 && !HasPrice(before, paid) && !HasPrice(state, paid))
    return std::to_string(paid) + " gems went where nothing has that price";
  return {};
}

}  // namespace skip
