/*
 * Lets a song without a table entry drive the game's accents. At the start the clip goes to the
 * Cadencer; on each frame of playing, the music time follows it. Section changes come back through
 * EventProvider.
 */
#include "analysis/SongPulse.h"

#include "analysis/Cadencer.h"
#include "analysis/EventProvider.h"
#include "data/state/GameState.h"
#include "data/tables/SongData.h"
#include "engine/core/Registered.h"
#include "gameplay/song/GameScene.h"
#include "resources/audio/AudioClipLoader.h"
#include "shell/core/EventBus.h"

namespace skip {

static const Registered<SongPulse> registered{"SongPulse"};

void SongPulse::OnStarted() {
  const ClipRef music = AudioClipLoader::Instance().LoadDIY();
  if (!music || gameState().playSong->SongId >= 0) return SetEnabled(false);
  cadencer = object().Get<Cadencer>();
  cadencer->NewSong(music);
  EventProvider& events = *object().Get<EventProvider>();
  // A change has a negative value when the level has fallen, so only rises are published as
  // accents.
  events.onChange.Add(*this, [](const SectionChange& change) {
    if (change.value > 0) EventBus::Publish(EventNames::Accent, 0.0f);
  });
}

void SongPulse::OnFrame() {
  const GameScene* song = GameScene::Instance();
  if (song && song->IsPlaying()) cadencer->Follow(static_cast<float>(song->MusicTime()));
}

}  // namespace skip
