#pragma once

#include <string>
#include <vector>

#include "shell/doors/Resources.h"
#include "shell/doors/Screens.h"

namespace skip {

// Stands in for the rooms above while it lives: no screens, no sound, but it
// remembers what the player would have been told.
class RoomsAbove {
 public:
  RoomsAbove()
      : screensBefore(Door<Screens>::Put(Make<TestScreens, Screens>)),
        resourcesBefore(Door<Resources>::Put(Make<Resources, Resources>)) {
    messages.clear(), toasts.clear(), mask = false;
  }
  ~RoomsAbove() {
    Door<Screens>::Put(screensBefore);
    Door<Resources>::Put(resourcesBefore);
  }

  static inline std::vector<std::string> messages, toasts;
  static inline std::function<void()> pressOk;  // of the last message
  static inline bool mask = false;

 private:
  struct TestScreens : Screens {
    void ShowToast(const std::string& text, float, float) override { toasts.push_back(text); }
    void ShowMessage(const std::string& text, std::function<void()> onOk) override {
      messages.push_back(text);
      pressOk = std::move(onOk);
    }
    void SetInputMask(bool on) override { mask = on; }
  };
  template <class Room, class Asked>
  static std::unique_ptr<Asked> Make() {
    return std::make_unique<Room>();
  }

  Door<Screens>::Maker screensBefore;
  Door<Resources>::Maker resourcesBefore;
};

}  // namespace skip
