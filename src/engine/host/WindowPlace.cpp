/*
 * Keeps the window's place between runs in one line of text. Opening reads that line, fits it to
 * the present desktop and creates the window. Later changes are copied from the window into the
 * same fields, which are written out on request. Following and switching need a window that was
 * opened.
 */
#include "engine/host/WindowPlace.h"

#include <SDL2/SDL.h>

#include <algorithm>
#include <sstream>

#include "engine/files/Files.h"

namespace skip {

namespace {
constexpr int kWidth = 540, kHeight = 960;  // the shape of a phone
}

WindowPlace::WindowPlace(const std::string& folder)
    : file(folder.empty() ? "" : folder + "/window") {}

void WindowPlace::Read() {
  const auto content = file.empty() ? std::nullopt : Files::ReadPath(file);
  if (!content) return;
  std::istringstream text(std::string(content->begin(), content->end()));
  text >> x >> y >> width >> height >> fullScreen >> maximized;
  // A short or garbled line leaves width at 0, which makes FitDesktop choose a size.
  if (!text) width = 0;
}

// It may have been another desktop.
void WindowPlace::FitDesktop() {
  SDL_Rect room{0, 0, kWidth, kHeight};
  bool isThere = false;
  // Counts down, so that room ends as that of display 0 when no display holds the window's middle.
  for (int display = SDL_GetNumVideoDisplays() - 1; display >= 0 && !isThere; --display) {
    SDL_GetDisplayUsableBounds(display, &room);
    const SDL_Point middle{x + width / 2, y + height / 2};
    isThere = width > 0 && SDL_PointInRect(&middle, &room);
  }
  if (width <= 0) {
    // As tall as the desktop leaves room for.
    height = std::clamp(room.h * 9 / 10, kHeight / 2, 2 * kHeight);
    // Keeps the phone's shape: 1080 usable rows give a height of 972 and a width of 546.
    width = height * kWidth / kHeight;
  }
  // The inner max keeps the upper bound from falling below the lower one, which std::clamp
  // forbids.
  width = std::clamp(width, kWidth / 2, std::max(room.w, kWidth / 2));
  height = std::clamp(height, kHeight / 2, std::max(room.h, kHeight / 2));
  if (!isThere) {
    x = y = SDL_WINDOWPOS_CENTERED;
    return;
  }
  // The left and top edges win if the window is larger than the room.
  x = std::max(std::min(x, room.x + room.w - width), room.x);
  y = std::max(std::min(y, room.y + room.h - height), room.y);
}

SDL_Window* WindowPlace::Open(const char* title) {
  Read();
  FitDesktop();
  Uint32 style = SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI;
  if (maximized) style |= SDL_WINDOW_MAXIMIZED;
  if (fullScreen) style |= SDL_WINDOW_FULLSCREEN_DESKTOP;
  window = SDL_CreateWindow(title, x, y, width, height, style);
  if (window) SDL_SetWindowMinimumSize(window, kWidth / 2, kHeight / 2);
  return window;
}

void WindowPlace::Follow() {
  const Uint32 style = SDL_GetWindowFlags(window);
  if (style & SDL_WINDOW_MINIMIZED) return;
  fullScreen = style & SDL_WINDOW_FULLSCREEN;
  maximized = style & SDL_WINDOW_MAXIMIZED;
  // The fields keep the last ordinary size and place, to return to from full screen.
  if (fullScreen || maximized) return;
  SDL_GetWindowSize(window, &width, &height);
  SDL_GetWindowPosition(window, &x, &y);
  int top = 0, left = 0;
  // SDL gives the position of the content, so the frame's borders are taken off.
  SDL_GetWindowBordersSize(window, &top, &left, nullptr, nullptr);
  x -= left;
  y -= top;
}

void WindowPlace::SwitchFullScreen() {
  const bool isFull = SDL_GetWindowFlags(window) & SDL_WINDOW_FULLSCREEN;
  SDL_SetWindowFullscreen(window, isFull ? 0 : SDL_WINDOW_FULLSCREEN_DESKTOP);
}

void WindowPlace::Keep() const {
  std::ostringstream text;
  // The order must be the one in which Read takes them.
  text << x << ' ' << y << ' ' << width << ' ' << height << ' ' << fullScreen << ' ' << maximized
       << '\n';
  if (!file.empty()) Files::WritePath(file, text.str());
}

}  // namespace skip
