/*
 * Unpacks, in memory, one entry of a zip archive, found by its name without folder and ending.
 */
#include "resources/download/AssetBundle.h"

#include <zip.h>

#include <filesystem>
#include <memory>

namespace skip {

namespace {
constexpr zip_uint64_t kLargest = 256u << 20;  // unpacked
}

std::optional<Bytes> AssetBundle::LoadAsset(const Bytes& archive, std::string_view name) {
  // The 0 leaves the bytes with the caller: libzip reads them in place and does not free them.
  zip_source_t* source = zip_source_buffer_create(archive.data(), archive.size(), 0, nullptr);
  const std::unique_ptr<zip_t, void (*)(zip_t*)> opened(
      source ? zip_open_from_source(source, ZIP_RDONLY, nullptr) : nullptr, zip_discard);
  if (!opened) {
    // A failed opening leaves the source to us; after a successful one, zip_discard frees it with
    // the archive.
    zip_source_free(source);
    return {};
  }
  for (zip_int64_t i = 0; i < zip_get_num_entries(opened.get(), 0); ++i) {
    zip_stat_t facts;
    if (zip_stat_index(opened.get(), i, 0, &facts) != 0 || !(facts.valid & ZIP_STAT_SIZE) ||
        std::filesystem::path(facts.name).stem() != name)
      continue;
    // Checked before the memory is taken, since the size is what the archive itself claims.
    if (facts.size > kLargest) break;
    const std::unique_ptr<zip_file_t, int (*)(zip_file_t*)> file(
        zip_fopen_index(opened.get(), i, 0), zip_fclose);
    Bytes content(facts.size);
    if (file && zip_fread(file.get(), content.data(), content.size()) ==
                    static_cast<zip_int64_t>(content.size()))
      return content;
    break;  // others of that name are not tried: there could be thousands
  }
  return {};
}

}  // namespace skip
