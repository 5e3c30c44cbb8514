/*
 * Lists the columns of KuaiData, the shared ones plus ColorFileName, and picks the first row whose
 * Opens() is DIAMOND, in table order.
 */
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
  return FirstRow(rows, [](const auto& row) { return row->Opens() == ItemLockType::DIAMOND; });
}

}  // namespace skip
