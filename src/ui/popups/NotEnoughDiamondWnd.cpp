/*
 * Shows what the player wanted and its price beside the gems in the account, and offers a rewarded
 * advert that adds gems. InitData sets the price that ShowGems and IsEnough read. An
 * UpdateResource message redraws the count and closes the window once the price is covered, so
 * InitData has to come first: while price is 0, an account without gems already counts as enough.
 */
#include "ui/popups/NotEnoughDiamondWnd.h"

#include "data/account/PlayerAccount.h"
#include "data/state/GameState.h"
#include "data/tables/ShopTables.h"
#include "data/tables/SongTable.h"
#include "data/tables/WeaponTable.h"
#include "engine/ui/Image.h"
#include "hub/GameFlow.h"
#include "services/analytics/AnalyticHelper.h"
#include "shell/MessageNames.h"
#include "shell/TextKeys.h"
#include "ui/flights/TrackMoverManager.h"
#include "ui/parts/RewardIconData.h"
#include "ui/parts/UI3DItem.h"
#include "ui/text/Amount.h"
#include "ui/text/LocalizationText.h"

namespace skip {

static const RegisteredWindow<NotEnoughDiamondWnd> registered{"NotEnoughDiamondWnd"};

namespace {
constexpr int kReward = 60;  // gems for a house card
}

void NotEnoughDiamondWnd::OnCreate() {
  ScaleShow();
  for (const char* control : {"close", "later"}) OnClick(control, [this] { Close(); });
  OnClick("advert", [this] {
    if (IsEnough()) return Close();  // the gems are still on their way to the purse
    GameFlow::ShowRewardAd(RewardAdType::FreeDiamonds, {}, this, "not_enough_gems");
    AnalyticHelper::QVFireEvent(AnalyticsEventId::btn_shop_addiamond);
  });
  engine().messages->Listen(MessageNames::UpdateResource, Host(), [this] {
    ShowGems();
    if (IsEnough()) Close();  // what was wanted can be paid now
  });
}

void NotEnoughDiamondWnd::InitData(Kind kind, int id) {
  Need<LocalizationText>("headline")
      .ChangeKey(std::string(kind == Song ? TextKeys::SongHeadline : TextKeys::ItemHeadline));
  // Sets price before ShowGems, which prints it. With an id missing from its table this is not
  // called, and price stays as it was.
  const auto show = [this, id](RewardIconType type, int cost, const std::string& words) {
    RewardIconData(type, id).ShowOn(*this, "picture", "name");
    SetWords("description", words);
    price = cost;
    ShowGems();
  };
  if (kind == Surprise) {
    Need<Image>("picture").SetSprite("question");
    SetWords("name", TextKeys::Surprise);
    // Here the id is itself the price: InitData(Surprise, 200) asks for 200 gems.
    price = id;
    ShowGems();
  } else if (kind == Song) {
    if (const SongRef song = SongTable::Instance().GetItem(id))
      show(RewardIconType::Song, song->GetUnlockNum(0), song->Author);
  } else if (kind == Weapon) {
    if (const auto pebble = WeaponTable::Instance().GetItem(id)) {
      show(RewardIconType::Weapon, pebble->GetUnlockNum(0), "");
      // Writes to the same description as show, so it has to come after it.
      ShowBonus(*this, "description", *pebble);
    }
  } else if (const auto skin = ShopSkinTable::Instance().GetItem(id)) {
    show(RewardIconType::Skin, skin->cost, skin->desc);
  }
}

bool NotEnoughDiamondWnd::IsEnough() const { return gameState().mAccount->Gem >= price; }

void NotEnoughDiamondWnd::ShowGems() {
  SetText("gems", AmountText(gameState().mAccount->Gem) + " / " + AmountText(price));
}

void NotEnoughDiamondWnd::OnAdRewarded() {
  // Credited before the flight starts: 45 gems become 105, a price of 100 is covered at once, and
  // the advert button then only closes. The 8 is how many fly, not how many are paid.
  gameState().mAccount->Gem += kReward;
  TrackMoverManager::Instance().CreateDiamondOrReviveCoinTrackMover(TrackMoverManager::kGems, 8,
                                                                    Need("purse").Position());
}

}  // namespace skip
