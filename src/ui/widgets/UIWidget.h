#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "engine/core/Object.h"
#include "engine/core/Registered.h"

namespace skip {

// A piece of a screen with a class of its own: a resource bar, a song card, a
// row of a list. It lives on the root object of its template and dies with it;
// everybody else holds a Ref.
//
//   UIResourceBar& bar = UIWidget::Create<UIResourceBar>(&parent);  // a copy of
//   widgets/UIResourceBar
class UIWidget : public Component {
 public:
  // A copy of the template that bears the class's name. Without a parent it goes on the main
  // canvas.
  template <class T>
  static T& Create(Object* parent, const std::string& name = {}) {
    return static_cast<T&>(Make(*ComponentType::Find(typeid(T)), parent, name));
  }
  // Adopts an object that exists already, such as a part of a window.
  template <class T>
  static T& Attach(Object& existing) {
    T* known = existing.Get<T>();
    T& widget = known ? *known : existing.Add<T>();
    widget.EnsureInitialized();
    return widget;
  }

  virtual void Show();
  void Hide();
  void SetActive(bool active) { object().SetActive(active); }  // no hook runs
  bool NeedShow() const { return !object().ActiveSelf(); }
  virtual void Close();
  // Fades to nothing, then calls back; Show brings it back.
  void Fade(std::function<void()> callback = {});

  bool Gray() const { return gray; }
  void SetGray(bool value);
  static void SetGray(Object& target, bool value);

  Object* Control(std::string_view name) const { return object().Control(name); }
  // The same for what the widget cannot do without: where it is missing, the error names it.
  Object& Need(std::string_view name) const;
  template <class C>
  C& Need(std::string_view name) const {
    if (C* found = Need(name).Get<C>()) return *found;
    Missing(name);
  }

 protected:
  virtual void Initialize() {}  // once: bind the controls
  virtual void OnUpdate() {}    // show the data
  virtual void OnShow() {}
  virtual void OnHide() {}
  virtual void OnClose() {}
  void EnsureInitialized();
  [[noreturn]] void Missing(std::string_view control) const;

 private:
  static UIWidget& Make(const ComponentType& type, Object* parent, const std::string& name);
  bool initialized = false, gray = false;
};

// A widget that shows one thing: a song, a pebble, an amount.
template <class T>
class DataWidget : public UIWidget {
 public:
  const T& Data() const { return data; }
  // Refreshes the view, also when the value is the same.
  void SetData(T value) {
    data = std::move(value);
    EnsureInitialized();
    OnUpdate();
  }

 private:
  T data{};
};

}  // namespace skip
