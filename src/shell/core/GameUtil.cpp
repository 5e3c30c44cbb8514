/*
 * Compares times for daily and hourly rules, and sets up transforms and particle systems for
 * objects.
 */
#include "shell/core/GameUtil.h"

#include "engine/render/ParticleSystem.h"

namespace skip {

using namespace std::chrono;

bool GameUtil::IsNewerDay(DateTime now, DateTime then) {
  // Counts calendar days, not hours: from 23:59 to 00:01 is a newer day after two minutes, from
  // 00:01 to 23:59 is none.
  return now > then && floor<days>(now) != floor<days>(then);
}
bool GameUtil::IsNewerHour(DateTime now, DateTime then) {
  return now > then && floor<hours>(now) != floor<hours>(then);
}
// Exactly 24 hours are enough.
bool GameUtil::MoreThan24Hour(DateTime now, DateTime then) { return now - then >= days(1); }

void GameUtil::SetTransformToParent(Object& object, Object& parent) {
  object.SetParent(&parent, Keep::Local);
  object.SetLocalScale(1);
  object.SetLocalPosition(Vec3(0));
  object.SetLocalRotation(Quat(1, 0, 0, 0));
}
void GameUtil::ModifyParticleSystemDuration(const Object& object, float seconds) {
  std::vector<ParticleSystem*> found;
  object.CollectBelow(found);
  for (ParticleSystem* particles : found) particles->duration = seconds;
}

}  // namespace skip
