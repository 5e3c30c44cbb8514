/*
 * Collects pictures and textures into a gallery sorted by folder and name, then lays it out with
 * cairo as captioned rows and writes a PNG. The same layout routine runs twice: first on a surface
 * of one pixel to learn the height, then on a sheet of that height to draw. Both runs have to
 * reach the same positions, so nothing that moves x or y may depend on whether it draws.
 */
#include "Sheet.h"

#include <cairo.h>

#include <algorithm>
#include <array>
#include <map>
#include <memory>
#include <stdexcept>
#include <vector>

#include "Picture.h"

namespace skip {
namespace {

constexpr double sheetWidth = 1920, margin = 40, gap = 28, labelHeight = 34, headingHeight = 80;
constexpr double largest = 320;  // larger pictures are shown smaller
constexpr double stretch = 240;  // how much longer a stretched example is

using Surface = std::unique_ptr<cairo_surface_t, void (*)(cairo_surface_t*)>;
using Canvas = std::unique_ptr<cairo_t, void (*)(cairo_t*)>;

struct Exhibit {
  std::string name;
  Picture picture;

  // The longer side decides: 640 by 200 gives 0.5 and is shown as 320 by 100, while a picture of
  // up to 320 keeps its size.
  double Scale() const { return std::min(1.0, largest / std::max(picture.width, picture.height)); }
  double Width() const { return picture.width * Scale() + (picture.border.Any() ? stretch : 0); }
  double Height() const { return picture.height * Scale(); }
};
using Gallery = std::map<std::string, std::vector<Exhibit>>;

Gallery Collect(const std::filesystem::path& pictures, const std::filesystem::path& textures) {
  Gallery gallery;
  // The heading is the name of the innermost folder alone, so folders of the same name in
  // different places share one.
  for (const auto& entry : std::filesystem::recursive_directory_iterator(pictures))
    if (entry.path().extension() == ".picture")
      gallery[entry.path().parent_path().filename()].push_back(
          {entry.path().stem(), Picture::Load(entry.path())});
  // The try stands inside the loop, so a file that is refused costs only itself and the next one
  // is still read.
  if (std::filesystem::is_directory(textures))
    for (const auto& entry : std::filesystem::directory_iterator(textures)) try {
        gallery["textures"].push_back({entry.path().stem(), LoadTexture(entry.path())});
      } catch (const std::runtime_error&) {  // masks and heights are no pictures
      }
  // Directories are listed in no fixed order; sorting makes the sheet come out the same each time.
  for (auto& [folder, exhibits] : gallery)
    std::sort(exhibits.begin(), exhibits.end(),
              [](const Exhibit& a, const Exhibit& b) { return a.name < b.name; });
  return gallery;
}

// Draws the part (sx, sy, sw, sh) of a picture into the part (x, y, w, h) of the sheet.
void DrawPart(cairo_t* canvas, cairo_surface_t* picture, double sx, double sy, double sw, double sh,
              double x, double y, double w, double h) {
  // A border may be zero on one side, which leaves an empty part and would make the scale below a
  // division by zero.
  if (sw <= 0 || sh <= 0 || w <= 0 || h <= 0) return;
  cairo_save(canvas);
  cairo_rectangle(canvas, x, y, w, h);
  cairo_clip(canvas);
  cairo_translate(canvas, x, y);
  // From here on one unit is one pixel of the picture, which is why the source is shifted by sx
  // and sy unscaled. A part 40 wide drawn 280 wide is scaled by 7.
  cairo_scale(canvas, w / sw, h / sh);
  cairo_set_source_surface(canvas, picture, -sx, -sy);
  // Smoothing at the rim of a scaled picture would otherwise mix in the transparent outside and
  // fade the edge. The clip keeps the repeated rim within the part.
  cairo_pattern_set_extend(cairo_get_source(canvas), CAIRO_EXTEND_PAD);
  cairo_paint(canvas);
  cairo_restore(canvas);
}

void DrawExhibit(cairo_t* canvas, const Exhibit& exhibit, double x, double y) {
  const Picture& picture = exhibit.picture;
  // The surface does not copy these pixels but draws straight from them, so they have to be
  // declared before it and outlive it.
  auto pixels = picture.pixels;
  // Swaps red and blue, because cairo keeps blue in the lowest byte: 0xff332211 becomes
  // 0xff112233. Alpha stays, as both sides expect colours already multiplied by it.
  for (uint32_t& p : pixels) p = (p & 0xff00ff00) | (p >> 16 & 0xff) | (p & 0xff) << 16;
  Surface surface(cairo_image_surface_create_for_data(
                      reinterpret_cast<unsigned char*>(pixels.data()), CAIRO_FORMAT_ARGB32,
                      picture.width, picture.height, picture.width * 4),
                  cairo_surface_destroy);
  double left = picture.border.left, right = picture.border.right;
  double middle = picture.width - left - right, height = exhibit.Height();
  if (picture.border.Any()) {
    // Only the middle grows. With borders of 30 left and right, a picture 100 wide has a middle of
    // 40 that is drawn 280 wide, and the whole takes 340.
    double longer = middle + stretch;
    DrawPart(canvas, surface.get(), 0, 0, left, picture.height, x, y, left, height);
    DrawPart(canvas, surface.get(), left, 0, middle, picture.height, x + left, y, longer, height);
    DrawPart(canvas, surface.get(), left + middle, 0, right, picture.height, x + left + longer, y,
             right, height);
  } else {
    DrawPart(canvas, surface.get(), 0, 0, picture.width, picture.height, x, y, exhibit.Width(),
             height);
  }
}

// Here y is the baseline, so the letters stand above it; callers add the room for them.
void Write(cairo_t* canvas, const std::string& text, double x, double y, double size) {
  cairo_select_font_face(canvas, "Quicksand", CAIRO_FONT_SLANT_NORMAL, CAIRO_FONT_WEIGHT_BOLD);
  cairo_set_font_size(canvas, size);
  cairo_set_source_rgba(canvas, 1, 1, 1, 0.8);
  cairo_move_to(canvas, x, y);
  cairo_show_text(canvas, text.c_str());
}

// Face and size must match those used for the names in Hang, or the columns would not fit their
// captions.
double TextWidth(cairo_t* canvas, const std::string& text) {
  cairo_text_extents_t extents;
  cairo_select_font_face(canvas, "Quicksand", CAIRO_FONT_SLANT_NORMAL, CAIRO_FONT_WEIGHT_BOLD);
  cairo_set_font_size(canvas, 18);
  cairo_text_extents(canvas, text.c_str(), &extents);
  return extents.x_advance;
}

void PaintDusk(cairo_t* canvas) {
  constexpr std::array<std::array<double, 4>, 5> colours{{{0.00, 0.05, 0.08, 0.21},
                                                          {0.35, 0.34, 0.22, 0.52},
                                                          {0.60, 0.84, 0.42, 0.48},
                                                          {0.70, 0.55, 0.32, 0.42},
                                                          {1.00, 0.07, 0.09, 0.25}}};
  std::unique_ptr<cairo_pattern_t, void (*)(cairo_pattern_t*)> dusk(
      cairo_pattern_create_linear(0, 0, 300, 1300), cairo_pattern_destroy);
  for (const auto& [at, red, green, blue] : colours)
    cairo_pattern_add_color_stop_rgb(dusk.get(), at, red, green, blue);
  // A sheet longer than the gradient runs on through the same colours backwards instead of staying
  // at the last one.
  cairo_pattern_set_extend(dusk.get(), CAIRO_EXTEND_REFLECT);
  cairo_set_source(canvas, dusk.get());
  cairo_paint(canvas);
}

// Sets the gallery row by row and returns the height it takes. With `draw` off it only
// measures, so the sheet can be made to fit.
double Hang(cairo_t* canvas, const Gallery& gallery, bool draw) {
  double y = margin;
  for (const auto& [folder, exhibits] : gallery) {
    if (draw) Write(canvas, folder, margin, y + 44, 44);
    y += headingHeight;
    double x = margin, rowHeight = 0;
    for (const Exhibit& exhibit : exhibits) {
      double width = std::max(exhibit.Width(), TextWidth(canvas, exhibit.name));
      // Exhibits 340 wide start at 40, 408, 776, 1144 and 1512. The fifth ends at 1852, within the
      // limit of 1880, and the sixth begins a new row.
      if (x + width > sheetWidth - margin) {
        x = margin;
        y += rowHeight + labelHeight + gap;
        rowHeight = 0;
      }
      if (draw) {
        DrawExhibit(canvas, exhibit, x, y);
        Write(canvas, exhibit.name, x, y + exhibit.Height() + 22, 18);
      }
      x += width + gap;
      rowHeight = std::max(rowHeight, exhibit.Height());
    }
    // The last row of a folder is closed here, since wrapping adds a row's height only when
    // another one follows.
    y += rowHeight + labelHeight + 2 * gap;
  }
  return y;
}

}  // namespace

void WriteSheet(const std::filesystem::path& png, const std::filesystem::path& pictures,
                const std::filesystem::path& textures) {
  Gallery gallery = Collect(pictures, textures);
  Surface ruler(cairo_image_surface_create(CAIRO_FORMAT_ARGB32, 1, 1), cairo_surface_destroy);
  // The canvas is a temporary that lives until the whole expression is done, so the bare pointer
  // holds for all of Hang.
  double height = Hang(Canvas(cairo_create(ruler.get()), cairo_destroy).get(), gallery, false);
  Surface sheet(cairo_image_surface_create(CAIRO_FORMAT_RGB24, int(sheetWidth), int(height)),
                cairo_surface_destroy);
  Canvas canvas(cairo_create(sheet.get()), cairo_destroy);
  PaintDusk(canvas.get());
  Hang(canvas.get(), gallery, true);
  // A surface that could not be made, for instance because the sheet is too tall, keeps its error,
  // and it comes out here.
  if (auto status = cairo_surface_write_to_png(sheet.get(), png.c_str()))
    throw std::runtime_error(png.string() + ": " + cairo_status_to_string(status));
}

}  // namespace skip
