#include "ui/result/DiscoverBallWnd.h"

#include "data/account/PlayerAccount.h"
#include "data/state/GameState.h"
#include "effects/scenery/Rotators.h"
#include "engine/core/Log.h"
#include "engine/core/Prototype.h"
#include "gameplay/loading/GameSceneSetup.h"
#include "hub/GameFlow.h"
#include "resources/loaders/WeaponModelLoader.h"
#include "services/analytics/AnalyticDataHelper.h"
#include "services/analytics/AnalyticHelper.h"
#include "shell/FixedKeys.h"
#include "shell/GameConst.h"
#include "shell/TextKeys.h"
#include "ui/text/LocalizationText.h"

namespace skip {

static const RegisteredWindow<DiscoverBallWnd> registered{"DiscoverBallWnd"};

void DiscoverBallWnd::OnCreate() {
  WinStyle = WinStyle + WindowStyle::KeepOriginal;
  gameState().isUnLockShop = true;
  OnClick("take", [this] { OnClickTake(); });
  OnClick("close", [this] { Close(); });
}

void DiscoverBallWnd::Init(const WeaponRef& found) {
  if (!found) {
    Log::Error("A pebble was found that no table knows");
    return Close();
  }
  weapon = found;
  weapon->SetisWenHao(false);
  const std::string id = std::to_string(weapon->Id);
  Need<LocalizationText>("pebbleName").ChangeKey(std::string(SharedTexts::WeaponNamePrefix) + id);
  if (Object* frame = Need("ranks").Find(weapon->SkinRank)) frame->SetActive(true);
  ShowModel();

  asksForCard = OpenNum() >= 2 && weapon->IsUnlock() == 0;
  SetShown("cardMark", asksForCard);
  if (!asksForCard) weapon->SetIsUnlock(1);
}

void DiscoverBallWnd::ShowModel() {
  const auto& models = WeaponModelLoader::Instance().weaponDic;
  const auto known = models.find(weapon->Info);
  if (known == models.end() || !known->second)
    return Log::Error("The pebble " + weapon->Info + " has no model to show");
  Object& model = known->second->Instantiate(&Need("model"));
  if (auto* turning = model.GetBelow<Rotator>()) turning->ShopRun();
}

void DiscoverBallWnd::OnClickTake() {
  if (!asksForCard) {
    AnalyticDataHelper::Track("pebble_found", {{"how", "gift"}, {"pebble", weapon->Id}});
    return GetBall();
  }
  GameFlow::ShowRewardAd(RewardAdType::Continue, {}, this, "pebble_found");
}

void DiscoverBallWnd::OnAdRewarded() {
  AnalyticDataHelper::Track("pebble_found", {{"how", "card"}, {"pebble", weapon->Id}});
  AnalyticHelper::QVFireEvent(AnalyticsEventId::adv_show_success, {{"place", "pebble_found"}});
  GetBall();
}

void DiscoverBallWnd::GetBall() {
  weapon->SetIsUnlock(1);
  gameState().mAccount->SelectedWeaponId = weapon->Id;
  GameSceneSetup::ChangeGameGun(weapon->Id);  // in a song that is loaded, too
  GameFlow::PlaySound(GameConst::Sound_Unlock);
  Close();
}

}  // namespace skip
