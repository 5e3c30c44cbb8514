#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/core/Component.h"

namespace skip {

// Loads ahead, and says when all of it is there. What does not come counts, too, so
// nobody waits for ever.
class AssetUtility : public Component {
 public:
  // The one of the loaded scenes, ready for the next batch.
  static AssetUtility& Create();

  int TotalCount = 0, LoadCount = 0;
  bool Completed = false;  // all that was asked for has answered
  // Once that is so and nothing is on its way from the server any more.
  void WaitForFinish(std::function<void()> finish);

  void PreloadCommonEffects();  // of landings
  void PreloadNote(const std::vector<std::string>& notes);
  void PreloadSong(const std::vector<std::string>& songs,
                   const std::function<void(float)>& onProgress = {});
  // What a pebble brings along in a song, by its number.
  void PreloadUnits(const std::vector<std::string>& charIDs);
  void PreloadPlayer() { PreloadUnits({"1001"}); }  // and what all of them need
  // What may open over a window.
  void PreloadModules(const std::string& windowName);

  // For something else that answers so often.
  std::function<void(int)> Counted(std::size_t count);

  void OnFrame() override;

 private:
  void LoadTemplate(const std::string& path);

  std::vector<std::function<void()>> finishCallbacks;
};

}  // namespace skip
