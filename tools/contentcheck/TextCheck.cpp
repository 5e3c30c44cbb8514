/*
 * Reads the texts of all languages, compares each language with English, and looks for keys in
 * source and templates that have no text. The constructor of Texts reads English first, and the
 * other files are measured against it. CheckFonts and CheckKeysInSource then only ask the finished
 * Texts, through Speak and Has. Table and MenuComments turn the same texts into output.
 */
#include "TextCheck.h"

#include <unicode/uloc.h>

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <regex>
#include <sstream>

#include "Content.h"

namespace skip::check {

namespace fs = std::filesystem;

namespace {

constexpr const char* kFirst = "texts/English.txt";

// The places for values in a text, {0} and the like.
std::multiset<std::string> Places(const std::string& text) {
  // The closing brace is left out: "{0} of {1}" gives "{0" and "{1". A translation may change
  // their order, but as this is a multiset it must use each as often as English does.
  std::multiset<std::string> found;
  for (std::size_t at = text.find('{'); at != text.npos; at = text.find('{', at + 1))
    found.insert(text.substr(at, text.find('}', at) - at));
  return found;
}

// Tells keys from plain words: a capital letter, a space or a full stop rules a text out.
bool IsKey(const std::string& text) {
  return text.find_first_not_of("abcdefghijklmnopqrstuvwxyz0123456789_") == text.npos;
}

// A file that cannot be opened gives an empty string.
std::string Read(const std::filesystem::path& file) {
  std::ostringstream text;
  text << std::ifstream(file).rdbuf();
  return text.str();
}

// Calls `found` with each quoted text that directly follows `before`, and its place.
template <class Found>
void EachQuoted(const std::string& code, const std::string& before, Found found) {
  for (std::size_t at = code.find(before); at != code.npos; at = code.find(before, at + 1)) {
    // Spaces and line breaks are skipped, so an argument on the next line is found as well. If a
    // variable stands there instead of a quoted text, the place is passed over.
    const std::size_t start = code.find_first_not_of(" \n", at + before.size());
    if (start == code.npos || code[start] != '"') continue;
    found(start, code.substr(start + 1, code.find('"', start + 1) - start - 1));
  }
}

}  // namespace

Texts::Texts(Content& content) {
  // Must come first: the first entry of languages is the measure for the others, and Has looks
  // only there. English is left out of the loop below so that it is not read twice.
  ReadLanguage(content, kFirst);
  for (const auto& file : content.Files("texts", ".txt"))
    if (file.filename() != fs::path(kFirst).filename())
      ReadLanguage(content, "texts/" + file.filename().string());
  if (keys.empty()) content.Fault(kFirst, 1, "there are no texts");
}

void Texts::ReadLanguage(Content& content, const std::string& file) {
  // This is a copy in either case, so it stays valid when emplace_back moves the languages. While
  // English itself is read it is empty, and the loop for missing keys finds nothing.
  const auto& english = languages.empty() ? Language{} : languages.front().second;
  Language language;
  std::istringstream text(content.Text(file));
  std::string line;
  for (int number = 1; std::getline(text, line); ++number) {
    const std::size_t tab = line.find('\t');
    const std::string key = line.substr(0, tab);
    // The tab must be there, be the only one, and have something after it. A line that fails is
    // not stored, so in other languages its key is also reported as missing.
    if (tab == line.npos || tab + 1 == line.size() || line.find('\t', tab + 1) != line.npos) {
      content.Fault(file, number, "a line is a key, a tab and a text");
      continue;
    }
    const std::string words = line.substr(tab + 1);
    if (!language.emplace(key, words).second)
      content.Fault(file, number, key + " stands here twice");
    if (key == "language_codes") {
      std::istringstream codes(words);
      // ICU gives an empty string for a code it does not know, hence the look at the first
      // character.
      for (std::string code; codes >> code;)
        if (!*uloc_getISO3Language(code.c_str()))
          content.Fault(file, number, code + " is the code of no language");
    }
    if (languages.empty())
      keys.push_back(key);
    else if (const auto first = english.find(key); first == english.end())
      content.Fault(file, number, key + " is not among the English texts");
    else if (Places(words) != Places(first->second))
      content.Fault(file, number, key + " has other places for values than the English text");
  }
  for (const auto& [key, words] : english)
    if (!language.contains(key)) content.Fault(file, 1, key + " is missing");
  languages.emplace_back(fs::path(file).stem(), std::move(language));
}

// Needs texts without missing keys: at() throws if a language lacks one. The first two lines are
// heading, so the rows begin with the third, as in the other tables.
std::string Texts::Table() const {
  std::string table = "All texts of the game: a key, then the text in each language.\nkey";
  for (const auto& [name, texts] : languages) table += '\t' + name;
  for (const std::string& key : keys) {
    table += '\n' + key;
    for (const auto& [name, texts] : languages) table += '\t' + texts.at(key);
  }
  return table + '\n';
}

std::string Texts::MenuComments() const {
  const auto comment = [](const Language& texts) { return texts.at("shortcut_comment") + '\n'; };
  std::string lines = "Comment=" + comment(languages.front().second);
  for (const auto& [name, texts] : languages) {
    // A language may have several codes, divided by spaces: "en en_GB" gives two lines with the
    // same comment. The line without a code, in English, comes before them.
    std::istringstream codes(texts.at("language_codes"));
    for (std::string code; codes >> code;) lines += "Comment[" + code + "]=" + comment(texts);
  }
  return lines;
}

bool Texts::Speak(const std::string& language) const {
  return std::ranges::any_of(languages, [&](const auto& one) { return one.first == language; });
}

void CheckFonts(Content& content, const Texts& texts) {
  constexpr const char* kFile = "tables/FontData.txt";
  constexpr int kFirstRow = 3;
  std::istringstream table(content.Text(kFile));
  std::string line;
  for (int number = 1; std::getline(table, line); ++number) {
    // The first cell must equal the name of a file of texts without its ending, such as English.
    const std::string language = line.substr(0, line.find('\t'));
    if (number >= kFirstRow && !texts.Speak(language))
      content.Fault(kFile, number, "there are no texts in " + language);
  }
}

void CheckKeysInSource(Content& content, const Texts& texts, const std::string& sourceFolder) {
  const auto require = [&](const fs::path& file, const std::string& code, std::size_t at,
                           const std::string& key) {
    const auto line = std::count(code.begin(), code.begin() + static_cast<long>(at), '\n') + 1;
    if (!texts.Has(key))
      content.Fault(fs::absolute(file), static_cast<int>(line), key + " has no text");
  };
  const auto check = [&](const fs::path& file, std::initializer_list<const char*> uses) {
    const std::string code = Read(file);
    for (const char* use : uses)
      EachQuoted(code, use, [&](std::size_t at, const std::string& key) {
        if (IsKey(key)) require(file, code, at, key);
      });
  };
  // Nothing else stands in quotes there, but for comments.
  const auto checkList = [&](const fs::path& file) {
    // Comments are matched as a whole, so quotes inside them are swallowed and leave group 1
    // unmatched; lines with # go the same way, which drops the includes. The mark re is needed
    // because the pattern itself contains )".
    static const std::regex quoted(R"re(//.*|#.*|"([^"]*)")re");
    const std::string code = Read(file);
    for (std::sregex_iterator at(code.begin(), code.end(), quoted), end; at != end; ++at)
      if ((*at)[1].matched)
        require(file, code, static_cast<std::size_t>(at->position()), at->str(1));
  };
  for (const auto& entry : std::filesystem::recursive_directory_iterator(sourceFolder)) {
    const auto ending = entry.path().extension();
    if (entry.path().filename() == "TextKeys.h")
      checkList(entry.path());
    else if (ending == ".cpp" || ending == ".h")
      check(entry.path(), {"ShowToast(", "screens().Text(", "Localization::Name(", "ChangeKey("});
  }
  // In these files a key is the value that follows one of two names.
  for (const char* folder : {"templates", "scenes"})
    for (const auto& file : content.Files(folder, ".json")) check(file, {"\"key\":", "\"tells\":"});
}

}  // namespace skip::check
