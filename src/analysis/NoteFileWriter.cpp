/*
 * Turns chart notes into tab separated text with two lines of heading, and stores it under a
 * chart's name in the folder of the player's charts. Write builds the path, has Text lay out the
 * rows, and passes on whether the file could be written.
 */
#include "analysis/NoteFileWriter.h"

#include <array>
#include <charconv>

#include "engine/core/Engine.h"
#include "engine/files/Files.h"
#include "shell/FixedKeys.h"
#include "shell/util/Numbers.h"

namespace skip {

namespace {

// Seven significant digits at most: 1234.5 stays "1234.5", while ten million becomes "1e+07".
// to_chars puts no zero at the end, so the text must be cut at the pointer it returns.
std::string Cell(float number) {
  std::array<char, 32> text;
  const auto end =
      std::to_chars(text.data(), text.data() + text.size(), number, std::chars_format::general, 7)
          .ptr;
  return {text.data(), end};
}

}  // namespace

std::string NoteFileWriter::Text(const std::vector<ChartNote>& notes) {
  std::string text =
      "One row for each stone, times in "
      "milliseconds\nLine\tStartTime\tEndTime\tItem\tCondition\tAction\tSoundEffects\t"
      "Volume\tIsHit\tGunbolt\n";
  for (const ChartNote& note : notes) {
    // The order here must match the heading above, column by column.
    const std::string cells[] = {NumberText(note.Line),
                                 Cell(note.StartTime),
                                 Cell(note.EndTime),
                                 note.Item,
                                 note.Condition,
                                 note.Action,
                                 NumberText(note.SoundEffects),
                                 Cell(note.Volume),
                                 NumberText(note.IsHit),
                                 note.Gunbolt};
    // Comparing addresses finds the first cell, which gets no tab before it, even if another cell
    // holds the same text.
    for (const std::string& cell : cells) text += (&cell == cells ? "" : "\t") + cell;
    text += '\n';
  }
  return text;
}

bool NoteFileWriter::Write(const std::string& name, const std::vector<ChartNote>& notes) {
  const std::string file = std::string(SharedTexts::PlayerChartFolder) + "/" + name +
                           std::string(SharedTexts::ChartExtension);
  return engine().files->Write(file, Text(notes));
}

}  // namespace skip
