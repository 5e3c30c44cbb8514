#include "ui/popups/TipsWnd.h"

namespace skip {

static const RegisteredWindow<TipsWnd> registered{"TipsWnd"};

void TipsWnd::OnCreate() { WinStyle = WinStyle + WindowStyle::IgnoreBlur; }

void TipsWnd::SetText(const std::string& text) {
  Open();
  Show();  // it may have been hidden
  Window::SetText("text", text);
}

}  // namespace skip
