#pragma once

#include <string>
#include <vector>

namespace skip {

// A screen, popup or box, as every room may use it.
class IWindow {
 public:
  virtual ~IWindow() = default;
  virtual void Open() = 0;
  virtual void Close() = 0;
  virtual void Show() = 0;
  virtual void Hide() = 0;
  virtual bool Visible() const = 0;
  virtual std::string PrefabName() const = 0;  // of its template
};

// A window class, for those who know no more of it than `class PauseWnd;`.
// Stands once beside each window class, in its source file:
//
//   static const RegisteredWindow<PauseWnd> registered{"PauseWnd"};
class WindowType {
 public:
  // None while the class has not been registered.
  template <class W>
  static const WindowType* Of() {
    return Find(&key<W>);
  }

  static std::vector<const WindowType*> All();

  const std::string& Name() const { return name; }  // the same in every version of the game
  IWindow& Instance() const { return instance(); }  // made when there is none
  bool Exist() const { return exist(); }            // open, perhaps hidden

 protected:
  template <class W>
  static inline char key;  // its address stands for the class
  WindowType(const void* key, std::string name, IWindow& (*instance)(), bool (*exist)());

 private:
  static const WindowType* Find(const void* key);
  std::string name;
  IWindow& (*instance)();
  bool (*exist)();
};

template <class W>
class RegisteredWindow : public WindowType {
 public:
  explicit RegisteredWindow(std::string name)
      : WindowType(
            &key<W>, std::move(name), []() -> IWindow& { return W::Instance(); },
            [] { return W::Exist(); }) {}
};

}  // namespace skip
