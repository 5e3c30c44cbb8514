/*
 * Checks that a debug command is registered for its group just while the guest that brings it is
 * awake.
 */
#include "engine/EngineFixture.h"
#include "engine/core/Prototype.h"
#include "shell/debug/Commands.h"

namespace skip {
namespace {

TEST_F(EngineTest, ADevelopersWordSleepsWithItsGuest) {
  EXPECT_TRUE(RegisteredCommand::In("bombs").empty());
  engine().templates->guests = {"bosses"};
  EXPECT_EQ(RegisteredCommand::In("bombs").size(), 1u);
}

}  // namespace
}  // namespace skip
