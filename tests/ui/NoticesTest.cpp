/*
 * Drives short-lived interface pieces as the game would: a test calls a window or manager, lets
 * frames or seconds pass, then reads labels, positions or callback counters. Waits add up within a
 * test, so changing one shifts the checks after it. The windows and managers are reached through
 * shared instances, so each step acts on what the earlier ones left behind.
 */
#include "UiFixture.h"
#include "engine/render/Camera.h"
#include "engine/ui/Groups.h"
#include "engine/ui/Rect.h"
#include "engine/ui/Text.h"
#include "hub/GameFlow.h"
#include "hub/HintFlow.h"
#include "shell/MessageNames.h"
#include "shell/TextKeys.h"
#include "ui/flights/TrackMoverManager.h"
#include "ui/popups/HintBoxWnd.h"
#include "ui/popups/LoadingWnd.h"
#include "ui/popups/MessageBoxWnd.h"
#include "ui/popups/TipsWnd.h"
#include "ui/widgets/CommonWidgets.h"
#include "ui/widgets/UIResourceBar.h"

namespace skip {

namespace {

using testing::ElementsAre;

// What a screen tells the player in passing.
class NoticesTest : public UiTest {
 protected:
  static std::string Says(const Object& object, const char* control) {
    return const_cast<Object&>(object).Control(control)->Get<Text>()->GetText();
  }
  std::vector<std::string> Toasts() {
    std::vector<std::string> texts;
    // Inactive children are skipped, so this gives the texts now up, in child order.
    for (const Object* toast : HintBoxWnd::Instance().WndObject()->Children())
      if (toast->ActiveSelf()) texts.push_back(Says(*toast, "text"));
    return texts;
  }
};

TEST_F(NoticesTest, ToastsTakeTurns) {
  for (const char* text : {"1", "2", "3", "4", "5"}) HintBoxWnd::Show(text);
  Frames(2);
  EXPECT_THAT(Toasts(), ElementsAre("2"));  // two of those that come at once, the last ones
  Wait(0.4);
  EXPECT_THAT(Toasts(), ElementsAre("2", "3"));
  Wait(1.9);
  EXPECT_THAT(Toasts(), ElementsAre());
  for (const char* text : {"a", "b", "c", "d"}) {
    HintBoxWnd::Show(text);
    Wait(0.33);
  }
  // The letters were shown about 1.72, 1.39, 1.06 and 0.73 seconds before the check, and just the
  // oldest has gone.
  Wait(0.4);
  EXPECT_THAT(Toasts(), ElementsAre("b", "c", "d"));
}

TEST_F(NoticesTest, AToastMayHaveATimeAndAPlaceOfItsOwn) {
  HintBoxWnd::Show("here");
  HintBoxWnd::Show("there", 3, 400);
  Wait(1.6);
  const auto height = [](int toast) {
    return HintBoxWnd::Instance().WndObject()->Child(toast).GetRect()->Pixels().min.y;
  };
  const int last = HintBoxWnd::Instance().WndObject()->ChildCount() - 1;
  EXPECT_GT(height(last) - height(last - 1), 100);
  // That makes 2.2 seconds: past the default time of "here", short of the 3 given to "there".
  // Another 1.5 makes 3.7, past both.
  Wait(0.6);
  EXPECT_THAT(Toasts(), ElementsAre("there"));
  Wait(1.5);
  EXPECT_THAT(Toasts(), ElementsAre());
}

TEST_F(NoticesTest, AToastIsReadWhereAllScreensHaveFaded) {
  UIRoot::Instance()->FadeScreens(0);
  HintBoxWnd::Show("here", 3);
  Wait(1);
  float seen = 1;
  // A fade may sit on any ancestor, so the alphas are multiplied from the newest toast up to the
  // root; a single group at 0 would make the product 0.
  for (const Object* at = HintBoxWnd::Instance().WndObject()->Children().back(); at;
       at = at->Parent())
    if (const auto* group = at->Get<AlphaGroup>()) seen *= group->alpha;
  EXPECT_EQ(seen, 1);
}

TEST_F(NoticesTest, AdviceStandsBetweenItsStars) {
  const auto stars = [] {
    const Object& line = *TipsWnd::Instance().WndObject()->Find("line");
    return std::pair{line.Find("left")->GetRect()->AnchoredPosition().x,
                     line.Find("right")->GetRect()->AnchoredPosition().x};
  };
  GameFlow::SetTips("home");
  Frames(1);
  const auto [left, right] = stars();
  EXPECT_EQ(left, -right);
  // Held from before HideTips, so the test can tell hidden from destroyed: the window is no longer
  // visible, yet its object still exists.
  const Ref<Object> advice = TipsWnd::Instance().WndObject();
  GameFlow::HideTips();
  EXPECT_FALSE(TipsWnd::Instance().Visible());
  EXPECT_TRUE(advice) << "it fades with its question";
  GameFlow::SetTips("hint_steer");
  Frames(1);
  EXPECT_TRUE(TipsWnd::Instance().Visible());
  EXPECT_GT(stars().second, right + 100) << "they go with its length";
  TipsWnd::Instance().SetText(std::string(200, 'w'));
  Frames(1);
  EXPECT_EQ(stars().second, 450 + 8) << "and stay where they can be seen";
}

TEST_F(NoticesTest, KeysAnswerAQuestion) {
  int yes = 0, no = 0;
  // Each call taps outside the box before it sends the key. If that tap cancelled the box, the
  // counts below would be off.
  const auto press = [&](const char* key, ButtonStyle buttons) {
    MessageBoxWnd::Show({.content = "Well?",
                         .buttons = buttons,
                         .onOk = [&] { ++yes; },
                         .onCancel = [&] { ++no; }});
    Wait(0.5);
    Drag({20, 20}, {20, 20});  // beside it
    engine().input->Push({InputEvent::Kind::KeyDown, 0, {}, key});
    Frames(1);
    EXPECT_FALSE(MessageBoxWnd::Exist()) << key;
  };
  press("Return", ButtonStyle::OK_CANCLE);
  // With OK as the one button, Escape counts as OK and takes yes from 1 to 2; with both buttons it
  // cancels.
  press("Escape", ButtonStyle::OK);
  EXPECT_EQ(yes, 2);
  press("Escape", ButtonStyle::OK_CANCLE);
  EXPECT_EQ(no, 1);
}

TEST_F(NoticesTest, AQuestionIsAnsweredOnce) {
  int yes = 0, no = 0;
  MessageBoxWnd::Show({.content = "Well?", .onOk = [&] { ++yes; }, .onCancel = [&] { ++no; }});
  Wait(0.5);
  Tap("ok");
  EXPECT_FALSE(MessageBoxWnd::Exist());
  MessageBoxWnd::Show({.content = "Read this", .buttons = ButtonStyle::OK});
  Wait(0.5);
  EXPECT_NE(Unreachable("cancel"), "");
  // A handler may ask the next question.
  MessageBoxWnd::Show(
      {.content = "A", .onCancel = [&] { ++no, MessageBoxWnd::Show({.content = "B"}); }});
  Wait(0.5);
  Tap("cancel");
  // B is opened from inside A's own handler, so closing A must not take B with it.
  EXPECT_EQ(Says(*MessageBoxWnd::Instance().WndObject(), "content"), "B");
  EXPECT_EQ(yes, 1);
  EXPECT_EQ(no, 1);
  MessageBoxWnd::Show({.content = "Gone soon", .border = BorderStyle::Alpha});
  Wait(2.1);
  EXPECT_FALSE(MessageBoxWnd::Exist());
}

TEST_F(NoticesTest, LoadingNeverGoesBack) {
  LoadingWnd::Instance().Open();
  LoadingWnd& loading = LoadingWnd::Instance();
  const auto shown = [&] { return Says(*loading.WndObject(), "label"); };
  loading.UpdateProgress(12);
  loading.UpdateProgress(5);
  EXPECT_EQ(shown(), Localization::Name(TextKeys::Loading, 12));
  loading.StarCoutrineScence();
  EXPECT_EQ(shown(), Localization::Name(TextKeys::Loading, 12));
  Frames(2);
  EXPECT_EQ(shown(), Localization::Name(TextKeys::Loading, 15));
  loading.Close();
  Wait(1);
  // The second opening starts again from 0, so progress is kept from falling within one opening
  // only.
  LoadingWnd::Instance().Open();
  EXPECT_EQ(Says(*LoadingWnd::Instance().WndObject(), "label"),
            Localization::Name(TextKeys::Loading, 0));
  // How far it is matters only where it takes long.
  const auto bar = [] { return LoadingWnd::Instance().Control("howFar")->IsActive(); };
  EXPECT_FALSE(bar());
  Wait(0.6);
  EXPECT_TRUE(bar());
  EXPECT_THAT(errors, ElementsAre());
}

TEST_F(NoticesTest, TheVisibleBarShowsTheGain) {
  PlayerAccount& account = *gameState().mAccount;
  UIResourceBar& hidden = UIRoot::Instance()->ResourceBar();
  hidden.Hide();
  UIResourceBar& bar =
      UIWidget::Create<UIResourceBar>(&UIRoot::Instance()->SafeLayer(ECanvasLayer::Main));
  account.NeedUpExp = 100;
  account.Exp = 50;
  account.AddExp = 30;
  engine().messages->Send(MessageNames::ShowExpText);
  EXPECT_EQ(Says(bar.object(), "gain"), "+30");
  Wait(0.7);
  // The width follows Exp / NeedUpExp on a full width of 252: 50 of 100 gives 126, while 500 of
  // 100 is held at 252.
  EXPECT_EQ(bar.expBar->GetRect()->Width(), 126);
  account.Exp = 500;
  GameFlow::NotifyResourcesChanged();
  Wait(0.7);
  EXPECT_EQ(bar.expBar->GetRect()->Width(), 252);

  account.Gem = 1240;
  for (int i = 0; i < 2; ++i) GameFlow::NotifyResourcesChanged();  // somebody else tells of it, too
  Wait(0.4);
  // The label counts up over time, so at 0.4 seconds it must read neither 100 nor the final
  // amount. The repeated notice must not make it jump to the end.
  const std::string halfway = Says(bar.gem->object(), "value");
  Wait(0.6);
  EXPECT_EQ(Says(bar.gem->object(), "value"), "1\u00A0240");
  EXPECT_NE(halfway, "1\u00A0240");
  EXPECT_NE(halfway, "100");
}

TEST_F(NoticesTest, GemsLandOnceAndAlways) {
  // The callback stands for the burst as a whole: the checks expect one call, not four.
  const auto burst = [](int type, Vec3 from, int& landed) {
    TrackMoverManager::Instance().CreateDiamondOrReviveCoinTrackMover(type, 4, from,
                                                                      [&] { ++landed; });
  };
  int flown = 0, noBar = 0, cleared = 0, unseen = 0;
  burst(0, Vec3(0), noBar);  // nothing to fly to
  Wait(0.7);
  EXPECT_EQ(noBar, 1);
  const Vec3 target = UIRoot::Instance()->ResourceBar().GetDiamondTF().Position();
  burst(0, target - Vec3(60, 0, 0), flown);  // the target may lie behind them
  Wait(0.5);
  EXPECT_EQ(flown, 0);
  Wait(2);
  EXPECT_EQ(flown, 1);
  burst(0, Vec3(0), cleared);
  burst(1, Vec3(0), unseen);
  Frames(3);
  // Both bursts began only three frames ago. Clearing them must still run each callback, and the
  // wait after it would reveal a second call.
  TrackMoverManager::Instance().ClearAllTrackMover();
  Wait(0.3);
  EXPECT_EQ(cleared, 1);
  EXPECT_EQ(unseen, 1);
  EXPECT_THAT(errors, ElementsAre());
}

TEST_F(NoticesTest, ACoinFliesToWhatTheCameraSees) {
  Object::Create("eye").Add<Camera>().marked = true;
  Object& pebble = Object::Create("pebble");
  pebble.SetPosition({0, -2, 20});  // it comes down on it, in the middle of the picture
  TrackMoverManager::Instance().ThrowCoin({540, 0, 0}, &pebble);
  const Object& coin = *UIRoot::Instance()->RootLayer(ECanvasLayer::Guide).Find("Coin");
  Vec2 last{0};
  // The position is sampled only while the coin is active, so last holds its spot just before it
  // vanished; the margin of 40 allows for the final step.
  while (coin.IsActive()) {
    last = Vec2(coin.Position());
    Frames(1);
  }
  EXPECT_LT(glm::distance(last, Vec2(270, 480)), 40);
}

TEST_F(NoticesTest, AForgottenMaskGoesByItself) {
  UIMask& mask = *UIRoot::Instance()->Mask();
  const Object& blocker = *mask.Control("blocker");
  mask.EnableMask(true);
  Wait(5);
  // Switching off and on restarts the time limit: at the next check 10 seconds have passed since
  // the first enabling but 5 since the second. By 6.1 the blocker is gone.
  mask.EnableMask(false);
  mask.EnableMask(true);
  Wait(5);
  EXPECT_TRUE(blocker.ActiveSelf());
  Wait(1.1);
  EXPECT_FALSE(blocker.ActiveSelf());
}

}  // namespace

}  // namespace skip
