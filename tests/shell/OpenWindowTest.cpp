/*
 * Checks that a window can be opened, shown, hidden and closed through GameFlow by a caller that
 * has just a forward declaration of its class, and that the door to the screens works empty or
 * filled. TestPopup and LoudScreens log what is done to them in static lists, which the tests
 * compare at the end.
 */
#include <gmock/gmock.h>

#include "engine/core/Engine.h"
#include "hub/GameFlow.h"
#include "shell/doors/Screens.h"

namespace skip {

class TestPopup;  // all that a room below the screens knows of it

namespace {

using testing::ElementsAre;

void OpenFromBelow(const GameFlow::Action& onOpen) { GameFlow::OpenWnd<TestPopup>(onOpen); }

}  // namespace

class TestPopup : public IWindow {
 public:
  static TestPopup& Instance() {
    // A closed window is replaced by a new object here, so references to the old one end with it.
    if (!held || !held->open) held = std::make_unique<TestPopup>();
    return *held;
  }
  static bool Exist() { return held && held->open; }

  void Open() override { open = true, calls.push_back("open"); }
  void Close() override { open = false, calls.push_back("close"); }
  void Show() override { calls.push_back("show"); }
  void Hide() override { calls.push_back("hide"); }
  bool Visible() const override { return open; }
  std::string PrefabName() const override { return "TestPopup"; }

  // Static, so that the log goes on when a closed popup is replaced.
  static inline std::vector<std::string> calls;

 private:
  static inline std::unique_ptr<TestPopup> held;
  bool open = false;
};
static const RegisteredWindow<TestPopup> registered{"TestPopup"};

namespace {

TEST(OpenWindow, OpensOnceThenShowsAndHasRunTheActionOnReturn) {
  const Engine engine{EngineSetup{}};
  GameFlow::Hide<TestPopup>();  // nothing there yet
  bool filled = false;
  OpenFromBelow([&] { filled = TestPopup::Exist(); });
  EXPECT_TRUE(filled);
  OpenFromBelow({});
  GameFlow::Hide<TestPopup>();
  GameFlow::Close<TestPopup>();
  GameFlow::Close<TestPopup>();
  OpenFromBelow({});
  // The second opening just shows, as the window is still open. Hiding it before it existed and
  // closing it twice leave no trace.
  EXPECT_THAT(TestPopup::calls, ElementsAre("open", "show", "hide", "close", "open"));
}

struct LoudScreens : Screens {
  std::string Text(std::string_view key) override { return "<" + std::string(key) + ">"; }
  void ShowToast(const std::string& text, float, float) override { toasts.push_back(text); }
  static inline std::vector<std::string> toasts;
};

TEST(Door, AnswersForTheRoomBehindIt) {
  // With no maker in the door, the toast below goes nowhere and nothing fails.
  const auto before = Door<Screens>::Put(nullptr);
  {
    const Engine engine{EngineSetup{}};
    GameFlow::ShowToast("nobody is there to say this");
  }
  const Behind<Screens, LoudScreens> door;
  {
    const Engine engine{EngineSetup{}};
    GameFlow::ShowToast("hello");
  }
  Door<Screens>::Put(before);
  // The brackets show that the toast's text went through Text once, as a key.
  EXPECT_THAT(LoudScreens::toasts, ElementsAre("<hello>"));
}

}  // namespace
}  // namespace skip
