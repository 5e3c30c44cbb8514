#pragma once
#include <filesystem>
#include <set>
#include <string>

#include "Picture.h"

namespace skip {

// What pictures may refer to: shapes and colours by id, looks by class.
struct Vocabulary {
  std::set<std::string> ids, classes;
};

// The text of a picture, read for what the renderer would pass over in silence: a
// mistyped element, a colour or shape that nothing defines, borders that do not fit.
// A fault is thrown as "file:line: reason".
struct Source {
  std::string text;
  int width = 0, height = 0;
  Edges border, outset;
  bool turns = false;  // points the way one reads, so it turns round with the screen
  double light = 0;  // 1: adds its light to what is behind and covers nothing
  Vocabulary own;

  static Source Read(const std::filesystem::path& file, const Vocabulary& shared);
};

}  // namespace skip
