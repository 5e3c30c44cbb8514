#include <algorithm>
#include <map>
#include <ranges>

#include "data/tables/SongTable.h"
#include "engine/core/Beside.h"
#include "engine/core/Sequence.h"
#include "engine/files/Files.h"
#include "engine/host/Device.h"
#include "hub/GameFlow.h"
#include "hub/flow/MusicSearch.h"
#include "resources/audio/AlbumOrder.h"
#include "resources/audio/AudioClipLoader.h"
#include "shell/FixedKeys.h"
#include "shell/MessageNames.h"

namespace skip {

class DIYSearchWnd;

namespace GameFlow {
namespace {

using Search = std::shared_ptr<MusicSearch>;

// Those that run, also when whoever wanted to know has gone.
struct MusicSearches : std::vector<std::weak_ptr<MusicSearch>> {
  MusicSearch::Seconds patience{3};  // grows with the slowest drive, which is heard out then
};

std::vector<Search> Running() {
  auto& all = engine().Own<MusicSearches>();
  std::vector<Search> running;
  std::erase_if(all, [&running](const auto& one) {
    const Search search = one.lock();
    const bool runs = search && !search->HasEnded();
    if (runs) running.push_back(search);
    return !runs;
  });
  return running;
}

Search Begin(const std::vector<Search>& silent, MusicSearch::Seconds patience) {
  MusicSearch::Folders folders;
  for (const Search& other : silent) folders.push_back(other->SilentFolder());
  const auto search =
      std::make_shared<MusicSearch>(engine().device->MusicFolder(), folders, patience);
  engine().Own<MusicSearches>().push_back(search);
  Beside([search = search]() mutable { MusicSearch::Run(std::move(search)); });
  return search;
}

}  // namespace

const FoundSongs& SongsDIY() { return engine().Own<FoundSongs>(); }

bool IsMusicDriveSilent() { return std::ranges::any_of(Running(), &MusicSearch::IsSilent); }

// One search at a time, and none where another one still waits: however often the player looks,
// a drive that is gone holds up a single thread.
Sequence ScanningSongs() {
  auto& patience = engine().Own<MusicSearches>().patience;
  Search search;
  while (!search || !search->HasEnded()) {
    co_await Until{[] { return std::ranges::all_of(Running(), &MusicSearch::IsSilent); }};
    search = Begin(Running(), patience);
    co_await Until{[&search] { return search->HasEnded() || search->IsSilent(); }};
    if (!search->HasEnded()) patience *= 2;
  }
  engine().Own<FoundSongs>() = std::move(search->found);
}

std::vector<SongRef> GetDIYSongs() {
  if (!engine().device->MayReadMusic()) return {};  // none could be played
  const std::string folder(SharedTexts::PlayerChartFolder);
  const std::vector<std::string> charts = engine().files->List(folder);
  if (charts.empty()) return {};  // most players have none, and the order takes memory
  const AlbumOrder order;
  std::multimap<std::string, SongRef> sorted;
  for (const std::string& chart : charts) {
    if (!chart.ends_with(SharedTexts::ChartExtension)) continue;  // one that was never finished
    const SongRef song = SongTable::GetOneDIYData(folder + '/' + chart);
    if (song->File.empty()) continue;
    sorted.emplace(order.PlaceOf(AudioClipLoader::PathOf(song->File), song->Album), song);
  }
  const auto songs = std::views::values(sorted);
  return {songs.begin(), songs.end()};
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
