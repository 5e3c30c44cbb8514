#include <gtest/gtest.h>

#include <thread>

#include "analysis/Cadencer.h"
#include "analysis/TestMusic.h"
#include "engine/EngineFixture.h"

namespace skip {
namespace {

TEST_F(EngineTest, BesideTheGameASongIsHeardAsWellAsInIt) {
  running.reset();
  running =
      std::make_unique<Engine>(EngineSetup{.packageFolder = package.path, .dataFolder = data.path});
  Cadencer& cadencer = Object::Create("song").Add<Cadencer>();
  cadencer.NewSong(TestMusic(44100, 2, 0.5f));
  cadencer.NewSong(Clip::FromSamples("", 1, 44100, {}));  // the player has chosen another one
  cadencer.NewSong(TestMusic());
  for (int i = 0; i < 10000 && !cadencer.SongLoaded(); ++i) {
    Frames(1);
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
  }
  ASSERT_TRUE(cadencer.SongLoaded());
  EXPECT_EQ(cadencer.Song().All().onsets.size(), 76u);
  EXPECT_EQ(cadencer.Song().Song().Channels(), 1);
  cadencer.NewSong(TestMusic());
  running.reset();  // the game ends meanwhile
}

}  // namespace
}  // namespace skip
