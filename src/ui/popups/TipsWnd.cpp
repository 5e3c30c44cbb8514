/*
 * Opens the window before writing its one line, and closes it on Hide only when it is visible.
 */
#include "ui/popups/TipsWnd.h"

namespace skip {

static const RegisteredWindow<TipsWnd> registered{"TipsWnd"};

void TipsWnd::OnCreate() { WinStyle = WinStyle + WindowStyle::IgnoreBlur; }

void TipsWnd::SetText(const std::string& text) {
  Open();
  Window::SetText("text", text);
}

void TipsWnd::Hide() {
  if (Visible()) Close();
}

}  // namespace skip
