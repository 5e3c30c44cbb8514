/*
 * Fills a row with one card for each offer of type DanJi and keeps the worn or looked-at pebble in
 * its middle. The row calls back with the cell that is chosen, and the frame moves there from the
 * card before. Messages and the two buttons do not touch the frame themselves: they set the row's
 * index, and the callback does the rest.
 */
#include "guests/pebbleStrip/PebbleStrip.h"

#include <algorithm>

#include "data/account/PlayerAccount.h"
#include "data/state/GameState.h"
#include "data/tables/ShopTables.h"
#include "engine/core/Messages.h"
#include "engine/core/Registered.h"
#include "engine/core/Schedule.h"
#include "engine/ui/ScrollArea.h"
#include "guests/pebbleStrip/ComWeapon.h"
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
  // Offers that the comparer holds equal keep the order of the table.
  std::ranges::stable_sort(offers, ShopGroupComparer());
  for (const auto& offer : offers)
    UIWidget::Copy("parts/StripPebble", &content).Get<UIEquItem>()->SetData(offer);
  auto& row = *object().Get<UIAutoCenteredScrollView>();
  row.ShowList([this](Object& cell, int) {
    if (chosen) {  // nobody has touched the first one
      chosen->SetSelected(false);
      GameFlow::PlaySound(GameConst::Sound_Click);
    }
    chosen = cell.Get<ComWeapon>();
    chosen->SetSelected(true);
  });
  // The cards and the callback have to be in place by now, since this looks for the worn pebble
  // among the children and sets the index.
  ShowWorn();
  In(kUntilItJumps, [&row] { row.m_SlideSpeed = kJump; });
  Messages& messages = *engine().messages;
  messages.Listen(MessageNames::EquipWeapon, *this, [this](int) { ShowWorn(); });
  messages.Listen(MessageNames::LookAtPebble, *this, [this](int pebble) {
    if (object().IsActive()) BringToMiddle(pebble);  // else it is one of the shop's
  });
  for (const auto& [button, way] : {std::pair(&previous, -1), std::pair(&next, 1)})
    (*button)->clicked.Add(*this, [this, way = way] { Step(way); });
}

void PebbleStrip::Step(int way) {
  auto& row = *object().Get<UIAutoCenteredScrollView>();
  // With a target of 3, next asks for 4 and previous for 2.
  row.SetIndex(row.TargetIndex() + way);
}

// All cards are refreshed, not just the new one, because the pebble that was taken off has to lose
// its mark as well.
void PebbleStrip::ShowWorn() {
  for (Object* cell : object().Get<ScrollArea>()->Content()->Children())
    cell->Get<UIEquItem>()->ShowWeaponView();
  BringToMiddle(gameState().mAccount->SelectedWeaponId);
}

// The place among the children serves as the row's index, which holds because OnStarted copies one
// card for each offer. A pebble without a card leaves the row where it is.
void PebbleStrip::BringToMiddle(int pebble) {
  const Object& content = *object().Get<ScrollArea>()->Content();
  for (int i = 0; i < content.ChildCount(); ++i)
    if (content.Child(i).Get<UIEquItem>()->GetProductId() == pebble)
      object().Get<UIAutoCenteredScrollView>()->SetIndex(i);
}

}  // namespace skip
