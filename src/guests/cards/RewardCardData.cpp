/*
 * Draws what a card holds and hands it to the player. Draw() rolls the quality first, then the
 * kind of prize, and falls back on gems when no pebble or songs are found; nothing is owned until
 * Grant() is called. A drawn card holds a pebble, songs or gems and no mix, which is why Button()
 * can tell the kind from the fields that are filled.
 */
#include "guests/cards/RewardCardData.h"

#include "data/account/PlayerAccount.h"
#include "data/state/GameState.h"
#include "engine/core/Engine.h"
#include "shell/GameTuning.h"

namespace skip {

BtnType RewardCardData::Button() const {
  if (skinData) return BtnType::Equip;
  if (songs.empty()) return BtnType::Video;
  return songs.size() == 1 ? BtnType::Play : BtnType::Open;
}

RewardCardData RewardCardData::Draw() {
  using enum CardQuality;
  Random& random = engine().random;
  // The roll goes up to the sum of the shares, so they need not make 100. With shares of 70, 20
  // and 10, rolls to 70 are Normal, to 90 Middle and above that High.
  constexpr int kAll =
      GameTuning::bluepercent + GameTuning::purplepercent + GameTuning::orangepercent;
  int quality = random.Between(1, kAll), prize = random.Between(1, 100),
      instead = random.Between(1, 100);
  if (gameState().OpenBigPrize) quality = kAll, prize = 50;  // a pebble of the highest kind
  RewardCardData card;
  if (quality > GameTuning::bluepercent)
    card.cardQuality =
        quality <= GameTuning::bluepercent + GameTuning::purplepercent ? Middle : High;

  bool found = false;
  if (card.cardQuality == Normal) {
    found = prize > 50 && card.TakeSongs();
  } else if (prize > 33) {
    // On a better card 1 to 33 means gems, 34 to 66 a pebble and 67 to 100 songs. If that kind has
    // run out, the other is tried for half of the rolls of instead, and gems fill in for the rest.
    const bool pebbleFirst = prize <= 66;
    found = pebbleFirst ? card.TakePebble() : card.TakeSongs();
    if (!found && instead > 50) found = pebbleFirst ? card.TakeSongs() : card.TakePebble();
  }
  constexpr int kGems[] = {GameTuning::blue_diamoncount, GameTuning::purple_diamoncount,
                           GameTuning::orange_diamoncount};
  if (!found) card.DiamonCount = kGems[static_cast<int>(card.cardQuality)];
  return card;
}

bool RewardCardData::TakePebble() {
  const WeaponTable& pebbles = WeaponTable::Instance();
  if (gameState().OpenBigPrize && !pebbles.STypeSkinAllUnlock())
    skinData = pebbles.GetSTypeItem({});
  else
    skinData =
        cardQuality == CardQuality::High ? pebbles.GetATypeItem({}) : pebbles.GetBTypeItem({});
  return skinData != nullptr;
}

// A pack is never short.
bool RewardCardData::TakeSongs() {
  if (cardQuality == CardQuality::Normal) {
    if (const SongRef song = SongTable::Instance().GetUnLockADSongOne()) songs = {song};
    return !songs.empty();
  }
  const int count = cardQuality == CardQuality::High ? 5 : 3;
  songs = SongTable::Instance().GetUnLockADSongByCount(count);
  // Four songs found for a pack of five count as none, and Draw() turns to something else.
  if (static_cast<int>(songs.size()) < count) songs.clear();
  return !songs.empty();
}

// To be called once for each prize, as the gems are added anew every time.
void RewardCardData::Grant() const {
  for (const SongRef& song : songs) {
    song->SetIsUnLock(1);
    song->IsOwn() = 1;
  }
  if (skinData) skinData->SetIsUnlock(1);
  gameState().mAccount->Gem += DiamonCount;
}

}  // namespace skip
