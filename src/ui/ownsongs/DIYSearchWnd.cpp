/*
 * Finds the player's music files, orders them by album and lists those that match the typed words.
 * OnCreate starts FindMusic, which looks once, then listens to the field and the pull, and looks
 * again each time the drive has been silent and wakes. Each look scans, lets SortMusic replace
 * files and ends in Search, which turns files into the rows of the list. StartDIY hands a chosen
 * file to SongImport on the masker, with the saved calm unless the caller names one.
 */
#include "ui/ownsongs/DIYSearchWnd.h"

#include <algorithm>

#include "engine/core/Text.h"
#include "engine/host/Device.h"
#include "engine/ui/TextInput.h"
#include "hub/GameFlow.h"
#include "resources/audio/AlbumOrder.h"
#include "shell/TextKeys.h"
#include "ui/lists/InfiniteScroll.h"
#include "ui/menu/SongSearch.h"
#include "ui/menu/TryPlaySong.h"
#include "ui/menu/UISongList.h"
#include "ui/ownsongs/SongImport.h"
#include "ui/parts/Switcher.h"

namespace skip {

static const RegisteredWindow<DIYSearchWnd> registered{"DIYSearchWnd"};

namespace {

// Names and typed words both pass through here, so they can be compared as they are.
std::string Folded(const std::string& text) {
  std::string folded;
  PlainLetters(text).foldCase().toUTF8String(folded);
  return folded;
}

// Each word for itself. An empty one, between two blanks, is in every name.
std::vector<std::string> WordsOf(const std::string& text) {
  // For "  Blue Sky " begin is 2 and end 10, so 8 characters remain, then two words. If there are
  // only blanks, end wraps to 0 and is not used.
  const std::size_t begin = text.find_first_not_of(' '), end = text.find_last_not_of(' ') + 1;
  const std::string words = Folded(begin == text.npos ? "" : text.substr(begin, end - begin));
  const auto parts = Split(words, " \t");
  return {parts.begin(), parts.end()};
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
  // Added only after the first look, which reads the field itself at its end, so what was typed
  // meanwhile counts.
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
  co_await SortMusic();
  auto& list = Need<UISongList>("list");
  // Search goes back to the top, so the place is noted first and restored after it.
  const float position = list.Data().empty() ? 0 : list.CurrentPosition();
  Search(Need<TextInput>("input").GetText());
  if (position > 0) list.MoveTo(position);
}

// Album by album. Of a large collection a piece each frame.
Sequence DIYSearchWnd::SortMusic() {
  constexpr int kFilesAFrame = 2000;
  const std::string folder = engine().device->MusicFolder();
  const AlbumOrder order;
  std::map<std::string, Music> sorted;
  const auto& found = GameFlow::SongsDIY();
  for (auto next = found.begin(); next != found.end();) {
    const auto& [name, path] = *next;
    sorted.try_emplace(order.PlaceOf(path), Folded(AlbumOf(path, folder) + '\n' + name), path);
    const auto last = next++;
    if (sorted.size() % kFilesAFrame != 0) continue;
    // A copy, as the iterators into found may not survive the wait. upper_bound goes on behind it
    // even if that entry has been removed.
    const auto done = *last;  // others may look for music meanwhile
    co_await NextFrame{};
    next = found.upper_bound(done);
  }
  std::vector<Music> all;
  for (; !sorted.empty(); sorted.erase(sorted.begin())) {
    all.push_back(std::move(sorted.begin()->second));
    if (all.size() % (5 * kFilesAFrame) == 0) co_await NextFrame{};
  }
  // Replaced in one step, so a Search during the waits still sees the former list whole.
  files = std::move(all);
}

// For what does not lie in the music folder. The field makes room for its button.
void DIYSearchWnd::ShowPicker() {
  constexpr float kRoom = 144;
  const bool there = engine().device->HasMusicPicker();
  SetShown("choose", there);
  Rect& field = Need("input").EnsureRect();
  // Each call moves the right edge in by 144 more, so this may run once only.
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
  std::vector<std::pair<std::ptrdiff_t, const Music*>> found;  // with how many of the words
  for (const Music& file : files) {
    const auto count = std::ranges::count_if(
        words, [&file](const auto& word) { return file.words.find(word) != word.npos; });
    if (count > 0) found.emplace_back(count, &file);
  }
  // A file with both of two words comes before one with a single match; the sort is stable, so
  // equal counts keep the album order.
  std::ranges::stable_sort(found, std::greater(), [](const auto& file) { return file.first; });
  std::vector<SongRow> rows;
  rows.reserve(found.size());
  for (const auto& [count, file] : found) rows.push_back({.file = file->path});
  if (rows.empty())
    rows.push_back({.words = files.empty() ? TextKeys::NoOwnMusic : TextKeys::NothingFound});
  Need<UISongList>("list").ShowAnew(std::move(rows));
}

}  // namespace skip
