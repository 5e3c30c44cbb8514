#include "ui/popups/ProfileWnd.h"

#include <algorithm>

#include "data/account/PlayerAccount.h"
#include "data/account/PlayerProfile.h"
#include "data/state/GameState.h"
#include "data/tables/ShopTables.h"
#include "data/tables/SongTable.h"
#include "data/tables/WeaponTable.h"
#include "engine/ui/Rect.h"
#include "services/analytics/AnalyticHelper.h"
#include "ui/text/Amount.h"

namespace skip {

static const RegisteredWindow<ProfileWnd> registered{"ProfileWnd"};

namespace {

constexpr float kEdges = 12;  // of a bar's track, both together

// Pebbles on the shelf, not the packs of gems beside them.
std::pair<int, int> OwnedPebbles() {
  int owned = 0, all = 0;
  for (const auto& offer : ShopGroupTable::Instance().GetShopDataByType(ShopDataType::DanJi)) {
    const auto id = ParseInt(offer->productID);
    const WeaponRef pebble = id ? WeaponTable::Instance().GetItem(*id) : nullptr;
    if (!pebble) continue;
    ++all;
    owned += pebble->IsUnlock() == 1 || pebble->UnlockType == 0;
  }
  return {owned, all};
}

}  // namespace

void ProfileWnd::OnCreate() {
  WinStyle = WindowStyle::HideResources | WindowStyle::Background;
  OnClick("close", [this] { Close(); });
  AnalyticHelper::QVFireEvent(AnalyticsEventId::show_profile);

  PlayerAccount& account = *gameState().mAccount;
  if (account.Name == AccountRecord::Read().Name) account.Name = MakeRandomName();
  const SongTable& songs = SongTable::Instance();
  PlayerProfile profile;
  profile.nickName = account.Name.Get();
  const auto show = [&](const char* row, int value, int most) {
    profile.scores[row] = value;
    ShowRow(row, std::min(value, most), most);
  };
  SetText("name", "# " + profile.nickName);
  show("stars", account.TotalStar, 3 * songs.GetAllCount());
  show("crowns", account.TotalCrown, 3 * songs.GetAllCount());
  show("songs", songs.GetUnLockSongsNum(), songs.GetAllCount());
  const auto [owned, all] = OwnedPebbles();
  show("pebbles", owned, all);
  PlayerProfileHolder::Instance().OnPlayerData(std::move(profile));
}

void ProfileWnd::ShowRow(const std::string& row, int value, int most) {
  SetText(row + "Count", AmountText(value) + " / " + AmountText(most));
  Rect& bar = Need(row + "Bar").EnsureRect();
  const float whole = Need(row).Find("track")->EnsureRect().Width() - kEdges;
  const float share = most > 0 ? static_cast<float>(value) / static_cast<float>(most) : 0;
  bar.SetSize({whole * share, bar.Height()});
}

// Up to six digits; a 9 is never among them.
std::string ProfileWnd::MakeRandomName() {
  int name = 0;
  for (int place = 1; place < 1000000; place *= 10) name += place * engine().random.Below(9);
  return std::to_string(name);
}

}  // namespace skip
