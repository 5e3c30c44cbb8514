/*
 * Provides the target that a frame is drawn into and copies whole pictures to and from it. The
 * target is the window itself, or a picture of its own where there is no window or the window is
 * smoothed. For a smoothed one End paints that picture into the window, so it has to come after
 * all drawing. TopFirst tells which way up the target's rows lie, which copying and reading must
 * respect.
 */
#include "engine/render/Output.h"

#include <algorithm>

#include "engine/render/Gl.h"
#include "engine/render/Graphics.h"
#include "engine/render/Material.h"
#include "engine/render/ScreenPainter.h"

namespace skip {

namespace {
void Copy(unsigned from, bool fromTop, int width, int height, unsigned to, bool toTop, int toWidth,
          int toHeight) {
  const Detour detour;
  glBindFramebuffer(GL_READ_FRAMEBUFFER, from);
  glBindFramebuffer(GL_DRAW_FRAMEBUFFER, to);
  const bool turned = fromTop != toTop;
  // Where the row orders differ, the source is read from its last row to its first, which turns
  // the picture over. Equal sizes need no blending of pixels.
  glBlitFramebuffer(0, turned ? height : 0, width, turned ? 0 : height, 0, 0, toWidth, toHeight,
                    GL_COLOR_BUFFER_BIT,
                    width == toWidth && height == toHeight ? GL_NEAREST : GL_LINEAR);
}
}  // namespace

Output::Output() {
  if (!Graphics::Ready()) return;
  glBindFramebuffer(GL_FRAMEBUFFER, 0);
  // Framebuffer 0 belongs to the window; it is not complete if the context has no surface.
  hasWindow = glCheckFramebufferStatus(GL_FRAMEBUFFER) == GL_FRAMEBUFFER_COMPLETE;
  if (!hasWindow) return;
  // Players can have their driver smooth all windows. From such a one nothing can be copied,
  // nor into it.
  GLint samples = 0;
  glGetIntegerv(GL_SAMPLES, &samples);
  aside = samples > 0;
  if (aside) return;
  GLint kind = GL_NONE;
  glGetFramebufferAttachmentParameteriv(GL_FRAMEBUFFER, GL_DEPTH,
                                        GL_FRAMEBUFFER_ATTACHMENT_OBJECT_TYPE, &kind);
  hasDepth = kind != GL_NONE;
}

void Output::Resize(int newWidth, int newHeight) {
  width = std::max(newWidth, 1);
  height = std::max(newHeight, 1);
}

const RenderTexture& Output::Picture() {
  // Resize only notes the size, and the change happens here. The old picture is let go, so do not
  // keep a reference to it across a Resize.
  if (!picture || picture->Width() != width || picture->Height() != height)
    picture = TopFirst() ? RenderTexture::Make(width, height, /*depth=*/true)
                         : RenderTexture::OfWindow(width, height);
  return *picture;
}

void Output::Show(const RenderTexture& shown, const RenderTexture* in) {
  if (in)
    return Copy(shown.Framebuffer(), true, shown.Width(), shown.Height(), in->Framebuffer(), true,
                in->Width(), in->Height());
  Copy(shown.Framebuffer(), true, shown.Width(), shown.Height(), Framebuffer(), TopFirst(), width,
       height);
}

void Output::CopyTo(const RenderTexture& to) {
  Copy(Framebuffer(), TopFirst(), width, height, to.Framebuffer(), true, to.Width(), to.Height());
}

void Output::End(ScreenPainter& painter) {
  if (!aside) return;
  Material plain;
  // Opaque, so that nothing the window held before shines through.
  plain.blend = Blend::Opaque;
  painter.Paint(Picture(), *RenderTexture::OfWindow(width, height), plain);
}

std::vector<std::uint8_t> Output::Read() {
  const auto row = static_cast<std::ptrdiff_t>(width) * 4;
  std::vector<std::uint8_t> pixels(static_cast<std::size_t>(row * height));
  if (!Graphics::Ready()) return pixels;
  Bind();
  // With an alignment of 8, a row of 3 pixels would take 16 bytes instead of 12 and overrun the
  // list.
  glPixelStorei(GL_PACK_ALIGNMENT, 1);
  glReadPixels(0, 0, width, height, GL_RGBA, GL_UNSIGNED_BYTE, pixels.data());
  // A window's rows come bottom first. Of five rows, 0 and 4 change places, then 1 and 3; the
  // middle one stays.
  if (!TopFirst())
    for (int y = 0; y < height / 2; ++y)
      std::swap_ranges(pixels.begin() + row * y, pixels.begin() + row * (y + 1),
                       pixels.begin() + row * (height - 1 - y));
  // A window has no see-through parts, whatever was drawn.
  for (std::size_t i = 3; i < pixels.size(); i += 4) pixels[i] = 255;
  return pixels;
}

}  // namespace skip
