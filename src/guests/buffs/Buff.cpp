#include "guests/buffs/Buff.h"

#include "data/tables/BuffTable.h"
#include "gameplay/road/BlockTrigger.h"
#include "gameplay/song/PlayStats.h"
#include "shell/GameTuning.h"

namespace skip {
namespace {

// What the numbers of the table mean.
constexpr int kPerfectCollect = 0;  // TriggerType
constexpr int kScoreRate = 0;       // EffectType
constexpr int kCount = 1;           // LifeType

}  // namespace

Buff::Buff(const BuffData& row)
    : value(row.GetLevelValueByLevel(row.GetCurrenLevel())),
      amount(static_cast<float>(row.EffectData) / GameTuning::BuffData_Amplify),
      isScoreRate(row.TriggerType == kPerfectCollect && row.EffectType == kScoreRate),
      isCounted(row.LifeType == kCount),
      LifeData(row.LifeCount) {}

void Buff::OnJudging(const NotePoint&, Landing& landing) {
  if (!isScoreRate || landing != Landing::Perfect || !DoLifeCount()) return;
  // Beside the landing's own points, which are still to come and are counted as such.
  PlayStats& stats = PlayStats::Instance();
  const float own = gameTuning().AddScoreGetRate * static_cast<float>(stats.perfectPoints) *
                    static_cast<float>(stats.ScoreMultiple());
  stats.Score += static_cast<int>(own * (amount - 1));
}

bool Buff::DoLifeCount() {
  if (!isCounted) return true;
  if (LifeData <= 0) return false;
  --LifeData;
  return true;
}

}  // namespace skip
