#include "analysis/BasicController.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <numeric>
#include <ranges>
#include <span>

#include "gameplay/notes/HandReach.h"
#include "gameplay/notes/StoneKind.h"
#include "shell/FixedKeys.h"

namespace skip {

namespace {

constexpr float kCalmStart = 1, kCalmEnd = 2;  // seconds without stones

// --- which onsets count
constexpr float kFaint = 0.3f;        // of the strongest one within
constexpr float kFaintOnBeat = 0.2f;  // there one waits for it
constexpr int kBeatShows = 2;         // frames until its onset, at most
constexpr float kHearing = 1;         // second before and after
constexpr float kClosest = 0.125f;    // seconds between two stones

// --- where nothing new is heard
constexpr float kLongCalm = 4, kCalmStep = 0.9f;  // seconds
constexpr float kSilence = 0.1f;                  // of the usual loudness

// --- kinds of stones; seconds
constexpr float kCloseNotes = 0.25f;
constexpr float kSpecialGap = 2;
constexpr float kLongWithoutWide = 20;
constexpr float kRoomToSlide = 0.4f;
constexpr int kFirstToSlide = 10;

constexpr std::size_t kFewest = 21;  // stones of a road with stars
constexpr float kStarParts[] = {0.3f, 0.6f};
constexpr float kStarReach = 0.05f;  // how far from there a star may lie

// --- of a calm road
constexpr float kBreath = 0.8f;  // seconds
constexpr std::array kNearMiddle = {180, 195, 210, 225, 240, 255, 270,
                                    285, 300, 315, 330, 345, 360};

constexpr int kLanes = 5, kMiddle = 256, kLaneWidth = 128;
constexpr float kHand = 3.8f * 512 / 10.4f;  // lines a second
constexpr float kSetsOut = 0.17f;            // seconds; later, and the closest stones stand still

// --- so that no road plays itself
constexpr int kStillReach = 160;              // lines, to both sides of a finger that lies still
constexpr float kRest = 4.5f, kCalmRest = 7;  // seconds until the road leaves it

bool MayCarryStar(int kind) { return kind == StoneKind::Plain || kind == StoneKind::Wide; }
bool IsSpecial(int kind) { return kind != StoneKind::Plain && kind != StoneKind::Half; }

}  // namespace

std::vector<ChartNote> BasicController::CreatePoint() {
  stones.clear();
  lastWide = 0;
  PickOnsets();
  KeepTheBeat();
  if (calm) LeaveRoom();
  if (stones.size() < kFewest) return {};
  AssignNoteTypes();
  LetSomeSlide();
  MarkStars();
  LayLines();
  std::vector<ChartNote> notes;
  for (const Stone& stone : stones) {
    ChartNote& note = notes.emplace_back();
    note.Line = ChartNote::ClearOfTaps(stone.line);
    note.StartTime = std::trunc(stone.time * 1000);
    if (stone.star) note.Item = SharedTexts::StarItem;
    note.Volume = 1;
    note.IsHit = stone.kind;
  }
  return notes;
}

void BasicController::PickOnsets() {
  const auto& onsets = song.All().onsets;
  const int hearing = static_cast<int>(kHearing / MusicAnalysis::frameLength);
  for (const Onset& onset : onsets) {
    const auto first = std::ranges::lower_bound(onsets, onset.index - hearing, {}, &Onset::index);
    const auto last = std::ranges::upper_bound(onsets, onset.index + hearing, {}, &Onset::index);
    const float loudest = std::max_element(first, last, [](const Onset& one, const Onset& other) {
                            return one.strength < other.strength;
                          })->strength;
    const float time = onset.heardAt;
    const int sinceBeat = onset.index - song.Beats().PrevBeat(onset.index + 1).index;
    const bool onBeat = sinceBeat >= 0 && sinceBeat <= kBeatShows;
    if (onset.strength >= (onBeat ? kFaintOnBeat : kFaint) * loudest && time > kCalmStart &&
        time < song.Song().Length() - kCalmEnd)
      Add({onset, time});
  }
}

// Of two that are too close the stronger one stays.
void BasicController::Add(const Stone& stone) {
  while (!stones.empty() && stone.time - stones.back().time < kClosest) {
    if (stones.back().onset.strength >= stone.onset.strength) return;
    stones.pop_back();
  }
  stones.push_back(stone);
}

// Nobody waits long for the next stone: as long as there is sound, some lie on the beat.
void BasicController::KeepTheBeat() {
  const auto& loudness = song.All().magnitude;
  const float silence = kSilence * std::accumulate(loudness.begin(), loudness.end(), 0.0f) /
                        static_cast<float>(loudness.size());
  std::vector<Stone> all;
  auto beat = song.Beats().Beats().begin();
  float last = kCalmStart;
  const auto fillUpTo = [&](float end) {
    const bool calm = end - last > kLongCalm;
    for (; beat != song.Beats().Beats().end(); ++beat) {
      const float time = MusicAnalysis::TimeSeconds(beat->index);
      if (time > end - kCalmStep) break;
      if (!calm || time < last + kCalmStep || loudness[beat->index] < silence) continue;
      all.push_back({{beat->index}, time});
      last = time;
    }
  };
  for (const Stone& stone : stones) {
    fillUpTo(stone.time);
    all.push_back(stone);
    last = stone.time;
  }
  fillUpTo(song.Song().Length() - kCalmEnd);
  stones = std::move(all);
}

void BasicController::LeaveRoom() {
  const std::vector<Stone> all = stones;
  for (std::size_t i = 0; i + 1 < stones.size();) i = MarkCloseNotes(i);
  std::erase_if(stones, [](const Stone& stone) { return stone.kind == StoneKind::Trap; });
  if (stones.size() < kFewest) stones = all;  // it was calm already
}

// No stone lies at those that follow the first too soon. Gives the next one that has one, or
// the last of all.
std::size_t BasicController::MarkCloseNotes(std::size_t first) {
  std::size_t next = first + 1;
  for (; next < stones.size() && stones[next].time - stones[first].time <= kBreath; ++next)
    stones[next].kind = StoneKind::Trap;
  return std::min(next, stones.size() - 1);
}

void BasicController::AssignNoteTypes() {
  const float mean =
      std::accumulate(stones.begin(), stones.end(), 0.0f,
                      [](float sum, const Stone& stone) { return sum + stone.onset.strength; }) /
      static_cast<float>(stones.size());
  float lastSpecial = -kSpecialGap;
  for (std::size_t i = 1; i < stones.size(); ++i) {
    Stone& stone = stones[i];
    if (stone.onset.rank == 5 && stone.onset.strength > mean &&
        stone.time - lastSpecial >= kSpecialGap) {
      stone.kind = SpecialKind(stone);
      lastSpecial = stone.time;
    } else if (stone.time - stones[i - 1].time <= kCloseNotes) {
      stone.kind = StoneKind::Half;
    }
  }
}

// Wide stones change the colours of the evening, so a new section begins with one.
int BasicController::SpecialKind(const Stone& stone) {
  const SectionChange change = song.Changes().PrevChange(stone.onset.index + 1);
  const float changed = MusicAnalysis::TimeSeconds(change.index);
  const bool newSection = change.value != 0 && changed > lastWide && changed <= stone.time;
  const bool longAgo = stone.time - lastWide > kLongWithoutWide && random.Chance(0.4f);
  if (!newSection && !longAgo) return StoneKind::Accent;
  lastWide = stone.time;
  return StoneKind::Wide;
}

void BasicController::LetSomeSlide() {
  const auto hasRoom = [this](std::size_t i) {
    const float time = stones[i].time;
    const auto first = std::ranges::lower_bound(stones, time - kSpecialGap, {}, &Stone::time);
    const auto last = std::ranges::upper_bound(stones, time + kSpecialGap, {}, &Stone::time);
    return stones[i].kind == StoneKind::Plain && time - stones[i - 1].time >= kRoomToSlide &&
           stones[i + 1].time - time >= kRoomToSlide &&
           std::none_of(first, last, [](const Stone& near) { return IsSpecial(near.kind); });
  };
  for (int count = random.Between(1, 4); count > 0; --count) {
    std::vector<std::size_t> free;
    for (std::size_t i = kFirstToSlide; i + 1 < stones.size(); ++i)
      if (hasRoom(i)) free.push_back(i);
    if (free.empty()) return;
    stones[free[random.Below(static_cast<int>(free.size()))]].kind = StoneKind::Moving;
  }
}

void BasicController::MarkStars() {
  for (const float part : kStarParts) MarkStar(part);
  stones.back().star = true;
  stones.back().kind = StoneKind::Plain;
}

void BasicController::MarkStar(float part) {
  const float whole = stones.back().time;
  const auto nearest = [&](auto allowed) {
    Stone* best = nullptr;
    const auto away = [&](const Stone& stone) { return std::abs(stone.time - part * whole); };
    for (Stone& stone : std::span(stones).first(stones.size() - 1))
      if (!stone.star && allowed(stone) && (!best || away(stone) < away(*best))) best = &stone;
    return best;
  };
  Stone* star = nearest([](const Stone& stone) { return MayCarryStar(stone.kind); });
  if (!star || std::abs(star->time - part * whole) > kStarReach * whole) {
    star = nearest([](const Stone&) { return true; });
    star->kind = StoneKind::Plain;
  }
  star->star = true;
}

// From stone to stone as far as a hand comes in the time between them.
void BasicController::LayLines() {
  // The first one lies where the pebble waits: nobody may be steering yet.
  float time = stones.front().time - 0.25f;
  int line = kMiddle, aim = kMiddle / kLaneWidth;
  for (Stone& stone : stones) {
    // Close stones come to a lane in several steps: with a new one for each of them the road
    // would only tremble.
    if (line == aim * kLaneWidth) aim = random.Below(kLanes);
    const std::optional<int> aside = OutOfRest(stone);
    if (aside) aim = *aside;
    if (stone.kind == StoneKind::Moving) aim = std::clamp(aim, 1, kLanes - 2);
    if (stone.kind == StoneKind::Wide) aim = kMiddle / kLaneWidth;
    const float part = aside ? 1 : stone.time / stones.back().time;
    const auto reach = static_cast<int>(HandReach(kHand, stone.time - time, part, kSetsOut));
    const bool nearMiddle = calm && !aside && stone.kind != StoneKind::Wide;
    const int wish = nearMiddle ? PickTableValue(line - reach, line + reach) : aim * kLaneWidth;
    stone.line = line = std::clamp(wish, line - reach, line + reach);
    time = stone.time;
  }
}

// A finger that could lie still for long, up to this stone, is called to the outer lane that it
// does not reach from there. None: it had to move.
std::optional<int> BasicController::OutOfRest(const Stone& next) const {
  int low = 0, high = 2 * kMiddle;  // where it could lie
  const auto before = std::span<const Stone>(stones.data(), &next);
  for (const Stone& stone : before | std::views::reverse) {
    if (stone.kind == StoneKind::Wide) continue;
    low = std::max(low, stone.line - kStillReach);
    high = std::min(high, stone.line + kStillReach);
    if (low > high) break;
    if (next.time - stone.time > (calm ? kCalmRest : kRest))
      return high + kStillReach < 2 * kMiddle ? kLanes - 1 : 0;
  }
  return {};
}

// By lot, between these two; the first of all where none lies there.
int BasicController::PickTableValue(int min, int max) {
  const auto first = std::ranges::lower_bound(kNearMiddle, min);
  const auto last = std::ranges::upper_bound(kNearMiddle, max);
  if (first >= last) return kNearMiddle.front();
  return *(first + random.Below(static_cast<int>(last - first)));
}

}  // namespace skip
