#pragma once
#include <filesystem>

namespace skip {

// Writes every drawn picture below `pictures`, folder by folder, and every single
// texture in `textures` on one PNG with their names, over the colours of dusk that the
// glass is made for. Pictures that can be stretched are shown stretched as well.
void WriteSheet(const std::filesystem::path& png, const std::filesystem::path& pictures,
                const std::filesystem::path& textures);

}  // namespace skip
