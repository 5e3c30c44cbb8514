/*
 * Gets table texts from ResManager and asks it to fetch newer ones. Nothing is kept here: Load
 * asks ResManager again at each call.
 */
#include "resources/loaders/TableTextLoader.h"

#include "resources/download/ResManager.h"
#include "shell/GameConst.h"
#include "shell/debug/Commands.h"

namespace skip {

namespace {

// Takes the bare name of one table, as FileOf adds the folder and ".txt".
const RegisteredCommand fetch{
    85, "fetch", [](const std::string& name) { TableTextLoader::Instance().UpdateFiles({name}); }};

std::string FileOf(const std::string& name) {
  return std::string(GameConst::ResTables) + name + ".txt";
}

}  // namespace

std::optional<std::string> TableTextLoader::Load(const std::string& name) const {
  const auto newest = ResManager::Instance().Load(std::string(GameConst::RES_GROUP), FileOf(name));
  // No file gives none, while an empty file gives an empty text.
  if (!newest) return {};
  return std::string(newest->begin(), newest->end());
}

void TableTextLoader::UpdateFiles(const std::vector<std::string>& names) const {
  for (const std::string& name : names)
    if (!name.empty())
      ResManager::Instance().DownloadFile(std::string(GameConst::RES_GROUP), FileOf(name), [] {});
}

}  // namespace skip
