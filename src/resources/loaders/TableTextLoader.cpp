#include "resources/loaders/TableTextLoader.h"

#include "data/tables/TableParser.h"
#include "resources/download/ResManager.h"
#include "shell/GameConst.h"

namespace skip {

std::optional<std::string> TableTextLoader::Load(const std::string& name) const {
  const std::string file = std::string(GameConst::ResTables) + name + ".txt";
  if (const auto newest = ResManager::Instance().Load(std::string(GameConst::RES_GROUP), file)) {
    std::string text(newest->begin(), newest->end());
    if (TableText(text, {}).RowCount() > 0) return text;
  }
  return engine().package->Text(file);  // a table without rows replaces none
}

}  // namespace skip
