/*
 * Shows rows of songs, files and words in a scrolling list and keeps its place when they change a
 * little. UISongList holds the rows; the InfiniteScroll asks OnHeight and OnFill by index, and
 * OnFill lets the UISongContainer of a view show the row. SetData leads to OnUpdate, which
 * compares the new rows with before: Follow mends the list where it can, otherwise InitData builds
 * it again. ForEachCard reaches the cards through the scroller's views, and only those whose
 * container shows a catalogue song.
 */
#include "ui/menu/UISongList.h"

#include <algorithm>

#include "engine/core/Schedule.h"
#include "engine/ui/Groups.h"
#include "engine/ui/Rect.h"
#include "shell/TextKeys.h"
#include "ui/lists/InfiniteScroll.h"
#include "ui/lists/UITextItem.h"
#include "ui/menu/UISongItem.h"
#include "ui/ownsongs/DIYSongItem.h"
#include "ui/ownsongs/DIYSongTipsItem.h"
#include "ui/parts/Settle.h"
#include "ui/text/LocalizationText.h"

namespace skip {

static const Registered<UISongContainer> registeredRow{
    "UISongContainer",
    {Field("songItem", &UISongContainer::songItem), Field("words", &UISongContainer::words),
     Field("ownSong", &UISongContainer::ownSong), Field("addOwnSong", &UISongContainer::addOwnSong),
     Field("songStayUp", &UISongContainer::songStayUp),
     Field("starsItem", &UISongContainer::starsItem),
     Field("crownsItem", &UISongContainer::crownsItem), Field("tryItem", &UISongContainer::tryItem),
     Field("adItem", &UISongContainer::adItem), Field("insertItem", &UISongContainer::insertItem)}};
static const Registered<UISongList> registered{
    "UISongList",
    {Field("alone", &UISongList::alone), Field("hint", &UISongList::hint),
     Field("below", &UISongList::below)}};

namespace {
constexpr int kCardHeight = 240;
constexpr int kWordsHeight = 120, kFooterHeight = 156;
constexpr float kPause = 0.04f;   // seconds from one row to the next
constexpr float kSeen = 0.12f;    // since a row began to fade in
constexpr float kSettled = 0.6f;  // all of them stand

bool LeadsOn(const SongRow& row) { return row.words == TextKeys::AddOwnSong; }

int HeightOf(const SongRow& row) {
  if (row.IsCard() || LeadsOn(row)) return kCardHeight;
  return row.words == TextKeys::ListFooter ? kFooterHeight : kWordsHeight;
}
}  // namespace

void UISongContainer::Show(const SongRow& row) {
  // Card() must not give the song of an earlier row; it stays null unless the last branch is
  // taken.
  shown = nullptr;
  if (LeadsOn(row)) {
    UIWidget::Attach<DIYSongTipsItem>(ShowPart(addOwnSong));
  } else if (row.words == TextKeys::ListFooter) {
    ShowPart(songStayUp);
  } else if (!row.IsCard()) {
    ShowOnly(words->object());
    words->SetData(row.words);
  } else if (!row.song || row.song->SongId < 0) {
    auto& card = UIWidget::Attach<DIYSongItem>(ShowPart(ownSong));
    // A song with a negative id exists already; without a song there is only the path of a file,
    // from which one can be made.
    row.song ? card.SetData(row.song) : card.SetData(row.file);
  } else {
    const Template& special = CardOf(*row.song);
    Object& part = special ? ShowPart(special) : ShowOnly(songItem->object());
    shown = &UIWidget::Attach<UISongItem>(part);
    // A song already on the card is not set again; if only its state has changed, Refresh draws
    // it.
    if (shown->Data() != row.song) shown->SetData(row.song);
  }
}

const Template& UISongContainer::CardOf(const SongData& song) const {
  // Handed out by reference, so it must outlive the call. Being empty it tests false in Show,
  // which then takes songItem; a template that was not authored ends the same way.
  static const Template none;
  if (song.EventUnlockNum > 0) return none;  // a season opens it, which the usual card knows
  switch (song.LockType()) {
    case SongLockType::OPEN:
      return starsItem;
    case SongLockType::Crowns:
      return crownsItem;
    case SongLockType::Try:
      return tryItem;
    case SongLockType::ADUnlock:
      return adItem;
    case SongLockType::Activity:
      return insertItem;
    default:
      return none;
  }
}

// Few lists have all parts, so they are made when they are needed.
Object& UISongContainer::ShowPart(const Template& original) {
  // The first lookup puts an empty Ref under this template; it is filled once and found again when
  // a later row needs the same part.
  Ref<Object>& part = made[original];
  if (!part) part = &original->Instantiate(&object());
  return ShowOnly(*part);
}

Object& UISongContainer::ShowOnly(Object& part) {
  for (Object* other : object().Children()) other->SetActive(other == &part);
  return part;
}

std::vector<SongRow> UISongList::Rows(const SongList& songs) {
  std::vector<SongRow> rows;
  for (const SongRef& song : songs) rows.push_back({song, {}});
  return rows;
}

void UISongList::Initialize() {
  songScroller = object().Get<InfiniteScroll>();
  songScroller->OnHeight = [this](int index) {
    return index < static_cast<int>(Data().size()) ? HeightOf(Data()[index]) : below;
  };
  songScroller->OnFill = [this](int index, Object& view) {
    if (index < static_cast<int>(Data().size())) view.Get<UISongContainer>()->Show(Data()[index]);
  };
}

void UISongList::ShowAnew(std::vector<SongRow> rows) {
  // With nothing to compare, Follow gives up and OnUpdate builds the list again.
  before.clear();
  SetData(std::move(rows));
}

void UISongList::OnUpdate() {
  const int count = static_cast<int>(Data().size());
  const bool noCards = count > 0 && std::ranges::none_of(Data(), &SongRow::IsCard);
  // The last row goes into the hint and is left out of the scroller: AddOwnSong and one line of
  // words make one row there and the line in the middle.
  if (noCards) hint->ChangeKey(Data().back().words);
  // Read before SetActive changes it: after a list without cards there is nothing to follow.
  const bool hadCards = !alone->ActiveSelf();
  alone->SetActive(noCards);
  const std::vector<SongRow> old = std::exchange(before, Data());
  if (noCards || !hadCards || !Follow(old)) songScroller->InitData(noCards ? count - 1 : count);
}

// The same rows, or one more or less: what is in sight stays there.
bool UISongList::Follow(const std::vector<SongRow>& old) {
  if (old.empty()) return false;
  if (old == Data()) {
    songScroller->UpdateAllView();
    return true;
  }
  // From A B C D to A C D they part at B, and what follows B is the same, so row 1 is recycled.
  // From A C to A B C the new row is skipped instead. The sizes are compared first, so + 1 cannot
  // step past an end.
  const auto [was, is] = std::ranges::mismatch(old, Data());
  if (old.size() == Data().size() + 1 && std::equal(was + 1, old.end(), is, Data().end())) {
    songScroller->Recycle(static_cast<int>(was - old.begin()));
    return true;
  }
  if (old.size() + 1 != Data().size() || !std::equal(was, old.end(), is + 1, Data().end()) ||
      CurrentPosition() <= kCardHeight)
    return false;
  songScroller->ApplyDataTo(static_cast<int>(Data().size()), 1, InfiniteScroll::Direction::Top);
  return true;
}

float UISongList::CurrentPosition() const { return songScroller->CurrentPosition(); }
void UISongList::MoveTo(float position) { songScroller->UpdatePos(position); }
void UISongList::MoveToTop() { songScroller->MoveToSide(InfiniteScroll::Direction::Top); }

void UISongList::ShowSong(int id) {
  const auto row = std::ranges::find_if(
      Data(), [id](const SongRow& row) { return row.song && row.song->SongId == id; });
  if (row != Data().end()) songScroller->ShowItem(static_cast<int>(row - Data().begin()));
}

void UISongList::ForEachRow(const RowAction& action) const {
  // Rows hang below the top with a negative y, so y = -480 means 480 units down.
  for (const auto& view : songScroller->Views())
    action(*view, -view->GetRect()->AnchoredPosition().y);
}

template <class Action>
void UISongList::ForEachCard(Action action) const {
  ForEachRow([&](Object& row, float) {
    const auto* parts = row.Get<UISongContainer>();
    if (UISongItem* card = parts ? parts->Card() : nullptr) action(*card);
  });
}

void UISongList::ShowUp() {
  const float position = CurrentPosition();
  ForEachRow([this, position](Object& row, float top) {
    // Seen from position 240, a row at 720 is two cards down and waits 0.08 seconds; a row that
    // begins above the edge does not wait.
    const float delay = std::max((top - position) / kCardHeight, 0.0f) * kPause;
    // Nobody buys what cannot be seen yet.
    RayCaster& touches = row.Ensure<RayCaster>();
    touches.SetEnabled(false);
    // The view may be gone by then, so a Ref is held and asked.
    In(delay + kSeen, [touches = Ref(&touches)] {
      if (touches) touches->SetEnabled(true);
    });
    for (Object* part : row.Children()) {
      part->GetRect()->SetAnchoredPosition(Vec2(0));  // it may still be on its way
      Settle(*part, {0, -60}, delay);
    }
  });
  In(kSettled, [this] { ForEachCard([](UISongItem& card) { card.ShowReward(); }); });
}

void UISongList::UnlockSongsUI(const std::string& songName) {
  ForEachCard([&](UISongItem& card) {
    if (card.Data()->Name == songName) card.UnLockSongUI();
  });
}

void UISongList::RefreshCards() {
  ForEachCard([](UISongItem& card) { card.Refresh(); });
}

void UISongList::UpdateDirtySongs(const std::vector<int>& songs) {
  ForEachCard([&](UISongItem& card) {
    if (std::ranges::find(songs, card.Data()->SongId) != songs.end()) card.Refresh();
  });
}

}  // namespace skip
