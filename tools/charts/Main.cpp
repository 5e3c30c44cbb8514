// Makes charts from music files, as the game does for the player's own songs. See tools/chart.
#include <cstdio>
#include <iostream>
#include <span>

#include "analysis/BatchChartGenerator.h"
#include "engine/files/Files.h"
#include "engine/host/Host.h"

using namespace skip;

namespace {
// What the game tells its players by a key is told here in English, its first language.
std::string Words(const Package& package, const std::string& told) {
  const std::string texts = package.Text("texts/Languages").value_or("");
  const auto key = texts.find('\n' + told + '\t');
  if (key == texts.npos) return told;
  const auto begin = key + told.size() + 2;
  return texts.substr(begin, texts.find('\t', begin) - begin);
}

// Tells of each file that cannot become a song, and goes on. Returns whether all could.
bool MakeCharts(const std::string& folder, std::span<const std::string> files) {
  const Package package(Host::PackageFolder());
  BatchChartGenerator generator(folder, BatchChartGenerator::FirstFreeId(package));
  bool all = true;
  for (const std::string& file : files) {
    try {
      const auto& row = generator.Make(file);
      std::printf("%s %d %d %d %.0f\n", row.file.c_str(), row.tempo, row.stones, row.stars,
                  row.speed);
    } catch (const std::exception& error) {
      std::cerr << file << ": " << Words(package, error.what()) << std::endl;
      all = false;
    }
  }
  generator.WriteRows();
  return all;
}
}  // namespace

int main(int count, char** words) {
  const std::vector<std::string> all(words + 1, words + count);
  const bool writes = all.size() > 1 && all[0] == "--out";
  try {
    return MakeCharts(writes ? all[1] : "", std::span(all).subspan(writes ? 2 : 0)) ? 0 : 1;
  } catch (const std::exception& error) {
    std::cerr << error.what() << std::endl;
    return 1;
  }
}
