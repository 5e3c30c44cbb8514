/*
 * Checks that two overlapping colliders report a new contact after either of them was switched off
 * and on, whichever object is the older.
 */
#include "engine/EngineFixture.h"
#include "engine/core/Collider.h"

namespace skip {
namespace {

class Feeler : public Component, public ContactTaker {
 public:
  int met = 0;
  void OnContactBegin(Collider&) override { ++met; }
};
const Registered<Feeler> registeredFeeler{"Feeler"};

// Whoever of the two it is that was away.
TEST_F(EngineTest, BoxesMeetAnewWhenOneIsSwitchedOnAgain) {
  Feeler& older = Object::Create("older").Add<Feeler>();
  Feeler& younger = Object::Create("younger").Add<Feeler>();
  // Neither object is moved, so both boxes lie at the same place and overlap.
  for (Feeler* feeler : {&older, &younger}) feeler->object().Add<Collider>();
  Frames(5);
  EXPECT_EQ(older.met, 1);
  for (Feeler* away : {&younger, &older}) {
    auto& box = *away->object().Get<Collider>();
    box.SetEnabled(false);
    Frames(5);
    box.SetEnabled(true);
    Frames(5);
  }
  // One first meeting and one for each of the two returns make three, on both sides.
  EXPECT_EQ(older.met, 3);
  EXPECT_EQ(younger.met, 3);
}

}  // namespace
}  // namespace skip
