#pragma once

#include "ui/windows/Window.h"

namespace skip {

// All languages of the game. The one that is touched speaks at once.
class LanguageWnd : public WindowBase<LanguageWnd> {
 protected:
  void OnCreate() override;

 private:
  void BuildLanguageList();
  void OnLanguagePicked(const std::string& language);
};

}  // namespace skip
