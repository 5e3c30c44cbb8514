/*
 * Turns an SVG file into a picture of premultiplied pixels with red lowest, and writes such
 * pictures as PNG. Draw reads the shared family file first, because the picture's own file is read
 * with the names found there, and then has Render paint both as one document. The pixels are
 * converted only after that, since Cairo works in its own byte order.
 */
#include "Drawing.h"

#include <librsvg/rsvg.h>

#include <algorithm>
#include <memory>
#include <stdexcept>

#include "Source.h"

namespace skip {
namespace {

// Cairo keeps a pixel as one number, blue lowest; the package wants red lowest.
uint32_t ToRgba(uint32_t argb) {
  // Swaps red and blue and leaves cover and green alone: 0x80112233 becomes 0x80332211. Doing it
  // twice restores the pixel.
  return (argb & 0xff00ff00) | (argb >> 16 & 0xff) | (argb & 0xff) << 16;
}

// Paints straight into the picture's pixels, which must already have their full size of width
// times height.
void Render(const std::string& text, Picture& picture) {
  GError* error = nullptr;
  std::unique_ptr<RsvgHandle, void (*)(void*)> handle(
      rsvg_handle_new_from_data(reinterpret_cast<const guint8*>(text.data()), text.size(), &error),
      g_object_unref);
  std::unique_ptr<cairo_surface_t, void (*)(cairo_surface_t*)> surface(
      cairo_image_surface_create_for_data(reinterpret_cast<unsigned char*>(picture.pixels.data()),
                                          CAIRO_FORMAT_ARGB32, picture.width, picture.height,
                                          picture.width * 4),
      cairo_surface_destroy);
  std::unique_ptr<cairo_t, void (*)(cairo_t*)> canvas(cairo_create(surface.get()), cairo_destroy);
  RsvgRectangle area{0, 0, double(picture.width), double(picture.height)};
  // If the text cannot be parsed the handle is null and drawing is skipped, so error still holds
  // the first fault.
  if (handle && rsvg_handle_render_document(handle.get(), canvas.get(), &area, &error)) return;
  // Copied before the error is freed, as the message belongs to it.
  std::string reason = error->message;
  g_error_free(error);
  throw std::runtime_error(reason);
}

}  // namespace

Picture Draw(const std::filesystem::path& file, const std::filesystem::path& family) {
  Source shared = Source::Read(family, {});
  Source source = Source::Read(file, shared.own);
  Picture picture{source.width, source.height, source.border, source.outset, source.turns, {}};
  picture.pixels.resize(size_t(picture.width) * picture.height);

  // One sheet of paper around both files lets the picture use the family's names.
  std::string size = "width=\"" + std::to_string(picture.width) + "\" height=\"" +
                     std::to_string(picture.height) + "\"";
  try {
    Render("<svg xmlns=\"http://www.w3.org/2000/svg\" " + size + ">" + shared.text + source.text +
               "</svg>",
           picture);
    if (std::none_of(picture.pixels.begin(), picture.pixels.end(), [](uint32_t p) { return p; }))
      throw std::runtime_error("nothing can be seen in this picture");
  } catch (const std::runtime_error& fault) {
    // The 1 is fixed and does not point to the faulty line.
    throw std::runtime_error(file.string() + ":1: " + fault.what());
  }
  for (uint32_t& pixel : picture.pixels) {
    // Where colours are premultiplied, less cover under the same colour means light.
    auto cover = uint32_t((pixel >> 24) * (1 - source.light) + 0.5);
    // With light at 0.25 a cover of 200 becomes 150, and at 0 it stays 200. The old cover is
    // masked off so the new one can be put in its place.
    pixel = ToRgba(pixel & 0xffffff) | cover << 24;
  }
  return picture;
}

// The picture comes by value, so swapping its colours leaves the caller's pixels as they were.
void SavePng(const std::filesystem::path& file, Picture picture) {
  for (uint32_t& pixel : picture.pixels) pixel = ToRgba(pixel);  // the same way back
  const std::unique_ptr<cairo_surface_t, void (*)(cairo_surface_t*)> surface(
      cairo_image_surface_create_for_data(reinterpret_cast<unsigned char*>(picture.pixels.data()),
                                          CAIRO_FORMAT_ARGB32, picture.width, picture.height,
                                          picture.width * 4),
      cairo_surface_destroy);
  if (cairo_surface_write_to_png(surface.get(), file.c_str()) != CAIRO_STATUS_SUCCESS)
    throw std::runtime_error(file.string() + " cannot be written");
}

}  // namespace skip
