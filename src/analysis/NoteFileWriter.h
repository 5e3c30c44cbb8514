#pragma once

#include <string>
#include <vector>

#include "gameplay/notes/ChartNote.h"

namespace skip {

// Writes charts in the form in which the game reads them.
class NoteFileWriter {
 public:
  static std::string Text(const std::vector<ChartNote>& notes);
  // Among the player's charts, whole or not at all; false when it could not be written.
  static bool Write(const std::string& name, const std::vector<ChartNote>& notes);
};

}  // namespace skip
