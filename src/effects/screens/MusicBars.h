#pragma once

#include <vector>

#include "engine/ui/Image.h"

namespace skip {

// A picture whose fill glides to a new amount, in so many frames.
class ImageFilledGradation : public Component {
 public:
  int gradationTimes = 20;
  bool Performance = false;

  void ModifyFillAmountValue(float target, bool performance);
  void ResetAmount();
  void OnStarted() override;
  void OnFrame() override;

 private:
  float step = 0;
  int left = 0;
};

// A row of bars that dance to the music. They are the children of "bars"; those
// of "mirrored", if it is there, do the same.
class MusicWaver : public Component {
 public:
  float rate = 6;
  int allSize = 0;  // above 0: each shows its share of the whole spectrum, in so many steps
  void OnCreated() override;
  void OnFrame() override;

 protected:
  // What bar number i shows, 0 to 1; the lowest parts of the spectrum live most.
  float LevelOf(std::size_t bar) const;
  void Show(std::size_t bar, float level) const;
  std::vector<Ref<Image>> lines, mirrored;

 private:
  void ShowSteps() const;
};

// The same with bars that glide, only while there is something to dance to.
class MusicWaverFild : public MusicWaver {
 public:
  bool Performance = false;
  void OnCreated() override;
  void OnFrame() override;

 private:
  int frames = 3;  // between two looks at the music
};

}  // namespace skip
