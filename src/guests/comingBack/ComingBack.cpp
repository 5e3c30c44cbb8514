#include <algorithm>

#include "data/state/GameState.h"
#include "data/tables/SongTable.h"
#include "engine/core/Messages.h"
#include "engine/core/Registered.h"
#include "guests/comingBack/BackWnd.h"
#include "hub/GameFlow.h"
#include "shell/MessageNames.h"
#include "shell/core/GameLog.h"
#include "shell/core/GameUtil.h"
#include "shell/util/StringUtil.h"
#include "ui/menu/MainUIWnd.h"
#include "ui/widgets/UIWidget.h"

namespace skip {
namespace {

constexpr std::size_t kGift = 3;  // songs

void Welcome(const SongList& songs) {
  GameFlow::OpenWnd<BackWnd>([&songs] { BackWnd::Instance().ShowSonglist(songs); });
}

// Who has been away for a day finds three closed songs open. They stay open; the
// list of them is kept for a day.
class ComingBack : public Component {
 public:
  void OnCreated() override {
    if (!std::exchange(engine().Own<Run>().checked, true)) Check();
  }

 private:
  struct Run {
    bool checked = false;
  };

  static void Check() {
    GameState& state = gameState();
    const DateTime now = Now();
    // A whole day was left out: who comes each evening has never been away, nor who has only
    // seen the first song so far.
    const bool away = state.LastPlayTime.Get() > kLongAgo &&
                      GameUtil::IsNewerDay(now - std::chrono::days(1), state.LastPlayTime);
    if (state.IsNewUser > 0 && (away || GameUtil::MoreThan24Hour(now, state.BackTime))) {
      state.SetBackFreeSongList({-1, -1, -1});
      if (away) state.IsBack = 1;  // until the songs are given, on whatever day that is
      if (state.IsBackUser()) state.BackTime = now;
    }
    constexpr std::int64_t kTicks = 10'000'000;  // a second
    GameLog::Debug("Away for {0}",
                   StringUtil::DeltaTimeFormat((now - state.LastPlayTime.Get()).count() * kTicks));
    state.LastPlayTime = now;
  }
};
const Registered<ComingBack> registered{"ComingBack"};

// Gives them. It is there before home, and so is asked before all that come with home: their
// news can wait.
class BackGift : public Component {
 public:
  void OnCreated() override {
    engine().messages->Answer(MessageNames::HomeStands, *this, [] { return PopUp(); });
  }

 private:
  static bool PopUp() {
    GameState& state = gameState();
    if (!state.IsBackUser() || state.IsVIP == 1) return false;
    state.IsBack = 0;
    const SongList songs = Choose();
    if (songs.size() < kGift) return false;
    // All of it in one frame: a crash leaves the whole gift or none.
    std::vector<int> ids;
    for (const SongRef& song : songs) {
      song->SetIsUnLock(1);
      ids.push_back(song->SongId);
    }
    state.SetBackFreeSongList(ids);
    MainUIWnd::UpdateAllSong();
    Welcome(songs);
    return true;
  }

  // Those that the catalogue recommends come first.
  static SongList Choose() {
    SongList gift;
    for (const int recommended : {1, 0})
      for (const SongRef& song : SongTable::Instance().GetAllItem())
        if (gift.size() < kGift && song->Recommend == recommended && !song->IsOpen() &&
            song->LockType() != SongLockType::OPEN)
          gift.push_back(song);
    return gift;
  }
};
const Registered<BackGift> registeredGift{"BackGift"};

// Leads back to the gift, as long as its list is kept and a song of it has not been played.
class BackSongsButton : public UIWidget {
 public:
  void OnCreated() override {
    OnClick("backSongs", [] { Welcome(Gift()); });
    engine().messages->Listen(MessageNames::HomeDrawn, *this, &BackSongsButton::Refresh);
    Refresh();
  }

 private:
  static SongList Gift() {
    SongList songs;
    for (const int id : gameState().BackFreeSongList())
      songs.push_back(SongTable::Instance().GetItem(id));
    return songs;
  }
  void Refresh() {
    const SongList gift = Gift();
    const bool isNews = std::ranges::any_of(gift, [](const SongRef& song) {
      return gameState().GetUnlockAndPlayedSongID(song->SongId) < 0;
    });
    SetShown("backSongs", gameState().IsVIP != 1 && gift.size() == kGift && isNews);
  }
};
const Registered<BackSongsButton> registeredButton{"BackSongsButton"};

}  // namespace
}  // namespace skip
