#include "gameplay/SongFixture.h"
#include "shell/prefs/Saved.h"

namespace skip {
namespace {

TEST_F(SongTest, EachLandingBringsAFragmentThatTheResultKeeps) {
  engine().templates->guests = {"cards"};
  Load({Note(1), Note(1.5f), Note(2)});
  Start();
  Play(3);
  engine().messages->Send(MessageNames::RunSettled, 3);
  EXPECT_EQ(Saved<int>("cardFragment", 0), 3);
}

}  // namespace
}  // namespace skip
