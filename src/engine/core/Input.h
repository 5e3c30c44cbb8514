#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Math.h"

namespace skip {

enum class TouchPhase { Began = 0, Moved = 1, Stationary = 2, Ended = 3, Canceled = 4 };

struct Touch {
  int finger = 0;    // the left mouse button is finger 0
  Vec2 position{0};  // pixels, origin bottom left
  Vec2 delta{0};     // since the last frame
  TouchPhase phase = TouchPhase::Began;
};

// What the host has seen since the last frame.
struct InputEvent {
  // Composed: letters that an input method may still replace.
  enum class Kind { Down, Move, Up, Cancel, KeyDown, KeyUp, Text, Composed, Wheel, File } kind;
  int finger = 0;
  Vec2 position{0};  // of Wheel: how far it turned
  std::string text;  // a key's name ("A", "Return", "Backspace"), typed text, a file's path
};

// One snapshot of fingers and keys a frame. A finger that stays down is in the
// list in every frame; its end is there for exactly one.
class Input {
 public:
  void Push(InputEvent event) { events.push_back(std::move(event)); }
  // The next frames, so many, make up for one slow picture and share what has come during it: a
  // quick flick is a drag over all of them, not a tap in the first.
  void ShareAmong(int frames) { framesToShare = frames; }
  void Step();  // once a frame, before anything else reads it

  // Somebody is there: a finger, a key or the wheel does something, or the mouse only moves.
  bool IsUsed() const { return used; }

  const std::vector<Touch>& Touches() const { return touches; }  // oldest first
  // The first finger that went down, whatever lies under it. Once it is lifted, the next one that
  // moves takes over.
  bool PrimaryDown() const { return primaryDown; }
  bool PrimaryHeld() const { return primaryHeld; }
  Vec2 PrimaryPosition() const { return primaryPosition; }
  Vec2 PrimaryDelta() const;  // since the last frame; no leap where another finger takes over

  // Keys reach game code only while no text field has the focus. Escape is no letter.
  bool KeyDown(std::string_view key) const;
  // Keys and typed text of this frame in their order, for the text field with the focus.
  const std::vector<InputEvent>& Typed() const { return typed; }
  Vec2 Wheel() const { return wheel; }
  // The files that were dropped on the window in this frame; usually none.
  const std::vector<std::string>& DroppedFiles() const { return droppedFiles; }
  // Where the mouse is, pressed or not.
  Vec2 PointerPosition() const { return pointerPosition; }

  // Switches the buttons and lists of all screens off and on; fingers are still reported.
  bool uiEnabled = true;
  bool textFocus = false;
  // Composed letters are no longer the input method's: it has to forget them.
  bool composedStays = false;
  // The caret of the text field with the focus, in pixels: an input method shows its choice there.
  Vec2 caretBelow{0}, caretAbove{0};

 private:
  bool Apply(const InputEvent& event);  // false: it has to wait for the next frame

  std::vector<InputEvent> events, typed;
  int framesToShare = 1;  // the next one among them
  std::vector<Touch> touches;
  std::vector<std::string> droppedFiles;
  bool used = false, primaryDown = false, primaryHeld = false;
  int primaryFinger = -1;
  Vec2 primaryPosition{0}, pointerPosition{0}, wheel{0};
};

}  // namespace skip
