/*
 * Keeps the open windows in one list per engine, in the order in which they stand on the screen.
 * Add and Remove change the list and, like SetSortingOrderDirty, mark its order as stale.
 * AllWindows drops ended windows and sorts when marked, and ActiveWindow searches its result from
 * the top.
 */
#include "ui/windows/WindowManager.h"

#include <algorithm>

#include "engine/core/Engine.h"

namespace skip {

struct WindowManager::Open {
  std::vector<Ref<Window>> windows;
  bool sortingDirty = false;
};

WindowManager::Open& WindowManager::open() { return engine().Own<Open>(); }

namespace {

// Where a window stands on the screen: its layer, then its place in what lies on it.
std::vector<int> PlaceOf(const Window& window) {
  // Compared number by number from the front: Popup gives 2 and SubWindow 1, so a popup sorts
  // above what is on SubWindow, and sibling indexes decide within a layer.
  std::vector<int> place;
  for (const Object* at = window.WndObject(); at->Parent(); at = at->Parent())
    place.push_back(at->SiblingIndex());
  place.push_back(static_cast<int>(window.CanvasLayer()));
  std::reverse(place.begin(), place.end());
  return place;
}

}  // namespace

void WindowManager::SetSortingOrderDirty() { open().sortingDirty = true; }

void WindowManager::Add(Window& window) {
  Remove(window);
  open().windows.push_back(&window);
  SetSortingOrderDirty();
}

void WindowManager::Remove(Window& window) {
  std::erase(open().windows, Ref(&window));
  SetSortingOrderDirty();
}

const std::vector<Ref<Window>>& WindowManager::AllWindows() {
  std::vector<Ref<Window>>& windows = open().windows;
  // Has to come before the sort, as PlaceOf needs a window and its root.
  std::erase_if(windows, [](const Ref<Window>& window) { return !window || !window->WndObject(); });
  if (std::exchange(open().sortingDirty, false))
    std::stable_sort(windows.begin(), windows.end(),
                     [](const auto& a, const auto& b) { return PlaceOf(*a) < PlaceOf(*b); });
  return windows;
}

Window* WindowManager::ActiveWindow() {
  const std::vector<Ref<Window>>& windows = AllWindows();
  for (auto window = windows.rbegin(); window != windows.rend(); ++window)
    if ((*window)->Visible() && (*window)->CanBeActiveWindow()) return window->Get();
  return nullptr;
}

void WindowManager::CloseAllBut(const std::function<bool(const Window&)>& keeps) {
  const std::vector<Ref<Window>> before = AllWindows();  // closing changes the list
  // Closing one window may have ended another in the copy, so each Ref is checked again.
  for (const Ref<Window>& window : before)
    if (window && !keeps(*window)) window->Close();
}

}  // namespace skip
