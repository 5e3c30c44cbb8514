/*
 * Gathers perfect landings in a gauge and, when it is full, raises the points of landings and
 * recolours the scene for a limited time. Landing messages reach Hear, which fills the gauge
 * through Fill or, while the glow is on, spawns a burst instead. Fill starts DoFever at the full
 * count, OnFrame runs the time down, and End puts everything back. Points and light belong to
 * shared objects, so each way out of a run has to come through End.
 */
#include "guests/fever/Fever.h"

#include <algorithm>

#include "data/state/GameState.h"
#include "effects/colors/ColorController.h"
#include "engine/core/Engine.h"
#include "engine/core/Messages.h"
#include "engine/core/Pool.h"
#include "engine/core/Registered.h"
#include "engine/core/World.h"
#include "gameplay/SongPieces.h"
#include "gameplay/ball/BallCtrl.h"
#include "gameplay/notes/NotePoint.h"
#include "gameplay/road/BlockTrigger.h"
#include "gameplay/song/GameScene.h"
#include "gameplay/song/PlayStats.h"
#include "shell/GameConst.h"
#include "shell/GameTuning.h"
#include "shell/MessageNames.h"
#include "shell/debug/Commands.h"
#include "shell/util/VectorUtil.h"

namespace skip {

static const Registered<Fever> registered{"Fever"};
static const RegisteredCommand gauge{54, "embers", [](int landings) {
                                       auto* fever = engine().world->FindComponent<Fever>();
                                       // A count above the need is ignored here, though Fill would
                                       // clamp it and start the glow.
                                       if (fever && landings <= GameTuning::Fever_Need_Perfect_Num)
                                         fever->Fill(landings);
                                     }};

namespace {

constexpr int kPerfect = 200, kGood = 100;  // points of a landing
constexpr int kWithoutGemBursts = 1;        // a test of developers

// Dark stays dark, what is bright turns rose and gold; the place is still itself.
Color Glowing(const Color& color) {
  constexpr Color kDark{0.09f, 0.02f, 0.2f}, kRose{0.93f, 0.25f, 0.5f}, kGold{1, 0.83f, 0.47f};
  const float light = Clamp01(0.3f * color.r + 0.59f * color.g + 0.11f * color.b);
  // Each half of the brightness has its own blend: 0.25 lies midway between dark and rose, 0.75
  // midway between rose and gold.
  const bool low = light < 0.5f;
  const Color &from = low ? kDark : kRose, &to = low ? kRose : kGold;
  const float part = low ? light * 2 : light * 2 - 1;
  const auto mix = [part](float own, float low, float high) {
    // 68 parts in a hundred come from the blend and the rest from the own colour, which keeps
    // places distinct.
    return Lerp(own, Lerp(low, high, part), 0.68f);
  };
  return {mix(color.r, from.r, to.r), mix(color.g, from.g, to.g), mix(color.b, from.b, to.b),
          color.a};
}

}  // namespace

void Fever::OnCreated() {
  Messages& messages = *engine().messages;
  messages.Listen(MessageNames::LevelPopText, *this,
                  [this](int, Landing landing) { Hear(landing); });
  messages.Listen(MessageNames::LevelJudging, *this, [this](const NotePoint& note, Landing&) {
    // Hear reads this flag when the landing's text pops up, so the judging message has to come
    // before that one.
    onGems = note.Traits().Has(StoneTraits::Gems);
  });
  for (const auto& over : {MessageNames::LevelStart, MessageNames::LevelRevive})
    messages.Listen(over, *this, &Fever::End);
  messages.Listen(MessageNames::RunSettled, *this, [this] { End(); });
}

void Fever::Hear(Landing landing) {
  const bool perfect = landing == Landing::Perfect;
  if (IsOn() && (perfect || landing == Landing::Good)) {
    if (onGems && gameState().Tests(kWithoutGemBursts)) return;
    const Vec3 at = BallCtrl::Instance().object().Position();
    const Template effect = engine().templates->Load(onGems ? "song/effects/Fever2_HitEffect"
                                                            : "song/effects/Fever_HitEffect");
    Object* burst = engine().pool->Spawn(effect, nullptr, VectorUtil::ChangeY(at, 0));
    auto* look = burst ? burst->Get<PlayHitEffect>() : nullptr;
    if (look) perfect ? look->PlayAnim() : look->ResetState();
    return;
  }
  // Other landings leave the gauge as it stands, so the perfect ones need not follow each other.
  if (perfect && !IsOn()) Fill(perfectNum + 1);
}

void Fever::Fill(int landings) {
  // The clamp keeps the rate within 0 to 100 and lets the test for equality below catch a count
  // that overshoots. With a need of 30, 15 landings send 50.
  perfectNum = std::clamp(landings, 0, GameTuning::Fever_Need_Perfect_Num);
  engine().messages->Send(MessageNames::LevelFeverRate, 100.0f * static_cast<float>(perfectNum) /
                                                            GameTuning::Fever_Need_Perfect_Num);
  if (perfectNum == GameTuning::Fever_Need_Perfect_Num) DoFever();
}

void Fever::DoFever() {
  // A time above zero is what IsOn tests, so this line switches the glow on; filling the gauge
  // again meanwhile restarts the time.
  left = gameTuning().Fever_Time;
  PlayStats::Instance().perfectPoints = kPerfect;
  PlayStats::Instance().goodPoints = kGood;
  if (ColorController* colors = ColorController::Instance()) colors->BeginLight(Glowing);
  GameScene& song = *GameScene::Instance();
  song.sounds.Add(GameConst::Sound_Fever, song.mPassedTime);  // with the landing that brings it
  engine().messages->Send(MessageNames::LevelFeverPop);
}

void Fever::OnFrame() {
  const GameScene* song = GameScene::Instance();
  // Time stands still while the song is not playing, so a pause costs nothing of the glow.
  if (!IsOn() || !song || !song->IsPlaying()) return;
  left -= engine().clock.FrameTime();
  // Returning here lets the 0 sent by End be the last rate, with no negative one after it.
  if (left <= 0) return End();
  engine().messages->Send(MessageNames::LevelFeverRate, 100 * left / gameTuning().Fever_Time);
}

// Runs at each start and revival too, glow or not, so it sets fixed values rather than undoing
// what DoFever did.
void Fever::End() {
  perfectNum = 0;
  left = 0;
  PlayStats::Instance().perfectPoints = GameTuning::HitPrefectScore;
  PlayStats::Instance().goodPoints = GameTuning::HitGoodScore;
  if (ColorController* colors = ColorController::Instance()) colors->EndLight();
  engine().messages->Send(MessageNames::LevelFeverRate, 0);
}

}  // namespace skip
