#pragma once

#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <set>
#include <string>
#include <vector>

#include "engine/files/Files.h"
#include "engine/render/Texture.h"
#include "shell/core/PlainSingleton.h"

namespace skip {

// What came from the server and stays at hand: bundles until they are let go,
// pictures for good.
class BundleCache : public PlainSingleton<BundleCache> {
 public:
  // --- bundles of the game's own group, by their path in small letters
  using Bundle = std::shared_ptr<const Bytes>;
  // One answer, perhaps at once: none when it does not come, and also while somebody
  // else is still waiting for it. With `dontUnload` it outlives UnloadAllAssetBunblde.
  void LoadAssetBundleAsync(const std::string& assetBundlePath,
                            const std::function<void(const Bundle&)>& onLoad = {},
                            const std::function<void(float)>& onProgress = {},
                            bool dontUnload = false);
  Bundle GetLoadedAssetBundle(const std::string& assetBundlePath) const;
  // What is in a bundle that is here, whatever its ending.
  std::optional<Bytes> LoadAsset(const std::string& abPath, const std::string& assetName) const;
  // The same of one that may have to come first; no answer where it does not.
  void LoadAssetAsync(const std::string& assetBundlePath, const std::string& assetName,
                      std::function<void(const std::optional<Bytes>&)> onLoad);
  // A whole file of any group, which is not kept here.
  static void LoadAssetAsync(std::string_view group, const std::string& path,
                             std::function<void(const std::optional<Bytes>&)> onLoad,
                             const std::function<void(float)>& onProgress);
  void UnloadAssetBundle(const std::string& assetBundlePath);
  void UnloadAllAssetBunblde();

  // --- pictures that the package lacks, because their song is newer than the game:
  // covers, and what one sees behind a song. They are texture files among the songs:
  // "covers/Tune.tex", "scenes/sceneTune.tex".
  // Called once, perhaps at once; not at all if the picture does not come.
  using OnLoad = std::function<void(const SpriteRef&)>;
  void LoadCover(const std::string& file, OnLoad onload) { Load(GetCoverPath(file), onload); }
  void LoadTexture(const std::string& file, OnLoad onload) { Load(GetImagePath(file), onload); }

  // A name that ends like a texture file is a path already.
  static std::string GetCoverPath(const std::string& file) { return PathOf("covers/", file); }
  static std::string GetImagePath(const std::string& file) { return PathOf("scenes/", file); }

  // --- covers of the player's own songs, which lie in the player's folder
  // Keeps the content of a texture file; answers the name by which it is loaded.
  std::string KeepOwn(int songId, const std::string& content);
  void ForgetOwn(const std::string& name);  // others are none of its business
  static bool IsOwn(std::string_view name);

  // Whatever was on its way has been dropped.
  void ForgetRequests() {
    waiting.clear();
    loadingBundles.clear();
  }

 private:
  static std::string PathOf(const std::string& folder, const std::string& file);
  void Load(const std::string& path, OnLoad onload);

  std::map<std::string, Bundle> loadedBundles;
  std::set<std::string> keepLoadedBundles, loadingBundles;
  std::map<std::string, SpriteRef> spriteCache;
  std::map<std::string, std::vector<OnLoad>> waiting;  // by path; one request serves them all
};

}  // namespace skip
