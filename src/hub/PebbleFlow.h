#pragma once

#include "data/tables/WeaponTable.h"

namespace skip {

// What the hub knows of pebbles: when a trial ends, which one may come next, and what
// there is to find.
namespace GameFlow {

// A trial that is over gives back the pebble that was worn before it. Asked at home and
// where a song begins, never in the middle of one.
void TryWeaponOver();

// --- what may come next
int GetNextUnlockWeaponId(int id);  // the next closed one with a bonus; -1: none
int GetUnlockWeaponId();            // to be pointed out: new ones first; -1: all are open

// --- a find by chance. The shop's pages count from 1.
std::vector<WeaponRef> GetNotUnlockItem(int page);  // what can be found there
std::vector<int> GetNotUnlockArea(int page);        // the sums of their weights, one by one
int GetRandomUnlockIdQv(int page);                  // a place among them; -1 and a notice: none
WeaponRef GetWeaponIdByIndex(int index, int page);  // none for -1

// --- the pebble that is lent to become known
int GetTryWeaponId();  // -1: none
bool NeedShowTryWeaponTipsWnd();

// --- red dots, settled for as long as a screen stands
void InitInShopWeaponRedPoint();  // something new waits in the shop
void InitInGameWeaponRedPoint();  // the way there from a song has not been taken yet

// When the player was last shown what is shown once a day, or once at all.
struct PebbleDays {
  SavedDay LastPopTryWeaponTime{"LastPopTryWeaponTime", kLongAgo};
  Saved<int> TrialsRefused{"TrialsRefused", 0};  // one after the other
  SavedDay InShopRedPoint{"InShopWeaponRedPoint", kLongAgo};
  SavedDay InGameRedPoint{"InGameWeaponRedPoint", kLongAgo};
  Saved<int> hasLevelUpInsert{"hasLevelUpInsert", 0};  // 1: has taken one that a level brought
};
PebbleDays& pebbleDays();

}  // namespace GameFlow

}  // namespace skip
