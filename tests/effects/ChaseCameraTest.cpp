/*
 * Leads a camera behind a moving goal and checks, frame by frame, that its place, its view and its
 * roll follow softly, or at once when the chase time is 0.
 */
#include "effects/camera/ChaseCamera.h"
#include "engine/EngineFixture.h"

namespace skip {
namespace {

TEST_F(EngineTest, AChasingCameraComesAlongAndLeans) {
  Object& goal = Object::Create("goal");
  Object& eye = Object::Create("eye");
  auto& chase = eye.Add<ChaseCamera>();
  chase.MoveTo = &goal;
  chase.currentCameraOffset = {0, 1, 0};
  chase.shakeOffset = {0, 1, 0};
  goal.SetPosition({0, 0, 10});
  Frames(30);
  EXPECT_GT(eye.Position().z, 4);
  EXPECT_LT(eye.Position().z, 9.5f) << "softly";
  Frames(180);
  // The height is the sum of both offsets above the goal: 0 + 1 + 1 = 2.
  EXPECT_NEAR(eye.Position().z, 10, 0.05f);
  EXPECT_NEAR(eye.Position().y, 2, 0.05f);
  chase.ChaseTime = 0;
  goal.SetPosition({3, 0, 10});
  Frames(1);
  EXPECT_EQ(eye.Position(), Vec3(3, 2, 10)) << "at once";

  Object& sight = Object::Create("sight");
  sight.SetPosition({13, 2, 10});
  chase.LookAt = &sight;
  Frames(1);
  EXPECT_NEAR(eye.Forward().x, 1, 1e-4f);

  goal.SetLocalEuler({0, 0, 80});
  chase.ChaseTime = 0.5f;
  chase.RollTo = &goal;
  Frames(30);
  EXPECT_NEAR(eye.Euler().z, 40, 3) << "half of the way";
  Frames(60);
  EXPECT_NEAR(eye.Euler().z, 80, 0.1f);

  // While the chase is off, both objects are moved far away. Had it kept its last place near z 10,
  // one frame would not bring it to 500.
  chase.SetEnabled(false);
  for (Object* far : {&eye, &goal}) far->SetPosition({3, 2, 500});
  chase.SetEnabled(true);
  Frames(1);
  EXPECT_NEAR(eye.Position().z, 500, 0.05f) << "not from where it was led last";
}

}  // namespace
}  // namespace skip
