#pragma once

#include "ui/windows/Window.h"

namespace skip {

// Finds a song while one types its name or its author; below stand some that many
// play.
class SearchWnd : public WindowBase<SearchWnd> {
 protected:
  void OnCreate() override;

 private:
  void Search(const std::string& text);
};

}  // namespace skip
