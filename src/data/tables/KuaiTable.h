#pragma once

#include "data/tables/ConfigTable.h"
#include "data/tables/ItemData.h"

namespace skip {

// A look for the stones of the road. 5001 is the one that everybody starts with.
class KuaiData : public ItemData {
 public:
  static constexpr int kFirst = 5001;

  std::string ColorFileName;  // what covers the slate: "#2A5A3EE6"

  static const std::vector<Column>& Columns();
  // Names of the templates it brings.
  std::vector<std::string> KuaiName() const { return ArrayParser::StringArray(LeftWeaponStr); }
  int IsUnlock() const { return ReadUnlock("Kuai"); }
  void SetIsUnlock(int value) { Saved<int>(KeyOf("Kuai", "IsUnlock"), 0) = value; }
};

class KuaiTable : public ConfigTable<KuaiData, KuaiTable> {
 public:
  static std::string TableName() { return "KuaiData"; }
  Held<KuaiData> GetInsertWeapon() const;  // the first that opens for gems
};

}  // namespace skip
