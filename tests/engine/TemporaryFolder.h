#pragma once

#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <string>

namespace skip {

// A fresh folder that is gone after the test.
class TemporaryFolder {
 public:
  TemporaryFolder() {
    std::string pattern = (std::filesystem::temp_directory_path() / "skipstone-XXXXXX").string();
    path = ::mkdtemp(pattern.data());
  }
  ~TemporaryFolder() {
    std::error_code ignored;
    std::filesystem::remove_all(path, ignored);
  }
  TemporaryFolder(const TemporaryFolder&) = delete;

  std::string operator/(const std::string& name) const { return path + "/" + name; }
  void Write(const std::string& name, const std::string& text) const {
    const std::filesystem::path file = *this / name;
    std::filesystem::create_directories(file.parent_path());
    std::filesystem::remove(file);  // if it is a link, what it leads to stays as it is
    std::ofstream(file, std::ios::binary) << text;
  }
  // All files of another folder, as links.
  void Link(const std::string& name, const std::filesystem::path& source) const {
    std::filesystem::create_directories(*this / name);
    for (const auto& entry : std::filesystem::recursive_directory_iterator(source)) {
      const auto at = std::filesystem::path(*this / name) / entry.path().lexically_relative(source);
      if (entry.is_directory())
        std::filesystem::create_directories(at);
      else
        std::filesystem::create_symlink(entry.path(), at);
    }
  }

  std::string path;
};

}  // namespace skip
