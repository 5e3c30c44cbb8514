/*
 * Restarts a place's own show when the ChangeAnima event comes: the "cross" animation at one
 * place, particle systems and an echoing sound at another. Other places do nothing, and neither
 * does a place while the colour controller has its other light.
 */
#include "effects/places/SectionShow.h"

#include "data/state/GameState.h"
#include "data/tables/PlaceNumbers.h"
#include "data/tables/SmallTables.h"
#include "effects/colors/ColorController.h"
#include "effects/places/SceneSounds.h"
#include "engine/core/Object.h"
#include "engine/core/Registered.h"
#include "engine/render/ParticleSystem.h"
#include "shell/core/EventBus.h"

namespace skip {

static const Registered<SectionShow> registered{
    "SectionShow",
    {Field("sceneAnimator", &SectionShow::sceneAnimator),
     Field("sceneProp", &SectionShow::sceneProp)}};

void SectionShow::OnCreated() {
  EventBus::Subscribe(EventNames::ChangeAnima, *this, &SectionShow::PlayAnim);
}

void SectionShow::PlayAnim(float Speed) {
  const ColorController* colors = ColorController::Instance();
  if (colors && colors->HasOtherLight()) return;  // which is a show of its own
  const int place = gameState().sceneId;
  if (place == PlaceNumbers::Ferry && sceneAnimator) {
    // The event's number works as a length, not a rate: 2 plays at half speed, 0.5 at double. Zero
    // would divide by nothing and means normal speed.
    sceneAnimator->speed = Speed == 0 ? 1 : 1 / Speed;
    sceneAnimator->Play("cross");
  }
  if (place != PlaceNumbers::FestiveHarbour || !sceneProp) return;
  const auto row = SceneTable::Instance().GetItem(place);
  std::vector<ParticleSystem*> rockets;
  sceneProp->CollectBelow(rockets, true);
  // The lifetimes come from the place's table row and are set before the prop goes off and on, so
  // that the new start already has them.
  for (ParticleSystem* rocket : rockets)
    rocket->lifetime = {static_cast<float>(row->MinFireworkTime),
                        static_cast<float>(row->MaxFireworkTime)};
  sceneProp->SetActive(false);
  sceneProp->SetActive(true);
  if (auto* echo = object().Get<DelayedSound>()) echo->Play();
}

}  // namespace skip
