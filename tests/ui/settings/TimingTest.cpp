#include <cmath>

#include "engine/TemporaryFolder.h"
#include "engine/audio/Audio.h"
#include "engine/core/World.h"
#include "engine/files/Files.h"
#include "engine/ui/Slider.h"
#include "ui/ingame/PlayedGame.h"
#include "ui/settings/NewMusicAdjustmentPanel.h"
#include "ui/settings/SliderMusicAdjustmentPanel.h"

namespace skip {

class AdjustDelayWnd;

namespace {

constexpr int kRate = 2000;  // samples a second are enough to find a sound

std::vector<float> Samples(const Clip& clip, double from, double seconds) {
  const int step = clip.Rate() / kRate, channels = clip.Channels();
  std::vector<float> all(static_cast<std::size_t>(seconds * clip.Rate()) * channels), few;
  clip.Read(static_cast<int>(from * clip.Rate()), static_cast<int>(all.size()) / channels,
            all.data());
  for (std::size_t i = 0; i + step * channels <= all.size(); i += step * channels) {
    float sum = 0;
    for (int j = 0; j < step; ++j) sum += all[i + j * channels];
    few.push_back(sum);
  }
  return few;
}

// The whole game from home on, heard through a speaker that is late. What a
// person hears and sees is compared, not what the game thinks of it.
class TimingTest : public PlayedGame {
 protected:
  static constexpr double kLate = 0.2;  // seconds, a usual wireless speaker

  TimingTest() {
    gameState().NeedTutorial = 0;
    gameState().ShowPlayGameWndNum = 2;
    gameState().IsSoundOn = 0;  // the music alone; and the beat, which is heard all the same
  }

  // From now on everything is heard anew.
  void Listen() {
    host.SaveSound(folder.path + "/before.wav");
    began = engine().clock.RealNow() + 1.0 / 60;  // with the next frame
  }
  // When this second of the sound arrived at the ear.
  double HeardAt(const Clip& sound, double second) {
    const std::string file = folder.path + "/heard.wav";
    host.SaveSound(file);
    const ClipRef heard = Clip::Decode("heard", file);
    const std::vector<float> mix = Samples(*heard, 0, heard->Length());
    const std::vector<float> wanted = Samples(sound, second, 0.4);
    std::size_t found = 0;
    double best = 0;
    for (std::size_t at = 0; at + wanted.size() <= mix.size(); ++at) {
      double alike = 0, loud = 1e-9;
      for (std::size_t i = 0; i < wanted.size(); ++i) {
        alike += mix[at + i] * wanted[i];
        loud += mix[at + i] * mix[at + i];
      }
      if (alike / std::sqrt(loud) > best) best = alike / std::sqrt(loud), found = at;
    }
    EXPECT_GT(best, 0) << "nothing was heard";
    return began + static_cast<double>(found) / kRate + kLate;
  }

  TemporaryFolder folder;
  double began = 0;
};

TEST_F(TimingTest, WhoBringsEyeAndEarTogetherPlaysInTime) {
  ASSERT_TRUE(Until("settings"));
  Tap("settings");
  Play(1);
  Tap("timing");
  Play(0.5);
  const auto* panel = engine().world->FindComponent<SliderMusicAdjustmentPanel>();
  ASSERT_TRUE(panel);

  // In each round the stone goes to where the pebble was when the beat was heard.
  double apart = 1;
  for (int round = 0; round < 4 && std::abs(apart) > 0.01; ++round) {
    const Object& stone = *panel->m_MusicAdjustmentBlock->m_img;
    while (!stone.IsActive()) Frame();
    Listen();
    while (stone.IsActive()) Frame();
    const double seen = engine().clock.RealNow();
    Play(0.9);
    apart = HeardAt(*panel->clip, 2) - seen;
    panel->delaySlider->SetValue(panel->delaySlider->Value() - static_cast<float>(apart));
  }
  Tap("save");
  EXPECT_NEAR(gameState().MusicDelayTime, -kLate * 1000, 20);

  Tap("songs");
  Play(1);
  Tap("playArea");
  ASSERT_TRUE(Until("mStartArea"));
  Listen();
  Tap("mStartArea");
  Play(8);
  const GameScene& song = *GameScene::Instance();
  const double begin = engine().clock.RealNow() - song.mPassedTime;  // of the song that is seen
  const ClipRef music =
      Clip::Decode("music", Package(Host::PackageFolder()).Path("music/FirstLight"));
  EXPECT_NEAR(HeardAt(*music, 5) - 5, begin, 0.02);
}

}  // namespace
}  // namespace skip
