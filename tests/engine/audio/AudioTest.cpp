#include <gmock/gmock.h>
#include <sndfile.h>

#include "engine/EngineFixture.h"
#include "engine/audio/Audio.h"
#include "engine/core/Beside.h"
#include "engine/core/Pool.h"

namespace skip {
namespace {

class AudioTest : public EngineTest {
 protected:
  AudioTest() {
    running->audio->KeepHeard(true);
    source = &Object::Create("speaker").Add<AudioSource>();
    source->clip = Sound(1, 0.25f);
  }
  static ClipRef Sound(float seconds, float level) {
    return Clip::FromSamples("sound", 1, 48000,
                             std::vector<float>(static_cast<std::size_t>(48000 * seconds), level));
  }
  // The left channel's last sample of the next frame.
  float HearFrame() {
    running->audio->TakeHeard();
    Frames(1);
    const auto heard = running->audio->TakeHeard();
    EXPECT_EQ(heard.size(), 1600u);
    return heard[1598];
  }
  AudioSource* source;
};

TEST_F(AudioTest, FieldsSteerWhatPlays) {
  source->Play();
  EXPECT_FLOAT_EQ(HearFrame(), 0.25f) << "in the very frame that asked for it";
  source->volume = 0;
  HearFrame();
  EXPECT_EQ(HearFrame(), 0);
  EXPECT_TRUE(source->IsPlaying());
  EXPECT_NEAR(source->Position(), 3 / 60.0, 1e-4);
  source->Play(0.5f);
  EXPECT_NEAR(source->Position(), 0.5, 1e-4);
  Frames(31);
  EXPECT_FALSE(source->IsPlaying());
}

TEST_F(AudioTest, OneShotsFollowTheirSourceAndOutliveIt) {
  source->PlayOnce(Sound(1, 0.2f), 0.5f);
  source->PlayOnce(Sound(1, 0.2f), 0.5f);
  EXPECT_NEAR(HearFrame(), 0.2f, 1e-3f);
  source->volume = 0.5f;
  HearFrame();
  EXPECT_NEAR(HearFrame(), 0.1f, 1e-3f);
  source->object().Destroy();
  HearFrame();
  EXPECT_NEAR(HearFrame(), 0.1f, 1e-3f);
}

TEST_F(AudioTest, WhoeverIsAloudIsHeardWhileTheOthersAreHushed) {
  AudioSource& voice = Object::Create("voice").Add<AudioSource>();
  voice.clip = Sound(1, 0.125f);
  voice.aloud = true;
  source->Play();
  voice.Play();
  running->audio->SetHushed(true);
  HearFrame();
  EXPECT_FLOAT_EQ(HearFrame(), 0.125f);
  running->audio->SetHushed(false);
  HearFrame();
  EXPECT_FLOAT_EQ(HearFrame(), 0.375f) << "they have played on";
}

TEST_F(AudioTest, WhatIsHiddenOrDestroyedFallsSilent) {
  for (const bool destroy : {false, true}) {
    AudioSource& music = Object::Create("music").Add<AudioSource>();
    music.clip = source->clip;
    music.loop = true;
    music.Play();
    EXPECT_GT(HearFrame(), 0);
    destroy ? music.object().Destroy() : music.object().SetActive(false);
    for (int frame = 0; frame < 20; ++frame) HearFrame();
    EXPECT_EQ(HearFrame(), 0);
  }
}

TEST_F(AudioTest, WhatPlaysOnStartIsHeardEachTimeItComesFromThePool) {
  source->playOnStart = true;
  source->object().SetActive(false);
  for (int life = 0; life < 2; ++life) {
    Object* copy = engine().pool->Spawn(source->object());
    EXPECT_GT(HearFrame(), 0) << life;
    engine().pool->Recycle(copy);
    for (int frame = 0; frame < 20; ++frame) HearFrame();
  }
}

TEST_F(AudioTest, EveryLoadIsAnsweredOnceInALaterFrame) {
  package.Write("broken.mp3", "no music");
  std::vector<bool> answers;
  for (const char* name : {"broken.mp3", "missing.flac"})
    running->audio->Load(name, package / name,
                         [&](const ClipRef& clip) { answers.push_back(!!clip); });
  running->audio->Load([]() -> ClipRef { throw std::bad_alloc(); },
                       [&](const ClipRef& clip) { answers.push_back(!!clip); });
  EXPECT_TRUE(answers.empty());
  Frames(2);
  EXPECT_EQ(answers, (std::vector<bool>{false, false, false}));
}

TEST_F(AudioTest, ADriveThatIsSilentHoldsUpNeitherOtherSoundsNorTheEndOfTheGame) {
  std::promise<void> drive;
  const std::shared_future<void> wakesUp(drive.get_future());
  int answers = 0;
  for (int game = 0; game < 2; ++game) {
    running.reset();
    running = std::make_unique<Engine>(EngineSetup{package.path, data.path});
    running->audio->Load(
        [wakesUp] {
          wakesUp.wait();
          return Sound(1, 0.25f);
        },
        [&](const ClipRef&) { answers += 10; });
    running->audio->Load([] { return Sound(1, 0.25f); }, [&](const ClipRef&) { ++answers; });
    while (answers == game) Frames(1);
  }
  running.reset();
  drive.set_value();
  while (threadsBeside > 0) std::this_thread::yield();
  EXPECT_EQ(answers, 2);
}

}  // namespace
}  // namespace skip
