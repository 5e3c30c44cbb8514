/*
 * Answers judged landings with effects at the ball and a wave on the main camera. OnCreated checks
 * the place, gives the wave its material and listens for LevelJudging; Answer then reads the
 * traits of the stone.
 */
#include "effects/places/OpenSea.h"

#include "data/state/GameState.h"
#include "data/tables/PlaceNumbers.h"
#include "effects/camera/RoadCamera.h"
#include "engine/core/Engine.h"
#include "engine/core/Pool.h"
#include "engine/core/Registered.h"
#include "engine/render/Renderer.h"
#include "gameplay/ball/BallCtrl.h"
#include "gameplay/notes/NotePoint.h"
#include "shell/MessageNames.h"

namespace skip {

static const Registered<OpenSea> registered{
    "OpenSea", {Field("spray", &OpenSea::spray), Field("sound", &OpenSea::sound)}};

namespace {
ScreenWaveEffect* FindWave() {
  const Camera* camera = Camera::Main();
  return camera ? camera->object().Get<ScreenWaveEffect>() : nullptr;
}
}  // namespace

void OpenSea::OnCreated() {
  // In other places nothing is listened for, so the component stays idle.
  if (gameState().sceneId != PlaceNumbers::OpenSea) return;
  if (ScreenWaveEffect* wave = FindWave())
    wave->material = engine().renderer->materials.Load("ScreenWave");
  engine().messages->Listen(MessageNames::LevelJudging, *this,
                            [this](const NotePoint& note, Landing&) { Answer(note); });
}

void OpenSea::Answer(const NotePoint& note) {
  const BallCtrl* ball = BallCtrl::Find();
  if (!ball) return;
  const StoneTraits& stone = note.Traits();
  // Both templates are spawned from the pool at the ball's place, with no parent.
  if (stone.hop == StoneHop::Led || stone.hop == StoneHop::Around)
    for (const Template& answer : {spray, sound})
      engine().pool->Spawn(answer, nullptr, ball->object().Position());
  ScreenWaveEffect* wave = FindWave();
  // This is asked apart from the hop, so one stone can bring both spray and wave.
  if (wave && stone.Has(StoneTraits::BeginsPart)) wave->Wave();
}

}  // namespace skip
