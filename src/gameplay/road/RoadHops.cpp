// The way of the pebble: from stone to stone, into rides and out of them, and
// back onto the road after a fall.

#include <algorithm>

#include "data/state/GameState.h"
#include "data/tables/SongData.h"
#include "data/tables/WeaponTable.h"
#include "engine/core/Messages.h"
#include "engine/core/Pool.h"
#include "engine/core/Schedule.h"
#include "engine/core/World.h"
#include "gameplay/SongEffects.h"
#include "gameplay/ball/BallCtrl.h"
#include "gameplay/ball/RotateController.h"
#include "gameplay/road/BlockTrigger.h"
#include "gameplay/road/RunGameController.h"
#include "gameplay/song/GameScene.h"
#include "gameplay/song/PlayStats.h"
#include "gameplay/song/RunTuning.h"
#include "hub/GameFlow.h"
#include "shell/GameConst.h"
#include "shell/GameTuning.h"
#include "shell/MessageNames.h"
#include "shell/core/EventBus.h"
#include "shell/debug/DebugSettings.h"

namespace skip {

namespace {

constexpr float kUntilResult = 0.8f;  // seconds after the last stone
constexpr float kRideBeat = 0.5f;
constexpr float kScenery = 3, kSlowScenery = 1;  // how closely it follows
constexpr float kWallAhead = 1;                  // the pebble stops before it, not in it
constexpr float kRangeOnRide = 5;
constexpr float kAfloat = 0.3f;  // over the stone on which a run goes on
constexpr Vec3 kTrailScale{1.839397f, 1.1f, 1.4f};
constexpr float kTrailEnd = 1.5f;  // before the next stone
constexpr int kWithoutBursts = 2;  // leaning stones and spirals, as a test of developers

// When the song reaches this place on the road.
double TimeAt(float depth) { return depth / RunTuning::Instance().PlayBoltTime; }

// The developers' test comes first and takes the effect from a stone with a combo burst, however
// well it was hit. After that the combo counts for perfect landings alone; others end at the good
// burst.
std::optional<HitEffectType> EffectOf(const StoneBurst& burst, bool perfect) {
  if (burst.inCombo && gameState().Tests(kWithoutBursts)) return {};
  if (!perfect) return burst.good;
  return burst.inCombo && PlayStats::Instance().ComboCountEnough() ? burst.inCombo : burst.perfect;
}

// A landing is heard softly and in the song's key. A pebble may have sounds of its
// own, which take turns.
std::string HitSound(const NotePoint& note, int landing) {
  // Gems or the note's own mark win over the sounds of the pebble. With three of its own, landing
  // 7 takes number 1, since 7 % 3 is 1.
  if (note.Traits().Has(StoneTraits::Gems) || note.SoundEffects == 1) return "hitZs";
  const auto pebble = WeaponTable::Instance().GetItem(BallCtrl::Instance().CurrenSkinId);
  const auto own = pebble ? pebble->GetHitSounds() : std::vector<std::string>{};
  return own.empty() ? DebugSettings::Instance().hitSoundName
                     : own[static_cast<std::size_t>(landing) % own.size()];
}

}  // namespace

// Called twice for a stone: with landed false when it is laid, for the time it is due, and with
// landed true when the pebble comes down. The sign of the music delay lets one of the two through:
// below 0 the sound is booked at the laying, otherwise at the landing. Without either call one of
// these cases would fall silent.
void RunGameController::Answer(const NotePoint& note, int landing, double second, bool landed) {
  const StoneHop hop = note.Traits().hop;
  if (hop == StoneHop::Glide || hop == StoneHop::Past) return;
  if (landed == (GameScene::MusicDelay() >= 0))
    GameScene::Instance()->sounds.Add(HitSound(note, landing), second, note.Volume);
}

void RunGameController::Steer(bool player) {
  engine().messages->Send(MessageNames::InputIsEnable, player);
}

// jumpIndex is the stone that the pebble is about to reach. The landing raises it by way of GoOn,
// which comes back here, so a run is a chain of hops that ends when the list does.
void RunGameController::jumpToNext() {
  BallCtrl& pebble = BallCtrl::Instance();
  if (jumpIndex >= static_cast<int>(listObstasclePos.size())) {
    Steer(false);
    EventBus::Publish(EventNames::GameOver, kUntilResult);
    pebble.Win();
    return;
  }
  NotePoint& next = listObstasclePos[jumpIndex];
  const StoneHop kind = next.Traits().hop;
  if (kind == StoneHop::Around) return HopScrew(next);
  const NotePoint* before = jumpIndex > 0 ? &listObstasclePos[jumpIndex - 1] : nullptr;
  sceneSpeed = before && before->Traits().hop == StoneHop::Around ? kSlowScenery : kScenery;

  BallCtrl::Hop hop;
  hop.to = next.position;
  // Taken before the wall's depth is shortened, so the pebble still comes up to it at the moment
  // the wall is due in the song.
  hop.landAt = TimeAt(hop.to.z);
  if (kind == StoneHop::Arrive) hop.to.z -= kWallAhead;
  const bool ride = kind == StoneHop::Carried || kind == StoneHop::Arrive;
  hop.beat = ride ? kRideBeat : next.beginTime - (before ? before->beginTime : 0);

  // A song with DoMove 0 leads the pebble over such stones and takes the input away. The cheat
  // steers as well, but does not itself switch the input off.
  const bool byItself = kind == StoneHop::Led && gameState().playSong->DoMove == 0;
  if (byItself || DebugSettings::Instance().isCheatInGame) {
    hop.way = BallCtrl::Way::Steered;
    hop.to.x = NextMiddle();
  }
  Steer(!byItself);
  pebble.jumpTo(hop, [this] { OnLand(); });
}

// The judgement comes first, as the rest hangs on it. On death it returns with jumpIndex still at
// the missed stone, which is where Revive begins its search.
void RunGameController::OnLand() {
  BallCtrl& pebble = BallCtrl::Instance();
  NotePoint& note = listObstasclePos[jumpIndex];
  BlockTrigger& stone = *note.mObject;
  const Landing landing =
      stone.Land(pebble.object().Position(), GameScene::Instance()->IsProtected());
  // jumpIndex is not raised yet: with it at 12, the stones up to 6 go back to the pool.
  RecycleBehind();
  if (landing == Landing::Death) return;
  if (landing == Landing::None) {
    const Vec3 at = pebble.object().Position();
    hitEffects().PlayEffect(HitEffectType::SE_ck_putong_blue, nullptr, {at.x, 0, at.z});
    return GoOn();
  }

  // The pieces of a long stone are one glide: only its two ends are felt and heard.
  const StoneTraits& traits = note.Traits();
  if (traits.hop != StoneHop::Glide) GameFlow::Vibrate(gameTuning().Vibrate_Time_Weak);
  Answer(note, jumpIndex, BallCtrl::Instance().LandsAt(), true);
  BeginOrEndRide(note, stone);
  Collect(note, stone);
  const bool perfect = landing == Landing::Perfect;
  if (traits.Has(StoneTraits::Gems) && perfect) {
    stone.TakeGems();
    pebble.OnHitSoundPointAction.Tell();
  }
  if (const auto effect = EffectOf(traits.burst, perfect))
    stone.hitEffect = hitEffects().PlayEffect(*effect, &stone.object(), Vec3(0));
  GoOn();
  if (traits.Has(StoneTraits::Shakes) || note.IsAccent)
    EventBus::Publish(EventNames::Accent, note.line);
}

// Lays stones while jumpIndex still names the one just left, then steps on. With jumpIndex 3 the
// road is laid at least up to 12 before the hop to 4 begins.
void RunGameController::GoOn() {
  SpawnAhead();
  ++jumpIndex;
  jumpToNext();
}

void RunGameController::Collect(const NotePoint& note, BlockTrigger& stone) {
  stone.TakeOff(stone.arrow);
  stone.TakeOff(stone.highPoint);
  if (note.mType == NodeType::Star) {
    stone.TakeOff(stone.star);
    PlayStats::Instance().ModifyStarCount(1);
    if (GameScene::Plays())
      GameScene::Instance()->sounds.Add(GameConst::Sound_HitStar, BallCtrl::Instance().LandsAt());
    else  // it lies where a fallen pebble begins anew
      GameFlow::PlaySound(GameConst::Sound_HitStar);
    hitEffects().PlayEffect(HitEffectType::SE_star, nullptr, stone.object().Position());
  }
  // Notes of later laps have noteId -1 and so leave the best place alone; stones of kind Led do
  // not count for it either.
  if (note.noteId > hightPoint && note.Traits().hop != StoneHop::Led) {
    hightPoint = note.noteId;
    gameState().playSong->HightPoint(ChosenMode() == SongMode::Hard) = hightPoint;
  }
}

void RunGameController::BeginOrEndRide(NotePoint& note, BlockTrigger& stone) {
  BallCtrl& pebble = BallCtrl::Instance();
  RotateController& steering = *pebble.object().Get<RotateController>();
  const StoneHop hop = note.Traits().hop;
  pebble.movefrontKuai = hop == StoneHop::Carried;
  switch (hop) {
    case StoneHop::Carried:
      steering.range = kRangeOnRide;
      stone.Carry(true);
      pebble.ShowTuoWei(false);
      pebble.BeginRide();
      break;
    case StoneHop::Arrive:
      steering.range = RotateController::kRange;
      if (jumpIndex > 0)
        if (BlockTrigger* ride = listObstasclePos[jumpIndex - 1].mObject.Get()) ride->Carry(false);
      pebble.ShowTuoWei(true);
      pebble.EndRide();
      break;
    case StoneHop::Hold: {
      pebble.LongKuai = true;
      pebble.BeginRide();
      pebble.ShowXuLi(note.endTime - note.beginTime);
      engine().pool->Recycle(holdTrail.Get());
      holdTrail = engine().pool->Spawn(LongTouch, ObstascleRoot.Get());
      if (!holdTrail || note.LongList.empty()) break;
      holdTrail->SetLocalScale(kTrailScale);
      // LongList ends with the tail, and SpawnAhead lays a long stone whole, so the tail has its
      // place by now. A tail at depth 40 ends the trail at 38.5.
      if (auto* trail = holdTrail->Get<HoldTrail>())
        trail->Init(stone.object(), note.LongList.back()->position.z - kTrailEnd);
      break;
    }
    case StoneHop::LetGo:
      pebble.EndRide();
      break;
    default:
      break;
  }
}

// screwStep has to be below ScrewLength here: SpawnScrewTile adds nothing past the last tile, and
// the loop would wait for it forever.
void RunGameController::HopScrew(NotePoint& note) {
  // The run is laid stone by stone; after a long frame the next one may be missing.
  while (static_cast<int>(note.screwTiles.size()) <= screwStep) SpawnScrewTile(note);
  sceneSpeed = kSlowScenery;
  // The player steers onto the first tile; from the second on the pebble is led round, and the
  // input stays off until jumpToNext decides anew.
  const bool first = screwStep == 0;
  Steer(first);
  BallCtrl::Hop hop;
  hop.way = first ? BallCtrl::Way::Free : BallCtrl::Way::Screw;
  hop.to = note.screwTiles[screwStep]->object().Position();
  hop.landAt = TimeAt(hop.to.z);
  hop.beat = note.endTime - note.beginTime;
  BallCtrl::Instance().jumpTo(hop, [this] { OnLandScrew(); });
}

void RunGameController::OnLandScrew() {
  NotePoint& note = listObstasclePos[jumpIndex];
  BlockTrigger& stone = *note.screwTiles[screwStep];
  GameFlow::Vibrate(gameTuning().Vibrate_Time_Weak);
  const Landing landing = stone.Land(BallCtrl::Instance().object().Position(), true);
  Answer(note, jumpIndex, BallCtrl::Instance().LandsAt(), true);
  if (const auto effect = EffectOf(note.Traits().burst, landing == Landing::Perfect))
    stone.hitEffect = hitEffects().PlayEffect(*effect, &stone.object(), Vec3(0));
  // Within this time the pool may have given the tile to another note; block tells whether it is
  // still this one's.
  In(0.3f, [tile = Ref(&stone), &note] {
    if (tile && tile->block == &note) tile->RecycleObj();
  });
  if (++screwStep < note.ScrewLength()) return HopScrew(note);
  // Back to 0 before GoOn: the next screw run counts from here, and OnLateStep lets the camera
  // move sideways only at 0.
  screwStep = 0;
  GoOn();
}

void RunGameController::Revive() {
  const int count = static_cast<int>(listObstasclePos.size());
  // The stone that was missed, or the next one that still lies there and carries a pebble.
  const auto carries = [](const NotePoint& note) {
    // A screw run has screwTiles but no mObject, so it is passed over.
    return note.mObject && note.Traits().hop != StoneHop::Past;
  };
  int restart = jumpIndex;
  while (restart < count && !carries(listObstasclePos[restart])) ++restart;
  if (restart >= count) return;
  // The pebble rests on restart, so the next hop goes to the one after it, and ReviveGo finds the
  // resting stone at jumpIndex - 1.
  jumpIndex = restart + 1;

  // A straight way on: the next stones, and long ones as a whole.
  const auto isLong = [&](int index) { return listObstasclePos[index].Traits().IsLong(); };
  // From 10 it takes 10 to 15; if 15 is part of a long stone, it goes on to the first one that is
  // not.
  int from = restart, to = restart + 5;
  while (from > 0 && isLong(from) && listObstasclePos[from - 1].mObject) --from;
  while (to < count && isLong(to)) ++to;
  for (int i = from; i <= std::min(to, count - 1); ++i) {
    NotePoint& note = listObstasclePos[i];
    if (!note.mObject) continue;
    // The next hop aims at position, while MoveTo shifts the stone itself, so both change
    // together.
    note.position.x = note.Traits().hop == StoneHop::Past ? RoadSize::kBesideHazard : 0;
    note.mObject->MoveTo(note.position.x);
  }
  if (holdTrail) holdTrail->SetLocalX(0);

  RestOn(listObstasclePos[restart]);
}

// Goes back to a time in the song: the whole road is taken up and laid anew from the first stone
// at or after that second. The search needs the notes in order of beginTime. Past the last one,
// Revive takes over.
void RunGameController::Revive2(float second) {
  const auto stone = std::ranges::lower_bound(listObstasclePos, second, {}, &NotePoint::beginTime);
  if (stone == listObstasclePos.end()) return Revive();
  TakeUp();
  // All three start at this stone: what lies ahead is laid again, and RecycleBehind does not go
  // over the notes before it a second time.
  jumpIndex = spawnIndex = recycleIndex = static_cast<int>(stone - listObstasclePos.begin());
  SpawnAhead();
  ++jumpIndex;
  stone->mObject->LeaveOutGems();
  stone->mObject->MoveTo(0);
  stone->position.x = 0;
  if (auto* lines = engine().world->FindComponent<BeatLines>()) lines->GoBackTo(second);
  const float z = stone->position.z + cameraOffset.z;
  if (scenery) scenery->SetLocalZ(z);
  engine().messages->Send(MessageNames::LevelGoBack, z);

  BallCtrl& pebble = BallCtrl::Instance();
  pebble.init();
  pebble.ShowTuoWei(true);
  pebble.object().Get<RotateController>()->range = RotateController::kRange;
  RestOn(*stone);
}

// Does what a landing does for ride and markers, but without Land, so nothing is judged. The flag
// keeps OnLateStep running while the song stands still, so that the camera can reach the pebble.
void RunGameController::RestOn(NotePoint& note) {
  BallCtrl::Instance().PlaceAt(note.position + Vec3(0, kAfloat, 0));
  BeginOrEndRide(note, *note.mObject);
  Collect(note, *note.mObject);
  ReviveCamerFo = true;
}

// Follows Revive or Revive2, which have already moved jumpIndex past the resting stone; hence no
// step here as in GoOn.
void RunGameController::ReviveGo() {
  ReviveCamerFo = false;
  if (BlockTrigger* stone = listObstasclePos[jumpIndex - 1].mObject.Get()) stone->GiveWay(true);
  SpawnAhead();
  jumpToNext();
}

}  // namespace skip
