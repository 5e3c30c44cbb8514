#pragma once

#include <vector>

#include "engine/core/Component.h"

namespace skip {

class Text;

// The lives of a song that has some: a drop for each, or, where they have no
// room, one drop and how many are left of how many. A lost one lets its "-1" rise.
class LivesDisplay : public Component {
 public:
  void RefreshHp(int lives, int total);

  // --- authored
  Ref<Object> hpTemplate;  // one life, its child "lit" shown while it is there
  Ref<Text> hpTxt;         // beside a drop that stands for many
  Ref<Text> hpReduceTxt;   // what rises from a lost one

 private:
  void SetReduceHpTxtAni(int lost, Object& from);
  std::vector<Ref<Object>> hpObjs;
  int currentLives = 0;
  int hpReducePopups = 0;  // that rise just now
};

}  // namespace skip
