/*
 * Takes a window through its life: Open makes the root from the template, Show and Hide switch it,
 * Close hands it to FadeAway. These changes go through Changing, which compares the active window
 * before and after, passes the turn on and then places the backgrounds. The window that gets the
 * turn arranges resource bar, return button and menu by its style flags. A fade begun by FadeClose
 * can be undone by Stay, which Open and Show call.
 */
#include "ui/windows/Window.h"

#include <stdexcept>

#include "engine/core/Prototype.h"
#include "engine/core/Tween.h"
#include "engine/render/Animator.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Groups.h"
#include "engine/ui/UiSystem.h"
#include "engine/ui/UiTweens.h"
#include "hub/Global.h"
#include "services/analytics/AnalyticHelper.h"
#include "shell/core/UpdateDispatcher.h"
#include "shell/prefs/SecurePrefs.h"
#include "shell/util/CommonUtil.h"
#include "ui/parts/OppositeSafeArea.h"
#include "ui/widgets/CommonWidgets.h"
#include "ui/widgets/UIMainMenu.h"
#include "ui/widgets/UIResourceBar.h"
#include "ui/windows/Backgrounds.h"
#include "ui/windows/FadeAway.h"
#include "ui/windows/UIRoot.h"
#include "ui/windows/WindowManager.h"

namespace skip {

// Whoever had the player's attention before the change is told that it is over,
// then whoever has it now.
template <class Change>
void Window::Changing(Change change) {
  // Held as Ref, since the change or a handler may end either window. On Close the old window has
  // no root any more when Deactive reaches it, so OnDeactive cannot rely on WndObject.
  const Ref<Window> before = WindowManager::ActiveWindow();
  change();
  const Ref<Window> now = WindowManager::ActiveWindow();
  if (!(before == now)) {
    if (before) before->Deactive();
    if (now) now->Active();
  }
  BackgroundExtWnd::Locate();
  BackgroundBlurWnd::Locate();
}

void Window::Open() {
  if (root) {
    Stay();
    return Changing([this] { SetAsLastSibling(); });
  }
  if (!UIRoot::Instance()) return;  // a game without screens
  const UIRoot& ui = *UIRoot::Instance();
  const Template original = engine().templates->Load("windows/" + PrefabName());
  if (!original) throw std::runtime_error("its template is missing");
  // Counted once the template is known to exist and before OnCreate, which at the very first
  // opening reads 1.
  SecurePrefs::SetInt(CounterKey("OpenNum"), OpenNum() + 1);
  root = &original->Instantiate(&ui.SafeLayer(CanvasLayer()));
  root->SetName(PrefabName());
  try {
    // OnCreate adds the style flags, so the steps that depend on WinStyle come after it.
    OnCreate();
  } catch (...) {
    if (root) root->Destroy();  // half a window would only be in the way
    throw;
  }
  if (!root) return;  // it closed itself
  if (WinStyle.Contains(WindowStyle::BackgroundBlur))
    UIWidget::Copy("parts/StillWater", root.Get()).SetAsFirstSibling();
  if (WinStyle.Contains(WindowStyle::InRootLayer))
    root->SetParent(&ui.RootLayer(CanvasLayer()), Keep::Local);
  if (WinStyle.Contains(WindowStyle::CullingMask)) ui.FadeScreens(0);
  Changing([this] { WindowManager::Add(*this); });
}

void Window::Close() {
  closing = true;
  OnClose();
  if (!closing) return;
  if (WinStyle.Contains(WindowStyle::CullingMask)) UIRoot::Instance()->FadeScreens(1);
  Changing([this] {
    WindowManager::Remove(*this);
    // The member is emptied before the fade begins, so the window counts as closed at once while
    // its picture still goes.
    if (root) FadeAway(*std::exchange(root, {}));
  });
  for (const auto& closed : std::exchange(closeEvents, {})) closed();
}

void Window::Show() {
  OnShow();
  if (!root) return;
  Stay();
  if (!root->ActiveSelf()) Changing([this] { root->SetActive(true); });
}

void Window::Hide() {
  if (!Visible()) return;
  Changing([this] { root->SetActive(false); });
  OnHide();
}

bool Window::Visible() const { return root && root->ActiveSelf(); }

bool Window::InFront() const {
  return Visible() && engine().ui->FindTouchPlace(PrefabName()).found;
}

namespace {
Sequence InTurn(Ref<Window> window, std::function<void()> action, float quiet) {
  // Only frames in an unbroken row count: at 0.1 seconds a frame and a quiet of 0.2, two in front
  // are enough, and one covered frame starts again from 0.
  for (float stood = 0; stood < quiet;) {
    co_await NextFrame{};
    stood = window && window->InFront() ? stood + engine().clock.FrameTime() : 0;
  }
  action();
}
}  // namespace

void Window::WhenInFront(std::function<void()> action, float quiet) {
  Run(InTurn(this, std::move(action), quiet));
}

void Window::SetAsLastSibling() {
  root->SetAsLastSibling();
  UIRoot& ui = *UIRoot::Instance();
  if (WinStyle.Contains(WindowStyle::MainMenu) && ui.HasMainMenu())
    ui.MainMenu().object().SetAsLastSibling();  // the tabs stand before their page
  WindowManager::SetSortingOrderDirty();
}

void Window::GotoPrevWindow() {
  // They are shown before this one closes, so that Close finds them visible when it looks for the
  // next active window.
  for (const Ref<Window>& previous : std::exchange(PrevWindow, {}))
    if (previous) previous->Show();
  Close();
}

// --- the active window's surroundings

void Window::OnActive() {
  if (UIRoot::Instance()->CommonComponentExists()) ArrangeCompanions();
  if (CommonUtil::GetBool(CounterKey("IsFirstShow"), true)) {
    AnalyticHelper::FirstShowWndEvnet(PrefabName());
    CommonUtil::SetBool(CounterKey("IsFirstShow"), false);
  }
  AnalyticHelper::SetLocaltion(PrefabName());
}

void Window::ArrangeCompanions() {
  UIRoot& ui = *UIRoot::Instance();
  const auto liftBar = [&](bool takesTouches) {
    ui.PutOnCanvas(ECanvasLayer::Common, ui.ResourceBar());
    ui.ResourceBar().object().Ensure<RayCaster>().SetEnabled(takesTouches);
    ui.LayerCanvas(ECanvasLayer::Common).SetOrder(ui.LayerCanvas(CanvasLayer()).Order() + 1);
  };
  const auto above = [&](UIWidget& widget, ECanvasLayer layer) {
    ui.PutOnCanvas(layer, widget);
    // As last sibling the widget is not counted in the window's index: with the window at 2 it
    // goes to 3, directly in front.
    widget.object().SetAsLastSibling();
    widget.object().SetSiblingIndex(root->SiblingIndex() + 1);
  };

  // The first flag that matches decides; with none of the three the bar stays as it was.
  if (WinStyle.Contains(WindowStyle::ShowResources)) {
    liftBar(true);
    ui.ResourceBar().Show();
    ui.ResourceBar().ShowProfile(!WinStyle.Contains(WindowStyle::HideProfile));
  } else if (WinStyle.Contains(WindowStyle::HideResources)) {
    ui.ResourceBar().Hide();
  } else if (WinStyle.Contains(WindowStyle::KeepOriginal)) {
    liftBar(false);  // it leads elsewhere, and would change the page behind this window
  }

  const bool hasReturn = WinStyle.Contains(WindowStyle::Return);
  if (hasReturn) above(ui.CommonReturn(), ECanvasLayer::Common);
  // Asking for the button would make it, so HasCommonReturn keeps a window without Return from
  // making one just to hide it.
  if (hasReturn || ui.HasCommonReturn()) ui.CommonReturn().SetActive(hasReturn);

  if (WinStyle.Contains(WindowStyle::MainMenu)) {
    ui.MainMenu().Show();
    above(ui.MainMenu(), ECanvasLayer::SubWindow);
  } else if (!WinStyle.Contains(WindowStyle::KeepOriginal) && ui.HasMainMenu()) {
    ui.MainMenu().Hide();
  }
}

// --- counters

std::string Window::CounterKey(std::string_view counter) const {
  return "Window." + PrefabName() + "." + std::string(counter);
}

int Window::OpenNum() const { return SecurePrefs::GetInt(CounterKey("OpenNum"), 0); }

// --- moves

Component& Window::Host() const { return *UpdateDispatcher::Attach(root); }

AlphaGroup& Window::Alpha() const { return root->Ensure<AlphaGroup>(); }

Tween Window::FadeShow() {
  // Show comes first, as its Stay ends a fade-out that may still run; then the alpha can start
  // from 0.
  Show();
  Alpha().alpha = 0;
  return FadeTo(Alpha(), 1, GameTuning::UI_Fade_Time);
}

void Window::FadeClose(bool needClose, float seconds) {
  if (!root) return;
  fadesAway = true;
  // An animation that has faded it in would go on holding it there.
  if (auto* animator = root->Get<Animator>()) animator->SetEnabled(false);
  Tween fade = FadeTo(Alpha(), 0, seconds);
  if (needClose) fade.OnComplete([this] { Close(); });
}

// Somebody wants it again, and it may be on its way out.
void Window::Stay() {
  // Acts only after FadeClose, so a plain Show does not switch on an animator that Cover in
  // Backgrounds.cpp has switched off.
  if (!std::exchange(fadesAway, false)) return;
  EndFade(*root);
  if (auto* animator = root->Get<Animator>()) animator->SetEnabled(true);
}

void Window::ScaleShow() {
  constexpr float kLength = 0.3f;
  const auto touchesBack = [] { Global::SetTouchEventEnable(true); };
  Global::SetTouchEventEnable(false);
  root->SetLocalScale(0.3f);
  // A veil of its own covers everything from the first picture on.
  std::vector<OppositeSafeArea*> veils;
  root->CollectBelow(veils);
  for (OppositeSafeArea* veil : veils) veil->OnLateStep();
  // Touches come back on a kill too, since FadeAway kills the tweens of a window that closes
  // before the 0.3 seconds are over.
  ScaleTo(*root, 1, kLength).In(Ease::OutBack).OnKill(touchesBack).OnComplete(touchesBack);
}

void Window::HoldTouches() { root->Add<TouchDelay>(); }

// One of its own handlers may still be running.
void Window::LetGo(std::shared_ptr<Window> closed) {
  engine().Post([closed] {});
}

}  // namespace skip
