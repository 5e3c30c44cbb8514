#pragma once

#include <optional>
#include <vector>

#include "analysis/MusicAnalysis.h"
#include "engine/core/Random.h"
#include "gameplay/notes/ChartNote.h"

namespace skip {

// Makes a road out of a piece of music: a stone for each onset that one really
// hears, never closer together or further to the side than a hand can follow.
class BasicController {
 public:
  // A calm road has stones only where one finds the time to breathe, few of them far aside.
  BasicController(const MusicAnalysis& song, Random random, bool calm = false)
      : song(song), random(random), calm(calm) {}

  // In the form of a chart file, another one each time. None when there is too little to hear for
  // a road with stars.
  std::vector<ChartNote> CreatePoint();

 private:
  struct Stone {
    Onset onset;
    float time = 0;  // seconds
    int kind = 0;    // StoneKind
    bool star = false;
    int line = 0;
  };

  void PickOnsets();
  void Add(const Stone& stone);
  void KeepTheBeat();
  void LeaveRoom();
  std::size_t MarkCloseNotes(std::size_t first);
  void AssignNoteTypes();
  int SpecialKind(const Stone& stone);
  void LetSomeSlide();
  void MarkStars();
  void MarkStar(float part);
  void LayLines();
  std::optional<int> OutOfRest(const Stone& next) const;
  int PickTableValue(int min, int max);

  const MusicAnalysis& song;
  Random random;
  bool calm;
  std::vector<Stone> stones;
  float lastWide = 0;  // seconds
};

}  // namespace skip
