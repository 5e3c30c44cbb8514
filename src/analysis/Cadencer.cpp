#include "analysis/Cadencer.h"

#include "analysis/EventProvider.h"
#include "engine/core/Engine.h"
#include "engine/core/Registered.h"

namespace skip {

static const Registered<Cadencer> registered{"Cadencer"};

namespace {
constexpr int kStepsAFrame =
    4;  // in virtual time, where a thread would end in another frame each run
}

void Cadencer::NewSong(const ClipRef& clip) {
  Forget();
  song = std::make_shared<MusicAnalysis>(clip);
  if (engine().Setup().virtualTime) return;
  worker = std::jthread([song = song](const std::stop_token& stop) {
    while (!stop.stop_requested() && song->Step()) {
    }
  });
}

void Cadencer::Forget() {
  worker = {};
  song = nullptr;
  lastDispatchedFrame = -1;
}

void Cadencer::Follow(float second) {
  if (!SongLoaded()) return;
  const float position = second / MusicAnalysis::frameLength;
  const int frame = static_cast<int>(position);
  if (frame < 0 || frame >= song->TotalFrames()) return;
  const auto providers = EventProvider::eventProviders();  // a listener may switch one off
  for (const Ref<EventProvider>& provider : providers) {
    if (!provider) continue;
    if (lastDispatchedFrame < 0) provider->Reset(*song);
    // Played again, it begins where it is.
    provider->Follow(*song, position, std::min(lastDispatchedFrame, frame));
  }
  lastDispatchedFrame = frame;
}

void Cadencer::OnFrame() {
  if (!engine().Setup().virtualTime || !song) return;
  for (int i = 0; i < kStepsAFrame && !SongLoaded(); ++i) song->Step();
}

}  // namespace skip
