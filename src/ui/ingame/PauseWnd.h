#pragma once

#include "ui/windows/Window.h"

namespace skip {

// The song stands still. On with it, or straight to its result.
class PauseWnd : public WindowBase<PauseWnd> {
 protected:
  void OnCreate() override;

 private:
  void OnContinue();
  void OnBack();
};

}  // namespace skip
