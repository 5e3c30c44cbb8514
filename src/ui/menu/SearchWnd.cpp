/*
 * Shows songs by typed text or by one chosen artist, and never by both: ShowArtist empties the
 * field, and Search drops the artist. Either way the songs go through ShowFound, which builds the
 * rows, adds popular songs below and sets the list anew. When home is redrawn, the typed search is
 * repeated at the same place in the list.
 */
#include "ui/menu/SearchWnd.h"

#include <algorithm>
#include <map>

#include "engine/core/Messages.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "engine/ui/TextInput.h"
#include "hub/GameFlow.h"
#include "shell/GameConst.h"
#include "shell/MessageNames.h"
#include "shell/TextKeys.h"
#include "ui/lists/InfiniteScroll.h"
#include "ui/menu/SongSearch.h"
#include "ui/menu/TryPlaySong.h"
#include "ui/menu/UISongList.h"

namespace skip {

static const RegisteredWindow<SearchWnd> registered{"SearchWnd"};

void SearchWnd::OnCreate() {
  WinStyle = WinStyle + WindowStyle::Background + WindowStyle::HideResources;
  Need<TextInput>("input").changed.Add(Host(), [this](const std::string&) { Search(); });
  // One of the player's own may have come or gone.
  engine().messages->Listen(MessageNames::HomeDrawn, Host(), [this] {
    // The songs of a chosen artist stay as they are, for ShowTyped would replace them with those
    // of the empty field.
    if (!chosen.empty()) return;
    auto& list = Need<UISongList>("list");
    const float position = list.CurrentPosition();
    ShowTyped();
    list.MoveTo(position);
  });
  OnClick("close", [this] { Close(); });
  ListArtists();
  Search();
}

// A part of a song that was heard here ends with the list, whose cards could stop it.
void SearchWnd::OnClose() { TryPlaySong::Instance().EndListening(); }

// Those with the most songs come first.
void SearchWnd::ListArtists() {
  std::map<std::string, int> songs;
  for (const SongRef& song : SongTable::Instance().GetAllItem()) ++songs[song->Author];
  for (const auto& [name, count] : songs) artists.push_back(name);
  // The map gives the names in order, and the stable sort keeps that among equals: A with 2 songs,
  // B with 5 and C with 2 become B, A, C.
  std::ranges::stable_sort(artists, std::greater(), [&](const auto& name) { return songs[name]; });

  auto& row = Need<InfiniteScroll>("artists");
  // Returns a width, measured with the text "ruler": a name 100 wide takes 172.
  row.OnHeight = [this](int index) {
    constexpr int kMargins = 72;
    auto& ruler = Need<Text>("ruler");
    ruler.SetText(artists[static_cast<std::size_t>(index)]);
    return static_cast<int>(ruler.PreferredWidth()) + kMargins;
  };
  row.OnFill = [this](int index, Object& view) {
    const std::string& name = artists[static_cast<std::size_t>(index)];
    view.GetBelow<Text>(true)->SetText(name);
    view.Find("chosen")->SetActive(name == chosen);
    Button& button = *view.Get<Button>();
    // A view is filled again for other artists. Without this, a tap would also run the handlers of
    // those it showed before.
    button.clicked.Clear();
    button.clicked.Add(view, [this, name] { ShowArtist(name == chosen ? "" : name); });
  };
  row.InitData(static_cast<int>(artists.size()));
}

void SearchWnd::ShowArtist(const std::string& name) {
  // Emptied before chosen is set: if the field reports this change, Search clears chosen, and the
  // new name would be lost.
  Need<TextInput>("input").SetText("");
  chosen = name;
  Need<InfiniteScroll>("artists").UpdateAllView();
  SongList songs = SongTable::Instance().GetAllItem();
  std::erase_if(songs, [&](const SongRef& song) { return song->Author != name; });
  ShowFound(songs, false);
}

void SearchWnd::Search() {
  GameFlow::PlaySound(GameConst::Sound_Click);
  // The exchange empties chosen before the row is redrawn, so that the mark goes away. Without a
  // chosen artist there is nothing to redraw.
  if (!std::exchange(chosen, {}).empty()) Need<InfiniteScroll>("artists").UpdateAllView();
  ShowTyped();
}

void SearchWnd::ShowTyped() {
  const SongSearch search(Need<TextInput>("input").GetText());
  ShowFound(search.Find(), !search.IsEmpty());
}

void SearchWnd::ShowFound(const SongList& found, bool asked) {
  std::vector<SongRow> rows = UISongList::Rows(found);
  // An empty field asks for nothing, so it shows the popular songs without this line.
  if (rows.empty() && asked) rows.push_back({{}, TextKeys::NothingFound});
  // The found songs are passed along so that none of them stands in the list twice.
  const std::vector<SongRow> popular = UISongList::Rows(GetMostPopularList(found));
  if (!popular.empty()) rows.push_back({{}, TextKeys::PopularSongs});
  rows.insert(rows.end(), popular.begin(), popular.end());
  Need<UISongList>("list").ShowAnew(std::move(rows));
}

}  // namespace skip
