/*
 * Counts the adverts of the day, shows how near the next gift is, and unlocks the gift at every
 * third one while the daily quota lasts. OnCreate does this in a fixed order: it settles whether a
 * gift is due, chooses the offer, fills in the window and hides the gift below the screen. The
 * filling of the latest dot then brings the gift up. offeredSkin and offeredSong hold the offer,
 * at most one of them set, and the buttons act on them later.
 */
#include "guests/adverts/ADIFreeRewardWnd.h"

#include "data/account/PlayerAccount.h"
#include "data/state/GameState.h"
#include "engine/core/Tween.h"
#include "engine/render/ParticleSystem.h"
#include "engine/ui/Image.h"
#include "engine/ui/Rect.h"
#include "engine/ui/UiTweens.h"
#include "hub/GameFlow.h"
#include "hub/SongFlow.h"
#include "services/analytics/AnalyticDataHelper.h"
#include "shell/GameConst.h"
#include "shell/TextKeys.h"
#include "ui/menu/EnterSong.h"
#include "ui/menu/MainUIWnd.h"
#include "ui/menu/TryPlaySong.h"
#include "ui/parts/RewardIconData.h"
#include "ui/parts/UI3DItem.h"
#include "ui/text/LocalizationText.h"

namespace skip {

class SettlementWndNew;

static const RegisteredWindow<ADIFreeRewardWnd> registered{"ADIFreeRewardWnd"};

void ADIFreeRewardWnd::OnCreate() {
  GameState& state = gameState();
  ScaleShow();
  state.DailyADICount += 1;
  // Steps run 1, 2, 3 and begin again: the 4th advert gives (4 - 1) % 3 + 1 = 1.
  const int count = state.DailyADICount, step = (count - 1) % kSteps + 1;
  const bool given = isGiven =
      step == kSteps && state.DailyRewardCount < GameState::DailyMaxRewardCount;
  // The offer is chosen before ShowSkinUnlockPanel flips below, because the flip already selects
  // the kind of the next gift. On the steps without a gift it stays as it is, so the preview shows
  // the kind that is to come.
  ChooseOffer();
  if (given) {
    state.DailyRewardCount += 1;
    state.ShowSkinUnlockPanel = 1 - state.ShowSkinUnlockPanel;
  }
  ShowOffer(given);
  MovePanel(0);
  ShowProgress(step);
  // Rounded up, so that adverts 1 to 3 show 1 and the 4th, with (4 + 2) / 3, shows 2.
  SetText("rewardCount", std::to_string((count + kSteps - 1) / kSteps) + "/" +
                             std::to_string(GameState::DailyMaxRewardCount));
  const auto click = [this](const char* control, auto action) {
    OnClick(control, [control, action] {
      AnalyticDataHelper::Track("adi_free_reward_button", {{"button", control}});
      action();
    });
  };
  for (const char* control : {"later", "close"}) click(control, [this] { Close(); });
  // Between two songs the next one begins with the new pebble.
  const bool afterSong = GameFlow::Exist<SettlementWndNew>();
  if (afterSong)
    Need("equip").GetBelow<LocalizationText>(true)->ChangeKey(std::string(TextKeys::RewardPlay));
  click("equip", [this, afterSong] {
    gameState().mAccount->SelectedWeaponId = offeredSkin->Id;
    Close();
    if (afterSong) EnterSong(GameFlow::GetNextUnlockMusic2());
  });
  click("play", [this] { EnterSong(offeredSong); });
  click("listen", [this] { Listen(); });
  AnalyticDataHelper::Track("adi_free_reward", {{"count", count}});
}

// ShowSkinUnlockPanel decides only when there is both a pebble and a song to win. If one kind has
// run out the other is offered each time, and if both have, the offer stays empty.
void ADIFreeRewardWnd::ChooseOffer() {
  offeredSkin = WeaponTable::Instance().GetNextUnlockedItem();
  offeredSong = SongTable::Instance().GetUnLockADSong();
  if (!offeredSkin || !offeredSong) return;
  if (gameState().ShowSkinUnlockPanel == 0)
    offeredSong = nullptr;
  else
    offeredSkin = nullptr;
}

void ADIFreeRewardWnd::ShowOffer(bool given) {
  if (offeredSkin) {
    RewardIconData(RewardIconType::Weapon, offeredSkin->Id).ShowOn(*this, "picture", "itemName");
    if (given) offeredSkin->SetIsUnlock(1);
  } else if (offeredSong) {
    RewardIconData(RewardIconType::Song, offeredSong->SongId).ShowOn(*this, "picture", "itemName");
    if (given) offeredSong->SetIsUnLock(1);
  }
  if (given) {
    GameFlow::PlaySound(GameConst::Sound_Unlock);
    MainUIWnd::UpdateAllSong();  // it may stand there
  }
  SetShown("ranks", offeredSkin != nullptr);
  if (offeredSkin) ShowRank(Need("ranks"), *offeredSkin);
  SetShown("listen", offeredSong != nullptr);
  if (given && offeredSong) Listen();
  // Before it is won the gift is only a grey preview. The two buttons below need both the gift and
  // its kind, so their actions can rely on offeredSkin or offeredSong being set.
  UIWidget::SetGray(Need("offer"), !given);
  SetShown("equip", given && offeredSkin);
  SetShown("play", given && offeredSong);
  constexpr float kWithoutButton = 870;
  if (!given) Need("box").GetRect()->SetSize({Need("box").GetRect()->Width(), kWithoutButton});
}

// The latest one fills up while one looks.
void ADIFreeRewardWnd::ShowProgress(int step) {
  for (int dot = 1; dot <= kSteps; ++dot) SetShown("dot" + std::to_string(dot), dot <= step);
  auto& latest = Need<Image>("dot" + std::to_string(step));
  latest.SetFillAmount(0);
  Animate(
      latest, [&latest] { return latest.FillAmount(); },
      [&latest](float now) { latest.SetFillAmount(now); }, 1, 1)
      .OnComplete([this] {
        // The window may have been closed while the dot was filling.
        if (WndObject()) MovePanel(1);
      });
}

// The gift waits below the screen (0), and comes once that dot is full (1).
void ADIFreeRewardWnd::MovePanel(int step) {
  Rect& gift = Need("offer").EnsureRect();
  if (step == 0) {
    // Step 0 remembers the resting place that step 1 slides back to, so it has to come first.
    place = gift.AnchoredPosition();
    return gift.SetAnchoredPosition({place.x, place.y - Rect::canvasSize.y});
  }
  SlideTo(Need("offer"), place, 0.3f).In(Ease::OutQuad).OnComplete([this] {
    if (WndObject() && isGiven) Need<ParticleSystem>("unlockEffect").Play();
  });
}

void ADIFreeRewardWnd::Listen() {
  // Read before the switch, since the same button starts and ends the listening; the icon then
  // shows what the next tap will do.
  const bool heard = gameState().mAuditionId == offeredSong->SongId;
  heard ? TryPlaySong::Instance().EndListening() : TryPlaySong::Instance().Listen(offeredSong);
  Need<Image>("listenIcon").SetSprite(heard ? "volume" : "pause");
}

// Otherwise the sample could play on after the window is gone.
void ADIFreeRewardWnd::OnClose() { TryPlaySong::Instance().EndListening(); }

}  // namespace skip
