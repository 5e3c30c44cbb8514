#include "ui/text/LanguageManager.h"

#include <algorithm>

#include "data/state/GameState.h"
#include "engine/core/Text.h"
#include "engine/host/Device.h"
#include "engine/text/Fonts.h"
#include "engine/ui/UiSystem.h"
#include "shell/MessageNames.h"
#include "ui/text/FontManager.h"

namespace skip {

void LanguageManager::Initialize(std::string_view table, std::string language) {
  initialised = true;
  const auto grid = TableParser::ParseTable(table);
  if (!grid) return GameLog::Error("There are no texts in {0}", table);
  supportedList.clear();
  supportedListShow.clear();
  for (int column = 1; !grid->At(column, 0).empty(); ++column) {
    supportedList.push_back(grid->At(column, 0));
    supportedListShow.push_back(grid->At(column, 1));
  }
  gameState().supportedLanguages = supportedList;
  TellDevice(*grid);
  if (language.empty()) language = gameState().Language.Get();
  ReadTexts(*grid, language);

  const auto font = [&](int style) { return FontManager::GetFont(language, style); };
  engine().ui->fonts->Prefer({font(0), font(1), font(2)});
  engine().ui->SetMirrored(language == "Arabic");
  if (OnLanguageChange.Empty()) return;
  OnLanguageChange.Tell();
  engine().messages->Send(MessageNames::LanguagleChangeUI);
}

// It may call a language otherwise, such as Bangla.
void LanguageManager::TellDevice(const TextGrid& grid) const {
  auto& names = engine().device->languageNames;
  names.clear();
  for (int row = 1; row < grid.Rows(); ++row) {
    if (grid.At(0, row) != "language_codes") continue;
    for (int i = 0; i < static_cast<int>(supportedList.size()); ++i)
      for (const std::string_view code : Split(grid.At(i + 1, row), " ", Empty::Dropped))
        names.emplace(code, supportedList[static_cast<std::size_t>(i)]);
  }
}

// What a language lacks is read in the usual one.
void LanguageManager::ReadTexts(const TextGrid& grid, std::string_view language) {
  const auto columnOf = [this](std::string_view name) {
    const auto found = std::ranges::find(supportedList, name);
    return found == supportedList.end() ? 0 : static_cast<int>(found - supportedList.begin()) + 1;
  };
  const int usual = std::max(columnOf(Default), 1);
  const int column = columnOf(language) ? columnOf(language) : usual;
  texts.clear();
  for (int row = 1; row < grid.Rows(); ++row) {
    const std::string& key = grid.At(0, row);
    if (key.empty()) continue;
    const std::string* text = &grid.At(column, row);
    if (text->empty()) {
      GameLog::Error("{0} has no text in column {1}", key, column);
      text = &grid.At(usual, row);
      if (text->empty()) continue;
    }
    if (!texts.emplace(key, *text).second) GameLog::Error("{0} has two texts", key);
  }
}

std::string LanguageManager::Name(std::string_view key) const {
  std::string text(key);
  const auto found = texts.find(text);
  if (found != texts.end()) return found->second;
  if (initialised) std::replace(text.begin(), text.end(), '_', ' ');
  return text;
}

}  // namespace skip
