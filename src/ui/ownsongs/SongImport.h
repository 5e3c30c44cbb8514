#pragma once

#include <atomic>
#include <memory>
#include <string>

#include "data/tables/SongTable.h"
#include "resources/audio/MusicFile.h"
#include "ui/widgets/UIWidget.h"

namespace skip {

class Animator;
class Cadencer;
struct ChartNote;

// Turns a music file into a song while the player watches a bar: reads it,
// listens to it, lays a road on what it hears, keeps the road, and starts it.
// It covers its window meanwhile and can be left at any time; then, or when
// something goes wrong, nothing has changed.
class SongImport : public UIWidget {
 public:
  // Authored: what would shine through the veil, and fades in again when that goes.
  Ref<Animator> covered;

  void StartDIY(const std::string& path, bool calm);  // with few stones
  bool IsBusy() const { return reading != nullptr; }

  void OnFrame() override;
  void OnDisabled() override;

 protected:
  void Initialize() override;

 private:
  // Shared with the thread that reads the file, which may outlive this.
  struct Reading {
    std::atomic<float> done = 0;
    std::atomic<bool> left = false;
    bool ended = false;
    MusicFile file;
    std::string cover;  // made of the picture in it
  };
  Sequence Import(std::string path, bool calm);
  Sequence Read(std::string path);
  Sequence Name(std::string address);
  void Fail(std::string_view reason);
  void End();

  std::shared_ptr<Reading> reading;
  SongRef made;  // of the files that came together, the last that has become a song
  Ref<Cadencer> cadencer;
};

}  // namespace skip
