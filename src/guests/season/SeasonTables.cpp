/*
 * Decides which rows of the task and gift tables are usable, and whether a gift can still be
 * taken. What has been received is kept in saved values under keys built from the gift's Id, so
 * changing an Id would lose that state. Receive goes through CanBeTaken, which asks IsReceived and
 * compares the snowflake number with the target; it then marks the gift and pays it.
 */
#include "guests/season/SeasonTables.h"

#include "data/account/PlayerAccount.h"
#include "data/state/GameState.h"
#include "data/tables/WeaponTable.h"
#include "guests/season/ChristmasData.h"
#include "shell/core/GameUtil.h"

namespace skip {

bool TaskTable::IsHere(const TaskConfigData& task) {
  constexpr int kSnowflakes = 0;
  return task.Type >= 0 && task.Type <= static_cast<int>(TaskType::WatchAd) &&
         task.RewardType == kSnowflakes;
}

bool GiftTable::IsHere(const GiftData& gift) {
  const auto type = static_cast<GiftType>(gift.Type);
  if (type == GiftType::Weapon) return WeaponTable::Instance().ContainsItem(gift.WeaponId);
  return type >= GiftType::Snowflakes && type < GiftType::Weapon;
}

std::string GiftData::KeyOf(std::string_view value) const {
  return "Gift." + std::to_string(Id) + "." + std::string(value);
}

bool GiftData::IsReceived() const {
  const Saved<DateTime> last(KeyOf("ReceivedTime"), kMinDate);
  // A daily gift from an earlier day counts as not received, even though its saved IsReceived is
  // still 1.
  if (IsDailyRefresh == 1 && GameUtil::IsNewerDay(Now(), last)) return false;
  return Saved<int>(KeyOf("IsReceived"), 0) == 1;
}

bool GiftData::CanBeTaken() const {
  return !IsReceived() && ChristmasData::Instance().SnowNum() >= TargetCount;
}

void GiftData::Receive() const {
  if (!CanBeTaken()) return;
  ChristmasData& season = ChristmasData::Instance();
  // Marked before it is paid, so whatever the payment sets off already finds the gift received.
  Saved<int>(KeyOf("IsReceived"), 0) = 1;
  Saved<DateTime>(KeyOf("ReceivedTime"), kMinDate) = Now();
  PlayerAccount& account = *gameState().mAccount;
  switch (static_cast<GiftType>(Type)) {
    case GiftType::Snowflakes:
      return season.SetSnowNum(season.SnowNum() + Num);
    case GiftType::ReviveCoins:
      account.ResCoin += Num;
      return;
    case GiftType::Gems:
      account.Gem += Num;
      return;
    case GiftType::Weapon:
      if (const WeaponRef pebble = WeaponTable::Instance().GetItem(WeaponId))
        pebble->SetIsUnlock(1);
  }
}

}  // namespace skip
