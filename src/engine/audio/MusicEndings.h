#pragma once

#include <array>

namespace skip {

// Of the files that can be played as music, in small letters.
inline constexpr std::array kMusicEndings{".mp3",  ".ogg", ".oga", ".opus",
                                          ".flac", ".wav", ".aif", ".aiff"};

}  // namespace skip
