#include "engine/render/ScreenPainter.h"

#include "engine/render/Gl.h"
#include "engine/render/Graphics.h"
#include "engine/render/Pass.h"
#include "engine/render/Shader.h"
#include "engine/render/ShaderParts.h"

namespace skip {

ScreenPainter::ScreenPainter(const Shaders& shaders) : shaders(shaders) {
  if (!Graphics::Ready()) return;
  // One triangle that reaches beyond the picture has no seam in its middle. A software renderer
  // has a shorter way for what it knows as a rectangle.
  const float places[] = {-1, -1, 0, 3, -1, 0, -1, 3, 0,  // the one
                          -1, -1, 0, 1, -1, 0, 1,  1, 0,  // two that are a rectangle
                          -1, -1, 0, 1, 1,  0, -1, 1, 0};
  glGenVertexArrays(1, &layout);
  glGenBuffers(1, &corners);
  glBindVertexArray(layout);
  glBindBuffer(GL_ARRAY_BUFFER, corners);
  glBufferData(GL_ARRAY_BUFFER, sizeof places, places, GL_STATIC_DRAW);
  glEnableVertexAttribArray(ShaderParts::Position);
  glVertexAttribPointer(ShaderParts::Position, 3, GL_FLOAT, GL_FALSE, 0, nullptr);
  glBindVertexArray(0);
}

ScreenPainter::~ScreenPainter() {
  if (!layout || !Graphics::Ready()) return;
  glDeleteVertexArrays(1, &layout);
  glDeleteBuffers(1, &corners);
}

void ScreenPainter::Paint(const Texture& source, const Material& material) {
  if (!layout) return;
  Pass pass = Pass::Current();
  pass.viewProjection = Mat4(1);
  pass.Begin();
  Shader& shader = shaders.Fitting(material.shader, Shader::Kind::Screen);
  shader.Use(material.Values());
  shader.SetDrawing(material.blend, false, false);
  glActiveTexture(GL_TEXTURE0);
  glBindTexture(GL_TEXTURE_2D, source.Id());
  glBindVertexArray(layout);
  inSoftware ? glDrawArrays(GL_TRIANGLES, 3, 6) : glDrawArrays(GL_TRIANGLES, 0, 3);
  glBindVertexArray(0);
}

void ScreenPainter::Paint(const Texture& source, const RenderTexture& to,
                          const Material& material) {
  if (!layout) return;
  const Detour detour;
  to.Bind();
  Paint(source, material);
}

}  // namespace skip
