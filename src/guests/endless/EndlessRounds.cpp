/*
 * Keeps a song going by laying its notes again before the road runs out, and raises the pace as
 * the player gets on. Begin resets the run when a level starts; from then on OnFrame lays rounds
 * and sets the speed. Two counters are kept apart: roundNumber follows the transition message,
 * while laid runs ahead of it, since the road of a round lies before it is played.
 */
#include "guests/endless/EndlessRounds.h"

#include <algorithm>
#include <cmath>

#include "data/state/GameState.h"
#include "data/tables/SongData.h"
#include "engine/core/Messages.h"
#include "engine/core/Registered.h"
#include "gameplay/road/RunGameController.h"
#include "gameplay/song/GameScene.h"
#include "gameplay/song/PlayStats.h"
#include "services/analytics/AnalyticDataHelper.h"
#include "shell/MessageNames.h"
#include "shell/debug/Commands.h"

namespace skip {

static const Registered<EndlessRounds> registered{"EndlessRounds"};

namespace {

constexpr float kParts[] = {0.1f, 0.2f, 0.4f, 0.6f, 0.8f};  // of a round, after which it is faster
constexpr float kPebbleIsNear = 0.8f;                       // seconds before a landing
constexpr float kLayAhead = 10;  // seconds of road that are left when the next round is laid

struct Steps {
  float endless_SpeedAdd = 0.1f, endless_IntervalSpeed = 0.5f;  // with each part, with each round
};
Steps& Faster() { return engine().Own<Steps>(); }

// Keeps the ratio of the defaults, where five parts make up one round: a part of 0.2 gives a round
// step of 1. So a round starts at the speed at which the one before ended.
const RegisteredCommand faster{17, "endless", [](float part) { Faster() = {part, 5 * part}; }};

}  // namespace

bool EndlessRounds::HasEarned(const SongData& song) { return song.StarsWon() >= 3; }

EndlessRounds* EndlessRounds::Running() {
  const GameScene* song = GameScene::Instance();
  auto* rounds = song ? song->object().Get<EndlessRounds>() : nullptr;
  return rounds && rounds->running ? rounds : nullptr;
}

// Round 2 at progress 0.45 has passed three parts, 0.1, 0.2 and 0.4, which gives 1 + 0.3 + 0.5 =
// 1.8.
float EndlessRounds::GetEndlessSpeed(int round, float progress) {
  const auto passed = std::ranges::count_if(kParts, [=](float part) { return progress >= part; });
  const Steps& steps = Faster();
  const float speed = 1 + steps.endless_SpeedAdd * static_cast<float>(passed) +
                      steps.endless_IntervalSpeed * static_cast<float>(round - 1);
  return std::nearbyint(speed * 100) / 100;
}

void EndlessRounds::OnCreated() {
  Messages& messages = *engine().messages;
  messages.Listen(MessageNames::LevelStart, *this, &EndlessRounds::Begin);
  messages.Listen(MessageNames::LevelChoosingWay, *this, [](std::string& way) {
    if (IsChosen()) way += "Endless";
  });
  messages.Listen(MessageNames::LevelRoundTransition, *this,
                  [this](int round) { roundNumber = round; });
  AnalyticDataHelper::Instance().tracking.Add(
      *this, [this](const std::string& report, ReportValues& values) {
        if (report == "result_replay" && IsOpen(*gameState().playSong))
          AnalyticDataHelper::Track("result_replay_endless");
        if (report != "start_play" && report != "result") return;
        values.emplace_back("endless", IsOpen(*gameState().playSong));
        // Round 0 stands for a run that had an end.
        if (report == "result") values.emplace_back("round", running ? roundNumber : 0);
      });
}

bool EndlessRounds::IsChosen() {
  const SongData& song = *gameState().playSong;
  return IsOpen(song) && song.IsHard() != SongMode::Cups;
}

void EndlessRounds::Begin() {
  running = IsChosen();
  roundNumber = laid = 1;
  firstStone = -1;
  speed = 1;
}

void EndlessRounds::OnFrame() {
  GameScene& song = *object().Get<GameScene>();
  if (!running || !song.IsPlaying()) return;
  // AddLap has to move the end point on, or this would hold again in the next frame and lay one
  // more round.
  if (song.GetEndPointTime() - song.mPassedTime < kLayAhead) LayNextRound(song);
  const float now = GetEndlessSpeed(roundNumber, song.GetProgress());
  // The new speed is stored in the same step as it is compared, so pace and statistics change just
  // when a part or round is passed.
  if (now == std::exchange(speed, now)) return;
  song.SetPace(speed);
  PlayStats::Instance().ChangeSpeed();
}

void EndlessRounds::LayNextRound(GameScene& song) {
  // Counted before AddLap, this is the index that the first added stone will get: with 120 stones
  // on the road it is 120.
  firstStone = static_cast<int>(song.mRoadGame->listObstasclePos.size());
  // By then the round has its full speed: so much of the song is a second.
  const float second = GetEndlessSpeed(laid, 1);
  song.AddLap(song.NextNotes(), laid++, second);
}

const BlockTrigger* EndlessRounds::FirstStone() const {
  const GameScene& song = *object().Get<GameScene>();
  if (firstStone < 0) return nullptr;
  const NotePoint& first =
      song.mRoadGame->listObstasclePos.at(static_cast<std::size_t>(firstStone));
  // A stone that lands at second 60 is given until 59.2, then null, so callers must be ready for
  // its end at any frame.
  return first.beginTime > song.mPassedTime + kPebbleIsNear ? first.mObject.Get() : nullptr;
}

}  // namespace skip
