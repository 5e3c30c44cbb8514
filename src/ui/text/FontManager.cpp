#include "ui/text/FontManager.h"

#include "ui/text/LanguageManager.h"

namespace skip {

const std::vector<Column>& FontGroup::Columns() {
  static const std::vector<Column> columns{{"Language", &FontGroup::Language},
                                           {"Small", &FontGroup::Small},
                                           {"Words", &FontGroup::Words},
                                           {"Headlines", &FontGroup::Headlines}};
  return columns;
}

void FontManager::Init() {
  initialised = true;
  for (FontGroup& group : Localization::Parse<FontGroup>(TableName))
    fontGroupsDic.try_emplace(group.Language, std::move(group));
}

const std::string& FontManager::GetLocalFont(const std::string& language, int style) {
  if (!initialised) Init();
  const auto group = fontGroupsDic.find(language);
  if (group == fontGroupsDic.end() || group->second.GetFont(style).empty()) return defaultFont;
  return group->second.GetFont(style);
}

}  // namespace skip
