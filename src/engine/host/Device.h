#pragma once

#include <chrono>
#include <cstdio>
#include <functional>
#include <memory>
#include <string>

namespace skip {

class HostActivity;

// What the game may ask of the machine it runs on. Everything answers at once.
class Device {
 public:
  virtual ~Device() = default;
  virtual int MemoryMb() const;
  virtual int ProcessorMhz() const;  // 0: not known
  virtual std::string Model() const;
  virtual std::string SystemLanguage() const;  // English name; unknown: "English"
  virtual std::string Country() const;         // two letters of the system's region, or empty
  virtual float DotsPerInch() const;           // 0: not known
  // How many pixels of the screen a camera at its top takes. 0: there is none.
  virtual int NotchDepth() const { return 0; }
  virtual bool NetworkReachable() const;
  virtual void SetClipboard(const std::string& text);
  // http(s) only; started with an argument list, never through a shell.
  virtual bool OpenAddress(const std::string& url);
  virtual std::string MusicFolder() const;
  virtual std::string UserPicture() const;  // the one of the login screen: its path, or empty
  // The desktop's own dialog for choosing a music file, where it has one. It stands beside
  // the game, which asks from time to time what came of it: empty as long as nothing has.
  virtual bool HasMusicPicker() const;
  virtual void PickMusic();
  virtual std::string PickedMusic();
  virtual void KeepAwake(bool awake);
  virtual std::unique_ptr<HostActivity> Activity() const;

  // --- what phones have; a desktop has none of it
  virtual bool HasVibrator() const { return false; }
  virtual void Vibrate(int milliseconds) { static_cast<void>(milliseconds); }
  // Shown by the phone at that time of its clock, also while the game is closed.
  // `arrived` runs if the game is open then. Answers the reminder's id; 0: there are none.
  struct Reminder {
    std::string title, text;
    std::chrono::local_seconds when;
  };
  virtual int Remind(const Reminder& reminder, std::function<void()> arrived) {
    return static_cast<void>(reminder), static_cast<void>(arrived), 0;
  }
  enum class ReminderState { None, Unknown, Waits, Arrived };  // None: there are no reminders
  virtual ReminderState StateOf(int reminderId) {
    return static_cast<void>(reminderId), ReminderState::None;
  }
  virtual void ForgetReminder(int reminderId) { static_cast<void>(reminderId); }
  // Whether the game may read the player's music; who has refused can change it there.
  virtual bool MayReadMusic() { return true; }
  virtual void AskForMusic(std::function<void(bool granted)> done) { done(true); }
  virtual void OpenAppSettings() {}

 private:
  std::FILE* picker = nullptr;  // the dialog that is open
  std::string picked;           // what it has told so far
};

}  // namespace skip
