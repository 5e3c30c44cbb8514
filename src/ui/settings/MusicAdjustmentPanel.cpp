/*
 * Plays a clip in rounds, with a pause of one second before each, and moves a line down a track by
 * the same time, while a mark stands at the time of the beat less the delay. OnCreated has to come
 * before the first round, as it makes the audio source that the round plays on. Changing the delay
 * moves just the mark and its text; gameState() gets a new value only in Keep, in whole
 * milliseconds.
 */
#include "ui/settings/MusicAdjustmentPanel.h"

#include <algorithm>
#include <cmath>

#include "data/state/GameState.h"
#include "engine/audio/Audio.h"
#include "engine/core/Engine.h"
#include "engine/core/Registered.h"
#include "engine/ui/Rect.h"
#include "hub/GameFlow.h"
#include "shell/util/Numbers.h"
#include "shell/util/TransformUtil.h"
#include "ui/text/LocalizationText.h"

namespace skip {

static const Registered<MusicAdjustmentPanel> registered{
    "MusicAdjustmentPanel",
    {Field("clip", &MusicAdjustmentPanel::clip),
     Field("defaultTime", &MusicAdjustmentPanel::defaultTime),
     Field("delayText", &MusicAdjustmentPanel::delayText),
     Field("viewport", &MusicAdjustmentPanel::viewport), Field("line", &MusicAdjustmentPanel::line),
     Field("content", &MusicAdjustmentPanel::content)}};

namespace {
constexpr float kPause = 1;  // seconds between two rounds
}

// Cuts towards zero and does not round to the nearest: 0.075 becomes 7.6 hundredths and then 0.07,
// and -0.075 becomes -0.07.
double RoundDelay(double seconds) {
  // A hair more, so that 0.07 is not cut to 0.06.
  return std::trunc((seconds + (seconds > 0 ? 0.001 : -0.001)) * 100) / 100;
}

std::string DelayText(double seconds) {
  const double rounded = RoundDelay(seconds);
  const std::string number = NumberText(static_cast<float>(std::abs(rounded)));
  std::string text = "0.00";
  // Writing over the zeros fills up the places: "0.1" becomes "0.10".
  text.replace(0, number.size(), number);
  // Zero leaves RoundDelay as -0, which still passes >= 0 and so reads +0.00.
  return (rounded >= 0 ? "+" : "-") + text;
}

void MusicAdjustmentPanel::OnCreated() {
  audioSource = &object().Add<AudioSource>();
  audioSource->clip = clip;
  audioSource->music = true;  // heard whatever is switched off
  SetDelay(static_cast<float>(gameState().MusicDelayTime) / 1000);
  GameFlow::StopBackMusic();
}

void MusicAdjustmentPanel::OnEnabled() { BeginRound(); }

void MusicAdjustmentPanel::SetCanStart(bool can) {
  CanStart = can;
  if (audioSource) audioSource->Stop();  // one that has not been seen yet has none
  if (object().IsActive()) BeginRound();
}

void MusicAdjustmentPanel::BeginRound() {
  playTime = -kPause;
  if (!CanStart) return Place(*line, 0);
  // In time, as the music of a song is: what is measured here has to hold there.
  audioSource->PlayInTime(playTime);
  Place(*line, 0);
  OnRound();
}

void MusicAdjustmentPanel::OnFrame() {
  if (!CanStart) return;
  playTime += engine().clock.RealFrameTime();
  if (clip && playTime >= clip->Length()) return BeginRound();
  // In the pause the time is below 0, and the line waits at the top.
  Place(*line, std::max(playTime, 0.0f));
}

void MusicAdjustmentPanel::Place(Object& place, float time) const {
  const float length = clip ? clip->Length() : 1;
  const float height = viewport->GetRect()->Height();
  // Down is negative: with a clip of 4 seconds and a track 800 high, second 1 lies at -200.
  TransformUtil::SetAnchoredPosY(place.EnsureRect(), -time / length * height);
}

void MusicAdjustmentPanel::SetDelay(float seconds) {
  delay = static_cast<float>(RoundDelay(seconds));
  delayText->object().Ensure<LocalizationText>().ChangeKey("seconds", {DelayText(delay)});
  // The delay has to be set by now, because MarkTime reads it: a beat at 2 with a delay of 0.1
  // puts the mark at 1.9.
  Place(*content, MarkTime());
  OnDelay();
}

void MusicAdjustmentPanel::Keep(float seconds) {
  // Rounded, because a product a hair under 70 would otherwise be cut to 69.
  gameState().MusicDelayTime = static_cast<int>(std::lround(seconds * 1000));
  Finish();
}

void MusicAdjustmentPanel::Finish() {
  object().SetActive(false);
  if (closeEvent) closeEvent();
}

}  // namespace skip
