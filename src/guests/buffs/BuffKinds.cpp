#include <algorithm>
#include <cmath>
#include <map>

#include "data/account/Pebbles.h"
#include "data/tables/BuffTable.h"
#include "engine/core/Engine.h"
#include "engine/core/Messages.h"
#include "engine/core/Object.h"
#include "gameplay/ball/BallCtrl.h"
#include "gameplay/notes/NotePoint.h"
#include "gameplay/road/BlockTrigger.h"
#include "gameplay/song/GameScene.h"
#include "gameplay/song/PlayStats.h"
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
  landing = note.Type == StoneKind::Hazard ? Landing::None : Landing::Good;
}

// --- more of something

struct AddReveviHpBuff : Buff {
  using Buff::Buff;
  void OnRevive() override {
    PlayStats& stats = PlayStats::Instance();
    const int lives = stats.lifeNum + value;
    stats.totalLifeNum = std::max(stats.totalLifeNum, lives);
    stats.ResumeLife(lives);
  }
};

struct ExtraLifeBuff : Buff {
  explicit ExtraLifeBuff(const BuffData& row) : Buff(row) {
    PlayStats& stats = PlayStats::Instance();
    stats.totalLifeNum += row.LifeCount;
    stats.ResumeLife(0);
  }
};

struct AddHitRangeBuff : Buff {
  explicit AddHitRangeBuff(const BuffData& row) : Buff(row) {
    gameTuning().ZhunXingScale *= Rate();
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
    PlayStats::Instance().bossPoints =
        static_cast<int>(std::lround(amount * static_cast<float>(GameTuning::Boss_Score)));
  }
};

// --- landings that count as better ones

struct NormalToPerfectBuff : Buff {
  using Buff::Buff;
  void OnJudging(const NotePoint&, Landing& landing) override {
    if (landing != Landing::Good || !DoLifeCount()) return;
    landing = Landing::Perfect;
    engine().messages->Send(MessageNames::BuffNormalToPerfect);
  }
};

struct PerfectExpandBuff : Buff {
  using Buff::Buff;
  void OnJudging(const NotePoint& note, Landing& landing) override {
    if (landing != Landing::Good || !note.mObject) return;
    const float away =
        BallCtrl::Instance().object().Position().x - note.mObject->object().Position().x;
    if (std::abs(away) <= BlockTrigger::kPerfect * amount) landing = Landing::Perfect;
  }
};

struct BombSafeBuff : Buff {
  using Buff::Buff;
  void OnJudging(const NotePoint& note, Landing& landing) override {
    if (note.Type == StoneKind::Hazard && IsMiss(landing) && DoLifeCount()) Forgive(note, landing);
  }
};

struct NotMissBeforeFirstCheckPointBuff : Buff {
  using Buff::Buff;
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
  void OnJudging(const NotePoint&, Landing&) override {}
  void OnFever(bool on) override {
    if (!on) return;  // its end brings the usual points back
    PlayStats& stats = PlayStats::Instance();
    for (int* points : {&stats.perfectPoints, &stats.goodPoints})
      *points = static_cast<int>(static_cast<float>(*points) * amount);
  }
};

struct FeverGuardBuff : Buff {
  using Buff::Buff;
  void OnJudging(const NotePoint& note, Landing& landing) override {
    if (isInFever && IsMiss(landing) && DoLifeCount()) Forgive(note, landing);
  }
  void OnFever(bool on) override { isInFever = on; }
  bool isInFever = false;
};

// --- the eye goes along with held notes and double ones

struct CameraMoveBuff : Buff {
  using Buff::Buff;
  void OnJudging(const NotePoint& note, Landing& landing) override {
    if (!IsHit(landing)) return;
    CameraMotion& camera = *GameScene::Instance()->object().Get<CameraMotion>();
    switch (note.Type) {
      case StoneKind::LongHead:
        camera.MoveCamera(note.IsLeft() ? CameraMotion::kLeftSide : CameraMotion::kRightSide);
        break;
      case StoneKind::Ride:
        camera.MoveCamera(CameraMotion::kTwoSides);
        break;
      case StoneKind::LongTail:
      case StoneKind::Wall:
        camera.MoveCamera(CameraMotion::kRest);
        break;
      case StoneKind::Wide:
        camera.MoveCamera(CameraMotion::kClick);
        break;
      default:
        break;
    }
    if (isInFever) camera.MoveCamera2(CameraMotion::kClick);
  }
  void OnFever(bool on) override { isInFever = on; }
  void OnRevive() override { OnGameOver(); }
  void OnGameOver() override {
    GameScene::Instance()->object().Get<CameraMotion>()->MoveCamera(CameraMotion::kRest);
  }
  bool isInFever = false;
};

template <class Kind>
std::unique_ptr<Buff> Make(const BuffData& row) {
  return std::make_unique<Kind>(row);
}

}  // namespace

std::unique_ptr<Buff> Buff::Create(int id) {
  static const std::map<int, std::unique_ptr<Buff> (*)(const BuffData&)> kinds{
      {6001, Make<AddReveviHpBuff>},  {6002, Make<AddHitRangeBuff>},
      {6003, Make<AddGoldGetBuff>},   {6005, Make<NormalToPerfectBuff>},
      {6101, Make<BombSafeBuff>},     {6102, Make<BossScoreRateBuff>},
      {6103, Make<CameraMoveBuff>},   {6105, Make<FeverScoreBuff>},
      {6106, Make<FeverTimeBuff>},    {6107, Make<FeverGuardBuff>},
      {6108, Make<ExtraLifeBuff>},    {6109, Make<NotMissBeforeFirstCheckPointBuff>},
      {6110, Make<PerfectExpandBuff>}};
  const auto row = BuffTable::Instance().GetItem(id);
  if (!row) return nullptr;
  const auto kind = kinds.find(id);
  return kind == kinds.end() ? Make<Buff>(*row) : kind->second(*row);
}

}  // namespace skip
