#pragma once

#include <functional>
#include <string>

#include "engine/core/Log.h"
#include "engine/core/Registered.h"
#include "ui/widgets/Controls.h"

namespace skip {

// A piece of a screen with a class of its own: the resource bar, a song card, a
// row of a list. It lives on the root object of its template, widgets/ and the
// class's name, and dies with it; everybody else holds a Ref.
//
//   UIResourceBar& bar = UIWidget::Create<UIResourceBar>(&parent);
class UIWidget : public Component, public Controls {
 public:
  // Without a parent it goes on the lowest canvas.
  template <class T>
  static T& Create(Object* parent) {
    const ComponentType& type = ComponentType::Of(typeid(T));
    T& widget = Copy("widgets/" + type.Name(), parent).template Ensure<T>();
    Guarded(type.Name(), [&widget] { widget.EnsureInitialized(); });
    return widget;
  }
  // A copy of any template. One that is missing is named in the log and leaves an empty object.
  static Object& Copy(const std::string& path, Object* parent);
  // Adopts an object that exists already, such as a part of a window.
  template <class T>
  static T& Attach(Object& existing) {
    T& widget = existing.Ensure<T>();
    widget.EnsureInitialized();
    return widget;
  }

  void Show();
  void Hide() { SetActive(false); }
  void SetActive(bool active) { object().SetActive(active); }
  void Close() { object().Destroy(); }
  void Fade();  // to nothing; Show brings it back

  // Grey, as what cannot be had yet.
  void SetGray(bool value) { SetGray(object(), value); }
  static void SetGray(Object& target, bool value);

 protected:
  virtual void Initialize() {}  // once: bind the controls
  void EnsureInitialized();

 private:
  Object* Root() const final { return &object(); }
  bool initialized = false;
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

 protected:
  virtual void OnUpdate() = 0;  // show the data

 private:
  T data{};
};

}  // namespace skip
