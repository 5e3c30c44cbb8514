#include "resources/loaders/WeaponModelLoader.h"

#include "data/tables/WeaponTable.h"

namespace skip {

WeaponModelLoader::WeaponModelLoader() {
  for (const WeaponRef& pebble : WeaponTable::Instance().GetAllItem())
    weaponDic[pebble->Info] = engine().templates->Load("song/balls/" + pebble->Info);
}

}  // namespace skip
