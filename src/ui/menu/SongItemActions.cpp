// What the taps on a song card do.

#include "data/state/GameState.h"
#include "services/analytics/AnalyticHelper.h"
#include "shell/GameConst.h"
#include "shell/MessageNames.h"
#include "shell/doors/Screens.h"
#include "ui/menu/EnterSong.h"
#include "ui/menu/UISongItem.h"
#include "ui/popups/NotEnoughDiamondWnd.h"
#include "ui/popups/SmallWindows.h"

namespace skip {

namespace {

void Open(const SongRef& song) {
  song->SetIsUnLock(1);
  GameFlow::PlaySound(GameConst::Sound_Unlock);
  engine().messages->Send(MessageNames::UnlockSongUI, song->Name);
}

// The song that a house card was asked for. It takes the reward itself: a list needs fewer cards
// when its window has become wider, and that of the song may be gone.
class AskedSong : public Mortal, public AdRewardReceiver {
 public:
  AskedSong(SongRef song, bool forOnce) : song(std::move(song)), forOnce(forOnce) {}

  void OnAdRewarded() override {
    screens().SetInputMask(false);
    AnalyticHelper::QVSongEvent(AnalyticsEventId::btn_newsong_unlock_success, song->SongId);
    if (!forOnce) {
      Open(song);
      AnalyticHelper::QVFireEvent(
          AnalyticsEventId::gt_button_adunlock,
          {{"window", screens().ActiveWindowName()}, {"place", "song_card"}});
    }
    EnterSong(song, forOnce ? PlaySource::SourceTryAd : PlaySource::SourceAdUnlock);
  }

 private:
  const SongRef song;
  const bool forOnce;  // it may be played then, and stays closed
};

}  // namespace

void UISongItem::OnClickCard() {
  if (Data()->IsOpen()) return EnterSong(Data());
  switch (Lock()) {
    case SongLockType::Gold:
      GameFlow::PlaySound(GameConst::Sound_Click);
      return OnClickCostEnter();
    case SongLockType::ADUnlock:
      return OnClickAdEnter();
    case SongLockType::OPEN:
    case SongLockType::Crowns:
      GameFlow::PlaySound(GameConst::Sound_Click);
      return GameFlow::OpenWnd<LockedSongInfoWnd>(
          [this] { LockedSongInfoWnd::Instance().InitData(*Data()); });
    default:
      break;  // its buttons open it
  }
}

void UISongItem::OnClickCostEnter() {
  const SongRef song = Data();
  if (song->IsOpen()) return EnterSong(song);  // never paid twice
  const bool paid = GameFlow::PayCost(CostType::Gem, song->GetUnlockNum(0));
  if (paid) gameState().GemUnlockTime += 1;
  AnalyticHelper::QVFireEvent(AnalyticsEventId::gt_button_goldunlock,
                              {{"result", paid}, {"times", gameState().GemUnlockTime.Get()}});
  if (!paid)
    return GameFlow::OpenWnd<NotEnoughDiamondWnd>([song] {
      NotEnoughDiamondWnd::Instance().InitData(NotEnoughDiamondWnd::Song, song->SongId);
    });
  song->IsOwn() = 1;
  Open(song);
  EnterSong(song, PlaySource::SourceGemUnlock);
}

void UISongItem::OnClickAdEnter() {
  screens().SetInputMask(true);  // until the answer
  AskForCard(RewardAdType::UnlockSong);
  AnalyticHelper::QVSongEvent(AnalyticsEventId::btn_newsong_unlock, GetSongId());
}

void UISongItem::OnClickTryEnter() { AskForCard(RewardAdType::TryPlayGame); }

void UISongItem::AskForCard(RewardAdType purpose) {
  GameFlow::PlaySound(GameConst::Sound_Click);
  const bool forOnce = purpose == RewardAdType::TryPlayGame || Lock() == SongLockType::Try;
  using enum AnalyticsEventId;
  AnalyticHelper::QVSongEvent(forOnce ? btn_main_adtry : btn_main_adunlock, GetSongId());
  for (const AnalyticsEventId event : {AD, ADV_btn})
    AnalyticHelper::QVFireEvent(event, {{"place", "song_card"}});
  const auto asked = std::make_shared<AskedSong>(Data(), forOnce);
  const auto refused = [asked] {};  // who may be refused is there until the answer
  GameFlow::ShowRewardAd(purpose, refused, asked.get(), "song_card");
}

}  // namespace skip
