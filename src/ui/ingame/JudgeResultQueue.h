#pragma once

#include <vector>

#include "engine/core/Component.h"

namespace skip {

class Prototype;
using Template = std::shared_ptr<const Prototype>;

enum class Judgement { None = 0, PREFECT = 1, GOOD = 2 };

// The marks over the road: "Perfect" or "Good" for each landing. At most three
// stand at once; a new one pushes the older ones up and the oldest out, so a
// fast passage stays readable.
class JudgeResultQueue : public Component {
 public:
  void AddNewJudgment(Judgement type);
  void Clear();  // a fall ends all praise

  void OnCreated() override;

  // --- authored
  Template judgmentTemplate;     // its animation has a state for each judgement, and "leave"
  std::vector<float> positions;  // heights, the newest last

 private:
  std::vector<Ref<Object>> queue;  // oldest first; they leave the stage by themselves
};

}  // namespace skip
