#pragma once

#include <deque>
#include <memory>
#include <vector>

#include "engine/core/Math.h"
#include "gameplay/notes/NoteData.h"
#include "gameplay/notes/NotePoint.h"
#include "shell/core/ComponentSingleton.h"

namespace skip {

class Animator;
class Camera;
class Prototype;
using Template = std::shared_ptr<const Prototype>;

// The road of a song: a stone for every note, straight across the lake, as far
// out as the note is late. It lays the stones ahead of the pebble, sends the
// pebble from each to the next, and takes up what lies behind.
class RunGameController : public ComponentSingleton<RunGameController, SingletonLife::Scene> {
 public:
  // --- authored: what everything hangs on, and what it is made from
  Ref<Object> ObstascleRoot, ballAnchor;
  Template DefaultKuai, HalfKuai, SmallLongKuai, LongKuai, DefaultKuai7, MoveWall;
  Template LongHead, LongBody, LongTail, LongTouch;
  Template StarPoint, HightPoint, JianTou, LargeGem;

  // --- before a play
  void Initialize();  // once a song
  void ResetPlay();   // an empty road, and the pebble at its beginning
  // Behind the stones that are there already.
  void GenerateNotePoint(const std::vector<ChartNote>& notes, SongMode mode, int round);

  // --- play
  void jumpToNext();
  void Revive();  // puts the pebble on the stone it has missed and clears the way ahead
  // Or on one that lies behind, by its second. The road begins there, as it was.
  void Revive2(float second);
  void ReviveGo();  // and it hops on

  // --- what lies there
  std::deque<NotePoint> listObstasclePos;  // the notes that have a stone, in their order
  int jumpIndex = 0;                       // of the next one
  const NotePoint& Note() const { return listObstasclePos.at(jumpIndex); }  // it is landing on
  float EndPointTime() const;  // of the last one, seconds
  float EndPos() const;        // and how far away it lies
  int CountLandings() const;   // that earn something
  float NextMiddle() const;    // where a pebble lands best next, from side to side

  void OnLateStep() override;

 private:
  // --- stones (RoadStones.cpp)
  void SpawnAhead();
  void SpawnStone(NotePoint& note);
  void StartBeatLines(float second);
  void SpawnBurden();
  const Template& StoneOf(StoneForm form) const;
  void SpawnSideStones(NotePoint& note, BlockTrigger& stone);
  void SpawnLongPieces(NotePoint& tail);
  BlockTrigger& Place(NotePoint& note, const Vec3& at, const Vec3& turn);
  void SpawnMarkers(const NotePoint& note, BlockTrigger& stone);
  void SpawnLargeGem(const NotePoint& ride, BlockTrigger& wall);
  void SpawnScrewTile(NotePoint& note);
  void RecycleBehind();
  void TakeUp();
  void ClearData();

  // --- hops (RoadHops.cpp)
  void HopScrew(NotePoint& note);
  void OnLand();
  void OnLandScrew();
  // The sound of a landing belongs to the note. Where it comes late from its device it sets out
  // before the pebble is there, as the music does, and nobody knows yet how that will land.
  void Answer(const NotePoint& note, int landing, double second, bool landed);
  void GoOn();
  void BeginOrEndRide(NotePoint& note, BlockTrigger& stone);
  void Collect(const NotePoint& note, BlockTrigger& stone);
  void RestOn(NotePoint& note);
  void Steer(bool player);

  Template plainStone;   // in the player's look
  int spawnIndex = 0;    // of the next stone to be laid
  int recycleIndex = 0;  // of the oldest one that still lies there
  int screwStep = 0;     // stones of a screw run that are behind
  bool startLineCreated = false;
  int hightPoint = 0;     // the furthest note ever reached on this road
  bool showsWay = false;  // with arrows, while the player learns
  Ref<Object> holdTrail;
  Ref<Animator> arrowAnimator;  // of the last arrow

  Ref<Camera> camera;
  Ref<Object> scenery;
  Vec3 cameraStartPos{0};
  Vec3 cameraOffset{0};
  float sceneSpeed = 0;        // how closely the scenery follows
  bool ReviveCamerFo = false;  // the camera goes to the pebble although the song stands
};

}  // namespace skip
