#pragma once

#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

#include "engine/render/Shader.h"

namespace skip {

// A shader file taken apart: what its materials can set, and the text of each
// stage with all lines where they stood, so that messages name the right ones.
struct ShaderSource {
  // Fails with std::runtime_error, "file:line: reason".
  ShaderSource(const std::string& file, std::string_view text);

  Shader::Kind kind = Shader::Kind::Flat;
  std::vector<Shader::Input> inputs;
  int instanceSize = 0;          // vectors that each copy brings along
  int pictures = 2;              // that a flat one reads
  std::string vertex, fragment;  // complete

 private:
  struct Declaration {
    std::string_view precision = "mediump", type, name;
    std::string Text() const;
  };
  struct Line {  // as each stage gets it
    std::string vertex, fragment;
  };
  static bool Read(std::string_view line, std::string_view keyword, Declaration& to);
  Line Translate(const std::string& line);
  Line FromCorners(const Declaration& declared);
  void TakePragma(std::string_view what);
  void Declare(const Declaration& declared, bool perInstance);

  enum { Both, Vertex, Fragment } section = Both;
  bool ownVertex = false;
  std::string entry;  // copies what is brought along into the names its author uses
};

}  // namespace skip
