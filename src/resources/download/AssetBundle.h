#pragma once

#include <optional>
#include <string_view>

#include "engine/files/Files.h"

namespace skip {

// What the server packs together for one name: a zip archive that holds data
// and nothing else. A song's holds its recording, Tune.flac in Tune.zip.
namespace AssetBundle {

// The file of that name, whatever its ending. None when the archive is damaged
// or unreasonably large.
std::optional<Bytes> LoadAsset(const Bytes& archive, std::string_view name);

}  // namespace AssetBundle

}  // namespace skip
