/*
 * Checks how a followed song is turned into events. The cadencer is moved to a point in time, and
 * each provider then calls its listeners for the frames, onsets, beats and changes that were
 * passed since the last time. The tests collect the calls in lists, so number and order are
 * checked together. They also cover jumping back, looking ahead and joining late.
 */
#include <gmock/gmock.h>

#include "analysis/Cadencer.h"
#include "analysis/EventProvider.h"
#include "analysis/TestMusic.h"
#include "engine/EngineFixture.h"

namespace skip {
namespace {

using testing::ElementsAre;

class EventProviderTest : public EngineTest {
 protected:
  // Waits until the song is wholly analysed, so the tests start with all its events known.
  EventProviderTest() : cadencer(Object::Create("song").Add<Cadencer>()) {
    cadencer.NewSong(TestMusic());
    while (!cadencer.SongLoaded()) Frames(1);
  }
  // Aims at the middle of the frame, so rounding cannot land in the neighbouring one: frame 10 is
  // 0.35 s.
  void FollowTo(int frame) { cadencer.Follow((static_cast<float>(frame) + 0.5f) / 30); }
  Cadencer& cadencer;
};

TEST_F(EventProviderTest, TellsWhatHappensOnceAndInOrder) {
  auto& events = Object::Create("events").Add<EventProvider>();
  std::vector<int> onsets, beats, changes;
  events.onOnset.Add(events, [&](Band band, const Onset& onset) {
    // Each band reports its own onsets; without the choice the same note could be listed several
    // times.
    if (band == Band::All) onsets.push_back(onset.index);
  });
  events.onBeat.Add(events, [&](const Beat& beat) { beats.push_back(beat.index); });
  events.onChange.Add(events, [&](const SectionChange& one) { changes.push_back(one.index); });
  // Following to 30 twice must not tell anything twice.
  for (const int frame : {10, 30, 30, 60}) FollowTo(frame);
  EXPECT_THAT(onsets, ElementsAre(19, 37, 46, 55));
  EXPECT_THAT(beats, ElementsAre(16, 34, 53));
  EXPECT_THAT(changes, ElementsAre(5));
  int ended = 0;
  events.onSongEnded.Add(events, [&] { ++ended; });
  // The song has 1350 frames: 1348 is still inside, the other two are past the end, and the end is
  // told once.
  for (const int frame : {1348, 1400, 1401}) FollowTo(frame);
  EXPECT_EQ(ended, 1);
  // Drops the beats that were passed on the way to the end.
  beats.resize(3);
  FollowTo(10);  // it is played again
  FollowTo(40);
  EXPECT_THAT(beats, ElementsAre(16, 34, 53, 16, 34));
}

TEST_F(EventProviderTest, SomeHearItBeforeItSounds) {
  auto& events = Object::Create("events").Add<EventProvider>();
  std::vector<int> frames;
  events.onFrameChanged.Add(events, [&](int frame, int) { frames.push_back(frame); });
  FollowTo(1);
  events.targetOffset = 3;
  FollowTo(2);
  // With an offset of 3, following to frame 2 tells all up to 5, including those that the larger
  // offset skipped over.
  EXPECT_THAT(frames, ElementsAre(0, 1, 2, 3, 4, 5));
  frames.clear();
  FollowTo(1);  // it is played again
  FollowTo(2);
  // After the jump back the telling starts at the frame followed to, 1, and not at 0.
  EXPECT_THAT(frames, ElementsAre(1, 2, 3, 4, 5));
  // The provider lowers the offset in the field itself when it is more than the cadencer can
  // serve.
  const auto furthest = [&] {
    events.targetOffset = 1000;
    FollowTo(3);
    return events.targetOffset;
  };
  EXPECT_EQ(furthest(), 275);
  cadencer.preCalculate = false;
  cadencer.lead = 500;
  cadencer.NewSong(TestMusic());
  // With a lead of 500 the limit is 25 frames less.
  EXPECT_EQ(furthest(), 475);
  for (int i = 0; i < 10; ++i) FollowTo(3);  // it listens to some seconds at a time
  EXPECT_GE(cadencer.Song().LastFrame(), 3 + 500 + 300 - 1)
      << "beats are found some seconds behind";
}

TEST_F(EventProviderTest, WhoComesLaterIsToldOfTheSongAndOfWhatFollows) {
  FollowTo(30);
  auto& late = Object::Create("late").Add<EventProvider>();
  std::vector<int> told;
  late.onNewSong.Add(late, [&](const MusicAnalysis& song) { told.push_back(song.TotalFrames()); });
  late.onBeat.Add(late, [&](const Beat& beat) { told.push_back(beat.index); });
  for (const int frame : {31, 40}) FollowTo(frame);
  // The song is told first, though it began before the provider came. The beat at 16 is past and
  // left out; 34 is the first one to follow.
  EXPECT_THAT(told, ElementsAre(1350, 34));
}

}  // namespace
}  // namespace skip
