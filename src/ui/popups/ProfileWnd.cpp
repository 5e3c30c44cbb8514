/*
 * Fills the profile page once, on opening: four counts with bars, and a shelf of pebbles. OnCreate
 * builds one pebble list and uses it for the count of owned ones, their total and the shelf, where
 * a position in the list is also the index of a cell. The figures pass through
 * PlayerProfileHolder, which OnClose clears again.
 */
#include "ui/popups/ProfileWnd.h"

#include <algorithm>

#include "data/account/PlayerAccount.h"
#include "data/account/PlayerProfile.h"
#include "data/state/GameState.h"
#include "data/tables/ShopTables.h"
#include "data/tables/SongTable.h"
#include "data/tables/WeaponTable.h"
#include "engine/ui/Rect.h"
#include "hub/GameFlow.h"
#include "services/analytics/AnalyticHelper.h"
#include "shell/GameConst.h"
#include "ui/lists/UIAutoCenteredScrollView.h"
#include "ui/parts/UIBaseIcon.h"
#include "ui/shop/PebbleDeals.h"
#include "ui/text/Amount.h"

namespace skip {

static const RegisteredWindow<ProfileWnd> registered{"ProfileWnd"};

namespace {

constexpr float kEdges = 12;  // of a bar's track, both together

// Pebbles on the shelf, not the packs of gems beside them.
std::vector<WeaponRef> ShelfPebbles() {
  std::vector<WeaponRef> pebbles;
  // Keeps the shop's order. An offer whose productID is no number, or one the weapon table does
  // not know, is passed over.
  for (const auto& offer : ShopGroupTable::Instance().GetShopDataByType(ShopDataType::DanJi)) {
    const auto id = ParseInt(offer->productID);
    if (const WeaponRef pebble = id ? WeaponTable::Instance().GetItem(*id) : nullptr)
      pebbles.push_back(pebble);
  }
  return pebbles;
}

bool IsOwned(const WeaponRef& pebble) {
  // A pebble whose lock is OPEN counts as owned even if it was never marked unlocked.
  return pebble->IsUnlock() == 1 || pebble->Opens() == ItemLockType::OPEN;
}

PlayerProfile ProfileOf(const PlayerAccount& account, const std::vector<WeaponRef>& pebbles) {
  const SongTable& songs = SongTable::Instance();
  return {account.Name,
          ShortDateText(gameState().FirstOpenDate),
          {{"stars", songs.StarsWon()},
           {"crowns", songs.CrownsWon()},
           {"songs", songs.GetUnLockSongsNum()},
           {"pebbles", static_cast<int>(std::ranges::count_if(pebbles, IsOwned))}}};
}

}  // namespace

void ProfileWnd::OnCreate() {
  WinStyle = WindowStyle::HideResources | WindowStyle::Background;
  OnClick("close", [this] { Close(); });
  AnalyticHelper::QVFireEvent(AnalyticsEventId::show_profile);

  PlayerAccount& account = *gameState().mAccount;
  // Has to come before ProfileOf, which takes the name from the account.
  if (account.Name == AccountRecord::Read().Name) account.Name = MakeRandomName();
  const std::vector<WeaponRef> pebbles = ShelfPebbles();
  PlayerProfileHolder::Instance().OnPlayerData(ProfileOf(account, pebbles));
  const PlayerProfile& profile = *PlayerProfileHolder::Instance().Data();
  SetText("name", "# " + profile.nickName);
  // Year, month and day: each language has an order of its own.
  const std::string& since = profile.createdData;
  // Cuts by position: a text like 2031-04-09 gives 2031, 04 and 09. With fewer than 8 characters
  // substr would throw.
  SetWords("status", "profile_status", since.substr(0, 4), since.substr(5, 2), since.substr(8, 2));
  const int songs = SongTable::Instance().GetAllCount(), all = static_cast<int>(pebbles.size());
  // A song counts for up to 3 stars and 3 crowns, so 10 songs make 30 of each. The row names are
  // keys of scores as well as names of widgets, so ProfileOf must use the same ones.
  for (const auto& [row, most] : {std::pair("stars", 3 * songs), std::pair("crowns", 3 * songs),
                                  std::pair("songs", songs), std::pair("pebbles", all)})
    ShowRow(row, std::min(profile.scores.at(row), most), most);
  ShowShelf(pebbles);
}

void ProfileWnd::OnClose() { PlayerProfileHolder::Instance().ClearAll(); }

void ProfileWnd::ShowRow(const std::string& row, int value, int most) {
  SetText(row + "Count", AmountText(value) + " / " + AmountText(most));
  Rect& bar = Need(row + "Bar").EnsureRect();
  const float whole = Need(row).Find("track")->EnsureRect().Width() - kEdges;
  // A track 212 wide leaves 200 for the bar, so 15 of 30 makes it 100 wide. With most at 0 the bar
  // is empty and nothing is divided by zero.
  const float share = most > 0 ? static_cast<float>(value) / static_cast<float>(most) : 0;
  bar.SetSize({whole * share, bar.Height()});
}

void ProfileWnd::ShowShelf(const std::vector<WeaponRef>& pebbles) {
  auto& shelf = Need<UIAutoCenteredScrollView>("shelf");
  for (const WeaponRef& pebble : pebbles) {
    // Counted before the copy is added, so the first pebble gets 0; this matches the list only if
    // cells starts out empty.
    const int index = Need("cells").ChildCount();
    auto& icon = UIWidget::Attach<UIBaseIcon>(UIWidget::Copy("parts/ShelfPebble", &Need("cells")));
    RewardIconData shown(RewardIconType::Weapon, pebble->Id);
    if (pebble->isWenHao()) shown.mIconImgName = "question";
    icon.SetIconData(shown);
    icon.SetGray(!IsOwned(pebble));
    icon.AddClickListener([this, pebble, index] { OnClickPebble(pebble, index); });
  }
  // The list is captured by value because the shelf may call back after this method has returned.
  shelf.ShowList([this, pebbles](Object&, int index) {
    const WeaponRef& pebble = pebbles.at(index);
    SetWords("pebbleName", pebble->Name);
    SetShown("worn", StateOf(*pebble) == PebbleState::Worn);
  });
  const auto worn = std::ranges::find_if(
      pebbles, [](const WeaponRef& pebble) { return StateOf(*pebble) == PebbleState::Worn; });
  if (worn != pebbles.end()) shelf.SetIndex(static_cast<int>(worn - pebbles.begin()));
}

// It comes to the middle, and who owns it throws it from now on.
void ProfileWnd::OnClickPebble(const WeaponRef& pebble, int index) {
  // A pebble that is already worn or not owned is only moved to the middle.
  if (StateOf(*pebble) == PebbleState::Owned) {
    gameState().mAccount->SelectedWeaponId = pebble->Id;
    GameFlow::PlaySound(GameConst::Sound_Unlock);
  }
  Need<UIAutoCenteredScrollView>("shelf").SetIndex(index);
}

// Up to six digits; a 9 is never among them.
std::string ProfileWnd::MakeRandomName() {
  int name = 0;
  // Six rounds from the units up, each with a digit from 0 to 8. Drawing 5, 0, 3, 0, 0, 0 gives
  // 305, as leading zeros vanish.
  for (int place = 1; place < 1000000; place *= 10) name += place * engine().random.Below(9);
  return std::to_string(name);
}

}  // namespace skip
