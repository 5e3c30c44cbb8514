#include "Atlas.h"

#include <algorithm>
#include <bit>
#include <fstream>
#include <map>
#include <nlohmann/json.hpp>
#include <stdexcept>

#include "Picture.h"

namespace skip {
namespace {

constexpr int pageWidth = 1024, pageHeight = 1024;
constexpr int padding = 2;
// Cells begin and end on multiples of this, so a page can be shrunk to a half and a
// quarter without one picture running into the next.
constexpr int cellStep = 4;

struct Placed {
  std::string name;
  Picture picture;
  int page = 0, x = 0, y = 0;

  static int Cell(int length) {
    return (length + 2 * padding + cellStep - 1) / cellStep * cellStep;
  }
  int CellWidth() const { return Cell(picture.width); }
  int CellHeight() const { return Cell(picture.height); }
};

// Rows of falling height: simple, and close to full because most pictures come in a few
// common heights. Returns the number of pages used.
int Arrange(std::vector<Placed>& pictures, int firstPage) {
  std::stable_sort(pictures.begin(), pictures.end(), [](const Placed& a, const Placed& b) {
    return std::pair(b.picture.height, b.picture.width) <
           std::pair(a.picture.height, a.picture.width);
  });
  int page = firstPage, x = 0, y = 0, rowHeight = 0;
  for (Placed& placed : pictures) {
    if (placed.CellWidth() > pageWidth || placed.CellHeight() > pageHeight)
      throw std::runtime_error(placed.name + ": is larger than a page");
    if (x + placed.CellWidth() > pageWidth) {
      x = 0;
      y += rowHeight;
      rowHeight = 0;
    }
    if (y + placed.CellHeight() > pageHeight) {
      ++page;
      x = y = rowHeight = 0;
    }
    placed.page = page;
    placed.x = x + padding;
    placed.y = y + padding;
    x += placed.CellWidth();
    rowHeight = std::max(rowHeight, placed.CellHeight());
  }
  return page - firstPage + 1;
}

// The outermost pixels are repeated into the padding. Where they are transparent this
// changes nothing, where a picture is solid up to its edge it keeps the edge solid.
void Copy(const Placed& placed, std::vector<uint32_t>& page) {
  const Picture& picture = placed.picture;
  for (int y = -padding; y < picture.height + padding; ++y)
    for (int x = -padding; x < picture.width + padding; ++x)
      page[size_t(placed.y + y) * pageWidth + placed.x + x] =
          picture.pixels[size_t(std::clamp(y, 0, picture.height - 1)) * picture.width +
                         std::clamp(x, 0, picture.width - 1)];
}

nlohmann::json ToJson(const Edges& edges) {
  return {edges.left, edges.bottom, edges.right, edges.top};
}

// Names are looked up without regard to case, so two must differ in more than that.
void CheckName(std::map<std::string, std::string>& seen, const std::filesystem::path& file) {
  std::string key = file.stem().string();
  std::transform(key.begin(), key.end(), key.begin(), [](unsigned char c) { return tolower(c); });
  auto [entry, isNew] = seen.try_emplace(key, file.string());
  if (!isNew) throw std::runtime_error(file.string() + ": has the same name as " + entry->second);
}

void WritePages(const std::filesystem::path& folder, const std::vector<Placed>& pictures,
                int firstPage, int count) {
  for (int page = firstPage; page < firstPage + count; ++page) {
    std::vector<uint32_t> pixels(size_t(pageWidth) * pageHeight);
    int width = 0, height = 0;
    for (const Placed& placed : pictures) {
      if (placed.page != page) continue;
      Copy(placed, pixels);
      width = std::max(width, placed.x - padding + placed.CellWidth());
      height = std::max(height, placed.y - padding + placed.CellHeight());
    }
    // Powers of two: one kind of texture for all pages lets one program draw them.
    width = static_cast<int>(std::bit_ceil(static_cast<unsigned>(width)));
    height = static_cast<int>(std::bit_ceil(static_cast<unsigned>(height)));
    for (int y = 1; y < height; ++y)
      std::copy_n(&pixels[size_t(y) * pageWidth], width, &pixels[size_t(y) * width]);
    pixels.resize(size_t(width) * height);
    SaveTexture(folder / ("page-" + std::to_string(page) + ".tex"), width, height, pixels);
  }
}

}  // namespace

void WriteAtlas(const std::filesystem::path& folder,
                const std::vector<std::vector<std::filesystem::path>>& groups) {
  std::filesystem::create_directories(folder);
  nlohmann::json index{{"pages", nlohmann::json::array()}, {"sprites", nlohmann::json::object()}};
  std::map<std::string, std::string> names;
  int pages = 0;
  for (const auto& group : groups) {
    if (group.empty()) continue;
    std::vector<Placed> pictures;
    for (const auto& file : group) {
      CheckName(names, file);
      pictures.push_back({file.stem().string(), Picture::Load(file)});
    }
    int count = Arrange(pictures, pages);
    WritePages(folder, pictures, pages, count);
    pages += count;
    if (&group == &groups.front()) index["seenFromAfar"] = count;
    for (const Placed& placed : pictures) {
      const Picture& picture = placed.picture;
      auto& entry = index["sprites"][placed.name];
      entry = {{"page", placed.page},
               {"rect", {placed.x, placed.y, picture.width, picture.height}}};
      if (picture.border.Any()) entry["border"] = ToJson(picture.border);
      if (picture.outset.Any()) entry["outset"] = ToJson(picture.outset);
      if (picture.turns) entry["turns"] = true;
    }
  }
  for (int page = 0; page < pages; ++page)
    index["pages"].push_back("sprites/page-" + std::to_string(page));
  std::ofstream out(folder / "sprites.json");
  out << index.dump(1) << '\n';
  out.close();
  if (!out) throw std::runtime_error((folder / "sprites.json").string() + ": cannot be written");
}

}  // namespace skip
