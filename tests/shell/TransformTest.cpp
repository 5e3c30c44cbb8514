/*
 * Checks helpers that move, turn, scale, detach and switch objects in a small hierarchy. The
 * fixture builds a parent and a child whose world and local figures differ, so a helper that mixed
 * up the two spaces would give a wrong number. The helpers hand back the object they changed,
 * which lets the tests nest calls and read the result in one expression.
 */
#include <gmock/gmock.h>

#include "shell/TestGame.h"
#include "shell/util/ComponentUtil.h"
#include "shell/util/TransformUtil.h"

namespace skip {
namespace {

using namespace TransformUtil;

// A thing at (6, 8, 10) of the world, twice as large as authored, on a parent at (1, 2, 3)
// that is twice as large, too.
struct TransformTest : testing::Test {
  TestGame game;
  Object &parent = Object::Create("parent"), &thing = Object::Create("thing", &parent);
  void SetUp() override {
    parent.SetLocalPosition({1, 2, 3});
    parent.SetLocalScale(2);
    // The parent has to be placed and scaled first: this world place then means (2.5, 3, 3.5)
    // locally, as (6 - 1) / 2 = 2.5.
    thing.SetPosition({6, 8, 10});
    thing.SetLocalScale(2);
  }
};

TEST_F(TransformTest, ChangesOnePartOfAPlace) {
  struct Case {
    const char* what;
    Object& (*change)(Object& object, float value);
    Vec3 place;  // in the world
  };
  for (const Case& each : {Case{"SetPosX", SetPosX, {4, 8, 10}},
                           {"SetPosY", SetPosY, {6, 4, 10}},
                           {"SetPosZ", SetPosZ, {6, 8, 4}},
                           {"SetToAxisX", SetToAxisX, {4, 0, 0}},
                           {"SetToAxisY", SetToAxisY, {0, 4, 0}},
                           {"SetToAxisZ", SetToAxisZ, {0, 0, 4}},
                           {"MoveX", MoveX, {10, 8, 10}},
                           {"MoveY", MoveY, {6, 12, 10}},
                           {"MoveZ", MoveZ, {6, 8, 14}},
                           {"SetToLocalAxisX", SetToLocalAxisX, {9, 2, 3}},
                           {"SetToLocalAxisY", SetToLocalAxisY, {1, 10, 3}},
                           {"SetToLocalAxisZ", SetToLocalAxisZ, {1, 2, 11}},
                           {"LocalMoveX", LocalMoveX, {14, 8, 10}},
                           {"LocalMoveY", LocalMoveY, {6, 16, 10}},
                           {"LocalMoveZ", LocalMoveZ, {6, 8, 18}}}) {
    // Put back before each change, since the moves add to the place they find. With the parent at
    // scale 2, LocalMoveX by 4 goes 8 in the world, from 6 to 14, and SetToLocalAxisX to 4 ends at
    // 1 + 4 * 2 = 9.
    thing.SetPosition({6, 8, 10});
    EXPECT_EQ(each.change(thing, 4).Position(), each.place) << each.what;
  }
  EXPECT_EQ(SetLocalPosXY(SetLocalPos(thing, Vec3(5)), {1, 2, 3}).LocalPosition(), Vec3(1, 2, 5));
  EXPECT_EQ(SetScaleX(SetScaleY(thing, 5), 3).LocalScale(), Vec3(3, 5, 2));
  Rect& rect = thing.EnsureRect();
  EXPECT_EQ(SetAnchoredPosX(SetAnchoredPosY(rect, 5), 3).AnchoredPosition(), Vec2(3, 5));
}

TEST_F(TransformTest, TurnsFlat) {
  SetRotation2D(parent, 90);
  for (const auto& [set, read] : {std::pair{-30, -30}, {330, -30}, {180, -180}})
    EXPECT_NEAR(GetRotation2D(SetRotation2D(thing, set)), read, 0.001) << set;
  EXPECT_NEAR(GetRotation2D(SetRotation2D(thing, 30), Space::Self), -60, 0.001);
  EXPECT_NEAR(GetRotation2D(ResetLocalEulerAngles(thing)), 90, 0.001);
}

TEST_F(TransformTest, StandsAloneAfterAReset) {
  SetRotation2D(parent, 90);
  Reset(thing);
  EXPECT_FALSE(HasParent(thing));
  EXPECT_EQ(thing.WorldMatrix(), Mat4(1));
}

TEST_F(TransformTest, SwitchesOnlyWhatIsSeenOtherwise) {
  parent.SetActive(false);
  // Under an inactive parent the thing is out of sight already, so its own flag stays on, and the
  // second check starts from that.
  EXPECT_TRUE(ComponentUtil::HierarchyActive(thing, false).ActiveSelf());
  parent.SetActive(true);
  EXPECT_FALSE(ComponentUtil::HierarchyActive(thing, false).ActiveSelf());
}

}  // namespace
}  // namespace skip
