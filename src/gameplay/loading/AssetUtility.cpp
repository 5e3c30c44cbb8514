/*
 * Counts loads as they are asked for and again as they answer; when the two counts meet, the
 * waiting callbacks are passed on to ResManager, which holds them until its own tasks are
 * finished. Asking for a load or for the finish switches OnFrame on, and OnFrame switches itself
 * off once everything has answered. Both counts keep growing until Create sets them back to 0.
 */
#include "gameplay/loading/AssetUtility.h"

#include <utility>

#include "engine/core/Engine.h"
#include "engine/core/Prototype.h"
#include "engine/core/Registered.h"
#include "engine/core/World.h"
#include "gameplay/SongEffects.h"
#include "resources/audio/AudioClipLoader.h"
#include "resources/audio/AudioManager.h"
#include "resources/download/ResManager.h"
#include "resources/loaders/ChartLoader.h"
#include "resources/loaders/DependencyMap.h"

namespace skip {

static const Registered<AssetUtility> registered{"AssetUtility"};

AssetUtility& AssetUtility::Create() {
  auto* found = engine().world->FindComponent<AssetUtility>();
  AssetUtility& loading = found ? *found : Object::Create("loading").Add<AssetUtility>();
  loading.TotalCount = loading.LoadCount = 0;
  loading.Completed = false;
  return loading;
}

void AssetUtility::WaitForFinish(std::function<void()> finish) {
  SetEnabled(true);
  finishCallbacks.push_back(std::move(finish));
}

// The total grows before the load starts, so an answer that comes at once is still matched. The
// returned function has to be called count times; its argument is ignored, and a call after the
// component is gone does nothing.
std::function<void(int)> AssetUtility::Counted(std::size_t count) {
  SetEnabled(true);
  TotalCount += static_cast<int>(count);
  return [self = Ref(this)](int) {
    if (self) ++self->LoadCount;
  };
}

void AssetUtility::PreloadCommonEffects() {
  const auto loaded = Counted(1);
  hitEffects().Init();
  loaded(0);
}

void AssetUtility::PreloadNote(const std::vector<std::string>& notes) {
  ChartLoader::Instance().Preload(notes, Counted(notes.size()));
}

void AssetUtility::PreloadSong(const std::vector<std::string>& songs,
                               const std::function<void(float)>& onProgress) {
  AudioClipLoader::Instance().Preload(songs, Counted(songs.size()), onProgress);
}

void AssetUtility::PreloadUnits(const std::vector<std::string>& charIDs) {
  for (const std::string& id : charIDs) {
    const DependencyMap::ModuleDependency& needs = DependencyMap::Instance().Of(id);
    for (const std::string& name : needs.characters) LoadTemplate("song/riders/" + name);
    for (const std::string& name : needs.effect) LoadTemplate("song/effects/" + name);
    // What is tuned to the song is there already.
    std::vector<std::string> sounds = needs.sound;
    std::erase_if(sounds, [](const auto& name) { return AudioManager::Instance().IsTuned(name); });
    AudioClipLoader::Instance().Preload(sounds, Counted(sounds.size()));
  }
}

void AssetUtility::PreloadModules(const std::string& windowName) {
  for (const std::string& name : DependencyMap::Instance().GetRelativeModules(windowName))
    LoadTemplate("windows/" + name);
}

void AssetUtility::LoadTemplate(const std::string& path) {
  const auto loaded = Counted(1);
  engine().templates->Load(path);
  // Counted whether or not the template was found, so a missing one holds nobody up.
  loaded(0);
}

void AssetUtility::OnFrame() {
  if (LoadCount < TotalCount) return;
  Completed = true;
  SetEnabled(false);  // until there is more to do
  // The list is emptied and the component switched off first, so a callback that asks for more
  // starts a new round that stays switched on.
  for (auto& finish : std::exchange(finishCallbacks, {}))
    ResManager::Instance().WaitForTaskFinish([self = Ref(this), finish = std::move(finish)] {
      if (self) finish();
    });
}

}  // namespace skip
