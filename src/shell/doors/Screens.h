#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "shell/core/Door.h"
#include "shell/core/Window.h"

namespace skip {

// What the rooms below the screens ask of them, apart from opening a window by
// its class (GameFlow.h). Without screens texts stay their own keys and nothing is shown.
class Screens {
 public:
  virtual ~Screens() = default;

  // --- start-up, in this order
  virtual void InitLanguage() {}
  virtual void CreateCommonComponent() {}  // what all screens share; the tables are there

  // A text in the player's language.
  virtual std::string Text(std::string_view key) { return std::string(key); }
  // A notice; one that has to be read may stay longer, and lie higher than usual.
  virtual void ShowToast(const std::string& text, float seconds = 1.5f, float higher = 0) {
    static_cast<void>(text), static_cast<void>(seconds), static_cast<void>(higher);
  }
  // A line of advice beside a question.
  virtual void SetTips(const std::string& text) { static_cast<void>(text); }
  // A box with one button. With no screen to show it on, it counts as read.
  virtual void ShowMessage(const std::string& text, std::function<void()> onOk) {
    static_cast<void>(text);
    onOk();
  }

  // The topmost visible window that counts as the screen the player is on.
  virtual IWindow* ActiveWindow() { return nullptr; }
  std::string ActiveWindowName() {  // as reports call it; empty: there is none
    const IWindow* window = ActiveWindow();
    return window ? window->PrefabName() : "";
  }
  // Before a song begins: nothing stays but notices.
  virtual void ClearStage() {}
  // Covers all buttons while something is on its way; the last call wins.
  virtual void SetInputMask(bool on) { static_cast<void>(on); }
  // The tab bar on its first page.
  virtual void ShowFirstTab() {}
};

inline Screens& screens() { return Door<Screens>::Open(); }

}  // namespace skip
