#include "guests/pebbleStrip/PebbleStrip.h"

#include <algorithm>

#include "data/account/PlayerAccount.h"
#include "data/state/GameState.h"
#include "data/tables/ShopTables.h"
#include "engine/core/Messages.h"
#include "engine/core/Registered.h"
#include "engine/core/Schedule.h"
#include "engine/ui/ScrollArea.h"
#include "hub/GameFlow.h"
#include "shell/GameConst.h"
#include "shell/MessageNames.h"
#include "ui/lists/UIAutoCenteredScrollView.h"
#include "ui/shop/UIEquItem.h"

namespace skip {

static const Registered<PebbleStrip> registered{
    "PebbleStrip", {Field("previous", &PebbleStrip::previous), Field("next", &PebbleStrip::next)}};

namespace {
constexpr float kUntilItJumps = 1;  // seconds; until then the row glides to its place
constexpr float kJump = 99;
}  // namespace

void PebbleStrip::OnStarted() {
  Object& content = *object().Get<ScrollArea>()->Content();
  auto offers = ShopGroupTable::Instance().GetShopDataByType(ShopDataType::DanJi);
  std::ranges::stable_sort(offers, ShopGroupComparer());
  for (const auto& offer : offers)
    UIWidget::Copy("parts/StripPebble", &content).Get<UIEquItem>()->SetData(offer);
  auto& row = *object().Get<UIAutoCenteredScrollView>();
  row.ShowList([](Object&, int) { GameFlow::PlaySound(GameConst::Sound_Click); });
  ShowWorn();
  In(kUntilItJumps, [&row] { row.m_SlideSpeed = kJump; });
  engine().messages->Listen(MessageNames::EquipWeapon, *this, [this](int) { ShowWorn(); });
  for (const auto& [button, way] : {std::pair(&previous, -1), std::pair(&next, 1)})
    (*button)->clicked.Add(*this, [this, way = way] { Step(way); });
}

// From the last pebble on to the first.
void PebbleStrip::Step(int way) {
  auto& row = *object().Get<UIAutoCenteredScrollView>();
  const int count = object().Get<ScrollArea>()->Content()->ChildCount();
  row.SetIndex((row.TargetIndex() + way + count) % count);
}

void PebbleStrip::ShowWorn() {
  const int worn = gameState().mAccount->SelectedWeaponId;
  const Object& content = *object().Get<ScrollArea>()->Content();
  for (int i = 0; i < content.ChildCount(); ++i) {
    auto& card = *content.Child(i).Get<UIEquItem>();
    card.ShowWeaponView();
    if (card.GetProductId() == worn) object().Get<UIAutoCenteredScrollView>()->SetIndex(i);
  }
}

}  // namespace skip
