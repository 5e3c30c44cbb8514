#include "ui/menu/SearchWnd.h"

#include "engine/ui/TextInput.h"
#include "shell/TextKeys.h"
#include "ui/menu/SongSearch.h"
#include "ui/menu/UISongList.h"

namespace skip {

static const RegisteredWindow<SearchWnd> registered{"SearchWnd"};

void SearchWnd::OnCreate() {
  WinStyle = WinStyle + WindowStyle::Background + WindowStyle::HideResources;
  TextInput& input = Need<TextInput>("input");
  input.changed.Add(Host(), [this](const std::string& text) { Search(text); });
  OnClick("close", [this] { Close(); });
  OnClick("clear", [&input] {
    input.SetText("");
    input.Focus();  // the touch has taken it away
  });
  input.Focus();
  Search("");
}

void SearchWnd::Search(const std::string& text) {
  const SongSearch search(text);
  std::vector<SongRow> rows = UISongList::Rows(search.Find());
  if (rows.empty() && !search.IsEmpty()) rows.push_back({{}, TextKeys::NothingFound});
  rows.push_back({{}, TextKeys::PopularSongs});
  for (const SongRow& row : UISongList::Rows(GetMostPopularList())) rows.push_back(row);
  Need<UISongList>("list").SetData(std::move(rows));
  SetShown("clear", !text.empty());
}

}  // namespace skip
