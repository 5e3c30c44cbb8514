/*
 * Holds chart texts in memory in two maps, one for the game's songs and one for the player's own.
 * The first is filled through ResManager, which may answer later, the second straight from the
 * player's folder. Load and LoadDIY only look into these maps, so Preload or PreLoadDIY must have
 * brought the text before; otherwise they warn and give none.
 */
#include "resources/loaders/ChartLoader.h"

#include "data/tables/PlayerSongRecord.h"
#include "data/tables/SongTable.h"
#include "engine/files/Files.h"
#include "resources/download/BundleCache.h"
#include "resources/download/ResManager.h"
#include "shell/FixedKeys.h"
#include "shell/GameConst.h"
#include "shell/core/GameLog.h"

namespace skip {
namespace {

constexpr const char* kCharts = "charts/";

std::string FileOf(const std::string& name) {
  return kCharts + name + std::string(SharedTexts::ChartExtension);
}

std::string PlayerChart(const std::string& name) {
  return std::string(SharedTexts::PlayerChartFolder) + "/" + name +
         std::string(SharedTexts::ChartExtension);
}

std::optional<std::string> Find(const std::map<std::string, std::string>& texts,
                                const std::string& name) {
  const auto found = texts.find(name);
  if (found != texts.end()) return found->second;
  GameLog::Warn("The chart {0} is not loaded", name);
  return {};
}

}  // namespace

void ChartLoader::Preload(const std::vector<std::string>& names,
                          const std::function<void(int)>& onLoad,
                          const std::function<void(float)>& onProgress) {
  for (int index = 0; index < static_cast<int>(names.size()); ++index) {
    const std::string& name = names[index];
    // An empty name is answered like a loaded one, so that there is still one answer for each
    // place in the list.
    if (name.empty() || chartTexts.contains(name)) {
      onLoad(index);
      continue;
    }
    // Name and index are captured as copies, because the answer may come when the loop and the
    // caller's list are gone.
    const auto loaded = [this, name, index, onLoad](const std::optional<Bytes>& text) {
      if (text)
        chartTexts[name].assign(text->begin(), text->end());
      else
        GameLog::Warn("Nobody has the chart {0}", name);
      onLoad(text ? index : -1);
    };
    ResManager::Instance().LoadAsync(std::string(GameConst::RES_GROUP1), FileOf(name), loaded,
                                     onProgress);
  }
}

void ChartLoader::Predown(const std::string& name) {
  // The text that Preload brings also stays in chartTexts, where Load finds it. A chart that is
  // here already is not read into memory by this.
  if (!ResManager::Instance().CheckFileExist(std::string(GameConst::RES_GROUP1), FileOf(name)))
    Preload({name}, [](int) {});
}

std::optional<std::string> ChartLoader::Load(const std::string& name) const {
  return Find(chartTexts, name);
}

void ChartLoader::UnloadAll() { chartTexts.clear(); }

bool ChartLoader::PreLoadDIY(const std::string& name) {
  const auto text = engine().files->ReadText(PlayerChart(name));
  // A failed reading leaves an earlier text in the map, so only the result tells whether the file
  // could be read.
  if (text) playerCharts[name] = *text;
  return text.has_value();
}

std::optional<std::string> ChartLoader::LoadDIY(const std::string& name) const {
  return Find(playerCharts, name);
}

void ChartLoader::DeleteDIYNote(const std::string& name) {
  PlayerSongRecord record;
  record.GetFromPresis(name);
  for (const int type : {0, 1}) {  // what was won on either of its roads
    record.type = type;
    SongTable::CreatOneDIYData(record)->Forget();
  }
  record.Forget();
  BundleCache::Instance().ForgetOwn(record.cover);
  engine().files->Remove(HeardFileOf(name));
  engine().files->Remove(PlayerChart(name));
}

}  // namespace skip
