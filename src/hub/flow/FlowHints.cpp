/*
 * Resolves text keys for toasts and tips, publishes stage pictures on the event bus, and turns
 * negative counters into empty text.
 */
#include "engine/core/Engine.h"
#include "engine/core/Schedule.h"
#include "hub/GameFlow.h"
#include "hub/HintFlow.h"
#include "shell/EventNames.h"
#include "shell/GameTuning.h"
#include "shell/core/EventBus.h"
#include "shell/doors/Screens.h"

namespace skip {

class TipsWnd;

namespace GameFlow {

void ShowToast(std::string_view key, float seconds, float higher) {
  screens().ShowToast(screens().Text(key), seconds, higher);
}
void SetTips(std::string_view key) { screens().SetTips(screens().Text(key)); }
void HideTips() { Hide<TipsWnd>(); }

void SetStageImage(const SpriteRef& imageCover) {
  EventBus::Publish(EventNames::ChangeBg, imageCover, 1);
}

std::string ConvertNumber(int number) { return number < 0 ? "" : std::to_string(number); }

// Each scheduled step calls this again with one less: 3 goes to 2, 1, 0 and pulses there. Zero or
// less pulses at once.
void VibrateDelay(int frames) {
  if (frames <= 0) return Vibrate(gameTuning().Vibrate_Time_Weak);
  engine().schedule->In(notes(), 0, [frames] { VibrateDelay(frames - 1); });
}

}  // namespace GameFlow

}  // namespace skip
