/*
 * Reads each song's finished FLAC back and prints a row of figures for it, so the numbers describe
 * what was really saved. Loudness and true peak come from the recording itself; balance, silence
 * and clipping are counted here, sample by sample. Only loudness and peak decide the result, the
 * other columns are for the reader. Section loudness is gathered along the way and printed below
 * the table.
 */
#include "Report.h"

#include <algorithm>
#include <cmath>
#include <cstdio>

#include "Master.h"

namespace skip::songs {

namespace {

// Shares of the sound's energy below 150 Hz, up to 2500 Hz and above, in dB.
struct Balance {
  double low, middle, high;
};

// Two simple crossovers in a row are sharp enough to compare songs by.
Balance MeasureBalance(const Recording& recording) {
  // The share of the distance to the input that a one-pole low-pass covers in one sample: about
  // 0.019 for 150 Hz and 0.28 for 2500 Hz.
  auto slope = [](double frequency) { return 1 - std::exp(-2 * M_PI * frequency / sampleRate); };
  const double lowSlope = slope(150), highSlope = slope(2500);
  double low[2] = {}, below[2] = {}, sums[3] = {};
  for (size_t i = 0; i < recording.left.size(); ++i) {
    double sample = (recording.left[i] + recording.right[i]) / 2;
    low[0] += lowSlope * (sample - low[0]);
    low[1] += lowSlope * (low[0] - low[1]);
    below[0] += highSlope * (sample - below[0]);
    below[1] += highSlope * (below[0] - below[1]);
    sums[0] += low[1] * low[1];
    // The middle is what passes the upper filter but not the lower one, so the three bands add up
    // to the sample again.
    sums[1] += (below[1] - low[1]) * (below[1] - low[1]);
    sums[2] += (sample - below[1]) * (sample - below[1]);
  }
  // The tiny addend keeps a silent recording from dividing by zero. A band with a quarter of the
  // sum gets the root 0.5, which is -6 dB.
  double all = sums[0] + sums[1] + sums[2] + 1e-12;
  return {Decibel(std::sqrt(sums[0] / all)), Decibel(std::sqrt(sums[1] / all)),
          Decibel(std::sqrt(sums[2] / all))};
}

// The longest stretch below -60 dB before the song is over, in seconds.
double LongestSilence(const Recording& recording, double end) {
  size_t longest = 0, current = 0;
  size_t count = std::min(recording.left.size(), static_cast<size_t>(end * sampleRate));
  for (size_t i = 0; i < count; ++i) {
    bool silent = std::max(std::abs(recording.left[i]), std::abs(recording.right[i])) < 0.001f;
    // One loud sample on either side ends the stretch.
    current = silent ? current + 1 : 0;
    longest = std::max(longest, current);
  }
  return static_cast<double>(longest) / sampleRate;
}

// Counts frames, not samples: a moment at which both sides are at the limit counts once.
int CountClipped(const Recording& recording) {
  int count = 0;
  for (size_t i = 0; i < recording.left.size(); ++i)
    count += std::max(std::abs(recording.left[i]), std::abs(recording.right[i])) > 0.999f;
  return count;
}

}  // namespace

bool PrintReport(const std::vector<SongBuild>& songs, const std::string& package) {
  std::printf("%-14s %6s %6s %7s %6s %6s %6s %6s %6s %6s %8s %8s\n", "song", "length", "tempo",
              "notes/m", "hard/m", "LUFS", "peak", "low", "mid", "high", "silence", "clipped");
  bool fine = true;
  std::string sections;
  for (const SongBuild& build : songs) {
    Recording recording = LoadRecording(package + "/music/" + build.Name() + ".flac");
    Balance balance = MeasureBalance(recording);
    double loudness = recording.Loudness(), peak = recording.TruePeak();
    // A miss stays a miss, but the loop goes on so that every song gets its row. Loudness may be
    // off by 0.5 either way, while the peak has to stay strictly below its limit.
    fine &= std::abs(loudness - albumLoudness) <= 0.5 && peak < albumPeak;
    // Chart times are milliseconds. Silence is searched only up to the last row of the chart,
    // which therefore must not be empty.
    std::printf(
        "%-14s %5.1fs %6g %7.1f %6.0f %6.1f %6.1f %6.1f %6.1f %6.1f %7.2fs %8d\n",
        build.song.title.c_str(), recording.Length(), build.song.tempo, NotesPerMinute(build.chart),
        NotesPerMinute(build.hardChart), loudness, peak, balance.low, balance.middle, balance.high,
        LongestSilence(recording, build.chart.back().StartTime / 1000), CountClipped(recording));
    sections += build.song.title + ":";
    for (size_t i = 0; i < build.song.sections.size(); ++i) {
      // The starts hold one more entry than there are sections: the end of the last one.
      double start = build.arrangement.starts[i], end = build.arrangement.starts[i + 1];
      char text[64];
      std::snprintf(text, sizeof text, "  %s %.0f", build.song.sections[i].name.c_str(),
                    recording.Loudness(start, end - start));
      sections += text;
    }
    sections += '\n';
  }
  std::printf("\nLUFS by section\n%s", sections.c_str());
  if (!fine)
    std::printf("\nA song misses %g LUFS or a peak below %g dB.\n", albumLoudness, albumPeak);
  return fine;
}

}  // namespace skip::songs
