#pragma once

#include "engine/core/Component.h"

namespace skip {

// Starts what a scene does. It sees to it that the game gets ready, covers the
// scene until then, and closes what the scene before has left open.
class SceneBase : public Component {
 public:
  void OnCreated() override { Initialize(); }
  void OnStarted() override;

 protected:
  virtual void Initialize();
  // The scene's own work. At its end it calls this one: the scene may be seen.
  virtual Sequence SceneInitSequence();

 private:
  Sequence Start();
};

}  // namespace skip
