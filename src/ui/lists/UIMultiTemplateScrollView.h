#pragma once

#include <functional>
#include <vector>

#include "engine/core/Component.h"
#include "engine/core/Math.h"
#include "engine/core/Prototype.h"

namespace skip {

class ScrollArea;

// A list whose cells come from several templates, such as songs between headings, or that
// marks the chosen one. Only cells in sight have an object; those that leave are used
// again. Stands beside the scroll area, and fills all of its content or a place in it.
// Cells of one template that come and go are InfiniteScroll's.
class UIMultiTemplateScrollView : public Component {
 public:
  using CellCallback = std::function<void(Object& cell, int index)>;

  // Before each showing; the callbacks may be others then.
  void Init(CellCallback fill, CellCallback click = {});
  // With the number of each cell's template; where none is given it is the first.
  // Another number of cells than before starts from the top.
  void ShowList(int num, std::vector<int> templateIndices = {});
  // Fills what is in sight again, or one cell of it.
  void UpdateList();
  void UpdateCell(int index);
  void StopScroll();  // back to the top

  void SetSelectFlag(int index);  // moves the mark into that cell

  // --- authored
  Ref<Object> place;  // directly in the content; none: all of it
  std::vector<Template> m_CellTemplates;
  float m_Spacing = 0;
  Ref<Object> m_SelectFlag;
  Vec2 selectFlagOffset{0};
  Ref<Object> m_PointingFirstArrow, m_PointingEndArrow;  // show that there is more

 protected:
  struct Cell {
    int templateIndex;
    float top, height;  // from the content's top, downward
    Ref<Object> obj;    // none while out of sight
  };
  const std::vector<Cell>& Cells() const { return cells; }
  Object& Content() const;  // what holds the cells
  // Does the stretch reach into the view? Touching edges count.
  bool InView(float top, float height) const;

  virtual void LayOut(const std::vector<int>& templateIndices, int num);
  virtual float SpaceBefore(int) const { return 0; }  // room beyond the usual spacing
  virtual void OnScrolled();

 private:
  void SetUp();
  float Scrolled() const;  // how much of them lies above the view
  void Show(int index);
  void RecycleCell(Cell& cell);
  void UpdateArrows();

  Ref<ScrollArea> area;
  CellCallback m_CellCallback, m_ClickCallback;
  std::vector<Cell> cells;
  std::vector<std::vector<Ref<Object>>> idle;  // by template
  float length = 0;                            // of all cells
  int selected = -1;                           // none
};

}  // namespace skip
