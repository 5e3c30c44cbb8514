#include "engine/host/DesktopHost.h"

#include <SDL2/SDL.h>

#include <csignal>
#include <cstdio>
#include <cstdlib>
#include <cstring>
#include <filesystem>
#include <thread>
#include <utility>

#include "engine/core/Log.h"
#include "engine/files/Files.h"
#include "engine/host/DesktopDevice.h"
#include "engine/render/Renderer.h"

namespace skip {

namespace {

constexpr const char* kTitle = "Skipstone";

// Where the player looks: a box on the desktop if there is one, and the terminal.
void Tell(const std::string& text) {
  std::fprintf(stderr, "%s\n", text.c_str());
  if (SDL_WasInit(SDL_INIT_VIDEO))
    SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_ERROR, kTitle, text.c_str(), nullptr);
}

// Without a desktop SDL is content to draw where nobody can see it.
bool OnDesktop() {
  return std::getenv("SDL_VIDEODRIVER") ||
         std::string_view(SDL_GetCurrentVideoDriver()) != "offscreen";
}

// F11, or Alt and Return, as in most other programs.
bool SwitchesFullScreen(const SDL_Event& event) {
  if (event.type != SDL_KEYDOWN || event.key.repeat) return false;
  const SDL_Keysym& key = event.key.keysym;
  return key.sym == SDLK_F11 || (key.sym == SDLK_RETURN && key.mod & KMOD_ALT);
}

}  // namespace

DesktopHost::~DesktopHost() {
  if (game && game->files->Folder() == PlayerFolder()) place.Keep();  // else it is a second one
  game.reset();
  if (context) SDL_GL_DeleteContext(context);
  if (window) SDL_DestroyWindow(window);
  SDL_QuitSubSystem(SDL_INIT_VIDEO);  // SDL_Quit would wait for a sound server that is stuck
}

bool DesktopHost::MakeContext() {
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
  window = place.Open(kTitle);
  if (window) context = SDL_GL_CreateContext(window);
  if (!context && window) SDL_DestroyWindow(std::exchange(window, nullptr));
  return context;
}

bool DesktopHost::OpenWindow() {
  SDL_SetHint(SDL_HINT_APP_NAME, kTitle);
  SDL_SetHint(SDL_HINT_VIDEO_X11_NET_WM_BYPASS_COMPOSITOR, "0");
  // A finger is a finger, and the mouse is the mouse.
  SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
  SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0");
  SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1");
  SDL_SetHint(SDL_HINT_IME_SUPPORT_EXTENDED_TEXT, "1");  // else ten kana and no more
  // Who plays moves the hand, which keeps any desktop awake. Where the game was left alone, the
  // screen may lock itself and the machine sleep.
  SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "1");
  // Wayland's library complains where it has no folder to look in, before we can say it better.
  if (const char* folder = std::getenv("XDG_RUNTIME_DIR"); !folder || *folder != '/')
    SDL_SetHint(SDL_HINT_VIDEODRIVER, "x11,kmsdrm");
  if (SDL_Init(SDL_INIT_VIDEO) != 0 || !OnDesktop()) {
    SDL_QuitSubSystem(SDL_INIT_VIDEO);  // a box would have no place either
    Tell("Skipstone found no desktop to open its window on. Start it from a desktop session.");
    return false;
  }
  // The terminal was closed: an end like any other, with all that was won.
  std::signal(SIGHUP, [](int) { std::raise(SIGTERM); });
  // Without a graphics card GLX brings pictures to an X server sooner than EGL. Some remote
  // desktops lack it.
  if (!MakeContext()) {
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
    SDL_SetHint(SDL_HINT_VIDEO_X11_FORCE_EGL, "1");
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) == 0) MakeContext();
  }
  if (!context) {
    Tell(std::string("This computer's graphics cannot draw Skipstone (") + SDL_GetError() +
         "). It needs OpenGL ES 3.0; a newer graphics driver usually brings it.");
    return false;
  }
  ChooseSwapInterval();
  return true;
}

void DesktopHost::ChooseSwapInterval() {
  SDL_DisplayMode mode{};
  SDL_GetWindowDisplayMode(window, &mode);
  SDL_GL_SetSwapInterval(FramePacer::FollowsDisplay(mode.refresh_rate) ? 1 : 0);
}

// textures/appIcon.tex: 16 bytes of header, then premultiplied pixels.
void DesktopHost::SetIcon() {
  const auto file = game->package->Data("textures/appIcon");
  std::uint32_t header[4] = {};
  if (!file || file->size() < sizeof header) return;
  std::memcpy(header, file->data(), sizeof header);
  const auto [magic, width, height, format] = header;
  if (format != 0 || file->size() < sizeof header + std::size_t(4) * width * height) return;
  SDL_Surface* icon = SDL_CreateRGBSurfaceWithFormatFrom(
      const_cast<std::uint8_t*>(file->data()) + sizeof header, static_cast<int>(width),
      static_cast<int>(height), 32, static_cast<int>(4 * width), SDL_PIXELFORMAT_RGBA32);
  SDL_SetWindowIcon(window, icon);
  SDL_FreeSurface(icon);
}

void DesktopHost::TakeWindowEvent(int event) {
  switch (event) {
    case SDL_WINDOWEVENT_SIZE_CHANGED: {
      int width = 0, height = 0;
      SDL_GL_GetDrawableSize(window, &width, &height);
      place.Follow();
      return game->Resize(width, height);
    }
    case SDL_WINDOWEVENT_EXPOSED:
      return game->renderer->PaintAll();
    case SDL_WINDOWEVENT_MOVED:
      return place.Follow();
    case SDL_WINDOWEVENT_MINIMIZED:
    case SDL_WINDOWEVENT_HIDDEN:
      hidden = true;
      input->LetGo();
      return game->SetPaused(true);
    case SDL_WINDOWEVENT_RESTORED:
    case SDL_WINDOWEVENT_SHOWN:
    case SDL_WINDOWEVENT_MAXIMIZED:
      if (hidden) frameBegan = FramePacer::Clock::now();  // the time between never was
      hidden = false;
      return game->SetPaused(false);
    case SDL_WINDOWEVENT_FOCUS_GAINED:
    case SDL_WINDOWEVENT_FOCUS_LOST:
      focused = event == SDL_WINDOWEVENT_FOCUS_GAINED;
      if (!focused) input->LetGo();
      return game->SetFocused(focused);
    case SDL_WINDOWEVENT_DISPLAY_CHANGED:
      return ChooseSwapInterval();
  }
}

void DesktopHost::TakeEvents() {
  SDL_Event event;
  while (!game->Quitting()) {
    // Nothing to do while hidden but to wait for the window's return, or for a signal,
    // which does not always end the wait.
    if (!(hidden ? SDL_WaitEventTimeout(&event, 500) : SDL_PollEvent(&event))) {
      if (hidden) continue;
      return;
    }
    if (event.type == SDL_QUIT)
      game->Quit();
    else if (event.type == SDL_WINDOWEVENT)
      TakeWindowEvent(event.window.event);
    else if (SwitchesFullScreen(event))
      place.SwitchFullScreen();
    else {
      touched = FramePacer::Clock::now();
      input->Take(event);
    }
  }
}

// The lake is slow: while nobody plays or touches anything, half of the pictures
// show all there is to see, and behind another window a few do.
int DesktopHost::StepsOfAPicture(FramePacer::Clock::time_point now) const {
  if (game->inPlay || now - touched < std::chrono::seconds(3)) return 1;
  return focused ? 2 : 6;
}

void DesktopHost::Begin(StartGame start) {
  EngineSetup setup;
  setup.packageFolder = PackageFolder();
  setup.dataFolder = PlayerFolder();
  setup.device = std::make_shared<DesktopDevice>();
  setup.wallTime = std::chrono::system_clock::now();
  setup.seed = static_cast<std::uint64_t>(setup.wallTime.time_since_epoch().count());
  SDL_GL_GetDrawableSize(window, &setup.width, &setup.height);
  setup.graphics = setup.sound = true;
  std::error_code ignored;
  std::filesystem::create_directories(setup.dataFolder, ignored);
  std::filesystem::permissions(setup.dataFolder, std::filesystem::perms::owner_all, ignored);

  game = std::make_unique<Engine>(setup);
  input = std::make_unique<SdlInput>(window, *game->input);
  SetIcon();
  start(*game);
}

int DesktopHost::Run(StartGame start) {
  try {
    if (!OpenWindow()) return 1;
    Begin(start);
  } catch (const std::exception& error) {
    Tell(std::string("Skipstone cannot start: ") + error.what());
    return 1;
  }
  frameBegan = touched = FramePacer::Clock::now();
  int undrawn = 0;
  for (TakeEvents(); !game->Quitting(); TakeEvents()) {
    const auto now = FramePacer::Clock::now();
    const std::chrono::duration<double> elapsed = now - frameBegan;
    frameBegan = now;
    // Colours and some motion go by steps of a sixtieth. What a slow picture took
    // is made up for by steps without one.
    const int steps = pacer.Steps(elapsed.count());
    undrawn += steps;
    const bool draws = undrawn >= StepsOfAPicture(now);
    game->input->ShareAmong(steps);
    for (int i = 1; i <= steps; ++i) {
      game->drawing = draws && i == steps;
      game->Frame(elapsed.count() / steps, std::chrono::system_clock::now());
    }
    input->Step();
    // An arrow on the road would hide what it leads to.
    SDL_ShowCursor(game->inPlay && input->MouseDown() ? SDL_DISABLE : SDL_ENABLE);
    if (draws) {
      undrawn = 0;
      if (!game->renderer->PictureStands()) SDL_GL_SwapWindow(window);
    }
    std::this_thread::sleep_until(pacer.Next(now, game->frameRate));
  }
  return 0;
}

}  // namespace skip
