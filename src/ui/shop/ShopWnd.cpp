#include "ui/shop/ShopWnd.h"

#include <algorithm>

#include "data/state/GameState.h"
#include "data/tables/ShopTables.h"
#include "engine/render/Camera.h"
#include "engine/ui/Toggle.h"
#include "hub/GameFlow.h"
#include "hub/PebbleFlow.h"
#include "services/analytics/AnalyticHelper.h"
#include "shell/MessageNames.h"
#include "ui/popups/NotEnoughDiamondWnd.h"
#include "ui/result/DiscoverBallWnd.h"
#include "ui/shop/PebbleDeals.h"
#include "ui/shop/UIDiamAndCoinItem.h"
#include "ui/shop/UIDiamondPromItem.h"
#include "ui/shop/UIEquGroup.h"
#include "ui/shop/UIShopTabMenus.h"
#include "ui/shop/UIWornPebble.h"
#include "ui/text/Amount.h"
#include "ui/widgets/EventTriggerListener.h"
#include "ui/widgets/UIMainMenu.h"
#include "ui/windows/Backgrounds.h"
#include "ui/windows/UIRoot.h"

namespace skip {

class PrepareWnd;

static const RegisteredWindow<ShopWnd> registered{"ShopWnd"};

using enum AnalyticsEventId;

namespace {
constexpr int kSurprise = 500;  // gems

// The first that chance may bring. The draw itself can name one before it, which has to be earned.
int FirstSurprise(const std::vector<int>& weights) {
  return static_cast<int>(std::ranges::upper_bound(weights, 0) - weights.begin());
}
}  // namespace

void ShopWnd::OnCreate() {
  WinStyle =
      WinStyle + WindowStyle::Background + WindowStyle::ShowResources + WindowStyle::MainMenu;
  BackgroundExtWnd::Setbg(nullptr);
  GameFlow::TryWeaponOver();  // what was lent may have run out meanwhile
  engine().messages->Listen(MessageNames::UpdataShop, Host(), [this](int previous, int worn) {
    Need<UIEquGroup>("pebbles").Refresh(previous, worn);
    RefshRandomBtn();
  });
  engine().messages->Listen(MessageNames::UnlockEquipUI, Host(), [this](int won) {
    // It is no longer among the closed ones. Who sees the shelf finds it where it was.
    if (CurrenPage == kGems) Need<UIEquGroup>("pebbles").Movefresh(won);
  });
  engine().messages->Listen(MessageNames::UpdataAllSkinAndWeapon, Host(), [this] { OnShow(); });

  UIWidget::Attach<UIWornPebble>(Need("worn"));
  UIWidget::Attach<UIDiamondPromItem>(Need("freeGems"));
  BindPages();
  OnClick("random", [this] { OnRandomClick(); });
  OnClick("back", [this] { GoBack(); });
  SetText("randomPrice", AmountText(kSurprise));
  ChangeBtnStay(kPebbles);
  RefshRandomBtn();

  gameState().isOpenedShop = gameState().isUnLockShop = true;
  if (std::exchange(gameState().InShopWeaponRedPointAppear, false))
    GameFlow::pebbleDays().InShopRedPoint = Now();
  UIRoot::Instance()->MainMenu().HideShopTag();
}

void ShopWnd::BindPages() {
  UIWidget::Attach<UIShopTabMenus>(Need("tabs")).onToggleChange = [this](int tab) {
    ShowPage(tab == 0 ? kPebbles : kGems);
  };
  for (const auto& [tab, event] :
       {std::pair{"tabPebbles", btn_shop_weapontab_left}, std::pair{"tabGems", Btn_shop_Promotion}})
    EventTriggerListener::Get(Need(tab)).onPointerClick = [event = event](const PointerEvent&) {
      AnalyticHelper::QVFireEvent(event);
    };
  // Two pages form a ring: from the gems either way leads to the pebbles.
  for (const auto& [arrow, event] : {std::pair{"pageLeft", btn_shop_weapontab_left},
                                     std::pair{"pageRight", btn_shop_weapontab_right}})
    OnClick(arrow, [this, event = event] {
      AnalyticHelper::QVFireEvent(event);
      ChangeBtnStay(kPebbles);
    });
}

// Since the last visit a level may have been reached, or a trial may have ended.
void ShopWnd::OnShow() {
  if (!WndObject()) return;
  if (!adverts().AreOffered()) ChangeBtnStay(kPebbles);  // nothing is to be had on the other page
  GameFlow::TryWeaponOver();
  auto& shelf = Need<UIEquGroup>("pebbles");
  shelf.SetData(shelf.Data());
  Need<UIWornPebble>("worn").ShowWorn();
  RefshRandomBtn();
}

void ShopWnd::OnActive() {
  Window::OnActive();
  AnalyticHelper::QVFireEvent(show_ShopWnd);
}

// --- pages

void ShopWnd::ChangeBtnStay(int page) {
  if (page == kPebbles || page == kGems)
    Need<Toggle>(page == kGems ? "tabGems" : "tabPebbles").SetOn(true);
}

void ShopWnd::ShowPage(int page) {
  if (std::exchange(CurrenPage, page) == page) return;
  for (const char* part : {"worn", "pebblePage"}) SetShown(part, page == kPebbles);
  SetShown("gemPage", page == kGems);
  if (page == kGems) gameState().ShopVipRedPoint = true;
  SetShown("gemsDot", !gameState().ShopVipRedPoint);
  const auto fill = [](auto& group, ShopDataType type) {
    if (group.Data().empty()) group.SetData(ShopGroupTable::Instance().GetShopDataByType(type));
  };
  if (page == kPebbles)
    fill(Need<UIEquGroup>("pebbles"), ShopDataType::DanJi);
  else
    fill(Need<UIDiamAndCoinGroup>("packs"), ShopDataType::diamond);
}

// --- a surprise from the lake

// As long as it can bring one pebble or another: the last one is to be had for its own price.
void ShopWnd::RefshRandomBtn() {
  const std::vector<int> weights = GameFlow::GetNotUnlockArea(kPebbles);
  const int first = FirstSurprise(weights);
  SetShown("random", first < std::ssize(weights) && weights[first] < weights.back());
}

void ShopWnd::OnRandomClick() {
  const int drawn = GameFlow::GetRandomUnlockIdQv(kPebbles);
  if (drawn < 0) return;
  const int place = std::max(drawn, FirstSurprise(GameFlow::GetNotUnlockArea(kPebbles)));
  const WeaponRef found = GameFlow::GetWeaponIdByIndex(place, kPebbles);
  if (!GameFlow::PayCost(CostType::Gem, kSurprise))
    return GameFlow::OpenWnd<NotEnoughDiamondWnd>(
        [] { NotEnoughDiamondWnd::Instance().InitData(NotEnoughDiamondWnd::Surprise, kSurprise); });
  PebbleDeals::Keep(found, kSurprise);
  gameState().RanDomUnlockId = found->Id;
  AnalyticHelper::QVEquipEvent(btn_shop_random, std::to_string(found->Id));
  GameFlow::OpenWnd<DiscoverBallWnd>([found] { DiscoverBallWnd::Instance().Init(found); });
}

// --- from a song and back

void ShopWnd::ShowWayBack() {
  WinStyle = WinStyle - WindowStyle::MainMenu;
  UIRoot::Instance()->MainMenu().Hide();
  SetShown("back", true);
  if (Camera* road = Camera::Main())
    road->SetEnabled(false);  // the calm lake lies behind the shelf
  GameFlow::Hide<PrepareWnd>();
}

// Only who asks for it comes back: a shop that closes with its song leads nowhere.
void ShopWnd::GoBack() {
  if (Camera* road = Camera::Main()) road->SetEnabled(true);
  GameFlow::OpenWnd<PrepareWnd>();
  Close();
  AnalyticHelper::QVFireEvent(btn_shop_back);
}

}  // namespace skip
