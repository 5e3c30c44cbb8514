/*
 * Runs the real desktop host on SDL's offscreen video and dummy audio drivers, with a scripted
 * player. Play hands a list of acts to the Watcher, which runs one at each drawn frame and quits
 * the game when none is left. Acts push SDL events or change the engine, and later frames show the
 * effect. That is why empty acts stand in some lists: they let a frame pass.
 */
#include <SDL2/SDL.h>
#include <gmock/gmock.h>

#include <cstring>
#include <fstream>

#include "engine/TemporaryFolder.h"
#include "engine/audio/Audio.h"
#include "engine/core/Registered.h"
#include "engine/host/DesktopHost.h"
#include "engine/host/Device.h"
#include "engine/host/SdlInput.h"
#include "engine/render/Batcher.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"

namespace skip {
namespace {

using testing::ElementsAre;

// What the game has seen, by frame: the player of this test acts in between.
struct Watcher : Component {
  // Static, because the Watcher is created inside the game, while the tests fill acts before the
  // run and read the notes after it.
  static inline std::vector<std::string> seen;
  static inline std::string written;
  static inline std::vector<std::function<void()>> acts;

  void OnFrame() override {
    // Only beginnings and ends are noted, so the list does not depend on how many frames a finger
    // rests.
    for (const Touch& touch : engine().input->Touches())
      if (touch.phase == TouchPhase::Began || touch.phase == TouchPhase::Ended)
        seen.push_back(std::to_string(touch.finger) + " at " +
                       std::to_string(std::lround(touch.position.x)) + "," +
                       std::to_string(std::lround(touch.position.y)));
    if (engine().input->KeyDown("Space")) seen.push_back("space");
    for (const InputEvent& event : engine().input->Typed())
      if (event.kind == InputEvent::Kind::Text) written += event.text;
    if (!engine().drawing) return;  // a step that makes up for a late frame: nothing comes between
    if (acts.empty()) return engine().Quit();
    // Copied out first, since erasing destroys the function in the list.
    const auto act = acts.front();
    acts.erase(acts.begin());
    act();
  }
  void OnPause(bool paused) override { seen.push_back(paused ? "paused" : "playing"); }
  void OnQuit() override { seen.push_back("bye"); }
};
const Registered<Watcher> registeredWatcher{"Watcher"};

void Push(SDL_Event event) { SDL_PushEvent(&event); }

void PushMouse(Uint32 type, int x, int y) {
  SDL_Event event{};
  event.type = type;
  event.button.button = SDL_BUTTON_LEFT;
  event.button.x = x;
  event.button.y = y;
  Push(event);
}

void PushWindow(Uint8 what) {
  SDL_Event event{};
  event.type = SDL_WINDOWEVENT;
  event.window.event = what;
  Push(event);
}

class DesktopHostTest : public testing::Test {
 protected:
  // The drivers have to be chosen before the host starts SDL. The data folder is fresh for each
  // test, so no window state comes over from another one.
  DesktopHostTest() {
    ::setenv("SDL_VIDEODRIVER", "offscreen", 1);
    ::setenv("SDL_AUDIODRIVER", "dummy", 1);
    ::setenv("XDG_DATA_HOME", folder.path.c_str(), 1);
    // Static fields outlive a test and would still hold the notes of the one before.
    Watcher::seen.clear();
    Watcher::written.clear();
  }
  // Gives back the result of the host's run. Each call starts a new host, but within one test they
  // share the data folder, so a later run finds what an earlier one saved.
  int Play(std::vector<std::function<void()>> acts) {
    Watcher::acts = std::move(acts);
    return DesktopHost().Run([](Engine&) { Object::Create("watcher").Add<Watcher>(); });
  }
  TemporaryFolder folder;
};

TEST_F(DesktopHostTest, BringsTouchesKeysAndPauses) {
  const int result = Play({[] {
                             // SDL counts y from the top and the engine from the bottom, so a
                             // press at Height() - 20 is seen at 20.
                             const int top = engine().Height();
                             // Down and up arrive within one act, and the game still has to see
                             // both.
                             PushMouse(SDL_MOUSEBUTTONDOWN, 10, top - 20);
                             PushMouse(SDL_MOUSEBUTTONUP, 12, top - 20);
                           },
                           [] {},
                           [] {
                             SDL_Event key{};
                             key.type = SDL_KEYDOWN;
                             key.key.keysym.sym = SDLK_SPACE;
                             Push(key);
                           },
                           [] {
                             PushWindow(SDL_WINDOWEVENT_MINIMIZED);
                             PushWindow(SDL_WINDOWEVENT_RESTORED);
                           }});
  EXPECT_EQ(result, 0);
  EXPECT_THAT(Watcher::seen, ElementsAre("playing", "0 at 10,20", "0 at 12,20", "space", "paused",
                                         "playing", "bye"));
}

TEST_F(DesktopHostTest, WhoeverGoesToAnotherWindowPressesNothingHere) {
  std::vector<bool> pressed;
  const auto look = [&pressed] { pressed.push_back(!engine().input->Touches().empty()); };
  // The button is not released in between: the loss of focus alone has to end the touch, and a new
  // press has to count again afterwards.
  Play({[] { PushMouse(SDL_MOUSEBUTTONDOWN, 10, 20); }, look,
        [] { PushWindow(SDL_WINDOWEVENT_FOCUS_LOST); }, [] {}, look,
        [] { PushMouse(SDL_MOUSEBUTTONDOWN, 10, 20); }, look});
  EXPECT_THAT(pressed, ElementsAre(true, false, true));
}

TEST_F(DesktopHostTest, CtrlAndALetterWriteNothing) {
  // Made inside an act, as its window exists only while the game runs.
  std::optional<SdlInput> keyboard;  // no text can be pushed into the queue of a newer SDL
  // Sends a key and then the text it writes, as a keyboard would. The place is the physical key
  // and the letter is what the layout makes of it, so the two can differ.
  const auto press = [&](SDL_Scancode place, SDL_Keycode letter, int mod, const char* writes) {
    SDL_Event key{}, text{};
    key.type = SDL_KEYDOWN;
    key.key.keysym = {place, letter, static_cast<Uint16>(mod), 0};
    keyboard->Take(key);
    text.type = SDL_TEXTINPUT;
    std::strcpy(text.text.text, writes);
    if (*writes) keyboard->Take(text);
  };
  Play({[] { engine().input->textFocus = true; }, [] { SDL_SetClipboardText("lake"); },
        [&] {
          // The Watcher gathers typed text before it runs an act, so what is typed here shows at a
          // later frame.
          keyboard.emplace(SDL_GL_GetCurrentWindow(), *engine().input);
          // Pastes "lake" by the place of the key, although the layout has another letter there,
          // and the letter itself is dropped. Next comes а without Ctrl, nothing for Ctrl with ф,
          // "lake" again and a plain v: "lakeаlakev".
          press(SDL_SCANCODE_V, 0x43c, KMOD_LCTRL, "м");
          press(SDL_SCANCODE_F, 0x430, 0, "а");
          press(SDL_SCANCODE_A, 0x444, KMOD_LCTRL, "ф");
          press(SDL_SCANCODE_V, SDLK_v, KMOD_LCTRL, "");
          press(SDL_SCANCODE_V, SDLK_v, 0, "v");
        },
        [] {}});
  EXPECT_EQ(Watcher::written, "lakeаlakev");
}

TEST_F(DesktopHostTest, LeavesTheDesktopFreeToLockItself) {
  std::vector<bool> locks;
  const auto look = [&locks] { locks.push_back(SDL_IsScreenSaverEnabled()); };
  // Looks once after the request to stay awake and once after the window has gained the focus. The
  // screen saver has to be allowed both times.
  Play({[] { engine().device->KeepAwake(true); }, look,
        [] { PushWindow(SDL_WINDOWEVENT_FOCUS_GAINED); }, look});
  EXPECT_THAT(locks, ElementsAre(true, true));
}

TEST_F(DesktopHostTest, OpensAsItWasLeft) {
  // The empty act gives the new size a frame to arrive before the game quits.
  Play({[] { SDL_SetWindowSize(SDL_GL_GetCurrentWindow(), 700, 600); }, [] {}});
  int width = 0;
  bool full = false;
  const auto look = [&] {
    width = engine().Width();
    full = SDL_GetWindowFlags(SDL_GL_GetCurrentWindow()) & SDL_WINDOW_FULLSCREEN;
  };
  const auto switchFull = [] {
    SDL_Event key{};
    key.type = SDL_KEYDOWN;
    key.key.keysym.sym = SDLK_F11;
    Push(key);
  };
  // The look comes before F11, so it shows how the window opened: 700 wide and not full. The
  // switch is seen only in the run after this one.
  Play({look, switchFull, [] {}});
  EXPECT_EQ(width, 700);
  EXPECT_FALSE(full);
  Play({look});
  EXPECT_TRUE(full);
}

TEST_F(DesktopHostTest, OpensWholeOnASmallerDesktop) {
  SDL_Rect desktop{}, at{};
  const auto look = [&] {
    SDL_GetDisplayUsableBounds(0, &desktop);
    SDL_GetWindowPosition(SDL_GL_GetCurrentWindow(), &at.x, &at.y);
    SDL_GetWindowSize(SDL_GL_GetCurrentWindow(), &at.w, &at.h);
  };
  // This run measures the desktop. It also leaves the folder "skipstone" behind, which the stream
  // below needs, as it makes no folders.
  Play({look});
  // A window 500 wide at desktop.w - 300 would reach 200 past the right edge, and one 600 high at
  // desktop.h - 400 would reach 200 past the lower one. It has to open moved back, flush with
  // both.
  std::ofstream(folder / "skipstone/window")
      << desktop.w - 300 << ' ' << desktop.h - 400 << " 500 600 0 0";
  Play({look});
  EXPECT_EQ(at.x + at.w, desktop.w);
  EXPECT_EQ(at.y + at.h, desktop.h);
}

// Green above, red below, whatever the camera has seen.
struct TwoColors : ImageHook {
  Material material;
  void OnImage(const Texture& source, const RenderTexture& destination) override {
    engine().renderer->Paint(source, destination, material);
  }
};
const Registered<TwoColors> registeredColors{"TwoColors"};

TEST_F(DesktopHostTest, ARepaintedPictureStandsUprightInTheWindow) {
  std::vector<std::uint8_t> pixels;
  const auto repaint = [] {
    Object& camera = Object::Create("camera");
    camera.Add<Camera>();
    camera.Add<TwoColors>().material.shader = engine().renderer->shaders.Make(
        "colors",
        "#pragma screen\n#pragma fragment\n"
        "void main() { ink = uv.y < 0.5 ? vec4(0, 1, 0, 1) : vec4(1, 0, 0, 1); }");
  };
  const auto look = [&pixels] {
    int width = 0, height = 0;
    pixels = engine().renderer->ReadPixels(width, height);
  };
  Play({repaint, [] {}, look});
  // Ends the test if nothing was read, as the indices below would lie outside an empty list.
  ASSERT_GT(pixels.size(), 8u);
  // A pixel has four bytes: index 1 is the green of the first pixel, at the top, and size - 4 is
  // the red of the last, at the bottom. With the picture upside down both would be 0.
  EXPECT_EQ(pixels[1], 255);
  EXPECT_EQ(pixels[pixels.size() - 4], 255);
}

// As under a pause: glass over a scene that stands.
struct Pane : Component {
  void OnLateStep() override { engine().renderer->KeepScene(); }
};
const Registered<Pane> registeredPane{"Pane"};

TEST_F(DesktopHostTest, DrawsAPictureThatStandsOnlyOnce) {
  const std::uint32_t ink = 0xFFFFFFFF;
  std::shared_ptr<Texture> texture;
  Color color;
  const auto open = [&] {
    Object::Create("pane").Add<Pane>();
    texture = Texture::Make(1, 1, Texture::Format::Rgba8, &ink);
    // The function refers to locals of this test, so later acts can change the colour and the
    // texture under it. The last act takes both away while the engine still runs.
    engine().renderer->drawUi = [&](Batcher& batcher) {
      batcher.behind();
      batcher.Begin(Mat4(1));
      // With the unit matrix these corners cover the whole window.
      const Vertex2D corners[] = {{{-1, 1, 0}, {0, 0}, color},
                                  {{1, 1, 0}, {1, 0}, color},
                                  {{1, -1, 0}, {1, 1}, color},
                                  {{-1, -1, 0}, {0, 1}, color}};
      batcher.Quads(texture.get(), Ink::Picture, corners);
    };
  };
  std::string drawn;
  // A dot means that the picture stands, an x that it is drawn anew.
  const auto look = [&] { drawn += engine().renderer->PictureStands() ? '.' : 'x'; };
  // Looks first and acts afterwards, so a change can show from the next sign on.
  const auto lookAnd = [&](auto act) { return [=] { look(), act(); }; };
  const auto wait = [] {};
  // The waiting frames let the picture settle before the first look.
  Play({open, wait, wait, wait, wait, wait, wait,  //
        look, lookAnd([&] { color.g = 0; }), look,
        lookAnd([&] { texture->Update(0, 0, 1, 1, &ink); }), look,
        lookAnd([] { PushWindow(SDL_WINDOWEVENT_EXPOSED); }), look, look, look,
        // It takes up a new size with the pictures that follow.
        lookAnd([] { SDL_SetWindowSize(SDL_GL_GetCurrentWindow(), 700, 600); }), look, look, look,
        look, look, look, [&] { texture.reset(), engine().renderer->drawUi = nullptr; }});
  // The colour is changed after the second sign and the texture after the fourth, and each costs
  // one x. The exposed window gives a dot and two x, the new size a dot and four x, and then the
  // picture stands again.
  EXPECT_EQ(drawn, "..x.x..xx..xxxx.");
}

TEST_F(DesktopHostTest, HoldsSixtyFramesASecond) {
  const auto began = std::chrono::steady_clock::now();
  Play(std::vector<std::function<void()>>(30, [] {}));
  const std::chrono::duration<double> took = std::chrono::steady_clock::now() - began;
  // Thirty frames at no more than 60.5 a second take at least 0.496 seconds. Starting the host is
  // timed too, so only a lower bound can be checked.
  EXPECT_GE(took.count(), 30 / 60.5);
}

}  // namespace
}  // namespace skip
