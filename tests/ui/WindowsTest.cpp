/*
 * Checks which window has the turn, what can be seen and touched, and what happens when windows
 * open, hide, show and close in awkward orders. Four small test windows are steered through static
 * switches and write their gains and losses of the turn into `calls`, which the tests compare with
 * the expected sequence. Other tests use the real windows of the game, and the long ones draw
 * random steps and check after each that the screen and WindowManager agree. Touches are judged
 * from outside, by asking whether a finger would reach a named button.
 */
#include <filesystem>
#include <set>

#include "Common.h"
#include "UiFixture.h"
#include "data/tables/SongTable.h"
#include "engine/ui/Groups.h"
#include "engine/ui/Rect.h"
#include "engine/ui/Text.h"
#include "gameplay/song/PlayStats.h"
#include "shell/core/Window.h"
#include "ui/popups/MessageBoxWnd.h"
#include "ui/popups/NotEnoughDiamondWnd.h"
#include "ui/result/SongOutcome.h"
#include "ui/widgets/UIMainMenu.h"
#include "ui/windows/WindowManager.h"

namespace skip {

namespace {

// "+A" when A gets the turn and "-A" when it loses it, in the order in which it happened. Tests
// take the log out with std::exchange, so that the next check starts from nothing.
std::vector<std::string> calls;

// A window with one button over a panel that fills the screen.
template <int number>
class TestWnd : public WindowBase<TestWnd<number>> {
 public:
  // Each number makes a type of its own with its own set of these switches. A test sets them
  // before it opens the window.
  static inline WindowStyle style;
  static inline ECanvasLayer layer = ECanvasLayer::SubWindow;
  static inline bool active = true, staysOpen = false, closesAtOnce = false;
  ECanvasLayer CanvasLayer() const override { return layer; }
  bool CanBeActiveWindow() const override { return active; }

 protected:
  void OnCreate() override {
    // The style is copied when the window is made. Changing the static later does not reach a
    // window that already stands; its WinStyle has to be set as well.
    this->WinStyle = style;
    if (closesAtOnce) this->Close();
  }
  void OnClose() override {
    if (staysOpen) this->CancelClose();
  }
  void OnActive() override {
    Window::OnActive();
    calls.push_back("+" + this->PrefabName());
  }
  void OnDeactive() override { calls.push_back("-" + this->PrefabName()); }
};
using A = TestWnd<0>;
using B = TestWnd<1>;
using C = TestWnd<2>;
using D = TestWnd<3>;
// The names have one letter, by which RealWindows tells these windows from those of the game.
const RegisteredWindow<A> a{"A"};
const RegisteredWindow<B> b{"B"};
const RegisteredWindow<C> c{"C"};
const RegisteredWindow<D> d{"D"};
const std::vector<const WindowType*> all{&a, &b, &c, &d};

using testing::ElementsAre;

class WindowsTest : public UiTest {
 protected:
  WindowsTest() {
    // The button carries the name of its window, "buttonA" for A, so that Unreachable can ask for
    // one particular window.
    for (const WindowType* type : all)
      Author("windows/" + type->Name(),
             R"({ "name": "x", "anchor": "fill", "Graphic": {},
                  "children": [ { "name": "button)" +
                 type->Name() + R"(", "Graphic": {}, "Button": {} } ] })");
    // Statics outlast a test, so each one begins by putting back what the last has changed.
    Reset<A>(), Reset<B>(), Reset<C>(), Reset<D>();
    calls.clear();
  }
  template <class W>
  static void Reset() {
    W::style = 0, W::layer = ECanvasLayer::SubWindow;
    W::active = true, W::staysOpen = W::closesAtOnce = false;
  }
};

TEST_F(WindowsTest, TheTurnGoesToTheTopmostThatMayHaveIt) {
  A::Instance().Open();
  B::layer = ECanvasLayer::Popup;
  B::Instance().Open();
  C::Instance().Open();  // below B, whenever it comes
  D::active = false;
  D::layer = ECanvasLayer::MessageBox;
  D::Instance().Open();
  // C opens below B and D may not have the turn, so neither leaves a trace in the log, although D
  // lies on top.
  EXPECT_THAT(std::exchange(calls, {}), ElementsAre("+A", "-A", "+B"));
  B::Instance().Hide();
  B::Instance().Show();
  B::Instance().Close();
  // Hiding B hands the turn to C, which lies above A in the same layer. Showing B takes it back,
  // and closing it gives it to C once more.
  EXPECT_THAT(std::exchange(calls, {}), ElementsAre("-B", "+C", "-C", "+B", "-B", "+C"));
  A::Instance().Open();  // comes to the front
  EXPECT_THAT(calls, ElementsAre("-C", "+A"));
  // Opening a window that is already open moves it to the front but does not count as another
  // opening.
  EXPECT_EQ(A::Instance().OpenNum(), 1);
}

TEST_F(WindowsTest, WhoeverHasSomethingToShowWaitsUntilNothingElseIsThere) {
  A::Instance().Open();
  B::active = false;  // it leaves A in charge
  B::layer = C::layer = ECanvasLayer::Popup;
  B::Instance().Open();
  Frames(1);
  int shown = 0;
  // Two callbacks wait on the same window. The first to run opens C, which must hold the second
  // back until C is closed.
  for (int i = 0; i < 2; ++i)
    A::Instance().WhenInFront([&shown] {
      ++shown;
      C::Instance().Open();
    });
  Frames(60);
  // A has had the turn all along, yet B lies over it. Having the turn is not enough for the
  // callback to run.
  EXPECT_EQ(shown, 0);
  B::Instance().Close();
  Frames(60);
  EXPECT_EQ(shown, 1) << "one after the other";
  C::Instance().Close();
  Frames(60);
  EXPECT_EQ(shown, 2);
}

TEST_F(WindowsTest, NewsComeOnceNothingHasLainOverTheWindowForAWhile) {
  A::Instance().Open();
  B::layer = ECanvasLayer::Popup;
  Frames(1);
  bool told = false;
  // The 2 is the time in seconds that has to pass without anything over the window.
  A::Instance().WhenInFront([&told] { told = true; }, 2);
  Wait(1.5);
  B::Instance().Open();
  Wait(3);
  B::Instance().Close();
  Wait(1.5);
  // A has been free for 3 s by now, but in two pieces of 1.5 s. The wait starts anew after B, so
  // only the 0.7 s that follow bring it to 2.2 s and past the limit.
  EXPECT_FALSE(told);
  Wait(0.7);
  EXPECT_TRUE(told);
}

TEST_F(WindowsTest, AWindowIsMadeAnewOnceItsRootIsGone) {
  // While the window is not open, two calls of Instance() give two different objects.
  EXPECT_NE(&A::Instance(), &A::Instance());
  A::Instance().Open();
  const Ref<Window> first = &A::Instance();
  A::Instance().Close();
  EXPECT_FALSE(A::Exist());
  A::Instance().Open();
  // The new window is another object even within the same frame, when the old one may not have
  // been cleared away yet.
  EXPECT_FALSE(first == &A::Instance());
  // The count belongs to the type and not to the object: it goes on from the window that was
  // closed.
  EXPECT_EQ(A::Instance().OpenNum(), 2);
  Frames(1);
  // One frame later the old object is gone, and a Ref to it turns false instead of dangling.
  EXPECT_FALSE(first);
}

TEST_F(WindowsTest, HooksMayCloseOrKeepAWindow) {
  // Close is called from inside OnCreate, while Open is still at work, and no half-made window may
  // be left behind.
  A::closesAtOnce = true;
  A::Instance().Open();
  EXPECT_FALSE(A::Exist());
  B::staysOpen = true;
  B::Instance().Open();
  // OnClose calls CancelClose, so B stays visible and also keeps the turn.
  B::Instance().Close();
  EXPECT_TRUE(B::Instance().Visible());
  EXPECT_EQ(WindowManager::ActiveWindow(), &B::Instance());
}

TEST_F(WindowsTest, WhatLiesBehindAPageIsNeitherSeenNorTouched) {
  A::style = B::style = WindowStyle::Background;
  A::Instance().Open();
  B::Instance().Open();
  // Touches stop at once, while the picture of A is hidden only after the page above has faded in.
  EXPECT_NE(Unreachable("buttonA"), "");
  Frames(12);  // it fades
  EXPECT_EQ(A::Instance().WndObject()->Layer(), RenderLayer::Hidden);
  B::Instance().Hide();
  // No frame has run since Hide: what lay behind has to be back immediately, or a gap would be
  // seen.
  EXPECT_EQ(A::Instance().WndObject()->Layer(), RenderLayer::UI);
  EXPECT_EQ(Unreachable("buttonA"), "");
  B::Instance().Show();
  B::style = 0;
  B::Instance().WinStyle = 0;  // the last page is gone, but nothing stays hidden
  A::Instance().Close();
  C::Instance().Open();
  EXPECT_EQ(B::Instance().WndObject()->Layer(), RenderLayer::UI);
}

TEST_F(WindowsTest, ASoftBackgroundClearsUpBelowWhatWantsAClearView) {
  A::style = B::style = WindowStyle::BackgroundBlur;
  C::style = WindowStyle::IgnoreBlur;
  // The soft background is a child of the window that wears it, so each window can be asked for
  // its own.
  const auto soft = [](Window& window) {
    return window.WndObject()->Find("stillWater")->IsActive();
  };
  A::Instance().Open();
  C::Instance().Open();
  EXPECT_TRUE(soft(A::Instance()));
  B::Instance().Open();
  EXPECT_TRUE(soft(B::Instance()));
  EXPECT_FALSE(soft(A::Instance())) << "one is enough";
  // D has no style at all, and so the background below it clears. C carried IgnoreBlur and left
  // the one of A alone.
  D::Instance().Open();
  EXPECT_FALSE(soft(B::Instance()));
  D::Instance().Close();
  B::Instance().Hide();
  EXPECT_TRUE(soft(A::Instance()));
}

TEST_F(WindowsTest, WhatBringsGemsShowsOnlyThePurse) {
  A::style = WindowStyle::ShowResources;
  B::style = WindowStyle::ShowResources | WindowStyle::HideProfile;
  A::Instance().Open();
  B::Instance().Open();
  // Both windows show the resources, but B also hides the profile. The gems therefore stay within
  // reach while the level does not, until B closes.
  EXPECT_EQ(Unreachable("gem"), "");
  EXPECT_NE(Unreachable("level"), "");
  B::Instance().Close();
  EXPECT_EQ(Unreachable("level"), "");
}

TEST_F(WindowsTest, BehindAPopupThePageStaysTheSame) {
  A::style = WindowStyle::Background | WindowStyle::MainMenu | WindowStyle::ShowResources;
  C::style = WindowStyle::KeepOriginal;
  C::layer = ECanvasLayer::Popup;
  A::Instance().Open();
  C::Instance().Open();
  // These controls lie outside the test windows, whose templates hold one button each.
  for (const char* elsewhere : {"shop", "settings", "level", "pebble"})
    EXPECT_NE(Unreachable(elsewhere), "") << elsewhere;
  C::Instance().Close();
  // A never closed, so this opens a window that is already in front. That must not cost it the
  // controls around it.
  A::Instance().Open();  // which it is
  Frames(2);
  for (const char* elsewhere : {"shop", "settings", "level", "pebble"})
    EXPECT_EQ(Unreachable(elsewhere), "") << elsewhere;
}

TEST_F(WindowsTest, WhatIsWantedAgainWhileItFadesStays) {
  A::Instance().Open();
  UIMainMenu& tabs = UIRoot::Instance()->MainMenu();
  // Both fades are cut off after 0.1 s by a new wish to be seen. The second of waiting that
  // follows is there to catch a fade that goes on regardless and closes or dims them later.
  A::Instance().FadeClose();
  tabs.Fade();
  Wait(0.1);
  A::Instance().Open();
  tabs.Show();
  Wait(1);
  ASSERT_TRUE(A::Exist());
  for (Object* shown : {A::Instance().WndObject(), &tabs.object()})
    EXPECT_EQ(shown->Get<AlphaGroup>()->alpha, 1) << shown->Name();
}

TEST_F(WindowsTest, AVeilComesAndClearsSoftly) {
  C::style = D::style = WindowStyle::Background;
  C::layer = D::layer = ECanvasLayer::Popup;
  A::Instance().Open();
  C::Instance().Open();
  const Object& box = *C::Instance().WndObject();
  // The veil is the sibling directly before the box, so it is drawn below it and above the rest.
  const Object& veil = box.Parent()->Child(box.SiblingIndex() - 1);
  // A reference, so that it follows the value from frame to frame.
  const float& dark = veil.Get<AlphaGroup>()->alpha;
  EXPECT_EQ(dark, 0);
  EXPECT_NE(Unreachable("buttonA"), "") << "it takes touches from the start";
  Frames(12);
  EXPECT_EQ(dark, 1);
  C::Instance().Close();
  // No frame runs between closing one box and opening the next, so the veil must pass from one to
  // the other without fading.
  D::Instance().Open();
  Frames(3);
  EXPECT_EQ(dark, 1) << "no flash between two boxes";
  D::Instance().Close();
  // Touches pass again as soon as the box is closed, although the veil can still be seen fading.
  EXPECT_EQ(Unreachable("buttonA"), "");
  Frames(3);
  EXPECT_GT(dark, 0);
  Frames(12);
  EXPECT_FALSE(veil.IsActive());
}

TEST_F(WindowsTest, AVeilCoversAllWhileItsBoxIsStillSmall) {
  Window& box = NotEnoughDiamondWnd::Instance();
  box.Open();
  // Measured before any frame has run, when the entrance has only begun. The veil must already
  // have the size of the whole screen, to within a pixel.
  const Rect& veil = *box.WndObject()->Find("later")->GetRect();
  EXPECT_NEAR(veil.Pixels().Size().x, engine().Width(), 1);
  EXPECT_NEAR(veil.Pixels().Size().y, engine().Height(), 1);
}

TEST_F(WindowsTest, ACutShortEntranceGivesTouchesBack) {
  MessageBoxWnd::Show({.content = "Well?"});
  Frames(2);
  // The entrance holds back touches. Closing in the middle of it must give them back, or no button
  // would answer any more.
  EXPECT_FALSE(engine().input->uiEnabled);
  MessageBoxWnd::Instance().Close();
  Frames(2);
  EXPECT_TRUE(engine().input->uiEnabled);
}

// Opens, hides, shows, stacks and closes in any order. After each step the right
// window has the turn and takes touches.
TEST_F(WindowsTest, AnyOrderLeavesTheRightWindowInCharge) {
  A::style = WindowStyle::Background | WindowStyle::MainMenu;
  B::style = WindowStyle::Background | WindowStyle::ShowResources | WindowStyle::InRootLayer;
  C::style = WindowStyle::KeepOriginal | WindowStyle::Return;
  C::layer = ECanvasLayer::Popup;
  D::style = WindowStyle::Background | WindowStyle::HideResources;
  D::layer = ECanvasLayer::MessageBox;
  for (int step = 0; step < 4000; ++step) {
    IWindow& window = all[engine().random.Below(4)]->Instance();
    // Of the five outcomes, 3 and 4 both open, so opening is twice as likely as each of the others
    // and windows pile up.
    const int what = engine().random.Below(5);
    what == 0   ? window.Close()
    : what == 1 ? window.Hide()
    : what == 2 ? window.Show()
                : window.Open();
    // The comparison counts as 0 or 1: a frame runs in every eighth step only. The steps between
    // follow each other without one, so the order must be right at once and not after the next
    // frame.
    Frames(step % 8 == 0);

    // The one whose button is hit when all are asked from the front.
    std::string front;
    // A later hit replaces an earlier one, so if two buttons could be reached, the order of `all`
    // would decide.
    for (const WindowType* type : all)
      if (Unreachable("button" + type->Name()).empty()) front = type->Name();
    const Window* active = WindowManager::ActiveWindow();
    // Without an active window the name is empty, and then no button may be reachable either.
    ASSERT_EQ(front, active ? active->PrefabName() : "") << "after step " << step;
  }
  WindowManager::CloseAll();
  EXPECT_EQ(WindowManager::ActiveWindow(), nullptr);
  EXPECT_THAT(errors, ElementsAre());
}

// What the windows of the game tell of.
void PlayFirstSong() {
  gameState().SetPlaySong(SongTable::Instance().GetSongBySortId(1));
  // The song is settled without being played, so that windows about a result have one to tell of.
  SongOutcome::Settle(gameState().playSong);
}

std::vector<const WindowType*> RealWindows() {
  std::vector<const WindowType*> real = WindowType::All();
  // Leaves out the test windows, by their short names, and windows that have no template to be
  // built from.
  std::erase_if(real, [](const WindowType* type) {
    return type->Name().size() < 2 || !engine().templates->Exists("windows/" + type->Name());
  });
  // The order in which registrations in different source files run is not fixed by the language.
  // Sorting makes an index mean the same window in every build.
  std::sort(real.begin(), real.end(), [](auto* a, auto* b) { return a->Name() < b->Name(); });
  return real;
}

// The same with the windows of the game, which must bear any company.
TEST_F(WindowsTest, TheGamesWindowsComeAndGoInAnyOrder) {
  PlayFirstSong();
  const std::vector<const WindowType*> real = RealWindows();
  for (int step = 0; step < 3000; ++step) {
    const WindowType& type = *real[engine().random.Below(static_cast<int>(real.size()))];
    // A window that is not there is opened. One that is there is opened again or closed with equal
    // chance.
    if (!type.Exist() || engine().random.Chance(0.5f))
      type.Instance().Open();
    else
      type.Instance().Close();
    Frames(step % 4 == 0);
    // Checked in each step, so that the message names the window after which the first error came.
    ASSERT_THAT(errors, ElementsAre()) << "after step " << step << " with " << type.Name();
  }
  WindowManager::CloseAll();
  Wait(1);
  EXPECT_TRUE(engine().input->uiEnabled);
  // After all that, a plain window must still open and take touches.
  A::Instance().Open();
  EXPECT_EQ(Unreachable("buttonA"), "");
}

TEST_F(WindowsTest, EscapeKnowsAWayOutOfEveryWindow) {
  for (const auto& guest : std::filesystem::directory_iterator(ContentPath("templates/guests")))
    engine().templates->guests.push_back(guest.path().filename());
  PlayFirstSong();
  PlayStats::Instance().DiamondGainCount = 1;  // without one some windows lead on at once
  std::set<std::string> without;
  for (const WindowType* type : RealWindows()) {
    type->Instance().Open();
    // Long enough for entrances to end and for a way out that comes late.
    Wait(4);
    // A window that has gone by itself in the meantime needs no way out.
    if (type->Instance().Visible() && !engine().ui->WayOut()) without.insert(type->Name());
    WindowManager::CloseAll();
    Frames(1);
  }
  // They go by themselves, or with the touch that they wait for.
  EXPECT_THAT(without,
              ElementsAre("AdWaitWnd", "BannerBgWnd", "EmptyForLoadingWnd", "GuideWnd",
                          "HintBoxWnd", "LoadingWnd", "TipsWnd", "TouchResumeWnd", "TutorialWnd"));
}

// What a window says, as a set: lists may be shuffled.
std::set<std::string> Says(const WindowType& type) {
  std::vector<Text*> texts;
  // A window that does not exist says nothing and gives an empty set.
  if (type.Exist()) dynamic_cast<Window&>(type.Instance()).WndObject()->CollectBelow(texts);
  std::set<std::string> words;
  for (const Text* text : texts) words.insert(text->GetText());
  return words;
}

TEST_F(WindowsTest, AnOpenWindowFollowsTheLanguage) {
  PlayFirstSong();
  for (const SongRef& song : SongTable::Instance().GetAllItem())
    if (song->New == 1) song->SetIsUnLock(1);  // else another one leads home's list each time
  // Compares a window that was open while the language changed with the same window opened afresh
  // in that language. A text that misses the change shows up as a difference between the two sets.
  for (const WindowType* type : RealWindows()) {
    const auto speak = [](const char* language) {
      gameState().Language = language;
      LanguageManager::Instance().InitLanguage();
    };
    const auto open = [type] {
      gameState().DailyADICount = 0;  // every third gift is another window
      type->Instance().Open();
    };
    speak("English");
    open();  // the first time some say more
    type->Instance().Close();
    open();
    speak("Arabic");
    // Taken before the window closes, as the texts go with it.
    const std::set<std::string> switched = Says(*type);
    type->Instance().Close();
    open();
    EXPECT_EQ(switched, Says(*type)) << type->Name();
    WindowManager::CloseAll();
    Frames(1);
  }
}

}  // namespace

}  // namespace skip
