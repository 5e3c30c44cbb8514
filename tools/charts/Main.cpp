// Makes charts from music files, as the game does for the player's own songs. See tools/chart.
#include <cstdio>
#include <iostream>

#include "BatchChartGenerator.h"
#include "data/tables/SongData.h"
#include "data/tables/TableParser.h"
#include "engine/files/Files.h"
#include "engine/host/Host.h"

namespace {

using namespace skip;

// Ids of songs that were made by machine; those that the game has already are passed over.
int FirstFreeId() {
  constexpr int kFirst = 6000, kLast = 8999;
  int next = kFirst;
  const auto table = Package(Host::PackageFolder()).Text("tables/SongData_General");
  if (const auto songs = TableParser::ParseValue<SongData>(table.value_or("")))
    for (const SongData& song : *songs) next += song.SongId >= kFirst && song.SongId <= kLast;
  return next;
}

}  // namespace

int main(int count, char** words) {
  const std::vector<std::string> all(words + 1, words + count);
  const bool writes = all.size() > 1 && all[0] == "--out";
  BatchChartGenerator generator(writes ? all[1] : "", FirstFreeId());
  int failed = 0;
  for (std::size_t i = writes ? 2 : 0; i < all.size(); ++i) {
    try {
      const auto& row = generator.Make(all[i]);
      std::printf("%s %d %d %d %.0f\n", row.file.c_str(), row.tempo, row.stones, row.stars,
                  row.speed);
    } catch (const std::exception& error) {
      std::cerr << all[i] << ": " << error.what() << std::endl;
      failed = 1;
    }
  }
  try {
    generator.WriteRows();
  } catch (const std::exception& error) {
    std::cerr << error.what() << std::endl;
    failed = 1;
  }
  return failed;
}
