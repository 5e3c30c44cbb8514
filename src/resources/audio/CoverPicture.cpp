#include "resources/audio/CoverPicture.h"

#include <gdk-pixbuf/gdk-pixbuf.h>

#include <algorithm>
#include <cmath>
#include <memory>
#include <string_view>
#include <vector>

#include "engine/render/Texture.h"

namespace skip {

namespace {

constexpr int kSide = 252, kSkyWidth = 540, kSkyHeight = 240;
constexpr float kCorner = 84.0f / 512;  // of a side
constexpr int kLargest = 8192;          // pixels on a side; more are read smaller
constexpr double kMost = 2e8;           // pixels in all; no camera takes more
constexpr guint32 kBehind = 0x0B1030;   // what lets light through

struct Release {
  void operator()(void* object) const { g_object_unref(object); }
};
using Picture = std::unique_ptr<GdkPixbuf, Release>;

// A phone's panorama is wider, and makes a good sky. A photo is read at half its size at once.
void LimitSize(GdkPixbufLoader* loader, int width, int height, void*) {
  if (1.0 * width * height > kMost) return gdk_pixbuf_loader_set_size(loader, 0, 0);
  int part = 1;
  while (std::max(width, height) / part > kLargest) part *= 2;
  if (part > 1)
    gdk_pixbuf_loader_set_size(loader, std::max(1, width / part), std::max(1, height / part));
}

// Which rows were drawn. Some formats begin below.
struct Rows {
  int first = kLargest, last = 0;
};
void NoteRows(GdkPixbufLoader*, int, int y, int, int height, Rows* rows) {
  *rows = {std::min(rows->first, y), std::max(rows->last, y + height)};
}

// These are drawn without a complaint when they break off, and stay grey from there on.
bool BreaksOff(std::string_view file) {
  const auto byte = [&](std::size_t at) { return static_cast<std::uint8_t>(file[at]); };
  if (file.starts_with("\x89PNG")) return file.find("IEND") == file.npos;
  if (file.starts_with("RIFF") && file.size() > 8)  // WebP, which begins with its size
    return file.size() < 8u + byte(4) + (byte(5) << 8) + (byte(6) << 16);
  if (!file.starts_with("\xFF\xD8")) return false;
  // The heads of a photo may hold a small one with an end of its own.
  std::size_t at = 2;
  while (at + 4 <= file.size() && byte(at + 1) != 0xDA)
    at += byte(at + 1) == 0xFF ? 1 : 2 + 256 * byte(at + 2) + byte(at + 3);
  return file.find("\xFF\xD9", at) == file.npos;
}

// As it was meant to be held. None when it cannot be read, or breaks off.
Picture Read(std::span<const std::uint8_t> file) {
  const std::string_view content(reinterpret_cast<const char*>(file.data()), file.size());
  if (content.empty() || BreaksOff(content)) return nullptr;
  const std::unique_ptr<GdkPixbufLoader, Release> loader(gdk_pixbuf_loader_new());
  g_signal_connect(loader.get(), "size-prepared", G_CALLBACK(LimitSize), nullptr);
  Rows rows;
  g_signal_connect(loader.get(), "area-updated", G_CALLBACK(NoteRows), &rows);
  gdk_pixbuf_loader_write(loader.get(), file.data(), file.size(), nullptr);
  gdk_pixbuf_loader_close(loader.get(), nullptr);
  GdkPixbuf* picture = gdk_pixbuf_loader_get_pixbuf(loader.get());
  const bool whole = picture && rows.first == 0 && rows.last == gdk_pixbuf_get_height(picture);
  return Picture(whole ? gdk_pixbuf_apply_embedded_orientation(picture) : nullptr);
}

// How much of a pixel lies inside the round corners.
float Inside(int x, int y, int side) {
  const float radius = kCorner * static_cast<float>(side), half = static_cast<float>(side) / 2;
  const Vec2 away = glm::abs(Vec2(x, y) + 0.5f - half) - (half - radius);
  return Clamp01(radius + 0.5f - glm::length(glm::max(away, Vec2(0))));
}

// The middle of a picture, as large as it can be with these proportions, in this size.
template <class Alpha>
std::string Cut(GdkPixbuf* picture, int width, int height, Alpha alphaAt) {
  const int allWide = gdk_pixbuf_get_width(picture), allHigh = gdk_pixbuf_get_height(picture);
  const int wide = std::max(1, std::min(allWide, allHigh * width / height));
  const int high = std::max(1, std::min(allHigh, allWide * height / width));
  const Picture middle(
      gdk_pixbuf_new_subpixbuf(picture, (allWide - wide) / 2, (allHigh - high) / 2, wide, high));
  const Picture cut(gdk_pixbuf_composite_color_simple(
      middle.get(), width, height, GDK_INTERP_BILINEAR, 255, kLargest, kBehind, kBehind));
  if (!cut) return {};
  const int size = gdk_pixbuf_get_n_channels(cut.get());
  std::vector<std::uint8_t> pixels;
  for (int y = 0; y < height; ++y)
    for (int x = 0; x < width; ++x) {
      const std::uint8_t* color =
          gdk_pixbuf_read_pixels(cut.get()) + y * gdk_pixbuf_get_rowstride(cut.get()) + x * size;
      const float alpha = alphaAt(x, y, width);
      for (const float part : {color[0] * alpha, color[1] * alpha, color[2] * alpha, 255 * alpha})
        pixels.push_back(static_cast<std::uint8_t>(std::lround(part)));
    }
  return Texture::File(width, height, pixels);
}

}  // namespace

std::string CoverPicture(std::span<const std::uint8_t> file) {
  const Picture picture = Read(file);
  if (!picture) return {};
  const int side =
      std::min({gdk_pixbuf_get_width(picture.get()), gdk_pixbuf_get_height(picture.get()), kSide});
  return Cut(picture.get(), side, side, Inside);
}

std::string SkyPicture(std::span<const std::uint8_t> file) {
  const Picture picture = Read(file);
  if (!picture) return {};
  return Cut(picture.get(), kSkyWidth, kSkyHeight, [](int, int, int) { return 1.0f; });
}

}  // namespace skip
