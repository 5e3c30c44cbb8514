/*
 * Plays steady tones through the real engine and judges them by the last sample heard. Tones are
 * written to disk, started through GameFlow or AudioManager, and followed by stepping the clock,
 * so loading and fading take their time in frames and not in real seconds. The later tests turn to
 * AudioClipLoader, which answers by callback some frames after it was asked, and to MusicFile,
 * which reads a path at once and says what is wrong with it. A song counts as loaded after two
 * frames.
 */
#include <gmock/gmock.h>

#include "data/state/GameState.h"
#include "data/tables/PlayerSongRecord.h"
#include "data/tables/TableParser.h"
#include "engine/EngineFixture.h"
#include "engine/audio/Audio.h"
#include "engine/audio/WavFile.h"
#include "engine/files/Files.h"
#include "hub/GameFlow.h"
#include "resources/audio/AudioClipLoader.h"
#include "resources/audio/AudioManager.h"
#include "resources/audio/MusicFile.h"

namespace skip {
namespace {

using testing::ElementsAre;

// One channel at 48000 samples a second, so 20 seconds are 960000 equal samples.
void WriteTone(const std::string& path, float level, float seconds) {
  const std::vector<float> samples(static_cast<std::size_t>(48000 * seconds), level);
  WavFile::WriteAudioClipToFile(*Clip::FromSamples("", 1, 48000, samples), path);
}

// Every sound is one steady level, so that a single sample tells what is heard
// and how loud it is.
class MusicTest : public EngineTest {
 protected:
  // The levels differ so that a sum tells its parts: One and Two together would be 0.6, and hitZs
  // is twice as loud in the version for One. Whoever adds songs to the package later has to call
  // Restart again, as the test with ten songs does.
  MusicTest() {
    WriteTone(package / "music/One.wav", 0.1f, 20);
    WriteTone(package / "music/Two.wav", 0.5f, 20);
    WriteTone(package / "sounds/hitZs.wav", 0.2f, 2);
    WriteTone(package / "sounds/hitZs_One.wav", 0.4f, 2);
    WriteTone(package / "sounds/Sound_Click.wav", 0.2f, 2);
    Restart();
    engine().audio->KeepHeard(true);
    Object::Create("ear").Add<AudioListener>();
  }

  // Runs frame by frame and returns the level at the end of that time, not an average. What was
  // heard before is thrown away at each step, so the last sample is from the last frame. The 1e-6
  // keeps a rounding error in the clock from adding a frame. The time must be longer than that, or
  // no frame runs and there may be no sample to return.
  float Hear(double seconds) {
    for (double end = engine().clock.Now() + seconds - 1e-6; engine().clock.Now() < end;) {
      engine().audio->TakeHeard();
      Frames(1);
    }
    return engine().audio->TakeHeard().back();
  }
  static void Play(const char* music, float from = 0) { GameFlow::PlayMusic(music, true, from); }
  static AudioManager& audio() { return AudioManager::Instance(); }
};

TEST_F(MusicTest, OnePieceLeadsToTheNext) {
  Play("One");
  EXPECT_LT(Hear(0.25), 0.03f) << "it comes in softly";
  EXPECT_NEAR(Hear(0.5), 0.1f, 1e-3);
  Play("Two", 5);
  const float between = Hear(0.25);
  // More than One could give by itself, and less than the 0.6 of both at full level.
  EXPECT_GT(between, 0.15f);
  EXPECT_LT(between, 0.55f);
  EXPECT_NEAR(Hear(0.5), 0.5f, 1e-3);
  // It began at 5 and has been heard for 0.25 and 0.5 seconds.
  EXPECT_NEAR(audio().GetMusicTime(), 5.75, 0.05);
  audio().ClearCurrentMusicAudioSource();
  Play("One");
  EXPECT_NEAR(Hear(1), 0.1f, 1e-3);
  GameFlow::StopMusic();
  // The music gets a tenth of a second to end, and after that the silence has to be exact.
  Hear(0.1);
  EXPECT_EQ(Hear(0.1), 0);
}

TEST_F(MusicTest, ANewPieceTakesThePlaceOfOneThatHasJustBegun) {
  Play("One");
  Hear(0.4);
  Play("Two");
  Hear(0.1);
  Play("One");
  Hear(0.1);
  Play("Two");
  // A piece left over from the quick changes would add to the 0.5 or take from it.
  EXPECT_NEAR(Hear(1.1), 0.5f, 1e-3) << "and nothing else is left";
}

TEST_F(MusicTest, TheSamePieceBeginsAnewAndStays) {
  Play("One");
  Hear(1);
  audio().FadeOutMusic(2);
  Hear(0.5);
  audio().SetMusic();
  Play("One", 10);
  EXPECT_NEAR(Hear(0.1), 0.1f, 1e-3) << "at once";
  EXPECT_NEAR(audio().GetMusicTime(), 10.1, 0.02);
  // The old fade had 1.5 seconds to go, so after 3 it would have reached silence.
  EXPECT_NEAR(Hear(3), 0.1f, 1e-3) << "the old fade has gone";
  audio().FadeOutMusic(1);
  EXPECT_EQ(Hear(1.1), 0);
  // 10 and the 0.1, 3 and 1.1 seconds since then: fading out does not stop the piece.
  EXPECT_NEAR(audio().GetMusicTime(), 14.2, 0.05) << "it runs on in silence";
  Play("One");
  EXPECT_LT(Hear(0.25), 0.03f) << "out of silence it comes in softly";
  EXPECT_NEAR(Hear(0.5), 0.1f, 1e-3);
}

// A song from a server may be gone, and the server with it.
TEST_F(MusicTest, WhereAPieceIsGoneTheFirstSongIsHeard) {
  // The same table is returned whatever name is asked for. Its one song is Two, which is why 0.5
  // is expected below.
  TableParser::SetSource([](std::string_view) -> std::optional<std::string> {
    return "for people\nSongId\tSortId\tFile\n1001\t1\tTwo\n";
  });
  Play("Gone");
  EXPECT_NEAR(Hear(1), 0.5f, 1e-3);
  // The missing piece must not bring in the first song after One has been chosen.
  Play("Gone");
  Play("One");  // meanwhile the player has gone on
  EXPECT_NEAR(Hear(1), 0.1f, 1e-3);
}

TEST_F(MusicTest, VolumesAndSwitchesHold) {
  const struct {
    int on;
    GamePhase phase;
    float heard;
  } cases[] = {{1, GamePhase::INHOME, 0.05f},
               {0, GamePhase::INHOME, 0},
               {0, GamePhase::INGAME, 0.05f}};  // a song cannot be played without it
  // Half of the 0.1 that One was written with gives the 0.05 in the table.
  audio().MusicVolume = 0.5f;
  for (const auto& [on, phase, heard] : cases) {
    gameState().IsMusicOn = on;
    gameState().Gamestate = phase;
    audio().SetMusic();
    Play("One");
    EXPECT_NEAR(Hear(1), heard, 1e-3) << on << static_cast<int>(phase);
    audio().FadeInMusic(0, 0.5f);
    EXPECT_NEAR(Hear(1), heard, 1e-3) << "an excerpt";
  }
  // The last case has left the music switched off, so at home nothing would be heard without the
  // audition.
  gameState().Gamestate = GamePhase::INHOME;
  gameState().mAuditionId = 1001;
  audio().FadeInMusic(0, 0.5f);
  EXPECT_NEAR(Hear(1), 0.05f, 1e-3) << "whoever taps an excerpt hears it";
  GameFlow::StopMusic();  // as every song does that begins
  EXPECT_EQ(gameState().mAuditionId, -1);
}

TEST_F(MusicTest, ThePlayersOwnSongsAreAsLoudAsOthers) {
  // Loud and faint songs both end at 0.15. The noise is raised 16 times, from 0.002 to 0.032, and
  // no further, and silence has to stay 0.
  const struct {
    const char* name;
    float recorded, heard;
  } cases[] = {{"faint", 0.02f, 0.15f},
               {"loud", 0.6f, 0.15f},
               {"noise", 0.002f, 0.032f},  // it stays faint
               {"silence", 0, 0}};
  for (const auto& [name, recorded, heard] : cases) {
    WriteTone(data / name, recorded, 30);
    AudioClipLoader::Instance().PreLoadDIY(data / name, [](bool) {});
    // The song is loaded by now, and PlayMusicDIY can take it up.
    Frames(2);
    audio().PlayMusicDIY(false, 0);
    EXPECT_NEAR(Hear(1.2), heard, 2e-3f) << name;
  }
}

TEST_F(MusicTest, EffectsFollowTheirOwn) {
  // Sounds last two seconds, so waiting 2.1 in all keeps one from being heard in the next.
  const auto play = [this](const char* name) {
    GameFlow::PlaySound(name);
    const float heard = Hear(0.1);
    Hear(2);
    return heard;
  };
  audio().SoundVolume = 0.5f;
  audio().SetSound(true);
  // 0.2 at half volume. The tuned version below has 0.4 and so gives 0.2.
  EXPECT_NEAR(play("Sound_Click"), 0.1f, 1e-3);
  EXPECT_NEAR(play("hitZs"), 0.1f, 1e-3);
  audio().TuneSounds("One");
  EXPECT_NEAR(play("hitZs"), 0.2f, 1e-3) << "in the key of the song";
  audio().hitSoundVolume = 0;
  EXPECT_EQ(play("hitZs"), 0);
  // With the click inside play() this makes two in the same moment, and the level is that of one.
  GameFlow::PlaySound("Sound_Click");
  EXPECT_NEAR(play("Sound_Click"), 0.1f, 1e-3) << "one touch, one click";
  // Clicks 0.04 seconds apart both count, and their levels add up to 0.2.
  for (const float wait : {0.0f, 0.04f}) audio().PlaySound("Sound_Click", 1, wait);
  EXPECT_NEAR(Hear(0.1), 0.2f, 1e-3) << "the second one is for the next beat";
  Hear(2);
  audio().SetSound(false);
  EXPECT_EQ(play("Sound_Click"), 0);
}

TEST_F(MusicTest, ASoundMayComeLater) {
  bool played = false;
  GameFlow::PlaySound("Sound_Click", 0.5f, [&played] { played = true; });
  EXPECT_EQ(Hear(0.4), 0);
  EXPECT_FALSE(played);
  // The call comes when the sound begins, between 0.4 and 0.6 seconds, and does not wait for its
  // end.
  EXPECT_GT(Hear(0.2), 0);
  EXPECT_TRUE(played);
}

TEST_F(MusicTest, ButtonsSoundInTheKeyOfWhateverMusicPlays) {
  Play("One");
  Frames(2);
  EXPECT_TRUE(audio().IsTuned("hitZs"));
  Play("Two");
  Frames(2);
  // There is a hitZs_One in the package but no hitZs_Two, so the plain sound has to return.
  EXPECT_FALSE(audio().IsTuned("hitZs"));
}

TEST_F(MusicTest, ALateSongDoesNotTakeOver) {
  Play("One");
  // No frame has run since Play, so the song is not there yet when it is stopped.
  GameFlow::StopMusic();
  EXPECT_EQ(Hear(1), 0) << "it was loaded after the player had gone on";
  Play("Two");
  gameState().mAuditionId = 1001;
  EXPECT_EQ(Hear(1), 0) << "to a part of another one";
}

TEST_F(MusicTest, EveryWishIsAnsweredOnce) {
  std::vector<int> answers;
  AudioClipLoader& clips = AudioClipLoader::Instance();
  const auto answer = [&](int index) { answers.push_back(index); };
  // An empty name and a sound are answered at once with their index, and a missing name with -1.
  // One is music and has to be loaded first.
  clips.Preload({"", "hitZs", "One", "Nobody"}, answer);
  EXPECT_THAT(answers, ElementsAre(0, 1, -1)) << "before it returns";
  clips.Preload({"One"}, answer);
  Frames(2);
  // One was asked for twice while it was loading, and each wish gets its own index: 2 from the
  // first list, 0 from the second.
  EXPECT_THAT(answers, ElementsAre(0, 1, -1, 2, 0));
  EXPECT_TRUE(clips.Load("One"));
  EXPECT_FALSE(clips.Load("Nobody"));
}

TEST_F(MusicTest, SmallMachinesKeepFewerSongs) {
  for (int i = 0; i < 10; ++i)
    WriteTone(package / ("music/Song" + std::to_string(i) + ".wav"), 0.1f, 0.1f);
  Restart();
  gameState().PhoneLevel = 4;
  // Weak, so that the test does not keep the songs alive itself and sees which ones the loader has
  // let go.
  std::vector<std::weak_ptr<Clip>> songs;
  ClipRef playing;
  for (int i = 0; i < 10; ++i) {
    const std::string name = "Song" + std::to_string(i);
    AudioClipLoader::Instance().Preload({name}, [](int) {});
    Frames(2);
    songs.push_back(AudioClipLoader::Instance().Load(name));
    // Song0 is held as a player would hold it, and this is why it survives.
    if (i == 0) playing = songs[0].lock();
  }
  std::string kept;
  for (const auto& song : songs) kept += song.expired() ? '-' : 'x';
  // The last seven are kept. Song1 and Song2 have gone, and Song0 lives through the reference
  // above.
  EXPECT_EQ(kept, "x--xxxxxxx");
}

TEST_F(MusicTest, OfThePlayersSongsOnlyTheLastThatWasAskedForCounts) {
  for (const char* name : {"a", "b", "c"}) WriteTone(data / name, 0.1f, 30);
  AudioClipLoader& clips = AudioClipLoader::Instance();
  std::vector<std::string> answered;
  const auto ask = [&](const char* name) {
    // The name is copied because the answer comes after ask() has returned.
    clips.PreLoadDIY(data / name, [&, name](bool) { answered.push_back(name); });
  };
  for (const char* name : {"a", "b", "a", "a"}) ask(name);
  Frames(3);
  // Asking for b drops the first a, and the next a drops b. The last two want the same song, so
  // both are answered.
  EXPECT_THAT(answered, ElementsAre("a", "a"));
  EXPECT_EQ(clips.LoadDIY()->name, "a");
  ask("b");
  const ClipRef made = Clip::FromSamples("c", 1, 8000, {0});
  // A clip set by hand also drops the b that is still loading: it neither replaces the clip nor
  // gets an answer.
  clips.SetDIYAudio(made, data / "c");
  Frames(3);
  EXPECT_EQ(clips.LoadDIY(), made);
  EXPECT_EQ(answered.size(), 2u);
}

TEST_F(MusicTest, APlayersSongStaysWhateverBecomesOfItsFile) {
  const auto load = [this](const std::string& path) -> bool {
    std::vector<bool> answers;
    AudioClipLoader::Instance().PreLoadDIY(path, [&](bool found) { answers.push_back(found); });
    Frames(2);
    EXPECT_EQ(answers.size(), 1u) << path;
    return answers.back();
  };
  package.Write("broken.mp3", "no music");
  PlayerSongRecord record;
  record.songId = PlayerSongId("broken");
  // The slash binds tighter than the plus, so the prefix goes in front of the finished path.
  record.audioPath = "file://" + package / "broken.mp3";
  record.WriteToPresis();
  data.Write("own-songs/broken.txt", "its chart");
  data.Write("own-songs/away.txt", "its chart");
  data.Write("own-songs/locked.txt", "its chart");
  std::filesystem::create_directory(package / "locked.mp3");  // is there, and cannot be read
  WriteTone(data / "whole.wav", 0.1f, 31);
  EXPECT_TRUE(load("file://" + data / "whole.wav"));
  EXPECT_NEAR(AudioClipLoader::Instance().LoadDIY()->Length(), 31, 0.01);
  // The whole song was loaded just before. A failure has to replace it with nothing, as is checked
  // further down.
  EXPECT_FALSE(load("file:///a/drive/that/is/not/there/away.mp3"));
  EXPECT_EQ(AudioClipLoader::Instance().WhyNoDIY(), "song_gone");
  EXPECT_EQ(MusicFile().Reason(), "song_unreadable") << "an error has ended the reading";
  EXPECT_FALSE(load("file://" + package / "broken.mp3"));
  EXPECT_FALSE(AudioClipLoader::Instance().LoadDIY());
  EXPECT_FALSE(load(package / "locked.mp3"));
  // The charts stay even though their songs could not be read.
  EXPECT_TRUE(engine().files->Exists("own-songs/away.txt"));
  EXPECT_TRUE(engine().files->Exists("own-songs/locked.txt"));
  EXPECT_TRUE(engine().files->Exists("own-songs/broken.txt")) << "it may be half written";
}

TEST_F(MusicTest, APlayersSongBeginsWithItsMusic) {
  std::vector<float> samples(8000 * 40);
  std::fill(samples.begin() + 8000 * 9, samples.end(), 0.02f);  // faint, after nine seconds
  const std::string path = package / "late.wav";
  WavFile::WriteAudioClipToFile(*Clip::FromSamples("", 1, 8000, samples), path);
  const ClipRef late = MusicFile::Read(path).clip;
  // Of the nine silent seconds 7.5 are cut and 1.5 stay, so there is silence at second 1 and music
  // at second 2.
  EXPECT_NEAR(late->Length(), 32.5f, 0.11f);
  float heard[2];
  late->Read(8000 * 1, 1, &heard[0]);
  late->Read(8000 * 2, 1, &heard[1]);
  EXPECT_THAT(heard, ElementsAre(0, testing::FloatNear(0.02f, 1e-3f)));
  EXPECT_EQ(MusicFile::Read(path, {}, true).clip->Length(), 40) << "a server hands out all of it";
}

TEST_F(MusicTest, WhatOnlyFfmpegKnowsIsMusicToo) {
  const auto write = [this](const char* name) {
    const std::string path = package / name;
    const std::string command = "ffmpeg -v error -f lavfi -i sine=440:d=31 '" + path + "'";
    EXPECT_EQ(std::system(command.c_str()), 0);
    return path;
  };
  const std::string apple = write("tone.m4a"), windows = write("tone.wma");
  // The content has to decide, as the ending is wrong.
  std::filesystem::copy(apple, package / "named wrongly.mp3");
  for (const std::string& path : {apple, windows, package / "named wrongly.mp3"}) {
    const ClipRef clip = MusicFile::Read(path).clip;
    ASSERT_TRUE(clip) << path;
    EXPECT_NEAR(clip->Length(), 31, 0.2) << path;
    std::vector<float> second(clip->Rate());
    clip->Read(10 * clip->Rate(), clip->Rate(), second.data());
    int rises = 0;
    // A wave rises through zero once in each period, so one second of 440 Hz has 440 rises. A
    // wrong rate would change the count.
    for (std::size_t i = 1; i < second.size(); ++i) rises += second[i - 1] < 0 && second[i] >= 0;
    EXPECT_NEAR(rises, 440, 2) << path;
  }

  // A comment as long as a book comes before the sound.
  const std::string told = package / "told.m4a";
  const std::string tell = "ffmpeg -v error -i '" + apple +
                           "' -c copy -metadata comment=" + std::string(100'000, 'a') + " '" +
                           told + "'";
  EXPECT_EQ(std::system(tell.c_str()), 0);
  EXPECT_TRUE(MusicFile::Read(told).clip);
  // FFmpeg would play the song that such a list names.
  package.Write("list.m4a", "#EXTM3U\n#EXT-X-TARGETDURATION:31\n#EXTINF:31,\n" + write("tone.aac") +
                                "\n#EXT-X-ENDLIST\n");
  // The list names a real song that was written just now, so it would be found if the list were
  // followed.
  EXPECT_EQ(MusicFile::Read(package / "list.m4a").fault, MusicFile::Fault::Damaged);

  // The file is cut only here because the copies above are made from it whole.
  std::filesystem::resize_file(apple, 50'000);
  EXPECT_EQ(MusicFile::Read(apple).fault, MusicFile::Fault::Damaged);
  // A shop has locked it: what could be decoded all the same is noise.
  const std::string codecs("\x40\x52\xD1\x86\x1D\x31\xD0\x11\xA3\xA4\x00\xA0\xC9\x03\x48\xF6", 16),
      lock("\xFB\xB3\x11\x22\x23\xBD\xD2\x11\xB4\xB7\x00\xA0\xC9\x55\xFC\x6E", 16);
  const Bytes open = Files::ReadPath(windows).value();
  // Both byte strings are 16 long, so nothing behind them moves. If the first is not found,
  // replace() throws and the test fails.
  std::string locked(open.begin(), open.end());
  package.Write("locked.wma", locked.replace(locked.find(codecs), lock.size(), lock));
  EXPECT_EQ(MusicFile::Read(package / "locked.wma").fault, MusicFile::Fault::Damaged);
}

TEST_F(MusicTest, APlayersSongEndsBeforeAHiddenTrackButNotInAPauseOfItsOwn) {
  constexpr float kMusic = 0.3f, kFaint = 0.02f, kHiss = 0.004f;
  const struct {
    std::vector<std::pair<int, float>> parts;  // seconds, loudness
    // The length expected after the cut, in seconds. Where a song ends early, three seconds of the
    // gap stay: 90 + 3 = 93, and 90 + 50 + 90 + 3 = 233. A gap of 50 is a pause, and one of 70
    // ends the song after 90 seconds of music but not after 40. Hiss counts as silence, a faint
    // part as music.
    int length;
  } kFiles[] = {{{{90, kMusic}, {70, 0}, {30, kMusic}}, 93},
                {{{90, kMusic}, {70, kHiss}, {300, kMusic}}, 93},
                {{{90, kMusic}, {50, 0}, {90, kMusic}, {200, 0}, {30, kMusic}}, 233},
                {{{90, kMusic}, {50, 0}, {30, kMusic}}, 170},
                {{{90, kMusic}, {70, kFaint}, {30, kMusic}}, 190},
                {{{40, kMusic}, {130, 0}, {90, kMusic}}, 260},  // somebody speaks first
                {{{40, kMusic}, {70, 0}, {90, kMusic}, {70, 0}, {30, kMusic}}, 203}};
  const std::string path = package / "last.wav";
  for (const auto& file : kFiles) {
    // Gives the row in the table. It works because file is a reference into kFiles and not a copy.
    SCOPED_TRACE(&file - kFiles);
    std::vector<float> samples;
    for (const auto& [seconds, loudness] : file.parts)
      samples.insert(samples.end(), 8000 * seconds, loudness);
    WavFile::WriteAudioClipToFile(*Clip::FromSamples("", 1, 8000, samples), path);
    EXPECT_NEAR(MusicFile::Read(path).clip->Length(), file.length, 0.11f);
  }
}

TEST_F(MusicTest, AFileLargerThanAnySongIsNotRead) {
  package.Write("all-day.wav", "RIFF");
  // The rest is filled with zeros. The answer is still TooLong and not Damaged, so the size counts
  // before the content.
  std::filesystem::resize_file(package / "all-day.wav", 1'500'000'000);
  EXPECT_EQ(MusicFile::Read(package / "all-day.wav").fault, MusicFile::Fault::TooLong);
}

}  // namespace
}  // namespace skip
