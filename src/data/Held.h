#pragma once

#include <memory>
#include <stdexcept>
#include <utility>

namespace skip {

// A row or record that lives as long as somebody holds it. It may be none;
// using none raises an error, as a dead Ref does, instead of a crash.
template <class T>
class Held {
 public:
  Held() = default;
  Held(std::nullptr_t) {}
  Held(std::shared_ptr<T> row) : row(std::move(row)) {}

  template <class... Args>
  static Held Make(Args&&... args) {
    return std::make_shared<T>(std::forward<Args>(args)...);
  }

  T* Get() const { return row.get(); }
  explicit operator bool() const { return row != nullptr; }
  T* operator->() const { return &**this; }
  T& operator*() const {
    if (!row) throw std::logic_error("there is no row here");
    return *row;
  }
  bool operator==(const Held&) const = default;
  bool operator==(std::nullptr_t) const { return !row; }

 private:
  std::shared_ptr<T> row;
};

}  // namespace skip
