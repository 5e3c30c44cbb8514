#include "engine/render/RenderTexture.h"

#include "engine/render/Gl.h"
#include "engine/render/Graphics.h"
#include "engine/render/Pass.h"

namespace skip {

RenderTexture::Depth::Depth(int width, int height) {
  // Without graphics the id stays 0, and the destructor has nothing to delete.
  if (!Graphics::Ready()) return;
  glGenRenderbuffers(1, &id);
  glBindRenderbuffer(GL_RENDERBUFFER, id);
  // That is fine enough: only models, which are near, hide parts of each other.
  glRenderbufferStorage(GL_RENDERBUFFER, GL_DEPTH_COMPONENT16, width, height);
}

RenderTexture::Depth::~Depth() {
  if (id && Graphics::Ready()) glDeleteRenderbuffers(1, &id);
}

std::shared_ptr<RenderTexture> RenderTexture::Make(int width, int height, bool depth) {
  return Make(width, height, depth ? std::make_shared<const Depth>(width, height) : nullptr);
}

std::shared_ptr<RenderTexture> RenderTexture::Make(int width, int height,
                                                   std::shared_ptr<const Depth> depth) {
  std::shared_ptr<RenderTexture> made(new RenderTexture);
  // Windows keep their colours in that order. A software renderer copies and enlarges what has
  // it, too, in a fraction of the time.
  made->Allocate(width, height, Graphics::InSoftware() ? Format::Bgra8 : Format::Rgba8);
  if (!made->id) return made;
  // The binding is put back at the end, so making a texture in the middle of drawing does not
  // redirect what follows.
  GLint before = 0;
  glGetIntegerv(GL_DRAW_FRAMEBUFFER_BINDING, &before);
  glGenFramebuffers(1, &made->framebuffer);
  glBindFramebuffer(GL_FRAMEBUFFER, made->framebuffer);
  glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, made->id, 0);
  if (depth) {
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_RENDERBUFFER, depth->id);
    // Shared ownership keeps the depth alive until the last texture using it is gone.
    made->depth = std::move(depth);
  }
  glBindFramebuffer(GL_FRAMEBUFFER, static_cast<GLuint>(before));
  return made;
}

std::shared_ptr<RenderTexture> RenderTexture::OfWindow(int width, int height) {
  std::shared_ptr<RenderTexture> window(new RenderTexture);
  window->width = width;
  window->height = height;
  return window;
}

// Renderer::DrawFrame empties the trash at the end of a frame.
RenderTexture::~RenderTexture() { GlTrash::Framebuffer(framebuffer); }

void RenderTexture::Bind() const {
  glBindFramebuffer(GL_FRAMEBUFFER, framebuffer);
  glViewport(0, 0, width, height);
  // Camera, light and fog carry over from the current pass; only size and row order change.
  Pass pass = Pass::Current();
  pass.size = Vec2(width, height);
  pass.topFirst = framebuffer != 0;
  pass.Begin();
}

}  // namespace skip
