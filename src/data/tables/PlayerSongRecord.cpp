#include "data/tables/PlayerSongRecord.h"

#include <unicode/unistr.h>

#include <algorithm>
#include <cstdint>
#include <filesystem>

#include "engine/core/Engine.h"
#include "engine/files/Preferences.h"
#include "shell/util/Format.h"

namespace skip {

namespace {

constexpr std::size_t kLongestName = 250;  // bytes; a chart's file bears it, too

std::string KeyOf(const char* value, int songId) {
  return FormatText("OwnSong.{0}.{1}", value, songId);
}

// All that is kept of a song, by the names under which it is.
template <class Record, class Visit>
void EachKept(Record& record, Visit visit) {
  visit("title", record.title);
  visit("artist", record.artist);
  visit("album", record.album);
  visit("cover", record.cover);
  visit("audioPath", record.audioPath);
  visit("noteName", record.noteName);
  visit("speed", record.speed);
  visit("type", record.type);
  visit("tempo", record.tempo);
  visit("recording", record.recording);
  visit("videoId", record.videoId);
}

}  // namespace

void PlayerSongRecord::WriteToPresis() const {
  EachKept(*this, [this](const char* name, const auto& value) {
    engine().preferences->Set(KeyOf(name, songId), value);
  });
}

void PlayerSongRecord::Forget() const {
  EachKept(*this, [this](const char* name, const auto&) {
    engine().preferences->Delete(KeyOf(name, songId));
  });
}

void PlayerSongRecord::GetFromPresis(const std::string& name) {
  songName = name;
  songId = PlayerSongId(name);
  title = artist = album = cover = audioPath = "";
  EachKept(*this, [this](const char* name, auto& value) {
    const Preferences& store = *engine().preferences;
    if constexpr (std::is_same_v<decltype(value), int&>)
      value = store.GetInt(KeyOf(name, songId)).value_or(value);
    else
      value = store.GetText(KeyOf(name, songId)).value_or(value);
  });
}

std::string PlayerSongRecord::NameFor(const std::string& audioPath, const IsMoved& isMoved) {
  std::string name = std::filesystem::path(audioPath).stem();
  // No file of the player's folder bears control characters.
  std::ranges::replace_if(
      name, [](unsigned char letter) { return letter < ' ' || letter == 0x7F; }, ' ');
  const std::string first = name;
  for (int number = 2;; ++number) {
    PlayerSongRecord other;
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
