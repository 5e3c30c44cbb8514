#pragma once

#include "data/tables/SongTable.h"

namespace skip {

// What a run was worth. Settling it also keeps it: best results, gems, stars
// and counters are saved before anything of it is shown.
struct SongOutcome {
  SongRef song;  // another one may have been chosen meanwhile
  SongMode mode = SongMode::Normal;
  int stars = 0;      // crowns in hard mode, cups in cup mode; 3 at most
  int mostStars = 0;  // of all runs of this kind
  int newStars = 0;   // more than the song has brought before; below 0 when it were fewer
  int grade = 1;      // by how far it went: 1 to 3
  int gems = 0, score = 0;
  int best = 0;      // of all runs of this kind
  int newLevel = 0;  // that the player has reached by it
  bool isNewBest = false;

  // Once for each run, when it has ended.
  static const SongOutcome& Settle(const SongRef& song);
  static const SongOutcome& Last();

  static int PercentPlayed();  // of the song

  // What a house card adds: three times the gems that lay on the way.
  static int TripleReward();
  static void PayTripleReward();

 private:
  void ComputeOutcome();
  void ComputeGrade();
  void KeepScore();
  void KeepStars();
  void KeepGems() const;
  void Report() const;
};

}  // namespace skip
