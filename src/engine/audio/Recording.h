#pragma once

#include <cstdint>
#include <memory>
#include <mutex>
#include <vector>

namespace skip {

// An encoded sound file in memory. Songs stay encoded and are decoded where they are
// heard, because decoded ones would take up twice as much and more.
class Recording {
 public:
  // WAV, FLAC, Ogg or MP3; more than two channels give the first two, the front ones.
  explicit Recording(std::vector<std::uint8_t> file);
  ~Recording();

  int Channels() const;  // 0 when it cannot be read
  int Rate() const;
  // Whether Fetch hits the very sample, which not all formats allow.
  bool Exact() const;
  // Everything, interleaved; nothing when it is longer than `seconds`.
  std::vector<std::int16_t> ReadAll(int seconds);
  // Samples of each channel from `first` on, from any thread.
  void Fetch(int first, int count, std::int16_t* to);

 private:
  struct Decoder;
  struct Piece {
    int number = -1;
    std::vector<std::int16_t> samples;
  };
  const Piece& Find(int number);

  std::mutex mutex;
  std::unique_ptr<Decoder> decoder;
  Piece pieces[2];  // what is mixed next and what is heard now may lie in two
};

}  // namespace skip
