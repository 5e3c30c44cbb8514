#include "guests/welcome/WeaponPop.h"

#include "data/account/PlayerAccount.h"
#include "data/state/GameState.h"
#include "data/tables/WeaponTable.h"
#include "hub/GameFlow.h"
#include "shell/GameConst.h"
#include "shell/GameTuning.h"
#include "shell/core/Reports.h"
#include "ui/parts/UIBaseIcon.h"

namespace skip {

static const RegisteredWindow<WeaponPop> registered{"WeaponPop"};

namespace {
constexpr float kUnfolds = 0.3f;  // seconds
}

void WeaponPop::OnCreate() {
  WinStyle = WinStyle + WindowStyle::KeepOriginal;
  ScaleShow();
  Reports::Event(AnalyticsEventId::show_newbies_reward);
  RewardIconData(RewardIconType::Weapon, GameTuning::Newbies_Reward_Weapon_Id)
      .ShowOn(*this, "picture", "pebbleName")
      .DelayShow(kUnfolds);
  OnClick("get", [this] { Get(); });
  OnClick("close", [this] { Close(); });
}

// A game that ends before keeps it for the next result.
void WeaponPop::OnClose() { gameState().mAccount->WeaponPop = 1; }

void WeaponPop::Get() {
  constexpr int kPebble = GameTuning::Newbies_Reward_Weapon_Id;
  SetShown("get", false);  // the popup fades for a while
  if (const auto pebble = WeaponTable::Instance().GetItem(kPebble)) pebble->SetIsUnlock(1);
  gameState().mAccount->SelectedWeaponId = kPebble;
  GameFlow::PlaySound(GameConst::Sound_Unlock);
  Reports::Event(AnalyticsEventId::btn_newbies_reward_success);
  FadeClose();  // to the result: where to go on is the player's to say
}

}  // namespace skip
