/*
 * Counts what one run of a song brings and sends messages so that the screens can follow. Points
 * go through ModifyScore, which scales them by the combo, and end in AddScore, which keeps the
 * score from falling below zero. ModifyScore, ModifyStarCount and ModifyDiamondCount add nothing
 * when given 0 and only send their message again, which is how Restore refreshes the screens after
 * putting the counts back.
 */
#include "gameplay/song/PlayStats.h"

#include <algorithm>

#include "data/state/GameState.h"
#include "data/tables/SongWay.h"
#include "engine/core/Messages.h"
#include "gameplay/ball/BallCtrl.h"
#include "gameplay/road/BlockTrigger.h"
#include "gameplay/song/GameScene.h"
#include "gameplay/song/RunTuning.h"
#include "shell/GameTuning.h"
#include "shell/MessageNames.h"
#include "shell/debug/DebugSettings.h"

namespace skip {

namespace {

constexpr int kComboStep = 15;   // perfect landings that raise the multiple by one
constexpr int kComboTrail = 10;  // and those after which the pebble shows it

Messages& messages() { return *engine().messages; }

}  // namespace

std::string PlayStats::WayToPlay() {
  const SongMode mode = ChosenMode();
  std::string way(mode == SongMode::Normal ? ""
                  : mode == SongMode::Cups ? SongWay::kCups
                                           : SongWay::kHard);
  messages().Send(MessageNames::LevelChoosingWay, way);
  return way;
}

void PlayStats::ResetData() {
  // The star places survive the wipe; the rest, way and the points per landing included, falls
  // back to its defaults.
  const GameFixedData kept = fixedData;
  *this = {};
  fixedData = kept;
  SetPerfectCombo(0);
  ModifyStarCount(0);
  ModifyDiamondCount(0);

  const int hp = gameState().playSong->HP;
  gameTuning().isNeedShowHpBar = hp >= 1;
  totalLifeNum = std::max(hp, 1);
  // 0 fills up to totalLifeNum, which must therefore be set before.
  ResumeLife(0);
}

void PlayStats::Restore(const RunCounts& earlier) {
  static_cast<RunCounts&>(*this) = earlier;
  ModifyScore(0);
  ModifyStarCount(0);
  ModifyDiamondCount(0);
}

// The product is cut towards zero: at a rate of 1.5, 3 points make 4 without a combo, and 9 at a
// combo of 15.
void PlayStats::ModifyScore(int delta) {
  const int points = static_cast<int>(gameTuning().AddScoreGetRate * static_cast<float>(delta) *
                                      static_cast<float>(ScoreMultiple()));
  AddScore(points);
  messages().Send(MessageNames::LevelUpdateText, Score);
  if (delta != 0) messages().Send(MessageNames::BuffAddScore, points);
}

void PlayStats::AddScore(int delta) { Score = std::max(Score + delta, 0); }

void PlayStats::Land(Landing landing) {
  const bool perfect = landing == Landing::Perfect;
  // The gain is measured on Score, since multiple and rate change the plain points. The combo
  // grows only afterwards, so the 15th perfect landing in a row still counts once and the 16th
  // double.
  const int before = Score;
  ModifyScore(perfect ? perfectPoints : goodPoints);
  ++(perfect ? PrefectCount : GoodCount);
  (perfect ? PrefectScoreCount : GoodScoreCount) += Score - before;
  ShowJudgement(landing);
}

int PlayStats::ScoreMultiple() const { return std::max(perfectCombo / kComboStep + 1, 1); }

void PlayStats::ShowJudgement(Landing landing) {
  SetPerfectCombo(landing == Landing::Perfect ? perfectCombo + 1 : 0);
  messages().Send(MessageNames::LevelPopText, perfectCombo, landing);
}

void PlayStats::SetPerfectCombo(int combo) {
  perfectCombo = combo;
  if (BallCtrl* pebble = BallCtrl::Find())
    pebble->SetTrailType(combo >= kComboTrail ? BallTrailType::Combo : BallTrailType::Normal);
}

void PlayStats::ModifyStarCount(int delta) {
  StarCount += delta;
  // Stars score without the multiple or the rate.
  AddScore(delta * GameTuning::HitStarScore);
  messages().Send(MessageNames::LevelStarActive);
}

void PlayStats::ModifyDiamondCount(int delta) {
  DiamondGainCount += delta;
  messages().Send(MessageNames::SetCoinNum);
}

void PlayStats::ChangeSpeed(float steps) {
  RunTuning::Instance().EnemySpeed1 += steps * DebugSettings::Instance().AddSpeed;
  messages().Send(MessageNames::EndLessSpeedBannerMove);
}

void PlayStats::ResumeLife(int lives) {
  lifeNum = lives != 0 ? lives : totalLifeNum;
  TellLives();
}

// With 3 lives left a miss leaves 2 and returns false; from 1, or with seckill, it returns true
// and BuffMissToNormal is not sent.
bool PlayStats::LifeNumReduce(bool seckill) {
  lifeNum = seckill ? 0 : lifeNum - 1;
  TellLives();
  if (lifeNum >= 1) messages().Send(MessageNames::BuffMissToNormal);
  return lifeNum < 1;
}

void PlayStats::TellLives() const {
  messages().Send(MessageNames::LevelReduceHp, lifeNum, totalLifeNum);
}

float PlayStats::GetGameProgress() const {
  const GameScene* song = GameScene::Instance();
  return song ? song->SongPlayed() : 0;
}

float PlayStats::RoadProgress() const {
  const GameScene* song = GameScene::Instance();
  // Without a scene the share noted in GameProgress is the answer.
  return song ? song->GetProgress() : GameProgress;
}

}  // namespace skip
