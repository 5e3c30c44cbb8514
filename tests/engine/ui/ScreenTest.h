#pragma once

#include <gmock/gmock.h>

#include "engine/EngineFixture.h"
#include "engine/core/Input.h"
#include "engine/core/Prototype.h"
#include "engine/ui/UiSystem.h"

namespace skip {

// A window of 540 × 960 pixels, so that a pixel is two units, with one canvas.
class ScreenTest : public EngineTest {
 protected:
  // The children of the canvas, as a template has them. Answers the canvas.
  Object& Show(const std::string& children) {
    return Prototype::Read(R"({"name": "Main", "anchor": "fill", "Canvas": {}, "children": [)" +
                               children + "]}",
                           "test")
        ->Instantiate();
  }

  // What a finger does in one frame; positions in pixels, origin bottom left.
  void Finger(InputEvent::Kind kind, const Vec2& position, int finger = 0) {
    running->input->Push({kind, finger, position, ""});
    Frames(1);
  }
  void Press(const Vec2& position, int finger = 0) {
    Finger(InputEvent::Kind::Down, position, finger);
  }
  void Move(const Vec2& position, int finger = 0) {
    Finger(InputEvent::Kind::Move, position, finger);
  }
  void Release(const Vec2& position, int finger = 0) {
    Finger(InputEvent::Kind::Up, position, finger);
  }
  void Tap(const Vec2& position) {
    Press(position);
    Release(position);
  }
};

}  // namespace skip
