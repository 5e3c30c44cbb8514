/*
 * Builds tags and pictures in memory and checks what the readers make of them. A tag grows from
 * the inside out: a body goes into a frame with its size, and the frames go behind a header with
 * theirs. A few bytes of sound follow, which the tag's size leaves out.
 */
#include <gtest/gtest.h>

#include "engine/PngFile.h"
#include "engine/render/Texture.h"
#include "resources/audio/CoverPicture.h"
#include "resources/audio/Id3TagReader.h"

namespace skip {
namespace {

using namespace std::string_literals;

// Writes the number in four bytes, highest first, with so many bits in each: 153 becomes 0 0 0 153
// with 8 bits and 0 0 1 25 with 7.
std::string Number(std::size_t number, int bits) {
  std::string bytes;
  for (int i = 3; i >= 0; --i)
    bytes += static_cast<char>(number >> (i * bits) & ((1u << bits) - 1));
  return bytes;
}
// The size counts the body without the ten bytes of the frame's own head.
std::string Frame(const std::string& kind, const std::string& body, int version) {
  return kind + Number(body.size(), version == 4 ? 7 : 8) + "\0\0"s + body;
}
Id3Tag Read(const std::string& frames, int version, int flags = 0) {
  const std::string file = "ID3"s + static_cast<char>(version) + '\0' + static_cast<char>(flags) +
                           Number(frames.size(), 7) + frames + "music";
  return Id3TagReader::ReadMp3({reinterpret_cast<const std::uint8_t*>(file.data()), file.size()});
}

TEST(Id3TagReader, ReadsTextsInEachWayOfWriting) {
  // The first byte names the encoding. The long text makes a body of 153 bytes, because below 128
  // both ways of writing a size look the same.
  const std::pair<std::string, std::string> cases[] = {
      {"\3" + std::string(150, 'a') + "é", std::string(150, 'a') + "é"},
      {"\0Bj\xF6rk"s, "Björk"},
      {"\1\xFF\xFEN\0i\0"s, "Ni"},
      {"\2\0N\0o"s, "No"},
      {"\7words", ""}};  // written in no way that is known
  for (const int version : {3, 4})
    for (const auto& [body, text] : cases) {
      // TXXX has to be stepped over by its size, and the zeros behind are padding that belongs to
      // the tag.
      const std::string frames = Frame("TXXX", "\0other"s, version) + Frame("TPE2", body, version);
      EXPECT_EQ(Read(frames + std::string(30, '\0'), version).band, text) << version;
    }
}

TEST(Id3TagReader, FindsThePictureWhateverStandsBeforeIt) {
  const std::string before = "\0image/jpeg\0\3front\0"s;
  const auto picture = [](const Id3Tag& tag) {
    return std::string(tag.picture.begin(), tag.picture.end());
  };
  EXPECT_EQ(picture(Read(Frame("APIC", before + "\xFF\xD8\xFF\xE0", 3), 3)), "\xFF\xD8\xFF\xE0");
  EXPECT_EQ(picture(Read(Frame("APIC", before + "\x89PNG", 4), 4)), "\x89PNG");
  // With a 0 behind each FF, as old players want it.
  EXPECT_EQ(picture(Read(Frame("APIC", before + "\xFF\xD8\xFF\0\xE0"s, 4), 4, 0x80)),
            "\xFF\xD8\xFF\xE0");
}

TEST(Id3TagReader, FindsThePictureOfAFlacFile) {
  const auto read = [](const std::string& file) {
    const Id3Tag tag =
        Id3TagReader::ReadFlac({reinterpret_cast<const std::uint8_t*>(file.data()), file.size()});
    return std::string(tag.picture.begin(), tag.picture.end());
  };
  const std::string other = "\4\0\0\3abc"s, picture = "\x86\0\0\7kind\x89PN"s;
  EXPECT_EQ(read("fLaC" + other + picture + "music"), "\x89PN");
  // Five of the seven promised bytes are left, the first one of the picture among them.
  EXPECT_EQ(read("fLaC" + other + picture.substr(0, 9)), "") << "it breaks off";
  EXPECT_EQ(read("fLaC" + other), "");
  EXPECT_EQ(read("OggS" + picture), "");
}

TEST(Id3TagReader, StopsWhereTheFileDoes) {
  const std::string frame = Frame("TPE2", "\3Tide", 3);
  // The second frame claims 2^30 bytes, and what was read before it has to stay.
  EXPECT_EQ(Read(frame + "APIC" + Number(1u << 30, 8) + "\0\0\3x"s, 3).band, "Tide");
  // Nothing is compared here: a cut at any length must neither crash nor throw.
  for (std::size_t size = 0; size < frame.size(); ++size) Read(frame.substr(0, size), 3);
  EXPECT_EQ(Id3TagReader::ReadMp3({}).band, "");
}

TEST(CoverPicture, IsTheMiddleWithRoundCorners) {
  // Wide, red in the middle, with blue on both sides.
  constexpr int kWidth = 800, kHeight = 400;
  std::vector<std::uint8_t> pixels;
  for (int i = 0; i < kWidth * kHeight; ++i) {
    const bool middle = i % kWidth >= 200 && i % kWidth < 600;
    pixels.insert(pixels.end(),
                  {std::uint8_t(middle ? 255 : 0), 0, std::uint8_t(middle ? 0 : 255)});
  }
  const std::string png = PngFile(kWidth, kHeight, pixels);
  std::vector<std::uint8_t> file(png.begin(), png.end());

  const std::string cover = CoverPicture(file);
  ASSERT_EQ(cover.size(), 16 + 252 * 252 * 4u);
  const auto at = [&](int x, int y) { return cover.substr(16 + 4 * (y * 252 + x), 4); };
  EXPECT_EQ(at(0, 0), "\0\0\0\0"s);
  // Halfway down, the outermost pixels are pure red, so no blue may seep in from the sides.
  EXPECT_EQ(at(0, 126), "\xFF\0\0\xFF"s);
  EXPECT_EQ(at(251, 126), "\xFF\0\0\xFF"s);
  file.resize(100);
  EXPECT_EQ(CoverPicture(file), "");
}

}  // namespace
}  // namespace skip
