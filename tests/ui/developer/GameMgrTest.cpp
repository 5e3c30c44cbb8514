/*
 * Plays a built-in song on a road made from the smallest possible templates and follows the ball
 * to the end. Times turn into places at 12 units a second, so the expected numbers can be worked
 * out from the times of the blocks. The first part checks where stones and air blocks are laid,
 * the second what is removed, what is added and where the camera and the ball end up.
 */
#include "engine/EngineFixture.h"
#include "ui/developer/GameMgr.h"

namespace skip {
namespace {

TEST_F(EngineTest, ABuiltInRoadIsHoppedAlongThroughWhatHangsOnItsArcs) {
  package.Write("templates/thing.json", R"({ "name": "thing" })");
  package.Write("templates/demo.json", R"({
    "name": "demo",
    "GameMgr": { "stone": "thing", "airBlock": "thing", "ball": "ball", "camera": "camera",
                 "groundRoot": "ground", "airRoot": "air" },
    "children": [{ "name": "ball" }, { "name": "camera", "at": [0, 8, -9] },
                 { "name": "ground" }, { "name": "air" }] })");
  Restart();
  Object& demo = engine().templates->Load("demo")->Instantiate();
  Frames(1);
  const Object& stones = *demo.Find("ground");
  const Object& air = *demo.Find("air");
  const Object& ball = *demo.Find("ball");
  // Time times 12: the stone at 0.84 s lies at 10.08 and the one at 2.2 s at 26.4.
  const float expected[] = {10.08f, 26.4f, 34.32f, 42.36f, 50.52f, 58.32f};
  ASSERT_EQ(stones.ChildCount(), 6);
  for (int i = 0; i < 6; ++i) EXPECT_NEAR(stones.Child(i).Position().z, expected[i], 1e-4f);

  // The first air block hangs at 1.5 s, on the arc from the stone at 0.84 s to that at 2.2 s.
  ASSERT_EQ(air.ChildCount(), 3);
  const Vec3 first = air.Child(0).Position();
  EXPECT_NEAR(first.z, 18, 1e-4f);
  EXPECT_NEAR(first.y, 5.899f, 1e-3f);
  while (ball.Position().z < first.z) Frames(1);
  // In a frame of 1/60 s the ball goes 0.2 units along the road, so in the first frame past the
  // block it is still this near.
  EXPECT_LT(glm::distance(ball.Position(), first), 0.25f);

  float last = 0;  // stone
  for (const Block& block : BuiltInSong::data().blocks) {
    if (block.index == Block::Air || block.index == Block::Ring) continue;
    // At 12 units a second 0.6 s are 7.2 units of road.
    EXPECT_GT(block.zTime - last, 0.6f) << "stones lie within each other at " << last;
    last = block.zTime;
  }

  // What has been passed goes, and the road never ends before the song does.
  Frames(60 * 20);
  EXPECT_EQ(air.ChildCount(), 0);
  EXPECT_GT(stones.Child(stones.ChildCount() - 1).Position().z, ball.Position().z + 30);
  EXPECT_LT(stones.ChildCount(), 10);
  // The camera began 9 units behind the ball and trails by another 12 / 3 = 4, which makes 13.
  EXPECT_NEAR(demo.Find("camera")->Position().z, ball.Position().z - 9 - 12 / 3.0f, 0.2f);
  // With the 20 s before, this goes beyond the 212 s at which the ball comes to rest.
  Frames(60 * 200);
  EXPECT_NEAR(ball.Position().z, 212 * 12, 1e-2f) << "it rests on the last stone";
}

}  // namespace
}  // namespace skip
