#include "data/tables/KuaiTable.h"

namespace skip {

const std::vector<Column>& KuaiData::Columns() {
  static const std::vector<Column> columns = [] {
    std::vector<Column> all = SharedColumns();
    all.emplace_back("ColorFileName", &KuaiData::ColorFileName);
    return all;
  }();
  return columns;
}

Held<KuaiData> KuaiTable::GetInsertWeapon() const {
  for (const Held<KuaiData>& row : rows)
    if (row->UnlockType == 1) return row;
  return nullptr;
}

}  // namespace skip
