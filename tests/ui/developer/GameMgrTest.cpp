#include "engine/EngineFixture.h"
#include "ui/developer/GameMgr.h"

namespace skip {
namespace {

TEST_F(EngineTest, ABuiltInRoadHangsItsAirBlocksOnTheArcsBetweenItsStones) {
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
  ASSERT_EQ(stones.Children().size(), 6);
  const float expected[] = {10.08f, 26.4f, 34.32f, 42.36f, 50.52f, 58.32f};
  for (int i = 0; i < 6; ++i) EXPECT_NEAR(stones.Child(i).Position().z, expected[i], 1e-4f);

  ASSERT_EQ(air.Children().size(), 3);
  EXPECT_NEAR(air.Child(0).Position().z, 18, 1e-4f);
  EXPECT_NEAR(air.Child(0).Position().y, 5.899f, 1e-3f);
  const float way = 0.66f / 1.36f;
  EXPECT_NEAR(air.Child(0).Position().x,
              Lerp(stones.Child(0).Position().x, stones.Child(1).Position().x, way), 1e-4f);

  // Behind the last stone nobody hops, so nothing hangs there.
  demo.Find("ball")->SetPosition({0, 0, 20});
  Frames(300);
  EXPECT_EQ(air.Children().size(), 5);
  EXPECT_NEAR(demo.Find("camera")->Position().z, 11, 0.01f);
}

}  // namespace
}  // namespace skip
