/*
 * Turns shader texts into GL programs and feeds them their values. Shaders::Load reads a text once
 * per path; Make parses, compiles and links it, and FindPlaces looks up where its uniforms are. To
 * draw, a caller asks Fitting for a shader of the right kind, then calls Use for the uniforms and
 * SetDrawing for blending and depth, while WriteInstance fills in what differs from copy to copy.
 * A text that fails is logged and marked broken, and Fitting puts a built-in shader in its place.
 */
#include "engine/render/Shader.h"

#include <malloc.h>

#include <algorithm>
#include <cctype>
#include <stdexcept>
#include <utility>

#include "engine/core/Engine.h"
#include "engine/core/Log.h"
#include "engine/files/Files.h"
#include "engine/render/Gl.h"
#include "engine/render/Graphics.h"
#include "engine/render/Material.h"
#include "engine/render/Pass.h"
#include "engine/render/ShaderParts.h"
#include "engine/render/ShaderSource.h"
#include "engine/render/Texture.h"

namespace skip {

namespace {
// "0:12(5): error: …" or "ERROR: 0:12: …" becomes "file:12: …".
std::string WithPlace(const std::string& file, const std::string& message) {
  const std::string first = message.substr(0, message.find('\n'));
  const auto at = first.find("0:");
  if (at == std::string::npos) return file + ": " + first;
  auto end = at + 2;
  while (end < first.size() && std::isdigit(static_cast<unsigned char>(first[end]))) ++end;
  // Skips a column: in "0:12(5): error: x" the number ends at "(", the next ": " follows the ")",
  // and the result is "file:12: error: x".
  const auto text = first.find(": ", end);
  return file + ":" + first.substr(at + 2, end - at - 2) +
         (text == std::string::npos ? ": " + first : first.substr(text));
}

GLuint Compile(GLenum stage, const std::string& text, const std::string& file) {
  const GLuint shader = glCreateShader(stage);
  const char* start = text.c_str();
  glShaderSource(shader, 1, &start, nullptr);
  glCompileShader(shader);
  GLint good = 0;
  glGetShaderiv(shader, GL_COMPILE_STATUS, &good);
  if (good) return shader;
  char message[1024] = "";
  glGetShaderInfoLog(shader, sizeof message, nullptr, message);
  glDeleteShader(shader);
  throw std::runtime_error(WithPlace(file, message));
}

GLuint Link(const ShaderSource& source, const std::string& file) {
  const GLuint vertex = Compile(GL_VERTEX_SHADER, source.vertex, file);
  GLuint fragment = 0;
  try {
    fragment = Compile(GL_FRAGMENT_SHADER, source.fragment, file);
  } catch (...) {
    // The exception leaves Link, so nobody else could delete the finished vertex stage.
    glDeleteShader(vertex);
    throw;
  }
  const GLuint program = glCreateProgram();
  for (const GLuint stage : {vertex, fragment}) {
    glAttachShader(program, stage);
    // While attached, a shader is merely marked for deletion. From here on neither outcome of
    // linking has to delete the stages.
    glDeleteShader(stage);
  }
  glLinkProgram(program);
  for (const GLuint stage : {vertex, fragment}) glDetachShader(program, stage);  // frees them
  GLint good = 0;
  glGetProgramiv(program, GL_LINK_STATUS, &good);
  if (good) return program;
  char message[1024] = "";
  glGetProgramInfoLog(program, sizeof message, nullptr, message);
  glDeleteProgram(program);
  throw std::runtime_error(WithPlace(file, message));
}

// SetPass addresses these by position, so a change of order here needs the same change there.
constexpr const char* kPassNames[] = {"viewProjection", "eye",       "target",
                                      "time",           "fogColor",  "fogRange",
                                      "lightColor",     "lightFrom", "background"};

void SetPass(const std::vector<int>& places) {
  const Pass& pass = Pass::Current();
  Mat4 view = pass.viewProjection;
  if (pass.topFirst)  // textures keep their first row on top
    for (int column = 0; column < 4; ++column) view[column][1] = -view[column][1];
  glFrontFace(pass.topFirst ? GL_CCW : GL_CW);  // which turns the order of corners, too
  const Vec2 pixel = 1.0f / pass.size;
  // Read as scale and offset, this turns a pixel's place into a share of the picture counted from
  // the top. At a height of 100, the top row has y = 0.5 if it comes first and 99.5 otherwise;
  // both give 0.005.
  const Vec4 target = pass.topFirst ? Vec4(pixel.x, pixel.y, 0, 0) : Vec4(pixel.x, -pixel.y, 0, 1);
  const auto set = [&](int name, const Color& color) {
    glUniform4f(places[static_cast<std::size_t>(name)], color.r, color.g, color.b, color.a);
  };
  glUniformMatrix4fv(places[0], 1, GL_FALSE, &view[0][0]);
  glUniform3f(places[1], pass.eye.x, pass.eye.y, pass.eye.z);
  glUniform4f(places[2], target.x, target.y, target.z, target.w);
  glUniform1f(places[3], pass.time);
  set(4, pass.fog);
  // Start and one over the length: a range from 10 to 60 gives 10 and 0.02. The lower limit avoids
  // a division by zero when both ends are equal.
  glUniform2f(places[5], pass.fogRange.x, 1 / std::max(pass.fogRange.y - pass.fogRange.x, 1e-3f));
  set(6, pass.light);
  glUniform3f(places[7], pass.lightFrom.x, pass.lightFrom.y, pass.lightFrom.z);
  set(8, pass.background);
}
}  // namespace

Shader::~Shader() {
  if (program && Graphics::Ready()) glDeleteProgram(program);
}

bool Shader::Reads(PropertyName property) const {
  // If the text could not be parsed, `inputs` is empty and says nothing, so a broken shader
  // answers yes.
  return broken || std::any_of(inputs.begin(), inputs.end(),
                               [property](const Input& input) { return input.name == property; });
}

void Shader::FindPlaces() {
  // glUniform calls below act on the program in use, so this has to come first.
  glUseProgram(program);
  for (const char* name : kPassNames) passPlaces.push_back(glGetUniformLocation(program, name));
  readsTime = glGetUniformLocation(program, "time") >= 0;
  int unit = 0;
  if (kind == Kind::Flat) {
    GLint units[ShaderParts::kPictures];
    // The loop also moves `unit` past the units set aside for pictures, so a material's own
    // textures start behind them.
    for (GLint& entry : units) entry = unit++;
    glUniform1iv(glGetUniformLocation(program, "pictures"), pictures, units);
    const GLint behind = glGetUniformLocation(program, "behind");
    seesThrough = behind >= 0;
    if (seesThrough) glUniform1i(behind, ShaderParts::kBehind);
  } else if (kind == Kind::Screen) {
    // Unit 0, where ScreenPainter binds the source; the material's textures follow from 1.
    glUniform1i(glGetUniformLocation(program, "source"), unit++);
  }
  const GLuint instances = glGetUniformBlockIndex(program, "Instances");
  // Binding point 0 is the one to which SceneView::DrawGroup binds its range.
  if (instances != GL_INVALID_INDEX) glUniformBlockBinding(program, instances, 0);
  for (Input& input : inputs) {
    // For these, `place` is already the index that WriteInstance uses, not a uniform's location.
    if (input.perInstance) continue;
    const std::string name(input.name.Text());
    input.place = glGetUniformLocation(program, name.c_str());
    if (input.place < 0)
      input.place = glGetUniformLocation(program, (ShaderParts::kGiven + name).c_str());
    if (input.type != Type::Picture) continue;
    input.unit = unit++;
    glUniform1i(input.place, input.unit);
  }
}

namespace {
const Properties::Value* Pick(PropertyName name, const Properties& values, const Properties* over) {
  const Properties::Value* value = over ? over->Find(name) : nullptr;
  return value ? value : values.Find(name);
}
}  // namespace

bool Shader::SameUniforms(const Properties& a, const Properties* overA, const Properties& b,
                          const Properties* overB) const {
  return std::all_of(inputs.begin(), inputs.end(), [&](const Input& input) {
    if (input.perInstance) return true;
    const auto *x = Pick(input.name, a, overA), *y = Pick(input.name, b, overB);
    // The same pointer or two missing values are equal. A missing value differs from one that is
    // set, even to the default; that costs one more draw call, not a wrong picture.
    return x == y || (x && y && *x == *y);
  });
}

void Shader::Use(const Properties& values, const Properties* over) {
  glUseProgram(program);
  // Uniforms stay with their program, so the pass is sent again only when its serial has changed
  // since this shader's last use.
  if (passSerial != Pass::Serial()) {
    passSerial = Pass::Serial();
    SetPass(passPlaces);
  }
  for (const Input& input : inputs) {
    if (input.perInstance || input.place < 0) continue;
    const Properties::Value* value = Pick(input.name, values, over);
    // A value that is missing or of another type falls back: 0 for a number, ones for a vector,
    // the white texture for a picture.
    if (input.type == Type::Float) {
      const float* number = value ? std::get_if<float>(value) : nullptr;
      glUniform1f(input.place, number ? *number : 0);
    } else if (input.type == Type::Vector) {
      const Vec4* vector = value ? std::get_if<Vec4>(value) : nullptr;
      const Vec4 parts = vector ? *vector : Vec4(1);
      glUniform4f(input.place, parts.x, parts.y, parts.z, parts.w);
    } else {
      const auto* picture = value ? std::get_if<std::shared_ptr<Texture>>(value) : nullptr;
      glActiveTexture(GL_TEXTURE0 + static_cast<GLenum>(input.unit));
      glBindTexture(GL_TEXTURE_2D, picture && *picture ? (*picture)->Id() : white);
    }
  }
}

namespace {
constexpr unsigned Way(Blend blend, bool depthTest, bool depthWrite) {
  // Four bits per blend: value 1 with the depth test but no writing is bit 1 * 4 + 2 = 6. An
  // unsigned of 32 bits has room for 8 blends.
  return 1u << (static_cast<unsigned>(blend) * 4 + (depthTest ? 2 : 0) + (depthWrite ? 1 : 0));
}
}  // namespace

bool Shader::HasDrawn(Blend blend, bool depthTest, bool depthWrite) const {
  return drawn & Way(blend, depthTest, depthWrite);
}

void Shader::SetDrawing(Blend blend, bool depthTest, bool depthWrite) {
  drawn |= Way(blend, depthTest, depthWrite);
  if (blend == Blend::Opaque) {
    glDisable(GL_BLEND);
  } else {
    glEnable(GL_BLEND);
    // The source counts in full, so shaders must put out colours already multiplied by alpha:
    // half-covering white is 0.5 in all four parts, and over red it gives 1, 0.5, 0.5.
    glBlendFunc(GL_ONE, blend == Blend::Additive ? GL_ONE : GL_ONE_MINUS_SRC_ALPHA);
  }
  // Writing depth needs the test to be on, even where nothing is ever hidden.
  if (depthTest || depthWrite) {
    glEnable(GL_DEPTH_TEST);
    glDepthFunc(depthTest ? GL_LEQUAL : GL_ALWAYS);
  } else {
    glDisable(GL_DEPTH_TEST);
  }
  // The mask also governs glClear, which is why ScreenModels turns it on before clearing depth.
  glDepthMask(depthWrite);
}

void Shader::WriteInstance(Vec4* to, const Properties& values, const Properties* over) const {
  for (const Input& input : inputs) {
    if (!input.perInstance) continue;
    const Properties::Value* value = Pick(input.name, values, over);
    const float* number = value ? std::get_if<float>(value) : nullptr;
    const Vec4* vector = value ? std::get_if<Vec4>(value) : nullptr;
    // The fallbacks match those in Use. A number fills all four parts of its vector.
    to[input.place] = input.type == Type::Float ? Vec4(number ? *number : 0)
                      : vector                  ? *vector
                                                : Vec4(1);
  }
}

Shaders::Shaders() {
  const std::uint32_t pixel = 0xFFFFFFFF;
  white = Texture::Make(1, 1, Texture::Format::Rgba8, &pixel);
  white->name = "white";
  full = Texture::Make(1, 1, Texture::Format::R8, &pixel);
  full->name = "full coverage";
  missing = std::shared_ptr<Shader>(new Shader);
  missing->broken = true;
}

std::shared_ptr<Shader> Shaders::Make(const std::string& file, std::string_view text) const {
  std::shared_ptr<Shader> made(new Shader);
  made->white = white->Id();
  try {
    ShaderSource source(file, text);
    made->kind = source.kind;
    made->inputs = std::move(source.inputs);
    made->instanceSize = source.instanceSize;
    made->pictures = source.pictures;
    if (Graphics::Ready()) {
      // Set before linking, so that ReleaseCompiler also tidies up after a failed attempt.
      compiled = true;
      made->program = Link(source, file);
      made->FindPlaces();
    }
  } catch (const std::runtime_error& error) {
    Log::Error(error.what());
    made->broken = true;
  }
  return made;
}

std::shared_ptr<Shader> Shaders::Load(const std::string& path) {
  const auto known = loaded.find(path);
  if (known != loaded.end()) return known->second;
  const std::string place = "shaders/" + path;
  const auto text = engine().package->Text(place);
  if (!text) Log::Error(place + ".glsl: there is no such shader");
  // Failures are kept, too: a missing or broken file is not read and reported again at the next
  // Load.
  return loaded[path] = text ? Make(place + ".glsl", *text) : missing;
}

void Shaders::Forget(std::string_view folder) { ForgetFolder(loaded, folder); }

// Drivers finish a program at its first uses, with megabytes that they give back in small pieces.
constexpr int kPicturesToTidy = 60;

void Shaders::ReleaseCompiler() {
  // After compiling, memory is trimmed at once and the count starts at 60. Of the later calls
  // without a new shader, 59 return here and the 60th trims once more; then the count rests at 0.
  if (std::exchange(compiled, false)) {
    glReleaseShaderCompiler();
    picturesToTidy = kPicturesToTidy;
  } else if (picturesToTidy == 0 || --picturesToTidy > 0) {
    return;
  }
  malloc_trim(0);
}

Shader& Shaders::Fitting(const std::shared_ptr<Shader>& wanted, Shader::Kind kind) const {
  // No shader at all gets the standard one; a broken one or one of another kind gets the loud one.
  // Either is made at first need and kept per kind.
  if (wanted && !wanted->broken && wanted->kind == kind) return *wanted;
  // Programs take up a lot of memory, and most games never draw in loud colours.
  std::shared_ptr<Shader>& own = (wanted ? loud : standard)[static_cast<std::size_t>(kind)];
  if (!own)
    own = wanted ? Make("the loud shader", ShaderParts::Loud(kind))
                 : Make("the standard shader", ShaderParts::Standard(kind));
  return *own;
}

}  // namespace skip
