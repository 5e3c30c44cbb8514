/*
 * Runs the home screen: up to four tabs, each a page with a song list, and the current song above
 * their choice. OnCreate resets what a song left behind, binds the tabs and switches one on; the
 * toggle's listener then leads to ShowTab, which fills a list on its first visit. Later changes
 * arrive as messages or as dirty songs in OnActive, and touch only lists that are filled. The open
 * tab and its position outlast the window in gameTuning, where SetPositionRecord puts them.
 */
#include "ui/menu/MainUIWnd.h"

#include <algorithm>

#include "data/state/GameState.h"
#include "data/tables/DailyFreeSongs.h"
#include "effects/gradients/Themes.h"
#include "engine/core/Messages.h"
#include "engine/core/World.h"
#include "engine/render/Camera.h"
#include "engine/ui/Toggle.h"
#include "hub/GameFlow.h"
#include "hub/PebbleFlow.h"
#include "hub/Popups.h"
#include "services/analytics/AnalyticHelper.h"
#include "shell/FixedKeys.h"
#include "shell/GameTuning.h"
#include "shell/MessageNames.h"
#include "shell/TextKeys.h"
#include "shell/core/GameUtil.h"
#include "shell/doors/Adverts.h"
#include "shell/doors/Screens.h"
#include "ui/menu/UICurrentSong.h"
#include "ui/shop/TryWeaponWnd.h"
#include "ui/widgets/UIMainMenu.h"
#include "ui/widgets/UIResourceBar.h"
#include "ui/windows/Backgrounds.h"
#include "ui/windows/UIRoot.h"
#include "ui/windows/WindowManager.h"

namespace skip {

class SearchWnd;

static const RegisteredWindow<MainUIWnd> registered{"MainUIWnd"};

namespace {

// These number the entries of kTabs and of the window's tabs alike, so all three must keep one
// order.
enum { kHome, kHot, kFavourites, kFestival };

constexpr struct {
  std::string_view toggle, page;
  AnalyticsEventId report;
} kTabs[] = {{"tabHome", "homeRoot", AnalyticsEventId::btn_topmain},
             {"tabHot", "hotRoot", AnalyticsEventId::btn_hot},
             {"tabFavourites", "favoriteRoot", AnalyticsEventId::btn_favorite},
             {"tabFestival", "festivalRoot", AnalyticsEventId::btn_festival}};

// All songs. One of the new ones that gems can buy leads them, another one each time.
SongList HomeSongs() {
  SongTable& table = SongTable::Instance();
  SongList songs = table.GetAllItem();
  const auto isSold = [](const SongRef& song) {
    return SongStyle::Of(song->LockType()).Contains(SongStyle::gemUnlock);
  };
  const SongList& news = table.GetNewSong();
  // The check keeps the loop below from running forever when no new song is sold for gems, and
  // keeps front() away from an empty list. The loop sees each turn because news is a reference to
  // the table's list; a copy would stay as it was.
  if (std::ranges::any_of(news, isSold)) {
    while (!isSold(news.front())) table.GetNewSong();  // the next one has its turn at once
    // A song of its own, so that the new InPos does not reach the one in the table.
    const SongRef first = SongRef::Make(*news.front());
    first->InPos = 1;
    std::erase(songs, news.front());  // it stands here instead of at its own place
    songs.insert(songs.begin(), first);
  }
  DailyFreeSongs::SetSongListData(songs);
  return songs;
}

// Those loved last come first.
SongList Favourites() {
  SongList songs = SongTable::Instance().GetTabSongs(SongTab::FAVORITE);
  // Songs with equal times keep the order in which the table gave them.
  std::ranges::stable_sort(songs, std::greater(),
                           [](const SongRef& song) { return song->CollectTime().Get(); });
  return songs;
}

// A song that was left by the way home still has its surroundings. Without the road's camera
// the calm lake comes back.
void ClearRoad() {
  if (Camera* camera = Camera::Main()) camera->SetEnabled(false);
  const std::string& scenery = gameState().ScenceName;
  if (engine().world->IsLoaded(scenery)) engine().world->Unload(scenery);
}

}  // namespace

std::vector<SongRow> MainUIWnd::RowsOf(int tab) {
  if (tab == kHome) return UISongList::Rows(HomeSongs());
  if (tab == kHot) return UISongList::Rows(SongTable::Instance().GetTabSongs(SongTab::HOT));
  if (tab == kFestival)
    return UISongList::Rows(SongTable::Instance().GetTabSongs(SongTab::Festival));
  std::vector<SongRow> rows{{.words = TextKeys::AddOwnSong}};
  for (const SongList& songs : {Favourites(), GameFlow::GetDIYSongs()})
    for (const SongRef& song : songs) rows.push_back({song});
  // The row for adding a song is always there, so a size of 1 means that no song followed it, and
  // 2 or more that at least one did.
  rows.push_back({.words = rows.size() > 1 ? TextKeys::ListFooter : TextKeys::NoFavourites});
  return rows;
}

void MainUIWnd::OnCreate() {
  WinStyle =
      WinStyle + WindowStyle::Background + WindowStyle::MainMenu + WindowStyle::ShowResources;
  GameState& state = gameState();
  state.Gamestate = GamePhase::INHOME;
  state.dirtySongs.clear();  // all cards are drawn now
  GameFlow::SetLowResolution(100);
  BackgroundExtWnd::Setbg(nullptr);
  WindowManager::ClearStage();
  GameFlow::ShowLoading(false);
  ClearRoad();
  ThemeManager::WearGroup(state.SelectedTheme);

  GameFlow::TryWeaponOver();
  DailyFreeSongs::GetDailyFreeSongData();  // before a card offers what was free yesterday
  ShowCurrentSong();
  BindTabs();
  OnClick("search", [] { GameFlow::OpenWnd<SearchWnd>(); });
  engine().messages->Listen(MessageNames::UnlockSongUI, Host(), [this](const std::string& song) {
    for (const Tab& tab : tabs)
      if (tab.filled) tab.list->UnlockSongsUI(song);
  });
  engine().messages->Listen(MessageNames::NewDay, Host(), [] { UpdateAllSong(); });
  engine().messages->Listen(MessageNames::FavoriteDisplay, Host(), [this] {
    if (tabs[kFavourites].filled) tabs[kFavourites].list->SetData(RowsOf(kFavourites));
  });

  // BindTabs has to come first, since its listener answers this switch by filling the page. A
  // negative currentTab, such as -1, gives tab 0.
  Need<Toggle>(kTabs[std::max(gameTuning().currentTab, 0)].toggle).SetOn(true);
  screens().SetInputMask(false);
  state.IsFirstSong = false;
  GameFlow::PlayBackMusic();
  GameFlow::ChangeMusicNotes();
  Run(LetOnePopUp());
}

void MainUIWnd::BindTabs() {
  for (const auto& [toggle, page, report] : kTabs) {
    if (!Control(toggle)) continue;  // no festival is on
    // Counts only the tabs that are bound. The one that may be missing stands last in kTabs; a gap
    // further up would shift the later numbers away from kHot and kFavourites.
    const int tab = static_cast<int>(tabs.size());
    tabs.push_back({&Need(page), &UIWidget::Attach<UISongList>(*Need(page).Control("list"))});
    Need<Toggle>(toggle).changed.Add(Host(), [this, tab, report = report](bool on) {
      // The toggle that goes off calls this as well; the one that goes on does the work for both,
      // as ShowTab hides every other page.
      if (!on) return;
      ShowTab(tab);
      AnalyticHelper::QVFireEvent(report);
    });
  }
}

// Whoever leaves at once is not held up: it waits until nothing else is going on.
Sequence MainUIWnd::LetOnePopUp() {
  co_await Seconds{0.3f};  // home settles first
  WhenInFront([] {
    // The question goes out first; the weapon offer is tried only if nobody answers it with yes.
    GameFlow::LetOnePopUp(
        [] { return engine().messages->Ask(MessageNames::HomeStands) || TryShowTryWeaponTips(); });
  });
}

// Once a day; the first evening belongs to the songs.
bool MainUIWnd::TryShowTryWeaponTips() {
  // Each check that fails ends the try with false, before the time is stored. True means that the
  // window was told to show.
  if (!GameUtil::IsNewerDay(Now(), gameState().FirstOpenDate)) return false;
  if (!adverts().AreOffered() || !GameFlow::NeedShowTryWeaponTipsWnd()) return false;
  GameFlow::pebbleDays().LastPopTryWeaponTime = Now();
  TryWeaponWnd::Instance().Show(GameFlow::GetTryWeaponId());
  return true;
}

void MainUIWnd::ShowTab(int tab) {
  curTab = tab;
  for (const Tab& other : tabs) other.page->SetActive(&other == &tabs[tab]);
  // Tests and marks in one step, so the rows are built on the first visit only. Later visits find
  // the list as it was left, and UpdateAllSong passes over a tab that nobody has opened.
  if (!std::exchange(tabs[tab].filled, true)) {
    tabs[tab].list->SetData(RowsOf(tab));
    // Where it was left, before its rows come in: the first one in view begins.
    const GameTuning& left = gameTuning();
    // The stored position belongs to one tab; the others start where SetData leaves them.
    if (tab == left.currentTab) tabs[tab].list->MoveTo(left.contentPosition);
  }
  tabs[tab].list->ShowUp();
}

// Takes the background's song if it is open, else the last own one, else the first of the table.
// Only in the latter two cases is LastPlaySongId rewritten, which is how UpdateAllSong notices
// that another song took its place.
void MainUIWnd::ShowCurrentSong() {
  GameState& state = gameState();
  const SongTable& songs = SongTable::Instance();
  SongRef song = songs.GetSongBySongId2(state.mBackgroundId());
  // One that was free yesterday or lent for a card is closed again.
  if (!song || !song->IsOpen()) {
    song = songs.GetItem(state.LastOwnSongId);
    if (!song || !song->IsOpen()) song = songs.GetFirstSong();
    state.LastPlaySongId = song->SongId;
  }
  UIWidget::Attach<UICurrentSong>(Need("currentSong")).SetData(song);
}

void MainUIWnd::UpdateAllSong() {
  MainUIWnd* home = GetWindow();
  if (!home) return;
  for (std::size_t tab = 0; tab < home->tabs.size(); ++tab) {
    UISongList& list = *home->tabs[tab].list;
    if (!home->tabs[tab].filled) continue;
    // Read before the new rows go in and set again after them, so that the list does not jump
    // under the player.
    const float position = list.CurrentPosition();
    list.SetData(RowsOf(static_cast<int>(tab)));
    list.MoveTo(position);
    list.RefreshCards();
  }
  // Kept from before ShowCurrentSong, which may change it: if 12 turns into 5, the music starts
  // anew, provided that background music is playing.
  const int played = gameState().LastPlaySongId;
  home->ShowCurrentSong();
  if (gameState().LastPlaySongId != played && GameFlow::notes().IsPlayBackMusic) {
    GameFlow::PlayBackMusic();  // one hears what one sees
    GameFlow::ChangeMusicNotes();
  }
  engine().messages->Send(MessageNames::HomeDrawn);
}

void MainUIWnd::ShowNewSong(const SongRef& song) {
  // The rows are built anew first, so that the new song has one to scroll to. If home is not
  // there, nothing happens at all.
  UpdateAllSong();
  const MainUIWnd* home = GetWindow();
  if (home && home->curTab == kFavourites) home->tabs[kFavourites].list->ShowSong(song->SongId);
}

// Must run while the lists still stand; the next OnCreate picks the tab from this and ShowTab the
// position.
void MainUIWnd::SetPositionRecord() const {
  gameTuning().currentTab = curTab;
  gameTuning().contentPosition = tabs[curTab].list->CurrentPosition();
}

void MainUIWnd::SetBackToTop(bool toAllSongs) const {
  // Before the move, because the toggle's listener sets curTab, and the list to move is the one
  // that curTab names.
  if (toAllSongs) Need<Toggle>(kTabs[kHome].toggle).SetOn(true);
  tabs[curTab].list->MoveToTop();
}

void MainUIWnd::OnActive() {
  Window::OnActive();
  UIRoot::Instance()->MainMenu().SetToggle(MainMenuTab::LEVEL);
  UIRoot::Instance()->ResourceBar().ComeHome();
  gameState().ShowAdvEnterGame = false;  // what was opened is not played now
  // Taken and emptied at once, so each change is drawn a single time. Tabs not yet filled need
  // none of it: they read their songs when they are first shown.
  if (const auto dirty = std::exchange(gameState().dirtySongs, {}); !dirty.empty())
    for (const Tab& tab : tabs)
      if (tab.filled) tab.list->UpdateDirtySongs(dirty);
}

}  // namespace skip
