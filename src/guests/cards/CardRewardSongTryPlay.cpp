/*
 * Starts the audition of a song as soon as the widget is given one, and keeps three controls in
 * step with it. The taps only call TryPlaySong; what shows is worked out in OnSongBehavior() from
 * the audition ids in the game state.
 */
#include "guests/cards/CardRewardSongTryPlay.h"

#include "data/state/GameState.h"
#include "effects/riders/Rotators.h"
#include "ui/menu/TryPlaySong.h"

namespace skip {

static const Registered<CardRewardSongTryPlay> registered{"CardRewardSongTryPlay"};

void CardRewardSongTryPlay::Initialize() {
  for (const char* control : {"mBtnTryPlay", "mLoadProgress"})  // a second tap takes it back
    OnClick(control, [this] { TryPlaySong::Instance().Listen(Data()); });
  OnClick("mBtnTryPause", [] { TryPlaySong::Instance().EndListening(); });
  GameFlow::AddISong(this);
}

// It begins by itself: the song is the player's now.
void CardRewardSongTryPlay::OnUpdate() {
  Need<Rotator2>("record").song = Data()->SongId;
  TryPlaySong::Instance().Listen(Data());
}

void CardRewardSongTryPlay::OnSongBehavior() {
  // The widget is registered in Initialize(), which needs no song, so a call may find no data yet.
  if (!Data()) return;
  const bool plays = gameState().mAuditionId == Data()->SongId;
  const bool fetching = gameState().fetchedAuditionId == Data()->SongId;
  SetShown("mBtnTryPlay", !plays && !fetching);
  SetShown("mBtnTryPause", plays);
  SetShown("mLoadProgress", fetching);
}

}  // namespace skip
