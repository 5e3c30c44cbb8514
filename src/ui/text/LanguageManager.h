#pragma once

#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "data/tables/TableParser.h"
#include "engine/core/Listeners.h"
#include "shell/core/GameLog.h"
#include "shell/core/PlainSingleton.h"
#include "shell/util/Format.h"

namespace skip {

// Every text of the game in the language that the player reads. The table has
// a row for each text and a column for each language.
class LanguageManager : public PlainSingleton<LanguageManager> {
 public:
  static constexpr std::string_view TableName = "texts/Languages";
  static constexpr std::string_view Default = "English";

  // Reads the language that the player has chosen, or that of the machine.
  void InitLanguage() { Initialize(TableName); }
  // Without a language: as above. Everybody who shows texts is told.
  void Initialize(std::string_view table, std::string language = {});
  Listeners<> OnLanguageChange;

  // A key without a text reads as words; before the first language it stays as it is.
  std::string Name(std::string_view key) const;

  // English names, and what each language calls itself, in the order of the table.
  const std::vector<std::string>& SupportedList() const { return supportedList; }
  const std::vector<std::string>& SupportedListShow() const { return supportedListShow; }

 private:
  void TellDevice(const TextGrid& grid) const;
  void ReadTexts(const TextGrid& grid, std::string_view language);
  std::unordered_map<std::string, std::string> texts;
  std::vector<std::string> supportedList, supportedListShow;
  bool initialised = false;
};

// The text of a key, for everybody who shows one:
//
//   Localization::Name(TextKeys::UnlockAtLevel, 7)
namespace Localization {
inline std::string Name(std::string_view key) { return LanguageManager::Instance().Name(key); }
template <class... Values>
std::string Name(std::string_view key, const Values&... values) {
  return FormatText(Name(key), values...);
}

// The records of a packaged table that goes by language; none, and a line in the log, when
// there is no such table or a cell of it does not fit.
template <class Row>
std::vector<Row> Parse(std::string_view name) {
  std::optional<std::vector<Row>> rows;
  const bool whole = Guarded(std::string(name), [&] {
    if (const auto text = TableParser::LoadPackaged(name))
      rows = TableParser::ParseValue<Row>(*text);
  });
  if (whole && !rows) GameLog::Error("There is no table {0}", name);
  return std::move(rows).value_or(std::vector<Row>());
}
}  // namespace Localization

}  // namespace skip
