/*
 * Makes scenery swell to the beat and calms the ground of a song. Accent and beat events both end
 * in Pulse, which scales up and back from the size taken at creation. The two share
 * lastAccentTime, through which an accent silences a plain beat that follows at once.
 */
#include "effects/places/BeatScenery.h"

#include "data/state/GameState.h"
#include "data/tables/SongData.h"
#include "engine/core/Messages.h"
#include "engine/core/Registered.h"
#include "engine/core/Tween.h"
#include "gameplay/song/GameScene.h"
#include "shell/MessageNames.h"
#include "shell/core/EventBus.h"

namespace skip {

template <>
inline constexpr EnumName<EHitBPMDisplayObj> kEnumNames<EHitBPMDisplayObj>[] = {
    {"Yun", EHitBPMDisplayObj::Yun},
    {"FangZi", EHitBPMDisplayObj::FangZi},
    {"Yu", EHitBPMDisplayObj::Yu},
    {"Chuan", EHitBPMDisplayObj::Chuan}};

static const Registered<HitBPMDisplay> registeredDisplay{
    "HitBPMDisplay", {Field("eHitBPMDisplayObj", &HitBPMDisplay::eHitBPMDisplayObj)}};
static const Registered<AccentDisplay> registeredAccent{
    "AccentDisplay",
    {Field("Ground", &AccentDisplay::Ground), Field("TopSpacing", &AccentDisplay::TopSpacing)}};

namespace {
constexpr float kAccentCovers = 0.1f;  // a beat so soon after an accent adds nothing
constexpr float kCalm = 0.385f;

struct Swelling {
  float accent, beat;
};
// Indexed by the value of EHitBPMDisplayObj, so the rows must stay in the order of that enum, and
// a new kind needs a row here.
constexpr Swelling kSwellings[] = {{1.5f, 1.05f}, {1.5f, 1.05f}, {1.4f, 1.1f}, {1.1f, 1.05f}};
}  // namespace

void HitBPMDisplay::OnCreated() {
  baseScale = object().LocalScale();
  EventBus::Subscribe(EventNames::Accent, *this, &HitBPMDisplay::Accent);
  EventBus::Subscribe(EventNames::HitBPMLine, *this, &HitBPMDisplay::HitBPMLine);
  EventBus::Subscribe(EventNames::restoration, *this, &HitBPMDisplay::restoration);
  engine().messages->Listen(MessageNames::LevelGoBack, *this, [this](float) { restoration(); });
}

// Out of the pool it may come into another song.
void HitBPMDisplay::OnEnabled() {
  // Half a beat, so that swelling and shrinking together last one beat. Without a usable tempo the
  // former duration stays.
  const auto& song = gameState().playSong;
  if (song && song->BPM > 0) pulseDuration = 60 / song->BPM / 2;
}

void HitBPMDisplay::Accent(float) {
  if (const GameScene* song = GameScene::Instance()) lastAccentTime = song->mPassedTime;
  Pulse(true);
}

void HitBPMDisplay::HitBPMLine(bool isAccent) {
  const GameScene* song = GameScene::Instance();
  // After an accent at 10.00 a plain beat at 10.05 is dropped and one at 10.20 counts. This is why
  // restoration clears the time: if the song's clock went back to 5 while 90 was remembered, the
  // difference of -85 would silence plain beats until 90.1.
  if (isAccent || !song || song->mPassedTime - lastAccentTime >= kAccentCovers) Pulse(isAccent);
}

void HitBPMDisplay::Pulse(bool isAccent) {
  const Swelling& swelling = kSwellings[static_cast<int>(eHitBPMDisplayObj)];
  const float factor = isAccent ? swelling.accent : swelling.beat;
  const bool onlyUp = eHitBPMDisplayObj == EHitBPMDisplayObj::FangZi;
  // Both tweens aim at multiples of baseScale, not of the present scale, so pulses that follow
  // closely do not add up. The second waits until the first is done.
  ScaleTo(object(), baseScale * (onlyUp ? Vec3(1, factor, 1) : Vec3(factor)), pulseDuration);
  ScaleTo(object(), baseScale, pulseDuration).Delay(pulseDuration);
}

void AccentDisplay::OnCreated() {
  EventBus::Subscribe(EventNames::InitSceneColor, *this, &AccentDisplay::InitSceneColor);
}

void AccentDisplay::InitSceneColor() {
  if (Ground && TopSpacing) Ground->Overrides().Set("calm", kCalm);
}

}  // namespace skip
