#pragma once

#include <memory>
#include <string>
#include <thread>

#include "engine/audio/Mixer.h"

namespace skip {

// The machine's sound card, which fetches its samples from a mixer. A sound server can take a
// while to answer, and one that is stuck never does, so a thread of its own does all that
// concerns it: it looks for a card, follows headphones and servers that begin anew, and nobody
// waits for it but the end of the game, and that one not for long.
class SoundCard {
 public:
  SoundCard(std::shared_ptr<Mixer> mixer, const std::string& computer);
  ~SoundCard();

  // Closed meanwhile: an open one wakes the machine hundreds of times a second, also for silence.
  void SetPaused(bool paused);
  bool IsOpen() const;

 private:
  struct Keeper;
  std::shared_ptr<Keeper> keeper;  // shared with the thread, which may outlast the game
  std::thread thread;
};

// Tells a machine that is too busy to serve its card in time: the card keeps fetching less than
// it should.
class CardWatch {
 public:
  explicit CardWatch(Mixer::Time now) : counted(now) {}
  // With all that it has fetched so far. Only once after some seconds of it.
  bool RunsDry(Mixer::Time now, long long frames);

 private:
  Mixer::Time counted;
  long long fetched = 0;  // until then
  long long seen = 0;     // at the last look
  bool missed = false;
};

}  // namespace skip
