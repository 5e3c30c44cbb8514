/*
 * Lets one listener throw at the third of five jumps and checks that all five notes are still
 * judged and the settlement screen opens at the end.
 */
#include "SongFixture.h"
#include "shell/core/EventBus.h"

namespace skip {
namespace {

struct Faulty : Mortal {
  void OnJump(float) {
    if (++jumps == 3) throw std::runtime_error("a fault of one listener");
  }
  int jumps = 0;
};

TEST_F(SongTest, AFaultInOneListenerLeavesTheSongAlone) {
  Faulty faulty;
  Load({Note(1), Note(1.5f), Note(2), Note(2.5f), Note(3)});
  EventBus::Subscribe(EventNames::JumpTime, faulty, &Faulty::OnJump);
  Start();
  Play(5);
  EXPECT_EQ(judged.size(), 5u);
  EXPECT_TRUE(ScreenStandIn<SettlementWndNew>::Get().open);
}

}  // namespace
}  // namespace skip
