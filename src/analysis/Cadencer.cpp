/*
 * Drives the analysis of one song and passes its events on to the providers. With preCalculate a
 * worker steps through the whole song, or OnFrame does so in virtual time; without it, ListenTo
 * hears just far enough ahead of the playing position. Follow then tells the providers what lies
 * between the last dispatched frame and the current one.
 */
#include "analysis/Cadencer.h"

#include <algorithm>

#include "analysis/EventProvider.h"
#include "engine/core/Engine.h"
#include "engine/core/Log.h"
#include "engine/core/Registered.h"

namespace skip {

static const Registered<Cadencer> registered{
    "Cadencer",
    {Field("preCalculate", &Cadencer::preCalculate),
     Field("storeAnalyses", &Cadencer::storeAnalyses),
     Field("calculateTempo", &Cadencer::calculateTempo), Field("lead", &Cadencer::lead)}};

namespace {

// In virtual time, where a thread would end in another frame each run.
constexpr int kStepsAFrame = 4;

// Frames. Beats and sections are found only some seconds behind what was listened to, and the
// last ones before that may still change.
constexpr int kLead = 300, kBehind = 300, kUnsure = 25;

bool Remember(MusicAnalysis& song, const std::string& cache) {
  if (cache.empty()) return false;
  auto known = DIYSongData::Deserialize(cache);
  return known && song.Remember(std::move(*known));
}

}  // namespace

// Forget comes first, so the old worker has ended before the members change. The new one holds its
// own copies of the song pointer and the path.
void Cadencer::NewSong(const ClipRef& clip) {
  Forget();
  if (!clip) return;
  song = std::make_shared<MusicAnalysis>(clip, bands);
  song->calculateTempo = calculateTempo;
  lead = preCalculate ? kLead : std::max(lead, kLead);
  // A record without beats would pass for a complete one later, so nothing is kept when the tempo
  // is not calculated.
  const bool keeps = preCalculate && storeAnalyses && calculateTempo;
  cache = keeps ? DIYSongData::PathOf(clip->name) : "";
  if (!preCalculate) return;
  if (engine().Setup().virtualTime) return static_cast<void>(Remember(*song, cache));
  worker = std::jthread([song = song, cache = cache](const std::stop_token& stop) {
    if (Remember(*song, cache)) return;
    while (!stop.stop_requested() && song->Step()) {
    }
    // A worker that was stopped halfway has progress below 1 and writes nothing.
    if (song->Progress() >= 1 && !cache.empty()) song->Data().Serialize(cache);
  });
}

bool Cadencer::AddAnalysis(int start, int end, const std::string& name) {
  const bool taken =
      std::ranges::any_of(bands, [&](const Analysis& band) { return band.Data().name == name; });
  // An empty band, such as 10 to 10, is refused as well.
  const bool heard = start >= 0 && start < std::min(end, MusicAnalysis::kBins);
  if (taken)
    Log::Warning("There is a band \"" + name + "\" already");
  else if (!heard)
    Log::Warning("Nothing can be heard in the band \"" + name + "\"");
  else
    bands.emplace_back(start, end, name);
  return heard && !taken;
}

void Cadencer::Forget() {
  // Assigning an empty jthread requests the stop and joins, so nobody steps the song after this
  // line.
  worker = {};
  song = nullptr;
  lastDispatchedFrame = -1;
}

void Cadencer::ListenTo(float second) {
  // At frame 1000 with a lead of 300 it asks for 1600. Beats come some 315 frames late and are
  // then known to about 1285, beyond the 1275 that Follow allows.
  if (song && !preCalculate)
    song->StepTo(static_cast<int>(second / MusicAnalysis::frameLength) + lead + kBehind);
}

void Cadencer::Follow(float second) {
  if (!SongLoaded()) return;
  ListenTo(second);
  const int last = song->TotalFrames() - 1;
  const float position = std::min(second / MusicAnalysis::frameLength, static_cast<float>(last));
  const int frame = static_cast<int>(position);
  // The last frame is dispatched once, however long the caller goes on, so the end of the song is
  // not told again. A song without frames gives -1 and stops here.
  if (frame < 0 || (frame == last && lastDispatchedFrame == last)) return;
  const auto providers = EventProvider::eventProviders();  // a listener may switch one off
  for (const Ref<EventProvider>& provider : providers)
    // Played again, it begins where it is.
    if (provider)
      provider->Follow(*song, position, std::min(lastDispatchedFrame, frame), lead - kUnsure);
  lastDispatchedFrame = frame;
}

float Cadencer::TimeSeconds() const {
  return MusicAnalysis::TimeSeconds(std::max(lastDispatchedFrame, 0));
}

void Cadencer::OnFrame() {
  if (!engine().Setup().virtualTime || !song || SongLoaded()) return;
  for (int i = 0; i < kStepsAFrame && !SongLoaded(); ++i) song->Step();
  // Reached in the one frame that completes the song; a remembered song returns above and is not
  // written again.
  if (SongLoaded() && !cache.empty()) song->Data().Serialize(cache);
}

}  // namespace skip
