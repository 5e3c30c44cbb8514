#pragma once

#include <functional>
#include <map>
#include <string>
#include <vector>

namespace skip {

class Package;

// Makes charts from music files, one after the other, and a row of the song
// table for each, so that a folder of music can join the game's own songs.
class BatchChartGenerator {
 public:
  // `firstId`: of the songs it makes. Without a folder it only tells what it finds. Where
  // that has a table of songs they join it, in the columns that it has; fails with the
  // reason when it is damaged.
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
    std::map<std::string, std::string, std::less<>> Cells() const;  // by column
  };
  // Fails with the reason when the file cannot become a song.
  const SongChartRow& Make(const std::string& file);
  // SongData.txt beside the charts: what it held before, then the calmest song first. A
  // row that is there learns what has been measured, and keeps the rest.
  void WriteRows() const;

 private:
  void ReadTable(const std::string& text);
  std::string Line(const SongChartRow& row, const std::string& before) const;

  std::string folder;
  int nextId;
  std::vector<std::string> table;  // its lines
  struct Known {
    int id;
    std::size_t line;
  };
  std::map<std::string, Known> known;  // what it held before, by file
  std::vector<SongChartRow> rows;
};

}  // namespace skip
