#pragma once

#include <unordered_map>
#include <vector>

#include "data/Held.h"
#include "shell/core/PlainSingleton.h"

namespace skip {

// The base of a table whose rows belong together in groups. A derived class fills them:
//
//   class PlaceTable : public CollectionTableManager<PlaceData, PlaceTable> {
//    public:
//     PlaceTable() { for (const auto& row : …) CollectionOf(row->Country).push_back(row); }
//   };
template <class Row, class Table>
class CollectionTableManager : public PlainSingleton<Table> {
 public:
  using Collection = std::vector<Held<Row>>;
  const std::vector<Collection>& GetAllCollection() const { return groups; }  // as they came
  const Collection* GetCollection(int key) const {  // none: nobody has this key
    const auto found = byKey.find(key);
    return found == byKey.end() ? nullptr : &groups[found->second];
  }

 protected:
  Collection& CollectionOf(int key) {  // begun, where there is none
    const auto [place, isNew] = byKey.try_emplace(key, groups.size());
    if (isNew) groups.emplace_back();
    return groups[place->second];
  }

 private:
  std::vector<Collection> groups;
  std::unordered_map<int, std::size_t> byKey;
};

}  // namespace skip
