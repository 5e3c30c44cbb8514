#pragma once

#include <vector>

#include "engine/core/Component.h"

namespace skip {

class Prototype;
using Template = std::shared_ptr<const Prototype>;

enum class Judgement { PREFECT, GOOD };

// The marks over the road: "Perfect" or "Good" for each landing. The same word
// again lets its mark pulse; another one pushes the older ones up, and of more
// than three the oldest out. So a fast passage stays readable.
class JudgeResultQueue : public Component {
 public:
  void AddNewJudgment(Judgement type);
  void Clear();  // a fall ends all praise

  void OnCreated() override;

  // --- authored
  Template judgmentTemplate;     // its animation has a state for each judgement, and "leave"
  std::vector<float> positions;  // heights, the newest last

 private:
  static void Pulse(Object& mark, Judgement type);

  std::vector<Ref<Object>> queue;  // oldest first; they leave the stage by themselves
};

}  // namespace skip
