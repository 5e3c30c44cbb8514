#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "engine/core/Component.h"
#include "engine/core/Listeners.h"
#include "engine/render/Batcher.h"

namespace skip {

// The shape of a graphic in its object's own space: quads of four corners (top
// left, top right, bottom right, bottom left), or triangles when there are indices.
struct UiMesh {
  std::vector<Vertex2D> vertices;
  std::vector<std::uint16_t> indices;
  std::vector<Vertex2D> backdrop;  // quads drawn first: the glow of a text
  // Its own hold on it: the atlas of letters may be emptied in the middle of a picture.
  std::shared_ptr<const Texture> texture;
  Ink ink = Ink::Picture;

  void Clear();
  void Add(const Box& place, const Vec2& uvMin, const Vec2& uvMax, const Color& color) {
    AddQuad(vertices, place, uvMin, uvMax, color);
  }
  static void AddQuad(std::vector<Vertex2D>& to, const Box& place, const Vec2& uvMin,
                      const Vec2& uvMax, const Color& color);
};

// A component beside a graphic that may change its mesh, once each time it is made.
class MeshModifier {
 public:
  virtual ~MeshModifier() = default;
  virtual void ModifyMesh(UiMesh& mesh) = 0;
};

// What one wants and what one can do without, for layouts. Along one axis.
struct LayoutWish {
  float preferred = 0;
  float stretch = 0;  // share of the room that is left over
};

// A component that knows how large its object would like to be.
class LayoutSource {
 public:
  virtual ~LayoutSource() = default;
  virtual LayoutWish Wish(int axis) const = 0;  // 0: width, 1: height
};

// Everything of a screen that can be seen or touched. By itself it is an
// invisible area that takes touches.
class Graphic : public Component {
 public:
  const Color& GetColor() const { return color; }
  void SetColor(const Color& value);
  void SetAlpha(float alpha) { SetColor(color.WithAlpha(alpha)); }
  // None: the usual one.
  const MaterialRef& GetMaterial() const { return material; }
  void SetMaterial(MaterialRef value) { material = std::move(value); }

  bool hit = true;  // takes touches, seen or not
  float shade = 1;  // darkens it while a button is pressed

  // The mesh is made again before the next picture.
  void Redraw() { stale = true; }
  // The mesh was made again.
  Listeners<> redrawn;
  // What it shows may ask for another size now.
  Listeners<> resized;

  // Layouts around it are arranged again before the next picture that shows them.
  void AskForLayout();

  void OnCreated() override;  // to be called by classes that have one of their own

 protected:
  virtual void Build(UiMesh&) {}
  // Has something changed that Build depends on and that nobody has told of?
  virtual bool IsStale() { return false; }
  // Pixels of a unit for which it was drawn; it then stands on whole pixels. 0: any will do.
  virtual float DrawnFor() const { return 0; }

 private:
  friend class UiSystem;
  friend class UiPainter;
  struct Authoring;
  bool Refresh();

  Color color;
  MaterialRef material;
  UiMesh mesh;
  Vec2 builtSize{0};
  bool stale = true;
};

}  // namespace skip
