#pragma once

#include "ui/menu/UISongList.h"

namespace skip {

class ScrollArea;
class UISongGroup;

// The songs of home in groups: those of one level together, ten at most. The first
// group offers the next pebble that a level brings.
class SongGroups : public UISongList {
 public:
  float CurrentPosition() const override;
  void MoveTo(float position) override;
  void MoveToTop() override;

 protected:
  void Initialize() override;
  void OnUpdate() override;
  void ForEachRow(const RowAction& action) const override;

 private:
  Ref<ScrollArea> area;
  std::vector<Ref<UISongGroup>> groups;
};

}  // namespace skip
