/*
 * Decides which pebble is worn after a trial, which one is pointed out or lent next, and what a
 * draw by chance brings. A draw takes three steps that share one order: the closed pebbles of a
 * page, the running sums of their weights, and a place among them that GetWeaponIdByIndex turns
 * back into a pebble. The days and refusals that hold back tips and red dots are saved values in a
 * record that the engine owns.
 */
#include <algorithm>
#include <limits>

#include "data/account/PlayerAccount.h"
#include "data/state/GameState.h"
#include "data/state/TestGroups.h"
#include "data/tables/ShopTables.h"
#include "engine/core/Engine.h"
#include "hub/GameFlow.h"
#include "hub/PebbleFlow.h"
#include "shell/TextKeys.h"
#include "shell/core/GameUtil.h"
#include "shell/util/Numbers.h"

namespace skip::GameFlow {

void TryWeaponOver() {
  if (gameState().OtherChannel == TestGroups::PebblesInTurn) return;  // each song lends one
  PlayerAccount& account = *gameState().mAccount;
  const WeaponTable& pebbles = WeaponTable::Instance();
  const WeaponRef worn = pebbles.GetItem(account.SelectedWeaponId);
  if (worn && (worn->IsUnlock() == 1 || worn->IsTrying())) return;
  const WeaponRef before = pebbles.GetItem(account.WornBeforeTrial);
  // The pebble worn before may be unknown or closed; then the first one takes its place.
  account.SelectedWeaponId = before && before->IsUnlock() == 1 ? before->Id : WeaponData::kFirst;
}

// --- what may come next

int GetNextUnlockWeaponId(int id) {
  const auto& pebbles = WeaponTable::Instance().GetAllItem();
  auto next = std::ranges::find_if(pebbles, [id](const WeaponRef& row) { return row->Id == id; });
  if (next != pebbles.end()) ++next;
  // The search starts behind the given pebble and does not wrap round. An unknown id leaves
  // nothing to search and gives -1.
  next = std::find_if(next, pebbles.end(), [](const WeaponRef& row) {
    return row->IsUnlock() != 1 && row->ExistBuff();
  });
  return next == pebbles.end() ? -1 : (*next)->Id;
}

int GetUnlockWeaponId() {
  std::vector<WeaponRef> closed;
  for (const auto& offer : ShopGroupTable::Instance().GetShopDataByType(ShopDataType::DanJi)) {
    const auto pebble = WeaponTable::Instance().GetItem(ParseInt(offer->productID).value_or(0));
    if (pebble && pebble->IsUnlock() != 1) closed.push_back(pebble);
  }
  if (closed.empty()) return -1;
  // The lowest positive number counts as newest: of 3, 0 and 1 it is 1. Pebbles without one go
  // last.
  const auto newness = [](const WeaponRef& pebble) {
    return pebble->IsNew > 0 ? pebble->IsNew : std::numeric_limits<int>::max();
  };
  const WeaponRef& newest = *std::ranges::min_element(closed, {}, newness);
  if (newest->IsNew > 0) return newest->Id;
  // The best has no number, so none has, and chance decides among all of them.
  return closed[engine().random.Below(static_cast<int>(closed.size()))]->Id;
}

// --- a find by chance

std::vector<WeaponRef> GetNotUnlockItem(int page) {
  std::vector<WeaponRef> pool;
  for (const WeaponRef& pebble : WeaponTable::Instance().GetAllItem())
    if (pebble->IsUnlock() != 1 && pebble->GunType + 1 == page) pool.push_back(pebble);
  return pool;
}

std::vector<int> GetNotUnlockArea(int page) {
  std::vector<int> sums;
  int sum = 0;
  // Weights of 5, 3 and 2 give the sums 5, 8 and 10.
  for (const WeaponRef& pebble : GetNotUnlockItem(page)) sums.push_back(sum += pebble->Weight);
  return sums;
}

int GetRandomUnlockIdQv(int page) {
  const std::vector<int> sums = GetNotUnlockArea(page);
  if (sums.empty()) {
    ShowToast(TextKeys::PoolEmpty);
    return -1;
  }
  const int drawn = engine().random.Between(0, sums.back());
  // The first sum not below the drawn number wins: with 5, 8 and 10, a 5 gives place 0 and a 6
  // gives place 1.
  return static_cast<int>(std::ranges::lower_bound(sums, drawn) - sums.begin());
}

WeaponRef GetWeaponIdByIndex(int index, int page) {
  // The list is built anew here, so a place holds only until a pebble of that page is opened; a
  // place behind the end throws.
  return index < 0 ? nullptr : GetNotUnlockItem(page).at(static_cast<std::size_t>(index));
}

// --- the pebble that is lent to become known

int GetTryWeaponId() {
  int id = -1;
  // The search runs to the end, so the last marked row wins.
  for (const WeaponRef& pebble : WeaponTable::Instance().GetAllItem())
    if (pebble->IsNeedShowTryTips == 1) id = pebble->Id;
  return id;
}

bool NeedShowTryWeaponTipsWnd() {
  constexpr int kEnough = 2;  // refusals, after which it is left for a week
  // After two refusals six days are taken off today: shown on day 1, it may come again on day 8,
  // as 8 - 6 = 2 is later than 1.
  const std::chrono::days rest(pebbleDays().TrialsRefused < kEnough ? 0 : 6);
  const WeaponRef pebble = WeaponTable::Instance().GetItem(GetTryWeaponId());
  return pebble && pebble->IsUnlock() != 1 && pebble->TryTimes() < pebble->GetUnlockNum(0) &&
         GameUtil::IsNewerDay(Now() - rest, pebbleDays().LastPopTryWeaponTime);
}

// --- red dots

PebbleDays& pebbleDays() { return engine().Own<PebbleDays>(); }

void InitInShopWeaponRedPoint() {
  gameState().InShopWeaponRedPointAppear =
      GameUtil::IsNewerDay(Now(), pebbleDays().InShopRedPoint) && GetUnlockWeaponId() != -1;
}

void InitInGameWeaponRedPoint() {
  // The dot stays until a day later than the initial kLongAgo has been saved.
  gameState().InGameWeaponRedPointAppear =
      !GameUtil::IsNewerDay(pebbleDays().InGameRedPoint, kLongAgo);
}

}  // namespace skip::GameFlow
