#pragma once

#include <string>
#include <vector>

#include "engine/core/Component.h"
#include "engine/render/Material.h"

namespace skip {

enum class Landing;

// A line of the colour table, and the materials that it paints.
struct MoodTarget {
  std::string line;
  std::vector<MaterialRef> materials;
};
// Authored as { "line": "material", "another": ["one", "two"] }.
void ReadAuthored(const Authored& from, std::vector<MoodTarget>& to);

// Lets materials of a place follow its moods: an object below it for each line.
class MoodTargets : public Component {
 public:
  std::vector<MoodTarget> paints;
  void OnCreated() override;
};

// Lets the object's record answer landings: a perfect one makes it shine for a moment,
// any other lets it fade until the next perfect one.
class LandingLook : public Component {
 public:
  void OnCreated() override;

 private:
  void Answer(Landing landing);
};

}  // namespace skip
