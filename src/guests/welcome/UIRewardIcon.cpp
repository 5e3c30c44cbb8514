/*
 * Shows one reward, pays it into the account when taken, and then offers to play the song or wear
 * the pebble. All ways of taking it meet in OnClickIcon, which pays, marks the icon as taken,
 * redraws it and tells its listener, in that order. SetUsable draws every state from "taken", the
 * caller's flag and the pebble now worn.
 */
#include "guests/welcome/UIRewardIcon.h"

#include "data/account/PlayerAccount.h"
#include "data/state/GameState.h"
#include "data/tables/SongTable.h"
#include "data/tables/WeaponTable.h"
#include "engine/ui/Groups.h"
#include "hub/GameFlow.h"
#include "services/analytics/AnalyticHelper.h"
#include "shell/GameConst.h"
#include "shell/TextKeys.h"
#include "shell/core/GameLog.h"
#include "ui/flights/TrackMoverManager.h"
#include "ui/menu/EnterSong.h"
#include "ui/parts/UIBaseIcon.h"

namespace skip {

static const Registered<UIRewardIcon> registered{"UIRewardIcon"};

namespace {

using enum RewardIconType;
constexpr int kInFlight = 4;  // however many it brings

// Null for a reward of another type, or where the table has no such song; callers use that to tell
// the types apart.
SongRef SongOf(const RewardIconData& reward) {
  return reward.mIconType == Song ? SongTable::Instance().GetItem(reward.mId) : nullptr;
}
WeaponRef PebbleOf(const RewardIconData& reward) {
  return reward.mIconType == Weapon ? WeaponTable::Instance().GetItem(reward.mId) : nullptr;
}

}  // namespace

void UIRewardIcon::Initialize() {
  OnClick("claimButton", [this] { OnClickIcon(); });
  OnClick("quickButton", [this] { OnQuickEventBtn(); });
}

void UIRewardIcon::OnUpdate() {
  Data().ShowOn(*this, "picture", "rewardName").AddClickListener([this] {
    // A tap on the picture counts only while the button is there, so it cannot take a reward that
    // another choice has shut.
    if (Need("claimButton").ActiveSelf()) OnClickIcon();
  });
  SetWords("rewardKind", Data().mName);
  SetWords("quickLabel", Data().mIconType == Song ? TextKeys::RewardPlay : TextKeys::Equip);
}

void UIRewardIcon::OnClickIcon() {
  // Picture, button and advert can each lead here; the reward is paid once.
  if (taken) return;
  const RewardIconData& reward = Data();
  PlayerAccount& account = *gameState().mAccount;
  if (const SongRef song = SongOf(reward))
    song->SetIsUnLock(1);
  else if (const WeaponRef pebble = PebbleOf(reward))
    pebble->SetIsUnlock(1);
  else if (reward.mIconType == ReviveCoin)
    account.ResCoin += reward.mNum;
  else if (reward.mIconType == Diamond)
    account.Gem += reward.mNum;
  else if (reward.mIconType != Skin && reward.mIconType != Snowflake)  // paid by who listens
    return GameLog::Error("There is no {0} {1} to take", reward.mName, reward.mId);
  // Not reached after the error above: a reward that could not be given stays open, and the
  // listener hears nothing.
  taken = true;
  if (reward.mIconType == Diamond || reward.mIconType == ReviveCoin)
    TrackMoverManager::Instance().CreateDiamondOrReviveCoinTrackMover(
        reward.mIconType == Diamond ? TrackMoverManager::kGems : TrackMoverManager::kCoins,
        kInFlight, Need("picture").Position());
  // Needs "taken" to be set already, as that swaps the claim button for the quick button or the
  // mark.
  SetUsable(true);
  // Comes last: RewardListWnd answers by calling SetUsable(false) on all its icons, this one among
  // them.
  if (onTaken) onTaken();
}

void UIRewardIcon::SetUsable(bool usable) {
  const WeaponRef pebble = PebbleOf(Data());
  const bool worn = pebble && gameState().mAccount->SelectedWeaponId == pebble->Id;
  // A song can be played at any time, a pebble equipped only while another is worn. Coins and gems
  // lead nowhere, so they go straight to the claimed mark.
  const bool leadsOn = SongOf(Data()) || (pebble && !worn);
  Need<AlphaGroup>("look").alpha = usable || taken ? 1 : 0.35f;
  SetShown("claimButton", usable && !taken);
  SetShown("quickButton", taken && leadsOn);
  SetShown("claimedMark", taken && !leadsOn);
}

void UIRewardIcon::OnQuickEventBtn() {
  if (Data().mIconType == Song) {
    AnalyticHelper::QVSongEvent(AnalyticsEventId::btn_originalreward_play, Data().mId);
    return EnterSong(SongOf(Data()));
  }
  AnalyticHelper::QVFireEvent(AnalyticsEventId::btn_originalreward_equip, {{"pebble", Data().mId}});
  gameState().mAccount->SelectedWeaponId = Data().mId;
  GameFlow::PlaySound(GameConst::Sound_Unlock);
  // The pebble is worn now, so the quick button gives way to the claimed mark.
  SetUsable(true);
}

}  // namespace skip
