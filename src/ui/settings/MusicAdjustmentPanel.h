#pragma once

#include <functional>
#include <string>

#include "engine/audio/AudioSource.h"
#include "engine/ui/Text.h"

namespace skip {

// The delay as both panels keep it, in hundredths of a second, and as a player
// reads it: +0.07. With a positive one the music comes that much later.
double RoundDelay(double seconds);
std::string DelayText(double seconds);

// Where the player brings what is heard and what is seen together, for speakers
// that are late. A clip with a beat goes round; a line runs down a track with it,
// and a mark stands where the beat is to be heard. The two panels differ in how
// the mark is moved there.
class MusicAdjustmentPanel : public Component {
 public:
  std::function<void()> closeEvent;

  void SetCanStart(bool can);              // false: silent, at the beginning of a round
  float Time() const { return playTime; }  // in the clip; below 0 in the pause before it
  float Delay() const { return delay; }    // seconds, as it stands now
  void SetDelay(float seconds);
  void AddDelay(float value) { SetDelay(delay + value); }
  void OnSave() { Keep(delay); }
  void OnSetDefault() { Keep(0); }
  void OnCancel() { Finish(); }  // what was kept stays

  // --- authored
  ClipRef clip;
  float defaultTime = 0;  // of the beat in the clip, seconds
  Ref<Text> delayText;
  Ref<Object> viewport;       // the track
  Ref<Object> line, content;  // what runs along it, and the mark

  void OnCreated() override;
  void OnEnabled() override;
  void OnFrame() override;

 protected:
  // The place of a time of the clip: it begins at the top of the track.
  void Place(Object& object, float time) const;
  float MarkTime() const { return defaultTime - delay; }

  virtual void OnDelay() {}  // it has changed
  virtual void OnRound() {}  // the clip begins anew

 private:
  void BeginRound();
  void Keep(float seconds);
  void Finish();
  Ref<AudioSource> audioSource;
  float delay = 0;
  float playTime = 0;
  bool CanStart = true;
};

}  // namespace skip
