/*
 * Makes the buff that belongs to an id and holds the special kinds. Some change the shared tuning
 * in their constructor and undo it in their destructor, so their lifetime is the time they work.
 * Others act in OnJudging, where the landing comes by reference: what one buff writes there, the
 * next one reads. Where uses are counted, DoLifeCount stands last in the condition, so that none
 * is spent on a landing that does not qualify.
 */
#include <algorithm>
#include <cmath>
#include <map>

#include "data/account/Pebbles.h"
#include "data/state/GameState.h"
#include "data/tables/BuffTable.h"
#include "data/tables/SongData.h"
#include "effects/places/Searchlight.h"
#include "effects/riders/Player.h"
#include "effects/riders/UnitManager.h"
#include "engine/core/Engine.h"
#include "engine/core/Messages.h"
#include "engine/core/Prototype.h"
#include "engine/core/World.h"
#include "gameplay/ball/BallCtrl.h"
#include "gameplay/notes/NotePoint.h"
#include "gameplay/road/BlockTrigger.h"
#include "gameplay/song/GameScene.h"
#include "gameplay/song/PlayStats.h"
#include "guests/buffs/BeatLamps.h"
#include "guests/buffs/Buff.h"
#include "guests/buffs/CameraMotion.h"
#include "shell/GameTuning.h"
#include "shell/MessageNames.h"

namespace skip {
namespace {

bool IsMiss(Landing landing) { return landing == Landing::LifeLost || landing == Landing::Death; }
bool IsHit(Landing landing) { return landing == Landing::Perfect || landing == Landing::Good; }

// As if it had gone well; a hazard is skipped.
void Forgive(const NotePoint& note, Landing& landing) {
  // None is neither a hit nor a miss to the two tests above, so buffs that come later leave a
  // skipped hazard alone.
  landing = note.Traits().hop == StoneHop::Past ? Landing::None : Landing::Good;
  engine().messages->Send(MessageNames::BuffNotMiss);
}

// --- more of something

void AddLives(int more) {
  // The total grows only when the new count exceeds it: 3 lives of 3 and one more make 4 of 4,
  // while 1 of 3 and one more make 2 of 3.
  PlayStats& stats = PlayStats::Instance();
  const int lives = stats.lifeNum + more;
  stats.totalLifeNum = std::max(stats.totalLifeNum, lives);
  stats.ResumeLife(lives);
}

struct AddReveviHpBuff : Buff {
  using Buff::Buff;
  void OnRevive() override { AddLives(value); }
};

struct ExtraLifeBuff : Buff {
  // Here LifeCount is a number of lives, not of uses. They are given at the start and again at
  // each revival, hence a copy of its own beside the private counter of the base.
  explicit ExtraLifeBuff(const BuffData& row) : Buff(row), lives(row.LifeCount) { AddLives(lives); }
  void OnRevive() override { AddLives(lives); }
  int lives;
};

// The value is in percent: 20 makes a rate of 1.2. The destructor divides by the same rate, which
// works because value stays as the constructor set it.
struct AddHitRangeBuff : Buff {
  explicit AddHitRangeBuff(const BuffData& row) : Buff(row) {
    gameTuning().ZhunXingScale *= Rate();
    for (RefZhunXing* aim : engine().world->FindComponents<RefZhunXing>()) aim->Send();  // anew
  }
  ~AddHitRangeBuff() override { gameTuning().ZhunXingScale /= Rate(); }
  float Rate() const { return 1 + static_cast<float>(value) * 0.01f; }
};

struct AddGoldGetBuff : Buff {
  explicit AddGoldGetBuff(const BuffData& row) : Buff(row) {
    gameTuning().AddGoldGetRate *= 1 + static_cast<float>(value) * 0.01f;
  }
  // Counted anew, as another pebble may have come to help meanwhile.
  ~AddGoldGetBuff() override { Pebbles::CountBonus(); }
};

struct BossScoreRateBuff : Buff {
  explicit BossScoreRateBuff(const BuffData& row) : Buff(row) {
    // Set from the constant and not multiplied onto what is there, then rounded to the nearest
    // whole: 1.5 times 25 would give 38, not 37.
    PlayStats::Instance().bossPoints =
        static_cast<int>(std::lround(amount * static_cast<float>(GameTuning::Boss_Score)));
  }
};

// Stars and gems are worth something themselves.
struct DiamondScoreBuff : Buff {
  using Buff::Buff;
  // A share of 1 adds the worth of the landing once more. The base method is not called, so a
  // score rate in the row has no effect here.
  void OnJudging(const NotePoint& note, Landing& landing) override {
    if (note.Traits().Has(StoneTraits::Gems) && IsHit(landing) && DoLifeCount())
      AddPoints(landing, 1);
  }
};

struct StarScoreBuff : Buff {
  using Buff::Buff;
  void OnJudging(const NotePoint& note, Landing& landing) override {
    if (note.mType == NodeType::Star && IsHit(landing) && DoLifeCount()) AddPoints(landing, 1);
  }
};

// --- landings that count as better ones

struct NormalToPerfectBuff : Buff {
  using Buff::Buff;
  // Buffs later in the pebble's list see a Perfect, earlier ones have already seen the Good. Their
  // order therefore decides who profits.
  void OnJudging(const NotePoint&, Landing& landing) override {
    if (landing != Landing::Good || !DoLifeCount()) return;
    landing = Landing::Perfect;
    engine().messages->Send(MessageNames::BuffNormalToPerfect);
  }
};

struct PerfectExpandBuff : Buff {
  explicit PerfectExpandBuff(const BuffData& row) : Buff(row) {
    gameTuning().perfectAreaSizeRate *= amount;
  }
  ~PerfectExpandBuff() override { gameTuning().perfectAreaSizeRate /= amount; }
  // The rate already contains this buff's own amount. If that alone makes it 1.5, a Good at 1.2
  // times kPerfect from the middle of the stone becomes Perfect. Without an object there is
  // nothing to measure, and the landing stays as it is.
  void OnJudging(const NotePoint& note, Landing& landing) override {
    if (landing != Landing::Good || !note.mObject) return;
    const float away =
        BallCtrl::Instance().object().Position().x - note.mObject->object().Position().x;
    if (std::abs(away) <= BlockTrigger::kPerfect * gameTuning().perfectAreaSizeRate)
      landing = Landing::Perfect;
  }
};

struct BombSafeBuff : Buff {
  using Buff::Buff;
  void OnJudging(const NotePoint& note, Landing& landing) override {
    if (note.Traits().hop == StoneHop::Past && IsMiss(landing) && DoLifeCount())
      Forgive(note, landing);
  }
};

struct NotMissBeforeFirstCheckPointBuff : Buff {
  using Buff::Buff;
  // No use is counted: each miss before the first star's value is forgiven, and one exactly at it
  // is not.
  void OnJudging(const NotePoint& note, Landing& landing) override {
    const float firstStar = PlayStats::Instance().fixedData.starValue[0];
    if (IsMiss(landing) && GameScene::Instance()->SongPlayed() < firstStar) Forgive(note, landing);
  }
};

// --- fever

struct FeverTimeBuff : Buff {
  explicit FeverTimeBuff(const BuffData& row) : Buff(row) { gameTuning().Fever_Time += amount; }
  ~FeverTimeBuff() override { gameTuning().Fever_Time -= amount; }
};

struct FeverScoreBuff : Buff {
  using Buff::Buff;
  // Empty on purpose: the base would otherwise add a score rate from the row on top of the raised
  // points.
  void OnJudging(const NotePoint&, Landing&) override {}
  // Multiplies what is there, so it must be told once for each fever: with 1.5, 50 points become
  // 75, but a second call would make them 112. Buffs::TellFever passes on changes only.
  void OnFever(bool on) override {
    if (!on) return;  // its end brings the usual points back
    PlayStats& stats = PlayStats::Instance();
    for (int* points : {&stats.perfectPoints, &stats.goodPoints})
      *points = static_cast<int>(static_cast<float>(*points) * amount);
  }
};

struct FeverGuardBuff : Buff {
  // The companion just shows the effect; without one the guard works all the same.
  explicit FeverGuardBuff(const BuffData& row) : Buff(row) {
    if (const Player* companion = UnitManager::Instance().Player())
      companion->Info().AddBuffEffect("fever");
  }
  void OnJudging(const NotePoint& note, Landing& landing) override {
    if (isInFever && IsMiss(landing) && DoLifeCount()) Forgive(note, landing);
  }
  void OnFever(bool on) override {
    isInFever = on;
    if (const Player* companion = UnitManager::Instance().Player())
      companion->Info().ShowBuffEffect("fever", on);
  }
  bool isInFever = false;
};

// --- the eye goes along with held notes and double ones

struct CameraMoveBuff : Buff {
  using Buff::Buff;
  void OnJudging(const NotePoint& note, Landing& landing) override {
    const StoneHop hop = note.Traits().hop;
    CameraMotion& camera = Eye();
    // This kick runs on the second glide, so it adds to a side move in progress instead of
    // replacing it.
    if (isInFever && IsHit(landing)) camera.MoveCamera2(CameraMotion::kClick);
    // Stands before the test for a hit, as the end of a held note must bring camera and lines back
    // even when it was missed.
    if (hop == StoneHop::LetGo || hop == StoneHop::Arrive) return OnGameOver();  // hit or not
    if (!IsHit(landing)) return;
    switch (hop) {
      case StoneHop::Hold:
        camera.MoveCamera(note.IsLeft() ? CameraMotion::kLeftSide : CameraMotion::kRightSide);
        return Lines().HexagonScale(false, true);
      case StoneHop::Carried:
        camera.MoveCamera(CameraMotion::kTwoSides);
        return Lines().HexagonScale(false, true);
      default:
        if (note.Type == StoneKind::Wide) camera.MoveCamera(CameraMotion::kClick);
    }
    // Reached by hits outside Hold and Carried, which have returned with the lasting pulse.
    Lines().HexagonScale(false, false);
  }
  void OnFever(bool on) override { isInFever = on; }
  void OnRevive() override { OnGameOver(); }
  void OnGameOver() override {
    Eye().ResetCameraOffset();
    Lines().HexagonScale(true, false);
  }
  // Looked up at each use; the song's object has to carry a CameraMotion and have a Hexagon below
  // it.
  static CameraMotion& Eye() { return *GameScene::Instance()->object().Get<CameraMotion>(); }
  static Hexagon& Lines() { return *GameScene::Instance()->object().GetBelow<Hexagon>(); }
  bool isInFever = false;
};

// --- lamps that flash with the song

struct RandomShowWithBpmBuff : Buff {
  explicit RandomShowWithBpmBuff(const BuffData& row) : Buff(row) {
    // Leaves lamps empty, as a template that fails to load does; that is why each method asks for
    // them first.
    if (gameState().IsLowLevel) return;
    if (const Template wheel = engine().templates->Load("song/BeatLamps"))
      lamps = wheel->Instantiate(&GameScene::Instance()->object()).Get<BeatLamps>();
  }
  // The lamps hang below the song's object and would outlive the buff if it did not remove them.
  ~RandomShowWithBpmBuff() override {
    if (lamps) lamps->object().Destroy();
  }
  void OnJudging(const NotePoint&, Landing& landing) override {
    if (lamps && IsMiss(landing)) lamps->GoDark();
  }
  void OnFever(bool on) override {
    if (lamps) lamps->SetFever(on);
  }
  void OnGameOver() override {
    if (lamps) lamps->GoDark();
  }
  Ref<BeatLamps> lamps;
};

bool IsAwake(const std::string& guest) {
  return std::ranges::count(engine().templates->guests, guest) > 0;
}

// What helps in the play of another guest needs that one to be awake.
bool IsAsleep(int id) {
  static const std::map<int, std::string> needs{
      {6002, "coinStage"}, {6102, "bosses"}, {6105, "fever"}, {6106, "fever"}, {6107, "fever"}};
  // An id that is not in the table depends on no guest and counts as awake.
  const auto guest = needs.find(id);
  return guest != needs.end() && !IsAwake(guest->second);
}

// Gives all constructors one signature, so that pointers to them fit into one map.
template <class Kind>
std::unique_ptr<Buff> Make(const BuffData& row) {
  return std::make_unique<Kind>(row);
}

}  // namespace

Held<BuffData> Buff::RowOf(int id) {
  return IsAsleep(id) ? nullptr : BuffTable::Instance().GetItem(id);
}

bool Buff::HelpsIn(const SongData& song, int id) {
  // Other ids always help. With an HP of 1, 6001 and 6108 still do while "bosses" is awake, but
  // 6101 does not. Create does not ask this; BuffWords does, to choose its words.
  const bool ofLives = id == 6001 || id == 6101 || id == 6108;
  return !ofLives || song.HP > 1 || (id != 6101 && IsAwake("bosses"));
}

std::unique_ptr<Buff> Buff::Create(int id) {
  static const std::map<int, std::unique_ptr<Buff> (*)(const BuffData&)> kinds{
      {6001, Make<AddReveviHpBuff>},
      {6002, Make<AddHitRangeBuff>},
      {6003, Make<AddGoldGetBuff>},
      {6005, Make<NormalToPerfectBuff>},
      {6101, Make<BombSafeBuff>},
      {6102, Make<BossScoreRateBuff>},
      {6103, Make<CameraMoveBuff>},
      {6104, Make<DiamondScoreBuff>},
      {6105, Make<FeverScoreBuff>},
      {6106, Make<FeverTimeBuff>},
      {6107, Make<FeverGuardBuff>},
      {6108, Make<ExtraLifeBuff>},
      {6109, Make<NotMissBeforeFirstCheckPointBuff>},
      {6110, Make<PerfectExpandBuff>},
      {6111, Make<RandomShowWithBpmBuff>},
      {6112, Make<StarScoreBuff>}};
  const auto row = RowOf(id);
  if (!row) return nullptr;
  const auto kind = kinds.find(id);
  // A row without a class of its own gets the plain Buff, which acts on its score rate alone. The
  // kinds copy the numbers they need, so none holds on to the row after this.
  return kind == kinds.end() ? Make<Buff>(*row) : kind->second(*row);
}

}  // namespace skip
