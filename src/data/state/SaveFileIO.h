#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace skip {

// Whole objects and texts in files of the player's folder. Whoever keeps an
// object writes it as a text of its own; the file says what kind it holds, and
// reads as none when that is another. Failures are logged, never passed on.
class SaveFileIO {
 public:
  static void WriteToFileSerializable(std::string_view folder, std::string_view name,
                                      std::string_view kind, std::string_view object);
  static std::optional<std::string> ReadFileSerializable(std::string_view folder,
                                                         std::string_view name,
                                                         std::string_view kind);

  static void WriteToFile(std::string_view folder, std::string_view name, std::string_view text,
                          bool replace);
  static void DeleteFile(std::string_view folder, std::string_view name);
};

}  // namespace skip
