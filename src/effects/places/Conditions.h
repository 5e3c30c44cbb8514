#pragma once

#include <vector>

#include "engine/core/Object.h"

namespace skip {

// Things that are there only under some condition; each looks once, when it is
// created or shown. What thins out the picture on small machines comes first;
// LowLevel.h has more of it.

class LowPhoneOff : public Component {  // gone with so many gigabytes or fewer
 public:
  int level = 3;
  void OnCreated() override;
};

class MemoryLevelOff : public Component {
 public:
  int G = 99;  // usually gone everywhere
  void OnCreated() override;
};

class PhoneActiveByG : public Component {  // there up to this level of machine, or above it
 public:
  bool reverse = false;
  int level = 3;
  void OnStarted() override;
};

// --- by place, season and run

class SceneActive : public Component {  // gone in the two places whose trait is emptiness
 public:
  void OnEnabled() override;
};

// Of its first child's parts "seaPoint" is seen on the open sea, and "landPoint" elsewhere.
class SeaSceneShowPoint : public Component {
 public:
  void OnEnabled() override;
};

class SceneVariantSwitch : public Component {  // one of several, as the developer panel says
 public:
  std::vector<Ref<Object>> Obj;  // none authored: all children
  void SetObj();
  void OnCreated() override;
};

enum class FestivalType { None = 0, Christmas = 1, Halloween = 2 };
class ImportantFestivals : public Component {
 public:
  FestivalType type = FestivalType::None;
  void OnEnabled() override;
};

class FPStest : public Component {  // gone while its number is on the developer's test list
 public:
  int ID = -1;
  void OnEnabled() override;
};

class ShowNewTrail : public Component {  // there when the combo stands at its effects
 public:
  void OnCreated() override;
};

class SuDuXian : public Component {  // lines of wind, while the run is on
 public:
  Ref<Object> Obj;
  void ChangeGamePos();
  void OnCreated() override;
};

}  // namespace skip
