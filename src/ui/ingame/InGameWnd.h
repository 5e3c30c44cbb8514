#pragma once

#include "ui/windows/Window.h"

namespace skip {

class InGamePanel;

// The display over the road. The song knows nothing of it and only sends
// messages; here each becomes one call of the panel that shows it.
class InGameWnd : public WindowBase<InGameWnd> {
 public:
  // As its pause button does, but only while it can be seen.
  void PauseEvent();
  // Points and bar go while another window tells of them, and come back with true.
  void HideProgressBar(bool shown) const;

 protected:
  void OnCreate() override;
  void OnShow() override;
  void OnActive() override;

 private:
  Ref<InGamePanel> panel;
};

}  // namespace skip
