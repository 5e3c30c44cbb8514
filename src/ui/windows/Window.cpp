#include "ui/windows/Window.h"

#include "engine/core/Engine.h"
#include "engine/core/Input.h"
#include "engine/core/Log.h"
#include "engine/core/Prototype.h"
#include "engine/core/Registered.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Groups.h"
#include "engine/ui/Text.h"
#include "engine/ui/UiTweens.h"
#include "services/analytics/AnalyticHelper.h"
#include "shell/GameTuning.h"
#include "shell/prefs/SecurePrefs.h"
#include "ui/widgets/UICommonReturn.h"
#include "ui/widgets/UIMainMenu.h"
#include "ui/widgets/UIResourceBar.h"
#include "ui/windows/Backgrounds.h"
#include "ui/windows/UIRoot.h"
#include "ui/windows/WindowManager.h"

namespace skip {

namespace {

// Owns what a window lets happen later.
class WindowHost : public Component {};
const Registered<WindowHost> registeredHost{"WindowHost"};

}  // namespace

// Whoever had the player's attention before the change is told that it is over,
// then whoever has it now.
template <class Change>
void Window::Changing(Change change) {
  const Ref<Window> before = WindowManager::ActiveWindow();
  change();
  const Ref<Window> now = WindowManager::ActiveWindow();
  if (before == now) return;
  if (before) before->Deactive();
  if (now) now->Active();
}

void Window::Open() {
  if (root) return Changing([this] { SetAsLastSibling(); });
  const Template original = engine().templates->Load("windows/" + PrefabName());
  if (!original) return;  // the templates have said why
  SecurePrefs::SetInt(CounterKey("OpenNum"), OpenNum() + 1);

  opened = true;
  root = &original->Instantiate();
  root->SetName(PrefabName());
  root->Add<WindowHost>();
  OnCreate();
  if (!root) return;  // it closed itself

  const UIRoot& ui = *UIRoot::Instance();
  root->SetParent(&(WinStyle.Contains(WindowStyle::InRootLayer) ? ui.RootLayer(CanvasLayer())
                                                                : ui.SafeLayer(CanvasLayer())),
                  Keep::Local);
  Changing([this] {
    WindowManager::Add(*this);
    PlaceBackgrounds(true);
  });
}

void Window::Close() {
  closing = true;
  OnClose();
  if (!closing) return;
  Changing([this] {
    WindowManager::Remove(*this);
    if (root) root->Destroy();
    PlaceBackgrounds(false);
  });
}

void Window::Show() {
  OnShow();
  if (!root || root->ActiveSelf()) return;
  Changing([this] {
    root->SetActive(true);
    PlaceBackgrounds(true);
  });
}

void Window::Hide() {
  if (root && root->ActiveSelf())
    Changing([this] {
      root->SetActive(false);
      PlaceBackgrounds(false);
    });
  OnHide();
}

bool Window::Visible() const { return root && root->ActiveSelf(); }

void Window::PlaceBackgrounds(bool shown) {
  if (WinStyle.Contains(WindowStyle::Background)) BackgroundExtWnd::Locate();
  if (WinStyle.Contains(WindowStyle::BackgroundBlur))
    BackgroundBlurWnd::Locate(shown);
  else if (shown && !WinStyle.Contains(WindowStyle::IgnoreBlur))
    BackgroundBlurWnd::Locate(false);
}

void Window::SetAsLastSibling() {
  root->SetAsLastSibling();
  WindowManager::SetSortingOrderDirty();
}

void Window::GotoPrevWindow() {
  for (const Ref<Window>& previous : std::exchange(PrevWindow, {}))
    if (previous) previous->Show();
  Close();
}

// --- the active window's surroundings

void Window::OnActive() {
  if (UIRoot::Instance()->CommonComponentExists()) ArrangeCompanions();
  if (SecurePrefs::GetInt(CounterKey("IsFirstShow"), 1) == 1) {
    AnalyticHelper::FirstShowWndEvnet(PrefabName());
    SecurePrefs::SetInt(CounterKey("IsFirstShow"), 0);
  }
  AnalyticHelper::SetLocaltion(PrefabName());
}

void Window::ArrangeCompanions() {
  UIRoot& ui = *UIRoot::Instance();
  const auto liftCommon = [&] {
    ui.LayerCanvas(ECanvasLayer::Common).SetOrder(ui.LayerCanvas(CanvasLayer()).Order() + 1);
  };
  const auto above = [&](UIWidget& widget, ECanvasLayer layer) {
    ui.PutOnCanvas(layer, &widget.object());
    widget.object().SetSiblingIndex(root->SiblingIndex() + 1);
  };

  UIResourceBar& bar = ui.ResourceBar();
  if (WinStyle.Contains(WindowStyle::ShowResources)) {
    ui.PutOnCanvas(ECanvasLayer::Common, &bar.object());
    liftCommon();
    if (bar.NeedShow()) bar.Show();
    bar.ShowProfile(!WinStyle.Contains(WindowStyle::HideProfile));
  } else if (WinStyle.Contains(WindowStyle::HideResources)) {
    bar.Hide();
  } else if (WinStyle.Contains(WindowStyle::KeepOriginal)) {
    ui.PutOnCanvas(ECanvasLayer::Common, &bar.object());
    ui.PutOnCanvas(ECanvasLayer::Common, &ui.MainMenu().object());
    liftCommon();
  }

  const bool hasReturn = WinStyle.Contains(WindowStyle::Return);
  if (hasReturn) above(ui.CommonReturn(), ECanvasLayer::Common);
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

// --- controls

Object* Window::Control(std::string_view name) const {
  return root ? root->Control(name) : nullptr;
}

Object& Window::Need(std::string_view name) const {
  if (Object* found = Control(name)) return *found;
  Missing(name);
}

void Window::Missing(std::string_view control) const {
  throw std::runtime_error(PrefabName() + " lacks the control \"" + std::string(control) + "\"");
}

void Window::OnClick(std::string_view control, std::function<void()> action) const {
  Need<Button>(control).clicked.Add(Host(), std::move(action));
}

void Window::SetText(std::string_view control, std::string_view text) const {
  Need<Text>(control).SetText(std::string(text));
}

Component& Window::Host() const { return *root->Get<WindowHost>(); }

AlphaGroup& Window::Alpha() const {
  AlphaGroup* group = root->Get<AlphaGroup>();
  return group ? *group : root->Add<AlphaGroup>();
}

// --- moves

void Window::FadeClose(bool needClose, std::function<void()> fadeOverFunc) {
  if (!root) return;
  const Ref<Window> self = this;
  FadeTo(Alpha(), 0, GameTuning::UI_Fade_Time).OnComplete([self, needClose, fadeOverFunc] {
    if (needClose && self) self->Close();
    if (fadeOverFunc) fadeOverFunc();
  });
}

void Window::ScaleShow(std::function<void()> onFinished, float duration) {
  engine().input->uiEnabled = false;
  const auto giveTouchBack = [] { engine().input->uiEnabled = true; };
  root->SetLocalScale(0.3f);
  ScaleTo(*root, 1, duration)
      .In(Ease::OutBack)
      .OnKill(giveTouchBack)
      .OnComplete([giveTouchBack, onFinished] {
        giveTouchBack();
        if (onFinished) onFinished();
      });
}

void Window::LetGo(std::shared_ptr<Window> closed) {
  // One of its own handlers may still be running.
  engine().Post([closed] {});
}

}  // namespace skip
