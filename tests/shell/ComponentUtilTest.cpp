/*
 * Builds a small tree of objects to check that collider lookups stop at direct children and that
 * switching one object leaves the others' own flags alone.
 */
#include <gtest/gtest.h>

#include "shell/TestGame.h"
#include "shell/util/ComponentUtil.h"

namespace skip {
namespace {

TEST(ComponentUtilTest, KnowsAnObjectsOwnChildrenAndWhatIsSeen) {
  using namespace ComponentUtil;
  TestGame game;
  Object& house = Object::Create("house");
  Object& door = Object::Create("door", &house);
  Object& lock = Object::Create("lock", &door);
  auto& deep = lock.Add<Collider>();
  EXPECT_FALSE(GetComponentInChild<Collider>(house)) << "not of those further down";
  auto& near = door.Add<Collider>();
  auto& second = Object::Create("window", &house).Add<Collider>();
  EXPECT_EQ(GetComponentInChild<Collider>(house), &near);
  EXPECT_EQ(GetComponentsInChild<Collider>(house), (std::vector{&near, &second}));

  // The same object comes back, so calls can be chained.
  EXPECT_EQ(&EnableCollider(lock, false), &lock);
  EXPECT_FALSE(deep.IsEnabled());
  EnableCollider(house, true);  // has none

  // With its parent off, door is already out of sight, so ActiveGO leaves its own flag on; once
  // house is back, the same call turns it off.
  house.SetActive(false);
  ActiveGO(door, false);
  EXPECT_TRUE(door.ActiveSelf()) << "it was not to be seen anyway";
  house.SetActive(true);
  ActiveGO(door, false);
  EXPECT_FALSE(door.ActiveSelf());
}

}  // namespace
}  // namespace skip
