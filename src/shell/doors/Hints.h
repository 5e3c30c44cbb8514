#pragma once

#include <string>

#include "shell/core/Door.h"
#include "shell/doors/Screens.h"

namespace skip {

// Words that have to be read, beyond a notice in passing (Screens.h).
class Hints {
 public:
  virtual ~Hints() = default;
  // A notice that stays for so many seconds, and so much higher than usual.
  virtual void ShowToast(const std::string& text, float seconds, float higher) {
    static_cast<void>(seconds), static_cast<void>(higher);
    screens().ShowToast(text);
  }
  // A line of advice beside a question.
  virtual void SetTips(const std::string& text) { static_cast<void>(text); }
};

inline Hints& hints() { return Door<Hints>::Open(); }

}  // namespace skip
