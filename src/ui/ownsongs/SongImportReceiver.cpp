/*
 * Gathers music files in a queue and hands them to DIYSearchWnd one at a time. Dropped and picked
 * files enter through onSongExportFinish, songs to be listened to again through TakeRecordedAnew;
 * both only append. OnFrame takes from the front, and only while the player is at home and no
 * import is busy.
 */
#include "ui/ownsongs/SongImportReceiver.h"

#include "analysis/DIYSongData.h"
#include "data/tables/PlayerSongRecord.h"
#include "data/tables/SongData.h"
#include "engine/core/Input.h"
#include "engine/host/Device.h"
#include "hub/GameFlow.h"
#include "resources/audio/AudioClipLoader.h"
#include "resources/audio/MusicFile.h"
#include "shell/TextKeys.h"
#include "shell/core/GameLog.h"
#include "ui/menu/MainUIWnd.h"
#include "ui/ownsongs/DIYSearchWnd.h"
#include "ui/windows/WindowManager.h"

namespace skip {

static const Registered<SongImportReceiver> registered{"SongImportReceiver"};

// And nothing is asked or shown there that wants an answer first.
static bool IsAtHome() {
  const Window* active = WindowManager::ActiveWindow();
  const bool home =
      dynamic_cast<const MainUIWnd*>(active) || dynamic_cast<const DIYSearchWnd*>(active);
  return home && active->InFront();
}

void SongImportReceiver::OnFrame() {
  for (const std::string& file : engine().input->DroppedFiles()) onSongExportFinish(file);
  if (const std::string file = engine().device->PickedMusic(); !file.empty())
    onSongExportFinish(file);

  // SongImport gives up the file it is working on when another is started, so the next one has to
  // wait here.
  if (waiting.empty() || DIYSearchWnd::IsBusy() || !IsAtHome()) return;
  const Waiting next = std::move(waiting.front());
  // Taken out before the start, so that HasMore speaks only of the files after this one.
  waiting.pop_front();
  DIYSearchWnd::StartDIY(next.file, next.calm);
}

// Elsewhere the player is busy with something else, and other files may have another use.
void SongImportReceiver::onSongExportFinish(const std::string& filePath) {
  GameLog::Info("A music file has come: {0}", filePath);
  if (!IsAtHome()) {
    if (!MusicFile::IsMusic(filePath)) return;
    // Only the first file to wait is announced; ten dropped together give one message.
    if (waiting.empty()) GameFlow::ShowToast(TextKeys::SongWaits);
  }
  waiting.push_back({filePath, {}});
}

bool SongImportReceiver::TakeRecordedAnew(const SongData& song) {
  const ClipRef music = AudioClipLoader::Instance().LoadDIY();
  PlayerSongRecord record;
  record.GetFromPresis(song.Note);
  if (!music || record.audioPath.empty()) return false;
  // The recording still matches its road, so there is nothing to do.
  if (DIYSongData::IsSampleOf(record.recording, *music)) return false;
  waiting.push_back({AudioClipLoader::PathOf(song.File), record.type == 1});
  return true;
}

}  // namespace skip
