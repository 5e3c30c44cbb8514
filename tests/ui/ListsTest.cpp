/*
 * Tests the scrolling lists, from long ones that reuse a few views to short ones that keep a row
 * for each item, a carousel and nested scroll areas. Make authors templates in JSON, puts the list
 * on the screen and remembers its content object, on which the tests then measure places. InSight
 * reads the texts that lie within the view, so most checks compare what a person would see. Input
 * is played in screen pixels, two units of the layout each, and the lists need frames or time to
 * follow it.
 */
#include "HeapCount.h"
#include "UiFixture.h"
#include "engine/core/Messages.h"
#include "engine/ui/ScrollArea.h"
#include "engine/ui/Text.h"
#include "shell/MessageNames.h"
#include "ui/lists/InfiniteScroll.h"
#include "ui/lists/UIAutoCenteredScrollView.h"
#include "ui/lists/UIRandomGroupScrollView.h"
#include "ui/lists/UIScrollView.h"
#include "ui/widgets/UIWidget.h"

namespace skip {

namespace {

using testing::ElementsAre;

class ListsTest : public UiTest {
 protected:
  // A list in a view 1500 high, with a row of text for each item.
  template <class List>
  List& Make(const std::string& fields) {
    // The fields are pasted between two others of the object, so they need at least one member and
    // no comma at the end. A second call puts another list on the screen and points content at
    // that one.
    Author("test/Row", R"({ "name": "row", "size": [0, 100], "Text": { "size": 40 } })");
    Author("test/List", R"({ "name": "list", "size": [900, 1500], "Graphic": {}, "RectMask": {},
        "ScrollArea": { "content": "content" }, )" +
                            fields + R"(,
        "children": [ { "name": "content", "anchor": "fillTop" } ] })");
    Object& object =
        UIWidget::Copy("test/List", &UIRoot::Instance()->SafeLayer(ECanvasLayer::Main));
    content = object.Find("content");
    return *object.Get<List>();
  }
  InfiniteScroll& MakeScroll(int height) {
    auto& list = Make<InfiniteScroll>(R"("InfiniteScroll": { "ItemTemplate": "test/Row" })");
    list.OnHeight = [height](int) { return height; };
    // Counts the calls, which lets a test tell a view that was filled again from one that only
    // moved. The text is made from the index, so it changes when an item gets another place in the
    // data.
    list.OnFill = [this](int index, Object& view) {
      ++fills;
      view.Get<Text>()->SetText("Song " + std::to_string(index));
    };
    return list;
  }
  // What a person would read, from the top.
  std::vector<std::string> InSight() const {
    std::map<float, std::string> rows;
    for (const Object* row : content->Children())
      if (row->IsActive()) {
        // Places run downwards as negative y, and the content rises as the list is scrolled. A row
        // at -968 with the content at 1000 lies 32 above the edge and still counts while it is
        // higher than 32. The map sorts the rows by place, as the order of the children says
        // nothing about it.
        const float below =
            -row->GetRect()->AnchoredPosition().y - content->GetRect()->AnchoredPosition().y;
        if (below > -row->GetRect()->Height() && below < 1500)
          rows[below] = row->Get<Text>()->GetText();
      }
    std::vector<std::string> texts;
    for (const auto& [place, text] : rows) texts.push_back(text);
    return texts;
  }

  Ref<Object> content;
  int fills = 0;
};

TEST_F(ListsTest, AFewViewsServeAnyNumberOfItems) {
  InfiniteScroll& list = MakeScroll(240);
  list.InitData(1000);
  EXPECT_EQ(list.Views().size(), 10u);  // 1500 / 240 and four more
  list.UpdatePos(1000);
  // Each item takes 242, its height and 2 between, so at 1000 the fourth has gone and most of the
  // fifth, Song 4, is still to be seen.
  EXPECT_THAT(InSight(),
              ElementsAre("Song 4", "Song 5", "Song 6", "Song 7", "Song 8", "Song 9", "Song 10"));
  // Far fewer items than before: the views that are left over have to go out of sight, and the
  // list back to its top.
  list.InitData(2);
  EXPECT_THAT(InSight(), ElementsAre("Song 0", "Song 1"));
}

TEST_F(ListsTest, ATallerViewShowsMoreItemsAndALowerOneKeepsFewer) {
  InfiniteScroll& list = MakeScroll(240);
  list.InitData(40);
  // The count follows the rule above: 3600 / 240 is 15 and four more make 19, and 1200 / 240 gives
  // 5 and 9. With 40 items no view is left without one.
  for (const auto& [height, views] : {std::pair(3600.0f, 19u), {1200.0f, 9u}}) {
    list.object().GetRect()->SetSize({900, height});
    Frames(2);
    int shown = 0;
    for (const auto& view : list.Views()) shown += view->ActiveSelf();
    EXPECT_EQ(list.Views().size(), views);
    EXPECT_EQ(shown, static_cast<int>(views)) << height;
  }
}

TEST_F(ListsTest, AnEmptyListWithoutHeightsMakesItsViewsLater) {
  InfiniteScroll& list = MakeScroll(0);
  // With a height of 0 there is nothing to work out a number of views from, so they are made at
  // the second call, when the heights are known.
  list.InitData(0);
  list.OnHeight = [](int) { return 700; };
  list.InitData(3);
  EXPECT_THAT(InSight(), ElementsAre("Song 0", "Song 1", "Song 2"));
}

TEST_F(ListsTest, ChangesOfTheDataLeaveWhatIsInSight) {
  InfiniteScroll& list = MakeScroll(500);
  list.InitData(20);
  list.UpdatePos(512);
  // Five items come in at the top, so what was Song 1 is now Song 6. The position moves along by 5
  // * 502, from 512 to 3022, and the same items stay in sight.
  list.ApplyDataTo(25, 5, InfiniteScroll::Direction::Top);
  EXPECT_THAT(InSight(), ElementsAre("Song 6", "Song 7", "Song 8"));
  EXPECT_FLOAT_EQ(list.CurrentPosition(), 512 + 5 * 502);
  // Item 7 is in sight. The one after it takes over its place and its index, so the texts read the
  // same although there is one item less.
  list.Recycle(7);
  EXPECT_EQ(list.Count(), 24);
  EXPECT_THAT(InSight(), ElementsAre("Song 6", "Song 7", "Song 8"));
}

TEST_F(ListsTest, APullPastAnEndAsksForMore) {
  InfiniteScroll& list = MakeScroll(240);
  list.IsPullBottom = false;
  std::vector<InfiniteScroll::Direction> asked;
  list.OnPull = [&](InfiniteScroll::Direction end) { asked.push_back(end); };
  // Three rows don't fill the view, so both ends are at hand without scrolling.
  list.InitData(3);
  const auto pull = [&](float way) {
    Drag({270, 500}, {270, 500 + way});
    Object* words = list.object().Find("pull");
    // The words are looked for right after the drag, as the second of waiting gives the list time
    // to settle before the next pull.
    const bool told = words && words->ActiveSelf();
    Wait(1);
    return told;
  };
  // A negative way pulls the list down from its top. 40 pixels do nothing, 100 show the words, and
  // 250 ask for more. The opposite pull has no effect because IsPullBottom is off.
  EXPECT_FALSE(pull(-40));
  EXPECT_TRUE(pull(-100)) << "the words come first";
  EXPECT_TRUE(asked.empty());
  pull(-250);
  EXPECT_THAT(asked, ElementsAre(InfiniteScroll::Direction::Top));
  EXPECT_FALSE(pull(250)) << "nothing is to be had there";
  EXPECT_EQ(asked.size(), 1u);
}

TEST_F(ListsTest, ItGlidesToASideOnceInHalfASecond) {
  InfiniteScroll& list = MakeScroll(240);
  list.InitData(100);
  list.MoveToSide(InfiniteScroll::Direction::Bottom);
  Wait(0.3);
  EXPECT_THAT(InSight(), testing::Contains("Song 99"));
  // Only 0.3 s have passed since the first call, so this one is ignored. By the next it is 0.6 s,
  // and that one is obeyed.
  list.MoveToSide(InfiniteScroll::Direction::Top);  // too soon
  Wait(0.3);
  EXPECT_THAT(InSight(), testing::Contains("Song 99"));
  list.MoveToSide(InfiniteScroll::Direction::Top);
  Wait(0.6);
  EXPECT_THAT(InSight(), testing::Contains("Song 0"));
}

TEST_F(ListsTest, ScrollingTakesNoMemoryAndFillsOnlyWhatComes) {
  InfiniteScroll& list = MakeScroll(240);
  list.InitData(1000);
  // Starting far from both ends leaves room for nine scrolls in a row.
  list.UpdatePos(100'000);
  const auto scroll = [&] {
    list.object().Get<ScrollArea>()->velocity.y = 6000;
    Frames(60);
  };
  for (int i = 0; i < 8; ++i) scroll();  // until every view and digit has been seen
  // Counted from here, after the warm-up, so that the first use of views and digits adds neither
  // memory nor fills to the result.
  fills = 0;
  const std::size_t before = takenFromHeap;
  scroll();
  EXPECT_EQ(takenFromHeap - before, 0u);
  EXPECT_GT(fills, 5);
  EXPECT_LT(fills, 20);
}

TEST_F(ListsTest, CellsOfSeveralKindsStandInGroups) {
  Author("test/Tall", R"({ "name": "tall", "size": [0, 300], "Text": {} })");
  Author("test/Panel", R"({ "name": "panel", "Image": {} })");
  auto& list = Make<UIRandomGroupScrollView>(
      R"("UIRandomGroupScrollView": { "m_CellTemplates": ["test/Row", "test/Tall"], "m_Spacing": 10, "groupTemplate": "test/Panel" })");
  std::vector<int> clicked;
  const auto fill = [](Object& cell, int index) {
    cell.Get<Text>()->SetText(std::to_string(index));
  };
  const auto click = [&](Object&, int index) {
    // The handler replaces itself while it runs and then still uses what it has captured, so the
    // list must keep it alive until it returns.
    list.Init({});  // it may begin to show something else
    clicked.push_back(index);
  };
  // The group reaches from cell 2 to cell 4 with 20 of room at its edges.
  list.Init(fill, click, {{2, 4, 20}});
  list.ShowList(6);
  const auto top = [&](const char* name) {
    return content->Find(name)->GetRect()->AnchoredPosition().y;
  };
  // Two cells of 100 with 10 after each make 220, where the panel begins, and its edge of 20
  // brings cell 2 to 240. The panel's height is 3 * 100 + 2 * 10 + 2 * 20 = 360. It ends at 580,
  // and 10 further down cell 5 begins.
  EXPECT_EQ(top("2"), -240);
  EXPECT_EQ(top("5"), -590);
  EXPECT_EQ(top("panel"), -220);
  EXPECT_EQ(content->Find("panel")->GetRect()->Height(), 360);
  Frames(1);
  Tap("2");
  EXPECT_THAT(clicked, ElementsAre(2));

  // Its picture may lie on a child, or nowhere.
  list.groupTemplate = Prototype::Read(R"({ "name": "bare" })", "bare");
  list.Init(fill, {}, {{2, 4, 20}});
  list.ShowList(6);
  EXPECT_EQ(content->Find("bare")->GetRect()->Height(), 360);
  list.groupTemplate = nullptr;
  list.Init(fill, {}, {{2, 4, 20}});
  list.ShowList(6);
  // Without a template there is no panel, but the room for the group stays, so the cells lie where
  // they did.
  EXPECT_EQ(top("5"), -590);

  EXPECT_THAT(errors, testing::SizeIs(1));
  // The first group ends before it begins, and the second begins behind the last of six cells.
  // Each adds one error to the one already there, since the errors add up over the whole test.
  list.Init(fill, {}, {{2, 1, 20}, {6, 9, 20}});
  list.ShowList(6);
  EXPECT_THAT(errors, testing::SizeIs(3)) << "groups without a cell";

  list.Init(fill, {}, {});
  list.ShowList(40, {1, 1, 7});  // there is no kind 7
  // The unknown kind falls back to the first template, whose height is 100, while kind 1 would be
  // 300 high.
  EXPECT_EQ(content->Find("2")->GetRect()->Height(), 100);
  // Forty cells were asked for, so fewer than 20 children show that objects are shared here, too.
  EXPECT_LT(content->ChildCount(), 20);
}

TEST_F(ListsTest, TheMarkStaysWithItsCell) {
  auto& list = Make<UIMultiTemplateScrollView>(
      R"("UIMultiTemplateScrollView": { "m_CellTemplates": ["test/Row"] })");
  Object& mark = Object::Create("mark", content.Get());
  list.m_SelectFlag = &mark;
  list.Init([](Object& cell, int index) { cell.Get<Text>()->SetText(std::to_string(index)); });
  list.ShowList(100);
  list.SetSelectFlag(2);
  const auto marked = [&](float position) {
    // Position 1 is the top of the list, where cell 2 can be seen, and 0.5 is the middle, far away
    // from it.
    list.object().Get<ScrollArea>()->SetPosition(1, position);
    Frames(2);
    // The mark becomes a child of the cell's object, so the text of its parent tells which cell it
    // is on. The list has to hide it when that object is given to another cell.
    return mark.IsActive() ? mark.Parent()->Get<Text>()->GetText() : "none";
  };
  EXPECT_EQ(marked(1), "2");
  EXPECT_EQ(marked(0.5f), "none") << "its object stands for another cell now";
  EXPECT_EQ(marked(1), "2");
}

TEST_F(ListsTest, WhatIsInSightFollowsTheLanguage) {
  auto& list = Make<UIMultiTemplateScrollView>(
      R"("UIMultiTemplateScrollView": { "m_CellTemplates": ["test/Row"] })");
  // The language is read at each filling, so the rows turn French only if the list fills them
  // again after the change.
  list.Init([](Object& cell, int) { cell.Get<Text>()->SetText(gameState().Language.Get()); });
  list.ShowList(3);
  gameState().Language = "French";
  engine().messages->Send(MessageNames::LanguagleChangeUI);
  EXPECT_THAT(InSight(), testing::Each("French"));
}

// A row that shows its number as text. The list makes it by its registered name, which the
// template under widgets shares.
struct NumberRow : DataWidget<int> {
  void OnUpdate() override { object().Get<Text>()->SetText(std::to_string(Data())); }
};
const Registered<NumberRow> numberRow{"NumberRow"};

TEST_F(ListsTest, AShortListKeepsItsRows) {
  Author("widgets/NumberRow", R"({ "name": "row", "size": [100, 100], "Text": {} })");
  // Make needs some field to paste, and the tag serves as one. UIScrollView is not a component of
  // the template but an object that works on the content and the scroll area, so both have to
  // exist first.
  auto& area = *Make<ScrollArea>(R"("tag": "")").object().Get<ScrollArea>();
  content->Add<ContentFitter>();
  // Two children are there before the list. The heading has no NumberRow and has to be left alone,
  // while the other has one and becomes the first item.
  Object& heading = Object::Create("heading", content.Get());
  Object& old = Object::Create("old", content.Get());
  old.EnsureRect();
  old.Add<Text>();
  old.Add<NumberRow>();
  UIScrollView<NumberRow> list(*content, &area, ScrollViewStyle::grid);
  list.SetConstraint(2);
  list.SetElementSize({300, 500});
  list.SetElementSpacing({20, 10});
  list.SetPadding({1, 2, 3, 4.9f});
  // The last value moves to second place, and 4.9 loses its fraction.
  EXPECT_EQ(content->Get<LayoutGroup>()->padding, Vec4(1, 4, 2, 3));
  // The padding is taken away again so that the places below depend on size and spacing alone.
  list.SetPadding(Vec4(0));
  list.AddItems(std::vector{1, 2, 3, 4, 5, 6, 7, 8}, true);
  list.AddItem(9, "Nine");
  const auto numbers = [&] {
    std::vector<int> all;
    for (const Ref<NumberRow>& item : list.Items()) all.push_back(item->Data());
    return all;
  };
  EXPECT_EQ(list.Items().front()->object().Name(), "old") << "rows that are there come first";
  EXPECT_EQ(list.ItemCount(), 9);
  // GetItem tells upper from lower case.
  EXPECT_EQ(list.GetItem("nine"), nullptr);
  EXPECT_EQ(list.IndexOf(*list.GetItem("Nine")), 8);

  Frames(2);
  list.Roll(0, 0.3f);
  Wait(0.5);
  // Rolled to 0, the area is at its bottom end.
  EXPECT_NEAR(area.Position(1), 0, 0.001);
  // Two columns put this item in the second line, 510 down. Five lines of 500 with 10 between are
  // 2540 high, 1040 more than the view, so the list can scroll far enough to bring the item to the
  // top.
  list.Roll(*list.Items()[2], 0.3f);
  Wait(0.5);
  const float top = area.object().GetRect()->Pixels().max.y;
  EXPECT_NEAR(list.Items()[2]->object().GetRect()->Pixels().max.y, top, 1);

  // Of 1 to 9 this takes 2 and 3, the next line takes 1, and the name takes 9, which leaves 4 to
  // 8. Remove finds Nine by a name in lower case, unlike GetItem.
  list.RemoveRange(1, 2);
  list.RemoveAt(0);
  EXPECT_TRUE(list.Remove("nine"));
  // Five rows are left, so index 5 is just behind the last. This and the negative count are
  // refused, and the rows stay as they are.
  EXPECT_FALSE(list.RemoveAt(5));
  EXPECT_FALSE(list.RemoveRange(2, -1));
  EXPECT_THAT(numbers(), ElementsAre(4, 5, 6, 7, 8));
  // Without a count, what follows the index goes as well.
  list.RemoveRange(2);
  EXPECT_THAT(numbers(), ElementsAre(4, 5));
  list.Items().front()->Close();
  EXPECT_THAT(numbers(), ElementsAre(5)) << "a row may close itself";
  list.Clear();
  EXPECT_EQ(content->ChildCount(), 1) << "the heading is none of its rows";
  EXPECT_EQ(&content->Child(0), &heading);
}

TEST_F(ListsTest, AShortListAcrossReachesItsEnd) {
  Author("widgets/NumberRow", R"({ "name": "row", "size": [400, 100], "Text": {} })");
  for (const ScrollViewStyle style : {ScrollViewStyle::horizontal, ScrollViewStyle::grid}) {
    auto& area = *Make<ScrollArea>(R"("tag": "")").object().Get<ScrollArea>();
    content->Add<ContentFitter>();
    UIScrollView<NumberRow> list(*content, &area, style);
    list.SetElementSize({400, 100});
    // One line of cells, so that the grid runs across like the horizontal list and both can pass
    // the same check.
    list.SetConstraint(0, 1);
    list.AddItems(std::vector{1, 2, 3, 4, 5});
    Frames(2);
    // Five cells of 400 are 2000 wide, 1100 more than the view. The finger goes 420 pixels or 840
    // units, so the glide has to cover the rest within the two seconds.
    Drag({480, 480}, {60, 480});
    Wait(2);
    const Rect& last = *list.Items().back()->object().GetRect();
    EXPECT_NEAR(last.Pixels().max.x, area.object().GetRect()->Pixels().max.x, 1);
  }
}

TEST_F(ListsTest, ARowWithoutEndsLetsTheCellInTheMiddleGrow) {
  Author("test/Endless", R"({ "name": "row", "size": [900, 300], "Graphic": {},
      "ScrollArea": { "content": "cells", "horizontal": true, "vertical": false, "glide": false,
                      "spring": false },
      "UIAutoCenteredScrollView": { "spacing": 100 },
      "children": [ { "name": "cells", "anchor": "left", "size": [900, 200], "children": [
        { "size": [200, 200] }, { "size": [200, 200] }, { "size": [200, 200] },
        { "size": [200, 200] }, { "size": [200, 200] } ] } ] })");
  Object& row = UIWidget::Copy("test/Endless", &UIRoot::Instance()->SafeLayer(ECanvasLayer::Main));
  std::vector<int> told;
  row.Get<UIAutoCenteredScrollView>()->ShowList([&](Object&, int index) { told.push_back(index); });
  const auto sizes = [&] {
    // The time lets the row settle on a cell and the sizes finish changing before they are read.
    Wait(2);
    std::vector<float> all;
    for (const Object* cell : row.Find("cells")->Children()) all.push_back(cell->LocalScale().x);
    return all;
  };
  EXPECT_THAT(sizes(), ElementsAre(1.4f, 1, 1, 1, 1));
  // 140 pixels are 280 units, nearly the 300 from one cell to the next, so the row settles on the
  // neighbour. Left of cell 0 that is cell 4, as the row has no ends.
  Drag({270, 480}, {410, 480}, 30);  // to the right, where the last one comes in
  EXPECT_THAT(sizes(), ElementsAre(1, 1, 1, 1, 1.4f));
  row.Get<UIAutoCenteredScrollView>()->SetIndex(2);
  EXPECT_THAT(sizes(), ElementsAre(1, 1, 1.4f, 1, 1));
  engine().input->Push({InputEvent::Kind::Wheel, 0, {0, -1}, {}});
  EXPECT_THAT(sizes(), ElementsAre(1, 1, 1, 1.4f, 1));
  // One call for each cell that came to the middle: the first shown, then by drag, by index and by
  // wheel.
  EXPECT_THAT(told, ElementsAre(0, 4, 2, 3));

  auto& cells = *row.Get<UIAutoCenteredScrollView>();
  // The drag is begun and ended by hand, so that the cells can be put on an exact half in between.
  // The lower index wins.
  cells.OnBeginDrag({});
  row.Find("cells")->GetRect()->SetAnchoredPosition({450 - 2.5f * 300, 0});  // as near to 2 as to 3
  cells.OnEndDrag({});
  EXPECT_THAT(sizes(), ElementsAre(1, 1, 1.4f, 1, 1));

  // An index below 0 counts round to the other end, so -1 is the last of the five.
  cells.SetIndex(-1);
  EXPECT_THAT(sizes(), ElementsAre(1, 1, 1, 1, 1.4f));
  // Child 0 is another cell each time, as a destroyed one leaves its parent at once. The list has
  // to count its cells anew when it is shown again.
  for (int i = 0; i < 3; ++i) row.Find("cells")->Child(0).Destroy();
  told.clear();
  cells.ShowList([&](Object&, int index) { told.push_back(index); });
  EXPECT_THAT(sizes(), ElementsAre(1.4f, 1));
  EXPECT_THAT(told, ElementsAre(0));
}

TEST_F(ListsTest, OneDragMovesAPageAndThenTheListOnItAndSoDoesTheWheel) {
  // The sheet is 200 higher than the page, so the page can scroll by that much, and the rows have
  // 3000 in a list of 1000. Seen from the rows, the switcher's child is the list one level up, and
  // its parent is the page three levels up.
  Author("test/Page", R"({ "name": "page", "size": [900, 1000],
      "ScrollArea": { "content": "sheet", "glide": false, "spring": false }, "children": [
      { "name": "sheet", "anchor": "fill", "inset": [0, -200, 0, 0], "children": [
        { "name": "list", "anchor": "fill", "inset": [0, 0, 0, 200],
          "ScrollArea": { "content": "rows", "glide": false, "spring": false }, "children": [
          { "name": "rows", "anchor": "fillTop", "size": [0, 3000], "Graphic": {},
            "ScrollerSwitcher": { "parent": "../../..", "child": ".." } } ] } ] } ] })");
  Object& page = UIWidget::Copy("test/Page", &UIRoot::Instance()->SafeLayer(ECanvasLayer::Main));
  const auto gone = [&](const char* path) {
    return page.Find(path)->GetRect()->AnchoredPosition().y;
  };
  // The sheet is measured from where it rests, as its insets give it a place of its own.
  const float head = gone("sheet");
  const struct {
    float way, page, list;  // pixels of the finger, two units each; how far they are then
  } drags[] = {{50, 100, 0}, {250, 200, 365}, {-100, 200, 180}, {-200, 0, 0}};
  // Each drag goes on from where the last one ended. The second has 500 units: 100 take the page
  // to its end at 200, and most of the rest moves the list, to about 365. On the way back the list
  // goes first, so the page stays at 200 until the list is at its top, and the last drag moves
  // both.
  for (const auto& [way, pageGone, listGone] : drags) {
    Drag({270, 400}, {270, 400 + way}, static_cast<int>(std::abs(way)) / 5);
    EXPECT_NEAR(gone("sheet") - head, pageGone, 25) << way;
    EXPECT_NEAR(gone("sheet/list/rows"), listGone, 25) << way;
  }
  const struct {
    float turns, page, list;
  } wheel[] = {{-2, 200, 0}, {-2, 200, 240}, {2, 200, 0}, {2, 0, 0}};
  // Two turns are worth 240, but one push moves one area. The first takes the page to its end at
  // 200, and the 40 left over don't reach the list. Backwards the list returns first and the page
  // with the next push.
  for (const auto& [turns, pageGone, listGone] : wheel) {
    engine().input->Push({InputEvent::Kind::Wheel, 0, {0, turns}, {}});
    Wait(1);
    EXPECT_NEAR(gone("sheet") - head, pageGone, 1);
    EXPECT_NEAR(gone("sheet/list/rows"), listGone, 1);
  }
}

}  // namespace

}  // namespace skip
