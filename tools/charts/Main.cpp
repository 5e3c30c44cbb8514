// Makes charts from music files, as the game does for the player's own songs. See tools/chart.
#include <algorithm>
#include <chrono>
#include <cstdio>
#include <filesystem>
#include <iostream>

#include "analysis/BasicController.h"
#include "analysis/NoteFileWriter.h"
#include "data/tables/PlayerSongRecord.h"
#include "engine/files/Files.h"
#include "shell/FixedKeys.h"

namespace {

using namespace skip;

void Make(const std::string& file, const std::string& folder) {
  const std::string name = std::filesystem::path(file).stem();
  auto content = Files::ReadPath(file);
  const ClipRef clip = content ? Clip::Decode(name, std::move(*content)) : nullptr;
  if (!clip) throw std::runtime_error("this is no music that can be read");

  const auto began = std::chrono::steady_clock::now();
  MusicAnalysis song(clip);
  while (song.Step()) {
  }
  const auto notes =
      BasicController(song, Random(static_cast<std::uint64_t>(PlayerSongId(name)))).CreatePoint();
  const std::chrono::duration<double> took = std::chrono::steady_clock::now() - began;
  if (notes.empty()) throw std::runtime_error("there is too little to hear for a road");

  const auto stars = std::ranges::count(notes, SharedTexts::StarItem, &ChartNote::Item);
  std::printf("%s %g %zu %td %.0f\n", name.c_str(), song.Beats().NextBeat(song.TotalFrames()).bpm,
              notes.size(), stars, clip->Length() / took.count());
  const std::string chart = folder + "/" + name + std::string(SharedTexts::ChartExtension);
  if (!folder.empty() && !Files::WritePath(chart, NoteFileWriter::Text(notes)))
    throw std::runtime_error("its chart could not be written");
}

}  // namespace

int main(int count, char** words) {
  std::string folder;
  int failed = 0;
  for (int i = 1; i < count; ++i) {
    if (std::string_view(words[i]) == "--out" && i + 1 < count) {
      folder = words[++i];
      continue;
    }
    try {
      Make(words[i], folder);
    } catch (const std::exception& error) {
      std::cerr << words[i] << ": " << error.what() << std::endl;
      failed = 1;
    }
  }
  return failed;
}
