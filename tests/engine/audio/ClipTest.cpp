#include <gmock/gmock.h>
#include <sndfile.h>

#include <cmath>
#include <fstream>
#include <numbers>
#include <random>

#include "engine/TemporaryFolder.h"
#include "engine/audio/Clip.h"
#include "engine/audio/Spectrum.h"
#include "engine/audio/WavFile.h"
#include "engine/files/Files.h"

namespace skip {
namespace {

constexpr int kRate = 44100;

std::vector<float> Tone(float hertz, int channels, int frames) {
  std::vector<float> samples;
  for (int i = 0; i < frames; ++i)
    for (int channel = 0; channel < channels; ++channel)
      samples.push_back(
          channel == 0 ? 0.5f * std::sin(2 * std::numbers::pi_v<float> * hertz * i / kRate) : 0);
  return samples;
}

TEST(ClipTest, DecodesWhatPlayersHave) {
  const TemporaryFolder folder;
  const struct {
    const char* name;
    int format, channels;
    float error;
  } cases[] = {{"a.wav", SF_FORMAT_WAV | SF_FORMAT_PCM_16, 2, 1e-4f},
               {"b.wav", SF_FORMAT_WAV | SF_FORMAT_FLOAT, 1, 1e-4f},
               {"c.flac", SF_FORMAT_FLAC | SF_FORMAT_PCM_24, 2, 1e-4f},
               {"d.ogg", SF_FORMAT_OGG | SF_FORMAT_VORBIS, 2, 0.05f},
               {"e.mp3", SF_FORMAT_MPEG | SF_FORMAT_MPEG_LAYER_III, 2, 0.05f}};
  for (const auto& [name, format, channels, error] : cases) {
    const auto tone = Tone(440, channels, kRate);
    SF_INFO info{};
    info.samplerate = kRate;
    info.channels = channels;
    info.format = format;
    SNDFILE* file = sf_open((folder / name).c_str(), SFM_WRITE, &info);
    ASSERT_TRUE(file) << name;
    sf_writef_float(file, tone.data(), kRate);
    sf_close(file);

    const ClipRef clip = Clip::Decode(name, folder / name);
    ASSERT_TRUE(clip) << name;
    EXPECT_EQ(clip->Channels(), std::min(channels, 2));
    EXPECT_NEAR(clip->Length(), 1, 0.06) << name;
    std::vector<float> read(100 * clip->Channels());
    clip->Read(20000, 100, read.data());
    for (int i = 0; i < 100; ++i)
      ASSERT_NEAR(read[i * clip->Channels()], tone[(20000 + i) * channels], error) << name;
  }
}

TEST(ClipTest, StaysItselfAsAFile) {
  const TemporaryFolder folder;
  const auto tone = Tone(440, 2, 100);
  const ClipRef clip = Clip::FromSamples("tone", 2, kRate, tone);
  ASSERT_TRUE(WavFile::WriteAudioClipToFile(*clip, folder / "tone.wav"));
  const ClipRef again = Clip::Decode("tone", folder / "tone.wav");
  ASSERT_EQ(again->SampleCount(), clip->SampleCount());
  std::vector<float> before(tone.size()), after(tone.size());
  clip->Read(0, clip->SampleCount(), before.data());
  again->Read(0, clip->SampleCount(), after.data());
  EXPECT_EQ(after, before);

  ASSERT_TRUE(WavFile::WriteAudioClipToFileForce(*clip, folder / "tone.raw"));
  const Bytes bytes = Files::ReadPath(folder / "tone.raw").value();
  ASSERT_EQ(bytes.size(), 2 * before.size());
  for (std::size_t i = 0; i < before.size(); ++i)
    ASSERT_EQ(WavFile::BytesToSample(static_cast<char>(bytes[2 * i]),
                                     static_cast<char>(bytes[2 * i + 1])),
              before[i])
        << i;
}

TEST(ClipTest, WhatSoundsAroundIsHeardOnBothSides) {
  const TemporaryFolder folder;
  SF_INFO info{0, kRate, 6, SF_FORMAT_WAV | SF_FORMAT_PCM_16, 0, 0};
  SNDFILE* file = sf_open((folder / "surround.wav").c_str(), SFM_WRITE, &info);
  const std::vector<float> moment{0.5f, 0, 0.5f, 0, 0, 0};  // left and centre
  for (int i = 0; i < kRate; ++i) sf_writef_float(file, moment.data(), 1);
  sf_close(file);
  float heard[2];
  Clip::Decode("surround", folder / "surround.wav")->Read(20000, 1, heard);
  EXPECT_NEAR(heard[0], 0.5f, 0.01f);
  EXPECT_NEAR(heard[1], 0.2f, 0.01f);
}

TEST(ClipTest, WhatIsNoSoundGivesNone) {
  const TemporaryFolder folder;
  std::ofstream(folder / "page.mp3") << "<html>404</html>";
  std::ofstream(folder / "empty.wav");
  EXPECT_EQ(Clip::Decode("page", folder / "page.mp3"), nullptr);
  EXPECT_EQ(Clip::Decode("empty", folder / "empty.wav"), nullptr);
  EXPECT_EQ(Clip::Decode("missing", folder / "missing.flac"), nullptr);

  // AAC with a tag like that of an MP3, and bytes that could be one.
  std::string aac("ID3\4\0\0\0\0\0\0\xff\xf1\x50\x80", 14);
  for (int i = 0; i < 100; ++i) aac += "\xff\xfb" + std::string(500, '\0');
  EXPECT_EQ(Clip::Decode("aac", Bytes(aac.begin(), aac.end())), nullptr);
}

// Players bring what they find: a download that broke off, a file of a broken tool.
TEST(ClipTest, BelievesNoHeader) {
  const TemporaryFolder folder;
  const auto write = [&](const char* name, int format, int rate, int seconds) {
    SF_INFO info{0, rate, 1, format, 0, 0};
    SNDFILE* file = sf_open((folder / name).c_str(), SFM_WRITE, &info);
    const auto tone = Tone(440, 1, rate);
    for (int i = 0; i < seconds; ++i) sf_writef_float(file, tone.data(), rate);
    sf_close(file);
    return folder / name;
  };
  const std::string song = write("song.flac", SF_FORMAT_FLAC | SF_FORMAT_PCM_16, kRate, 20);
  EXPECT_FLOAT_EQ(Clip::Decode("whole", song)->Length(), 20);
  std::filesystem::resize_file(song, std::filesystem::file_size(song) / 2);
  EXPECT_NEAR(Clip::Decode("half", song)->Length(), 10, 1);
  const int wav = SF_FORMAT_WAV | SF_FORMAT_PCM_16;
  EXPECT_EQ(Clip::Decode("odd", write("odd.wav", wav, 4000, 1)), nullptr);
  EXPECT_THROW(Clip::Decode("long", write("long.wav", wav, 8000, 1801)), std::length_error);
}

// Its first moments tell nothing of its length, nor does the file.
TEST(ClipTest, AnMp3OfVaryingDensityIsWhole) {
  constexpr int kSeconds = 10;
  const TemporaryFolder folder;
  const std::string path = folder / "dense first.mp3";
  std::minstd_rand random(1);
  std::vector<float> samples(kRate * kSeconds);
  std::generate_n(samples.begin(), kRate,
                  [&] { return std::generate_canonical<float, 24>(random) - 0.5f; });
  SF_INFO info{0, kRate, 1, SF_FORMAT_MPEG | SF_FORMAT_MPEG_LAYER_III, 0, 0};
  SNDFILE* sound = sf_open(path.c_str(), SFM_WRITE, &info);
  int varying = SF_BITRATE_MODE_VARIABLE;
  sf_command(sound, SFC_SET_BITRATE_MODE, &varying, sizeof varying);
  sf_writef_float(sound, samples.data(), kRate * kSeconds);
  sf_close(sound);

  Bytes file = Files::ReadPath(path).value();
  EXPECT_NEAR(Clip::Decode("indexed", file)->Length(), kSeconds, 0.1f);
  std::fill_n(file.begin() + 4, 40, 0);  // where the first frame begins to count the others
  EXPECT_NEAR(Clip::Decode("plain", file)->Length(), kSeconds, 0.1f);
  const std::string tag("ID3\3\0\0\0\0\0\0", 10);
  for (int i = 0; i < 2; ++i) file.insert(file.begin(), tag.begin(), tag.end());
  EXPECT_NEAR(Clip::Decode("tagged twice", file)->Length(), kSeconds, 0.1f);
}

TEST(SpectrumTest, AToneStandsInItsOwnBand) {
  const int band = 20;
  const float hertz = static_cast<float>(band) * kRate / (2 * Spectrum::kBins);
  const ClipRef clip = Clip::FromSamples("tone", 2, kRate, Tone(hertz, 2, kRate));
  Spectrum spectrum;
  spectrum.Measure(*clip, 0.5, 1);
  const auto& bins = spectrum.Bins();
  ASSERT_EQ(bins.size(), 128u);
  EXPECT_NEAR(bins[band], 0.5f, 0.01f);
  EXPECT_LT(bins[band + 5], 1e-3f);
  EXPECT_LT(bins[band - 5], 1e-3f);
}

}  // namespace
}  // namespace skip
