#include "effects/colors/MoodTargets.h"

#include "effects/colors/MaterialColorRecord.h"
#include "engine/core/Registered.h"
#include "engine/render/MeshRenderer.h"

namespace skip {

static const Registered<MoodTargets> registered{"MoodTargets",
                                                {Field("paints", &MoodTargets::paints)}};

void ReadAuthored(const Authored& from, std::vector<MoodTarget>& to) {
  to.clear();
  for (const std::string& line : from.Members()) {
    const Authored materials = from.Member(line);
    MoodTarget& target = to.emplace_back(MoodTarget{line, {}});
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
    follower.SetActive(true);
  }
}

}  // namespace skip
