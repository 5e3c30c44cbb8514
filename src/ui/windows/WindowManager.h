#pragma once

#include <functional>
#include <vector>

#include "ui/windows/Window.h"

namespace skip {

// The open windows, one of each class, and which of them has the player's
// attention: the topmost visible one that may be active.
class WindowManager {
 public:
  static Window* ActiveWindow();
  // From the lowest on the screen to the topmost.
  static const std::vector<Ref<Window>>& AllWindows();

  static void CloseAll() {
    CloseAllBut([](const Window&) { return false; });
  }
  static void CloseAllBut(const std::function<bool(const Window&)>& keeps);
  // A song or home begins, and nothing of what was before may stand in its way.
  static void ClearStage() {
    CloseAllBut([](const Window& window) { return window.WinStyle.Contains(WindowStyle::Notice); });
  }
  // Leaves only the window of this class, which gets its turn anew.
  template <class T>
  static void CloseAll() {
    CloseAllBut([](const Window& window) { return typeid(window) == typeid(T); });
    if (T* left = WindowBase<T>::GetWindow()) left->Active();
  }

  // --- called by windows
  static void Add(Window& window);
  static void Remove(Window& window);
  static void SetSortingOrderDirty();

 private:
  struct Open;
  static Open& open();
};

}  // namespace skip
