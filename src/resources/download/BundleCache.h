#pragma once

#include <functional>
#include <map>
#include <string>
#include <vector>

#include "engine/render/Texture.h"
#include "shell/core/PlainSingleton.h"

namespace skip {

// Pictures that the package lacks, because their song is newer than the game:
// covers, and what one sees behind a song. They come from the server, as texture
// files among the songs: "covers/Tune.tex", "scenes/sceneTune.tex".
class BundleCache : public PlainSingleton<BundleCache> {
 public:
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
  void ForgetRequests() { waiting.clear(); }

 private:
  static std::string PathOf(const std::string& folder, const std::string& file);
  void Load(const std::string& path, OnLoad onload);

  std::map<std::string, SpriteRef> spriteCache;
  std::map<std::string, std::vector<OnLoad>> waiting;  // by path; one request serves them all
};

}  // namespace skip
