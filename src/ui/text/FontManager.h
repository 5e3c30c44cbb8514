#pragma once

#include <map>
#include <string>
#include <vector>

#include "data/tables/TableParser.h"
#include "shell/core/PlainSingleton.h"

namespace skip {

// The typefaces of one language, one for each style; an empty one is the usual one.
class FontGroup {
 public:
  std::string Language;
  std::string Small, Words, Headlines;
  const std::string& GetFont(int style) const {
    return style == 0 ? Small : style == 1 ? Words : Headlines;
  }
  static const std::vector<Column>& Columns();
};

// Which typeface a language is set in where the game's own has no letters for it:
// a table says so, and its first row for a language counts.
class FontManager : public PlainSingleton<FontManager> {
 public:
  static constexpr const char* TableName = "FontData";
  std::string defaultFont = "Noto Sans CJK SC";

  static const std::string& GetFont(const std::string& language, int style) {
    return Instance().GetLocalFont(language, style);
  }
  const std::string& GetLocalFont(const std::string& language, int style);

 private:
  void Init();
  bool initialised = false;
  std::map<std::string, FontGroup> fontGroupsDic;
};

}  // namespace skip
