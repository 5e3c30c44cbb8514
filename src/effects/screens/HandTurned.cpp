/*
 * Lets a pointer turn models and move elements, and draws a panel with a hole. Drag events change
 * the rotation or position directly, and SetHeld stops the model's own Rotator meanwhile. The
 * panel is built as a grid of cells around the hole, whose corner colours make the soft edge.
 */
#include "effects/screens/HandTurned.h"

#include "effects/riders/Rotators.h"
#include "engine/core/Object.h"
#include "engine/core/Registered.h"
#include "gameplay/ball/DragSteering.h"

namespace skip {

static const Registered<DragRotator> registeredTurn{"DragRotator",
                                                    {Field("speed", &DragRotator::speed)}};
static const Registered<MouseDragRotator> registeredMouse{
    "MouseDragRotator", {Field("speed", &MouseDragRotator::speed)}};
static const Registered<UIDragByPointer> registeredDrag{
    "UIDragByPointer", {Field("m_isPrecision", &UIDragByPointer::m_isPrecision)}};
static const Registered<HoleImage, Graphic> registeredHole{
    "HoleImage", {Field("around", &HoleImage::around), Field("edge", &HoleImage::edge)}};

void DragRotator::SetHeld(bool held) {
  // Rotator turns only while Cancel is true, so a held model has it set to false.
  if (auto* model = object().GetBelow<Rotator>()) model->Cancel = !held;
}

void DragRotator::OnDrag(const PointerEvent& event) {
  auto* model = object().GetBelow<Rotator>();
  // A drag as wide as RoadWidth() turns the model by speed degrees.
  if (model) model->object().Rotate({0, -event.delta.x / DragSteering::RoadWidth() * speed, 0});
}

void MouseDragRotator::OnDrag(const PointerEvent& event) {
  object().Rotate({0, -event.delta.x * speed, 0});
}

// In the parent's own space.
Vec2 UIDragByPointer::PlaceOf(const PointerEvent& event) const {
  const Object* parent = object().Parent();
  const Rect* around = parent ? parent->GetRect() : nullptr;
  return around ? around->FromPixels(event.position) : event.position;
}

void UIDragByPointer::OnBeginDrag(const PointerEvent& event) {
  // With the object at 100 and the grab at 90 the offset is 10, so moving to 95 gives 105 instead
  // of a jump to the pointer.
  m_GrabOffset = m_isPrecision ? Vec2(object().LocalPosition()) - PlaceOf(event) : Vec2(0);
  OnDrag(event);
}

void UIDragByPointer::OnDrag(const PointerEvent& event) {
  object().SetLocalPosition(Vec3(PlaceOf(event) + m_GrabOffset, object().LocalPosition().z));
}

void HoleImage::Build(UiMesh& mesh) {
  const Box all = object().GetRect()->Local();
  // Without around the hole is a single point in the middle.
  Box hole{all.Center(), all.Center()};
  if (around) {
    const Box pixels = around->EnsureRect().Pixels();
    hole = {object().GetRect()->FromPixels(pixels.min), object().GetRect()->FromPixels(pixels.max)};
  }
  // Lines from one end to the other; between the third and the fourth lies the hole.
  constexpr int kLines = 6;
  const Vec2 lines[kLines] = {all.min,  hole.min - edge, hole.min,
                              hole.max, hole.max + edge, all.max};
  const auto shade = [this](int x, int y) {
    const bool clear = (x == 2 || x == 3) && (y == 2 || y == 3);
    return GetColor().WithAlpha(clear && edge > 0 ? 0 : GetColor().a);
  };
  for (int y = 0; y + 1 < kLines; ++y)
    for (int x = 0; x + 1 < kLines; ++x) {
      // The clamp keeps everything inside the panel: if that begins at 0, a hole from 5 with an
      // edge of 10 puts the second line at -5, which becomes 0, and the first cell vanishes in the
      // size check.
      const Box place{glm::clamp(Vec2(lines[x].x, lines[y].y), all.min, all.max),
                      glm::clamp(Vec2(lines[x + 1].x, lines[y + 1].y), all.min, all.max)};
      const Vec2 size = place.Size();
      if ((x == 2 && y == 2) || size.x <= 0 || size.y <= 0) continue;
      mesh.Add(place, Vec2(0), Vec2(1), GetColor());
      // Taken anew after each Add, as growing the list may move its vertices.
      Vertex2D* corner = &mesh.vertices[mesh.vertices.size() - 4];  // from the top left on
      corner[0].color = shade(x, y + 1);
      corner[1].color = shade(x + 1, y + 1);
      corner[2].color = shade(x + 1, y);
      corner[3].color = shade(x, y);
    }
}

}  // namespace skip
