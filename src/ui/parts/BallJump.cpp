#include "ui/parts/BallJump.h"

#include "engine/core/Engine.h"
#include "engine/core/Registered.h"

namespace skip {

static const Registered<BallJump> registered{
    "BallJump",
    {Field("isJump", &BallJump::isJump), Field("jumpTime", &BallJump::jumpTime),
     Field("AriG", &BallJump::AriG)}};

void BallJump::SetJump(bool jumps) {
  if (!std::exchange(isJump, jumps) || jumps) return;
  if (ground) object().SetLocalY(*std::exchange(ground, {}));
  jumpClock = 0;  // the next hop begins on the ground
}

void BallJump::OnFrame() {
  if (!isJump) return;
  if (!ground) ground = object().LocalPosition().y;
  jumpClock += engine().clock.FrameTime();
  if (jumpClock >= jumpTime) jumpClock = 0;  // it touches down in this frame, whatever its length
  const float gravity = AriG / (1.6f + jumpTime * jumpTime);
  const float height = gravity / 2 * jumpClock * (jumpTime - jumpClock);
  object().SetLocalY(*ground + height);
}

}  // namespace skip
