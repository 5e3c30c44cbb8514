#include <algorithm>
#include <cmath>

#include "data/state/GameState.h"
#include "data/tables/SmallTables.h"
#include "engine/core/Engine.h"
#include "engine/core/Input.h"
#include "engine/core/Messages.h"
#include "engine/core/Registered.h"
#include "gameplay/road/BlockTrigger.h"
#include "gameplay/road/RunGameController.h"
#include "gameplay/song/GameScene.h"
#include "gameplay/song/PlayStats.h"
#include "gameplay/song/RunTuning.h"
#include "guests/bosses/Bosses.h"
#include "hub/GameFlow.h"
#include "shell/GameTuning.h"
#include "shell/MessageNames.h"
#include "shell/debug/DebugSettings.h"

namespace skip {
namespace {

constexpr float kTick = 0.1f;  // of a held one, for which there are points
constexpr int kInFever = 2;    // times as many

// Notes that a finger plays beside the pebble: a touch on their side of the screen,
// in time with them, and held as long as they are. Only notes in a lane for fingers
// ask for it, and cost a life if nobody comes; for developers all can be played so, as
// long as there are no bosses and bombs.
class Taps : public Component {
 public:
  void OnCreated() override;
  void OnFrame() override;

 private:
  enum class PointState { TOUCH, UP };
  struct Point {
    const NotePoint* note;
    PointState mState = PointState::TOUCH;
    int ticks = 0, longPressScore = 0;
    bool IsLongPress() const { return note->endTime > note->beginTime; }
  };

  void DispatchTouch(const GameScene& song, int lane, TouchPhase phase);
  void Press(const NotePoint& note, float passedTime);
  void Release(Point& point, float passedTime);
  void TransformIt(Point& point, float passedTime) const;
  void SetMisses(const std::deque<NotePoint>& road, float passedTime);

  std::vector<Point> touched;  // until their notes are over
  std::size_t next = 0;        // note that is not over yet
  float from = -1;             // second in which the play has begun; below 0: not yet
  bool isInFever = false;
};
const Registered<Taps> registered{"Taps"};

int LaneOf(const NotePoint& note) {
  if (Bosses::TestBomb())
    return Bosses::HasSide(note) && note.endTime <= note.beginTime ? note.line : 0;
  return note.IsLeft() ? 1 : 2;
}

bool IsForFinger(const NotePoint& note) {
  return Bosses::HasSide(note) && note.mType == NodeType::Normal && note.endTime <= note.beginTime;
}

const SceneData& Place() { return *SceneTable::Instance().GetItem(gameState().sceneId); }

// Seconds around a note in which a touch means it.
float OffsetTime() {
  return static_cast<float>(Place().BehindDistance) / GameTuning::BuffData_Amplify /
         RunTuning::Instance().PlayBoltTime;
}

// How far from a note a touch is still perfect: as the place has it …
float NotePointPerfectArea() {
  const auto rate = static_cast<float>(Place().PerfectAreaRate);
  return GameTuning::Note_Perfect_Disctance * (rate < 0 ? 1 : rate / GameTuning::BuffData_Amplify);
}
// … and wider with a pebble that widens the middle of the stones, too.
float SetNotePointPerfectAreaExpand(float area) { return area * gameTuning().perfectAreaSizeRate; }

bool IsPerfect(float passedTime, float reference) {
  return std::abs(passedTime - reference) * RunTuning::Instance().PlayBoltTime <
         SetNotePointPerfectAreaExpand(NotePointPerfectArea());
}

void Taps::OnCreated() {
  for (const Message<>& anew : {MessageNames::LevelStart, MessageNames::LevelRevive})
    engine().messages->Listen(anew, *this, [this] {
      touched.clear();
      next = 0;
      from = -1;
    });
  engine().messages->Listen(MessageNames::LevelFeverPop, *this, [this] { isInFever = true; });
  engine().messages->Listen(MessageNames::LevelFeverRate, *this,
                            [this](float rate) { isInFever = isInFever && rate > 0; });
}

void Taps::OnFrame() {
  const GameScene& song = *object().Get<GameScene>();
  if (!song.IsPlaying() || song.isEnd()) return;
  const auto now = static_cast<float>(song.mPassedTime);
  for (const Touch& touch : engine().input->Touches())
    if (const auto side = Bosses::SideOf(touch)) DispatchTouch(song, *side, touch.phase);
  for (Point& point : touched)
    if (point.mState == PointState::TOUCH && point.IsLongPress()) TransformIt(point, now);
  SetMisses(song.mRoadGame->listObstasclePos, now);
  std::erase_if(touched, [&, offsetTime = OffsetTime()](Point& point) {
    if (now <= point.note->endTime + offsetTime) return false;
    if (point.mState == PointState::TOUCH) Release(point, now);
    return true;
  });
}

void Taps::DispatchTouch(const GameScene& song, int lane, TouchPhase phase) {
  const auto now = static_cast<float>(song.mPassedTime);
  if (phase == TouchPhase::Ended) {
    for (Point& point : touched)
      if (LaneOf(*point.note) == lane && point.mState == PointState::TOUCH) Release(point, now);
    return;
  }
  const auto& road = song.mRoadGame->listObstasclePos;
  const float offsetTime = OffsetTime();
  const auto near = std::ranges::partition_point(
      road, [=](const NotePoint& note) { return note.beginTime + offsetTime <= now; });
  for (auto note = near; note != road.end() && note->beginTime - offsetTime < now; ++note) {
    const bool before = std::ranges::count(touched, &*note, &Point::note) > 0;
    if (LaneOf(*note) != lane || note->mType != NodeType::Normal || before) continue;
    const auto next = std::next(note);
    const bool isDouble = (next != road.end() && next->beginTime == note->beginTime) ||
                          (note != road.begin() && std::prev(note)->beginTime == note->beginTime);
    object().Get<Bosses>()->Vibrate(isDouble, false);
    Press(*note, now);
    if (ChosenMode() == SongMode::Hard) return;  // there each note asks for a touch of its own
  }
}

void Taps::Press(const NotePoint& note, float passedTime) {
  touched.push_back({&note});
  GameFlow::PlaySound(DebugSettings::Instance().hitSoundName);
  PlayStats::Instance().ShowJudgement(IsPerfect(passedTime, note.beginTime) ? Landing::Perfect
                                                                            : Landing::Good);
}

void Taps::Release(Point& point, float passedTime) {
  point.mState = PointState::UP;
  if (!point.IsLongPress()) return;
  PlayStats& stats = PlayStats::Instance();
  stats.ModifyScore(point.longPressScore);
  if (IsPerfect(passedTime, point.note->endTime)) stats.ShowJudgement(Landing::Perfect);
}

// One tick a frame at most: what a long frame has swallowed is made up for.
void Taps::TransformIt(Point& point, float passedTime) const {
  const float held = std::min(passedTime, point.note->endTime) - point.note->beginTime;
  if (static_cast<int>(held / kTick) <= point.ticks) return;
  ++point.ticks;
  point.longPressScore += GameTuning::LongPress_Score * (isInFever ? kInFever : 1);
}

void Taps::SetMisses(const std::deque<NotePoint>& road, float passedTime) {
  if (from < 0) from = passedTime;
  for (; next < road.size() && road[next].endTime + OffsetTime() < passedTime; ++next) {
    const NotePoint& note = road[next];
    if (!IsForFinger(note) || note.beginTime < from ||
        std::ranges::count(touched, &note, &Point::note) > 0)
      continue;
    Bosses::Miss();
  }
}

}  // namespace
}  // namespace skip
