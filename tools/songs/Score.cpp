/*
 * Writes an arrangement as lines of Csound score. The desk's instruments come first and run for
 * the whole time, then come the sweeps, then the notes in the arrangement's order. That order
 * matters, since a chord is recognised by neighbouring notes.
 */
#include "Score.h"

#include <algorithm>
#include <cstdio>
#include <random>

namespace skip::songs {

namespace {

// Starts below zero are raised to zero, as a stray note at the very beginning could land before
// it.
template <class... Values>
void Event(std::string& score, const std::string& instrument, double start, double length,
           Values... values) {
  char text[64];
  std::snprintf(text, sizeof text, "i \"%s\" %.5f %.5f", instrument.c_str(), std::max(start, 0.0),
                length);
  score += text;
  for (double value : {static_cast<double>(values)...}) {
    std::snprintf(text, sizeof text, " %.5g", value);
    score += text;
  }
  score += '\n';
}

}  // namespace

std::string ScoreText(const Song& song, const Arrangement& arrangement, double seconds) {
  std::string score;
  for (size_t i = 0; i < song.tracks.size(); ++i) {
    const Track& track = song.tracks[i];
    Event(score, "Strip", 0, seconds, i, track.level, track.pan, track.room, track.echo, track.duck,
          track.cut);
  }
  for (const char* desk : {"Echo", "Hall", "Master"}) Event(score, desk, 0, seconds, 0);
  for (const Sweep& sweep : arrangement.sweeps)
    Event(score, "Sweep", sweep.start, sweep.length, sweep.track, sweep.cut.from, sweep.cut.to);

  // The fixed seed makes the same arrangement give the same score.
  std::minstd_rand random(7);
  std::uniform_real_distribution<double> stray(-1, 1);
  const Note* before = nullptr;
  int finger = 0;
  for (const Note& note : arrangement.notes) {
    const Track& track = song.tracks[note.track];
    bool sameChord = before && before->track == note.track && before->start == note.start;
    // Notes of one track with exactly the same start are strummed: at a strum of 12 the third one
    // sounds 24 ms late.
    finger = sameChord ? finger + 1 : 0;
    before = &note;
    double start = note.start + finger * track.strum / 1000;
    // Notes with a stone get no random shift, because the player hears them against the road.
    if (!note.stone) start += stray(random) * track.loose / 1000;
    Event(score, track.instrument, start, note.length, note.track + (note.stone ? 0.5 : 0),
          note.pitch, note.loudness, note.slideFrom);
    // The pump keeps to the note's own time, without strum or stray.
    if (track.pumps) Event(score, "Pump", note.start, 0.4, note.loudness);
  }
  return score;
}

}  // namespace skip::songs
