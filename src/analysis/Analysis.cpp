/*
 * Turns the loudness of one band into onsets with ranks, and into an average that runs between its
 * peaks and troughs. Init makes room, Measure fills the magnitudes of all frames, and Analyze then
 * has to take the same frames in order, once each. With each new frame Analyze works on older ones
 * at fixed distances behind it, because the later steps read what the earlier ones have left
 * there. KeepNotes goes over the finished list at the end, drops some onsets and adds soft ones.
 */
#include "analysis/Analysis.h"

#include <algorithm>
#include <cmath>

#include "analysis/SpectrumUtil.h"

namespace skip {

namespace {

constexpr int kSmoothing = 10;
// Each delay leaves room for the step before it. When frame 100 arrives, an onset is looked for at
// frame 80; its threshold reads flux up to frame 86, and flux is known up to 90.
constexpr int kFluxDelay = 10, kOnsetDelay = 20, kRankDelay = 100;
constexpr float kThresholdMultiplier = 1.9f, kLeastThreshold = 3, kMostThreshold = 70;
constexpr int kThresholdWindow = 6;
constexpr int kNeighbours = 5, kFarAway = 25;

// --- notes that come softly; frames
constexpr float kMoreThanUsual = 1.5f, kFaintNews = 0.3f;
constexpr int kSameNote = 2, kLongWhile = 12, kAround = 30;

}  // namespace

const Onset* AnalysisData::GetOnset(int index) const {
  // The search needs onsets in order of their frames. The pointer it gives holds only until the
  // list changes.
  const auto found = std::ranges::lower_bound(onsets, index, {}, &Onset::index);
  return found != onsets.end() && found->index == index ? &*found : nullptr;
}

Analysis::Analysis(int start, int end, std::string name) : start(start), end(end) {
  data.name = std::move(name);
}

void Analysis::Init(int frames) {
  totalFrames = frames;
  for (auto* values : {&data.magnitude, &data.magnitudeSmooth, &data.flux, &data.magnitudeAvg})
    values->assign(frames, 0);
  data.onsets.clear();
  low = high = {};
  filledFrom = filledTo = 0;
}

// Leaves totalFrames alone: in a new object it is still 0, and Analyze returns at once.
void Analysis::Init(AnalysisData known) { data = std::move(known); }

void Analysis::Measure(const std::vector<float>& spectrum, int index) {
  data.magnitude[index] =
      SpectrumUtil::Sum(spectrum, start, std::min(end, static_cast<int>(spectrum.size())));
}

void Analysis::Smooth(int index) {
  SpectrumUtil::SmoothAt(data.magnitudeSmooth, index, kSmoothing);
}

void Analysis::Analyze(int index, float gain) {
  // Even the first call lets FollowTides read frames 0 to 2.
  if (totalFrames < 3) return;
  if (index == totalFrames - 1) high.last = low.last = index;
  // The gain is written back into magnitude, so a second call for the same frame would apply it
  // twice.
  data.magnitudeSmooth[index] = data.magnitude[index] *= gain;

  const int settled = std::max(index - kFluxDelay, 0);
  Smooth(settled);
  // Frame 0 is compared with itself and gets 0.
  data.flux[settled] = data.magnitude[settled] - data.magnitude[std::max(settled - 1, 0)];
  Smooth(std::max(index - kOnsetDelay, 0));
  FindOnset(std::max(index - kOnsetDelay, 0));
  Smooth(std::max(index - 30, 0));
  RankOnset(std::max(index - kRankDelay, 0));
  // With those at 10, 20 and 30 behind, a frame has had nine passes before FollowTides reaches it
  // at 100 behind.
  for (int behind = 40; behind <= 90; behind += 10) Smooth(std::max(index - behind, 1));
  FollowTides(std::max(index - 100, 1));
}

void Analysis::FindOnset(int index) {
  const float now = data.flux[index];
  if (now <= Threshold(index)) return;
  // Frame 0 never gets here, since its flux of 0 is below the least threshold; so index - 1
  // exists.
  if (now > data.flux[index + 1] && now > data.flux[index - 1]) data.onsets.push_back({index, now});
}

// What counts as loud here. The middle counts among its neighbours, but not in their number.
float Analysis::Threshold(int index) const {
  const int from = std::max(index - kThresholdWindow, 0),
            to = std::min(index + kThresholdWindow, totalFrames - 1);
  float sum = 0;
  for (int i = from; i <= to; ++i) sum += std::abs(data.flux[i]);
  // Twelve neighbours of 2 around a middle of 26 give 50 / 12 * 1.9, about 7.9. In near silence 3
  // is still asked for, and a rise above 70 passes whatever lies around it.
  return std::clamp(sum / static_cast<float>(to - from) * kThresholdMultiplier, kLeastThreshold,
                    kMostThreshold);
}

void Analysis::KeepNotes(const std::vector<float>& news) {
  const int count = static_cast<int>(news.size());
  const auto most = [&](int index, int distance) {
    return *std::max_element(news.begin() + std::max(index - distance, 0),
                             news.begin() + std::min(index + distance + 1, count));
  };
  // In a tone that is only held the least trembling stands out, so the whole song counts, too.
  const float least = 0.5f * SpectrumUtil::Sum(news, 0, count) / static_cast<float>(count);
  // The best of five frames counts, as the news may peak a little beside the onset. It has to
  // exceed both limits, so news that is zero throughout has no notes.
  const auto isNote = [&](int index) {
    const int from = std::max(index - kThresholdWindow, 0),
              to = std::min(index + kThresholdWindow + 1, count);
    const float usual = SpectrumUtil::Sum(news, from, to) / static_cast<float>(to - from);
    return most(index, kSameNote) > std::max(kMoreThanUsual * usual, least);
  };
  std::erase_if(data.onsets, [&](const Onset& onset) { return !isNote(onset.index); });
  std::vector<Onset> all;
  auto loud = data.onsets.begin();
  // Frame 0 can be left out, since FindOnset never keeps it.
  for (int i = 1; i < count; ++i) {
    if (loud != data.onsets.end() && loud->index == i) {
      all.push_back(*loud++);
      continue;
    }
    // Between loud onsets at 100 and 130 a soft one fits only from 112 to 118, and after it no
    // second one.
    const bool longWhile = (all.empty() || i - all.back().index >= kLongWhile) &&
                           (loud == data.onsets.end() || loud->index - i >= kLongWhile);
    // Of equal peaks side by side the first is taken; the next is then too close to it. A soft
    // onset has its news as strength, not flux, and keeps rank 0.
    if (longWhile && news[i] == most(i, kSameNote) && isNote(i) &&
        news[i] > kFaintNews * most(i, kAround))
      all.push_back({i, news[i]});
  }
  data.onsets = std::move(all);
}

void Analysis::RankOnset(int index) {
  const Onset* onset = data.GetOnset(index);
  if (!onset) return;
  const int place = static_cast<int>(onset - data.onsets.data()),
            count = static_cast<int>(data.onsets.size());
  // Goes from far to near, so the nearest pair that qualifies decides: standing out against both
  // direct neighbours gives 5, only against the third ones on both sides gives 3. Those between
  // are not asked.
  for (int distance = kNeighbours; distance >= 1; --distance) {
    // The very first onset is never used as a neighbour.
    if (place - distance < 1 || place + distance >= count) continue;
    const Onset &before = onset[-distance], &after = onset[distance];
    const bool stronger = onset->strength > before.strength && onset->strength > after.strength;
    const bool alone = before.index < index - kFarAway && after.index > index + kFarAway;
    if (stronger || alone) data.onsets[place].rank = kNeighbours + 1 - distance;
  }
}

void Analysis::FollowTides(int index) {
  const auto& level = data.magnitudeSmooth;
  const float now = level[index], before = level[index - 1], after = level[index + 1];
  if (now < before && now < after) low = {low.last, index};
  FillAverage(low, high);
  if (now > before && now > after) high = {high.last, index};
  FillAverage(high, low);
}

// Peaks and troughs take turns. Up to the last one the average is known: the middle between the
// line through the peaks and the line through the troughs.
void Analysis::FillAverage(const Tide& turned, const Tide& other) {
  // Goes on only when the turn lies between two turns of the other kind. This also keeps both
  // slopes from dividing by zero.
  if (turned.previous == turned.last || turned.last >= other.last || other.previous >= turned.last)
    return;
  // FollowTides asks at each frame, but a stretch is filled once.
  if (filledFrom == other.previous && filledTo == turned.last) return;
  filledFrom = other.previous;
  filledTo = turned.last;
  const auto& level = data.magnitudeSmooth;
  const auto slope = [&](const Tide& tide) {
    return (level[tide.last] - level[tide.previous]) /
           static_cast<float>(tide.last - tide.previous);
  };
  const float turnedSlope = slope(turned), otherSlope = slope(other);
  // With troughs at 5 and 20 and peaks at 10 and 30, frames 10 to 19 are filled; the next trough
  // then fills 20 to 29, so the stretches join. If both troughs are 2 high and the peaks 6 and 8,
  // frame 15 gets (2 + 6.5) / 2 = 4.25.
  for (int k = filledFrom; k < filledTo; ++k)
    data.magnitudeAvg[k] =
        0.5f * (level[turned.previous] + turnedSlope * static_cast<float>(k - turned.previous) +
                level[other.previous] + otherSlope * static_cast<float>(k - other.previous));
}

}  // namespace skip
