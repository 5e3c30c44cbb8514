// The season's songs on their cards.

#include <algorithm>

#include "data/tables/SongTable.h"
#include "engine/core/Registered.h"
#include "engine/ui/Toggle.h"
#include "guests/season/ChristmasData.h"
#include "ui/menu/UISongItem.h"

namespace skip {
namespace {

// Snowflakes open the song of the season. Until there are enough it can be played
// once for a house card. All other songs are as ever.
class UISongItemChris : public UISongItem, public ISnowflakeNumListener {
 public:
  void OnSnowflakeNumChange() override {
    if (Data()) Refresh();
  }
  void OnClickCard() override { Waits() ? OnClickTryEnter() : UISongItem::OnClickCard(); }

 protected:
  void Initialize() override {
    UISongItem::Initialize();
    ChristmasData::Instance().AddSnowflakeNumListener(*this);
  }

  void ShowLock() override {
    const int have = ChristmasData::Instance().SnowNum(), need = Data()->EventUnlockNum;
    const bool earned = ChristmasData::Instance().IsEarned(*Data());
    if (earned) Data()->SetIsUnLock(1);
    UISongItem::ShowLock();
    SetShown("snow", Waits());
    if (earned) return Shine();
    if (!Waits()) return;
    ShowWaysIn(SongStyle(SongStyle::snowUnlock));
    SetText("snowNum", std::to_string(have) + "/" + std::to_string(need));
  }

  std::string_view Background() const override {
    return Waits() ? "BgEvent" : UISongItem::Background();
  }

 private:
  bool Waits() const { return ChristmasData::Instance().WaitsForSnow(*Data()); }
};
const Registered<UISongItemChris> ofSeason{"UISongItemChris"};

// A song that is a present of the season: a quiet pause opens it for good.
class UISongItemEventAd : public UISongItem {
 protected:
  SongLockType Lock() const override {
    return ChristmasData::Instance().DuringChristmas() ? SongLockType::ADUnlock
                                                       : UISongItem::Lock();
  }
  std::string_view Background() const override { return "BgEvent"; }
};
const Registered<UISongItemEventAd> present{"UISongItemEventAd"};

// On the season's tab: who comes home with enough snowflakes for a song sees it open.
class UnlockPosition : public Component {
 public:
  void OnStarted() override {
    const SongList songs = SongTable::Instance().GetTabSongs(SongTab::Festival);
    const auto earned = [](const SongRef& song) {
      return ChristmasData::Instance().IsEarned(*song);
    };
    if (std::ranges::any_of(songs, earned)) object().Get<Toggle>()->SetOn(true);
  }
};
const Registered<UnlockPosition> position{"UnlockPosition"};

}  // namespace
}  // namespace skip
