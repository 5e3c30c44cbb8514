#include <gmock/gmock.h>

#include <cmath>

#include "engine/audio/Mixer.h"

namespace skip {
namespace {

// Each sample tells its own place: sample n has the value n / 32768.
ClipRef Ramp(int count, int rate = Mixer::kRate) {
  std::vector<float> samples;
  for (int i = 0; i < count; ++i) samples.push_back(static_cast<float>(i) / 32768);
  return Clip::FromSamples("ramp", 1, rate, samples);
}

ClipRef Constant(float value) {
  return Clip::FromSamples("constant", 1, Mixer::kRate, std::vector<float>(Mixer::kRate, value));
}

// The left channel of the next frames.
std::vector<float> Mix(Mixer& mixer, int frames) {
  std::vector<float> both(2 * frames), left;
  mixer.Mix(both.data(), frames);
  for (int i = 0; i < frames; ++i) left.push_back(both[2 * i]);
  return left;
}

float LargestStep(const std::vector<float>& samples, float before) {
  float largest = 0;
  for (const float sample : samples) {
    largest = std::max(largest, std::abs(sample - before));
    before = sample;
  }
  return largest;
}

TEST(MixerTest, PlaysTheVerySamplesOfTheClip) {
  Mixer mixer(false);
  const int voice = mixer.Play(Ramp(1200), 0, {});
  for (int piece = 0; piece < 2; ++piece) {
    const auto heard = Mix(mixer, 500);
    for (int i = 0; i < 500; ++i) ASSERT_EQ(heard[i] * 32768, piece * 500 + i);
    ASSERT_DOUBLE_EQ(mixer.Position(voice), (piece + 1) * 500.0 / Mixer::kRate);
  }
  Mix(mixer, 500);
  EXPECT_FALSE(mixer.IsPlaying(voice)) << "the clip has ended";
}

TEST(MixerTest, StartsAtTheSecondAskedFor) {
  const struct {
    double from;
    int silence, sample;  // frames before it begins, and the clip's sample then
  } cases[] = {{0.1, 0, 4800}, {-0.01, 480, 0}, {-1.0 / Mixer::kRate, 1, 0}};
  for (const auto& [from, silence, sample] : cases) {
    Mixer mixer(false);
    const int voice = mixer.Play(Ramp(9600), from, {});
    EXPECT_NEAR(mixer.Position(voice), from, 1e-9);
    const auto heard = Mix(mixer, 1000);
    for (int i = 0; i < silence; ++i) ASSERT_EQ(heard[i], 0) << i;
    EXPECT_NEAR(heard[999] * 32768, sample + 999 - silence, 10) << from;
    EXPECT_NEAR(mixer.Position(voice), from + 1000.0 / Mixer::kRate, 1e-6);
  }
  Mixer mixer(false);
  EXPECT_EQ(mixer.Play(Ramp(4800), 0.2, {}), 0) << "beyond the end";
}

TEST(MixerTest, PitchAndLoopSteerAPlayingVoice) {
  Mixer mixer(false);
  const int voice = mixer.Play(Ramp(4800), 0, {.volume = 0, .pitch = 1, .loop = true});
  Mix(mixer, 1000);
  mixer.Change(voice, {.volume = 0, .pitch = 1.5f, .loop = true});
  Mix(mixer, 1000);
  EXPECT_NEAR(mixer.Position(voice), 2500.0 / Mixer::kRate, 1e-4) << "silent, yet running";
  Mix(mixer, 2000);
  EXPECT_NEAR(mixer.Position(voice), 700.0 / Mixer::kRate, 1e-4) << "from the start again";
}

TEST(MixerTest, ALoopHasNoSeam) {
  Mixer mixer(false);
  mixer.Play(Ramp(3000), 0, {.loop = true});
  const auto heard = Mix(mixer, 10000);
  for (int i = 0; i < 10000; ++i) ASSERT_EQ(heard[i] * 32768, i % 3000);
}

TEST(MixerTest, PausingHoldsEveryPosition) {
  Mixer mixer(false);
  const int playing = mixer.Play(Ramp(9600), 0, {}), waiting = mixer.Play(Ramp(9600), -0.05, {});
  Mix(mixer, 800);
  const double before = mixer.Position(playing), left = mixer.Position(waiting);
  mixer.SetPaused(true);
  Mix(mixer, 800);
  EXPECT_THAT(Mix(mixer, 800), testing::Each(0));
  mixer.SetPaused(false);
  EXPECT_EQ(mixer.Position(playing), before);
  EXPECT_EQ(mixer.Position(waiting), left);
}

TEST(MixerTest, NothingClicks) {
  Mixer mixer(false);
  mixer.SetVolume(0.8f);
  Mix(mixer, 800);
  int voice = mixer.Play(Constant(0.8f), 0.2, {});  // the middle of a loud sound
  EXPECT_LT(LargestStep(Mix(mixer, 800), 0), 0.02f);
  const float loud = Mix(mixer, 800).back();
  mixer.SetPaused(true);
  EXPECT_LT(LargestStep(Mix(mixer, 800), loud), 0.02f);
  mixer.SetPaused(false);
  EXPECT_LT(LargestStep(Mix(mixer, 800), 0), 0.02f);
  mixer.SetVolume(0);
  EXPECT_LT(LargestStep(Mix(mixer, 800), loud), 0.02f);
  mixer.SetVolume(0.8f);
  Mix(mixer, 800);
  mixer.Stop(voice);
  EXPECT_FALSE(mixer.IsPlaying(voice));
  const auto end = Mix(mixer, 800);
  EXPECT_LT(LargestStep(end, loud), 1e-3f);
  EXPECT_GT(end.back(), 0.5f * loud) << "it fades";
  EXPECT_NEAR(Mix(mixer, 8000).back(), 0, 1e-6);

  // A pause ends what was about to go: nothing of it comes back.
  voice = mixer.Play(Constant(0.8f), 0, {});
  Mix(mixer, 800);
  mixer.Stop(voice);
  mixer.SetPaused(true);
  Mix(mixer, 800);
  mixer.SetPaused(false);
  EXPECT_EQ(Mix(mixer, 800).back(), 0);
}

TEST(MixerTest, ManyLoudVoicesStayWithinFullScale) {
  Mixer mixer(false);
  for (int i = 0; i < 10; ++i) mixer.Play(Constant(0.5f), 0, {});
  for (const float sample : Mix(mixer, 800)) ASSERT_LE(std::abs(sample), 1);
}

// A sound card: while it plays one piece, it fetches the next.
class Card {
 public:
  void Run(double seconds) {
    for (const double end = now + seconds; now < end; now += 1e-4)
      while (static_cast<int>(line.size()) - Playing() <= piece) {
        std::vector<float> both(2 * piece);
        mixer.Mix(both.data(), piece, Now());
        for (int i = 0; i < piece; ++i) line.push_back(both[2 * i]);
      }
  }
  // For some frames there is none, then one that fetches other pieces.
  void Replace(int newPiece) {
    for (int frame = 0; frame < 20; ++frame, now += 1.0 / 60) mixer.RunOn(Now());
    piece = newPiece;
    line.resize(Playing() + piece);
  }
  float Heard() const { return line[Playing()]; }
  double Late() const { return 2.0 * piece / Mixer::kRate; }  // always
  Mixer::Time Now() const {
    return Mixer::Time(std::chrono::nanoseconds(std::llround((now + 5) * 1e9)));
  }
  Mixer mixer{true};

 private:
  int Playing() const { return static_cast<int>(now * Mixer::kRate); }
  double now = 0;
  int piece = 512;
  std::vector<float> line = std::vector<float>(piece);  // it begins with silence
};

TEST(MixerTest, MusicOnASoundCardIsHeardWhenItIsDue) {
  for (const double from : {0.1, 0.0, -0.05}) {
    SCOPED_TRACE(from);
    Card card;
    card.Run(0.103);
    const Mixer::Time frame = card.Now();
    card.Run(0.004);  // the game has other things to do first
    const int voice = card.mixer.Play(Ramp(30000), from, {}, frame);
    for (int i = 0; i < 40; ++i) {
      card.Run(0.0071);
      const double due = from + std::chrono::duration<double>(card.Now() - frame).count();
      EXPECT_NEAR(card.mixer.Position(voice, card.Now()), due, 2e-4);
      if (i > 8) {
        ASSERT_NEAR(card.Heard() * 32768 / Mixer::kRate, due - card.Late(), 2e-4);
      }
    }
  }
}

// Wherever between two fetches a landing falls, it sounds on the beat of such music, and whole.
TEST(MixerTest, ALandingOnASoundCardIsInTimeWithTheMusic) {
  for (const double moment : {0.1, 0.1021, 0.1055, 0.1099}) {
    SCOPED_TRACE(moment);
    Card card;
    card.Run(moment);
    card.mixer.Play(Constant(0.5f), 0, {}, {}, card.Now());
    card.Run(card.Late() - 3e-4);
    EXPECT_EQ(card.Heard(), 0);
    card.Run(6e-4);
    EXPECT_NEAR(card.Heard(), 0.5f, 1e-3);
  }
}

TEST(MixerTest, MusicStaysInTimeWhenAnotherCardTakesOver) {
  for (const int piece : {512, 2048}) {
    SCOPED_TRACE(piece);
    Card card;
    const Mixer::Time began = card.Now();
    const int voice = card.mixer.Play(Ramp(32000), 0, {}, began);
    card.Run(0.1);
    card.Replace(piece);
    card.Run(0.15);
    const double due = std::chrono::duration<double>(card.Now() - began).count();
    EXPECT_NEAR(card.mixer.Position(voice, card.Now()), due, 1e-3);
    EXPECT_NEAR(card.Heard() * 32768 / Mixer::kRate, due - card.Late(), 1e-3);
  }
}

TEST(MixerTest, AClipOutlivesItsMixer) {
  const ClipRef clip = Ramp(4800);
  for (int run = 0; run < 2; ++run) {
    Mixer mixer(false);
    mixer.Play(clip, 0, {});
    EXPECT_EQ(Mix(mixer, 100)[50] * 32768, 50);
  }
}

}  // namespace
}  // namespace skip
