#include "ui/ownsongs/DIYSearchWnd.h"

#include <algorithm>

#include "engine/host/Device.h"
#include "engine/ui/TextInput.h"
#include "hub/GameFlow.h"
#include "shell/TextKeys.h"
#include "ui/lists/InfiniteScroll.h"
#include "ui/menu/TryPlaySong.h"
#include "ui/menu/UISongList.h"
#include "ui/ownsongs/SongImport.h"
#include "ui/parts/Switcher.h"

namespace skip {

static const RegisteredWindow<DIYSearchWnd> registered{"DIYSearchWnd"};

namespace {

icu::UnicodeString Folded(const std::string& text) {
  return icu::UnicodeString::fromUTF8(text).foldCase();
}

// Each word for itself. An empty one, between two blanks, is in every name.
std::vector<icu::UnicodeString> WordsOf(const std::string& text) {
  const std::size_t begin = text.find_first_not_of(' '), end = text.find_last_not_of(' ') + 1;
  icu::UnicodeString rest = Folded(begin == text.npos ? "" : text.substr(begin, end - begin));
  rest.findAndReplace("\t", " ");
  std::vector<icu::UnicodeString> words;
  for (int blank = 0; blank >= 0; rest.remove(0, blank + 1)) {
    blank = rest.indexOf(u' ');
    words.emplace_back(rest, 0, blank < 0 ? rest.length() : blank);
  }
  return words;
}

}  // namespace

void DIYSearchWnd::OnCreate() {
  WinStyle = WinStyle + WindowStyle::Background + WindowStyle::HideResources;
  OnClick("close", [this] { Close(); });
  OnClick("choose", [] { engine().device->PickMusic(); });
  OnClick("calm", [this] {
    calm = 1 - calm;
    ShowCalm();
  });
  ShowCalm();
  ShowPicker();
  Run(FindMusic());
}

void DIYSearchWnd::OnClose() { TryPlaySong::Instance().EndListening(); }

Sequence DIYSearchWnd::FindMusic() {
  co_await LookForMusic();
  SetShown("looking", false);
  Need<TextInput>("input").changed.Add(Host(), [this](const std::string& text) { Search(text); });
  auto& list = Need<InfiniteScroll>("list");
  list.IsPullBottom = false;
  list.OnPull = [this](InfiniteScroll::Direction) { Run(LookForMusic()); };
  while (true) {  // what lies on a drive that slept joins in when it is awake
    co_await Until{GameFlow::IsMusicDriveSilent};
    co_await Until{[] { return !GameFlow::IsMusicDriveSilent(); }};
    co_await LookForMusic();
  }
}

Sequence DIYSearchWnd::LookForMusic() {
  co_await GameFlow::ScanningSongs();
  files.clear();
  for (const auto& [name, path] : GameFlow::SongsDIY()) files.push_back({Folded(name), path});
  std::ranges::stable_sort(files, {}, [](const MusicName& file) { return file.folded; });
  auto& list = Need<UISongList>("list");
  const float position = list.Data().empty() ? 0 : list.CurrentPosition();
  Search(Need<TextInput>("input").GetText());
  if (position > 0) list.MoveTo(position);
}

// For what does not lie in the music folder. The field makes room for its button.
void DIYSearchWnd::ShowPicker() {
  constexpr float kRoom = 144;
  const bool there = engine().device->HasMusicPicker();
  SetShown("choose", there);
  Rect& field = Need("input").EnsureRect();
  if (there) field.SetOffsets(field.LowerLeftOffset(), field.UpperRightOffset() - Vec2(kRoom, 0));
}

void DIYSearchWnd::ShowCalm() { Need("calm").GetBelow<Switcher>(true)->SetIsOn(calm == 1); }

void DIYSearchWnd::StartDIY(const std::string& path, std::optional<bool> calm) {
  if (!Exist()) GameFlow::OpenWnd<DIYSearchWnd>();
  UIWidget::Attach<SongImport>(Instance().Need("masker"))
      .StartDIY(path, calm.value_or(Instance().calm == 1));
}

bool DIYSearchWnd::IsBusy() { return Exist() && Instance().Need<SongImport>("masker").IsBusy(); }

void DIYSearchWnd::Search(const std::string& text) {
  const auto words = WordsOf(text);
  std::vector<SongRow> rows;
  for (const MusicName& file : files)
    if (std::ranges::any_of(words, [&](const auto& word) {
          return word.isEmpty() || file.folded.indexOf(word) >= 0;
        }))
      rows.push_back({.file = file.path});
  if (rows.empty())
    rows.push_back({.words = files.empty() ? TextKeys::NoOwnMusic : TextKeys::NothingFound});
  Need<UISongList>("list").SetData(std::move(rows));
}

}  // namespace skip
