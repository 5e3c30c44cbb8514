/*
 * Takes a song from its loading to the point where a run can start, and measures how far a run has
 * come. SetUp prepares the road, clears the state through ResetPlay and offers the start;
 * ChooseDifficulty turns the notes into stones, star times, colour events and laps. OnCreated ties
 * the messages that start, revive and end a run to their methods. The front lap is the one being
 * played, and progress is read from it and from mPassedTime. Stages change through Enter, so that
 * engine and game state hear of it.
 */
#include "gameplay/song/GameScene.h"

#include <algorithm>
#include <cmath>

#include "data/state/GameState.h"
#include "data/tables/SongData.h"
#include "data/tables/ThemeColorTable.h"
#include "engine/core/Messages.h"
#include "engine/core/Registered.h"
#include "engine/core/World.h"
#include "gameplay/SongEffects.h"
#include "gameplay/ball/BallCtrl.h"
#include "gameplay/road/RunGameController.h"
#include "gameplay/song/PlayStats.h"
#include "gameplay/song/RunTuning.h"
#include "gameplay/song/SongMusic.h"
#include "hub/GameFlow.h"
#include "shell/MessageNames.h"
#include "shell/TextKeys.h"
#include "shell/core/EventBus.h"
#include "shell/core/Reports.h"
#include "shell/debug/DebugSettings.h"

namespace skip {

class InGameWnd;
class PrepareWnd;

// The song's clock goes before everything that lives by it.
static const Registered<GameScene> registered{
    "GameScene", {Field("road", &GameScene::mRoadGame)}, -30};

namespace {

// How fast the scenery passes, by mode.
constexpr float kEnemySpeed[] = {8, 13, 10};
// At least that long, as AddLap rounds the beginning up to a whole beat.
constexpr float kBreath = 3;  // seconds of open water between two laps

// A developer may want a song slower or faster than it is.
float PaceToTry() {
  // With a usual speed of 20 and a wish for 30, the clock's factor is multiplied by 1.5. Without a
  // wish, or a speed to compare it with, that factor stands alone.
  const DebugSettings& debug = DebugSettings::Instance();
  const int usual = gameState().playSong ? gameState().playSong->RunSpeed : 0;
  if (debug.playerSpeed <= 0 || usual <= 0) return debug.clock;
  return debug.clock * std::clamp(debug.playerSpeed / static_cast<float>(usual), 0.25f, 4.0f);
}

}  // namespace

GameScene* GameScene::Instance() { return engine().Own<Ref<GameScene>>().Get(); }
bool GameScene::Plays() {
  const GameScene* song = Instance();
  return song && song->IsPlaying();
}

// A revived pebble waits on its stone in the same stage; as it is not flying, this is false for
// it.
bool GameScene::Rests() {
  const GameScene* song = Instance();
  return song && song->stage == Stage::Resting && BallCtrl::Instance().IsFlying();
}

// The rooms below, which cannot ask the song, are told here.
void GameScene::Enter(Stage next) {
  stage = next;
  engine().inPlay = IsPlaying();
  // Rests on the order of the stages: Resting to Fallen count as started, Ready and Over do not.
  gameState().gameStart = stage > Stage::Ready && stage < Stage::Over;
  gameState().SetGamesPos(stage == Stage::Ready ? PlayFlowPos::PrepareWnd : PlayFlowPos::INGAME);
}

void GameScene::OnCreated() {
  engine().Own<Ref<GameScene>>() = this;
  Messages& messages = *engine().messages;
  messages.Listen(MessageNames::LevelStart, *this, &GameScene::OnPlayGame);
  messages.Listen(MessageNames::LevelRePlay, *this, &GameScene::ReplayGame);
  messages.Listen(MessageNames::LevelRevive, *this, &GameScene::ReviveGame);
  messages.Listen(MessageNames::LevelResume, *this, &GameScene::OnResumeGame);
  messages.Listen(MessageNames::LevelGameOverDirectly, *this,
                  [this] { ending = Run(EndRun(false)); });
  messages.Listen(MessageNames::LevelGameMiss, *this, [this] { ending = Run(EndRun(true)); });
  EventBus::Subscribe(EventNames::GameOver, *this, &GameScene::GameOver);
}

void GameScene::OnDestroyed() {
  // Comes before the stage changes, and does nothing when the run is in the books already.
  SettleUnshown();
  if (stage != Stage::Ready) Enter(Stage::Over);
  engine().clock.SetTimeScale(1);  // the scene may be left in the middle of a fall
}

void GameScene::Initialize() { Run(SetUp()); }

Sequence GameScene::SetUp() {
  if (gameState().Gamestate == GamePhase::INHOME) gameState().Gamestate = GamePhase::INGAME;
  mRoadGame->Initialize();
  ResetPlay();
  Reports::Event(AnalyticsEventId::qv_OpenWnd);
  co_await Seconds{0.15f};
  OfferStart();
}

void GameScene::OfferStart() {
  // The display is there already, so that the first touch finds it ready.
  GameFlow::OpenWnd<InGameWnd>();
  GameFlow::Hide<InGameWnd>();
  // Whoever answers LevelReady takes the start over, and the usual screen stays closed.
  if (!engine().messages->Ask(MessageNames::LevelReady)) GameFlow::OpenWnd<PrepareWnd>();
}

void GameScene::ChooseDifficulty() {
  mode = ChosenMode();
  RunTuning::Instance().EnemySpeed1 = kEnemySpeed[static_cast<int>(mode)];
  // A song without hard notes uses its normal ones. This has to stand before NextNotes and AddLap,
  // which both read hardNoteData.
  if (hardNoteData.empty()) hardNoteData = normalNoteData;
  const std::vector<ChartNote> notes = NextNotes();

  GameFixedData& fixed = PlayStats::Instance().fixedData;
  NoteData::ComputeStarTimes(notes, mode, fixed);
  if (NoteData::CountStars(notes) < 3 && keepsResult)
    GameFlow::ShowToast(TextKeys::ChartWithoutStars);
  colorEvents = NoteData::ColorEvents(notes);
  // New stones go behind those that lie there, so the road must be empty first.
  mRoadGame->ResetPlay();
  mRoadGame->GenerateNotePoint(notes, mode, 0);
  // The end is that of the last stone, known only once the stones are laid; AddLap in turn starts
  // from it.
  laps = {{0, GetEndPointTime(), 0}};
  if (mode == SongMode::Cups) AddLap(hardNoteData, 1, kBreath);
  // Counted after AddLap, so that in cup mode the landings of both laps are in it.
  fixed.AllBeatNoteNum = mRoadGame->CountLandings();
}

std::vector<ChartNote> GameScene::NextNotes() {
  if (mode != SongMode::Hard) return normalNoteData;
  std::vector<ChartNote> notes = hardNoteData;
  // Each call turns the road round, the first one to mirrored, so call it once for each road laid.
  // The notes are a copy; hardNoteData stays as it was.
  if ((mirrored = !mirrored)) NoteData::MirrorLines(notes);
  return notes;
}

void GameScene::AddLap(std::vector<ChartNote> notes, int round, float gap) {
  float begin = GetEndPointTime() + gap;
  // Beats are counted from second 0 of the clock. A road that ends at 60.2 with a gap of 3 gives
  // 63.2; at 120 beats a minute that is beat 126.4, so the lap begins on beat 127, at 63.5.
  // Without a BPM it begins at 63.2.
  if (const float bpm = gameState().playSong->BPM; bpm > 0)
    begin = std::ceil(begin * bpm / 60) * 60 / bpm;
  for (ChartNote& note : notes) note.StartTime += begin, note.EndTime += begin;
  // Read after the shift, because FireColorEvents compares their times with the whole song's
  // clock, not the lap's.
  for (const TimedSceneEvent& event : NoteData::ColorEvents(notes)) colorEvents.push_back(event);
  mRoadGame->GenerateNotePoint(notes, mode, round);
  laps.push_back({begin, GetEndPointTime(), round});
}

void GameScene::ResetPlay() {
  // Has to come first: the result is worked out from the clock and the statistics, which are
  // cleared below.
  SettleUnshown();
  Halt(Stage::Ready);
  // Halt does not stop this one. An ending still waiting would open its window over the new start.
  ending.Stop();
  CancelCalls();
  SongMusic::Stop();
  GameFlow::Close<InGameWnd>();

  musicFades = endEventSent = false;
  pace = PaceToTry();
  mPassedTime = protectedUntil = 0;
  CheckPointTime = -1;
  for (TimedSceneEvent& event : colorEvents) event.fired = false;
  PickColors();
  PlayStats::Instance().ResetData();
  mRoadGame->ResetPlay();
  BallCtrl::Instance().OnReviveAction.Tell();
}

void GameScene::PickColors() {
  mColorController = engine().world->FindComponent<SceneColors>();
  const Held<BGConfig>& theme = ThemeColorTable::Instance().CurrenBGConfig;
  if (!mColorController || !theme) return;
  mColorController->Init(mSceneName);
  const int colors = std::max(theme->ColorMax, 1);
  // Another one than the last song's, and each of the others as often.
  int color = 0;
  // With one colour there is no other to find, and without the check on the count the loop would
  // not end.
  do color = engine().random.Below(colors);
  while (colors > 1 && color == gameState().curSceneColor);
  gameState().curSceneColor = color;
  mColorController->SetOriginalColor(color);
  mColorController->SetColor(color, false);
  EventBus::Publish(EventNames::InitSceneColor);
}

float GameScene::GetEndPointTime() const { return mRoadGame ? mRoadGame->EndPointTime() : 0; }

float GameScene::GetEndPos() const { return mRoadGame ? mRoadGame->EndPos() : 0; }

float GameScene::GetProgress() const {
  const Lap& lap = laps.front();
  const float length = lap.end - lap.begin;
  // Below 0 while the music leads or the next lap has yet to begin: BeginLap moves on as soon as
  // the old lap ends.
  const float at = std::clamp(static_cast<float>(ChartTime()), 0.0f, length);
  if (mode != SongMode::Cups) return length > 0 ? at / length : 0;
  // The way to the third cup leads once through the song and then to its second star.
  const GameFixedData& fixed = PlayStats::Instance().fixedData;
  // With a last star at 100 and a second value of 0.6, the first lap fills up to 0.6 by second 60
  // and stays there; 30 seconds into the next it is 0.9, and at 40 it is full.
  const float whole = fixed.lastStarTime, once = fixed.starValue[1] * whole;
  return whole > 0 ? Clamp01((std::min(at, once) + once * static_cast<float>(lap.round)) / whole)
                   : 0;
}

float GameScene::SongPlayed() const {
  const Lap& lap = laps.front();
  if (lap.round > 0) return 1;
  // The first lap begins at 0, so its end is also its length; an empty road gives 0.
  return lap.end > 0 ? Clamp01(static_cast<float>(ChartTime()) / lap.end) : 0;
}

}  // namespace skip
