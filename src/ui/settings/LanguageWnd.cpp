/*
 * Lists the supported languages and applies the one picked, then closes the window.
 */
#include "ui/settings/LanguageWnd.h"

#include "data/state/GameState.h"
#include "ui/lists/UIScrollView.h"
#include "ui/settings/UILanguageItem.h"
#include "ui/text/LanguageManager.h"

namespace skip {

static const RegisteredWindow<LanguageWnd> registered{"LanguageWnd"};

void LanguageWnd::OnCreate() {
  WinStyle = WinStyle + WindowStyle::Background + WindowStyle::HideResources;
  OnClick("close", [this] { Close(); });
  BuildLanguageList();
}

void LanguageWnd::BuildLanguageList() {
  const auto& codes = LanguageManager::Instance().SupportedList();
  const auto& names = LanguageManager::Instance().SupportedListShow();
  UIScrollView<UILanguageItem> rows(Need("languages"));
  // Names are looked up by the index of the code, so both lists must have the same order and
  // length.
  for (std::size_t i = 0; i < codes.size(); ++i) {
    UILanguageItem& row = rows.AddItem(codes[i] + '_' + names[i]);
    row.onClickAction = [this, &row](const std::string&) { OnLanguagePicked(row.Code()); };
  }
}

void LanguageWnd::OnLanguagePicked(const std::string& language) {
  // The choice is stored first because InitLanguage is not told the language.
  gameState().Language = language;
  LanguageManager::Instance().InitLanguage();
  Close();
}

}  // namespace skip
