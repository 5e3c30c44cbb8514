#include "JsonCheck.h"

#include <algorithm>
#include <nlohmann/json.hpp>
#include <tuple>

#include "Content.h"
#include "data/account/PlayerAccount.h"
#include "data/tables/TableParser.h"

namespace skip::check {

using Json = nlohmann::json;

namespace {

// "[json.exception…] parse error at line 3, column 9: syntax error while parsing object -
// unexpected string literal; expected '}'": the last part is enough, but it leaves out the
// comma, which most often is what was forgotten.
std::string Reason(const Json::parse_error& error) {
  const std::string text = error.what(), expected = "; expected '";
  std::string reason = text.substr(text.find(" - ") + 3);
  if (reason.ends_with(expected + "}'") || reason.ends_with(expected + "]'"))
    reason.insert(reason.size() - 3, "',' or ");
  return reason;
}

}  // namespace

void CheckJson(Content& content) {
  for (const auto& file : content.Files("", ".json")) {
    const std::string kind = content.KindOf(file), text = content.Text(file);
    // The tools that shape models and paint textures say it themselves.
    if (kind == "models" || kind == "paintings") continue;
    const bool mayHaveComments = kind == "templates" || kind == "scenes";
    try {
      std::ignore = Json::parse(text, nullptr, true, mayHaveComments);
    } catch (const Json::parse_error& error) {
      const auto end = text.begin() + static_cast<long>(std::min(error.byte - 1, text.size()));
      content.Fault(file, 1 + static_cast<int>(std::count(text.begin(), end, '\n')), Reason(error));
    }
  }
}

void CheckAccount(Content& content) {
  constexpr const char* kFile = "data/account.json";
  if (!content.Exists(kFile)) return;  // the game says so when it starts
  const std::string text = content.Text(kFile);
  const Json account = Json::parse(text);
  for (const auto& member : account.items())
    if (std::ranges::find(AccountRecord::Columns(), member.key(), &Column::name) ==
        AccountRecord::Columns().end()) {
      const auto end = text.begin() + static_cast<long>(text.find('"' + member.key() + '"'));
      content.Fault(kFile, 1 + static_cast<int>(std::count(text.begin(), end, '\n')),
                    "the game knows no \"" + member.key() + '"');
    }
}

}  // namespace skip::check
