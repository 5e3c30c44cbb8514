#include "ui/text/ItemDataStore.h"

#include <sstream>
#include <stdexcept>

#include "engine/core/Engine.h"
#include "engine/core/Text.h"
#include "engine/files/Files.h"
#include "shell/core/GameLog.h"
#include "shell/util/Numbers.h"

namespace skip {

namespace {
constexpr const char* kFile = "layouts.txt";

// Of the words that follow each other in a line.
class Words {
 public:
  explicit Words(std::string_view line) : words(Split(line, " ", Empty::Dropped)) {}
  std::string_view Next() { return at < words.size() ? words[at++] : std::string_view(); }
  float Number() { return ParseFloat(Next()).value_or(0); }
  Vec2 Pair() {
    const float x = Number();
    return {x, Number()};
  }

 private:
  std::vector<std::string_view> words;
  std::size_t at = 0;
};

}  // namespace

void ItemDataStore::WriteToText() const {
  std::string text;
  for (const auto& [key, items] : mData) {
    text += key;
    for (const itemData& item : items) {
      text += " item at " + NumberText(item.v2.x) + " " + NumberText(item.v2.y);
      if (item.fontSize != 0) text += " font " + NumberText(item.fontSize);
      text += " size " + NumberText(item.deltaSize.x) + " " + NumberText(item.deltaSize.y);
    }
    text += '\n';
  }
  if (!engine().files->Write(kFile, text))
    throw std::runtime_error("the layouts could not be written");
}

void ItemDataStore::PrintMData() const {
  for (const auto& [key, items] : mData) {
    GameLog::Info("Layout {0}", key);
    for (const itemData& item : items)
      GameLog::Info("  at {0} {1}, letters {2}, size {3} {4}", item.v2.x, item.v2.y, item.fontSize,
                    item.deltaSize.x, item.deltaSize.y);
  }
}

void ItemDataStore::ReadFromText() {
  mData.clear();
  const auto text = engine().files->ReadText(kFile);
  if (!text) throw std::runtime_error("there are no layouts to read");
  for (const std::string_view line : Lines(*text)) {
    Words words(line);
    std::vector<itemData>& items = mData[std::string(words.Next())];
    for (std::string_view word = words.Next(); !word.empty(); word = words.Next()) {
      if (word == "item") items.emplace_back();
      if (items.empty()) continue;
      if (word == "at") items.back().v2 = words.Pair();
      if (word == "font") items.back().fontSize = static_cast<int>(words.Number());
      if (word == "size") items.back().deltaSize = words.Pair();
    }
  }
}

}  // namespace skip
