/*
 * Offers three rewards: a tap takes one, a rewarded advert takes all. Fill gives each icon a
 * handler that makes the rest unusable once it is taken. OnAdRewarded gets past that by calling
 * OnClickIcon directly, which looks at whether the icon was taken, not at whether it is usable.
 */
#include "ui/popups/RewardListWnd.h"

#include "data/state/GameState.h"
#include "hub/GameFlow.h"
#include "shell/GameConst.h"
#include "shell/GameTuning.h"
#include "shell/core/Reports.h"
#include "shell/debug/Commands.h"
#include "ui/popups/UIRewardIcon.h"

namespace skip {

static const RegisteredWindow<RewardListWnd> registered{"RewardListWnd"};
static const RegisteredCommand newcomer{48, "newcomer", [] { RewardListWnd::ShowWnd(false); }};
static const RegisteredCommand wellDone{49, "welldone", [] { RewardListWnd::ShowWnd(true); }};

void RewardListWnd::ShowWnd(bool isWelldone) {
  // Captures isWelldone by reference, so OpenWnd has to call this before ShowWnd returns.
  GameFlow::OpenWnd<RewardListWnd>([&] { Instance().Fill(isWelldone); });
}

void RewardListWnd::OnCreate() {
  WinStyle = WindowStyle::ShowResources;
  GameFlow::PlaySound(GameConst::Sound_LevelUp);
  ScaleShow();
  for (const char* control : {"later", "close"}) OnClick(control, [this] { Close(); });
  OnClick("getAll",
          [this] { GameFlow::ShowRewardAd(RewardAdType::RewardGetAll, {}, this, "reward_list"); });
}

void RewardListWnd::Fill(bool isWelldone) {
  using Tuning = GameTuning;
  // The second number is the kind that UIRewardIcon switches on: 1 a song, 2 a pebble, 3 coins, 4
  // gems. Songs and pebbles need the id after it, coins and gems the amount.
  const RewardData rewards[] = {
      {1, 2, isWelldone ? Tuning::Welldone_Reward_Weapon_Id : Tuning::Newbies_Reward_Weapon_Id, 1},
      {2, 1, isWelldone ? Tuning::Welldone_Reward_Song_Id : Tuning::Newbies_Reward_Song_Id, 1},
      isWelldone ? RewardData{3, 4, 0, Tuning::Welldone_Reward_Diamond_Num}
                 : RewardData{3, 3, 0, Tuning::Newbies_Reward_ReviveCoin_Num}};
  SetWords("headline", isWelldone ? "well_done_title" : "welcome_title");
  Reports::Event(isWelldone ? "show_welldonereward" : "show_newbiesreward");
  for (const RewardData& reward : rewards) {
    UIRewardIcon& icon = UIWidget::Create<UIRewardIcon>(&Need("rewards"));
    icon.SetData(reward);
    icon.onTaken = [this] {
      for (const auto& other : icons) other->SetUsable(false);
    };
    icons.push_back(&icon);
  }
}

void RewardListWnd::OnAdRewarded() {
  // An icon taken earlier returns at once, so nothing is paid twice.
  for (const auto& icon : icons)
    if (icon) icon->OnClickIcon();
  if (WndObject()) SetShown("getAll", false);
}

// Closing with nothing taken sets the mark too, and both lists share it.
void RewardListWnd::OnClose() { gameState().WelldoneOrNewbiesReward = 1; }

}  // namespace skip
