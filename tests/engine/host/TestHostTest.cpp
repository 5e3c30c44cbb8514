/*
 * Checks that a game in the test host can be repeated: its chance follows the seed, and its clock
 * follows the frames that are run, also under a pause. A date that cannot be read is refused at
 * once.
 */
#include <gmock/gmock.h>

#include "engine/TemporaryFolder.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/Object.h"
#include "engine/core/Registered.h"
#include "engine/files/Files.h"
#include "engine/files/Preferences.h"
#include "engine/host/TestHost.h"

namespace skip {
namespace {

// Plays a note of chance at every tenth frame.
struct Player : Component {
  void OnFrame() override {
    if (engine().clock.FrameNumber() % 10 != 0) return;
    const float height = engine().random.Unit();
    // 4000 samples at 48000 a second last a twelfth of a second. They all have the random height,
    // so another seed changes the recorded samples.
    object().Get<AudioSource>()->PlayOnce(
        Clip::FromSamples("note", 1, 48000, std::vector<float>(4000, height)), 0.5f);
    engine().preferences->Set("height", height);
  }
};
const Registered<Player> registeredPlayer{"TestHostPlayer"};

void StartPlayer(Engine&) {
  Object& player = Object::Create("player");
  player.Add<AudioSource>();
  player.Add<Player>();
}

// Makes a new host for each call, so nothing but the seed differs between two recordings. The
// bytes are read before the folder goes with the end of the function.
Bytes SoundOf(std::uint64_t seed) {
  const TemporaryFolder folder;
  TestHost::Options options;
  options.graphics = false;
  options.seed = seed;
  TestHost host(options);
  host.Start(StartPlayer);
  host.Frames(60);
  EXPECT_TRUE(host.SaveSound(folder / "heard.wav"));
  return *Files::ReadPath(folder / "heard.wav");
}

TEST(TestHostTest, TheSameSeedGivesTheSameSound) {
  const Bytes once = SoundOf(7);
  // The WAV header has 44 bytes, and each of the 48000 moments has two channels of two bytes,
  // 192044 in all.
  EXPECT_EQ(once.size(), 44u + 48000 * 4) << "a second of 16-bit stereo";
  EXPECT_EQ(once, SoundOf(7));
  EXPECT_NE(once, SoundOf(8));
}

TEST(TestHostTest, TheDayGoesOnInTheBackground) {
  TestHost::Options options;
  options.graphics = false;
  options.date = "2026-12-31";
  TestHost host(options);
  const WallTime noon = host.engine().clock.Utc();
  host.engine().SetPaused(true);
  host.Frames(600);
  host.engine().SetPaused(false);
  host.Frames(60);
  const std::chrono::duration<double> day = host.engine().clock.Utc() - noon;
  // 600 paused and 60 played frames are 660, or 11 seconds at sixty a second. RealNow leaves out
  // the pause and shows only the last second.
  EXPECT_NEAR(day.count(), 11, 0.1);
  EXPECT_NEAR(host.engine().clock.RealNow(), 1, 0.1);
}

TEST(TestHostTest, RefusesADateThatIsNone) {
  TestHost::Options options;
  options.graphics = false;
  // A month that does not exist, a word, and a good date with a letter too many.
  for (const char* date : {"2026-13-01", "yesterday", "2026-01-01x"}) {
    options.date = date;
    EXPECT_THROW(TestHost{options}, std::runtime_error) << date;
  }
}

}  // namespace
}  // namespace skip
