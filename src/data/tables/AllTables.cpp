/*
 * Touches each table once at the start, so that its rows are read and counted in the log, and
 * collects the names of four tables that came out empty. Reading happens inside Instance(), as a
 * ConfigTable loads itself in its constructor; an empty result means that the four have rows.
 */
#include "data/tables/AllTables.h"

#include "data/tables/BuffTable.h"
#include "data/tables/ChannelTable.h"
#include "data/tables/KuaiTable.h"
#include "data/tables/ShopTables.h"
#include "data/tables/SmallTables.h"
#include "data/tables/SongTable.h"
#include "data/tables/ThemeColorTable.h"
#include "data/tables/WeaponTable.h"
#include "shell/core/GameLog.h"

namespace skip {
namespace {

template <class Table>
bool HasRows() {
  const int count = Table::Instance().GetAllCount();
  GameLog::Info("{0}: {1} rows", Table::TableName(), count);
  return count > 0;
}

}  // namespace

std::vector<std::string> CreateAllConfigTables() {
  // Called for the reading and the log line; an empty table here is not passed on to the caller.
  HasRows<ThemeColorTable>();
  HasRows<BuffTable>();
  HasRows<ChannelTable>();
  const bool levels = HasRows<LevelExpTable>();
  HasRows<GroupThemeTable>();
  HasRows<InPurchaseTable>();
  HasRows<KuaiTable>();
  HasRows<RemoteDataTable>();
  const bool scenes = HasRows<SceneTable>();
  HasRows<ShopGroupTable>();
  HasRows<ShopSkinTable>();
  HasRows<SongConfigTable>();
  const bool songs = HasRows<SongTable>();
  HasRows<TipTable>();
  const bool pebbles = HasRows<WeaponTable>();

  // Filled only after all tables were read, so one empty table does not keep the others from
  // loading.
  std::vector<std::string> missing;
  if (!songs) missing.push_back(SongTable::TableName());
  if (!scenes) missing.push_back(SceneTable::TableName());
  if (!pebbles) missing.push_back(WeaponTable::TableName());
  if (!levels) missing.push_back(LevelExpTable::TableName());
  return missing;
}

}  // namespace skip
