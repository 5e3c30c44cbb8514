/*
 * Offers the song just played once more in hard mode when the player leaves the result.
 * HardModeTip answers ResultLeaving, checks stars, results, saved flags and the day, and opens the
 * window if all agree. The window then goes home or replays through the result, or enters the song
 * itself where there is no result. HardRoads clears one of the saved flags as soon as a hard song
 * starts, which rules the tip out from then on.
 */
#include "guests/hardModeTip/HardModeTipWnd.h"

#include "data/state/GameState.h"
#include "data/tables/SongTable.h"
#include "engine/core/Messages.h"
#include "engine/core/Registered.h"
#include "engine/ui/Image.h"
#include "hub/GameFlow.h"
#include "shell/MessageNames.h"
#include "shell/core/GameUtil.h"
#include "shell/debug/Commands.h"
#include "ui/menu/EnterSong.h"
#include "ui/result/SettlementWndNew.h"
#include "ui/result/SongOutcome.h"
#include "ui/sprites/SpriteManager.h"

namespace skip {

static const RegisteredWindow<HardModeTipWnd> registeredWindow{"HardModeTipWnd"};
static const Registered<HardModeTip> registered{"HardModeTip"};

namespace {

constexpr int kSafe = 2;        // stars, with which one may want wilder water
constexpr int kFirstSongs = 1;  // after which the lake is still new

// Whoever has begun a hard road needs no tip.
Saved<int> canPopMoreHardModeTip() { return Saved<int>("canPopMoreHardModeTip", 1); }

class HardRoads : public Component {
 public:
  void OnCreated() override {
    engine().messages->Listen(MessageNames::LevelStart, *this, [] {
      if (ChosenMode() == SongMode::Hard) canPopMoreHardModeTip() = 0;
    });
  }
};
const Registered<HardRoads> hardRoads{"HardRoads"};

void Open(const SongRef& song) {
  GameFlow::OpenWnd<HardModeTipWnd>([&] { HardModeTipWnd::Instance().InitData(song); });
}
const RegisteredCommand command{47, "hardtip", [](int songId) {
                                  if (const SongRef song = SongTable::Instance().GetItem(songId))
                                    Open(song);
                                }};

}  // namespace

void HardModeTipWnd::OnCreate() {
  WinStyle = WindowStyle::Background;
  ScaleShow();
  OnClick("challenge", [this] { OnChallengeClick(); });
  for (const char* control : {"later", "veil"}) OnClick(control, [this] { OnLaterClick(); });
}

void HardModeTipWnd::InitData(const SongRef& shown) {
  song = shown;
  SpriteManager::ShowCover(Need<Image>("cover"), song->Cover);
  SetText("songName", song->Name);
  SetText("author", song->Author);
  SetShown("onTrial", !song->IsOpen());
}

void HardModeTipWnd::OnLaterClick() {
  Close();
  // The tip has held up the way home, so it is resumed here. Opened by the command, the window may
  // have no result behind it.
  if (auto* result = SettlementWndNew::GetWindow()) result->GoHome();
}

void HardModeTipWnd::OnChallengeClick() {
  Close();
  if (auto* result = SettlementWndNew::GetWindow()) return result->OnClickReplay(1);
  // Reached only without a result; song is still empty if InitData has not run.
  if (!song) return;
  song->IsHard() = SongMode::Hard;
  EnterSong(song);
}

void HardModeTip::OnCreated() {
  engine().messages->Answer(MessageNames::ResultLeaving, *this,
                            [this] { return TryPopHardModeTip(); });
}

bool HardModeTip::TryPopHardModeTip() {
  // Takes two stars at least and the second result at the earliest, since a count of 1 is still
  // refused.
  if (SongOutcome::Last().stars < kSafe || gameState().SettlementTimes <= kFirstSongs) return false;
  if (canPopMoreHardModeTip() == 0 || hasPopMoreHardModeTip == 1 ||
      !GameUtil::IsNewerDay(Now(), LastPopMoreHardModeTip))
    return false;
  // Both are written before the window opens, so the tip counts as shown whichever button closes
  // it.
  hasPopMoreHardModeTip = 1;
  LastPopMoreHardModeTip = Now();
  Open(SongOutcome::Last().song);
  return true;
}

}  // namespace skip
