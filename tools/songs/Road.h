#pragma once

#include <vector>

#include "Arrangement.h"
#include "Chart.h"
#include "Song.h"

namespace skip::songs {

// Lays the stones of a song: the notes of the tracks that a section's road
// follows. High notes lie to the right, low ones to the left, a repeated note
// stays where it was, and no step is wider than a hand is quick.
class Road {
 public:
  // Notes that become stones are marked in the arrangement, so that the sound
  // can be checked against them.
  Road(const Song& song, Arrangement& arrangement, bool hard);

  Chart Lay();

 private:
  struct Stone {
    Stone(Note* note, double start, bool leads) : note(note), start(start), leads(leads) {}

    Note* note;
    double start;
    bool leads;               // its note says where it lies
    double end = 0;           // of a long stone or a spiral
    Note* endNote = nullptr;  // what is heard at the end of a long stone
    int kind = StoneKind::Plain;
    bool star = false;
    bool burst = false;
    double x = 0;

    double Leave() const { return end > 0 ? end : start; }
  };

  double SetOut() const;
  double Gap(const RoadPart& part) const;
  void Collect(size_t section, const RoadPart& part);
  void MakeRoom(double time);
  void Hold(size_t section, const RoadPart& part, std::vector<Stone>& found);
  void Apply(const Mark& mark, std::vector<Stone>& found);
  void Wind(const Mark& mark, std::vector<Stone>& found, size_t first);
  std::vector<double> Heights() const;
  double Reach(const Stone& before, const Stone& stone) const;  // how far aside a hand comes
  double Room(size_t index) const;  // how far aside a stone may lie, with what follows
  void PlaceSideways();
  void MarkQuick();
  ChartRow Row(const Stone& stone) const;
  void AddLongRows(const Stone& stone, Chart& chart) const;
  [[noreturn]] void Fail(int line, const std::string& reason) const;

  const Song& song;
  Arrangement& arrangement;
  bool hard;
  RoadFeel feel;
  std::vector<Stone> stones;
};

}  // namespace skip::songs
