/*
 * Keeps two daily reminders planned through the device and remembers their ids in saved values.
 * Each pause or return plans both again where needed, and the device's reminded signal clears
 * both.
 */
#include "services/phone/DailyPush.h"

#include "data/state/GameState.h"
#include "engine/host/Device.h"
#include "shell/doors/Screens.h"

namespace skip {

static const Registered<DailyPush> registered{"DailyPush"};

void DailyPush::OnStarted() {
  engine().device->reminded.Add(*this, [this] { ForgetAll(); });  // the player is here
}

void DailyPush::OnPause(bool) {
  Plan(UniversalPushID, 12);
  Plan(MusicPushID, 19);
}

void DailyPush::Plan(Saved<int>& reminder, int hour) {
  Device& device = *engine().device;
  const auto state = device.StateOf(reminder);
  // A reminder that still waits is left alone, so frequent pausing neither plans it twice nor uses
  // up the next text.
  if (state == Device::ReminderState::None || state == Device::ReminderState::Waits) return;
  device.ForgetReminder(reminder);
  const DateTime now = Now(), today = std::chrono::floor<std::chrono::days>(now);
  DateTime when = today + std::chrono::hours(hour);
  // At 11:59 the noon reminder falls on today; from 12:00 sharp it moves to tomorrow.
  if (now >= when) when += std::chrono::days(1);
  // Each read moves on to the next of three.
  const auto words = [](const char* key, int index) {
    return screens().Text(key + std::to_string(index + 1));
  };
  reminder = device.Remind({words("reminder_title_", gameState().DailyPushID),
                            words("reminder_text_", gameState().DailyPushContentID), when});
}

void DailyPush::ForgetAll() {
  for (Saved<int>* reminder : {&UniversalPushID, &MusicPushID}) {
    engine().device->ForgetReminder(*reminder);
    *reminder = 0;
  }
}

}  // namespace skip
