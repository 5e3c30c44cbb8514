/*
 * Shows one reward and pays it out at most once. OnUpdate draws it from Data(), OnClickIcon
 * credits the account or unlocks the item, and SetUsable picks the button or mark to show from
 * taken and the kind of reward. After payment onTaken tells the owner, and a song or pebble gets a
 * second button to play it or put it on.
 */
#include "ui/popups/UIRewardIcon.h"

#include "data/account/PlayerAccount.h"
#include "data/state/GameState.h"
#include "data/tables/SongTable.h"
#include "data/tables/WeaponTable.h"
#include "engine/ui/Groups.h"
#include "engine/ui/Image.h"
#include "hub/GameFlow.h"
#include "shell/GameConst.h"
#include "shell/TextKeys.h"
#include "shell/core/GameLog.h"
#include "ui/flights/TrackMoverManager.h"
#include "ui/menu/EnterSong.h"
#include "ui/sprites/SpriteManager.h"

namespace skip {

static const Registered<UIRewardIcon> registered{"UIRewardIcon"};

namespace {

enum Reward { kSong = 1, kPebble = 2, kCoins = 3, kGems = 4 };
constexpr int kInFlight = 4;  // gems, however many it brings

SongRef SongOf(const RewardData& reward) { return SongTable::Instance().GetItem(reward.RewardID); }
WeaponRef PebbleOf(const RewardData& reward) {
  return WeaponTable::Instance().GetItem(reward.RewardID);
}

}  // namespace

void UIRewardIcon::Initialize() {
  OnClick("claimButton", [this] { OnClickIcon(); });
  OnClick("quickButton", [this] { OnQuickEventBtn(); });
}

void UIRewardIcon::OnUpdate() {
  const RewardData& reward = Data();
  Image& picture = Need<Image>("picture");
  const SongRef song = reward.Reward == kSong ? SongOf(reward) : nullptr;
  const WeaponRef pebble = reward.Reward == kPebble ? PebbleOf(reward) : nullptr;
  // A song or pebble id that its table does not know leaves both null and ends in the last branch,
  // drawn as a gem with the amount.
  if (song) {
    picture.SetSprite(SpriteManager::GetCover(song->Cover));
    SetText("rewardName", song->Name);
  } else if (pebble) {
    picture.SetSprite(SpriteManager::GetSprite(pebble->IconStr));
    SetWords("rewardName", pebble->Name);
  } else {
    picture.SetSprite(reward.Reward == kCoins ? "coin" : "gem");
    SetText("rewardName", "+" + std::to_string(reward.Amount));
  }
  SetWords("quickLabel", song ? TextKeys::RewardPlay : TextKeys::RewardEquip);
}

void UIRewardIcon::OnClickIcon() {
  if (taken) return;
  const RewardData& reward = Data();
  PlayerAccount& account = *gameState().mAccount;
  // The lookup is part of the condition, so an unknown song or pebble id falls through to the
  // error, which leaves taken false and does not call onTaken.
  if (const SongRef song = reward.Reward == kSong ? SongOf(reward) : nullptr)
    song->SetIsUnLock(1);
  else if (const WeaponRef pebble = reward.Reward == kPebble ? PebbleOf(reward) : nullptr)
    pebble->SetIsUnlock(1);
  else if (reward.Reward == kCoins)
    account.ResCoin += reward.Amount;
  else if (reward.Reward == kGems)
    account.Gem += reward.Amount;
  else
    return GameLog::Error("There is no reward {0} with the id {1}", reward.Reward, reward.RewardID);
  taken = true;
  // The account has the gems already; 50 of them still fly as 4, and the notice of the change is
  // handed to the flight.
  if (reward.Reward == kGems)
    TrackMoverManager::Instance().CreateDiamondOrReviveCoinTrackMover(
        TrackMoverManager::kGems, kInFlight, Need("picture").Position(),
        GameFlow::NotifyResourcesChanged);
  SetUsable(true);
  // Comes last because the handler may call SetUsable(false) on this icon too, as RewardListWnd
  // does; with taken set it stays bright.
  if (onTaken) onTaken();
}

void UIRewardIcon::SetUsable(bool usable) {
  // Not taken: the claim button, or dimmed to 0.35 without one if unusable. Taken: the quick
  // button for a song or pebble, the claimed mark for coins or gems.
  const bool lasts = Data().Reward == kSong || Data().Reward == kPebble;
  Need<AlphaGroup>("look").alpha = usable || taken ? 1 : 0.35f;
  SetShown("claimButton", usable && !taken);
  SetShown("quickButton", taken && lasts);
  SetShown("claimedMark", taken && !lasts);
}

void UIRewardIcon::OnQuickEventBtn() {
  if (Data().Reward == kSong) return EnterSong(SongOf(Data()));
  // Meant for pebbles alone: SetUsable hides this button for coins and gems, whose id must not
  // become SelectedWeaponId.
  gameState().mAccount->SelectedWeaponId = Data().RewardID;
  GameFlow::PlaySound(GameConst::Sound_Unlock);
  SetShown("quickButton", false);
  SetShown("claimedMark", true);
}

}  // namespace skip
