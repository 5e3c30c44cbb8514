#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/render/Drawable.h"
#include "engine/text/TextLayout.h"

namespace skip {

struct Vertex2D;

// Words that stand in the world, their middle on the object: a name over a head,
// a sign on a shore. They face whoever looks.
class TextMesh : public Drawable {
 public:
  float size = 1;  // of the letters, in the object's own units
  FontWeight weight = FontWeight::Bold;
  Color color;

  const std::string& GetText() const { return text; }
  void SetText(std::string_view words) { text = words; }

  void Show(SceneView& view) override;
  void DrawFlat(Batcher& batcher, const Vec3& right, const Vec3& up) override;

 private:
  struct Authoring;
  void Write(std::vector<Vertex2D>& corners, const Vec3& right, const Vec3& up) const;
  std::string text;
  TextLayout layout;
};

}  // namespace skip
