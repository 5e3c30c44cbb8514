// The ways to the prize cards.

#include "engine/core/Engine.h"
#include "engine/ui/Image.h"
#include "guests/cards/CardFragments.h"
#include "guests/cards/CardRewardWnd.h"
#include "hub/GameFlow.h"
#include "hub/PebbleFlow.h"
#include "shell/MessageNames.h"
#include "shell/TextKeys.h"
#include "ui/result/SettlementWndNew.h"
#include "ui/widgets/UIWidget.h"

namespace skip {
namespace {

// How much of the next card has been found. A tap turns over a whole one.
class CardPanel : public UIWidget {
 public:
  bool onlyWhole = false;  // authored: unseen until then

  void OnCreated() override {
    engine().messages->Listen(MessageNames::RefreshCardFragmentCount, *this, &CardPanel::Refresh);
    OnClick("openCard", [this] { OnClickOpenCard(); });
    Refresh();
  }

 private:
  void Refresh() {
    const bool whole = record.IsWhole();
    const int fragments = std::min<int>(record.cardFragment, CardRecord::kWhole);
    SetShown("openCard", whole || !onlyWhole);
    SetShown("ready", whole);
    if (onlyWhole) return;
    whole ? SetWords("cardCount", TextKeys::Claim)
          : SetWords("cardCount", "{0}/{1}", fragments, CardRecord::kWhole);
    Need<Image>("cardFill").SetFillAmount(static_cast<float>(fragments) / CardRecord::kWhole);
  }
  void OnClickOpenCard() {
    if (!record.IsWhole()) return GameFlow::ShowToast("card_tip_1");
    if (auto* result = SettlementWndNew::GetWindow()) result->FinishReveal();
    record.OpenCardPanelCount += 1;
    GameFlow::OpenWnd<CardRewardWnd>([] { CardRewardWnd::Instance().onClickOpenCard(); });
  }

  CardRecord record;
};
const Registered<CardPanel> panel{"CardPanel", {Field("onlyWhole", &CardPanel::onlyWhole)}};

// The first two results that are looked at to the end bring a pebble as a gift.
class CardBigPrize : public Component {
 public:
  void OnCreated() override {
    engine().messages->Answer(MessageNames::ResultStands, *this, [] { return Offer(); });
  }

 private:
  static bool Offer() {
    CardRecord record;
    const WeaponRef pebble =
        WeaponTable::Instance().GetItem(GameFlow::GetNextUnlockWeaponId(WeaponData::kFirst));
    if (!pebble || record.OpenBigPrizeCardPanelCount >= 2) return false;
    record.OpenBigPrizeCardPanelCount += 1;
    GameFlow::OpenWnd<CardRewardWnd>([&pebble] { CardRewardWnd::Instance().ShowBigPrize(pebble); });
    return true;
  }
};
const Registered<CardBigPrize> bigPrize{"CardBigPrize"};

}  // namespace
}  // namespace skip
