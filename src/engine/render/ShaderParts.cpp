#include "engine/render/ShaderParts.h"

#include "engine/render/Gl.h"
#include "engine/render/Graphics.h"
#include "engine/render/ShaderSource.h"

namespace skip::ShaderParts {

namespace {
// What every shader can read, in both stages.
constexpr std::string_view kPass = R"(
uniform highp mat4 viewProjection;
uniform highp vec3 eye;           // where the camera stands
uniform highp vec4 target;        // from gl_FragCoord to a place in the picture, see OnScreen
uniform highp float time;         // seconds
uniform mediump vec4 fogColor;
uniform highp vec2 fogRange;      // distance at which it begins, 1 / its depth
uniform mediump vec4 lightColor;
uniform highp vec3 lightFrom;     // direction
uniform mediump vec4 background;  // colour behind everything
)";

// Pass() premultiplies: colour 1, 0.5, 0 with alpha 0.5 becomes 0.5, 0.25, 0, 0.5. With
// vertexSlot.y at 1 the alpha becomes 0 while the colour stays, so premultiplied blending adds it
// to what is there.
constexpr std::string_view kFlatVertex = R"(
layout(location = 0) in highp vec3 position;
layout(location = 1) in highp vec2 vertexUv;
layout(location = 2) in mediump vec4 vertexColor;
layout(location = 3) in highp vec2 vertexExtra;
layout(location = 4) in mediump vec2 vertexSlot;  // which picture; 1: adds its light
out highp vec2 uv;
out highp vec2 extra;
out mediump vec4 tint;
flat out mediump int slot;
void Pass() {
  uv = vertexUv;
  extra = vertexExtra;
  tint = vec4(vertexColor.rgb * vertexColor.a, vertexColor.a * (1.0 - vertexSlot.y));
  slot = int(vertexSlot.x);
}
highp vec4 Project(highp vec3 place) { return viewProjection * vec4(place, 1.0); }
)";

// GLSL ES 3.00 takes only constant numbers for a list of samplers, hence the ladder. With PICTURES
// at 2, slot 0 reads the first and all others the second; at 8, slots 1 to 6 have a line each and
// 7 falls through to the last. Another value of kPictures needs another ladder.
constexpr std::string_view kFlatFragment = R"(
in highp vec2 uv;
in highp vec2 extra;
in mediump vec4 tint;         // vertex colour, premultiplied
flat in mediump int slot;
uniform sampler2D pictures[PICTURES];
#if __VERSION__ >= 320
vec4 PictureAt(highp vec2 at) { return texture(pictures[slot], at); }
#else
vec4 PictureAt(highp vec2 at) {
  if (slot == 0) return texture(pictures[0], at);
#if PICTURES > 2
  if (slot == 1) return texture(pictures[1], at);
  if (slot == 2) return texture(pictures[2], at);
  if (slot == 3) return texture(pictures[3], at);
  if (slot == 4) return texture(pictures[4], at);
  if (slot == 5) return texture(pictures[5], at);
  if (slot == 6) return texture(pictures[6], at);
#endif
  return texture(pictures[PICTURES - 1], at);
}
#endif
vec4 Picture() { return PictureAt(uv) * tint; }
uniform sampler2D behind;     // a small soft copy of the scene
)";

// Copy k begins at vector k * INSTANCE_SIZE: with one property of its own the size is 3 + 1 = 4,
// so copy 2 finds that property at 2 * 4 + 3 = 11. Normals leave out the fourth number of each
// row, so they turn without moving. Fog with fogRange 10, 0.05 is at half strength at distance 20,
// before fogColor.a.
constexpr std::string_view kMeshVertex = R"(
layout(location = 0) in highp vec3 position;
layout(location = 1) in highp vec2 vertexUv;
layout(location = 2) in mediump vec4 vertexColor;
layout(location = 3) in highp vec3 vertexNormal;
// What each copy brings along: three rows of its place, then its own properties.
layout(std140) uniform Instances { highp vec4 instances[INSTANCES]; };
#define Instance(n) instances[gl_InstanceID * INSTANCE_SIZE + (n)]
#define worldX Instance(0)
#define worldY Instance(1)
#define worldZ Instance(2)
out highp vec2 uv;
out highp vec3 place;       // in the world
out mediump vec3 normal;    // in the world; not of length 1 between vertices
out mediump vec4 shade;     // vertex colour as it stands in the mesh
out mediump float fogged;   // 0 to 1
highp vec3 ToWorld(highp vec3 local) {
  highp vec4 at = vec4(local, 1.0);
  return vec3(dot(worldX, at), dot(worldY, at), dot(worldZ, at));
}
highp vec4 Project(highp vec3 local) { return viewProjection * vec4(ToWorld(local), 1.0); }
void Pass() {
  uv = vertexUv;
  place = ToWorld(position);
  normal = normalize(vec3(dot(worldX.xyz, vertexNormal), dot(worldY.xyz, vertexNormal),
                          dot(worldZ.xyz, vertexNormal)));
  shade = vertexColor;
  fogged = clamp((distance(place, eye) - fogRange.x) * fogRange.y, 0.0, 1.0) * fogColor.a;
}
)";

constexpr std::string_view kMeshFragment = R"(
in highp vec2 uv;
in highp vec3 place;
in mediump vec3 normal;
in mediump vec4 shade;
in mediump float fogged;
vec3 InFog(vec3 color) { return mix(color, fogColor.rgb, fogged); }
)";

// Positions run from -1 to 1 upwards, uv from 0 to 1 downwards: -1, 1 gives 0, 0 and 1, -1 gives
// 1, 1.
constexpr std::string_view kScreenVertex = R"(
layout(location = 0) in highp vec3 position;
out highp vec2 uv;
void Pass() { uv = position.xy * vec2(0.5, -0.5) + 0.5; }
highp vec4 Project(highp vec3 place) { return viewProjection * vec4(place, 1.0); }
)";

constexpr std::string_view kScreenFragment = R"(
in highp vec2 uv;
uniform sampler2D source;  // the picture so far
// Its width, its height and 1 / both, in pixels.
#define sourceSize vec4(textureSize(source, 0), 1.0 / vec2(textureSize(source, 0)))
)";

constexpr std::string_view kFragment = R"(
layout(location = 0) out mediump vec4 ink;  // premultiplied
// This fragment's place in the whole picture: 0, 0 top left, 1, 1 bottom right.
highp vec2 OnScreen() { return gl_FragCoord.xy * target.xy + target.zw; }
)";

// What shows through glass.
constexpr std::string_view kGlass = "vec3 Behind() { return texture(behind, OnScreen()).rgb; }\n";

// It ends in a line break because ShaderSource may put #undef right behind it, which must begin a
// line.
constexpr std::string_view kPlainVertex =
    "void main() { Pass(); gl_Position = Project(position); }\n";

// A software renderer runs all branches of a choice, but reads one picture of a
// list by its number; on real hardware such numbers may not differ within a call.
std::string_view Version() {
  if (!Graphics::InSoftware()) return "#version 300 es\n";
  const auto* version = reinterpret_cast<const char*>(glGetString(GL_SHADING_LANGUAGE_VERSION));
  // The macro also reaches the precision line that Head() writes for fragments and the mediump
  // that ShaderSource puts before properties.
  const bool newer = std::string_view(version).find("3.20") != std::string_view::npos;
  // It works out numbers of lower precision as halves, at four times the cost.
  return newer ? "#version 320 es\n#define mediump highp\nprecision highp sampler2D;\n"
               : "#version 300 es\n#define mediump highp\nprecision highp sampler2D;\n";
}
}  // namespace

std::string Head(const ShaderSource& source, bool vertexStage) {
  // The version must be the first thing in a shader, and the defines must precede the texts that
  // use them.
  std::string head(Version());
  const auto define = [&head](const char* name, int value) {
    head += "#define " + std::string(name) + " " + std::to_string(value) + "\n";
  };
  define("PICTURES", source.pictures);
  define("INSTANCES", kInstances);
  define("INSTANCE_SIZE", kPlace + source.instanceSize);
  // GLSL ES has no default precision for floats in fragments, so without this line declarations
  // that name none would not compile.
  head += vertexStage ? "precision highp float;\n" : "precision mediump float;\n";
  head += kPass;
  switch (source.kind) {
    case Shader::Kind::Flat:
      head += vertexStage ? kFlatVertex : kFlatFragment;
      break;
    case Shader::Kind::Mesh:
      head += vertexStage ? kMeshVertex : kMeshFragment;
      break;
    case Shader::Kind::Screen:
      head += vertexStage ? kScreenVertex : kScreenFragment;
      break;
  }
  if (!vertexStage) head += kFragment;
  // Behind() calls OnScreen() of kFragment and reads a sampler of kFlatFragment, so it comes after
  // both.
  if (!vertexStage && source.kind == Shader::Kind::Flat) head += kGlass;
  return head;
}

std::string_view PlainVertex() { return kPlainVertex; }

std::string_view Standard(Shader::Kind kind) {
  switch (kind) {
    case Shader::Kind::Mesh:
      // With a light direction of length 1, light runs from 0.2 on the far side to 1 on the near
      // one. Alpha comes in after the fog, since InFog() mixes colours that are not premultiplied.
      return R"(#pragma mesh
instance vec4 color;
#pragma fragment
void main() {
  vec4 paint = color * shade;
  float light = 0.6 + 0.4 * dot(normalize(normal), lightFrom);
  ink = vec4(InFog(paint.rgb * lightColor.rgb * light) * paint.a, paint.a);
})";
    case Shader::Kind::Screen:
      return "#pragma screen\n#pragma fragment\nvoid main() { ink = texture(source, uv); }";
    default:
      return "#pragma flat many\n#pragma fragment\nvoid main() { ink = Picture(); }";
  }
}

std::string_view Loud(Shader::Kind kind) {
#define SKIP_LOUD                                                                  \
  "#pragma fragment\nvoid main() { float odd = mod(floor(gl_FragCoord.x / 8.0) + " \
  "floor(gl_FragCoord.y / 8.0), 2.0); ink = vec4(odd, 0.06, odd, 1.0); }"
  switch (kind) {
    case Shader::Kind::Mesh:
      return "#pragma mesh\n" SKIP_LOUD;
    case Shader::Kind::Screen:
      return "#pragma screen\n" SKIP_LOUD;
    default:
      return "#pragma flat\n" SKIP_LOUD;
  }
#undef SKIP_LOUD
}

}  // namespace skip::ShaderParts
