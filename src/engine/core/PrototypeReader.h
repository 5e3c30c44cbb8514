#pragma once

#include <string>
#include <string_view>

#include "engine/core/Object.h"

namespace skip {

// Builds the objects of a template file. Keys that begin with a capital are
// components with their authored fields, in order; the others are
//
//   name, active, layer, tag, survives    of the object
//   at, turn, scale                       place: [x, y, z], degrees, factor or [x, y, z]
//   anchor, pivot, size, inset            a rectangle of the UI; then "at" is [x, y] from the
//                                         anchor, y up, and "inset" [left, bottom, right, top]
//   children                              objects below, in drawing order
//   use                                   another template to start from; what stands beside it
//                                         is laid over it, children are added, and a component
//                                         with null is left out
//   with                                  { "path/of/child": { … } }: the same for objects below
//
// "anchor" is four shares [left, bottom, right, top] or a word: center, top,
// bottom, left, right, topLeft …, fill, fillTop, fillBottom, fillLeft, fillRight, fillMiddle.
// A component with "enabled": false starts switched off.
class PrototypeReader {
 public:
  explicit PrototypeReader(std::string file) : file(std::move(file)) {}
  void Read(std::string_view json, Object& root);

 private:
  struct Tree;
  std::string file;
};

}  // namespace skip
