/*
 * Keeps looks and particles in step with the song by asking GameScene in each frame. One component
 * passes the elapsed time on to a material property, the other pauses and resumes particles;
 * without a GameScene both leave things as they are.
 */
#include "effects/places/SongSync.h"

#include "engine/core/Registered.h"
#include "engine/render/ParticleSystem.h"
#include "gameplay/song/GameScene.h"

namespace skip {

static const Registered<MaterialSongTime> registeredTime{
    "MaterialSongTime", {Field("propertyName", &MaterialSongTime::propertyName)}};
static const Registered<ParticlePauseSync> registeredPause{"ParticlePauseSync"};

// Laid over the material, which others share and which the moods repaint.
void MaterialSongTime::OnFrame() {
  const GameScene* song = GameScene::Instance();
  auto* look = object().Get<Drawable>();
  if (song && look) look->Overrides().Set(propertyName, static_cast<float>(song->mPassedTime));
}

void ParticlePauseSync::OnStarted() { syncedParticle = object().Get<ParticleSystem>(); }

void ParticlePauseSync::OnFrame() {
  const GameScene* song = GameScene::Instance();
  // Acts only when the two differ, so Play and Pause are called at a change and not in each frame.
  if (!song || !syncedParticle || song->IsPlaying() == syncedParticle->IsPlaying()) return;
  if (song->IsPlaying())
    syncedParticle->Play(/*withBelow=*/false);
  else
    syncedParticle->Pause(/*withBelow=*/false);
}

}  // namespace skip
