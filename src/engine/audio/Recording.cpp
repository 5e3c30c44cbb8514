#include "engine/audio/Recording.h"

#include <fcntl.h>
#include <id3v2header.h>
#include <mpg123.h>
#include <sndfile.h>
#include <unistd.h>

#include <algorithm>
#include <climits>
#include <numeric>
#include <span>
#include <stdexcept>
#include <string_view>
#include <utility>

#include "engine/audio/Ffmpeg.h"
#include "engine/audio/Sample.h"

namespace skip {

namespace {

constexpr int kPiece = 8192;
constexpr float kFront = 0.6f, kAround = 0.4f;     // of more than two channels, on each side
constexpr int kSlowest = 8000, kFastest = 384000;  // rates that a recording can really have

}  // namespace

struct Recording::Decoder {
  std::vector<std::uint8_t> file;
  std::string path;                // in place of the file
  std::unique_ptr<Ffmpeg> ffmpeg;  // reads it in place of both
  sf_count_t at = 0;               // in the file
  SF_INFO info{};
  SNDFILE* sound = nullptr;
  mpg123_handle* mp3 = nullptr;  // decodes in place of it
  int next = 0;                  // sample
  std::vector<float> values;
  std::vector<std::int16_t> plain;

  // The file in memory, as libsndfile wants to read it.
  static Decoder& Of(void* self) { return *static_cast<Decoder*>(self); }
  static sf_count_t Size(void* self) { return static_cast<sf_count_t>(Of(self).file.size()); }
  static sf_count_t Tell(void* self) { return Of(self).at; }
  static sf_count_t Seek(sf_count_t offset, int whence, void* self) {
    const sf_count_t base = whence == SEEK_SET ? 0 : whence == SEEK_CUR ? Tell(self) : Size(self);
    return Of(self).at = std::clamp<sf_count_t>(base + offset, 0, Size(self));
  }
  static sf_count_t Read(void* to, sf_count_t count, void* self) {
    count = std::clamp<sf_count_t>(count, 0, Size(self) - Tell(self));
    std::copy_n(Of(self).file.data() + Tell(self), count, static_cast<std::uint8_t*>(to));
    Of(self).at += count;
    return count;
  }
  static sf_count_t Write(const void*, sf_count_t, void*) { return 0; }

  ~Decoder() { Close(); }

  void Open() {
    Close();
    info = {};
    at = next = 0;
    if (ffmpeg) return OpenFfmpeg();
    SF_VIRTUAL_IO io{Size, Seek, Read, Write, Tell};
    sound = path.empty() ? sf_open_virtual(&io, SFM_READ, &info, this)
                         : sf_open(path.c_str(), SFM_READ, &info);
    if (IsMp3()) OpenMp3();
  }
  void Close() {
    sf_close(std::exchange(sound, nullptr));
    mpg123_delete(std::exchange(mp3, nullptr));
  }

  bool IsMp3() const {
    return sound ? (info.format & SF_FORMAT_TYPEMASK) == SF_FORMAT_MPEG : IsTaggedMp3();
  }
  // libsndfile doesn't find one behind two tags, or behind the gap that some leave. AAC wears
  // such tags, too, and begins alike, but names no layer.
  bool IsTaggedMp3() const {
    using Tag = TagLib::ID3v2::Header;
    std::span<const std::uint8_t> rest = file;
    while (rest.size() > Tag::size() &&
           std::ranges::equal(rest.first(3), std::string_view("ID3"))) {
      const Tag tag({reinterpret_cast<const char*>(rest.data()), Tag::size()});
      rest = rest.subspan(std::min<std::size_t>(tag.completeTagSize(), rest.size()));
    }
    const bool tagged = rest.size() < file.size();
    while (!rest.empty() && rest.front() == 0) rest = rest.subspan(1);
    return tagged && rest.size() > 1 && !(rest[0] == 0xff && (rest[1] & 0xf6) == 0xf0);
  }
  // Where an MP3 doesn't tell its length, libsndfile guesses it by the first notes, and stops
  // there.
  void OpenMp3() {
    info = {};
    at = 0;
    mp3 = mpg123_new(nullptr, nullptr);
    mpg123_param(mp3, MPG123_ADD_FLAGS, MPG123_FORCE_FLOAT | MPG123_QUIET, 0);
    if (path.empty()) {
      mpg123_replace_reader_handle(
          mp3,
          [](void* self, void* to, std::size_t count) -> ssize_t { return Read(to, count, self); },
          [](void* self, off_t offset, int whence) -> off_t { return Seek(offset, whence, self); },
          nullptr);
      mpg123_open_handle(mp3, this);
    } else {
      mpg123_open(mp3, path.c_str());
    }
    long rate = 0;
    int encoding = 0;
    if (mpg123_getformat(mp3, &rate, &info.channels, &encoding) != MPG123_OK) return;
    info.samplerate = static_cast<int>(rate);
    info.frames = mpg123_length(mp3);
    // One that was joined of several goes on as it has begun.
    mpg123_format_none(mp3);
    mpg123_format(mp3, rate, info.channels, encoding);
  }
  void OpenFfmpeg() {
    sound = sf_open_fd(ffmpeg->Output(), SFM_READ, &info, /*close_desc=*/false);
    if (const float length = ffmpeg->ToldLength(); length > 0)
      info.frames = static_cast<sf_count_t>(length * static_cast<float>(info.samplerate));
  }
  void Measure() {
    if (mp3 && mpg123_scan(mp3) == MPG123_OK) info.frames = mpg123_length(mp3);
  }

  int Decode(float* to, int count) {
    if (!mp3) return static_cast<int>(sf_readf_float(sound, to, count));
    const std::size_t width = info.channels * sizeof(float);
    std::size_t done = 0;
    mpg123_read(mp3, reinterpret_cast<unsigned char*>(to), count * width, &done);
    return static_cast<int>(done / width);
  }

  int Channels() const { return std::min(info.channels, 2); }

  // Its samples are what is wanted already, as those of all songs and sounds of the game are.
  bool IsPlain() const {
    return info.channels <= 2 && (info.format & SF_FORMAT_SUBMASK) == SF_FORMAT_PCM_16;
  }
  bool AppendPlain(std::vector<std::int16_t>& samples) {
    plain.resize(static_cast<std::size_t>(kPiece) * info.channels);
    const auto count = static_cast<int>(sf_readf_short(sound, plain.data(), kPiece));
    samples.insert(samples.end(), plain.begin(), plain.begin() + count * info.channels);
    next += count;
    return count > 0;
  }

  // Adds the next piece; false at the end.
  bool Append(std::vector<std::int16_t>& samples) {
    if (IsPlain()) return AppendPlain(samples);
    values.resize(static_cast<std::size_t>(kPiece) * info.channels);
    const int count = Decode(values.data(), kPiece);
    for (int i = 0; i < count; ++i) {
      const float* const all = &values[static_cast<std::size_t>(i) * info.channels];
      const bool surround = info.channels > 2;
      const float around =
          surround ? kAround * std::accumulate(all + 2, all + info.channels, 0.0f) : 0;
      for (int channel = 0; channel < Channels(); ++channel)
        samples.push_back(ToSample(surround ? kFront * all[channel] + around : all[channel]));
    }
    next += count;
    return count > 0;
  }
};

Recording::Recording(std::vector<std::uint8_t> file) : decoder(std::make_unique<Decoder>()) {
  decoder->file = std::move(file);
  decoder->Open();
}

Recording::Recording(const std::string& path) : decoder(std::make_unique<Decoder>()) {
  decoder->path = path;
  decoder->Open();
}

Recording::Recording(std::unique_ptr<Ffmpeg> ffmpeg) : decoder(std::make_unique<Decoder>()) {
  decoder->ffmpeg = std::move(ffmpeg);
  decoder->Open();
}

Recording::~Recording() = default;

int Recording::Channels() const {
  const bool known = Rate() >= kSlowest && Rate() <= kFastest;
  return known ? decoder->Channels() : 0;
}
int Recording::Rate() const { return decoder->info.samplerate; }

int Recording::ToldCount() const {
  return static_cast<int>(std::clamp<sf_count_t>(decoder->info.frames, 0, INT_MAX));
}
bool Recording::Exact() const {
  return (decoder->info.format & SF_FORMAT_TYPEMASK) == SF_FORMAT_FLAC;
}

int Recording::Count() {
  decoder->Measure();
  // A file whose end can be read is as long as it says.
  std::vector<std::int16_t> piece;
  Go(std::max(ToldCount() - kPiece / 2, 0));
  decoder->Append(piece);
  if (decoder->next == ToldCount()) return ToldCount();
  // After a place that could not be found it finds no other one either.
  decoder->Open();
  while (decoder->Append(piece)) piece.clear();
  const int count = decoder->next;
  decoder->Open();
  return count;
}

std::vector<std::int16_t> Recording::ReadAll(int seconds, const GoOn& goOn) {
  decoder->Measure();
  std::vector<std::int16_t> samples;
  const std::size_t most = std::size_t(seconds) * Rate() * Channels();
  // One piece more shows that it is too long.
  samples.reserve(
      std::min(most + std::size_t(kPiece) * Channels(), std::size_t(ToldCount()) * Channels()));
  while (decoder->Append(samples)) {
    if (samples.size() > most) throw std::length_error("it is too long to be played");
    const float told = static_cast<float>(std::max(ToldCount(), decoder->next));
    if (goOn && !goOn(static_cast<float>(decoder->next) / told)) return {};
  }
  if (decoder->ffmpeg && !decoder->ffmpeg->HasReadAll()) return {};
  return samples;
}

void Recording::Go(int sample) {
  if (decoder->next == sample) return;
  decoder->next = static_cast<int>(decoder->mp3 ? mpg123_seek(decoder->mp3, sample, SEEK_SET)
                                                : sf_seek(decoder->sound, sample, SEEK_SET));
}

void Recording::ReadAhead() const {
  constexpr off_t kAtOnce = 128 << 10;  // of a longer piece the system may take only the beginning
  const int file = ::open(decoder->path.c_str(), O_RDONLY | O_CLOEXEC);
  if (file < 0) return;
  const off_t size = ::lseek(file, 0, SEEK_END);
  for (off_t at = 0; at < size; at += kAtOnce)
    ::posix_fadvise(file, at, kAtOnce, POSIX_FADV_WILLNEED);
  ::close(file);
}

const Recording::Piece& Recording::Find(int number) {
  for (const Piece& piece : pieces)
    if (piece.number == number) return piece;
  Piece& piece = pieces[number % 2];
  piece.number = number;
  piece.samples.clear();
  Go(number * kPiece);
  decoder->Append(piece.samples);
  piece.samples.resize(static_cast<std::size_t>(kPiece) * Channels());
  return piece;
}

void Recording::Fetch(int first, int count, std::int16_t* to) {
  const std::lock_guard lock(mutex);
  while (count > 0) {
    const Piece& piece = Find(first / kPiece);
    const int from = first % kPiece, size = std::min(count, kPiece - from);
    to = std::copy_n(piece.samples.data() + from * Channels(), size * Channels(), to);
    first += size;
    count -= size;
  }
}

}  // namespace skip
