#pragma once

#include <memory>

#include "data/Held.h"

namespace skip {

class BuffData;
class SongData;
struct NotePoint;
enum class Landing;

// One way in which a pebble helps. A plain one changes what a perfect landing is
// worth; each other kind has a class in BuffKinds.cpp. Whatever a buff changes for
// longer than the run it gives back when it goes.
class Buff {
 public:
  explicit Buff(const BuffData& row);
  virtual ~Buff() = default;
  static Held<BuffData> RowOf(int id);  // none if it cannot help today
  // Lives and what spares them are no help on a road where whoever misses always sinks.
  static bool HelpsIn(const SongData& song, int id);
  // Of the kind that the id stands for; none without a row.
  static std::unique_ptr<Buff> Create(int id);

  // A landing has been measured; what is left in `landing` counts.
  virtual void OnJudging(const NotePoint& note, Landing& landing);
  virtual void OnRevive() {}
  virtual void OnFever(bool) {}
  virtual void OnGameOver() {}

 protected:
  // Counts one use. False when none is left.
  bool DoLifeCount();
  // So much of what a landing is worth, beside its own points.
  static void AddPoints(Landing landing, float share);

  int value = 0;     // of the level that the player has reached
  float amount = 0;  // 1.5 for half as much again

 private:
  bool isScoreRate = false, isCounted = false;
  int LifeData = 0;  // uses left
};

}  // namespace skip
