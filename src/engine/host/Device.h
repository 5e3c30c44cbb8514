#pragma once

#include <chrono>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/core/Listeners.h"
#include "engine/host/HostActivity.h"

namespace skip {

// What the game may ask of the machine it runs on. Everything answers at once.
//
// The answers here are those of a machine that tells nothing about itself. Each host
// brings its own in EngineSetup: DesktopDevice, and for tests TestDevice.
class Device {
 public:
  virtual ~Device() = default;
  virtual int MemoryMb() const { return 4096; }
  virtual int ProcessorMhz() const { return 0; }  // 0: not known
  virtual std::string Model() const { return ""; }
  // English names of the languages that the player reads, the best one first.
  virtual std::vector<std::string> Languages() const { return {"English"}; }
  // What the game calls those that it speaks, by their locales, such as "pt" and "pt_BR".
  std::map<std::string, std::string> languageNames;
  virtual std::string Country() const { return ""; }  // two letters of the system's region
  // How far the clocks are ahead of UTC now.
  virtual std::chrono::seconds LocalOffset() const { return std::chrono::seconds(0); }
  virtual float DotsPerInch() const { return 0; }  // 0: not known
  // How many pixels of the screen a camera at its top takes. 0: there is none.
  virtual int NotchDepth() const { return 0; }
  virtual bool NetworkReachable() const { return true; }  // requests find out
  virtual void SetClipboard(const std::string&) {}
  virtual bool OpenAddress(const std::string&) { return false; }  // http(s) only
  virtual std::string MusicFolder() const { return ""; }
  virtual std::string UserPicture() const { return ""; }  // the one of the login screen: its path
  // The system's own dialog for choosing a music file, where it has one. It stands beside
  // the game, which asks from time to time what came of it: empty as long as nothing has.
  virtual bool HasMusicPicker() const { return false; }
  virtual void PickMusic() {}
  virtual std::string PickedMusic() { return ""; }
  virtual std::unique_ptr<HostActivity> Activity() const {
    return std::make_unique<HostActivity>();
  }

  // --- what phones have
  virtual void KeepAwake(bool) {}
  virtual bool HasVibrator() const { return false; }
  virtual void Vibrate(int /*milliseconds*/) {}
  // Shown by the phone at that time of its clock, also while the game is closed.
  struct Reminder {
    std::string title, text;
    std::chrono::local_seconds when;
  };
  virtual int Remind(const Reminder&) { return 0; }  // its id; 0: there are none
  Listeners<> reminded;  // one has arrived while the game is open, whichever run has planned it
  enum class ReminderState { None, Unknown, Waits, Arrived };  // None: there are no reminders
  virtual ReminderState StateOf(int /*reminderId*/) { return ReminderState::None; }
  virtual void ForgetReminder(int /*reminderId*/) {}
  // Whether the game may read the player's music; who has refused can change it there.
  virtual bool MayReadMusic() { return true; }
  virtual void AskForMusic(std::function<void(bool granted)> done) { done(true); }
  virtual void OpenAppSettings() {}
};

}  // namespace skip
