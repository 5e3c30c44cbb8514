/*
 * Lets a script read the running song and play it. Describe writes the song's numbers into the
 * state, and SteerTo answers where the finger belongs in this frame so that the pebble meets the
 * next stone, or misses it on request.
 */
#include <algorithm>
#include <nlohmann/json.hpp>

#include "data/state/GameState.h"
#include "data/tables/SongData.h"
#include "engine/core/Engine.h"
#include "engine/host/DriveProbe.h"
#include "gameplay/ball/BallCtrl.h"
#include "gameplay/ball/DragSteering.h"
#include "gameplay/ball/RotateController.h"
#include "gameplay/road/RunGameController.h"
#include "gameplay/song/GameScene.h"
#include "gameplay/song/PlayStats.h"

namespace skip {

namespace {

// The song as a script sees it, and the finger that plays it.
class SongProbe : public DriveProbe {
 public:
  void Describe(nlohmann::json& state) const override {
    const GameScene* song = GameScene::Instance();
    if (!song) return;
    const PlayStats& stats = PlayStats::Instance();
    state["song"] = {{"id", gameState().playSong->SongId},
                     {"time", song->mPassedTime},
                     {"length", gameState().PlaySongLength},
                     {"score", stats.Score},
                     {"combo", stats.PerfectCombo()},
                     {"perfect", stats.PrefectCount},
                     {"good", stats.GoodCount},
                     {"lives", stats.lifeNum},
                     {"stars", stats.StarCount}};
  }

  std::optional<Vec2> SteerTo(Steering how) override {
    const GameScene* song = GameScene::Instance();
    const BallCtrl* pebble = BallCtrl::Find();
    // Only a pebble in the air has a landing to aim for; otherwise there is no answer.
    if (!song || !song->IsPlaying() || !pebble || !pebble->IsFlying()) return {};

    constexpr float kBeside = 4;  // more than half a stone
    constexpr float kFramesToSpare = 2;
    float to = song->mRoadGame->NextMiddle();
    // A stone at 1 turns the aim to -3, one at 0 to 4 and one at -1 to 3.
    if (how == Steering::Miss) to += to > 0 ? -kBeside : kBeside;
    const float framesLeft =
        static_cast<float>(pebble->TimeLeft()) / engine().clock.FrameTime() - kFramesToSpare;
    // The distance is spread over the frames left: 0.2 seconds at 0.02 a frame are 10, less 2 to
    // spare makes 8, so a distance of 4 means 0.5 a frame. The lower bound of 1 keeps the last
    // frames from dividing by zero or steering backwards.
    const float way = (to - pebble->object().LocalPosition().x) / std::max(framesLeft, 1.0f);
    const float drag = pebble->object().Get<RotateController>()->DragFor(way);
    return Vec2(DragSteering::Instance().FingerFor(drag), engine().Height() / 4.0f);
  }
};

const SongProbe probe;

}  // namespace

}  // namespace skip
