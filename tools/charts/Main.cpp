// Makes charts from music files, as the game does for the player's own songs. See tools/chart.
#include <cstdio>
#include <iostream>

#include "analysis/BatchChartGenerator.h"
#include "engine/files/Files.h"
#include "engine/host/Host.h"

using namespace skip;

int main(int count, char** words) {
  const std::vector<std::string> all(words + 1, words + count);
  const bool writes = all.size() > 1 && all[0] == "--out";
  BatchChartGenerator generator(writes ? all[1] : "",
                                BatchChartGenerator::FirstFreeId(Package(Host::PackageFolder())));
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
