/*
 * Fills one card in two ways: for a song the player has made, where a tap enters it, or for a
 * music file, where a tap begins making one. Both pass a SongRef to the UISongItem on the same
 * object, which does the drawing, and then set what differs. For a file that song is made up from
 * the path, and the tap goes by the path, not by that song.
 */
#include "ui/ownsongs/DIYSongItem.h"

#include <filesystem>

#include "data/state/GameState.h"
#include "data/tables/PlayerSongRecord.h"
#include "effects/riders/Rotators.h"
#include "engine/host/Device.h"
#include "engine/ui/Image.h"
#include "resources/audio/AlbumOrder.h"
#include "resources/audio/AudioClipLoader.h"
#include "resources/loaders/ChartLoader.h"
#include "services/analytics/AnalyticHelper.h"
#include "shell/FixedKeys.h"
#include "shell/TextKeys.h"
#include "ui/menu/EnterSong.h"
#include "ui/menu/MainUIWnd.h"
#include "ui/menu/TryPlaySong.h"
#include "ui/menu/UISongItem.h"
#include "ui/ownsongs/DIYSearchWnd.h"
#include "ui/popups/MessageBoxWnd.h"
#include "ui/text/LanguageManager.h"

namespace skip {

static const Registered<DIYSongItem> registered{"DIYSongItem"};

static constexpr const char* kWaysIn[] = {"blockCast", "mBtnEnter"};

void DIYSongItem::SetData(const SongRef& song) {
  object().Get<UISongItem>()->SetData(song);
  Rotator2& record = *object().GetBelow<Rotator2>(true);
  record.song = song->SongId;
  record.inSleeve = song->Cover != SharedTexts::PlayerSongCover;
  OnClick("remove", [song] { AskToRemove(song); });
  for (const char* control : kWaysIn)
    OnClick(control, [song] {
      AnalyticHelper::QVFireEvent(AnalyticsEventId::Custom_song_start);
      EnterSong(song);
    });
}

void DIYSongItem::SetData(const std::string& path) {
  PlayerSongRecord record;
  // "Blue/Intro.mp3" gives the name "Intro", while the id is taken from the whole path.
  record.songName = std::filesystem::path(path).stem();
  record.songId = PlayerSongId(path);  // several may have one name
  record.audioPath = std::string(AudioClipLoader::FileAddress) + path;
  const SongRef song = SongTable::CreatOneDIYData(record);
  song->Author = AlbumOf(path, engine().device->MusicFolder());
  object().Get<UISongItem>()->SetData(song);
  // After SetData on purpose: ShowLock would show mStarListGo again for an open song.
  SetShown("remove", false);
  SetShown("mStarListGo", false);
  Need("mBtnEnter").Control("icon")->Get<Image>()->SetSprite("plus");
  for (const char* control : kWaysIn) OnClick(control, [path] { DIYSearchWnd::StartDIY(path); });
}

void DIYSongItem::AskToRemove(const SongRef& song) {
  const auto remove = [song] {
    // The preview ends before the notes are deleted, and the lists are brought up to date last,
    // when the song is gone.
    if (gameState().IsAuditioned(song->SongId)) TryPlaySong::Instance().EndListening();
    ChartLoader::Instance().DeleteDIYNote(song->Note);
    MainUIWnd::UpdateAllSong();
  };
  MessageBoxWnd::Show({.title = song->Name,
                       .content = Localization::Name(TextKeys::RemoveOwnSong),
                       .ok = Localization::Name(TextKeys::Remove),
                       .onOk = remove});
}

}  // namespace skip
