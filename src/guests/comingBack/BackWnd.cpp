/*
 * Lists the songs it is handed, one card for each, and closes on either button or when a song
 * starts. OnClose also ends the listening of TryPlaySong.
 */
#include "guests/comingBack/BackWnd.h"

#include "engine/core/Messages.h"
#include "shell/MessageNames.h"
#include "ui/menu/TryPlaySong.h"
#include "ui/menu/UISongItem.h"

namespace skip {

static const RegisteredWindow<BackWnd> registered{"BackWnd"};

void BackWnd::OnCreate() {
  WinStyle = WinStyle + WindowStyle::KeepOriginal;
  ScaleShow();
  for (const char* control : {"later", "close"}) OnClick(control, [this] { Close(); });
  engine().messages->Listen(MessageNames::SetInsertEquipActive, Host(), [this](bool stays) {
    if (!stays) Close();  // a song starts
  });
}

// Adds cards and removes none, so a second call on the same window lengthens the list.
void BackWnd::ShowSonglist(const SongList& songs) {
  for (const SongRef& song : songs) {
    UISongItem& card =
        UIWidget::Create<UISongItem>(&UIWidget::Copy("parts/ResultSong", &Need("songs")));
    card.SetData(song);
    card.UnLockSongUI();
  }
}

void BackWnd::OnClose() { TryPlaySong::Instance().EndListening(); }

}  // namespace skip
