#pragma once

#include <array>
#include <string>

#include "engine/core/Ref.h"
#include "shell/GameTuning.h"
#include "shell/core/PlainSingleton.h"

namespace skip {

enum class Landing;

// Where the stars of a song lie.
struct GameFixedData {
  std::array<float, 3> starValue{};  // shares of the song
  float lastStarTime = 0;            // seconds
  int AllBeatNoteNum = 0;            // landings that the whole song asks for
};

// What the way so far has brought. Whoever goes back on it gives the rest back.
struct RunCounts {
  int Score = 0;
  int PrefectCount = 0, GoodCount = 0;
  int PrefectScoreCount = 0, GoodScoreCount = 0;
  int StarCount = 0, DiamondGainCount = 0;
};

// What one run of a song counts: points, combo, stars, gems and lives. The
// numbers stay until the next run begins, so the result can show them. Every
// change is told to the screens of the song.
class PlayStats : public PlainSingleton<PlayStats>, public RunCounts {
 public:
  void ResetData();
  void Restore(const RunCounts& earlier);

  // How the song is played; empty: on its usual road. By this its best scores are kept apart.
  std::string way;
  static std::string WayToPlay();  // how the chosen song would be

  // --- points. A landing earns more the longer the combo lasts.
  void ModifyScore(int delta);  // 0 only tells the score
  void AddScore(int delta);     // as it is, and nobody is told
  int ScoreMultiple() const;
  // A landing on a stone: points for it, then the combo.
  void Land(Landing landing);
  int perfectPoints = GameTuning::HitPrefectScore, goodPoints = GameTuning::HitGoodScore;
  int bossPoints = GameTuning::Boss_Score;  // for each tap
  // Counts the combo and tells everybody how it went.
  void ShowJudgement(Landing landing);

  int PerfectCombo() const { return perfectCombo; }
  void SetPerfectCombo(int combo);  // a long one gives the pebble another trail
  bool ComboCountEnough() const { return perfectCombo > 4; }

  // --- finds
  void ModifyStarCount(int delta);
  void ModifyDiamondCount(int delta);

  // --- lives
  int lifeNum = 0, totalLifeNum = 0;
  void ResumeLife(int lives);        // 0: all
  bool LifeNumReduce(bool seckill);  // true: none is left

  // --- how far it went
  GameFixedData fixedData;
  float GameProgress = 0;         // of the song, 0 to 1, when the run was settled
  float GetGameProgress() const;  // and at this moment
  float RoadProgress() const;     // the same of the road, which may lead through the song twice
  // What passes beside the road gets faster, by as many times what developers set.
  void ChangeSpeed(float steps = 8);
  float Accuracy = 0;  // perfect landings among all that the song asks for

 private:
  void TellLives() const;
  int perfectCombo = 0;
};

}  // namespace skip
