/*
 * Finds clips by name in the cache, then in the package, then in a bundle from the server.
 * Whatever takes time queues its answer in `waiting` and ends in Arrived, which fills the cache,
 * trims it and then answers. Load never waits: it gives what the cache or the package has. The
 * player's own song has a slot and a queue of its own, which the cache functions leave alone.
 */
#include "resources/audio/AudioClipLoader.h"

#include <utility>

#include "data/state/GameState.h"
#include "engine/audio/Audio.h"
#include "resources/download/AssetBundle.h"
#include "resources/download/BundleCache.h"
#include "resources/download/ResManager.h"
#include "shell/GameConst.h"
#include "shell/core/GameLog.h"

namespace skip {
namespace {

constexpr const char* kSounds = "sounds/";
constexpr const char* kMusic = "music/";
constexpr const char* kBundle = ".zip";

}  // namespace

void AudioClipLoader::Preload(const std::vector<std::string>& names,
                              const std::function<void(int)>& onLoad,
                              const std::function<void(float)>& onProgress) {
  for (int index = 0; index < static_cast<int>(names.size()); ++index)
    LoadOne(
        names[index],
        [onLoad, index](bool found) {
          if (onLoad) onLoad(found ? index : -1);
        },
        onProgress);
}

void AudioClipLoader::LoadOne(const std::string& name, Answer answer,
                              const std::function<void(float)>& onProgress) {
  if (name.empty()) return answer(true);
  // An entry of none is tried again here, unlike in Load. It also stays none until the song
  // arrives, so Load finds nothing in the meantime.
  ClipRef& known = clipCache[name];
  if (!known) known = engine().audio->Packaged(kSounds + name);
  if (known) return answer(true);

  const std::string packaged = engine().package->Path(kMusic + name);
  // Only a download can have been dropped since it was asked for.
  const bool onItsWay = !waiting[name].empty() && !packaged.empty();
  // Queued before any loading starts, so that Arrived finds it. A second request for a packaged
  // song only joins the queue, and the song is decoded once.
  waiting[name].push_back(std::move(answer));
  if (onItsWay) return;

  // It comes before any of a server: the roads of this version lie on its notes.
  if (!packaged.empty())
    return engine().audio->Load(name, packaged,
                                [this, name](const ClipRef& clip) { Arrived(name, clip); });
  BundleCache::LoadAssetAsync(
      GameConst::RES_GROUP1, kMusic + name + kBundle,
      [this, name](const std::optional<Bytes>& content) {
        // A failed download goes to Arrived as well, or those who wait would never hear of it.
        content ? Unpack(name, *content) : Arrived(name, nullptr);
      },
      onProgress);
}

void AudioClipLoader::Predown(const std::string& name) {
  const bool here = engine().package->Exists(kMusic + name) ||
                    ResManager::Instance().CheckFileExist(std::string(GameConst::RES_GROUP1),
                                                          kMusic + name + kBundle);
  if (!here) Preload({name}, {});
}

void AudioClipLoader::Unpack(const std::string& name, const Bytes& bundle) {
  // The job holds its own copy of the bundle, because the caller's need not last until it runs.
  engine().audio->Load(
      [name, bundle]() -> ClipRef {
        const auto recording = AssetBundle::LoadAsset(bundle, name);
        return recording ? Clip::Decode(name, *recording) : nullptr;
      },
      [this, name](const ClipRef& clip) { Arrived(name, clip); });
}

void AudioClipLoader::Arrived(const std::string& name, const ClipRef& clip) {
  clipCache[name] = clip;
  // Removed first, so that a name stands in the list once, at its newest end, and not at all after
  // a failure.
  std::erase(musicNames, name);
  if (clip)
    musicNames.push_back(name);
  else
    GameLog::Warn("Nobody has the sound {0}", name);
  TrimMusic();
  // The cache is filled by now, so an answer can call Load. The queue is emptied beforehand
  // because an answer may ask for the same name again and would change the list being walked.
  for (const Answer& answer : std::exchange(waiting[name], {})) answer(clip != nullptr);
}

// Songs are large, so a smaller machine keeps fewer. Those in use stay.
void AudioClipLoader::TrimMusic() {
  // With a PhoneLevel of 2 and six songs, spare is 2: the two oldest that nobody uses go.
  auto spare = static_cast<int>(musicNames.size()) - 2 * gameState().PhoneLevel;
  std::erase_if(musicNames, [&](const std::string& name) {
    const auto known = clipCache.find(name);
    // The cache itself holds one reference; a second means somebody else has the clip. Such songs
    // can keep the list above its limit.
    const bool inUse = known != clipCache.end() && known->second.use_count() > 1;
    if (spare <= 0 || inUse) return false;
    clipCache.erase(name);
    --spare;
    return true;
  });
}

ClipRef AudioClipLoader::Load(const std::string& name) {
  const auto [known, fresh] = clipCache.try_emplace(name);
  ClipRef& clip = known->second;
  // A name looked for in vain keeps its empty entry, so asking again neither searches nor warns a
  // second time.
  if (!fresh) return clip;
  clip = engine().audio->Packaged(kSounds + name);
  if (!clip) clip = engine().audio->Packaged(kMusic + name);
  if (!clip) GameLog::Warn("There is no sound {0}", name);
  return clip;
}

void AudioClipLoader::UnloadAll() {
  clipCache.clear();
  musicNames.clear();
}

std::string AudioClipLoader::PathOf(const std::string& address) {
  return address.starts_with(FileAddress) ? address.substr(FileAddress.size()) : address;
}

void AudioClipLoader::SetDIYAudio(ClipRef clip, const std::string& audioPath) {
  ownSong = {audioPath, std::move(clip), {}};
}

void AudioClipLoader::PreLoadDIY(const std::string& audioPath, Answer answer) {
  // A different path drops the former song together with those who waited for it.
  if (ownSong.path != audioPath) ownSong = {audioPath, nullptr, {}};
  if (ownSong.clip) return answer(true);
  ownSong.waiting.push_back(std::move(answer));
  // The first to wait starts the reading; later ones share its result.
  if (ownSong.waiting.size() > 1) return;
  // Shared by the job and its answer, since a bare clip could not carry the reason of a failure.
  const auto file = std::make_shared<MusicFile>();
  const auto read = [file, audioPath] {
    *file = MusicFile::Read(PathOf(audioPath));
    return file->clip;
  };
  engine().audio->Load(read, [=, this](const ClipRef&) { ArrivedDIY(audioPath, *file); });
}

void AudioClipLoader::ArrivedDIY(const std::string& audioPath, const MusicFile& file) {
  if (ownSong.path != audioPath || ownSong.clip) return;  // another one is wanted by now
  // Taken out before ownSong is overwritten, which would lose them. After a failure the path is
  // empty, so the next request reads the file anew.
  const auto waiting = std::exchange(ownSong.waiting, {});
  if (file.clip)
    ownSong.clip = file.clip;
  else
    ownSong = {{}, nullptr, {}, file.Reason()};
  for (const Answer& answer : waiting) answer(file.clip != nullptr);
}

}  // namespace skip
