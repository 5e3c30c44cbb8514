#include "resources/audio/Id3TagReader.h"

#include <unicode/unistr.h>

#include <algorithm>
#include <array>
#include <string_view>

namespace skip {

namespace {

using Part = std::span<const std::uint8_t>;

constexpr std::size_t kHead = 10;       // bytes, of the tag and of each frame
constexpr int kPlain = 3, kNewest = 4;  // versions that are read; older ones are rare

// In the head
constexpr int kStuffed = 0x80, kExtended = 0x40;
// In a frame of the newest version
constexpr int kPacked = 0x0C, kFrameStuffed = 0x02, kLengthFirst = 0x01;

std::uint32_t Number(Part bytes, int bits) {
  std::uint32_t number = 0;
  for (const std::uint8_t byte : bytes.first(4))
    number = (number << bits) | (byte & ((1 << bits) - 1));
  return number;
}

// Old players took FF with certain bytes behind it for music, so a 0 stands between them.
std::vector<std::uint8_t> Unstuffed(Part bytes) {
  std::vector<std::uint8_t> plain;
  plain.reserve(bytes.size());
  for (std::size_t i = 0; i < bytes.size(); ++i) {
    plain.push_back(bytes[i]);
    if (bytes[i] == 0xFF && i + 1 < bytes.size() && bytes[i + 1] == 0) ++i;
  }
  return plain;
}

// The first byte says how the others are written. Only the first of several texts counts.
std::string GetFrameInfoByEcoding(Part body) {
  constexpr std::array codes{"ISO-8859-1", "UTF-16", "UTF-16BE", "UTF-8"};
  if (body.size() < 2 || body[0] >= codes.size()) return {};
  icu::UnicodeString text(reinterpret_cast<const char*>(body.data()) + 1,
                          static_cast<std::int32_t>(body.size()) - 1, codes[body[0]]);
  if (const int end = text.indexOf(u'\0'); end >= 0) text.truncate(end);
  for (int i = 0; i < text.length(); ++i)
    if (text[i] < u' ') text.setCharAt(i, u' ');
  std::string words;
  text.trim().toUTF8String(words);
  return words;
}

// Before it stand its kind and a description.
std::vector<std::uint8_t> PictureIn(Part body) {
  for (std::size_t i = 0; i + 1 < body.size(); ++i) {
    const bool jpeg = body[i] == 0xFF && body[i + 1] == 0xD8;
    const bool png = body[i] == 0x89 && body[i + 1] == 'P';
    if (jpeg || png) return {body.begin() + static_cast<std::ptrdiff_t>(i), body.end()};
  }
  return {};
}

void Take(std::string_view kind, Part body, Id3Tag& tag) {
  if (kind == "TPE2") tag.band = GetFrameInfoByEcoding(body);
  if (kind == "APIC" && tag.picture.empty()) tag.picture = PictureIn(body);
}

void ReadFrames(Part frames, int version, bool stuffed, Id3Tag& tag) {
  while (frames.size() > kHead) {
    const std::size_t size = Number(frames.subspan(4), version == kNewest ? 7 : 8);
    if (size == 0 || size > frames.size() - kHead) return;
    const std::string_view kind(reinterpret_cast<const char*>(frames.data()), 4);
    const int flags = version == kNewest ? frames[9] : 0;
    Part body = frames.subspan(kHead, size);
    frames = frames.subspan(kHead + size);
    if (flags & kPacked) continue;
    if (flags & kLengthFirst) body = body.subspan(std::min<std::size_t>(4, body.size()));
    if (stuffed || (flags & kFrameStuffed))
      Take(kind, Unstuffed(body), tag);
    else
      Take(kind, body, tag);
  }
}

}  // namespace

Id3Tag Id3TagReader::ReadMp3(Part file) {
  Id3Tag tag;
  if (file.size() < kHead || file[0] != 'I' || file[1] != 'D' || file[2] != '3') return tag;
  const int version = file[3], flags = file[5];
  if (version != kPlain && version != kNewest) return tag;
  const std::size_t size = Number(file.subspan(6), 7);
  Part frames = file.subspan(kHead, std::min(size, file.size() - kHead));

  // The newest version stuffs each frame for itself.
  std::vector<std::uint8_t> plain;
  if ((flags & kStuffed) && version == kPlain) frames = plain = Unstuffed(frames);
  if ((flags & kExtended) && frames.size() >= 4) {
    const std::size_t more =
        version == kNewest ? Number(frames, 7) : std::size_t{Number(frames, 8)} + 4;
    frames = frames.subspan(std::min(more, frames.size()));
  }
  ReadFrames(frames, version, (flags & kStuffed) && version == kNewest, tag);
  return tag;
}

// Before the music lie blocks of all kinds; each begins with its kind and its size.
Id3Tag Id3TagReader::ReadFlac(Part file) {
  constexpr std::size_t kBlockHead = 4;
  constexpr int kLast = 0x80, kPicture = 6;
  Id3Tag tag;
  if (file.size() < 4 || !std::ranges::equal(file.first(4), std::string_view("fLaC"))) return tag;
  file = file.subspan(4);
  for (int kind = 0; !(kind & kLast) && file.size() > kBlockHead && tag.picture.empty();) {
    kind = file[0];
    const std::size_t size = Number(file, 8) & 0xFFFFFF;
    file = file.subspan(kBlockHead);
    const Part body = file.first(std::min(size, file.size()));
    if ((kind & ~kLast) == kPicture && body.size() == size) tag.picture = PictureIn(body);
    file = file.subspan(body.size());
  }
  return tag;
}

}  // namespace skip
