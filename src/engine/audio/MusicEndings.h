#pragma once

namespace skip {

struct MusicEnding {
  const char* name;
  bool byFfmpeg = false;  // which reads it for the game
};

// Of the files that can be played as music, in small letters.
inline constexpr MusicEnding kMusicEndings[] = {
    {".mp3"},       {".ogg"},       {".oga"},       {".opus"},      {".flac"},
    {".wav"},       {".aif"},       {".aiff"},      {".m4a", true}, {".m4b", true},
    {".aac", true}, {".wma", true}, {".ape", true}, {".wv", true}};

}  // namespace skip
