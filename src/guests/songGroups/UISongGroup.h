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
  void SetTitle(const std::string& title);
  float GroupHeight() const;
  const std::vector<Ref<Object>>& Places() const { return places; }

 protected:
  void OnUpdate() override;

 private:
  Object& AddPlace(const std::string& part);
  std::vector<Ref<Object>> places;
};

}  // namespace skip
