#include "ui/developer/SongTableSwitchWnd.h"

#include <filesystem>
#include <set>

#include "data/state/GameState.h"
#include "data/tables/SongTable.h"
#include "engine/core/Text.h"
#include "engine/files/Files.h"
#include "resources/download/ResManager.h"
#include "ui/developer/DevRows.h"

namespace skip {

static const RegisteredWindow<SongTableSwitchWnd> registered{"SongTableSwitchWnd"};

void SongTableSwitchWnd::OnCreate() {
  OnClick("confirm", [this] { Confirm(); });
  for (const char* control : {"close", "veil"}) OnClick(control, [this] { Close(); });
  std::set<std::string> tables;
  for (const std::string& name : engine().package->List("tables")) tables.insert(name);
  for (const ResFileEntry* file : ResManager::Instance().GetResInfoList("base/tables"))
    tables.insert(std::filesystem::path(file->name).stem());
  for (const std::string& name : tables) {
    if (LowerCase(name).find("songdata") == name.npos) continue;
    AddChoice(Need("tables"), name, false, [this, name] { chosenTable = name; });
  }
}

void SongTableSwitchWnd::Confirm() {
  if (!chosenTable.empty()) {
    SongTable::Instance().Reload(chosenTable);
    gameState().UseReloadSongDataTable = true;
    gameState().ReloadSongDataTableName = chosenTable;
  }
  Close();
}

}  // namespace skip
