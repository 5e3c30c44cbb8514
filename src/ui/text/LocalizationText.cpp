#include "ui/text/LocalizationText.h"

#include <unicode/locid.h>
#include <unicode/unistr.h>

#include "engine/core/Registered.h"
#include "engine/ui/Text.h"
#include "engine/ui/TextMesh.h"
#include "ui/text/LanguageManager.h"

namespace skip {

static const Registered<LocalizationText> registered{
    "LocalizationText",
    {Field("key", &LocalizationText::key), Field("toUpper", &LocalizationText::toUpper),
     Field("values", &LocalizationText::values)}};
static const Registered<LocalizationTextMesh> registeredMesh{
    "LocalizationTextMesh", {Field("key", &LocalizationTextMesh::key)}};

void LocalizationText::OnCreated() {
  LanguageManager::Instance().OnLanguageChange.Add(*this, [this] { Refresh(); });
  Refresh();
}

void LocalizationText::OnDestroyed() { LanguageManager::Instance().OnLanguageChange.Remove(*this); }

void LocalizationText::ChangeKey(std::string_view newKey, std::vector<std::string> newValues) {
  key = newKey;
  values = std::move(newValues);
  Refresh();
}

void LocalizationText::Refresh() {
  auto* text = object().Get<Text>();
  if (key.empty() || !text) return;
  std::string words = FormatTexts(Localization::Name(key), values);
  if (toUpper) {
    std::string upper;
    // Else it would go by the machine's language: a Turkish one keeps the dot of the i.
    icu::UnicodeString::fromUTF8(words).toUpper(icu::Locale::getRoot()).toUTF8String(upper);
    words = std::move(upper);
  }
  text->SetText(words);
}

void LocalizationTextMesh::OnCreated() {
  LanguageManager::Instance().OnLanguageChange.Add(*this, [this] { Refresh(); });
  Refresh();
}

void LocalizationTextMesh::OnDestroyed() {
  LanguageManager::Instance().OnLanguageChange.Remove(*this);
}

void LocalizationTextMesh::ChangeKey(std::string_view newKey) {
  key = newKey;
  Refresh();
}

void LocalizationTextMesh::Refresh() {
  if (auto* words = object().Get<TextMesh>()) words->SetText(Localization::Name(key));
}

}  // namespace skip
