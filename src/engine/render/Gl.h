#pragma once

// The graphics interface itself, for the sources of this room only.
#include <GLES3/gl3.h>

#include <vector>

#include "engine/render/Pass.h"

namespace skip {

// Remembers what is being drawn into and by which pass, and returns to it.
class Detour {
 public:
  Detour();
  ~Detour();
  Detour(const Detour&) = delete;

 private:
  Pass pass = Pass::Current();
  GLint framebuffer = 0, viewport[4] = {};
};

// Names on the graphics side that are no longer wanted. They are given back at
// the end of the frame, because calls that use them may still wait to be drawn.
class GlTrash {
 public:
  static void Texture(GLuint id);
  static void Framebuffer(GLuint id);
  static void Empty();

 private:
  static std::vector<GLuint> textures, framebuffers;
};

}  // namespace skip
