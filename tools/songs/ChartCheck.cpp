/*
 * Holds a finished chart against the rules of play, one pass over the rows for each group of
 * rules. A broken rule is added to the shared faults and the passes go on, so one run can report
 * many. What a stone demands comes mostly from the hop in its traits, and times are compared in
 * milliseconds or turned into seconds first.
 */
#include "ChartCheck.h"

#include <algorithm>
#include <cmath>

#include "SourceText.h"

namespace skip::songs {

namespace {

// The checks below allow a little slack on these limits, so that rounded times do not break them.
constexpr double closest = 125;     // ms between two landings
constexpr double fastestHand = 12;  // road units a second
constexpr double specialGap = 2000;

}  // namespace

void ChartCheck::Fail(const ChartRow& row, const std::string& reason) const {
  char place[40];
  std::snprintf(place, sizeof place, "the stone at %.2f s: ", row.StartTime / 1000);
  faults.Add(source, row.source, place + reason);
}

void ChartCheck::Run(double length, bool hard) const {
  // Leaving here also keeps front() and back() valid for the passes that follow.
  if (chart.size() < 12) return faults.Add(source, 1, "a chart needs more than a few stones");
  CheckTimes(length);
  CheckStars();
  CheckHand(hard);
  CheckEye();
  CheckKinds();
  CheckSpecials();
}

void ChartCheck::CheckTimes(double length) const {
  if (chart.front().StartTime <= 1000) Fail(chart.front(), "the first one comes after 1 s");
  if (chart.back().StartTime > (length - 2) * 1000)
    Fail(chart.back(), "the last one comes at least 2 s before the end");
  for (size_t i = 1; i < chart.size(); ++i) {
    // A spiral keeps the player busy until its EndTime, so the gap counts from there: one from
    // 4000 to 6000 with a stone at 6100 leaves 100 ms, which is too close. After other stones the
    // StartTime counts. The bodies of a long stone are exempt, as nobody lands on them.
    double gap = chart[i].StartTime -
                 std::max(chart[i - 1].StartTime,
                          chart[i - 1].Traits().hop == StoneHop::Around ? chart[i - 1].EndTime : 0);
    if (gap < closest - 0.1 && chart[i].Traits().hop != StoneHop::Glide)
      Fail(chart[i], "it follows the one before within 125 ms");
  }
}

void ChartCheck::CheckStars() const {
  std::vector<const ChartRow*> stars;
  for (const ChartRow& row : chart)
    if (row.star) stars.push_back(&row);
  // The return matters, because the loop below reads stars[0] and stars[1].
  if (stars.size() != 3)
    return Fail(chart.back(),
                "a road has three stars, this one has " + std::to_string(stars.size()));
  if (stars.back() != &chart.back()) Fail(chart.back(), "the third star lies on the last stone");
  for (int i = 0; i < 2; ++i) {
    // A share of the time of the last stone, not of the recording. With the last stone at 100 s,
    // the first star belongs between 22 and 38 s and the second between 52 and 68 s.
    double part = stars[i]->StartTime / chart.back().StartTime;
    if (std::abs(part - (0.3 + 0.3 * i)) > 0.08)
      Fail(*stars[i], "this star lies at " + std::to_string(std::lround(part * 100)) +
                          " %, the first two belong near 30 % and 60 %");
    if (stars[i]->IsHit != StoneKind::Plain && stars[i]->IsHit != StoneKind::Wide)
      Fail(*stars[i], "a star shows on plain and wide stones only");
  }
  if (chart.back().IsHit != StoneKind::Plain) Fail(chart.back(), "the last stone is a plain one");
}

void ChartCheck::CheckHand(bool hard) const {
  for (size_t i = 0; i < chart.size(); ++i) {
    const ChartRow& row = chart[i];
    if (row.Line < 0 || row.Line > (hard ? 500 : 512)) Fail(row, "it lies beside the road");
    // These two are not measured themselves, but the stone behind them is still measured from
    // where they lie.
    if (i == 0 || row.IsHit == StoneKind::Wall || row.IsHit == StoneKind::Screw) continue;
    const ChartRow& before = chart[i - 1];
    // The hand is free once the stone before has ended. If that end lies beyond this row, or is 0,
    // its start counts instead. A stone from 2000 to 3000 leaves 0.5 s until 3500, enough for 6
    // road units.
    double time = (row.StartTime - std::max(before.StartTime,
                                            before.EndTime > row.StartTime ? 0 : before.EndTime)) /
                  1000;
    double step = std::abs(row.HandX() - before.HandX());
    if (step > fastestHand * time + 0.05)
      Fail(row, "no hand moves " + std::to_string(step).substr(0, 4) + " to the side in " +
                    std::to_string(std::lround(time * 1000)) + " ms");
  }
}

void ChartCheck::CheckEye() const {
  constexpr double unseen = 0.3;  // road units; a hard road is a little narrower
  const ChartRow* spiral = nullptr;
  // Going backwards, `spiral` is the next one to come for each row. Stones behind the last spiral
  // have none and are free. Half a second or less before a spiral, the hand may be 1.3 units from
  // the middle.
  for (auto row = chart.rbegin(); row != chart.rend(); ++row) {
    if (row->Traits().hop == StoneHop::Around) spiral = &*row;
    if (!spiral || spiral == &*row) continue;
    double seconds = (spiral->StartTime - row->StartTime) / 1000;
    if (std::abs(row->HandX()) > RoomBeforeSpiral(seconds) + unseen)
      Fail(*row, "it lies too far aside for the spiral that follows");
  }
}

void ChartCheck::CheckKinds() const {
  // For the first stone, i - 1 wraps around to the largest size_t, which is beyond the chart like
  // i + 1 at the end. Both read as None.
  const auto hopAt = [this](size_t i) {
    return i < chart.size() ? chart[i].Traits().hop : StoneHop::None;
  };
  for (size_t i = 0; i < chart.size(); ++i) {
    const ChartRow& row = chart[i];
    const StoneHop next = hopAt(i + 1), before = hopAt(i - 1);
    const StoneTraits& traits = row.Traits();
    if (traits.kind != row.IsHit || traits.hop == StoneHop::None)
      Fail(row, "the game knows no good stone of kind " + std::to_string(row.IsHit));
    switch (traits.hop) {
      case StoneHop::Around:
        if (row.EndTime - row.StartTime < 1000) Fail(row, "a spiral lasts a second or more");
        break;
      case StoneHop::Hold:
        CheckLong(i);
        break;
      case StoneHop::Glide:
      case StoneHop::LetGo:
        // Looks back from each body and tail, while CheckLong looks ahead from the head. Together
        // they leave no loose piece on either side.
        if (before != StoneHop::Hold && before != StoneHop::Glide)
          Fail(row, "a long stone has no head");
        break;
      case StoneHop::Carried:
        if (next != StoneHop::Arrive) Fail(row, "a ride ends at a wall");
        break;
      case StoneHop::Arrive:
        if (before != StoneHop::Carried) Fail(row, "a wall stands at the end of a ride only");
        break;
      case StoneHop::None:
      case StoneHop::On:
      case StoneHop::Led:
      case StoneHop::Past:
        break;
    }
  }
}

void ChartCheck::CheckLong(size_t head) const {
  // Stops at the first row that is no body. If that is head + 1 there was no body at all, and the
  // size is tested before the row is read.
  size_t tail = head + 1;
  while (tail < chart.size() && chart[tail].IsHit == StoneKind::LongBody) ++tail;
  if (tail == head + 1 || tail >= chart.size() || chart[tail].IsHit != StoneKind::LongTail)
    return Fail(chart[head], "a long stone has a head, bodies and a tail");
  if (tail + 1 == chart.size()) Fail(chart[head], "another stone follows a long one");
  if (chart[tail].StartTime - chart[head].StartTime <= 600)
    Fail(chart[head], "a long stone lasts more than 0.6 s");
  for (size_t i = head; i <= tail; ++i)
    if (chart[i].Line != chart[head].Line) Fail(chart[i], "a long stone keeps its lane");
}

void ChartCheck::CheckSpecials() const {
  const ChartRow* before = nullptr;
  for (const ChartRow& row : chart) {
    if (row.Traits().word.empty()) continue;
    // Counted from the end of the special stone before, if it has one: after one from 10000 to
    // 12000 the next may come at 14000.
    if (before && row.StartTime - std::max(before->StartTime, before->EndTime) < specialGap - 1)
      Fail(row, "special stones lie at least 2 s apart");
    before = &row;
  }
}

}  // namespace skip::songs
