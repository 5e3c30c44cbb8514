/*
 * Keeps what ResManager brings: bundles as raw bytes, and pictures as finished sprites, both by
 * path. A bundle is answered from loadedBundles or requested once, and single assets are unpacked
 * from it on demand. Load does likewise for pictures, but lets later callers wait with the first
 * and serves them together; the player's own covers it reads from disk each time. The maps have no
 * lock, so calls and arriving answers belong on one thread.
 */
#include "resources/download/BundleCache.h"

#include <exception>
#include <utility>

#include "engine/core/Engine.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/files/Files.h"
#include "resources/download/AssetBundle.h"
#include "resources/download/ResManager.h"
#include "shell/GameConst.h"
#include "shell/core/GameLog.h"
#include "shell/debug/Commands.h"

namespace skip {

namespace {

// KeepOwn builds its paths from both, and IsOwn knows them again by the folder.
constexpr std::string_view kEnding = ".tex", kOwn = "own-covers/";

// Missing content and a std::exception while reading both end in the log and a null sprite, so
// callers have one thing to test.
SpriteRef Decode(const std::string& path, const std::optional<Bytes>& content) {
  if (!content) {
    Log::Error("the picture " + path + " did not come");
    return nullptr;
  }
  try {
    auto sprite = std::make_shared<Sprite>();
    sprite->name = path;
    sprite->texture = Texture::Read(*content);
    sprite->size = {sprite->texture->Width(), sprite->texture->Height()};
    return sprite;
  } catch (const std::exception& error) {
    Log::Error("the picture " + path + " cannot be read: " + error.what());
    return nullptr;
  }
}

// To see what a server has: "bundle songs/Pack.zip", and "letgo" lets go of all.
const RegisteredCommand load{83, "bundle", [](const std::string& path) {
                               // Holds its own copy of the path, as the answer may come after the
                               // command has ended. 0 bytes can also mean that another request for
                               // it is still under way.
                               const auto tell = [path](const BundleCache::Bundle& bundle) {
                                 GameLog::Info("The bundle {0} has {1} bytes", path,
                                               bundle ? static_cast<int>(bundle->size()) : 0);
                               };
                               BundleCache::Instance().LoadAssetBundleAsync(path, tell);
                             }};
// Bundles that were loaded with `dontUnload` stay nevertheless.
const RegisteredCommand unload{84, "letgo",
                               [] { BundleCache::Instance().UnloadAllAssetBunblde(); }};

}  // namespace

// --- bundles

void BundleCache::LoadAssetBundleAsync(const std::string& assetBundlePath,
                                       const std::function<void(const Bundle&)>& onLoad,
                                       const std::function<void(float)>& onProgress,
                                       bool dontUnload) {
  // So "Songs/Pack.zip" and "songs/pack.zip" are one bundle, and the request goes out in small
  // letters too.
  const std::string path = LowerCase(assetBundlePath);
  const auto answer = [onLoad](const Bundle& bundle) {
    if (onLoad) onLoad(bundle);
  };
  if (const auto known = loadedBundles.find(path); known != loadedBundles.end())
    return answer(known->second);
  // Nothing is inserted when the path is already under way. Unlike in Load, the second caller is
  // not put in a queue.
  if (!loadingBundles.insert(path).second) return answer(nullptr);
  ResManager::Instance().LoadAsync(
      std::string(GameConst::RES_GROUP), path,
      [this, path, dontUnload, answer](const std::optional<Bytes>& content) {
        // Before any answer, so that after a failure the same path can be asked for again, even
        // from within the callback.
        loadingBundles.erase(path);
        if (!content) return answer(nullptr);
        // The local reference keeps the bytes alive even if the callback unloads this path.
        const Bundle bundle = loadedBundles[path] = std::make_shared<const Bytes>(*content);
        if (dontUnload) keepLoadedBundles.insert(path);
        answer(bundle);
      },
      onProgress);
}

// Never fetches anything: a bundle that is not here is an error in the log and null.
BundleCache::Bundle BundleCache::GetLoadedAssetBundle(const std::string& assetBundlePath) const {
  const auto known = loadedBundles.find(LowerCase(assetBundlePath));
  if (known != loadedBundles.end()) return known->second;
  GameLog::Error("The bundle {0} is not loaded", assetBundlePath);
  return nullptr;
}

std::optional<Bytes> BundleCache::LoadAsset(const std::string& abPath,
                                            const std::string& assetName) const {
  const Bundle bundle = GetLoadedAssetBundle(abPath);
  return bundle ? AssetBundle::LoadAsset(*bundle, assetName) : std::nullopt;
}

void BundleCache::LoadAssetAsync(const std::string& assetBundlePath, const std::string& assetName,
                                 std::function<void(const std::optional<Bytes>&)> onLoad) {
  LoadAssetBundleAsync(assetBundlePath, [=, onLoad = std::move(onLoad)](const Bundle& bundle) {
    // A bundle that came but lacks the name, or is damaged, still gives an answer: none.
    if (bundle && onLoad) onLoad(AssetBundle::LoadAsset(*bundle, assetName));
  });
}

// Here the path keeps its capitals, and `onLoad` must be set, for it is called untested.
void BundleCache::LoadAssetAsync(std::string_view group, const std::string& path,
                                 std::function<void(const std::optional<Bytes>&)> onLoad,
                                 const std::function<void(float)>& onProgress) {
  const auto answer = [path, onLoad = std::move(onLoad)](const std::optional<Bytes>& content) {
    GameLog::Debug("{0} {1}", path, content ? "is here" : "did not come");
    onLoad(content);
  };
  ResManager::Instance().LoadAsync(std::string(group), path, answer, onProgress);
}

void BundleCache::UnloadAssetBundle(const std::string& assetBundlePath) {
  const std::string path = LowerCase(assetBundlePath);
  // Otherwise a later load without `dontUnload` would still be spared by UnloadAllAssetBunblde.
  keepLoadedBundles.erase(path);
  if (loadedBundles.erase(path) > 0) GameLog::Debug("The bundle {0} is let go", path);
}

void BundleCache::UnloadAllAssetBunblde() {
  std::erase_if(loadedBundles,
                [this](const auto& entry) { return !keepLoadedBundles.contains(entry.first); });
}

// --- pictures

std::string BundleCache::PathOf(const std::string& folder, const std::string& file) {
  // "Tune" becomes "covers/Tune.tex", which given again stays as it is. An empty name stays empty,
  // and Load then does nothing.
  return file.empty() || file.ends_with(kEnding) ? file : folder + file + std::string(kEnding);
}

// For song 12 the path is "own-covers/12.tex". With empty content or a failed writing, what lay
// there is removed, and the empty answer stands for no cover.
std::string BundleCache::KeepOwn(int songId, const std::string& content) {
  const std::string path = std::string(kOwn) + std::to_string(songId) + std::string(kEnding);
  if (!content.empty() && engine().files->Write(path, content)) return path;
  engine().files->Remove(path);
  return "";
}

bool BundleCache::IsOwn(std::string_view name) { return name.starts_with(kOwn); }

void BundleCache::ForgetOwn(const std::string& name) {
  if (IsOwn(name)) engine().files->Remove(name);
}

void BundleCache::Load(const std::string& path, OnLoad onload) {
  if (path.empty()) return;
  // There may be hundreds, and each is read in no time: only those that are seen stay in memory.
  if (IsOwn(path)) {
    // Past spriteCache also because KeepOwn writes a new cover under the same path: the next load
    // shows it.
    if (const SpriteRef own = Decode(path, engine().files->Read(path))) onload(own);
    return;
  }
  if (const auto known = spriteCache.find(path); known != spriteCache.end())
    return onload(known->second);
  std::vector<OnLoad>& callers = waiting[path];
  callers.push_back(std::move(onload));
  // The first caller has sent the request; the others just wait in the list.
  if (callers.size() > 1) return;
  const auto arrived = [this, path](const std::optional<Bytes>& content) {
    // Taken out before anyone is called, so that a callback can use Load or ForgetRequests without
    // disturbing the loop. A failure leaves no list behind, and the next Load asks anew. After
    // ForgetRequests there is none: a late picture is kept, but nobody is told.
    const auto callers = waiting.extract(path);
    const SpriteRef sprite = Decode(path, content);
    if (!sprite) return;
    spriteCache[path] = sprite;
    if (callers)
      for (const OnLoad& caller : callers.mapped()) caller(sprite);
  };
  LoadAssetAsync(GameConst::RES_GROUP1, path, arrived, {});
}

}  // namespace skip
