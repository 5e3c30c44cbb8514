#include <filesystem>

#include "data/tables/SongTable.h"
#include "engine/core/Sequence.h"
#include "engine/files/Files.h"
#include "engine/host/Device.h"
#include "hub/GameFlow.h"
#include "resources/audio/MusicFile.h"
#include "shell/FixedKeys.h"
#include "shell/MessageNames.h"

namespace skip {

class DIYSearchWnd;

namespace GameFlow {
namespace {

constexpr int kDeepest = 6;        // folders below the music folder
constexpr int kMostFiles = 20000;  // looked at; a folder can be a whole disk
constexpr int kFilesAFrame = 250;

}  // namespace

const FoundSongs& SongsDIY() { return engine().Own<FoundSongs>(); }

Sequence ScanningSongs() {
  namespace fs = std::filesystem;
  auto& found = engine().Own<FoundSongs>();
  found.clear();
  // Links are not followed: neither out of the folder nor round in circles.
  std::error_code error;
  fs::recursive_directory_iterator file(engine().device->MusicFolder(),
                                        fs::directory_options::skip_permission_denied, error);
  for (int seen = 0; !error && file != fs::recursive_directory_iterator() && seen < kMostFiles;
       file.increment(error)) {
    if (file.depth() >= kDeepest) file.disable_recursion_pending();
    std::error_code unreadable;
    if (!file->is_symlink(unreadable) && file->is_regular_file(unreadable) &&
        MusicFile::IsMusic(file->path()))
      found.emplace(file->path().stem(), file->path());
    if (++seen % kFilesAFrame == 0) co_await NextFrame{};
  }
}

std::vector<SongRef> GetDIYSongs() {
  std::vector<SongRef> songs;
  if (!engine().device->MayReadMusic()) return songs;  // none could be played
  const std::string folder(SharedTexts::PlayerChartFolder);
  for (const std::string& chart : engine().files->List(folder)) {
    if (!chart.ends_with(SharedTexts::ChartExtension)) continue;  // one that was never finished
    const SongRef song = SongTable::GetOneDIYData(folder + '/' + chart);
    if (!song->File.empty()) songs.push_back(song);
  }
  return songs;
}

void GetPerMissionScanning() {
  Device& device = *engine().device;
  if (device.MayReadMusic()) return OpenWnd<DIYSearchWnd>();
  engine().messages->Send(MessageNames::SetAppOpenCooling, 30);
  device.AskForMusic([&device](bool granted) {
    if (granted)
      OpenWnd<DIYSearchWnd>();
    else
      device.OpenAppSettings();
  });
}

}  // namespace GameFlow

}  // namespace skip
