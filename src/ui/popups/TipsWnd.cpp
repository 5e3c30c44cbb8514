#include "ui/popups/TipsWnd.h"

namespace skip {

static const RegisteredWindow<TipsWnd> registered{"TipsWnd"};

void TipsWnd::SetText(const std::string& words) {
  Open();
  Show();  // it may have been hidden
  Window::SetText("text", words);
}

}  // namespace skip
