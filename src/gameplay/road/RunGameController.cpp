/*
 * Builds the road of a run from the rows of a chart and keeps the road, the camera and the scenery
 * moving with the song. Initialize readies templates and pool. ResetPlay clears the last run and
 * picks the plain stone, so it has to come before GenerateNotePoint, which appends a lap of notes
 * to listObstasclePos and lays the first stones. From then on hopping, laying and counting share
 * that list and find their place in it by jumpIndex, while OnLateStep shifts the road by the
 * song's time.
 */
#include "gameplay/road/RunGameController.h"

#include <algorithm>

#include "data/account/PlayerAccount.h"
#include "data/state/GameState.h"
#include "data/state/TestGroups.h"
#include "data/tables/SongData.h"
#include "engine/core/Log.h"
#include "engine/core/Pool.h"
#include "engine/core/Registered.h"
#include "engine/core/World.h"
#include "engine/render/Camera.h"
#include "gameplay/ball/BallCtrl.h"
#include "gameplay/ball/DragSteering.h"
#include "gameplay/ball/RotateController.h"
#include "gameplay/road/BlockTrigger.h"
#include "gameplay/song/GameScene.h"
#include "gameplay/song/RunTuning.h"
#include "resources/loaders/TileModelLoader.h"

namespace skip {

using Road = RunGameController;
static const Registered<Road> registered{"RunGameController",
                                         {
                                             Field("ObstascleRoot", &Road::ObstascleRoot),
                                             Field("ballAnchor", &Road::ballAnchor),
                                             Field("DefaultKuai", &Road::DefaultKuai),
                                             Field("HalfKuai", &Road::HalfKuai),
                                             Field("SmallLongKuai", &Road::SmallLongKuai),
                                             Field("LongKuai", &Road::LongKuai),
                                             Field("DefaultKuai7", &Road::DefaultKuai7),
                                             Field("MoveWall", &Road::MoveWall),
                                             Field("LongHead", &Road::LongHead),
                                             Field("LongBody", &Road::LongBody),
                                             Field("LongTail", &Road::LongTail),
                                             Field("LongTouch", &Road::LongTouch),
                                             Field("StarPoint", &Road::StarPoint),
                                             Field("HightPoint", &Road::HightPoint),
                                             Field("JianTou", &Road::JianTou),
                                             Field("LargeGem", &Road::LargeGem),
                                         }};

namespace {

constexpr const char* kScenery = "Scenery";
constexpr Vec3 kSceneryStart{0, 0, -9.22f};
constexpr int kWarmStones = 20, kWarmPieces = 10;  // copies that wait before the song begins

// The head of the long stone that a piece after `before` belongs to.
NotePoint* HeadOfPieceAfter(NotePoint& before) {
  // Only the note right before counts, so a piece belongs to a long stone just as long as nothing
  // else was kept in between.
  if (before.Type == StoneKind::LongHead) return &before;
  return before.Type == StoneKind::LongBody ? before.head : nullptr;
}

// A long stone is of one piece up to its tail.
bool HasTail(const std::vector<ChartNote>& notes, std::size_t head) {
  const auto piece = std::find_if(notes.begin() + static_cast<std::ptrdiff_t>(head) + 1,
                                  notes.end(), [](const ChartNote& note) {
                                    // Rows without a hop are passed over because GenerateNotePoint
                                    // drops them too. Head, body, tail gives true; head, body,
                                    // plain stone gives false, and so does the end of the chart.
                                    const StoneHop hop = StoneKind::TraitsOf(note.IsHit).hop;
                                    return hop != StoneHop::Glide && hop != StoneHop::None;
                                  });
  return piece != notes.end() && piece->IsHit == StoneKind::LongTail;
}

// For whoever writes charts.
std::string NameOf(const ChartNote& note, std::size_t place) {
  return note.Condition.empty() ? "Note " + std::to_string(place + 1) : note.Condition;
}

NotePoint PointOf(const ChartNote& note) {
  NotePoint point;
  point.beginTime = note.StartTime;
  point.endTime = note.EndTime;
  point.line = note.Line;
  point.mType = note.NodeType;
  point.Type = note.IsHit;
  point.sides = SideStones::Parse(note.Gunbolt);
  point.Event = note.Event;
  point.IsAccent = note.IsAccent == 1;
  point.SoundEffects = note.SoundEffects;
  point.Volume = note.Volume;
  return point;
}

// Where the cups lie: on the second and the third star of the first lap, and the
// second one of the next.
bool IsCup(int star, int round) { return star == 2 ? round < 2 : star == 3 && round == 0; }

}  // namespace

void RunGameController::Initialize() {
  // Has to come before Prepare, which would otherwise fill the pool with copies of the templates
  // replaced here.
  if (gameState().OtherChannel == TestGroups::WaterGarden) {
    DefaultKuai = engine().templates->Load("song/stones/LilyPad");
    DefaultKuai7 = engine().templates->Load("song/stones/LilyPadSmall");
    LongKuai = engine().templates->Load("song/stones/LilyPadWide");
  }
  engine().pool->Prepare(HalfKuai, kWarmStones);
  for (const Template& rare : {SmallLongKuai, LongKuai, DefaultKuai7, MoveWall, LongHead, LongBody,
                               LongTail, LongTouch, StarPoint, HightPoint, JianTou})
    engine().pool->Prepare(rare, kWarmPieces);

  scenery = engine().world->Find(kScenery);
  camera = Camera::Main();
  if (camera) cameraStartPos = camera->object().Position();
  cameraOffset = cameraStartPos - ballAnchor->Position();
  BallCtrl& pebble = BallCtrl::Instance();
  DragSteering::Instance().Steer(pebble.object().Get<RotateController>());
}

void RunGameController::ResetPlay() {
  ClearData();
  const Template look = TileModelLoader::Instance().Selected();
  plainStone = look ? look : DefaultKuai;
  // Warmed here and not in Initialize, as the chosen look may differ from run to run.
  engine().pool->Prepare(plainStone, kWarmStones);
  jumpIndex = 0;
  startLineCreated = false;
  ReviveCamerFo = false;
  if (camera) camera->object().SetPosition(cameraStartPos);
  if (scenery) scenery->SetPosition(kSceneryStart);
  ObstascleRoot->SetLocalY(0);

  BallCtrl& pebble = BallCtrl::Instance();
  pebble.ChangeSkin(gameState().mAccount->SelectedWeaponId);
  pebble.init();
  pebble.ShowTuoWei(false);
  pebble.PlaceAt({0, 0, 0});
  // The last run may have ended on a ride, which sets another range.
  pebble.object().Get<RotateController>()->range = RotateController::kRange;
}

// Appends one lap; round matters for the cups only. head, LongList and a stone's block hold
// addresses of list elements, so the list must not move its elements when it grows.
void RunGameController::GenerateNotePoint(const std::vector<ChartNote>& notes, SongMode mode,
                                          int round) {
  int stars = 0;
  const bool firstLap = listObstasclePos.empty();
  for (std::size_t i = 0; i < notes.size(); ++i) {
    const ChartNote& from = notes[i];
    const StoneTraits& traits = StoneKind::TraitsOf(from.IsHit);
    if (traits.hop == StoneHop::None) continue;
    const bool star = from.NodeType == NodeType::Star;
    // stars counts from 1 in each call, and stars whose stones are left out count too.
    const bool noCup = star && mode == SongMode::Cups && !IsCup(++stars, round);
    // Its stone is left out with it, unless the road needs that one.
    if (noCup && i + 1 < notes.size() && !traits.IsLong()) continue;

    NotePoint note = PointOf(from);
    note.row = static_cast<int>(i) + 1;
    // Later laps get -1, which keeps them from showing the best place and from raising it.
    note.noteId = firstLap ? note.row : -1;
    if (noCup) note.mType = NodeType::Normal;
    // Once turned into a plain stone it is no head any more, so the pieces that follow find none
    // and are left out below.
    if (note.Type == StoneKind::LongHead && !HasTail(notes, i)) {
      Log::Error(NameOf(from, i) + " begins a long stone that has no tail");
      note.Type = StoneKind::Plain;
    }
    if (note.Type == StoneKind::LongBody || note.Type == StoneKind::LongTail) {
      if (!listObstasclePos.empty()) note.head = HeadOfPieceAfter(listObstasclePos.back());
      if (!note.head) {
        Log::Error(NameOf(from, i) + " goes on a long stone that is not there");
        continue;
      }
    }
    // The address has to come from the list, not from the local note. The order matters too: the
    // tail ends up last in LongList, and SpawnLongPieces takes all before it as body pieces. Two
    // bodies and a tail make two pieces.
    listObstasclePos.push_back(std::move(note));
    if (NotePoint& laid = listObstasclePos.back(); laid.head) laid.head->LongList.push_back(&laid);
  }
  if (firstLap) {
    // 0 marks no stone, since rows count from 1 and later laps have -1.
    hightPoint = gameState().playSong->HightPoint(mode == SongMode::Hard);
    // Both roads shared one number once, and the hard one is longer.
    if (hightPoint > static_cast<int>(notes.size())) hightPoint = 0;
  }
  const PlayerAccount& account = *gameState().mAccount;
  showsWay = account.XJGuide == 1 || account.GM_Guide == 1;
  // Comes last, since laying a tail needs the head's full LongList, and the markers need
  // hightPoint and showsWay.
  SpawnAhead();
}

float RunGameController::EndPointTime() const {
  return listObstasclePos.empty() ? 0 : listObstasclePos.back().endTime;
}

// Three plain stones, one of kind Past and a screw run of 12 tiles make 15. Laps that are not in
// the list yet are not counted.
int RunGameController::CountLandings() const {
  int landings = 0;
  for (const NotePoint& note : listObstasclePos)
    if (note.Traits().hop != StoneHop::Past)
      landings += note.Traits().hop == StoneHop::Around ? note.ScrewLength() : 1;
  return landings;
}

float RunGameController::NextMiddle() const {
  if (jumpIndex >= static_cast<int>(listObstasclePos.size())) return 0;
  const NotePoint& next = listObstasclePos[jumpIndex];
  if (!next.mObject) return next.position.x;
  // A stone due at 12.4 s is asked for its place in 0.3 s when the song is at 12.1; once it is
  // overdue, for its place now.
  const double left = next.beginTime - GameScene::Instance()->mPassedTime;
  const float x = next.mObject->XIn(std::max(static_cast<float>(left), 0.0f));
  return next.Traits().hop == StoneHop::Past ? static_cast<float>(RoadSize::BesideHazard(x)) : x;
}

void RunGameController::OnLateStep() {
  const GameScene* song = GameScene::Instance();
  const BallCtrl& pebble = BallCtrl::Instance();
  if (!song || pebble.isDie() || !(song->IsPlaying() || ReviveCamerFo)) return;

  const float elapsed = engine().clock.FrameTime();
  // Stones are laid offset in height by MinBoltTime for each second of the song, and the root
  // moves the other way at the same rate, so the two cancel when a stone is due. With MinBoltTime
  // 2, a stone at 5 s lies 10 up and the root is then at -10. Taken from the song's time, this
  // gathers no error over the frames.
  ObstascleRoot->SetLocalY(-RunTuning::Instance().MinBoltTime() *
                           static_cast<float>(song->mPassedTime));
  const Vec3 ball = pebble.object().Position();
  if (camera) {
    Vec3 at = camera->object().Position();
    at.z = ball.z + cameraOffset.z;
    // In a screw run the pebble goes round and the eye stays.
    if (screwStep == 0)
      at.x = Lerp(at.x, ball.x + cameraOffset.x, RunTuning::Instance().MaxBoltTime * elapsed);
    camera->object().SetPosition(at);
  }
  if (scenery) {
    const float z = scenery->LocalPosition().z;
    // At speed 3 a frame of 0.02 s closes 6 percent of the gap, at speed 1 only 2 percent, so the
    // scenery trails behind the camera.
    scenery->SetLocalZ(Lerp(z, ball.z + cameraOffset.z, elapsed * sceneSpeed));
  }
}

}  // namespace skip
