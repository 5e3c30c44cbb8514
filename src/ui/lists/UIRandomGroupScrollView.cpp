/*
 * Puts panels behind groups of neighbouring cells in a scrolling list. Init takes the groups,
 * SpaceBefore makes room for the panels' edges, and OnScrolled places the panels by the tops and
 * heights in Cells(). Entry i of panels belongs to entry i of m_Groups, so the two must keep the
 * same length.
 */
#include "ui/lists/UIRandomGroupScrollView.h"

#include "engine/core/Registered.h"
#include "engine/ui/Image.h"
#include "shell/core/GameLog.h"
#include "ui/sprites/SpriteManager.h"

namespace skip {

static const Registered<UIRandomGroupScrollView, UIMultiTemplateScrollView> registered{
    "UIRandomGroupScrollView", {Field("groupTemplate", &UIRandomGroupScrollView::groupTemplate)}};

void UIRandomGroupScrollView::Init(CellCallback fill, CellCallback click,
                                   std::vector<ScrollGroupInfo> groups) {
  for (const Ref<Object>& panel : panels)
    if (panel) panel->Destroy();
  if (!groups.empty() && !groupTemplate)
    GameLog::Error("{0} has no panel for its groups", object().Name());
  panels.assign(groups.size(), {});
  m_Groups = std::move(groups);
  Init(std::move(fill), std::move(click));
}

void UIRandomGroupScrollView::LayOut(const std::vector<int>& templateIndices, int num) {
  UIMultiTemplateScrollView::LayOut(templateIndices, num);
  for (const ScrollGroupInfo& group : m_Groups)
    if (LastOf(group) < 0)
      GameLog::Error("{0} has no cells from {1} to {2} for a group", object().Name(),
                     group.startMemberId, group.endMemberId);
}

// The end is cut to the cells that exist: with 5 cells a group from 3 to 9 gives 4, and one from 5
// to 9 gives -1.
int UIRandomGroupScrollView::LastOf(const ScrollGroupInfo& group) const {
  const int last = std::min(group.endMemberId, static_cast<int>(Cells().size()) - 1);
  return group.startMemberId >= 0 && group.startMemberId <= last ? last : -1;
}

// Once before a group and once behind it.
float UIRandomGroupScrollView::SpaceBefore(int index) const {
  // A running total, not the gap at this cell alone: with spacing 10 and members 2 to 4, cells 0
  // and 1 get 0, cells 2 to 4 get 10 and those from 5 on get 20.
  float space = 0;
  for (const ScrollGroupInfo& group : m_Groups)
    space += group.spacing * ((index >= group.startMemberId) + (index > group.endMemberId));
  return space;
}

void UIRandomGroupScrollView::OnScrolled() {
  UIMultiTemplateScrollView::OnScrolled();
  for (std::size_t i = 0; i < m_Groups.size(); ++i) {
    const ScrollGroupInfo& group = m_Groups[i];
    const int last = LastOf(group);
    const bool valid = last >= 0;
    const float top = valid ? Cells()[group.startMemberId].top - group.spacing : 0;
    // With spacing 10, a first cell at 110 and a last one at 310 that is 100 high, the panel
    // begins at 100 and is 320 high.
    const float height = valid ? Cells()[last].top + Cells()[last].height + group.spacing - top : 0;
    const bool seen = valid && groupTemplate && InView(top, height);
    if (seen && !panels[i]) {
      panels[i] = &groupTemplate->Instantiate(&Content());
      panels[i]->SetAsFirstSibling();
      if (auto* look = panels[i]->Get<Image>())
        look->SetSprite(SpriteManager::GetSprite(group.spriteName));
    }
    // No panel is made before its group is first seen; after that it is hidden and shown again.
    if (!panels[i]) continue;
    panels[i]->SetActive(seen);
    Rect& rect = panels[i]->EnsureRect();
    rect.SetPivot({0, 1});
    rect.SetAnchors({0, 1}, {1, 1});
    rect.SetSizeDelta({0, height});
    rect.SetAnchoredPosition({0, -top});
  }
}

}  // namespace skip
