/*
 * Offers the song tables by name and reloads the song data from the chosen one. OnCreate gathers
 * the names and fills the list, a tap on a row merely remembers its name, and Confirm loads it and
 * notes the choice in the game state. Confirming without a choice just closes the window.
 */
#include "ui/developer/SongTableSwitchWnd.h"

#include <filesystem>
#include <set>

#include "data/state/GameState.h"
#include "data/tables/SongTable.h"
#include "engine/core/Text.h"
#include "engine/files/Files.h"
#include "engine/ui/Text.h"
#include "resources/download/ResManager.h"
#include "ui/lists/UIMultiTemplateScrollView.h"

namespace skip {

static const RegisteredWindow<SongTableSwitchWnd> registered{"SongTableSwitchWnd"};

void SongTableSwitchWnd::OnCreate() {
  OnClick("confirm", [this] { Confirm(); });
  for (const char* control : {"close", "veil"}) OnClick(control, [this] { Close(); });
  // The set sorts the names and lists a table once even if package and server both have it.
  std::set<std::string> all;
  for (const std::string& name : engine().package->List("tables")) all.insert(name);
  for (const ResFileEntry* file : ResManager::Instance().GetResInfoList("base/tables"))
    all.insert(std::filesystem::path(file->name).stem());
  for (const std::string& name : all)
    if (LowerCase(name).find("songdata") != name.npos) tables.push_back(name);

  auto& list = Need<UIMultiTemplateScrollView>("tables");
  list.Init([this](Object& row, int index) { row.GetBelow<Text>(true)->SetText(tables.at(index)); },
            [this](Object&, int index) { chosenTable = tables.at(index); });
  list.ShowList(static_cast<int>(tables.size()));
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
