#include "data/tables/PlayerSongRecord.h"

#include <unicode/unistr.h>

#include <algorithm>
#include <cstdint>
#include <filesystem>

#include "engine/core/Engine.h"
#include "engine/files/Preferences.h"
#include "shell/util/Numbers.h"

namespace skip {

namespace {
constexpr std::size_t kLongestName = 250;  // bytes; a chart's file bears it, too
}

void PlayerSongRecord::WriteToPresis() const {
  Preferences& store = *engine().preferences;
  const std::string id = NumberText(songId);
  store.Set("OwnSong.title." + id, std::string_view(title));
  store.Set("OwnSong.artist." + id, std::string_view(artist));
  store.Set("OwnSong.album." + id, std::string_view(album));
  store.Set("OwnSong.cover." + id, std::string_view(cover));
  store.Set("OwnSong.audioPath." + id, std::string_view(audioPath));
  store.Set("OwnSong.noteName." + id, std::string_view(noteName));
  store.Set("OwnSong.speed." + id, speed);
  store.Set("OwnSong.type." + id, type);
  store.Set("OwnSong.tempo." + id, tempo);
  store.Set("OwnSong.videoId." + id, std::string_view(videoId));
}

void PlayerSongRecord::GetFromPresis(const std::string& name) {
  const Preferences& store = *engine().preferences;
  songName = name;
  songId = PlayerSongId(name);
  const std::string id = NumberText(songId);
  title = store.GetText("OwnSong.title." + id).value_or("");
  artist = store.GetText("OwnSong.artist." + id).value_or("");
  album = store.GetText("OwnSong.album." + id).value_or("");
  cover = store.GetText("OwnSong.cover." + id).value_or("");
  audioPath = store.GetText("OwnSong.audioPath." + id).value_or("");
  noteName = store.GetText("OwnSong.noteName." + id).value_or(noteName);
  speed = store.GetInt("OwnSong.speed." + id).value_or(speed);
  type = store.GetInt("OwnSong.type." + id).value_or(type);
  tempo = store.GetInt("OwnSong.tempo." + id).value_or(tempo);
  videoId = store.GetText("OwnSong.videoId." + id).value_or(videoId);
}

std::string PlayerSongRecord::NameFor(const std::string& audioPath, const IsMoved& isMoved) {
  std::string name = std::filesystem::path(audioPath).stem();
  // No file of the player's folder bears control characters.
  std::ranges::replace_if(
      name, [](unsigned char letter) { return letter < ' ' || letter == 0x7F; }, ' ');
  const std::string first = name;
  PlayerSongRecord other;
  for (int number = 2;; ++number) {
    other.GetFromPresis(name);
    const bool free = other.audioPath.empty() || other.audioPath == audioPath;
    if (free || (isMoved && isMoved(other))) return name;
    const std::string ending = " (" + NumberText(number) + ")";
    std::size_t rest = std::min(first.size(), kLongestName - ending.size());
    while ((first.c_str()[rest] & 0xC0) == 0x80) --rest;  // no letter is cut in two
    name = first.substr(0, rest) + ending;
  }
}

int PlayerSongId(std::string_view name) {
  // Ids are saved under this value, so it must never change. It runs over the
  // UTF-16 units in turn and wraps around at 32 bits.
  const auto units = icu::UnicodeString::fromUTF8({name.data(), static_cast<int>(name.size())});
  std::uint32_t hash[] = {5381, 5381};
  for (int i = 0; i < units.length() && units[i] != 0; ++i)
    hash[i % 2] = ((hash[i % 2] << 5) + hash[i % 2]) ^ units[i];
  const auto id = static_cast<std::int32_t>(hash[0] + hash[1] * 1566083941u);
  return id < 0 ? id : -id;
}

std::string HeardFileOf(std::string_view name) { return "heard/" + NumberText(PlayerSongId(name)); }

}  // namespace skip
