#pragma once

#include <string>
#include <string_view>

#include "engine/render/Shader.h"

namespace skip {
struct ShaderSource;
}

namespace skip::ShaderParts {

// What stands before a shader's own text in each stage.
std::string Head(const ShaderSource& source, bool vertexStage);
// The vertex stage of those that bring none.
std::string_view PlainVertex();
// How things look whose material names no shader, and those whose shader is broken.
std::string_view Standard(Shader::Kind kind);
std::string_view Loud(Shader::Kind kind);

inline constexpr int kPictures = 8;      // that one call of flat things can show at most
inline constexpr int kBehind = 15;       // the unit of what stands behind glass
inline constexpr int kInstances = 1024;  // vectors that one call's copies can bring
inline constexpr int kPlace = 3;         // of them say where a copy stands
// Before the name of a property that pixels have from the corners, which have it as a uniform.
inline constexpr const char* kGiven = "given_";
// Where vertices bring their values.
enum Attribute { Position, Uv, VertexColor, Extra, Slot, Normal = Extra };

}  // namespace skip::ShaderParts
