#include "analysis/BatchChartGenerator.h"

#include <algorithm>
#include <chrono>
#include <filesystem>
#include <stdexcept>

#include "analysis/BasicController.h"
#include "analysis/NoteFileWriter.h"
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

}  // namespace

BatchChartGenerator::BatchChartGenerator(std::string folderName, int firstId)
    : folder(std::move(folderName)), nextId(firstId) {
  const auto table = Files::ReadPath(FileOfTable(folder));
  if (folder.empty() || !table) return;
  const std::string text(table->begin(), table->end());
  const auto lines = Lines(text);
  const auto songs = TableParser::ParseValue<SongData>(text);
  if (!songs || songs->size() + Sheet::kHead != lines.size()) return;
  for (std::size_t i = 0; i < songs->size(); ++i) {
    const SongData& song = (*songs)[i];
    before[song.File] = {song.SongId, std::string(lines[i + Sheet::kHead])};
    nextId = std::max(nextId, song.SongId + 1);
  }
}

int BatchChartGenerator::FirstFreeId(const Package& package) {
  constexpr int kFirst = SongData::kFirstHeard, kLast = 8999;
  int next = kFirst;
  const auto table = package.Text("tables/SongData");
  const std::string_view text = table ? std::string_view(*table) : std::string_view();
  for (const int id : CsvGridReader::NoteConfig(text.substr(text.find('\n') + 1)))
    next += id >= kFirst && id <= kLast;
  return next;
}

int BatchChartGenerator::SongChartRow::Level() const {
  return (noteNumPerMinutes >= kBusy) + (noteNumPerMinutes >= kVeryBusy);
}

const BatchChartGenerator::SongChartRow& BatchChartGenerator::Make(const std::string& file) {
  const std::string title = std::filesystem::path(file).stem();
  if (std::ranges::find(rows, title, &SongChartRow::file) != rows.end())
    throw std::runtime_error("there is another song of this name");
  const MusicFile music = MusicFile::Read(file, {}, true);
  if (!music.clip) throw std::runtime_error(std::string(music.Reason()));
  const ClipRef& clip = music.clip;

  const auto began = std::chrono::steady_clock::now();
  MusicAnalysis song(clip);
  while (song.Step()) {
  }
  const auto seed = static_cast<std::uint64_t>(PlayerSongId(title));
  const auto notes = BasicController(song, Random(seed)).CreatePoint();
  const std::chrono::duration<double> took = std::chrono::steady_clock::now() - began;
  if (notes.empty()) throw std::runtime_error("there is too little to hear for a road");
  if (!folder.empty())
    Write(folder + "/" + title + std::string(SharedTexts::ChartExtension),
          NoteFileWriter::Text(notes));

  SongChartRow& row = rows.emplace_back();
  const auto known = before.find(title);
  row.id = known == before.end() ? nextId++ : known->second.id;
  const std::size_t divider = title.find(kDivider);
  row.name = music.tag.title;
  row.author = music.tag.artist;
  if (row.name.empty())
    row.name = divider == title.npos ? title : title.substr(divider + kDivider.size());
  if (row.author.empty() && divider != title.npos) row.author = title.substr(0, divider);
  row.file = title;
  row.tempo = song.Tempo();
  row.stones = static_cast<int>(notes.size());
  row.stars = static_cast<int>(std::ranges::count(notes, SharedTexts::StarItem, &ChartNote::Item));
  row.noteNumPerMinutes = static_cast<int>(static_cast<float>(row.stones) / clip->Length() * 60);
  row.speed = clip->Length() / took.count();
  return row;
}

std::string BatchChartGenerator::SongChartRow::Cells() const {
  return FormatText("{0}\t{1}\t{2}\t{3}\t{4}\t0\t2002\t{5}\t{5}\t20\t1\t{6}", id, name, author,
                    SharedTexts::PlayerSongCover, Level(), file, tempo);
}

void BatchChartGenerator::WriteRows() const {
  if (folder.empty() || rows.empty()) return;
  std::vector<SongChartRow> calmestFirst = rows;
  std::ranges::stable_sort(calmestFirst, {}, &SongChartRow::noteNumPerMinutes);
  std::string text =
      "Songs made from music files, one row each\n"
      "SongId\tName\tAuthor\tCover\tLevel\tUnlockNum\tScene\tNote\tFile\tRunSpeed\tHP\tBPM\n";
  for (const auto& [file, known] : before)
    if (std::ranges::find(rows, file, &SongChartRow::file) == rows.end()) text += known.line + '\n';
  Write(FileOfTable(folder), text + calmestFirst.back().Cells() + '\n');
  calmestFirst.pop_back();
  for (const SongChartRow& row : calmestFirst)
    SheetRowTool::AddExcelData(folder, kTable, row.Cells());
}

}  // namespace skip
