#pragma once

#include <map>
#include <string>
#include <vector>

namespace skip {

class Package;

// Makes charts from music files, one after the other, and a row of the song
// table for each, so that a folder of music can join the game's own songs.
class BatchChartGenerator {
 public:
  // `firstId`: of the songs it makes. Without a folder it only tells what it finds; one
  // that it has written to before is added to.
  BatchChartGenerator(std::string folder, int firstId);

  // Ids of songs that were made by machine; those that the game has already are passed over.
  static int FirstFreeId(const Package& package);

  struct SongChartRow {
    int id = 0;
    std::string name, author, file;
    int tempo = 0, stones = 0, stars = 0;
    int noteNumPerMinutes = 0;
    double speed = 0;   // seconds of music in a second
    int Level() const;  // 0 to 2, by how close the stones lie
    std::string Cells() const;
  };
  // Fails with the reason when the file cannot become a song.
  const SongChartRow& Make(const std::string& file);
  // SongData.txt beside the charts: what it held before, then the calmest song first.
  void WriteRows() const;

 private:
  std::string folder;
  int nextId;
  struct Known {
    int id;
    std::string line;
  };
  std::map<std::string, Known> before;  // rows of the table, by file
  std::vector<SongChartRow> rows;
};

}  // namespace skip
