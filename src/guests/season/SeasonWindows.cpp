/*
 * Fills the season's windows and answers their buttons. The gift window draws a row for each gift
 * in the table, and draws them again through OnSnowflakeNumChange, which it also calls itself for
 * the first filling. A row pays through GiftData::Receive and then redraws itself. From the gifts
 * the player can go on to the ranking, whose closing brings the hidden gift window back.
 */
#include "guests/season/SeasonWindows.h"

#include "data/tables/WeaponTable.h"
#include "engine/ui/Image.h"
#include "guests/season/SeasonTables.h"
#include "hub/GameFlow.h"
#include "shell/GameConst.h"
#include "shell/GameTuning.h"
#include "shell/core/Reports.h"
#include "shell/doors/Leaderboards.h"
#include "ui/parts/RewardIconData.h"
#include "ui/widgets/UIWidget.h"

namespace skip {

// --- what it is about

static const RegisteredWindow<ChristmasInfoWnd> info{"ChristmasInfoWnd"};

void ChristmasInfoWnd::OnCreate() {
  WinStyle = WinStyle + WindowStyle::KeepOriginal;
  ScaleShow();
  for (const char* control : {"later", "close", "ok"}) OnClick(control, [this] { Close(); });
}

// --- the ranking

static const RegisteredWindow<ChrisRankWnd> rank{"ChrisRankWnd"};

void ChrisRankWnd::OnCreate() {
  WinStyle = WinStyle + WindowStyle::KeepOriginal;
  ScaleShow();
  ChristmasData& season = ChristmasData::Instance();
  season.isFirstChrisRank = 0;
  for (const char* control : {"later", "close"}) OnClick(control, [this] { Close(); });
  if (!leaderboards().Available()) SetShown("ranking", false);
  OnClick("ranking", [] {
    GameFlow::ShowTotalLeaderboard(std::string(GameTuning::Rank_String_Android));
    Reports::Event(AnalyticsEventId::xmas_click_ranking_gamecenter);
  });
}

// --- the gifts

static const RegisteredWindow<XmasGiftWnd> gifts{"XmasGiftWnd"};

namespace {

// One gift: what it is, and how many snowflakes it waits for.
class GiftItem : public DataWidget<Held<GiftData>> {
 protected:
  void Initialize() override {
    OnClick("take", [this] {
      Data()->Receive();
      GameFlow::PlaySound(GameConst::Sound_Unlock);
      GameFlow::NotifyResourcesChanged();
      // Receiving need not change the snowflake number, so the row redraws itself here to swap the
      // button for the received mark.
      OnUpdate();
    });
  }
  void OnUpdate() override {
    const GiftData& gift = *Data();
    using enum RewardIconType;
    // Indexed by gift.Type, so the order must follow GiftType: 0 snowflakes, 1 revive coins, 2
    // gems. Type 3 has no entry and relies on its WeaponId being in the weapon table, which
    // GiftTable::IsHere asks for.
    constexpr RewardIconType kAmounts[] = {Snowflake, ReviveCoin, Diamond};
    const bool pebble = static_cast<bool>(WeaponTable::Instance().GetItem(gift.WeaponId));
    RewardIconData(pebble ? Weapon : kAmounts[gift.Type], gift.WeaponId, gift.Num)
        .ShowOn(*this, "picture", "amount");
    const int have = ChristmasData::Instance().SnowNum();
    const bool received = gift.IsReceived(), earned = have >= gift.TargetCount;
    // Capped at the target: 130 snowflakes for a gift of 100 read 100/100, while 40 read 40/100.
    SetText("need", std::to_string(std::min(have, gift.TargetCount)) + "/" +
                        std::to_string(gift.TargetCount));
    Need<Image>("bar").SetFillAmount(static_cast<float>(have) /
                                     static_cast<float>(gift.TargetCount));
    SetShown("take", earned && !received);
    SetShown("received", received);
    SetShown("daily", gift.IsDailyRefresh == 1);
    SetShown("limitedMark", gift.IsLimit == 1);
  }
};
const Registered<GiftItem> giftItem{"GiftItem"};

}  // namespace

void XmasGiftWnd::OnCreate() {
  WinStyle = WinStyle + WindowStyle::KeepOriginal;
  ScaleShow();
  for (const char* control : {"later", "close"}) OnClick(control, [this] { Close(); });
  OnClick("toRanking", [this] { OnClickGift(); });
  OnSnowflakeNumChange();
  ChristmasData::Instance().AddSnowflakeNumListener(*this);
}

void XmasGiftWnd::OnClose() { ChristmasData::Instance().RemoveSnowflakeNumListener(*this); }

// Rows are reused by position and made only when the children run out. With 2 children and 5
// gifts, the first two are refilled and three more are created.
void XmasGiftWnd::OnSnowflakeNumChange() {
  Object& gifts = Need("gifts");
  int row = 0;
  for (const auto& gift : GiftTable::Instance().GetAllItem()) {
    if (row == gifts.ChildCount()) UIWidget::Create<GiftItem>(&gifts);
    gifts.Child(row++).Get<GiftItem>()->SetData(gift);
  }
}

void XmasGiftWnd::OnClickGift() {
  // This window is hidden, not closed, so the ranking's close event can show it again. The Ref
  // covers the case that it is gone by then.
  GameFlow::OpenWnd<ChrisRankWnd>([this] {
    ChrisRankWnd::Instance().SetCloseEvent([self = Ref(this)] {
      if (self) self->Show();
    });
  });
  Hide();
  Reports::Event(AnalyticsEventId::xmas_btn_gift_press);
}

// --- what came out of it

static const RegisteredWindow<ReceivedTipWnd> received{"ReceivedTipWnd"};

void ReceivedTipWnd::Show(const std::string& content, std::string_view spriteName) {
  ReceivedTipWnd& tip = Instance();
  tip.Open();
  tip.SetText("content", content);
  tip.Need<Image>("icon").SetSprite(spriteName);
}

void ReceivedTipWnd::OnCreate() {
  WinStyle = WinStyle + WindowStyle::KeepOriginal;
  ScaleShow();
  for (const char* control : {"later", "ok"})
    OnClick(control, [this] {
      GameFlow::PlaySound(GameConst::Sound_Click);
      // Emptied before it is called, so it runs once and a new answer set from inside the call is
      // not wiped. Both buttons run it.
      if (const auto clicked = std::exchange(OnClickedOk, {})) clicked();
      Close();
    });
}

}  // namespace skip
