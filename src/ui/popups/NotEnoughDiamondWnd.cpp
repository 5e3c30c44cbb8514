#include "ui/popups/NotEnoughDiamondWnd.h"

#include "data/account/PlayerAccount.h"
#include "data/state/GameState.h"
#include "data/tables/ShopTables.h"
#include "data/tables/SongTable.h"
#include "data/tables/WeaponTable.h"
#include "engine/ui/Image.h"
#include "hub/GameFlow.h"
#include "shell/MessageNames.h"
#include "shell/TextKeys.h"
#include "ui/flights/TrackMoverManager.h"
#include "ui/sprites/SpriteManager.h"
#include "ui/text/Amount.h"
#include "ui/text/LanguageManager.h"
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
    GameFlow::ShowRewardAd(RewardAdType::FreeDiamonds, {}, this, "not_enough_gems");
  });
  engine().messages->Listen(MessageNames::UpdateResource, Host(), [this] { ShowGems(); });
}

void NotEnoughDiamondWnd::InitData(Kind kind, int id) {
  Need<LocalizationText>("headline")
      .ChangeKey(std::string(kind == Song ? TextKeys::SongHeadline : TextKeys::ItemHeadline));
  const auto show = [this](const SpriteRef& picture, const std::string& name,
                           const std::string& description, int cost) {
    Need<Image>("picture").SetSprite(picture);
    SetText("name", name);
    SetText("description", description);
    price = cost;
    ShowGems();
  };
  const auto words = [](const std::string& key) { return Localization::Name(key); };
  if (kind == Surprise) {
    show(SpriteManager::GetSprite("question"), words(std::string(TextKeys::Surprise)), "", id);
  } else if (kind == Song) {
    if (const SongRef song = SongTable::Instance().GetItem(id))
      show(SpriteManager::GetCover(song->Cover), song->Name, song->Author, song->GetUnlockNum(0));
  } else if (kind == Weapon) {
    if (const auto pebble = WeaponTable::Instance().GetItem(id))
      show(SpriteManager::GetSprite(pebble->IconStr), words(pebble->Name), "",
           pebble->GetUnlockNum(0));
  } else if (const auto skin = ShopSkinTable::Instance().GetItem(id)) {
    show(SpriteManager::GetSprite(skin->imageName), words(skin->Title), words(skin->desc),
         skin->cost);
  }
}

void NotEnoughDiamondWnd::ShowGems() {
  SetText("gems", AmountText(gameState().mAccount->Gem) + " / " + AmountText(price));
}

void NotEnoughDiamondWnd::OnAdRewarded() {
  gameState().mAccount->Gem += kReward;
  TrackMoverManager::Instance().CreateDiamondOrReviveCoinTrackMover(
      TrackMoverManager::kGems, 8, Need("purse").Position(), GameFlow::NotifyResourcesChanged);
}

}  // namespace skip
