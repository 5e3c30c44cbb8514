/*
 * Ties materials and landings to MaterialColorRecord components. ReadAuthored turns authored
 * members into targets, and MoodTargets makes a child object for each target, with a renderer that
 * holds the materials and a record that holds the name of the line. LandingLook drives the record
 * on its own object from the LevelPopText message.
 */
#include "effects/colors/MoodTargets.h"

#include "effects/colors/MaterialColorRecord.h"
#include "engine/core/Engine.h"
#include "engine/core/Messages.h"
#include "engine/core/Registered.h"
#include "engine/core/Schedule.h"
#include "engine/render/MeshRenderer.h"
#include "gameplay/road/BlockTrigger.h"
#include "shell/MessageNames.h"

namespace skip {

static const Registered<MoodTargets> registered{"MoodTargets",
                                                {Field("paints", &MoodTargets::paints)}};
static const Registered<LandingLook> registeredLook{"LandingLook"};

void ReadAuthored(const Authored& from, std::vector<MoodTarget>& to) {
  to.clear();
  for (const std::string& line : from.Members()) {
    const Authored materials = from.Member(line);
    MoodTarget& target = to.emplace_back(MoodTarget{line, {}});
    // Both calls go to other overloads, for one material or for a list, so a lone name ends up as
    // a list of one.
    if (materials.IsText())
      ReadAuthored(materials, target.materials.emplace_back());
    else
      ReadAuthored(materials, target.materials);
  }
}

void MoodTargets::OnCreated() {
  for (const MoodTarget& target : paints) {
    Object& follower = Object::Create(target.line, &object());
    follower.SetActive(false);  // until it knows what it paints
    follower.Add<MeshRenderer>().materials = target.materials;
    follower.Add<MaterialColorRecord>().colorChangeId = target.line;
    // Activation comes last, when both the materials and colorChangeId are in place.
    follower.SetActive(true);
  }
}

void LandingLook::OnCreated() {
  engine().messages->Listen(MessageNames::LevelPopText, *this,
                            [this](int, Landing landing) { Answer(landing); });
}

// The object must carry a MaterialColorRecord, as it is used without a test.
void LandingLook::Answer(Landing landing) {
  constexpr float kShines = 0.3f;  // seconds
  if (!IsActiveAndEnabled()) return;
  // Drops the pending end of an earlier shine. With perfect landings at 0 and 0.2 seconds, the
  // first call would otherwise end the second shine at 0.3 instead of 0.5.
  CancelCalls();
  const Ref<MaterialColorRecord> record = object().Get<MaterialColorRecord>();
  record->ChangeTex(1, landing == Landing::Perfect);
  if (landing == Landing::Perfect) In(kShines, [record] { record->ModifyTex(0, false); });
}

}  // namespace skip
