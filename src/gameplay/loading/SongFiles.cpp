#include "gameplay/loading/SongFiles.h"

#include "data/tables/SongData.h"
#include "data/tables/TableParser.h"
#include "engine/audio/Audio.h"
#include "engine/core/Engine.h"
#include "engine/core/Log.h"
#include "engine/files/Files.h"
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
    if (i > 0 && to[i].StartTime < to[i - 1].StartTime)
      Log::Error("chart " + name + ": note " + std::to_string(i + 1) + " begins before the last");
  }
  return true;
}

}  // namespace

void SongFiles::Fetch(const SongData& song, std::function<void(float)> onProgress) {
  std::string music;
  if (song.SongId < 0) {
    const std::string folder = std::string(SharedTexts::PlayerChartFolder) + '/';
    const std::string extension(SharedTexts::ChartExtension);
    FetchChart(song.Note, engine().files->ReadText(folder + song.Note + extension), notes);
    music = song.File;
  } else {
    const auto packaged = [](const std::string& name) {
      return engine().package->Text("charts/" + name);
    };
    const std::string hard = song.Note + std::string(SharedTexts::HardChartSuffix);
    FetchChart(song.Note, packaged(song.Note), notes);
    if (song.ExistHardLevel == 1) FetchChart(hard, packaged(hard), hardNotes);
    music = engine().package->Path("music/" + song.File);
  }

  ++missing;
  engine().audio->Load(song.File, music, [self = Ref(this), onProgress](const ClipRef& clip) {
    if (!self) return;
    onProgress(1);
    self->length = clip ? clip->Length() : 0;
    self->failed |= self->length <= 0;
    --self->missing;
  });
}

void SongFiles::FetchChart(const std::string& name, const std::optional<std::string>& text,
                           std::vector<ChartNote>& to) {
  failed |= !text || !ReadChart(name, *text, to);
}

}  // namespace skip
