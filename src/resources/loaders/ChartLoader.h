#pragma once

#include <functional>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "shell/core/PlainSingleton.h"

namespace skip {

// Hands out charts by name, as texts: those of the game's songs, and those of
// the songs that the player has made, which lie in the player's folder.
class ChartLoader : public PlainSingleton<ChartLoader> {
 public:
  // Calls `onLoad` once for each name: with its place in the list, or with -1
  // when nobody has it. For what is at hand, before this returns.
  void Preload(const std::vector<std::string>& names, const std::function<void(int)>& onLoad,
               const std::function<void(float)>& onProgress = {});
  void Predown(const std::string& name);  // from the server, if it is not here
  std::optional<std::string> Load(const std::string& name) const;  // one that was preloaded
  void UnloadAll();  // those of the player's songs stay

  // --- the player's songs
  bool PreLoadDIY(const std::string& name);  // reads it anew; false: its file is gone
  std::optional<std::string> LoadDIY(const std::string& name) const;
  void DeleteDIYNote(const std::string& name);  // and all else that was made of its music

 private:
  std::map<std::string, std::string> chartTexts, playerCharts;
};

}  // namespace skip
