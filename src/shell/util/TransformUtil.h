/*
 * Sets, shifts and reads single parts of a transform: place and turn in the world or on the
 * parent, place on a screen, size and parent. A change of one coordinate reads the whole vector,
 * swaps that coordinate in a copy and writes the whole back through the setter, so the others stay
 * as they were read. Because the changed thing itself comes back by reference, changes can be
 * nested, as in Reset, and then run from the innermost outwards.
 */
#pragma once

#include "engine/core/Object.h"
#include "engine/ui/Rect.h"
#include "shell/util/VectorUtil.h"

namespace skip {

// Changes one part of where a thing stands, how it is turned or how large it is, and leaves
// the others; Object and Rect do the rest. Each change answers with what it has changed.
namespace TransformUtil {

// --- in the world
inline Object& SetPos(Object& object, const Vec3& place) {
  object.SetPosition(place);
  return object;
}
// ChangeX works on a copy, so nothing moves until SetPos writes it back: (1, 2, 3) with x 5
// becomes (5, 2, 3).
inline Object& SetPosX(Object& object, float x) {
  return SetPos(object, VectorUtil::ChangeX(object.Position(), x));
}
inline Object& SetPosY(Object& object, float y) {
  return SetPos(object, VectorUtil::ChangeY(object.Position(), y));
}
inline Object& SetPosZ(Object& object, float z) {
  return SetPos(object, VectorUtil::ChangeZ(object.Position(), z));
}
// Unlike SetPosX, this zeroes the other two: (1, 2, 3) with x 5 becomes (5, 0, 0).
inline Object& SetToAxisX(Object& object, float x) { return SetPos(object, {x, 0, 0}); }
inline Object& SetToAxisY(Object& object, float y) { return SetPos(object, {0, y, 0}); }
inline Object& SetToAxisZ(Object& object, float z) { return SetPos(object, {0, 0, z}); }
// The way is added along the axes of the world, however the object is turned.
inline Object& Move(Object& object, const Vec3& way) {
  return SetPos(object, object.Position() + way);
}
inline Object& MoveX(Object& object, float way) { return Move(object, {way, 0, 0}); }
inline Object& MoveY(Object& object, float way) { return Move(object, {0, way, 0}); }
inline Object& MoveZ(Object& object, float way) { return Move(object, {0, 0, way}); }
inline Object& ResetPos(Object& object) { return SetPos(object, Vec3(0)); }
inline float GetPosX(const Object& object) { return object.Position().x; }
inline float GetPosY(const Object& object) { return object.Position().y; }

// --- on its parent
inline Object& SetLocalPos(Object& object, const Vec3& place) {
  object.SetLocalPosition(place);
  return object;
}
// The z of the given place is ignored and the object keeps its own: at (1, 2, 3), a place of (7,
// 8, 9) leads to (7, 8, 3).
inline Object& SetLocalPosXY(Object& object, const Vec3& place) {
  return SetLocalPos(object, VectorUtil::ChangeZ(place, object.LocalPosition().z));
}
inline Object& SetToLocalAxisX(Object& object, float x) { return SetLocalPos(object, {x, 0, 0}); }
inline Object& SetToLocalAxisY(Object& object, float y) { return SetLocalPos(object, {0, y, 0}); }
inline Object& SetToLocalAxisZ(Object& object, float z) { return SetLocalPos(object, {0, 0, z}); }
inline Object& LocalMove(Object& object, const Vec3& way) {
  return SetLocalPos(object, object.LocalPosition() + way);
}
inline Object& LocalMoveX(Object& object, float way) { return LocalMove(object, {way, 0, 0}); }
inline Object& LocalMoveY(Object& object, float way) { return LocalMove(object, {0, way, 0}); }
inline Object& LocalMoveZ(Object& object, float way) { return LocalMove(object, {0, 0, way}); }
inline Object& ResetLocalPos(Object& object) { return SetLocalPos(object, Vec3(0)); }
inline float GetLocalPosY(const Object& object) { return object.LocalPosition().y; }

// --- on a screen
inline Rect& SetAnchoredPosX(Rect& rect, float x) {
  rect.SetAnchoredPosition(VectorUtil::ChangeX(rect.AnchoredPosition(), x));
  return rect;
}
inline Rect& SetAnchoredPosY(Rect& rect, float y) {
  rect.SetAnchoredPosition(VectorUtil::ChangeY(rect.AnchoredPosition(), y));
  return rect;
}

// --- turns, in degrees; the flat ones are about z, and read from -180 up to 180
enum class Space { World, Self };

// Replaces the turn and adds nothing to it. Self measures against the parent; it is no further
// turn from the present one.
inline Object& SetEulerAngles(Object& object, const Vec3& degrees, Space space = Space::World) {
  const Quat turn = FromEuler(degrees);
  space == Space::Self ? object.SetLocalRotation(turn) : object.SetRotation(turn);
  return object;
}
inline Object& ResetEulerAngles(Object& object) { return SetEulerAngles(object, Vec3(0)); }
inline Object& ResetLocalEulerAngles(Object& object) {
  return SetEulerAngles(object, Vec3(0), Space::Self);
}
// Turns about x and y are lost, since both are set to 0.
inline Object& SetRotation2D(Object& object, float degrees, Space space = Space::World) {
  return SetEulerAngles(object, {0, 0, degrees}, space);
}
// Takes off one turn at most: 270 reads as -90 and 180 as -180, while 179 stays. The range holds
// for a z from -180 up to 540.
inline float GetRotation2D(const Object& object, Space space = Space::World) {
  const float turn = (space == Space::Self ? object.LocalEuler() : object.Euler()).z;
  return turn >= 180 ? turn - 360 : turn;
}

// --- sizes
inline Object& SetScaleX(Object& object, float x) {
  object.SetLocalScale(VectorUtil::ChangeX(object.LocalScale(), x));
  return object;
}
inline Object& SetScaleY(Object& object, float y) {
  object.SetLocalScale(VectorUtil::ChangeY(object.LocalScale(), y));
  return object;
}
inline Object& ResetScale(Object& object) {
  object.SetLocalScale(1);
  return object;
}
inline float GetScaleX(const Object& object) { return object.LocalScale().x; }
inline float GetScaleY(const Object& object) { return object.LocalScale().y; }

// --- the tree
inline bool HasParent(const Object& object) { return object.Parent() != nullptr; }
inline Object& ResetParent(Object& object) {
  object.SetParent(nullptr);
  return object;
}
// Alone, in the middle of the world, as large and as upright as it was made.
inline Object& Reset(Object& object) {
  // The parent must go first: place and turn are then set without it, and the scale of 1, which is
  // a local one, no longer gets multiplied by the parent's.
  return ResetScale(ResetEulerAngles(ResetPos(ResetParent(object))));
}

}  // namespace TransformUtil

}  // namespace skip
