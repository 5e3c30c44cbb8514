/*
 * Runs a short road of gem bars, at most once a day, when a result is left. Begin() copies a
 * song's row, gives it the id kRow and enters it; Prepare() then lays out the bars and starts the
 * countdown, and OnFrame() finishes the level when the time is up. That id in gameState().playSong
 * is how IsHere() knows the road, and left is both the time that remains and, above 0, the sign
 * that the road has not been paid yet.
 */
#include "guests/coinStage/CoinStage.h"

#include <cmath>

#include "data/account/PlayerAccount.h"
#include "data/state/GameState.h"
#include "engine/core/Input.h"
#include "engine/core/Messages.h"
#include "engine/core/Registered.h"
#include "engine/core/Schedule.h"
#include "gameplay/SongScreens.h"
#include "gameplay/notes/NotePoint.h"
#include "gameplay/song/GameScene.h"
#include "hub/GameFlow.h"
#include "services/analytics/AnalyticHelper.h"
#include "shell/GameConst.h"
#include "shell/MessageNames.h"
#include "shell/core/EventBus.h"
#include "shell/core/GameUtil.h"
#include "shell/prefs/Saved.h"
#include "ui/ingame/SongStart.h"
#include "ui/menu/EnterSong.h"
#include "ui/result/SongOutcome.h"
#include "ui/text/LanguageManager.h"

namespace skip {

class InGameWnd;
class MainUIWnd;
class ThreeGemWnd;

static const Registered<CoinStage> registered{"CoinStage"};

namespace {

constexpr int kRow = 9999;                   // stands in no table
constexpr int kResult = 3;                   // of the day, after which the road comes
constexpr float kLeadIn = 1.5f, kRoad = 12;  // seconds
// A shorter beat is doubled until it reaches this: at 200 BPM, 0.3 seconds become 0.6, a bar on
// every second beat. The beat must be above 0, or the doubling would never end.
constexpr float kClosest = 0.38f;            // seconds between two bars

// Owned by the engine and not by a CoinStage, so GoHome(), which has no instance, can still find
// the song to go back to.
struct Before {
  SongRef song;
};

// A bar of gems on every beat, swaying from side to side.
std::vector<ChartNote> Bars(float beat) {
  std::vector<ChartNote> notes;
  while (beat < kClosest) beat *= 2;
  for (float time = kLeadIn; time < kRoad; time += beat) {
    ChartNote bar;
    bar.StartTime = time * 1000;
    // The number of bars so far drives the sway between 106 and 406: the first bar lies at 256,
    // the second at 256 + 108 = 364.
    bar.Line = 256 + RoundToInt(150 * std::sin(0.8f * static_cast<float>(notes.size())));
    bar.IsHit = StoneKind::GemBar;
    bar.Init();
    notes.push_back(bar);
  }
  return notes;
}

}  // namespace

bool CoinStage::IsHere() { return gameState().playSong && gameState().playSong->SongId == kRow; }

void CoinStage::OnCreated() {
  Messages& messages = *engine().messages;
  messages.Answer(MessageNames::ResultLeaving, *this, &CoinStage::Begin);
  messages.Answer(MessageNames::LevelReady, *this, [this] { return IsHere() && Prepare(); });
  messages.Answer(MessageNames::LevelEnding, *this, [this](bool) { return IsHere() && End(); });
}

bool CoinStage::Begin() {
  // Somebody else may have been first on the way home from that one.
  SavedDay last("CoinStage.Last", kLongAgo);
  if (gameState().mAccount->GoBoundsNum < kResult || !GameUtil::IsNewerDay(Now(), last))
    return false;
  // The day is marked before the road is entered, so one that is left early does not come again
  // that day.
  last = Now();
  const SongRef song = gameState().playSong;
  engine().Own<Before>().song = song;
  const SongRef heard = song->SongId > 0 ? song : SongTable::Instance().GetFirstSong();
  // The changes below go to a copy, so the song that lends its music keeps its own id, name and
  // author.
  const SongRef road = SongRef::Make(*heard);
  road->SongId = kRow;
  road->Name = Localization::Name("coin_stage");  // what the loading screen announces
  road->Author.clear();
  road->ExistHardLevel = road->HP = 0;
  EnterSong(road);
  return true;
}

bool CoinStage::Prepare() {
  gameState().Gamestate = GamePhase::INGLOD;
  AnalyticHelper::QVFireEvent(AnalyticsEventId::coinslevel);
  GameScene& song = *object().Get<GameScene>();
  const SongData& row = *gameState().playSong;
  const float beat = 60 / std::max(row.BPM, 1.0f);
  // The first beat at or after TryStart: with FirstBPM 0.2, a beat of 0.5 and TryStart 10 it is
  // 0.2 + 20 * 0.5 = 10.2. The music starts kLeadIn earlier, at 8.7, so the first bar meets that
  // beat; only a start below 0 is cut off.
  const float first = row.FirstBPM + std::ceil((row.TryStart - row.FirstBPM) / beat) * beat;
  song.musicFrom = std::max(first - kLeadIn, 0.0f);
  song.keepsResult = false;
  song.normalNoteData = Bars(beat);
  song.ChooseDifficulty();
  GameFlow::OpenWnd<InGameWnd>();
  left = kLength;
  start = Run(CountDown());
  return true;
}

Sequence CoinStage::CountDown() {
  co_await Seconds{0.7f};
  for (int second = 3; second > 0; --second) {
    engine().messages->Send(MessageNames::LevelCountDown, second);
    GameFlow::PlaySound(GameConst::Sound_Count);
    co_await Seconds{1};
    co_await Until{[] { return engine().Focused(); }};  // the road waits for who looks away
  }
  engine().messages->Send(MessageNames::LevelCountDown, 0);
  GameFlow::PlaySound(GameConst::Sound_Count);
  StartSong();
  object().Get<GameScene>()->Protect(kRoad);
}

void CoinStage::OnFrame() {
  GameScene& song = *object().Get<GameScene>();
  // The time runs only while the song plays, so the countdown uses up none of it.
  if (!IsHere() || !song.IsPlaying() || left <= 0) return;
  if (engine().input->KeyDown("Escape")) return songScreens().PauseEvent();
  left -= engine().clock.FrameTime();
  if (left <= 0) song.FinishLevel();
}

int CoinStage::Reward() { return SongOutcome::TripleReward() / 3; }

// Whichever way the road ends, it pays here and once.
void CoinStage::Close() {
  // Marks the road as paid: OnQuit() and Return() look at left first and pay nothing once it is 0.
  // End() does not ask, since left has already run out when OnFrame() finishes the level.
  left = 0;
  // Whoever leaves during the countdown would otherwise have the song start behind them.
  start.Stop();
  gameState().mAccount->EarnGems(Reward());
  EventBus::Publish(EventNames::BonusDisplay, 2);
}

void CoinStage::OnQuit() {
  if (left > 0) Close();
}

bool CoinStage::End() {
  Close();
  In(0.5f, [] { GameFlow::OpenWnd<ThreeGemWnd>(); });
  return true;
}

void CoinStage::Return() {
  if (left <= 0) return;
  Close();
  object().Get<GameScene>()->PauseGame();
  GameFlow::ShowIntersAd(GoHome);
}

void CoinStage::GoHome() {
  // Puts the earlier song back only while the road is still the current one, so another choice is
  // not overwritten.
  if (IsHere()) gameState().SetPlaySong(engine().Own<Before>().song);
  GameFlow::OpenWnd<MainUIWnd>();
}

}  // namespace skip
