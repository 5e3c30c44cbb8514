#pragma once
#include <filesystem>
#include <vector>

namespace skip {

// Lays drawn pictures on texture pages and writes the pages and their index into
// `folder`. Pictures of one group share pages with nobody else, so that what is shown
// together can be drawn together. Scenes draw the first group, large and small.
void WriteAtlas(const std::filesystem::path& folder,
                const std::vector<std::vector<std::filesystem::path>>& groups);

}  // namespace skip
