/*
 * Makes a chart from each music file and merges a row for it into a table of songs. The
 * constructor reads the table that the folder holds, if any, and remembers the id and line of each
 * song by its file name. Make analyses one file, writes its chart at once and keeps a row in
 * memory. Nothing reaches the table until WriteRows, which has to be called after the last Make.
 */
#include "analysis/BatchChartGenerator.h"

#include <unicode/locid.h>
#include <unicode/stringoptions.h>
#include <unicode/unistr.h>

#include <algorithm>
#include <chrono>
#include <filesystem>
#include <stdexcept>

#include "analysis/BasicController.h"
#include "analysis/NoteFileWriter.h"
#include "data/tables/PlaceNumbers.h"
#include "data/tables/PlayerSongRecord.h"
#include "data/tables/SheetRowTool.h"
#include "data/tables/SongData.h"
#include "data/tables/TableParser.h"
#include "engine/core/Text.h"
#include "engine/files/Files.h"
#include "resources/audio/MusicFile.h"
#include "shell/FixedKeys.h"
#include "shell/util/Format.h"

namespace skip {

namespace {

constexpr int kBusy = 115, kVeryBusy = 136;  // stones a minute
constexpr const char* kTable = "SongData";
constexpr std::string_view kDivider = " - ";  // "Artist - Name.mp3"

std::string FileOfTable(const std::string& folder) { return folder + "/" + kTable + ".txt"; }

void Write(const std::string& path, const std::string& text) {
  if (!Files::WritePath(path, text)) throw std::runtime_error(path + " could not be written");
  // Unlike a player's own files, these are for everybody: a web server hands them out.
  std::filesystem::permissions(path, std::filesystem::perms(0644));
}

// Files are often named in small letters. What is large stays so, as in "DJ".
std::string InTitleCase(const std::string& name) {
  std::string title;
  // Only first letters change: "DJ of the lake" becomes "DJ Of The Lake".
  return icu::UnicodeString::fromUTF8(name)
      .toTitle(nullptr, icu::Locale(), U_TITLECASE_NO_LOWERCASE)
      .toUTF8String(title);
}

}  // namespace

BatchChartGenerator::BatchChartGenerator(std::string folderName, int firstId)
    : folder(std::move(folderName)),
      nextId(firstId),
      table{"Songs made from music files, one row each",
            "SongId\tName\tAuthor\tCover\tLevel\tUnlockNum\tScene\tNote\tFile\tRunSpeed\tHP\tBPM"} {
  if (folder.empty()) return;
  const std::string path = FileOfTable(folder);
  const auto text = Files::ReadPath(path);
  // Without a table the two head lines from above remain, and WriteRows starts a new one.
  if (!text) return;
  try {
    ReadTable({text->begin(), text->end()});
  } catch (const std::runtime_error& error) {
    throw std::runtime_error(path + " is damaged: " + error.what());
  }
}

void BatchChartGenerator::ReadTable(const std::string& text) {
  const auto lines = Lines(text);
  table.assign(lines.begin(), lines.end());
  // A short or empty file still gets its head lines, so that table[1] can be read; the check below
  // then refuses it for lack of columns.
  table.resize(std::max(table.size(), Sheet::kHead));
  for (const char* column : {"SongId", "File"})
    if (std::ranges::count(Split(table[1], "\t"), column) != 1)
      throw std::runtime_error(std::string("its second line has to name one column ") + column);
  const auto songs = TableParser::ParseValue<SongData>(text);
  if (!songs) return;  // none yet
  for (std::size_t i = 0; i < songs->size(); ++i) {
    const SongData& song = (*songs)[i];
    // Counts on one song for each line after the head, in the same order: WriteRows replaces
    // exactly this line. Of two rows with the same file the later one is remembered.
    known[song.File] = {song.SongId, i + Sheet::kHead};
    // New songs are numbered past the highest id in the table, even when firstId is lower.
    nextId = std::max(nextId, song.SongId + 1);
  }
}

int BatchChartGenerator::FirstFreeId(const Package& package) {
  constexpr int kFirst = SongData::kFirstHeard, kLast = 8999;
  int next = kFirst;
  const auto table = package.Text("tables/SongData");
  const std::string_view text = table ? std::string_view(*table) : std::string_view();
  // Counts the ids in the range instead of seeking the highest, so they have to follow one another
  // from kFirst without gaps: three of them give kFirst + 3. The first line is cut off; without a
  // line break npos + 1 is 0 and the whole text is read.
  for (const int id : CsvGridReader::NoteConfig(text.substr(text.find('\n') + 1)))
    next += id >= kFirst && id <= kLast;
  return next;
}

int BatchChartGenerator::SongChartRow::Level() const {
  // 114 stones a minute give 0, 115 give 1, 136 give 2.
  return (noteNumPerMinutes >= kBusy) + (noteNumPerMinutes >= kVeryBusy);
}

const BatchChartGenerator::SongChartRow& BatchChartGenerator::Make(const std::string& file) {
  const std::string title = std::filesystem::path(file).stem();
  // The ending does not count: two files that differ only there would write the same chart. Only
  // songs of this run are compared, so one that is in the table already can be made again.
  if (std::ranges::find(rows, title, &SongChartRow::file) != rows.end())
    throw std::runtime_error("there is another song of this name");
  const MusicFile music = MusicFile::Read(file, {}, true);
  if (!music.clip) throw std::runtime_error(std::string(music.Reason()));
  const ClipRef& clip = music.clip;

  const auto began = std::chrono::steady_clock::now();
  MusicAnalysis song(clip);
  while (song.Step()) {
  }
  // The seed comes from the title, not from the clock, so making a song again does not draw
  // another road by chance.
  const auto seed = static_cast<std::uint64_t>(PlayerSongId(title));
  const auto notes = BasicController(song, Random(seed)).CreatePoint();
  // Covers the analysis and the road, but not the reading of the file.
  const std::chrono::duration<double> took = std::chrono::steady_clock::now() - began;
  if (notes.empty()) throw std::runtime_error("there is too little to hear for a road");
  if (!folder.empty())
    Write(folder + "/" + title + std::string(SharedTexts::ChartExtension),
          NoteFileWriter::Text(notes));

  // Comes after all that can refuse the song, so a failed one leaves no row and uses up no id. The
  // reference given back holds only until the next Make, which may move the rows.
  SongChartRow& row = rows.emplace_back();
  const auto before = known.find(title);
  // A song that is made again keeps its id.
  row.id = before == known.end() ? nextId++ : before->second.id;
  // Stands in for missing tags, each by itself: "the band - slow rain" gives "The Band" and "Slow
  // Rain". Only the first divider splits; without one the author stays empty.
  const std::size_t divider = title.find(kDivider);
  row.name = music.tag.title;
  row.author = music.tag.artist;
  if (row.name.empty())
    row.name = InTitleCase(divider == title.npos ? title : title.substr(divider + kDivider.size()));
  if (row.author.empty() && divider != title.npos)
    row.author = InTitleCase(title.substr(0, divider));
  row.file = title;
  row.tempo = song.Tempo();
  row.stones = static_cast<int>(notes.size());
  row.stars = static_cast<int>(std::ranges::count(notes, SharedTexts::StarItem, &ChartNote::Item));
  // 240 stones in 120 seconds are 120 a minute. The fraction is cut off, so 114.9 still counts as
  // 114 for the level.
  row.noteNumPerMinutes = static_cast<int>(static_cast<float>(row.stones) / clip->Length() * 60);
  row.speed = clip->Length() / took.count();
  return row;
}

// Keyed by column name, since a table may have its columns in another order or lack some; what has
// no column there is dropped.
std::map<std::string, std::string, std::less<>> BatchChartGenerator::SongChartRow::Cells() const {
  return {{"SongId", NumberText(id)},
          {"Name", name},
          {"Author", author},
          {"Cover", std::string(SharedTexts::PlayerSongCover)},
          {"Level", NumberText(Level())},
          {"UnlockNum", "0"},
          {"Scene", NumberText(PlaceNumbers::OfOwnSongs)},
          {"Note", file},
          {"File", file},
          {"RunSpeed", "20"},
          {"HP", "1"},
          {"BPM", NumberText(tempo)}};
}

std::string BatchChartGenerator::Line(const SongChartRow& row, const std::string& before) const {
  const auto columns = Split(table[1], "\t");
  auto cells = Split(before, "\t");
  // A short row gets empty cells, and what goes beyond the named columns is cut off.
  cells.resize(columns.size());
  const auto found = row.Cells();
  std::string line;
  for (std::size_t i = 0; i < columns.size(); ++i) {
    const auto cell = found.find(columns[i]);
    const bool measured = columns[i] == "Level" || columns[i] == "BPM";
    // A name that was changed by hand in the table survives, while Level and BPM follow the new
    // measurement. Columns unknown to Cells stay as they were.
    if (cell != found.end() && (measured || cells[i].empty())) cells[i] = cell->second;
    line.append(i > 0 ? "\t" : "").append(cells[i]);
  }
  return line;
}

void BatchChartGenerator::WriteRows() const {
  if (folder.empty() || rows.empty()) return;
  std::vector<SongChartRow> calmestFirst = rows;
  // The order matters only for new songs, which are appended; those already known stay on their
  // lines.
  std::ranges::stable_sort(calmestFirst, {}, &SongChartRow::noteNumPerMinutes);
  // Works on a copy and appends only at the end, so the remembered line numbers stay right, also
  // when this is called again.
  std::vector<std::string> lines = table;
  for (const SongChartRow& row : calmestFirst) {
    const auto before = known.find(row.file);
    if (before == known.end())
      lines.push_back(Line(row, ""));
    else
      lines[before->second.line] = Line(row, lines[before->second.line]);
  }
  std::string text;
  for (const std::string& line : lines) text += line + '\n';
  Write(FileOfTable(folder), text);
}

}  // namespace skip
