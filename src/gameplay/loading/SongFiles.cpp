#include "gameplay/loading/SongFiles.h"

#include <algorithm>

#include "data/state/GameState.h"
#include "data/tables/SongTable.h"
#include "data/tables/TableParser.h"
#include "engine/core/Log.h"
#include "engine/files/Files.h"
#include "gameplay/SongScreens.h"
#include "gameplay/song/GameScene.h"
#include "resources/audio/AudioClipLoader.h"
#include "resources/audio/AudioManager.h"
#include "resources/download/ResManager.h"
#include "resources/loaders/ChartLoader.h"
#include "shell/FixedKeys.h"

namespace skip {

namespace {

// An error names the chart; what could be read is not played.
bool ReadChart(const std::string& name, const std::string& text, std::vector<ChartNote>& to) {
  const bool whole = Guarded("chart " + name, [&] {
    to = TableParser::ParseValue<ChartNote>(text).value_or(std::vector<ChartNote>());
    if (to.empty()) throw std::runtime_error("it has no notes");
  });
  if (!whole) return false;
  for (std::size_t i = 0; i < to.size(); ++i) {
    to[i].Init();
    if (i == 0 || to[i].StartTime >= to[i - 1].StartTime) continue;
    Log::Error("chart " + name + ": note " + std::to_string(i + 1) + " begins before the last");
    return false;
  }
  return true;
}

// Two test groups play some songs of the server on roads of their own.
std::string ChartOf(const SongData& song) {
  const bool other =
      gameState().OtherChannel == "other roads" && (song.SongId == 10008 || song.SongId == 10009);
  return song.Note + (other ? "_Other" : SongTable::Instance().UseMoveKuai() ? "_Moving" : "");
}

// Behind the end of the recording nothing would ever end the run.
bool Fits(const std::vector<ChartNote>& notes, float length) {
  const bool fits = notes.empty() || notes.back().EndTime <= length;
  if (!fits) Log::Error("a chart leaves its recording");
  return fits;
}

}  // namespace

SongFiles::~SongFiles() {
  AudioClipLoader::Instance().UnloadAll();
  ChartLoader::Instance().UnloadAll();
}

void SongFiles::Fetch(const SongData& song, const std::function<void(float)>& onProgress) {
  ResManager& downloads = ResManager::Instance();
  downloads.isSongPlaying = [] {
    return GameScene::Instance() && GameScene::Instance()->IsPlaying;
  };
  downloads.onTrouble = [] { songScreens().ShowReturn(true); };
  const bool playerSong = song.SongId < 0;
  AudioManager::Instance().TuneSounds(playerSong ? "" : song.File);
  if (playerSong) return FetchPlayerSong(song);

  std::vector<std::string> charts{song.Note};
  if (song.ExistHardLevel == 1)
    charts.push_back(song.Note + std::string(SharedTexts::HardChartSuffix));
  else
    charts = {ChartOf(song)};
  missing = static_cast<int>(charts.size()) + 1;
  ChartLoader& loader = ChartLoader::Instance();
  loader.Preload(charts, [self = Ref(this), charts, &loader](int index) {
    if (!self) return;
    const std::string& name = charts[std::max(index, 0)];
    // A chart of the server that cannot be played is worse than what the game came with.
    self->TakeChart(
        name,
        {index < 0 ? std::nullopt : loader.Load(name), engine().package->Text("charts/" + name)},
        index == 1 ? self->hardNotes : self->notes);
  });
  const auto progress = [self = Ref(this), onProgress](float share) {
    if (self) onProgress(share);
  };
  AudioClipLoader::Instance().Preload(
      {song.File},
      [self = Ref(this), file = song.File, progress](int index) {
        progress(1);
        if (self) self->TakeMusic(index < 0 ? nullptr : AudioClipLoader::Instance().Load(file));
      },
      progress);
}

bool SongFiles::Complete() const {
  return !Waiting() && !failed && Fits(notes, length) && Fits(hardNotes, length);
}

void SongFiles::FetchPlayerSong(const SongData& song) {
  missing = 2;
  ChartLoader& loader = ChartLoader::Instance();
  const bool there = loader.PreLoadDIY(song.Note);
  TakeChart(song.Note, {there ? loader.LoadDIY(song.Note) : std::nullopt}, notes);
  const auto answer = [self = Ref(this)] {
    if (self) self->TakeMusic(AudioClipLoader::Instance().LoadDIY());
  };
  AudioClipLoader::Instance().PreLoadDIY(song.File, answer, answer);
}

void SongFiles::TakeChart(const std::string& name, const ChartTexts& texts,
                          std::vector<ChartNote>& to) {
  failed |= std::ranges::none_of(
      texts, [&](const auto& text) { return text && ReadChart(name, *text, to); });
  --missing;
}

void SongFiles::TakeMusic(const ClipRef& clip) {
  music = clip;
  length = clip ? clip->Length() : 0;
  failed |= length <= 0;
  --missing;
}

}  // namespace skip
