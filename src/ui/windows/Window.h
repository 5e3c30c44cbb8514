#pragma once

#include <functional>
#include <memory>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Engine.h"
#include "engine/core/Schedule.h"
#include "shell/GameTuning.h"
#include "shell/core/Window.h"
#include "ui/widgets/Controls.h"
#include "ui/windows/ECanvasLayer.h"
#include "ui/windows/WindowStyle.h"

namespace skip {

class AlphaGroup;
class Tween;

// What all screens, popups and boxes have in common: a root made from the
// template of the window's name, a place on one of the layers, and a turn as
// the active window. A window class says what is its own:
//
//   class PauseWnd : public WindowBase<PauseWnd> {
//    protected:
//     void OnCreate() override { OnClick("continue", [this] { Close(); }); }
//   };
//   static const RegisteredWindow<PauseWnd> registered{"PauseWnd"};   // in the source file
//
// Its sequences and delayed calls end with the root; so does every handler.
class Window : public Mortal, public IWindow, public Controls {
 public:
  // On an open window: brings it to the front of its layer.
  void Open() final;
  void Close() override;
  void Show() override;
  void Hide() override;
  bool Visible() const final;
  // Nothing lies over it.
  bool InFront() const;
  // For whoever has news: they wait until nothing has lain over the window for so many
  // seconds. Runs once.
  static constexpr float kMoment = 0.2f;  // two popups do not follow on each other in one frame
  void WhenInFront(std::function<void()> action, float quiet = kMoment);
  std::string PrefabName() const final { return type->Name(); }
  Object* WndObject() const { return root.Get(); }

  WindowStyle WinStyle;
  // Shown again when this one goes back.
  std::vector<Ref<Window>> PrevWindow;
  void GotoPrevWindow();
  // Shows the window softly.
  Tween FadeShow();
  // Fades the window, and then closes it, if asked; Open and Show bring it back.
  void FadeClose(bool needClose = true, float seconds = GameTuning::UI_Fade_Time);
  // Runs once this window is gone, behind those that were set before.
  void SetCloseEvent(std::function<void()> closed) { closeEvents.push_back(std::move(closed)); }
  void SetAsLastSibling();

  virtual ECanvasLayer CanvasLayer() const { return ECanvasLayer::SubWindow; }
  // Boxes and notices leave the window under them in charge.
  virtual bool CanBeActiveWindow() const { return true; }
  virtual bool CloseByClickBackground() const { return false; }

  // The turn comes or goes.
  void Active() { OnActive(); }
  void Deactive() { OnDeactive(); }

  // How often the window has been made, over all runs of the game.
  int OpenNum() const;

 protected:
  explicit Window(const WindowType* type) : type(type) {
    if (!type) throw std::logic_error("no source file names this window in a RegisteredWindow");
  }

  virtual void OnCreate() {}  // the root exists: add style flags, bind controls
  virtual void OnShow() {}
  virtual void OnHide() {}
  virtual void OnClose() {}  // may call CancelClose; opens no window, as all may go together
  virtual void OnActive();   // overrides call the base
  virtual void OnDeactive() {}
  void CancelClose() { closing = false; }

  AlphaGroup& Alpha() const;
  // Pops in; touches wait until it stands.
  void ScaleShow();
  // For what follows a song: the hand that steered comes down again, and would choose unseen.
  void HoldTouches();

  // Stands for the window wherever an owner is asked for; it lives with the root.
  Component& Host() const;
  // It stands still while the window is hidden.
  SequenceHandle Run(Sequence sequence) {
    return engine().schedule->Start(Host(), std::move(sequence), Schedule::WhenHidden::Waits);
  }
  DelayHandle In(float seconds, std::function<void()> action) {
    return Host().In(seconds, std::move(action));
  }

  static void LetGo(std::shared_ptr<Window> closed);

 private:
  Object* Root() const final { return root.Get(); }
  void Stay();
  void ArrangeCompanions();
  template <class Change>
  static void Changing(Change change);
  std::string CounterKey(std::string_view counter) const;

  const WindowType* type;
  Ref<Object> root;
  std::vector<std::function<void()>> closeEvents;
  bool closing = false, fadesAway = false;
};

// One window of each class, made when it is asked for and made anew once its
// root is gone: until it is open, every call answers another one.
template <class T>
class WindowBase : public Window {
 public:
  static T& Instance();
  static bool Exist() { return Held() && Held()->WndObject(); }
  // Where it is enough that it may be open: if (auto* pause = PauseWnd::GetWindow()) …
  static T* GetWindow() { return Exist() ? Held().get() : nullptr; }

 protected:
  WindowBase() : Window(WindowType::Of<T>()) {}

 private:
  struct Holder {
    std::shared_ptr<T> window;
  };
  static std::shared_ptr<T>& Held() { return engine().Own<Holder>().window; }
};

template <class T>
T& WindowBase<T>::Instance() {
  std::shared_ptr<T>& held = Held();
  if (Exist()) return *held;
  if (held) LetGo(std::move(held));
  held = std::make_shared<T>();
  return *held;
}

}  // namespace skip
