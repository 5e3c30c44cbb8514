#pragma once

#include <functional>
#include <string>
#include <string_view>

namespace skip {

// What the game keeps of a song that a player has made, beside its chart.
struct PlayerSongRecord {
  std::string songName;              // of the file
  std::string title, artist, album;  // as the file tells them; perhaps empty
  std::string cover;                 // a picture of its own; perhaps empty
  int songId = 0;
  std::string audioPath, noteName;
  int speed = 0;
  int type = 0;       // of its road; 1: few stones
  int tempo = 0;      // beats a minute; 0: nobody has counted them
  int recording = 0;  // the one that its road was made of, DIYSongData::SampleOf
  std::string videoId;

  void WriteToPresis() const;
  // By the song's name. What was never kept stays as it is; the path and what the file tells
  // of itself become empty.
  void GetFromPresis(const std::string& name);

  void Forget() const;  // all of it: its name is free for another file

  // The name of the song that was made of this file, or will be: that of the file, and a
  // longer one where the song of another file has it. `isMoved` may know that other file as
  // this one.
  using IsMoved = std::function<bool(const PlayerSongRecord& other)>;
  static std::string NameFor(const std::string& audioPath, const IsMoved& isMoved = {});
};

// The id of a player's song: always the same for one name, and never above 0.
int PlayerSongId(std::string_view name);
// The file, in the player's folder, of what was heard in it. A name may be too long for one.
std::string HeardFileOf(std::string_view name);

}  // namespace skip
