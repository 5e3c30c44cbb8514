/*
 * Turns the playing position into events for listeners, up to targetOffset frames before they
 * sound. Cadencer calls Follow on each enabled provider; it settles the offset first, then sends
 * the timing and the frames not yet told. Each provider keeps its own offset and beat time, so
 * several can run ahead by different amounts.
 */
#include "analysis/EventProvider.h"

#include <algorithm>

#include "analysis/MusicAnalysis.h"
#include "engine/core/Engine.h"
#include "engine/core/Registered.h"

namespace skip {

static const Registered<EventProvider> registered{
    "EventProvider", {Field("targetOffset", &EventProvider::targetOffset)}};

namespace {
struct Providers {
  std::vector<Ref<EventProvider>> on;
};
}  // namespace

std::vector<Ref<EventProvider>>& EventProvider::eventProviders() {
  return engine().Own<Providers>().on;
}

void EventProvider::OnEnabled() {
  // Switched on in the middle of a song, it gets onNewSong with the next Follow and hears the
  // frames from there on.
  knowsSong = false;
  eventProviders().push_back(this);
}
void EventProvider::OnDisabled() { std::erase(eventProviders(), Ref(this)); }

void EventProvider::Reset(const MusicAnalysis& song) {
  knowsSong = true;
  offset = 0;
  onNewSong.Tell(song);
}

void EventProvider::Follow(const MusicAnalysis& song, float position, int told, int furthest) {
  if (told < 0 || !knowsSong) Reset(song);
  const int frame = static_cast<int>(position);
  if (frame < std::exchange(lastFrame, frame)) {  // it is played again, with this frame
    offset = 0;
    told = frame - 1;
  }
  // Beyond `furthest` beats may still change, so the wish is cut down to it.
  targetOffset = std::clamp(targetOffset, 0, furthest);
  if (offset == targetOffset) DispatchSubBeats(song, position + static_cast<float>(offset));
  // Who wants to hear more of the future catches up at once.
  for (; offset < targetOffset; ++offset) {
    DispatchSubBeats(song, position + static_cast<float>(offset));
    DispatchFrame(song, frame + offset);
  }
  offset = std::min(offset, targetOffset);
  if (!timingUpdate.Empty())
    timingUpdate.Tell(frame + offset, position - static_cast<float>(frame),
                      song.Beats().NextBeat(frame + offset).length,
                      song.Beats().BeatTimer(position + static_cast<float>(offset)));
  for (int next = told + 1; next <= frame; ++next) DispatchFrame(song, next + offset);
  if (frame == song.TotalFrames() - 1) onSongEnded.Tell();
}

void EventProvider::DispatchFrame(const MusicAnalysis& song, int frame) {
  onFrameChanged.Tell(frame, song.LastFrame());
  if (!onOnset.Empty())
    for (const Band band : {Band::Low, Band::Mid, Band::High, Band::All})
      if (const Onset* onset = song.Heard(band).GetOnset(frame)) onOnset.Tell(band, *onset);
  // On a beat, the first one from this frame on is that beat itself.
  if (song.Beats().IsBeat(frame) == 1) onBeat.Tell(song.Beats().NextBeat(frame));
  if (song.Changes().IsChange(frame)) onChange.Tell(song.Changes().NextChange(frame));
}

void EventProvider::DispatchSubBeats(const MusicAnalysis& song, float position) {
  const float now = song.Beats().BeatTimer(position), last = std::exchange(lastBeatTime, now);
  // Rounded as in BeatTimer, so the beat belongs to the share that was just read.
  const Beat beat = song.Beats().PrevBeat(CeilToInt(position));
  // The share falls back when a new beat begins. A step from 0.4 to 0.55 passes the mark at 0.5
  // and tells quarter 2.
  if (last > now) onSubBeat.Tell(beat, 0);
  for (const int quarter : {2, 1, 3}) {
    const float mark = 0.25f * static_cast<float>(quarter);
    if (now >= mark && last < mark) onSubBeat.Tell(beat, quarter);
  }
}

}  // namespace skip
