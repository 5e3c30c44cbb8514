/*
 * Makes short sound files in eight formats, lets TagLib write the same words and picture into
 * them, and checks that MusicTag reads the same out of each. A file has to be written and closed
 * before TagLib opens it, and saved before it is read back. The later tests draw pictures, encode
 * them in memory and look at single pixels of what CoverPicture and SkyPicture return, including
 * for files that break off.
 */
#include <apetag.h>
#include <asftag.h>
#include <attachedpictureframe.h>
#include <fileref.h>
#include <flacfile.h>
#include <gdk-pixbuf/gdk-pixbuf.h>
#include <gtest/gtest.h>
#include <id3v2tag.h>
#include <mp4tag.h>
#include <mpegfile.h>
#include <sndfile.h>
#include <tpropertymap.h>
#include <wavfile.h>
#include <wavpackfile.h>
#include <xiphcomment.h>

#include <cstdlib>

#include "engine/PngFile.h"
#include "engine/TemporaryFolder.h"
#include "engine/render/Texture.h"
#include "resources/audio/CoverPicture.h"
#include "resources/audio/MusicTag.h"

namespace skip {
namespace {

using namespace std::string_literals;

// No libsndfile format used here is 0, so it can mark the files left to ffmpeg, which goes by the
// ending of the path.
constexpr int kByFfmpeg = 0;

void WriteNoise(const std::string& path, int format) {
  if (format == kByFfmpeg) {
    const std::string command = "ffmpeg -v error -f lavfi -i anoisesrc=d=1 '" + path + "'";
    ASSERT_EQ(std::system(command.c_str()), 0);
    return;
  }
  SF_INFO info{};
  info.samplerate = 44100;
  info.channels = 2;
  info.format = format;
  SNDFILE* file = sf_open(path.c_str(), SFM_WRITE, &info);
  // With two channels, 44100 values are 22050 frames, which is half a second.
  const std::vector<float> samples(44100, 0.1f);
  sf_writef_float(file, samples.data(), 22050);
  sf_close(file);
}

void Tell(const std::string& path, const TagLib::ByteVector& picture) {
  TagLib::FileRef file(path.c_str());
  // The line break and the blank at the end are there for the reader to tidy up. Without the UTF8,
  // TagLib would take the bytes for Latin-1.
  file.tag()->setTitle(TagLib::String("Low\nTide ", TagLib::String::UTF8));
  file.tag()->setAlbum(TagLib::String("夜", TagLib::String::UTF8));
  file.tag()->setYear(1997);
  // setProperties drops what its map lacks, so the map is fetched after title, album and year are
  // set.
  TagLib::PropertyMap told = file.file()->properties();
  told["ARTIST"] = TagLib::StringList(TagLib::String("Zoë", TagLib::String::UTF8)).append("Ann");
  file.file()->setProperties(told);
  TagLib::ID3v2::Tag* words = nullptr;
  // The general tag of an mp3 or a wav is a union of several, so the ID3v2 part is asked for by
  // itself, and the true makes one where there is none. The tag of an aiff is ID3v2 already, which
  // the cast below finds.
  if (auto* mp3 = dynamic_cast<TagLib::MPEG::File*>(file.file())) words = mp3->ID3v2Tag(true);
  if (auto* wav = dynamic_cast<TagLib::RIFF::WAV::File*>(file.file())) words = wav->ID3v2Tag();
  if (!words) words = dynamic_cast<TagLib::ID3v2::Tag*>(file.tag());
  if (words) {
    auto* frame = new TagLib::ID3v2::AttachedPictureFrame;
    frame->setPicture(picture);
    // From here on the tag owns the frame and deletes it. The pictures added below change hands in
    // the same way.
    words->addFrame(frame);
  } else if (auto* m4a = dynamic_cast<TagLib::MP4::Tag*>(file.tag())) {
    TagLib::MP4::CoverArtList drawn;
    m4a->setItem("covr", drawn.append({TagLib::MP4::CoverArt::PNG, picture}));
  } else if (auto* wma = dynamic_cast<TagLib::ASF::Tag*>(file.tag())) {
    TagLib::ASF::Picture drawn;
    drawn.setPicture(picture);
    wma->setAttribute("WM/Picture", drawn);
  } else if (auto* pack = dynamic_cast<TagLib::WavPack::File*>(file.file())) {
    // An APE cover begins with a file name and a 0. The length of 6 is given so that this 0 is
    // counted.
    pack->APETag()->setData("Cover Art (Front)", TagLib::ByteVector("a.png\0", 6) + picture);
  } else {
    auto* drawn = new TagLib::FLAC::Picture;
    drawn->setData(picture);
    // Flac keeps pictures beside its comment, Ogg inside it. The cast to a reference throws for a
    // format that has no branch here.
    if (auto* flac = dynamic_cast<TagLib::FLAC::File*>(file.file()))
      flac->addPicture(drawn);
    else
      dynamic_cast<TagLib::Ogg::XiphComment&>(*file.tag()).addPicture(drawn);
  }
  file.save();
}

TEST(MusicTag, IsReadInEachFormat) {
  const TemporaryFolder folder;
  const std::pair<const char*, int> cases[] = {{"a.wav", SF_FORMAT_WAV | SF_FORMAT_PCM_16},
                                               {"b.aiff", SF_FORMAT_AIFF | SF_FORMAT_PCM_16},
                                               {"c.flac", SF_FORMAT_FLAC | SF_FORMAT_PCM_16},
                                               {"d.ogg", SF_FORMAT_OGG | SF_FORMAT_VORBIS},
                                               {"e.mp3", SF_FORMAT_MPEG | SF_FORMAT_MPEG_LAYER_III},
                                               {"f.m4a", kByFfmpeg},
                                               {"g.wma", kByFfmpeg},
                                               {"h.wv", kByFfmpeg}};
  for (const auto& [name, format] : cases) {
    const std::string path = folder / name;
    WriteNoise(path, format);
    // A file without words gives an empty title and no error.
    EXPECT_EQ(MusicTag::Read(path).title, "") << name;
    Tell(path, TagLib::ByteVector("drawn", 5));
    const MusicTag tag = MusicTag::Read(path);
    EXPECT_EQ(tag.title, "Low Tide") << name;
    const bool hasRoomForOne = path.ends_with(".wma");
    // The two names come back from the wma as one text with a blank between them, and from the
    // others as two, joined by a comma.
    EXPECT_EQ(tag.artist, hasRoomForOne ? "Zoë Ann" : "Zoë, Ann") << name;
    EXPECT_EQ(tag.album, "夜") << name;
    EXPECT_EQ(tag.year, "1997") << name;
    EXPECT_EQ(std::string(tag.picture.begin(), tag.picture.end()), "drawn") << name;
  }
  folder.Write("none.mp3", "no music");
  EXPECT_EQ(MusicTag::Read(folder / "none.mp3").title, "");
}

TEST(MusicTag, WhoeverWroteABookIntoATitleIsReadForTwoHundredLetters) {
  const TemporaryFolder folder;
  const std::string path = folder / "long.flac";
  WriteNoise(path, SF_FORMAT_FLAC | SF_FORMAT_PCM_16);
  // Each round adds two letters in seven bytes, so 200 letters are 700 bytes and 300 code points.
  // A limit counted in either of those would cut too early. The count has to be even.
  const auto letters = [](int count) {
    std::string text;
    for (int i = 0; i < count; i += 2) text += "o\u0308🎵";  // an accent is no letter
    return text;
  };
  TagLib::FileRef file(path.c_str());
  // 200 is the longest title that stays whole, and 700 has to be cut down to the same text.
  for (const int count : {200, 700}) {
    file.tag()->setTitle(TagLib::String(letters(count), TagLib::String::UTF8));
    file.save();
    EXPECT_EQ(MusicTag::Read(path).title, letters(200)) << count;
  }
}

TEST(CoverPicture, IsTheMiddleWithRoundCorners) {
  // Wide, red in the middle, with blue on both sides.
  constexpr int kWidth = 800, kHeight = 400;
  std::vector<std::uint8_t> pixels;
  for (int i = 0; i < kWidth * kHeight; ++i) {
    // The red part is 400 columns wide, as wide as the picture is high, so the square from the
    // middle holds nothing else.
    const bool middle = i % kWidth >= 200 && i % kWidth < 600;
    pixels.insert(pixels.end(),
                  {std::uint8_t(middle ? 255 : 0), 0, std::uint8_t(middle ? 0 : 255)});
  }
  const std::string png = PngFile(kWidth, kHeight, pixels);
  std::vector<std::uint8_t> file(png.begin(), png.end());

  const std::string cover = CoverPicture(file);
  ASSERT_EQ(cover.size(), 16 + 252 * 252 * 4u);
  // Behind the first 16 bytes come rows of 252 pixels with four bytes each.
  const auto at = [&](int x, int y) { return cover.substr(16 + 4 * (y * 252 + x), 4); };
  EXPECT_EQ(at(0, 0), "\0\0\0\0"s);
  EXPECT_EQ(at(0, 126), "\xFF\0\0\xFF"s);
  EXPECT_EQ(at(251, 126), "\xFF\0\0\xFF"s);
  file.resize(100);
  EXPECT_EQ(CoverPicture(file), "");
}

// Phones save what the lens saw, and note how they were held.
TEST(SkyPicture, StandsUpright) {
  GdkPixbuf* drawn = gdk_pixbuf_new(GDK_COLORSPACE_RGB, false, 8, 64, 64);
  gdk_pixbuf_fill(drawn, 0x0000FFFF);
  // This shares its pixels with the whole picture, so filling it paints the left half of that one
  // red.
  GdkPixbuf* left = gdk_pixbuf_new_subpixbuf(drawn, 0, 0, 32, 64);
  gdk_pixbuf_fill(left, 0xFF0000FF);
  std::string file;
  // Reads whatever the file holds at the time of the call. A result that is too short makes at()
  // throw, so a broken file may end in an error or in an empty picture. The colour is only
  // compared with 128 because jpeg does not keep it exactly.
  const auto redAt = [&](int x, int y) {
    const std::string sky =
        SkyPicture({reinterpret_cast<const std::uint8_t*>(file.data()), file.size()});
    return static_cast<std::uint8_t>(sky.at(16 + 4 * (y * 540 + x))) > 128;
  };
  // The jpeg comes last because its bytes are still needed after the loop.
  for (const char* format : {"bmp", "webp", "jpeg"}) {
    char* content = nullptr;
    gsize size = 0;
    gdk_pixbuf_save_to_buffer(drawn, &content, &size, format, nullptr, nullptr);
    file.assign(content, size / 2);
    EXPECT_ANY_THROW(redAt(10, 200)) << format << " that breaks off";
    file.assign(content, size);
    g_free(content);
    EXPECT_TRUE(redAt(10, 200)) << format;
    EXPECT_FALSE(redAt(530, 10)) << format;
  }
  g_object_unref(left);
  g_object_unref(drawn);
  // The text is split before Exif, or its E would be read as one more digit of \x22.
  const std::string turned =
      "\xFF\xE1\0\x22"
      "Exif\0\0MM\0*\0\0\0\x08\0\1\1\x12\0\3\0\0\0\1\0\6\0\0\0\0\0\0"s;
  // The note goes right behind the two bytes that open a jpeg.
  file.insert(2, turned);
  EXPECT_TRUE(redAt(530, 10)) << "what was left is above";
  EXPECT_FALSE(redAt(10, 200));
  // Even a picture that lacks no more than its last eight bytes is refused.
  file.resize(file.size() - 8);
  EXPECT_ANY_THROW(redAt(10, 200)) << "it breaks off";
}

}  // namespace
}  // namespace skip
