#pragma once

#include "data/tables/WeaponTable.h"
#include "ui/menu/UISongList.h"

namespace skip {

// Up to ten songs below a title. A pebble may lie among them, behind the sixth.
class UISongGroup : public DataWidget<SongList> {
 public:
  static constexpr std::size_t kPlaces = 10, kBeforePebble = 6;

  int GroupId = 1;   // from 1 on; each has its picture beside the title
  WeaponRef pebble;  // or none; shown with the songs
  // The text of a key, with values in its places.
  template <class... Values>
  void SetTitle(std::string_view key, const Values&... values) {
    SetWords("title", key, values...);
  }
  float GroupHeight() const;
  const std::vector<Ref<Object>>& Places() const { return places; }

 protected:
  void OnUpdate() override;

 private:
  Object& AddPlace(const std::string& part);
  std::vector<Ref<Object>> places;
};

}  // namespace skip
