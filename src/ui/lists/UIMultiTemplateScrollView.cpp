/*
 * Shows a list whose cells come from several templates, with objects only for those in view.
 * Init() has to come before ShowList(), as it finds the area and sets up a pool of idle objects
 * for each template. ShowList() gives the old objects back and lets LayOut() work out each cell's
 * top and height; OnScrolled() then takes objects from the pools for what is in view, as it does
 * on each later move. While a cell is out of view, its obj is null.
 */
#include "ui/lists/UIMultiTemplateScrollView.h"

#include <algorithm>

#include "engine/core/Engine.h"
#include "engine/core/Messages.h"
#include "engine/core/Registered.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Rect.h"
#include "engine/ui/ScrollArea.h"
#include "shell/MessageNames.h"
#include "shell/core/GameLog.h"
#include "ui/widgets/EventTriggerListener.h"

namespace skip {

static const Registered<UIMultiTemplateScrollView> registered{
    "UIMultiTemplateScrollView",
    {
        Field("place", &UIMultiTemplateScrollView::place),
        Field("m_CellTemplates", &UIMultiTemplateScrollView::m_CellTemplates),
        Field("m_Spacing", &UIMultiTemplateScrollView::m_Spacing),
        Field("m_SelectFlag", &UIMultiTemplateScrollView::m_SelectFlag),
        Field("selectFlagOffset", &UIMultiTemplateScrollView::selectFlagOffset),
        Field("m_PointingFirstArrow", &UIMultiTemplateScrollView::m_PointingFirstArrow),
        Field("m_PointingEndArrow", &UIMultiTemplateScrollView::m_PointingEndArrow),
    }};

namespace {

constexpr float kMore = 10;     // units beyond the view that are worth an arrow
constexpr float kAtEnd = 0.1f;  // share of the way at which an end counts as reached

void SetShown(const Ref<Object>& object, bool shown) {
  if (object) object->SetActive(shown);
}

}  // namespace

Object& UIMultiTemplateScrollView::Content() const { return place ? *place : *area->Content(); }

// How far the view's top lies below the list's own top. With `place`, what stands above it in the
// content is taken off: 500 scrolled with 300 above gives 200.
float UIMultiTemplateScrollView::Scrolled() const {
  const float all = area->Content()->GetRect()->AnchoredPosition().y;
  if (!place) return all;
  const float top = place->LocalPosition().y + place->GetRect()->Local().max.y;
  return all - (area->Content()->GetRect()->Local().max.y - top);
}

void UIMultiTemplateScrollView::SetUp() {
  if (area) return;
  area = object().Get<ScrollArea>();
  idle.resize(m_CellTemplates.size());
  if (!place) {
    Rect& content = Content().EnsureRect();
    content.SetPivot({0, 1});
    content.SetAnchors({0, 1}, {1, 1});
  }
  area->moved.Add(*this, [this](const Vec2&) {
    OnScrolled();
    UpdateArrows();
  });
  engine().messages->Listen(MessageNames::LanguagleChangeUI, *this, [this] { UpdateList(); });
  // A window that grows shows more cells.
  if (auto* view = area->Viewport().Get<Graphic>())
    view->redrawn.Add(*this, [this] {
      OnScrolled();
      UpdateArrows();
    });
}

void UIMultiTemplateScrollView::Init(CellCallback fill, CellCallback click) {
  m_CellCallback = std::move(fill);
  m_ClickCallback = std::move(click);
  SetUp();
}

void UIMultiTemplateScrollView::ShowList(int num, std::vector<int> templateIndices) {
  // Another number of cells sends the list back to its top, the same number leaves it where it is.
  // With `place` the list is only a part of what scrolls, so the position is left alone.
  if (num != static_cast<int>(cells.size()) && !place) StopScroll();
  // This comes before LayOut(), which clears `cells` and would lose track of the objects still
  // shown.
  for (Cell& cell : cells) RecycleCell(cell);
  // Missing entries become template 0, so a list of one kind may pass none.
  templateIndices.resize(static_cast<std::size_t>(num), 0);
  LayOut(templateIndices, num);
  OnScrolled();
  UpdateArrows();
}

void UIMultiTemplateScrollView::LayOut(const std::vector<int>& templateIndices, int num) {
  cells.clear();
  length = 0;
  for (int i = 0; i < num; ++i) {
    int kind = templateIndices[static_cast<std::size_t>(i)];
    if (kind < 0 || kind >= static_cast<int>(m_CellTemplates.size())) {
      GameLog::Error("{0} has no cell template {1}", object().Name(), kind);
      kind = 0;
    }
    const float height = m_CellTemplates.at(kind)->Original().GetRect()->SizeDelta().y;
    // Where SpaceBefore() gives 0, three cells of 100 with a spacing of 10 have their tops at 0,
    // 110 and 220, and length comes to 330, the spacing behind the last one included.
    cells.push_back({kind, length + SpaceBefore(i), height, {}});
    length += height + m_Spacing;
  }
  length += SpaceBefore(num);
  Rect& content = *Content().GetRect();
  // Without `place` the content is at least as tall as the viewport; with it, only as tall as the
  // cells need.
  const float room = place ? 0 : area->Viewport().EnsureRect().Height();
  content.SetSizeDelta({content.SizeDelta().x, std::max(length, room)});
}

bool UIMultiTemplateScrollView::InView(float top, float height) const {
  const float above = Scrolled() - top;
  // Touching an edge counts: in a view of 600, a cell of height 100 at 220 is in view while
  // Scrolled() is between -380 and 320.
  return above <= height && above >= -area->Viewport().GetRect()->Height();
}

void UIMultiTemplateScrollView::OnScrolled() {
  // Objects go back first, so the cells that come into view can use them in the same pass.
  for (Cell& cell : cells)
    if (!InView(cell.top, cell.height)) RecycleCell(cell);
  for (std::size_t i = 0; i < cells.size(); ++i)
    if (!cells[i].obj && InView(cells[i].top, cells[i].height)) Show(static_cast<int>(i));
}

void UIMultiTemplateScrollView::Show(int index) {
  Cell& cell = cells[static_cast<std::size_t>(index)];
  std::vector<Ref<Object>>& waiting = idle[static_cast<std::size_t>(cell.templateIndex)];
  if (waiting.empty())
    waiting.push_back(&m_CellTemplates[cell.templateIndex]->Instantiate(&Content()));
  cell.obj = waiting.back();
  waiting.pop_back();

  Object& shown = *cell.obj;
  shown.SetName(std::to_string(index));
  Rect& rect = *shown.GetRect();
  rect.SetPivot({0, 1});
  rect.SetAnchors({0, 1}, {1, 1});
  rect.SetSizeDelta({0, cell.height});
  rect.SetAnchoredPosition({0, -cell.top});
  shown.SetActive(true);
  // Set anew on each showing, since the object may have stood for another index before.
  EventTriggerListener::Get(shown).onPointerClick = [this, index](const PointerEvent&) {
    SetSelectFlag(index);
    // Of a copy: it may show the list anew, with another one.
    if (const CellCallback click = m_ClickCallback) click(*cells.at(index).obj, index);
  };
  // RecycleCell() took the mark off when this cell left the view, so it is put back here.
  if (selected == index) SetSelectFlag(selected);
  UpdateCell(index);
}

void UIMultiTemplateScrollView::RecycleCell(Cell& cell) {
  if (cell.obj) {
    // The mark does not go with an object that will stand for another cell.
    if (m_SelectFlag && m_SelectFlag->Parent() == cell.obj.Get()) {
      m_SelectFlag->SetActive(false);
      m_SelectFlag->SetParent(&Content(), Keep::Local);
    }
    cell.obj->SetActive(false);
    idle[static_cast<std::size_t>(cell.templateIndex)].push_back(cell.obj);
  }
  cell.obj = nullptr;
}

void UIMultiTemplateScrollView::UpdateList() {
  for (int i = 0; i < static_cast<int>(cells.size()); ++i) UpdateCell(i);
}

void UIMultiTemplateScrollView::UpdateCell(int index) {
  // Null for a cell out of view; Show() fills that one when it comes in.
  const Ref<Object> cell = cells.at(index).obj;
  if (cell && m_CellCallback) m_CellCallback(*cell, index);
}

void UIMultiTemplateScrollView::SetSelectFlag(int index) {
  // Noted even if the cell has no object now, so that Show() can set the mark later.
  selected = index;
  const Ref<Object>& cell = cells.at(index).obj;
  if (!m_SelectFlag || !cell) return;
  m_SelectFlag->SetActive(true);
  m_SelectFlag->SetParent(cell.Get(), Keep::Local);
  m_SelectFlag->EnsureRect().SetAnchoredPosition(selectFlagOffset);
}

void UIMultiTemplateScrollView::StopScroll() {
  area->Stop();
  area->Content()->GetRect()->SetAnchoredPosition(Vec2(0));
}

void UIMultiTemplateScrollView::UpdateArrows() {
  const float position = area->Position(1);  // 1 is the top
  // A length of 605 in a view of 600 is only 5 more and gets no arrow; with 700, scrolled halfway,
  // both arrows show.
  const bool more = length - area->Viewport().GetRect()->Height() >= kMore;
  SetShown(m_PointingFirstArrow, more && position < 1 - kAtEnd);
  SetShown(m_PointingEndArrow, more && position > kAtEnd);
}

}  // namespace skip
