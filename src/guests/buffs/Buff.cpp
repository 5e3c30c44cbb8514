#include "guests/buffs/Buff.h"

#include "data/account/PlayerAccount.h"
#include "data/state/GameState.h"
#include "data/tables/BuffTable.h"
#include "data/tables/WeaponTable.h"
#include "gameplay/road/BlockTrigger.h"
#include "gameplay/song/PlayStats.h"
#include "shell/GameTuning.h"

namespace skip {
namespace {

// What the numbers of the table mean.
constexpr int kPerfectCollect = 0;  // TriggerType
constexpr int kScoreRate = 0;       // EffectType
constexpr int kCount = 1;           // LifeType

// That of the worn pebble: the shop raises it under the pebble's first buff.
int Level() {
  const auto pebble = WeaponTable::Instance().GetItem(gameState().mAccount->SelectedWeaponId);
  const auto bonus = BuffTable::Instance().GetItem(pebble ? pebble->BonusBuff() : 0);
  return bonus ? bonus->GetCurrenLevel().Get() : 1;
}

}  // namespace

Buff::Buff(const BuffData& row)
    : value(row.GetLevelValueByLevel(Level())),
      amount(static_cast<float>(row.EffectData) / GameTuning::BuffData_Amplify),
      isScoreRate(row.TriggerType == kPerfectCollect && row.EffectType == kScoreRate),
      isCounted(row.LifeType == kCount),
      LifeData(row.LifeCount) {}

void Buff::OnJudging(const NotePoint&, Landing& landing) {
  if (isScoreRate && landing == Landing::Perfect && DoLifeCount()) AddPoints(landing, amount - 1);
}

// They are still to come and are counted as such. The result lists all that such landings brought.
void Buff::AddPoints(Landing landing, float share) {
  PlayStats& stats = PlayStats::Instance();
  const int points = landing == Landing::Perfect ? stats.perfectPoints : stats.goodPoints;
  const float own = gameTuning().AddScoreGetRate * static_cast<float>(points) *
                    static_cast<float>(stats.ScoreMultiple());
  const int more = static_cast<int>(own * share);
  stats.Score += more;
  (landing == Landing::Perfect ? stats.PrefectScoreCount : stats.GoodScoreCount) += more;
}

bool Buff::DoLifeCount() {
  if (!isCounted) return true;
  if (LifeData <= 0) return false;
  --LifeData;
  return true;
}

}  // namespace skip
