/*
 * Keeps a graphic's mesh and makes it again only when something it depends on has changed. Setters
 * mark it stale; Refresh weighs that mark, IsStale and the size of the last build, then clears the
 * mesh, lets the subclass build it and hands it to the enabled modifiers in component order.
 * Listeners of redrawn hear of it last, when the mesh is finished.
 */
#include "engine/ui/Graphic.h"

#include "engine/core/Engine.h"
#include "engine/core/Registered.h"
#include "engine/ui/UiSystem.h"

namespace skip {

struct Graphic::Authoring {
  static inline const Registered<Graphic> type{"Graphic",
                                               {
                                                   Field("color", &Graphic::color),
                                                   Field("material", &Graphic::material),
                                                   Field("hit", &Graphic::hit),
                                               }};
};

void UiMesh::Clear() {
  vertices.clear();
  indices.clear();
  backdrop.clear();
  texture = nullptr;
  ink = Ink::Picture;
}

// Places have y going up while v goes down the texture, so uvMin belongs to the top left corner.
// CutToAmount counts on this order of corners.
void UiMesh::AddQuad(std::vector<Vertex2D>& to, const Box& place, const Vec2& uvMin,
                     const Vec2& uvMax, const Color& color) {
  to.push_back({Vec3(place.min.x, place.max.y, 0), uvMin, color});
  to.push_back({Vec3(place.max.x, place.max.y, 0), {uvMax.x, uvMin.y}, color});
  to.push_back({Vec3(place.max.x, place.min.y, 0), uvMax, color});
  to.push_back({Vec3(place.min.x, place.min.y, 0), {uvMin.x, uvMax.y}, color});
}

void Graphic::SetColor(const Color& value) {
  if (color == value) return;
  color = value;
  stale = true;
}

void Graphic::OnCreated() { object().EnsureRect(); }

void Graphic::AskForLayout() {
  engine().ui->Arrange(object());
  resized.Tell();
}

// Brings the mesh up to date; false when it was.
bool Graphic::Refresh() {
  const Vec2 size = object().GetRect()->Size();
  // IsStale stands first so that it is asked every time, even when the mark is already set.
  if (!IsStale() && !stale && size == builtSize) return false;
  // Cleared before Build, so that a Redraw from within Build or a modifier still counts for the
  // next refresh.
  stale = false;
  builtSize = size;
  mesh.Clear();
  Guarded(TypeName(), [this] { Build(mesh); });
  for (const auto& component : object().Components())
    if (auto* modifier = component->As<MeshModifier>())
      if (component->IsActiveAndEnabled())
        Guarded(component->TypeName(), [&] { modifier->ModifyMesh(mesh); });
  redrawn.Tell();
  return true;
}

}  // namespace skip
