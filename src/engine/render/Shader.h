#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/render/Properties.h"

namespace skip {

enum class Blend;

// A program of the graphics side. One file holds both stages:
//
//   // What it shows.
//   #pragma mesh                   what it draws: flat, mesh or screen
//   uniform vec4 color;            a property of its materials: float, vec4 or sampler2D
//   instance float restore;        the same, but it may differ between copies drawn in one call
//   varying vec2 wave;             from the vertex stage to the fragments
//   #pragma vertex                 may be left out; Pass() hands the usual values on
//   void main() { Pass(); wave = vertexUv * 2.0; gl_Position = Project(position); }
//   #pragma fragment
//   void main() { ink = color * wave.x; }
//
// Fragments write premultiplied colours to `ink`. ShaderParts.cpp tells what else they can use.
class Shader {
 public:
  enum class Kind { Flat, Mesh, Screen };
  enum class Type { Float, Vector, Picture };
  struct Input {
    PropertyName name;
    Type type;
    bool perInstance;
    int place;     // a uniform's location; per instance: which vector
    int unit = 0;  // of a picture
  };
  ~Shader();

  Kind GetKind() const { return kind; }
  bool Reads(PropertyName property) const;
  bool IsBroken() const { return broken; }
  const std::vector<Input>& Inputs() const { return inputs; }
  // How many pictures one call of flat things can show: a quarter of them (one at
  // least) are coverage, the last ones.
  int Pictures() const { return pictures; }
  // Whether it shows what stands behind it, as glass does.
  bool SeesThrough() const { return seesThrough; }
  // Whether the same corners may look different in the next picture.
  bool MayChange() const { return !inputs.empty() || readsTime; }
  // How many vectors each copy brings along, besides its place in the world.
  int InstanceSize() const { return instanceSize; }

  // Makes it the program that draws, by the values of the current pass and
  // these; what `over` holds goes before `values`.
  void Use(const Properties& values, const Properties* over = nullptr);
  // How what it draws next mixes with what is there. Drivers make a program ready for each way
  // when it is first taken, which lasts longer than a frame.
  void SetDrawing(Blend blend, bool depthTest, bool depthWrite);
  bool HasDrawn(Blend blend, bool depthTest, bool depthWrite) const;
  void WriteInstance(Vec4* to, const Properties& values, const Properties* over) const;
  // Whether two sets of values differ at most in what copies bring along themselves.
  bool SameUniforms(const Properties& a, const Properties* overA, const Properties& b,
                    const Properties* overB) const;

 private:
  friend class Shaders;
  Shader() = default;
  void FindPlaces();

  Kind kind = Kind::Flat;
  std::vector<Input> inputs;
  int instanceSize = 0, pictures = 0;
  bool broken = false, seesThrough = false, readsTime = false;
  unsigned program = 0;
  unsigned white = 0;       // in place of pictures that nobody has set
  unsigned drawn = 0;       // a bit for each way
  unsigned passSerial = 0;  // the pass whose values the program has
  std::vector<int> passPlaces;
};

// All shaders of the package, and the ones that are always there.
class Shaders {
 public:
  Shaders();

  // By name in the package's folder "shaders". What is missing or does not
  // compile is logged once, with file and line, and draws loud colours.
  std::shared_ptr<Shader> Load(const std::string& path);
  std::shared_ptr<Shader> Make(const std::string& file, std::string_view source) const;
  std::shared_ptr<Shader> Missing() const { return missing; }

  // The one to draw this kind of thing with: the wanted one if it can, the
  // standard one if none is wanted, else the loud one.
  Shader& Fitting(const std::shared_ptr<Shader>& wanted, Shader::Kind kind) const;
  // In place of pictures and of coverage that nobody gave.
  const std::shared_ptr<Texture>& White() const { return white; }
  const std::shared_ptr<Texture>& Full() const { return full; }
  void Forget(std::string_view folder);
  // Compilers leave a lot behind; at the end of every picture.
  void ReleaseCompiler();

 private:
  mutable bool compiled = false;
  int picturesToTidy = 0;  // until then
  std::shared_ptr<Texture> white, full;
  std::shared_ptr<Shader> missing;
  mutable std::shared_ptr<Shader> standard[3], loud[3];  // each made when first drawn
  std::map<std::string, std::shared_ptr<Shader>, std::less<>> loaded;
};

}  // namespace skip
