/*
 * Shows the song that a new level has opened and lets it be played at once. OnCreate sets up words
 * and buttons; initWnd must follow with the song, fills the card and publishes LevelUpTryPlay with
 * its id. Closing ends the listening if a song was set.
 */
#include "guests/homePopups/LevelUpSongWnd.h"

#include "data/account/PlayerAccount.h"
#include "data/state/GameState.h"
#include "hub/GameFlow.h"
#include "services/analytics/AnalyticHelper.h"
#include "shell/GameConst.h"
#include "shell/MessageNames.h"
#include "shell/TextKeys.h"
#include "shell/core/EventBus.h"
#include "ui/menu/EnterSong.h"
#include "ui/menu/TryPlaySong.h"
#include "ui/menu/UISongItem.h"

namespace skip {

static const RegisteredWindow<LevelUpSongWnd> registered{"LevelUpSongWnd"};

void LevelUpSongWnd::OnCreate() {
  WinStyle = WindowStyle::KeepOriginal;
  ScaleShow();
  SetWords("level", TextKeys::UnlockAtLevel, gameState().mAccount->Level.Get());
  OnClick("play", [this] { OnClickPlay(); });
  for (const char* control : {"close", "veil"}) OnClick(control, [this] { Close(); });
  engine().messages->Listen(MessageNames::SetInsertEquipActive, Host(), [this] { Close(); });
  GameFlow::PlaySound(GameConst::Sound_LevelUp);
}

void LevelUpSongWnd::Report(AnalyticsEventId event) const {
  AnalyticHelper::QVFireEvent(
      event, {{"level", gameState().mAccount->Level.Get()}, {"song", song->SongId}});
}

void LevelUpSongWnd::initWnd(const SongRef& opened) {
  // Must come before Report, which reads the id from song without checking it.
  song = opened;
  Report(AnalyticsEventId::show_levelup_unlocksong);
  auto& card = Need<UISongItem>("songItem");
  card.SetData(song);
  card.UnLockSongUI();
  EventBus::Publish(EventNames::LevelUpTryPlay, song->SongId);
  GameFlow::PlaySound(GameConst::Sound_Unlock);
}

void LevelUpSongWnd::OnClickPlay() {
  // Without a song there is nothing to report or enter, so the click just closes the window.
  if (!song) return Close();
  Report(AnalyticsEventId::btn_levelup_unlocksong_play);
  EnterSong(song);  // which closes it
}

void LevelUpSongWnd::OnClose() {
  if (song) TryPlaySong::Instance().EndListening();
}

}  // namespace skip
