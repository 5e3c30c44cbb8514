/*
 * Turns one flux value per frame into a list of beats. TrackBeat keeps the latest values in a
 * window, and at intervals AnalyseTempo runs its stages: correlation, scores of lags, candidates,
 * votes for a period, phase. Each stage reads what earlier ones left in the members, so their
 * order is fixed. Between two looks the phase runs on with the last period and sets a beat when it
 * wraps. FillStart and FillEnd complete the list after the last frame; the queries search it by
 * frame and need it sorted.
 */
#include "analysis/BeatTracker.h"

#include <algorithm>
#include <cmath>
#include <map>

#include "analysis/ByFrame.h"
#include "analysis/SpectrumUtil.h"
#include "engine/core/Math.h"

namespace skip {

namespace {

constexpr int kInterval = 20;  // frames between two looks at the tempo
// Roughly the way from the newest value back to the start of the window's middle, 310 less the
// margin of 5. The phase refers to that old end, so a beat is dated there.
constexpr int kBehind = 305;   // how late a beat is known
constexpr int kQuarters = 4;   // of a frame
constexpr int kMargin = 5;     // of the window, which no look counts
constexpr int kShortestLag = 45, kLongestLag = 179;
// About 1200 stretched values and 600 lags make 1800; the zeros up to 2048 keep the window's end
// from wrapping onto its beginning.
constexpr int kTransform = 2048;  // holds the stretched window and all lags beyond it

// The same beat, twice as fast or half as fast, until it lies between 45 and 90.
int Folded(int lag) {
  while (lag < kShortestLag) lag *= 2;
  // The loop below goes by the value before halving: 181 gives 90 and stops, while 182 gives 91,
  // one too many for periodHistogram, and is halved again to 45. The lag must be above 0, or the
  // doubling never ends.
  if (lag <= 2 * kShortestLag) return lag;
  int before;
  do {
    before = lag;
    lag /= 2;
  } while (before > 181);
  return lag;
}

// The most common length; of equally common ones the first.
float UsualLength(const std::vector<Beat>& beats, std::size_t from, std::size_t to) {
  // Lengths are quarters of a frame, which a float holds exactly, so equal ones share a key. An
  // empty range gives 0.
  std::map<float, int> counts;
  for (std::size_t i = from; i < to; ++i) ++counts[beats[i].length];
  float usual = 0;
  for (std::size_t i = from; i < to; ++i)
    if (usual == 0 || counts[beats[i].length] > counts[usual]) usual = beats[i].length;
  return usual;
}

}  // namespace

void BeatTracker::Init(float length) {
  *this = {};
  frameLength = length;
  onsetWindow.assign(kWindow, 0);
}

void BeatTracker::Init(std::vector<Beat> known) { beats = std::move(known); }

void BeatTracker::TrackBeat(float flux) {
  std::shift_left(onsetWindow.begin(), onsetWindow.end(), 1);
  onsetWindow.back() = flux;
  if (framesTracked > kWindow && framesTracked % kInterval == 0) AnalyseTempo();
  if (beatPeriod > 5) {
    if (beatPeriod > 20 && phase > static_cast<float>(beatPeriod)) {
      // Keeps the remainder, so that rounding to whole frames does not add up: a period of 50
      // quarters gives beats 12 or 13 frames apart, 12.5 on average.
      phase -= static_cast<float>(beatPeriod);
      AddBeat(framesTracked - kBehind, static_cast<float>(beatPeriod) / kQuarters);
    }
    phase += kQuarters;
  }
  ++framesTracked;
}

float BeatTracker::TempoOf(float length) const { return 60 / (length * frameLength); }

void BeatTracker::AddBeat(int frame, float length) {
  // Whole frames are too coarse to tell a tempo from one interval, so it is averaged over up to 11
  // of them.
  const std::size_t before = std::min<std::size_t>(beats.size(), 11);
  beats.push_back({length, 0, frame});
  const int since = beats[beats.size() - 1 - before].index;
  const float tempo = before > 0
                          ? TempoOf(static_cast<float>(frame - since) / static_cast<float>(before))
                          : TempoOf(length);
  ++tempoVotes[static_cast<std::size_t>(std::clamp(std::nearbyint(tempo), 0.0f, 199.0f))];
  const auto most = std::ranges::max_element(tempoVotes);
  beats.back().bpm = static_cast<float>(most - tempoVotes.begin());
  // A leader at 21 goes on with 11 and the others lose as much, so a new tempo can overtake it.
  if (*most >= 21)
    for (int& votes : tempoVotes) votes = std::max(votes - 10, 0);
}

void BeatTracker::AnalyseTempo() {
  snapshot = onsetWindow;
  SpectrumUtil::Smooth(snapshot, 4);
  SpectrumUtil::Smooth(snapshot, 4);
  const std::span middle = std::span(snapshot).subspan(kMargin, kWindow - 2 * kMargin);
  SpectrumUtil::StretchArray(middle, kQuarters, stretched);
  Correlate();
  ScoreLags();
  FindCandidates();
  VoteForPeriod();
  FollowPhase();
}

// The autocorrelation of the window: how well it fits itself some quarters later. The inverse
// transform of its power spectrum gives it for all lags at once (Wiener-Khinchin).
void BeatTracker::Correlate() {
  spectrum = stretched;
  spectrum.resize(kTransform);
  transform.RealFFT(spectrum, true);
  // The transform is packed: the first two places are real values without an imaginary part, and
  // pairs follow from 2 on.
  spectrum[0] *= spectrum[0];
  spectrum[1] *= spectrum[1];
  for (std::size_t i = 2; i < spectrum.size(); i += 2) {
    spectrum[i] = spectrum[i] * spectrum[i] + spectrum[i + 1] * spectrum[i + 1];
    spectrum[i + 1] = 0;
  }
  transform.RealFFT(spectrum, false);
  const int size = static_cast<int>(stretched.size());
  // A longer lag leaves fewer overlapping values; dividing by their number keeps long lags
  // comparable with short ones.
  for (int lag = 0; lag < kLags; ++lag)
    correlation[lag] = spectrum[lag] / static_cast<float>(size - lag);

  // Lags under 40 are left out, since near 0 the window resembles itself anyway. The strongest
  // then becomes 1, which the thresholds in FindCandidates rely on; silence gives zeros.
  strongestLag = static_cast<int>(
      std::max_element(correlation.begin() + 40, correlation.begin() + 595) - correlation.begin());
  const float strongest = correlation[strongestLag];
  for (float& value : correlation) value = strongest > 0 ? value / strongest : 0;
}

void BeatTracker::ScoreLags() {
  for (int lag = kShortestLag; lag <= kLongestLag; ++lag) {
    float sum = 0;
    int count = 0;
    // A true period also fits at its multiples: lag 45 is averaged over 13 of them up to 585, lag
    // 179 over three.
    for (int multiple = lag; multiple < kLags; multiple += lag, ++count)
      sum += correlation[multiple];
    lagScore[lag] = sum / static_cast<float>(count);
  }
  bestScore = static_cast<int>(
      std::max_element(lagScore.begin() + kShortestLag, lagScore.begin() + kLongestLag) -
      lagScore.begin());
}

void BeatTracker::FindCandidates() {
  // The leading 0 lets the first peak count as a distance, too.
  candidateLags.assign(1, 0);
  const float threshold = periodHistogram[beatPeriod] < 7 ? 0.25f : 0.425f;
  for (int lag = 1; lag <= 594; ++lag) {
    const float value = correlation[lag];
    if (value <= correlation[lag - 1] || value <= correlation[lag + 1]) continue;
    int folded = lag;
    while (folded < kShortestLag) folded *= 2;
    while (folded > kLongestLag) folded /= 2;
    // Half of a folded lag may lie below 45, where no score is ever set and 0 is read.
    const float score = std::max(lagScore[folded], lagScore[folded / 2]);
    if (value * std::max(score, 0.0f) > threshold) candidateLags.push_back(lag);
  }
  if (candidateLags.size() > 1) return;
  // Without a clear peak, the strongest lag counts if half or twice of it fits nearly as well.
  // Otherwise a guess is made only while there is no period; equal scores, as in silence, leave
  // bestScore at 45 and lead to 90.
  if (correlation[strongestLag / 2] > 0.75f ||
      (2 * strongestLag < kLags && correlation[2 * strongestLag] > 0.75f))
    candidateLags.push_back(strongestLag);
  else if (beatPeriod <= 5)
    candidateLags.push_back(bestScore > kShortestLag ? Folded(bestScore) : 2 * kShortestLag);
}

void BeatTracker::VoteForPeriod() {
  for (std::size_t i = 1; i < candidateLags.size(); ++i) {
    // Peaks at 80, 160 and 241 give two votes for 80 and one for 81.
    const int distance = candidateLags[i] - candidateLags[i - 1];
    if (distance >= 4) ++periodHistogram[Folded(distance)];
  }
  // Starts at 1, because a period of 0 would keep the comb in FollowPhase from advancing. Without
  // votes the result is 1, which TrackBeat takes as none.
  const auto most = std::max_element(periodHistogram.begin() + 1, periodHistogram.end());
  beatPeriod = static_cast<int>(most - periodHistogram.begin());
  // 16 votes become 7 and 10 become 3, so the past counts for less than what comes.
  if (*most > 15)
    for (float& votes : periodHistogram) votes = std::clamp(votes - 7, 0.0f, 7.0f);
}

// Lays a comb of beats over the window and nudges the phase towards where it fits best.
void BeatTracker::FollowPhase() {
  std::array<float, kPhases> phaseScore{};
  const int size = static_cast<int>(stretched.size());
  for (int offset = 0; offset < kPhases; ++offset) {
    float sum = 0;
    for (int at = offset; at < size; at += beatPeriod) sum += stretched[at];
    phaseScore[offset] = sum / static_cast<float>((size - offset) / beatPeriod);
  }
  int peak = 0;
  for (int i = 1; i < kPhases - 1; ++i)
    if (phaseScore[i] > phaseScore[i - 1] && phaseScore[i] > phaseScore[i + 1] &&
        phaseScore[i] > phaseScore[peak])
      peak = i;

  // If the next beat is 30 quarters into the window and the period is 80, 50 should have passed; a
  // phase of 20 then goes up by 2. Beyond half a period the other way round is shorter, so the
  // sign turns.
  const float difference = static_cast<float>(beatPeriod - peak % beatPeriod) - phase;
  if (std::abs(difference) > static_cast<float>(beatPeriod) / 2)
    phase += difference > 0 ? -2 : 2;
  else if (std::abs(difference) > 2)
    phase += difference > 0 ? 2 : -2;
}

void BeatTracker::FillStart() {
  if (beats.size() < 10) return;
  const std::size_t count = std::min<std::size_t>(beats.size(), 20);
  const float length = UsualLength(beats, 0, count);
  if (length < 1) return;
  const auto anchor = std::ranges::find(beats, length, &Beat::length);
  std::vector<Beat> first;
  // Steps back in fractions and rounds just the stored frame, so no error builds up. From 330 with
  // length 12.5 come 318, 305, 292 and so on.
  for (float at = static_cast<float>(anchor->index) - length; at > 0; at -= length)
    first.push_back({length, beats.back().bpm, static_cast<int>(std::nearbyint(at))});
  std::ranges::reverse(first);
  beats.erase(beats.begin(), anchor);
  beats.insert(beats.begin(), first.begin(), first.end());
}

void BeatTracker::FillEnd() {
  if (beats.size() < 40) return;
  const float length = UsualLength(beats, beats.size() - 30, beats.size());
  const int last = beats.back().index;
  // With 1000 frames tracked, the last beat at 695 and length 12.5, 24 fit and 23 are added, each
  // reckoned from the last real beat.
  const int missing = static_cast<int>(static_cast<float>(framesTracked - last) / length);
  for (int i = 1; i < missing; ++i)
    AddBeat(last + static_cast<int>(std::nearbyint(static_cast<float>(i) * length)), length);
}

Beat BeatTracker::NextBeat(int frame) const { return NextOf(beats, frame); }
Beat BeatTracker::PrevBeat(int frame) const { return PreviousOf(beats, frame); }

int BeatTracker::IsBeat(int frame, float min) const {
  if (beats.empty()) return 0;
  const Beat next = NextBeat(frame), previous = PrevBeat(frame);
  // Between beats at 100 and 115, frame 108 is the half, and 105 and 112 are quarters. Outside the
  // outermost beats both neighbours are the same one, and the answer is 0.
  const int left = next.index - frame, whole = next.index - previous.index;
  if (left == 0) return 1;
  if (previous.length * 0.5f < min) return 0;
  if (left == whole / 2) return 2;
  if (previous.length * 0.25f < min) return 0;
  return left == whole / 4 || left == whole / 2 + whole / 4 ? 4 : 0;
}

float BeatTracker::BeatTimer(float position) const {
  // Rounded up, so that at 100.2 a beat at 100 already lies behind. Exactly on a beat the result
  // is 1, and it starts again from 0 just after.
  const int frame = CeilToInt(position);
  const float next = static_cast<float>(NextBeat(frame).index),
              previous = static_cast<float>(PrevBeat(frame).index);
  return next == previous ? 0 : 1 - (next - position) / (next - previous);
}

}  // namespace skip
