#pragma once

#include <functional>
#include <optional>
#include <vector>

#include "engine/core/Component.h"
#include "engine/core/Prototype.h"
#include "engine/ui/Pointer.h"

namespace skip {

class Rect;
class ScrollArea;

// The list for hundreds of items of one kind, whose data comes and goes. It gets by with a
// few views: it moves them to the items that are in sight and asks its owner to fill them.
// Stands beside the scroll area, whose content it arranges. The keys Page Up, Page Down,
// Home and End leaf through the one from top to bottom that a finger would reach.
//
//   list.OnHeight = [](int) { return 240; };
//   list.OnFill = [this](int index, Object& view) { … };
//   list.InitData(songs.size());
class InfiniteScroll : public Component, public DropTaker {
 public:
  enum class Direction { Top, Bottom, Left, Right };

  // --- the owner's answers
  // Asked for one slot past the last item, too: the room below it.
  std::function<int(int index)> OnHeight;  // of a list that runs across: the width
  // Called once for each item that comes into sight.
  std::function<void(int index, Object& view)> OnFill;
  // The list was pulled well past that end and let go there. Words at the end announce it,
  // as long as somebody listens.
  std::function<void(Direction end)> OnPull;

  // Lays everything out anew, from the start.
  void InitData(int count);
  int Count() const { return count; }
  const std::vector<Ref<Object>>& Views() const { return views; }

  // How far the list has been scrolled, in units; to be kept and given back.
  float CurrentPosition() const;
  void UpdatePos(float offset);
  void ShowItem(int index);  // moves no further than it takes to see all of it clearly
  // Runs there in a quarter of a second. A second call that soon is ignored.
  void MoveToSide(Direction side);
  void MoveToTarget(float position);  // 1 is the top or the far end, 0 the other

  // After a change of the data: fills what is in sight again.
  void UpdateAllView() { FillFrom(0); }
  // As many views as it takes now: the list or its rows may be taller or lower than before.
  void RefreshViews();
  // The item is gone from the data; those behind it close up.
  void Recycle(int index);
  // So many of the `newCount` items have just come at that end; what is in sight stays there.
  void ApplyDataTo(int newCount, int added, Direction end);

  // --- authored
  Template ItemTemplate;
  int Type = 0;         // 0: from top to bottom, else from left to right
  int extendCount = 4;  // views beyond those that fill the screen
  int TopPadding = 10, BottomPadding = 10, LeftPadding = 10, RightPadding = 10;
  int ItemSpacing = 2;
  bool IsPullTop = true, IsPullBottom = true, IsPullLeft = true, IsPullRight = true;
  // Keys of the words at the start and at the end: while it is pulled, and once letting go counts.
  std::vector<std::string> PullLabel{"pull_more", "pull_more"};
  std::vector<std::string> ReleaseLabel{"pull_release", "pull_release"};
  float LabelOffset = 85;  // so far past an end the words show up
  float PullValue = 1.5f;  // times that, and letting go counts

  void OnFrame() override;
  void OnDrop(const PointerEvent& event) override;

 private:
  void InitOnce();
  int Axis() const { return Type == 0 ? 1 : 0; }
  Rect& Content() const;
  void SetOffset(float offset);
  void Measure();
  std::size_t NeededViews() const;
  void CreateViews();  // those that are missing
  int FirstAt(float offset) const;
  void FillFrom(int item);
  void Follow();
  void Show(int item);
  bool IsInFront() const;
  Sequence Move(float to, float length, float speedTo);
  bool MayMove();
  void UpdatePull();
  void ShowPull(int end, bool shown, bool deep);

  Ref<ScrollArea> area;
  std::vector<Ref<Object>> views;
  std::vector<int> shown;  // the item in each view; -1: none
  // Of each item and of the slot behind the last; starts count from the content's.
  std::vector<float> starts, sizes;
  int count = 0;
  double lastMove = -1;
  std::optional<Direction> armed;  // the end whose pull is deep enough
  Ref<Object> labels[2];           // at the start and at the end
};

}  // namespace skip
