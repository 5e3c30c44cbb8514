#pragma once

namespace skip {

// The music of the song that is being played, packaged or the player's own.
namespace SongMusic {

// At full volume from this second on, heard in the frame of the call.
void Play(float second);
void Stop();
void FadeOut();  // over two seconds, then it stops

}  // namespace SongMusic

}  // namespace skip
