/*
 * Starts the loading of a song's chart and recording, and later turns what came into sorted notes
 * and a length in seconds. Fetch has to run before Take, because it sets playerSong, file and
 * charts, by which Take picks the loader and the names. Between the two, the counters in loading
 * tell whether something is still on its way. Take measures the recording first and then checks
 * each chart against it.
 */
#include "gameplay/loading/SongFiles.h"

#include "data/account/PlayerAccount.h"
#include "data/state/GameState.h"
#include "data/state/TestGroups.h"
#include "data/tables/SongTable.h"
#include "data/tables/TableParser.h"
#include "engine/core/Log.h"
#include "engine/core/Prototype.h"
#include "engine/files/Files.h"
#include "gameplay/SongScreens.h"
#include "gameplay/song/GameScene.h"
#include "resources/audio/AudioClipLoader.h"
#include "resources/audio/AudioManager.h"
#include "resources/download/ResManager.h"
#include "resources/loaders/ChartLoader.h"
#include "shell/FixedKeys.h"
#include "shell/core/GameLog.h"

namespace skip {

namespace {

// An error names the chart; what could be read is not played.
bool ReadChart(const std::string& name, const std::string& text, std::vector<ChartNote>& to) {
  const bool whole = Guarded("chart " + name, [&] {
    // Text that gives no value becomes an empty list, so it ends at the same throw as a chart
    // without notes.
    to = TableParser::ParseValue<ChartNote>(text).value_or(std::vector<ChartNote>());
    if (to.empty()) throw std::runtime_error("it has no notes");
  });
  if (!whole) return false;
  // Has to come before Fits, which compares end times in seconds.
  for (ChartNote& note : to) note.Init();
  const auto early = std::ranges::is_sorted_until(to, {}, &ChartNote::StartTime);
  if (early == to.end()) return true;
  // Counts from 1: with starts at 1, 3 and 2 s, the warning names note 3.
  Log::Warning("chart " + name + ": note " + std::to_string(early - to.begin() + 1) +
               " begins before the last");
  // Stable, so notes that begin together keep their order from the chart.
  std::ranges::stable_sort(to, {}, &ChartNote::StartTime);
  return true;
}

// Two test groups play some songs of the server on roads of their own.
std::string ChartOf(const SongData& song) {
  const bool other = gameState().OtherChannel == TestGroups::OtherRoads &&
                     (song.SongId == 10008 || song.SongId == 10009);
  // The other road goes before the moving one when both would apply.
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
  // Music that still plays keeps its source.
  if (AudioManager* sound = AudioManager::Find(); sound && !sound->IsMusicPlaying())
    sound->ClearCurrentMusicAudioSource();
  ChartLoader::Instance().UnloadAll();
  for (const char* folder : {"song/riders", "song/effects"}) engine().templates->Forget(folder);
}

void SongFiles::Fetch(const SongData& song, const std::function<void(float)>& onProgress) {
  ResManager& downloads = ResManager::Instance();
  downloads.isSongPlaying = [] {
    return GameScene::Instance() && GameScene::Instance()->IsPlaying();
  };
  downloads.onTrouble = [] { songScreens().ShowReturn(true); };
  playerSong = song.SelfPlayAudio == 1;
  AudioManager::Instance().TuneSounds(playerSong ? "" : song.File);
  loading = &AssetUtility::Create();
  loading->WaitForFinish([begun = engine().clock.Now()] {
    GameLog::Debug("All that the song needs is here after {0} s", engine().clock.Now() - begun);
  });
  loading->PreloadCommonEffects();
  loading->PreloadPlayer();
  loading->PreloadUnits({std::to_string(gameState().mAccount->SelectedWeaponId)});
  loading->PreloadModules("InGameWnd");

  file = song.File;
  if (playerSong) {
    // If this fails, charts stays without the name and Take has nothing to read.
    if (ChartLoader::Instance().PreLoadDIY(song.Note)) charts = {song.Note};
    // A clip that failed is counted as well, so that the waiting ends; Take then finds out by the
    // length.
    return AudioClipLoader::Instance().PreLoadDIY(
        file, [counted = loading->Counted(1)](bool) { counted(0); });
  }
  // The order matters: Take reads the first name into notes and the second into hardNotes.
  if (song.ExistHardLevel == 1)
    charts = {song.Note, song.Note + std::string(SharedTexts::HardChartSuffix)};
  else
    charts = {ChartOf(song)};
  loading->PreloadNote(charts);
  // Holds its own reference instead of this object, so a late report does not touch a SongFiles
  // that is gone.
  loading->PreloadSong({file}, [self = loading, onProgress](float share) {
    if (self) onProgress(share);
  });
}

bool SongFiles::Take() {
  AudioClipLoader& clips = AudioClipLoader::Instance();
  music = playerSong ? clips.LoadDIY() : clips.Load(file);
  // Must be known before TakeChart, which hands it to Fits. Without a clip it is 0, and no chart
  // is read.
  length = music ? music->Length() : 0;
  return length > 0 && !charts.empty() && TakeChart(charts[0], notes) &&
         (charts.size() < 2 || TakeChart(charts[1], hardNotes));
}

bool SongFiles::TakeChart(const std::string& name, std::vector<ChartNote>& to) const {
  const auto take = [&](const std::optional<std::string>& text) {
    return text && ReadChart(name, *text, to) && Fits(to, length);
  };
  const ChartLoader& loader = ChartLoader::Instance();
  if (playerSong) return take(loader.LoadDIY(name));
  // A chart of the server that cannot be played is worse than what the game came with.
  return take(loader.Load(name)) || take(engine().package->Text("charts/" + name));
}

}  // namespace skip
