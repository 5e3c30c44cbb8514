#pragma once

#include <optional>

namespace skip {

// The music of the song that is being played, packaged or the player's own.
namespace SongMusic {

// From this second on, which is heard at the moment that the frame's clock shows.
void Play(float second);
std::optional<float> Second();  // of what is heard now; none in silence
void Stop();
void FadeOut();  // over two seconds, then it stops

}  // namespace SongMusic

}  // namespace skip
