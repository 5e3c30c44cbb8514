#pragma once

#include <vector>

#include "engine/core/Input.h"

union SDL_Event;
struct SDL_KeyboardEvent;
struct SDL_Window;

namespace skip {

// Turns what a window reports into the game's own input: mouse and fingers in
// pixels from the lower left corner, keys by name, typed text.
class SdlInput {
 public:
  SdlInput(SDL_Window* window, Input& input) : window(window), input(input) {}

  void Take(const SDL_Event& event);
  // Once a frame: the input method is on only while a text field has the focus.
  void Step();
  // The player has gone to another window: whatever is pressed now will not be released here.
  void LetGo();
  bool MouseDown() const { return mouseDown; }

 private:
  void Touch(InputEvent::Kind kind, int finger, Vec2 shareOfWindow);
  int FingerOf(long long id, bool ends);
  void TakeKey(const SDL_KeyboardEvent& event);
  void FindPress();
  void TellCaret();

  SDL_Window* window;
  Input& input;
  std::vector<long long> fingers;   // the system's names for those that are down; 0: free
  Vec2 toldBelow{0}, toldAbove{0};  // where the input method has the caret
  bool mouseDown = false, missedRelease = false;
  bool typing = true;     // so SDL begins
  bool commands = false;  // the last key means something else than the letter that it writes
};

}  // namespace skip
