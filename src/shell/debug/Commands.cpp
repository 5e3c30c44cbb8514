/*
 * Keeps the list of developer commands, which enter themselves on construction, and turns typed
 * text into calls on them. Panel text goes through In, which hands the actions back for its caller
 * to run; a single line goes through Run, which executes at once. Both pass the argument text to
 * the command's reader, which picks the Argument specialisation for its type and yields an empty
 * action when that gives none.
 */
#include "shell/debug/Commands.h"

#include <algorithm>
#include <stdexcept>

#include "engine/core/Engine.h"
#include "engine/core/Prototype.h"
#include "engine/core/Text.h"
#include "engine/host/DriveProbe.h"
#include "shell/util/Numbers.h"
#include "shell/util/ParseUtil.h"
#include "shell/util/StringUtil.h"

namespace skip {
namespace {

std::vector<const RegisteredCommand*>& Commands() {
  static std::vector<const RegisteredCommand*> commands;
  return commands;
}

struct CommandProbe : DriveProbe {
  bool Do(const std::string& line) override { return RegisteredCommand::Run(line); }
};
const CommandProbe probe;

std::string Without(std::string text, std::string_view word) {
  // Each search starts again from the front, so a word formed by joining the remains goes too. The
  // word must not be empty, or the loop would not end.
  for (std::size_t at; (at = text.find(word)) != text.npos;) text.erase(at, word.size());
  return text;
}

}  // namespace

template <>
std::optional<int> RegisteredCommand::Argument(const std::string& text) {
  try {  // 20k and 12,345 will do
    return text.find(',') == text.npos ? StringUtil::ParseFormattedNumber(text)
                                       : StringUtil::ParseNOForNumber(text);
  } catch (const std::invalid_argument&) {
    // Only invalid_argument turns into none; other exceptions pass on to the caller.
    return {};
  }
}
template <>
std::optional<float> RegisteredCommand::Argument(const std::string& text) {
  return ParseFloat(text);
}
template <>
std::optional<std::string> RegisteredCommand::Argument(const std::string& text) {
  // Run leaves the separating space on the argument, so it is dropped here. Nothing but spaces
  // counts as an empty text, not as unreadable.
  const std::size_t begin = text.find_first_not_of(' ');
  return begin == text.npos ? "" : text.substr(begin);
}
template <>
std::optional<std::vector<int>> RegisteredCommand::Argument(const std::string& text) {
  std::vector<int> numbers;
  for (const std::string_view part : Split(text, ".")) {
    const auto number = ParseInt(part);
    if (!number) return {};
    numbers.push_back(*number);
  }
  return numbers;
}

void RegisteredCommand::Enter() {
  Commands().push_back(this);
  // Static initialisation across source files has no fixed order, so each entry sorts the list
  // again; equal numbers stay in order of entry.
  std::ranges::stable_sort(Commands(), {}, &RegisteredCommand::number);
}

const std::vector<const RegisteredCommand*>& RegisteredCommand::All() { return Commands(); }

bool RegisteredCommand::IsIn(const std::string& text) const {
  if (match == Match::Whole) return text == word;
  // Only the text is lowered, so a word to be found in any case has to be registered in lower
  // case.
  return (match == Match::Within ? text : LowerCase(text)).find(word) != text.npos;
}

std::string_view RegisteredCommand::GuestOf(std::string_view sourceFile) {
  constexpr std::string_view kGuests = "src/guests/";
  // Takes the last occurrence, so a like-named folder further up does not count:
  // "src/guests/abc/X.cpp" gives "abc".
  const std::size_t at = sourceFile.rfind(kGuests);
  if (at == sourceFile.npos) return {};
  sourceFile.remove_prefix(at + kGuests.size());
  return sourceFile.substr(0, sourceFile.find('/'));
}

bool RegisteredCommand::IsAwake() const {
  return guest.empty() || std::ranges::count(engine().templates->guests, guest) > 0;
}

std::vector<RegisteredCommand::Call> RegisteredCommand::In(const std::string& text) {
  std::vector<Call> calls;
  const std::string first = text.substr(0, text.find(' '));
  // Commands that take a text come first and end the search, so words inside their text start
  // nothing else.
  for (const RegisteredCommand* command : Commands())
    if (command->takesText && command->word == first && command->IsAwake())
      return {{command->read(text.substr(first.size())), command->after}};
  for (const RegisteredCommand* command : Commands()) {
    if (!command->IsIn(text) || !command->IsAwake()) continue;
    // Only this command's own word is removed: "gems 500" leaves " 500" for the reader.
    calls.push_back({command->read(Without(text, command->word)), command->after});
    // One unreadable argument also drops the calls gathered so far, so the panel never gets half a
    // request.
    if (!calls.back().action) return {};
  }
  return calls;
}

bool RegisteredCommand::Run(const std::string& line) {
  const std::string word = line.substr(0, line.find(' '));
  bool known = false;
  // Commands may share a word and run in order of number; if a later one cannot read the line, the
  // earlier ones have already run.
  for (const RegisteredCommand* command : Commands()) {
    if (command->word != word) continue;
    const auto action = command->read(line.substr(word.size()));
    if (!action) throw std::invalid_argument("\"" + line + "\" cannot be read");
    action();
    known = true;
  }
  return known;
}

}  // namespace skip
