/*
 * Saves the draw framebuffer, viewport and pass for the length of a scope, and collects texture
 * and framebuffer names to delete them together later.
 */
#include "engine/render/Gl.h"

#include "engine/render/Graphics.h"

namespace skip {

Detour::Detour() {
  glGetIntegerv(GL_DRAW_FRAMEBUFFER_BINDING, &framebuffer);
  glGetIntegerv(GL_VIEWPORT, viewport);
}

Detour::~Detour() {
  glBindFramebuffer(GL_FRAMEBUFFER, static_cast<GLuint>(framebuffer));
  glViewport(viewport[0], viewport[1], viewport[2], viewport[3]);
  pass.Begin();
}

std::vector<GLuint> GlTrash::textures;
std::vector<GLuint> GlTrash::framebuffers;

void GlTrash::Texture(GLuint id) {
  if (id) textures.push_back(id);
}

void GlTrash::Framebuffer(GLuint id) {
  if (id) framebuffers.push_back(id);
}

// The lists are cleared even when graphics are not ready; the names are then dropped without a
// delete call.
void GlTrash::Empty() {
  if (Graphics::Ready()) {
    if (!textures.empty()) glDeleteTextures(static_cast<GLsizei>(textures.size()), textures.data());
    if (!framebuffers.empty())
      glDeleteFramebuffers(static_cast<GLsizei>(framebuffers.size()), framebuffers.data());
  }
  textures.clear();
  framebuffers.clear();
}

}  // namespace skip
