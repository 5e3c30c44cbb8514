#include "engine/host/SdlInput.h"

#include <SDL2/SDL.h>

#include <algorithm>
#include <utility>

namespace skip {

using Kind = InputEvent::Kind;

void SdlInput::Touch(Kind kind, int finger, Vec2 share) {
  int width = 0, height = 0;
  SDL_GL_GetDrawableSize(window, &width, &height);
  const Vec2 pixels(share.x * static_cast<float>(width),
                    (1 - share.y) * static_cast<float>(height));
  input.Push({kind, finger, pixels, {}});
}

// The mouse is finger 0; real fingers take the lowest free number from 1 on.
int SdlInput::FingerOf(long long id, bool ends) {
  auto place = std::find(fingers.begin(), fingers.end(), id);
  if (place == fingers.end()) {
    place = std::find(fingers.begin(), fingers.end(), 0);
    if (place == fingers.end()) place = fingers.insert(fingers.end(), 0);
    *place = id;
  }
  const int number = static_cast<int>(place - fingers.begin()) + 1;
  if (ends) *place = 0;
  return number;
}

void SdlInput::Take(const SDL_Event& event) {
  int width = 1, height = 1;
  SDL_GetWindowSize(window, &width, &height);
  const auto share = [&](int x, int y) {
    return Vec2(static_cast<float>(x) / static_cast<float>(width),
                static_cast<float>(y) / static_cast<float>(height));
  };
  switch (event.type) {
    case SDL_MOUSEBUTTONDOWN:
    case SDL_MOUSEBUTTONUP:
      if (event.button.button != SDL_BUTTON_LEFT) return;
      mouseDown = event.type == SDL_MOUSEBUTTONDOWN;
      return Touch(mouseDown ? Kind::Down : Kind::Up, 0, share(event.button.x, event.button.y));
    case SDL_MOUSEMOTION:
      // Also while nothing is pressed: the wheel turns what lies under the mouse.
      return Touch(Kind::Move, 0, share(event.motion.x, event.motion.y));
    case SDL_FINGERDOWN:
    case SDL_FINGERMOTION:
    case SDL_FINGERUP: {
      const bool ends = event.type == SDL_FINGERUP;
      // One more than the system's number, since 0 marks a free place.
      const int finger = FingerOf(event.tfinger.fingerId + 1, ends);
      const Kind kind = ends ? Kind::Up : event.type == SDL_FINGERDOWN ? Kind::Down : Kind::Move;
      return Touch(kind, finger, {event.tfinger.x, event.tfinger.y});
    }
    case SDL_MOUSEWHEEL:  // turned round already for players who want it so
      return input.Push({Kind::Wheel, 0, {event.wheel.preciseX, event.wheel.preciseY}, {}});
    case SDL_TEXTINPUT:
      if (!std::exchange(commands, false)) input.Push({Kind::Text, 0, {}, event.text.text});
      return;
    case SDL_TEXTEDITING:
      return input.Push({Kind::Composed, 0, {}, event.edit.text});
    case SDL_TEXTEDITING_EXT:
      input.Push({Kind::Composed, 0, {}, event.editExt.text});
      return SDL_free(event.editExt.text);
    case SDL_KEYDOWN:
    case SDL_KEYUP:
      return TakeKey(event.key);
    case SDL_DROPFILE:
      input.Push({Kind::File, 0, {}, event.drop.file});
      return SDL_free(event.drop.file);
    default:
      return;
  }
}

void SdlInput::TakeKey(const SDL_KeyboardEvent& event) {
  const SDL_Keysym& key = event.keysym;
  const Kind kind = event.type == SDL_KEYUP ? Kind::KeyUp : Kind::KeyDown;
  if (kind == Kind::KeyDown) {
    // Where the letters are not Latin ones, Ctrl doesn't keep a key from writing its own, and the
    // key that pastes is known by its place.
    const bool isLatin = key.sym <= 0x7F || key.sym & SDLK_SCANCODE_MASK;
    const bool withCtrl = key.mod & KMOD_CTRL;
    commands = withCtrl && !isLatin;
    if (input.textFocus && withCtrl &&
        (isLatin ? key.sym == SDLK_v : key.scancode == SDL_SCANCODE_V)) {
      char* pasted = SDL_GetClipboardText();
      if (pasted && *pasted) input.Push({Kind::Text, 0, {}, pasted});
      return SDL_free(pasted);
    }
    // A key that is held down repeats for the writer, not for the player.
    if (event.repeat && !input.textFocus) return;
  }
  input.Push({kind, 0, {}, SDL_GetKeyName(key.sym)});
}

// SDL never hears of a button that was let go over another window, and keeps the next press
// of it to itself. The desktop knows better.
void SdlInput::FindPress() {
  SDL_Event press{};
  const bool held = SDL_GetMouseState(&press.button.x, &press.button.y) & SDL_BUTTON_LMASK;
  if (mouseDown || !held) return void(missedRelease = false);
  const bool pressed = SDL_GetGlobalMouseState(nullptr, nullptr) & SDL_BUTTON_LMASK;
  if (pressed && missedRelease) {
    press.type = SDL_MOUSEBUTTONDOWN;
    press.button.button = SDL_BUTTON_LEFT;
    Take(press);
  }
  missedRelease = !pressed;
}

void SdlInput::Step() {
  FindPress();
  // Between two texts the input method is off for a frame, to forget what it had begun. What it
  // still says of that comes when it is on again.
  const bool wanted = input.textFocus && !std::exchange(input.composedStays, false);
  if (typing != wanted) {
    typing = wanted;
    typing ? SDL_StartTextInput() : SDL_StopTextInput();
    SDL_PumpEvents();
    SDL_FlushEvents(SDL_TEXTEDITING, SDL_TEXTINPUT);
  }
  if (typing) TellCaret();
}

void SdlInput::TellCaret() {
  const Vec2 below = input.caretBelow, above = input.caretAbove;
  if (below == toldBelow && above == toldAbove) return;
  toldBelow = below;
  toldAbove = above;
  int width = 0, height = 0, pixels = 0;
  SDL_GetWindowSize(window, &width, &height);
  SDL_GL_GetDrawableSize(window, &pixels, nullptr);
  const float unit = static_cast<float>(width) / static_cast<float>(std::max(pixels, 1));
  const SDL_Rect place{static_cast<int>(below.x * unit), height - static_cast<int>(above.y * unit),
                       1, static_cast<int>((above.y - below.y) * unit)};
  SDL_SetTextInputRect(&place);
}

void SdlInput::LetGo() {
  if (mouseDown) input.Push({Kind::Cancel, 0, input.PrimaryPosition(), {}});
  mouseDown = false;
  for (std::size_t i = 0; i < fingers.size(); ++i)
    if (fingers[i])
      input.Push({Kind::Cancel, static_cast<int>(i) + 1, input.PrimaryPosition(), {}});
  fingers.clear();
}

}  // namespace skip
