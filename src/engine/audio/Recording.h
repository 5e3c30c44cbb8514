#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <mutex>
#include <string>
#include <vector>

namespace skip {

class Ffmpeg;

// An encoded sound. Songs stay encoded and are decoded where they are heard, because
// whole ones would take up more memory than all else of the game.
class Recording {
 public:
  // Hears how much has been decoded, 0 to 1; false gives up.
  using GoOn = std::function<bool(float done)>;

  // WAV, FLAC, Ogg or MP3; more than two channels are mixed into two.
  explicit Recording(std::vector<std::uint8_t> file);
  // Read from the disk all along, so it must not go away or be slow.
  explicit Recording(const std::string& path);
  explicit Recording(std::unique_ptr<Ffmpeg> ffmpeg);  // any other format, for ReadAll alone
  ~Recording();

  int Channels() const;  // 0 when it cannot be read
  int Rate() const;
  int ToldCount() const;  // samples of each channel, as the file tells or lets one guess
  int Count();            // those that are really there
  // Whether Fetch hits the very sample, which not all formats allow.
  bool Exact() const;
  // Everything, interleaved. Fails when that is longer than `seconds`.
  std::vector<std::int16_t> ReadAll(int seconds, const GoOn& goOn = {});
  // Before it is played: the sound card's thread calls Fetch, and must not wait for the disk.
  void ReadAhead() const;
  // Samples of each channel from `first` on, from any thread.
  void Fetch(int first, int count, std::int16_t* to);

 private:
  struct Decoder;
  struct Piece {
    int number = -1;
    std::vector<std::int16_t> samples;
  };
  const Piece& Find(int number);
  void Go(int sample);

  std::mutex mutex;
  std::unique_ptr<Decoder> decoder;
  Piece pieces[2];  // what is mixed next and what is heard now may lie in two
};

}  // namespace skip
