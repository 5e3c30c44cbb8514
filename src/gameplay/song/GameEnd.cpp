// How a run ends, and what brings it back: fall, revive, replay, result.

#include <algorithm>

#include "data/account/PlayerAccount.h"
#include "data/state/GameState.h"
#include "data/tables/SongData.h"
#include "engine/core/Log.h"
#include "engine/core/Messages.h"
#include "engine/core/Schedule.h"
#include "gameplay/SongEffects.h"
#include "gameplay/SongScreens.h"
#include "gameplay/ball/BallCtrl.h"
#include "gameplay/road/BlockTrigger.h"
#include "gameplay/road/RunGameController.h"
#include "gameplay/song/GameScene.h"
#include "gameplay/song/PlayStats.h"
#include "gameplay/song/SongMusic.h"
#include "hub/GameFlow.h"
#include "shell/FixedKeys.h"
#include "shell/GameConst.h"
#include "shell/GameTuning.h"
#include "shell/MessageNames.h"
#include "shell/core/EventBus.h"
#include "shell/core/Reports.h"
#include "shell/util/VectorUtil.h"

namespace skip {

class InGameWnd;
class PauseWnd;
class PrepareWnd;
class ReviveWnd;
class SettlementWndNew;

namespace {
constexpr int kCupLives = 3;
constexpr int kFirstSongs = 1001;     // ten of them, each with an event of its own
constexpr float kUnderWater = -1.5f;  // a pebble at this height is hardly seen any more

// Who has come to a result knows how to play; whoever leaves before learns it at the next start.
void FinishLesson() {
  GameState& state = gameState();
  if (state.mAccount->XJGuide == 1) state.mAccount->XJGuide = 2;
  if (state.NeedTutorial == 0) return;
  state.NeedTutorial = 0;
  Reports::Event(AnalyticsEventId::show_settlement_guide,
                 {{"new", state.IsNewUser == 0 ? "true" : "false"},
                  {"stars", std::to_string(PlayStats::Instance().StarCount)}});
}

// The statistics look for the places where songs are too hard.
void ReportMiss(double second) {
  GameState& state = gameState();
  if (state.IsFirstSong) ++state.FiristSongMissNum;
  const SongData& song = *state.playSong;
  const int percent = static_cast<int>(100 * PlayStats::Instance().GetGameProgress());
  Reports::Properties place{
      {"fifth", std::to_string(song.SongId) + "_" + std::to_string(percent / 20)}};
  if (song.Level == 1) place["tenth"] = std::to_string(percent / 10);
  Reports::Event(AnalyticsEventId::Miss, place);
  Reports::Event("fall", {{"new", state.IsNewUser == 0 ? "true" : "false"}});
  if (const int first = song.SongId - kFirstSongs; first >= 0 && first < 10)
    Reports::Event("miss_" + std::to_string(song.SongId), {{"second", std::to_string(second)}});
}
}  // namespace

void GameScene::Die() {
  PlayStats& stats = PlayStats::Instance();
  stats.LifeNumReduce(true);
  if (HasFallen()) return;
  Enter(Stage::Fallen);
  // Everybody has seen the landing before they hear of the fall.
  In(0, [] { engine().messages->Send(MessageNames::LevelGameMiss); });
  ReportMiss(mPassedTime);
  BallCtrl& pebble = BallCtrl::Instance();
  pebble.SetIsDie(true);
  pebble.OnDieAction.Tell();
  GameFlow::PlaySound(GameConst::Sound_Miss);
  engine().messages->Send(MessageNames::InputIsEnable, false);
  stats.ShowJudgement(Landing::Death);
}

void GameScene::StopPlay() {
  engine().messages->Send(MessageNames::LevelActivePauseBtn, false);
  GameFlow::Close<PauseWnd>();
  Halt(HasFallen() ? Stage::Fallen : Stage::Over);
}

Sequence GameScene::EndRun(bool fallen) {
  StopPlay();
  SongMusic::Stop();
  // Who only leaves has not fallen: a guest that takes over from here spares the pebble its end.
  if (!fallen && engine().messages->Ask(MessageNames::LevelEnding, false)) co_return;
  // The lake closes over it where it meets the water.
  Object& pebble = BallCtrl::Instance().object();
  const double latest = engine().clock.Now() + 0.2;
  co_await Until{
      [&] { return pebble.Position().y < kUnderWater || engine().clock.Now() > latest; }};
  pebble.SetActive(false);
  const Vec3 at = pebble.Position();
  hitEffects().PlayEffect(HitEffectType::SE_death, nullptr, VectorUtil::ChangeY(at, 0));
  const float interval = gameState().VibrateIntervalTime;
  const int trembles =  // as many as fit in
      interval > 0 ? static_cast<int>(gameState().VibrateTotalTime / interval) : 0;
  if (trembles > 0)
    Every(
        0, 0.05f, [] { GameFlow::Vibrate(gameTuning().Vibrate_Time_Fierce); }, trembles);
  engine().clock.SetTimeScale(0.5f);
  co_await Seconds{0.5f};

  engine().clock.SetTimeScale(1);
  // Nothing follows a result, which the last note may have brought in the moment of the fall.
  if (GameFlow::Exist<SettlementWndNew>()) co_return;
  if (fallen) {
    if (engine().messages->Ask(MessageNames::LevelEnding, true)) co_return;
    if (!GameFlow::Exist<ReviveWnd>() && !engine().messages->Ask(MessageNames::ReviveOffer))
      GameFlow::OpenWnd<ReviveWnd>();
  } else if (!GameFlow::Exist<PrepareWnd>()) {
    ShowGameOver();
  }
}

void GameScene::GameOver(float delay) {
  Enter(Stage::Won);
  In(delay, [this] { FinishLevel(); });
}

void GameScene::ShakeCamera() {
  constexpr int kBlow = 0;
  EventBus::Publish(EventNames::Shake, kBlow);
}

void GameScene::FinishLevel() {
  StopPlay();
  musicFades = true;
  SongMusic::FadeOut();
  if (!engine().messages->Ask(MessageNames::LevelEnding, false)) ShowGameOver();
  engine().messages->Send(MessageNames::LevelActiveFeverIcon);
}

void GameScene::SettleRun() {
  const Held<SongData> song = std::exchange(unsettled, nullptr);
  if (!song || !keepsResult) return;
  PlayStats& stats = PlayStats::Instance();
  stats.GameProgress = SongPlayed();
  // A song that goes on has more of them than its first lap.
  const int landings =
      std::max(stats.fixedData.AllBeatNoteNum, stats.PrefectCount + stats.GoodCount);
  stats.Accuracy = landings > 0 ? Clamp01(static_cast<float>(stats.PrefectCount) / landings) : 0;
  songScreens().SettleRun(song);
}

void GameScene::SettleUnshown() {
  if (!unsettled) return;
  SettleRun();
  GameFlow::NotifyResourcesChanged();
}

void GameScene::OnQuit() { SettleRun(); }

void GameScene::ShowGameOver() {
  Halt(Stage::Over);
  if (!musicFades) SongMusic::Stop();
  SettleRun();
  FinishLesson();
  GameFlow::Close<InGameWnd>();
  Guarded("the result", [] { GameFlow::OpenWnd<SettlementWndNew>(); });
  if (!GameFlow::Exist<SettlementWndNew>()) GameFlow::LoadScene(SceneNames::Home);
}

void GameScene::ReplayGame(int how) {
  if (how < 0 || how > 2) return;
  EventBus::Publish(EventNames::restoration);
  ResetPlay();
  if (how > 0) gameState().playSong->IsHard() = static_cast<SongMode>(how);
  OfferStart();
}

void GameScene::ReviveGame() {
  GameFlow::OpenWnd<InGameWnd>();
  engine().messages->Send(MessageNames::LevelResume);

  Enter(Stage::Resting);
  gameTuning().reviveLifeNum = std::max(gameState().playSong->HP, 1);
  PlayStats::Instance().ResumeLife(mode == SongMode::Cups ? kCupLives : gameTuning().reviveLifeNum);
  BallCtrl::Instance().SetIsDie(false);
  GameFlow::PlaySound(GameConst::Sound_Revive);
  if (const float second = std::exchange(CheckPointTime, -1.0f); second >= 0)
    GoBackTo(second);
  else
    mRoadGame->Revive();
  PlayStats::Instance().ModifyScore(0);  // stars are in it that the display has not heard of
  // A quiet pause may have ended behind another window.
  if (!engine().Focused()) LookAway();
}

void GameScene::GoBackTo(float second) {
  mPassedTime = second;
  for (TimedSceneEvent& event : colorEvents) event.fired = event.time < second;
  mRoadGame->Revive2(second);
}

}  // namespace skip
