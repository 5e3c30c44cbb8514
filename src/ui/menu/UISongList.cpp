#include "ui/menu/UISongList.h"

#include <algorithm>

#include "engine/ui/Rect.h"
#include "engine/ui/Text.h"
#include "shell/TextKeys.h"
#include "ui/lists/InfiniteScroll.h"
#include "ui/menu/UISongItem.h"
#include "ui/ownsongs/DIYSongItem.h"
#include "ui/ownsongs/DIYSongTipsItem.h"
#include "ui/parts/Settle.h"
#include "ui/text/LocalizationText.h"

namespace skip {

static const Registered<UISongContainer> registeredRow{
    "UISongContainer",
    {Field("songItem", &UISongContainer::songItem), Field("words", &UISongContainer::words),
     Field("ownSong", &UISongContainer::ownSong),
     Field("addOwnSong", &UISongContainer::addOwnSong)}};
static const Registered<UISongList> registered{
    "UISongList", {Field("alone", &UISongList::alone), Field("hint", &UISongList::hint)}};

namespace {
constexpr int kCardHeight = 240;
constexpr int kWordsHeight = 120;
constexpr float kPause = 0.04f;  // seconds from one row to the next

bool LeadsOn(const SongRow& row) { return row.words == TextKeys::AddOwnSong; }
}  // namespace

void UISongContainer::Show(const SongRow& row) {
  const bool own = row.IsCard() && (!row.song || row.song->SongId < 0), add = LeadsOn(row);
  songItem->SetActive(row.IsCard() && !own);
  words->object().SetActive(!row.IsCard() && !add);
  if (Object* part = ShowPart(addPart, addOwnSong, add)) UIWidget::Attach<DIYSongTipsItem>(*part);
  if (Object* part = ShowPart(ownPart, ownSong, own)) {
    auto& card = UIWidget::Attach<DIYSongItem>(*part);
    row.song ? card.SetData(row.song) : card.SetData(row.file);
  } else if (!row.song) {
    words->ChangeKey(row.words);
  } else if (songItem->Data() != row.song) {
    songItem->SetData(row.song);
  }
}

Object* UISongContainer::ShowPart(Ref<Object>& made, const Template& original, bool shown) {
  if (shown && !made) made = &original->Instantiate(&object());
  if (made) made->SetActive(shown);
  return shown ? made.Get() : nullptr;
}

std::vector<SongRow> UISongList::Rows(const SongList& songs) {
  std::vector<SongRow> rows;
  for (const SongRef& song : songs) rows.push_back({song, {}});
  return rows;
}

void UISongList::Initialize() {
  songScroller = object().Get<InfiniteScroll>();
  songScroller->OnHeight = [this](int index) {
    const bool isWords = index < static_cast<int>(Data().size()) && !Data()[index].IsCard() &&
                         !LeadsOn(Data()[index]);
    return isWords ? kWordsHeight : kCardHeight;
  };
  songScroller->OnFill = [this](int index, Object& view) {
    if (index < static_cast<int>(Data().size())) view.Get<UISongContainer>()->Show(Data()[index]);
  };
}

void UISongList::OnUpdate() {
  const int count = static_cast<int>(Data().size());
  const bool noCards = count > 0 && std::ranges::none_of(Data(), &SongRow::IsCard);
  if (noCards) hint->ChangeKey(Data().back().words);
  alone->SetActive(noCards);
  songScroller->InitData(noCards ? count - 1 : count);
}

float UISongList::CurrentPosition() const { return songScroller->CurrentPosition(); }
void UISongList::MoveTo(float position) { songScroller->UpdatePos(position); }
void UISongList::MoveToTop() { songScroller->MoveToSide(InfiniteScroll::Direction::Top); }

void UISongList::ForEachRow(const RowAction& action) const {
  for (const auto& view : songScroller->Views())
    action(*view, -view->GetRect()->AnchoredPosition().y);
}

template <class Action>
void UISongList::ForEachCard(Action action) const {
  ForEachRow([&](Object& row, float) {
    const auto* parts = row.Get<UISongContainer>();
    if (parts && parts->songItem->Data()) action(*parts->songItem);
  });
}

void UISongList::ShowUp() {
  const float position = CurrentPosition();
  ForEachRow([position](Object& row, float top) {
    const float delay = std::max((top - position) / kCardHeight, 0.0f) * kPause;
    for (Object* part : row.Children()) {
      part->GetRect()->SetAnchoredPosition(Vec2(0));  // it may still be on its way
      Settle(*part, {0, -60}, delay);
    }
  });
}

void UISongList::UnlockSongsUI(const std::string& songName) {
  ForEachCard([&](UISongItem& card) {
    if (card.Data()->Name == songName) card.UnLockSongUI();
  });
}

void UISongList::RefreshCards() {
  ForEachCard([](UISongItem& card) { card.Refresh(); });
}

}  // namespace skip
