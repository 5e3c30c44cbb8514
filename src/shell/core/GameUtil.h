#pragma once

#include "engine/core/Object.h"
#include "shell/util/DateTime.h"

namespace skip {

// Small rules that several rooms share.
class GameUtil {
 public:
  // --- daily rules: `now` is the local time, `then` a saved one. A clock that
  // was set back brings no new day until it has caught up.
  static bool IsNewerDay(DateTime now, DateTime then);
  static bool IsNewerHour(DateTime now, DateTime then);
  static bool MoreThan24Hour(DateTime now, DateTime then);

  // A count that is kept in disguise.
  static int CodeIntData(int value) { return value * 10 + 5; }
  static int DecodeIntData(int coded) { return (coded - 5) / 10; }

  static void ChangeChildrenLayer(Object& object, int layer) { object.SetLayerOfAll(layer); }
  // Exactly on its new parent, at scale 1.
  static void SetTransformToParent(Object& object, Object& parent);
  // Of one round, for all particles of the object and of what is active below it.
  static void ModifyParticleSystemDuration(const Object& object, float seconds);
};

}  // namespace skip
