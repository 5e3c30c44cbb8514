#pragma once

#include <map>
#include <utility>
#include <vector>

#include "engine/host/Device.h"

namespace skip {

// The same machine everywhere, so that a run repeats on any computer. It opens nothing.
class TestDevice : public Device {
 public:
  bool online = true;
  int notch = 0;
  std::chrono::seconds localOffset{0};
  std::string musicFolder, userPicture;
  std::string applications;  // the desktop's menu
  std::string pickedMusic;   // what the player will choose; empty: there is no dialog

  int MemoryMb() const override { return 8192; }
  int ProcessorMhz() const override { return 3000; }
  std::string Model() const override { return "Desktop"; }
  int NotchDepth() const override { return notch; }
  std::chrono::seconds LocalOffset() const override { return localOffset; }
  bool NetworkReachable() const override { return online; }
  bool OpenAddress(const std::string&) override { return true; }
  std::string MusicFolder() const override { return musicFolder; }
  std::string UserPicture() const override { return userPicture; }
  bool HasMusicPicker() const override { return !pickedMusic.empty(); }
  void PickMusic() override { picking = true; }
  std::string PickedMusic() override {
    return std::exchange(picking, false) ? pickedMusic : std::string();
  }
  std::unique_ptr<HostActivity> Activity() const override {
    return std::make_unique<HostActivity>(applications);
  }

  // A phone, too: what it was asked for.
  std::vector<int> pulses;
  std::map<int, Reminder> reminders;
  bool musicAllowed = true;
  void Vibrate(int milliseconds) override { pulses.push_back(milliseconds); }
  int Remind(const Reminder& reminder) override {
    reminders[++lastReminder] = reminder;
    return lastReminder;
  }
  ReminderState StateOf(int id) override {
    return reminders.contains(id) ? ReminderState::Waits : ReminderState::Unknown;
  }
  void ForgetReminder(int id) override { reminders.erase(id); }
  bool MayReadMusic() override { return musicAllowed; }
  void AskForMusic(std::function<void(bool)> done) override { done(musicAllowed); }

 private:
  int lastReminder = 0;
  bool picking = false;
};

}  // namespace skip
