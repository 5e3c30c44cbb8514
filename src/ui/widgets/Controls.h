#pragma once

#include <functional>
#include <stdexcept>
#include <string>
#include <string_view>

#include "engine/core/Object.h"
#include "shell/util/Format.h"

namespace skip {

// What windows and widgets do with the parts of their templates, which they
// know by name, case ignored.
class Controls {
 public:
  virtual ~Controls() = default;

  // None when there is no such control.
  Object* Control(std::string_view name) const;
  // For what the screen cannot do without: where it is missing, the error names it.
  Object& Need(std::string_view name) const;
  template <class C>
  C& Need(std::string_view name) const {
    if (C* found = Need(name).Get<C>()) return *found;
    Missing(name);
  }

  // A tap runs this action and no earlier one.
  void OnClick(std::string_view control, std::function<void()> action) const;
  void SetText(std::string_view control, std::string_view text) const;
  // The text of a key, with values in its places; it follows the player's language.
  template <class... Values>
  void SetWords(std::string_view control, std::string_view key, const Values&... values) const {
    ShowWords(control, key, {TextOf(values)...});
  }
  void SetShown(std::string_view control, bool shown) const { Need(control).SetActive(shown); }

 private:
  virtual Object* Root() const = 0;
  void ShowWords(std::string_view control, std::string_view key,
                 std::vector<std::string> values) const;
  [[noreturn]] void Missing(std::string_view control) const;
};

}  // namespace skip
