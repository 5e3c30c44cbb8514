/*
 * Takes a click on "enter" to the scan for music. While adverts are offered, the click only asks
 * for a rewarded one, with this object as its receiver, and the scan is left to OnAdRewarded.
 */
#include "ui/ownsongs/DIYSongTipsItem.h"

#include "hub/GameFlow.h"
#include "services/analytics/AnalyticHelper.h"

namespace skip {

static const Registered<DIYSongTipsItem> registered{"DIYSongTipsItem"};

void DIYSongTipsItem::Initialize() {
  OnClick("enter", [this] { BtnAdEnterClick(); });
}

void DIYSongTipsItem::BtnAdEnterClick() {
  if (!adverts().AreOffered()) return GameFlow::GetPerMissionScanning();
  AnalyticHelper::QVFireEvent(AnalyticsEventId::btn_Custom_song_adv);
  GameFlow::ShowRewardAd(RewardAdType::UnlockSong, {}, this, "own_song");
}

void DIYSongTipsItem::OnAdRewarded() {
  AnalyticHelper::QVFireEvent(AnalyticsEventId::btn_Custom_song_adv_success);
  GameFlow::GetPerMissionScanning();
}

}  // namespace skip
