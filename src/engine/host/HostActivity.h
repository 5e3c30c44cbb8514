#pragma once

#include <string>
#include <utility>

namespace skip {

// What stands around the game where it runs: on a phone the activity that holds it, here
// the desktop.
class HostActivity {
 public:
  // `applications`: where the user's own entries in the desktop's menu lie; empty: nowhere.
  explicit HostActivity(std::string applications = "") : applications(std::move(applications)) {}
  virtual ~HostActivity() = default;

  virtual std::string SimCountry() const { return ""; }  // of a phone's card, two letters
  virtual void HideSplash() {}  // the picture that a phone shows while the game starts
  // Who has handed out this copy of the game.
  virtual void SetChannel(const std::string& name) { channel = name; }

  // A way to start the game, beside those of all other programs.
  virtual bool HasShortcut() const;
  virtual bool CreateShortcut();

 private:
  std::string File() const { return applications + "/skipstone.desktop"; }
  std::string Entry() const;

  std::string applications, channel;
};

}  // namespace skip
