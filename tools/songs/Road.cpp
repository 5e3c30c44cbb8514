#include "Road.h"

#include <algorithm>
#include <cmath>

#include "SourceText.h"
#include "gameplay/notes/ChartNote.h"
#include "gameplay/notes/HandReach.h"

namespace skip::songs {

namespace {

using namespace RoadSize;

constexpr double quick = 0.25;          // s; closer stones are half stones in one lane
constexpr double perfect = 0.95;        // from the middle of a stone
constexpr int sharedLane = 3;           // that many of them at most
constexpr double shortestHold = 0.605;  // s; rounded down it still lasts more than 0.6
constexpr double shortestRide = 1;      // s; a shorter one is over before anybody sees it
constexpr int spiralHops = kScrewStones - 1;
constexpr double calm = 1.05;  // s at the start in which nobody is ready yet

bool Near(double a, double b) { return std::abs(a - b) < 1e-3; }

}  // namespace

Road::Road(const Song& song, Arrangement& arrangement, bool hard)
    : song(song), arrangement(arrangement), hard(hard), feel(hard ? song.hardRoad : song.road) {}

void Road::Fail(int line, const std::string& reason) const {
  throw SourceError(song.source, line, reason);
}

Chart Road::Lay() {
  for (size_t i = 0; i < song.sections.size(); ++i) {
    const Section& section = song.sections[i];
    const auto& part = hard && section.hardRoad ? section.hardRoad : section.road;
    if (part) Collect(i, *part);
  }
  if (stones.empty()) Fail(song.sections.front().line, "no section has a road");
  stones.back().star = true;
  PlaceSideways();
  MarkQuick();
  Chart chart;
  for (const Stone& stone : stones) {
    stone.note->stone = true;
    if (stone.endNote) stone.endNote->stone = true;
    if (stone.kind == StoneKind::LongHead) {
      AddLongRows(stone, chart);
    } else {
      chart.push_back(Row(stone));
    }
  }
  return chart;
}

// Who plays the hard road knows it.
double Road::SetOut() const { return hard ? 0.12 : kHandSetsOut; }

double Road::Gap(const RoadPart& part) const { return (part.gap > 0 ? part.gap : feel.gap) - 1e-6; }

void Road::Collect(size_t section, const RoadPart& part) {
  std::vector<Stone> found;
  double gap = Gap(part);
  for (const std::string& name : part.tracks) {
    int track = song.TrackIndex(name);
    // Where notes are too close for the hand, the stronger beat keeps its stone.
    for (int weight = 3; weight >= 0; --weight) {
      for (Note& note : arrangement.notes) {
        if (note.section != static_cast<int>(section) || note.track != track) continue;
        if (song.Weight(note.place) != weight || note.start < calm) continue;
        if (part.grid > 0 && !Near(std::remainder(note.place, part.grid), 0)) continue;
        bool free = std::none_of(found.begin(), found.end(), [&](const Stone& stone) {
          return note.start > stone.start - gap && note.start < stone.Leave() + gap;
        });
        if (Near(note.place, 0)) MakeRoom(note.start - gap);
        bool behind = stones.empty() || stones.back().Leave() + gap <= note.start;
        if (free && behind) found.push_back({&note, note.start, name == part.tracks.front()});
      }
    }
    std::sort(found.begin(), found.end(),
              [](const Stone& a, const Stone& b) { return a.start < b.start; });
    // What the tune holds is held, before other tracks fill the gaps.
    if (part.hold > 0 && name == part.tracks.front()) Hold(section, part, found);
  }
  if (found.empty()) Fail(part.line, "this road has no stone");
  for (const Mark& mark : part.marks) Apply(mark, found);
  stones.insert(stones.end(), found.begin(), found.end());
}

// The first beat of a section keeps its stone; what leads into it gives way.
void Road::MakeRoom(double time) {
  auto yields = [&](const Stone& last) {
    return last.kind == StoneKind::Plain && !last.star && !last.burst && last.start > time &&
           song.Weight(last.note->place) < 3;
  };
  while (!stones.empty() && yields(stones.back())) stones.pop_back();
}

// A held note becomes a long stone. It ends on the last thing that is heard
// under the note, so that the ball leaves it on a sound as well.
void Road::Hold(size_t section, const RoadPart& part, std::vector<Stone>& found) {
  int closing = song.TrackIndex(part.holdEnd);
  double gap = Gap(part);
  for (size_t i = 0; i < found.size(); ++i) {
    if (found[i].note->written < part.hold - 1e-6) continue;
    double next = i + 1 < found.size() ? found[i + 1].start : arrangement.starts[section + 1];
    double over = arrangement.Seconds(section, found[i].note->place + found[i].note->written);
    double from = found[i].start + shortestHold, to = std::min(next - gap, over + 1e-3);
    for (Note& note : arrangement.notes) {
      if (note.track != closing || note.start < from || note.start > to) continue;
      found[i].end = note.start;
      found[i].endNote = &note;
    }
    if (found[i].end > 0) found[i].kind = StoneKind::LongHead;
  }
}

void Road::Apply(const Mark& mark, std::vector<Stone>& found) {
  double span = mark.wholeBar ? song.BarLength() - 1e-3 : 1e-3;
  auto stone = std::find_if(found.begin(), found.end(), [&](const Stone& stone) {
    double place = stone.note->place;
    return place > mark.at - 1e-3 && place < mark.at + span;
  });
  if (stone == found.end()) Fail(mark.line, "no stone lies at the place of \"" + mark.word + "\"");
  if (stone->kind == StoneKind::LongHead && mark.word != "burst") {  // no other kind is long
    stone->end = 0;
    stone->endNote = nullptr;
    stone->kind = StoneKind::Plain;
  }
  if (mark.word == "star") {
    stone->star = true;
    return;
  }
  if (mark.word == "burst") {
    stone->burst = true;
    return;
  }
  if (stone->kind != StoneKind::Plain) Fail(mark.line, "two kinds of stone at one place");
  const StoneTraits& traits = *StoneKind::CalledBy(mark.word);
  stone->kind = traits.kind;
  if (traits.hop == StoneHop::Past) {  // the hand needs time to choose a side, and to get there
    double at = stone->start, room = 2 * SetOut() + RoadSize::BesideHazard(0) / feel.hand;
    std::erase_if(found, [&](const Stone& near) {
      return near.start != at && std::abs(near.start - at) < room;
    });
  }
  if (traits.hop == StoneHop::Around) Wind(mark, found, stone - found.begin());
  if (traits.hop == StoneHop::Carried) {
    double from = stone->start;
    std::erase_if(found, [&](const Stone& near) {
      return near.start > from && near.start < from + shortestRide;
    });
    if (stone + 1 == found.end()) Fail(mark.line, "a ride needs a stone after it, for its wall");
    (stone + 1)->kind = StoneKind::Wall;
  }
}

// Nine even notes of one track wind around the road's axis: the game lays them
// from one row.
void Road::Wind(const Mark& mark, std::vector<Stone>& found, size_t first) {
  std::vector<Note*> notes = {found[first].note};
  for (Note& note : arrangement.notes) {
    if (notes.size() > spiralHops) break;
    if (note.track == notes[0]->track && note.start > notes.back()->start + 1e-3)
      notes.push_back(&note);
  }
  if (notes.size() <= spiralHops) Fail(mark.line, "a spiral needs nine notes");
  double start = notes.front()->start, length = notes.back()->start - start;
  for (size_t i = 0; i < notes.size(); ++i)
    if (!Near(notes[i]->start, start + length * i / spiralHops))
      Fail(mark.line, "a spiral needs nine even notes");
  if (length < 1 || length >= 1.9) Fail(mark.line, "a spiral lasts 1 to 1.9 seconds");
  found[first].end = start + length;
  for (Note* note : notes) note->stone = true;
  auto behind = [&](const Stone& stone) { return stone.start < start + length + quick; };
  auto next = std::find_if_not(found.begin() + first + 1, found.end(), behind);
  found.erase(found.begin() + first + 1, next);
}

// Where each stone wants to lie, -1 to 1: high notes right, low notes left. Only
// the first track leads; stones of the others lie on the way between its notes.
std::vector<double> Road::Heights() const {
  std::vector<double> heights(stones.size(), 0);
  size_t before = stones.size();
  for (size_t i = 0; i < stones.size(); ++i) {
    if (!stones[i].leads) continue;
    heights[i] = std::clamp(stones[i].note->height, -1.0, 1.0);
    for (size_t j = before; j + 1 < i; ++j) {
      double way =
          (stones[j + 1].start - stones[before].start) / (stones[i].start - stones[before].start);
      heights[j + 1] = heights[before] + way * (heights[i] - heights[before]);
    }
    before = i;
  }
  return heights;
}

double Road::Reach(const Stone& before, const Stone& stone) const {
  const double part = stone.start / stones.back().start;
  return HandReach(feel.hand, stone.start - before.Leave(), part, SetOut());
}

double Road::Room(size_t index) const {
  for (size_t i = index; i < stones.size(); ++i)
    if (StoneKind::TraitsOf(stones[i].kind).hop == StoneHop::Around)
      return RoomBeforeSpiral(stones[i].start - stones[index].Leave());
  return kReach;
}

void Road::PlaceSideways() {
  double reach = kReach * feel.width / 100;
  std::vector<double> heights = Heights();
  // Tunes dwell in their middle; the root spreads it over the road.
  auto place = [&](size_t i) {
    double wish = std::copysign(std::sqrt(std::abs(heights[i])), heights[i]) * reach;
    return std::clamp(wish, -Room(i), Room(i));
  };
  int run = 0;
  for (size_t i = 0; i < stones.size(); ++i) {
    Stone& stone = stones[i];
    double wish = place(i);
    bool middle = StoneKind::TraitsOf(stone.kind).IsAcross();
    if (middle) wish = 0;
    if (i == 0) {  // where the pebble waits: nobody may be steering yet
      stone.x = std::clamp(wish, -perfect, perfect);
      continue;
    }
    const Stone& before = stones[i - 1];
    if (stone.kind == StoneKind::Hazard) {  // right in the way, with one side that is the inner one
      constexpr double offMiddle = 0.25;
      stone.x = std::copysign(std::max(std::abs(before.x), offMiddle), before.x);
      continue;
    }
    double hand = before.kind == StoneKind::Hazard ? RoadSize::BesideHazard(before.x) : before.x;
    double time = stone.start - before.Leave();
    run = time <= quick + 1e-6 ? run + 1 : 0;
    double step = run % sharedLane != 0 ? 0 : Reach(before, stone);
    // Quick stones move together: their lane is that of the note farthest from the last one.
    if (step > 0 && !middle)
      for (size_t j = i + 1; j < stones.size() && j < i + sharedLane; ++j) {
        if (stones[j].start - stones[j - 1].Leave() > quick + 1e-6) break;
        if (std::abs(place(j) - hand) > std::abs(wish - hand)) wish = place(j);
        wish = std::clamp(wish, -Room(j), Room(j));
      }
    stone.x = std::clamp(wish, hand - step, hand + step);
  }
}

// Where stones follow closely, half stones keep them apart. A star needs a whole one.
void Road::MarkQuick() {
  constexpr double overlap = 0.18;  // s at which a whole stone touches a half one
  for (size_t i = 0; i < stones.size(); ++i) {
    if (stones[i].kind != StoneKind::Plain || stones[i].star) continue;
    bool after = i > 0 && stones[i].start - stones[i - 1].Leave() <= quick + 1e-6;
    bool before = i + 1 < stones.size() && stones[i + 1].start - stones[i].start < overlap;
    if (after || before) stones[i].kind = StoneKind::Half;
  }
}

ChartRow Road::Row(const Stone& stone) const {
  // The hard chart is played mirrored within 0 to 500.
  double half = hard ? 250 : 256;
  ChartRow row;
  row.Line = ChartNote::ClearOfTaps(static_cast<int>(std::lround(half + stone.x / kReach * half)));
  row.StartTime = stone.start * 1000;
  row.EndTime = stone.end * 1000;
  row.star = stone.star;
  row.IsHit = stone.kind;
  row.Event = stone.burst;
  // The lake beats with accents, with gems and with the first beat of loud bars.
  bool loudBar = song.Weight(stone.note->place) == 3 && stone.note->loudness > 0.72;
  row.IsAccent = stone.note->accent || stone.kind == StoneKind::GemBar || loudBar;
  row.source = stone.note->line;
  if (stone.kind == StoneKind::Decoys)
    row.Gunbolt = std::abs(stone.x) < 1.3 ? "2-2" : stone.x > 0 ? "0-1" : "1-1";
  return row;
}

// The game spreads the bodies evenly between head and tail; their times say
// when the ball passes them.
void Road::AddLongRows(const Stone& stone, Chart& chart) const {
  chart.push_back(Row(stone));
  double free = (stone.end - stone.start) * kSecond - 2 * kLongEnd;
  int bodies = std::max(1, static_cast<int>(std::lround(free / kSecond / 0.4)));
  ChartRow row = Row(stone);
  row.EndTime = 0;
  row.star = false;
  row.Event = row.IsAccent = 0;
  for (int i = 0; i < bodies; ++i) {
    row.IsHit = StoneKind::LongBody;
    row.StartTime = (stone.start + (kLongEnd + free * (i + 0.5) / bodies) / kSecond) * 1000;
    chart.push_back(row);
  }
  row.IsHit = StoneKind::LongTail;
  row.StartTime = stone.end * 1000;
  chart.push_back(row);
}

}  // namespace skip::songs
