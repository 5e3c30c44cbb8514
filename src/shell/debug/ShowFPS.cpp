/*
 * Averages the frame rate over intervals of a little more than half a second; OnStarted opens the
 * first and loads the saved limit.
 */
#include "shell/debug/ShowFPS.h"

#include "shell/core/GameLog.h"
#include "shell/debug/DebugSettings.h"
#include "shell/util/MathUtil.h"

namespace skip {

static const Registered<ShowFPS> registered{"ShowFPS"};

void ShowFPS::OnStarted() {
  intervalStart = engine().clock.RealNow();
  frames = 0;
  DebugSettings::Instance().fpsMin = DebugSettings::FPSMin();
}

void ShowFPS::OnFrame() {
  ++frames;
  const double now = engine().clock.RealNow();
  if (now - intervalStart <= f_UpdateInterval) return;
  // Divides by the time really passed, not by the nominal interval: 31 frames in 0.52 s give about
  // 59.6.
  rate = static_cast<float>(frames / (now - intervalStart));
  frames = 0;
  intervalStart = now;

  // Comes after the update, so Rate() stays current while the display is off.
  if (!DebugSettings::showFps()) return;
  const std::string text = MathUtil::ToF2(rate);
  if (show) show(text);
  if (rate >= static_cast<float>(DebugSettings::Instance().fpsMin)) return;
  const float time = songTime ? songTime() : -1;
  if (time >= 0)
    GameLog::Debug("{0} s into the song: {1} frames a second", time, text);
  else
    GameLog::Debug("{0} frames a second", text);
}

}  // namespace skip
