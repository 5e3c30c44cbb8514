#pragma once

#include <string>

#include "ui/lists/UIMultiTemplateScrollView.h"

namespace skip {

// Neighbouring cells on a panel of their own, from the first to the last of them.
struct ScrollGroupInfo {
  int startMemberId = 0, endMemberId = 0;
  float spacing = 0;  // how far the panel reaches beyond its members, and the room around it
  std::string spriteName = "panel";
};

// A list of several templates that puts panels behind groups of cells, such as the songs
// of one composer.
class UIRandomGroupScrollView : public UIMultiTemplateScrollView {
 public:
  using UIMultiTemplateScrollView::Init;
  void Init(CellCallback fill, CellCallback click, std::vector<ScrollGroupInfo> groups);

  Template groupTemplate;  // authored

 protected:
  void LayOut(const std::vector<int>& templateIndices, int num) override;
  float SpaceBefore(int index) const override;
  void OnScrolled() override;

 private:
  int LastOf(const ScrollGroupInfo& group) const;  // of the cells that are there; -1: none
  std::vector<ScrollGroupInfo> m_Groups;
  std::vector<Ref<Object>> panels;  // of the groups that have been in sight
};

}  // namespace skip
