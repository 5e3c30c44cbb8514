/*
 * Chooses at most one window to show when home stands. PopUp tries a song from a new level, then
 * songs the gems can pay for, then songs an advert opens, and stops at the first that had
 * something to show. The Show functions gather the songs and return whether they opened a window.
 * The saved day and flag are written only after such a success, so an attempt with nothing to show
 * does not use them up.
 */
#include "guests/homePopups/HomePopups.h"

#include "data/account/PlayerAccount.h"
#include "data/state/GameState.h"
#include "engine/core/Messages.h"
#include "engine/core/Registered.h"
#include "guests/homePopups/LevelUpSongWnd.h"
#include "guests/homePopups/SongBoxes.h"
#include "hub/GameFlow.h"
#include "shell/MessageNames.h"
#include "shell/core/GameUtil.h"
#include "shell/debug/Commands.h"
#include "shell/doors/Adverts.h"
#include "ui/result/SettlementWndNew.h"

namespace skip {

static const Registered<HomePopups> registered{"HomePopups"};

namespace {

constexpr int kPurse = 200;  // gems; fewer are no news
constexpr int kResults = 4;  // after which a player may want more songs
constexpr std::size_t kMostSongs = 3;

// A level is news once; the one that the game begins with is none.
struct LastLockLevel {
  int value = gameState().mAccount->Level;
};

// Where the game has begun with a song, that may bring the first new level home.
class LevelBefore : public Component {
 public:
  // The first call creates the object, which takes the level of that moment. Created only at home,
  // it would start with the level already risen, and NewLevel would see no difference.
  void OnCreated() override { engine().Own<LastLockLevel>(); }
};
const Registered<LevelBefore> registeredLevel{"LevelBefore"};

bool IsSold(const SongData& song) {
  return song.LockType() == SongLockType::DIAMOND || song.LockType() == SongLockType::Gold;
}

template <class Wanted>
SongList Closed(Wanted wanted) {
  SongList songs;
  for (const SongRef& song : SongTable::Instance().GetAllItem())
    if (!song->IsOpen() && wanted(*song)) songs.push_back(song);
  return songs;
}

void ShowLevelSong(int group) {
  const auto& groups = SongTable::Instance().GetSongGroups();
  const auto songs = groups.find(group);
  if (songs == groups.end()) return;
  HomePopups::ShowLevelUp(songs->second.front()->GetUnlockNum(0));
  for (const SongRef& song : songs->second)
    if (song->Opens() == SongLockType::OPEN) song->SetIsUnLock(1);
}

const RegisteredCommand levelSong{52, "levelsong", ShowLevelSong};
const RegisteredCommand moreSongs{53, "moresongs", HomePopups::ShowMoreSongs,
                                  RegisteredCommand::Panel::Closes};

}  // namespace

void HomePopups::OnCreated() {
  isfromSettleWnd = SettlementWndNew::Exist();
  engine().messages->Answer(MessageNames::HomeStands, *this, [this] { return PopUp(); });
}

bool HomePopups::PopUp() {
  if (NewLevel() || GemsToSpend()) return true;
  if (!NeedShowMoreSongs() || !ShowMoreSongs()) return false;
  canPopMoreHotSongs = 0;
  isfromSettleWnd = false;
  return true;
}

bool HomePopups::NewLevel() {
  const int level = gameState().mAccount->Level;
  // The new level is stored whether or not a song belongs to it. With 4 stored and level 5, 4 < 5
  // looks for a song; the next call compares 5 with 5 and stops.
  return std::exchange(engine().Own<LastLockLevel>().value, level) < level && ShowLevelUp(level);
}

bool HomePopups::GemsToSpend() {
  if (gameState().mAccount->Gem < kPurse || !GameUtil::IsNewerDay(Now(), gemsShown)) return false;
  if (!ShowGlodFillPop()) return false;
  gemsShown = Now();
  return true;
}

bool HomePopups::NeedShowMoreSongs() const {
  return isfromSettleWnd && canPopMoreHotSongs == 1 && gameState().mAccount->Vip != 1 &&
         gameState().SettlementTimes > kResults && adverts().AreOffered();
}

bool HomePopups::ShowLevelUp(int level) {
  for (const SongRef& song : SongTable::Instance().GetAllItem()) {
    // Level 0 is refused, or songs with an unlock number of 0 would match. Only the first earned
    // match is opened and shown.
    if (level == 0 || song->GetUnlockNum(0) != level || !song->IsEarned()) continue;
    song->SetIsUnLock(1);
    GameFlow::OpenWnd<LevelUpSongWnd>([song] { LevelUpSongWnd::Instance().initWnd(song); });
    return true;
  }
  return false;
}

bool HomePopups::ShowGlodFillPop() {
  const int gems = gameState().mAccount->Gem;
  // The price must be below the purse: with 200 gems a song for 199 is listed, one for 200 is not.
  const SongList songs =
      Closed([gems](const SongData& song) { return IsSold(song) && song.GetUnlockNum(0) < gems; });
  if (songs.empty()) return false;
  GameFlow::OpenWnd<GlodFillPopWnd>([&] { GlodFillPopWnd::Instance().initWnd(songs); });
  return true;
}

// Those that a quiet pause opens anyway, and beside them some that are sold.
bool HomePopups::ShowMoreSongs() {
  SongList songs =
      Closed([](const SongData& song) { return song.LockType() == SongLockType::ADUnlock; });
  if (songs.empty()) return false;
  // Sold songs go behind the advert ones, so the cut to three drops them first: two advert and
  // five sold songs leave two and one. A single advert song with no sold one shows nothing.
  std::ranges::copy(Closed(IsSold), std::back_inserter(songs));
  if (songs.size() < 2) return false;  // the box speaks of several
  songs.resize(std::min(songs.size(), kMostSongs));
  GameFlow::OpenWnd<SongRecommendWnd>([&] { SongRecommendWnd::Instance().initWnd(songs); });
  return true;
}

}  // namespace skip
