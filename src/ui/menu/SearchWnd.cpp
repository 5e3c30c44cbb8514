#include "ui/menu/SearchWnd.h"

#include "engine/ui/TextInput.h"
#include "hub/GameFlow.h"
#include "shell/GameConst.h"
#include "shell/TextKeys.h"
#include "ui/menu/SongSearch.h"
#include "ui/menu/UISongList.h"

namespace skip {

static const RegisteredWindow<SearchWnd> registered{"SearchWnd"};

void SearchWnd::OnCreate() {
  WinStyle = WinStyle + WindowStyle::Background + WindowStyle::HideResources;
  Need<TextInput>("input").changed.Add(Host(), [this](const std::string& text) { Search(text); });
  OnClick("close", [this] { Close(); });
  Search("");
}

void SearchWnd::Search(const std::string& text) {
  GameFlow::PlaySound(GameConst::Sound_Click);
  const SongSearch search(text);
  const SongList found = search.Find();
  std::vector<SongRow> rows = UISongList::Rows(found);
  if (rows.empty() && !search.IsEmpty()) rows.push_back({{}, TextKeys::NothingFound});
  const std::vector<SongRow> popular = UISongList::Rows(GetMostPopularList(found));
  if (!popular.empty()) rows.push_back({{}, TextKeys::PopularSongs});
  rows.insert(rows.end(), popular.begin(), popular.end());
  Need<UISongList>("list").SetData(std::move(rows));
}

}  // namespace skip
