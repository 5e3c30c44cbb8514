/*
 * Translates a shader file into two complete GLSL texts, all within the constructor. Each line
 * goes through Translate(), which gives back one line per stage and meanwhile gathers kind,
 * section, inputs and the copying code in entry. The heads are made after the last line, since
 * they depend on what was gathered.
 */
#include "engine/render/ShaderSource.h"

#include <sstream>

#include "engine/core/Engine.h"
#include "engine/files/Files.h"
#include "engine/render/Graphics.h"
#include "engine/render/ShaderParts.h"

namespace skip {

namespace {
// Cuts the next word off the front of the line: "uniform vec4 color;" gives uniform, vec4, color
// and leaves the semicolon. Words are views into the line, so a Declaration must not outlive it.
// False when nothing but blanks is left or a separator comes first.
bool TakeWord(std::string_view& line, std::string_view& word) {
  const auto begin = line.find_first_not_of(" \t");
  if (begin == std::string_view::npos) return false;
  line.remove_prefix(begin);
  word = line.substr(0, line.find_first_of(" \t;\r"));
  line.remove_prefix(word.size());
  return !word.empty();
}

// What several shaders share, #include "folder/Name". It comes on one line, so that all
// others stay where they stood.
std::string Part(std::string_view quoted) {
  const std::string name(quoted.substr(1, quoted.rfind('"') - 1));
  const auto text = engine().package->Text("shaders/" + name);
  if (!text) throw std::runtime_error("there is no part \"" + name + "\" to include");
  std::string joined;
  std::istringstream lines(*text);
  // On one line a // would swallow all that follows, so such comments are cut off. For the same
  // reason a part cannot hold preprocessor lines. Its text is not translated, so properties in it
  // are not registered.
  for (std::string line; std::getline(lines, line);)
    joined += line.substr(0, line.find("//")) + " ";
  return joined;
}
}  // namespace

bool ShaderSource::Read(std::string_view line, std::string_view keyword, Declaration& to) {
  std::string_view word;
  if (!TakeWord(line, word) || word != keyword || !TakeWord(line, word)) return false;
  if (word == "highp" || word == "mediump" || word == "lowp") {
    to.precision = word;
    if (!TakeWord(line, word)) return false;
  }
  to.type = word;
  return TakeWord(line, to.name);
}

void ShaderSource::Declare(const Declaration& declared, bool perInstance) {
  const bool vector = declared.type == "vec4", picture = declared.type == "sampler2D";
  if (!vector && !picture && declared.type != "float")
    throw std::runtime_error("a property is a float, a vec4 or a sampler2D");
  if (picture && perInstance)
    throw std::runtime_error("a picture cannot differ between copies drawn in one call");
  const auto type = picture  ? Shader::Type::Picture
                    : vector ? Shader::Type::Vector
                             : Shader::Type::Float;
  // Vectors are numbered in the order of declaration, and a float takes a whole one. The location
  // of a uniform is not known before linking, hence -1.
  inputs.push_back({declared.name, type, perInstance, perInstance ? instanceSize++ : -1});
}

std::string ShaderSource::Declaration::Text() const {
  return std::string(precision).append(" ").append(type).append(" ").append(name) + ";";
}

void ShaderSource::TakePragma(std::string_view what) {
  if (what.starts_with("flat")) kind = Shader::Kind::Flat;
  if (what.starts_with("flat many")) pictures = ShaderParts::kPictures;
  if (what.starts_with("mesh")) kind = Shader::Kind::Mesh;
  if (what.starts_with("screen")) kind = Shader::Kind::Screen;
  if (what.starts_with("vertex")) {
    section = Vertex;
    ownVertex = true;
  }
  if (what.starts_with("fragment")) section = Fragment;
}

// In software each pixel would fetch a uniform anew; what comes from the corners is at hand.
ShaderSource::Line ShaderSource::FromCorners(const Declaration& declared) {
  const std::string name(declared.name), given = ShaderParts::kGiven + name;
  entry += "  " + name + " = " + given + ";\n";
  Declaration uniform = declared;
  // "uniform vec4 color;" becomes given_color in the vertex stage, which entry copies into a flat
  // output named color.
  uniform.name = given;
  return {"uniform " + uniform.Text() + " flat out " + declared.Text(),
          "flat in " + declared.Text()};
}

ShaderSource::Line ShaderSource::Translate(const std::string& line) {
  Declaration declared;
  if (line.starts_with("#pragma ")) {
    TakePragma(std::string_view(line).substr(8));
    return {};
  }
  if (line.starts_with("#include ")) {
    const std::string part = Part(line.substr(9));
    return {part, part};
  }
  if (Read(line, "uniform", declared)) {
    Declare(declared, false);
    if (declared.type == "sampler2D") return {line, line};
    if (section == Both && Graphics::InSoftware()) return FromCorners(declared);
    const std::string uniform = "uniform " + declared.Text();
    return {uniform, uniform};
  }
  if (Read(line, "instance", declared)) {
    Declare(declared, true);
    // The second such property, if a float named restore, gives "restore = Instance(4).x;", as 3
    // rows and one vector precede it.
    entry += "  " + std::string(declared.name) + " = Instance(" +
             std::to_string(ShaderParts::kPlace + inputs.back().place) +
             (declared.type == "float" ? ").x;\n" : ");\n");
    return {"flat out " + declared.Text(), "flat in " + declared.Text()};
  }
  if (Read(line, "varying", declared)) return {"out " + declared.Text(), "in " + declared.Text()};
  return {line, line};
}

ShaderSource::ShaderSource(const std::string& file, std::string_view text) {
  Line stages;
  int number = 0;
  std::istringstream lines{std::string(text)};
  for (std::string line; std::getline(lines, line);) {
    ++number;
    Line translated;
    try {
      translated = Translate(line);
    } catch (const std::runtime_error& error) {
      throw std::runtime_error(file + ":" + std::to_string(number) + ": " + error.what());
    }
    // Each stage keeps all lines, if only as empty ones.
    stages.vertex += (section == Fragment ? "" : translated.vertex) + "\n";
    stages.fragment += (section == Vertex ? "" : translated.fragment) + "\n";
  }
  if (!ownVertex) stages.vertex += ShaderParts::PlainVertex();

  vertex = ShaderParts::Head(*this, true);
  // The author's main gets another name, so that the main added below can fill the outputs first.
  // The macro must end before that one is written, or it would be renamed too.
  if (!entry.empty()) vertex += "#define main AuthoredMain\n";
  // Messages then count from the author's first line, not from the head.
  vertex += "#line 1\n" + stages.vertex;
  if (!entry.empty()) vertex += "#undef main\nvoid main() {\n" + entry + "  AuthoredMain();\n}\n";
  fragment = ShaderParts::Head(*this, false) + "#line 1\n" + stages.fragment;
}

}  // namespace skip
