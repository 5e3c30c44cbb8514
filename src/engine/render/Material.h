#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/core/Math.h"
#include "engine/render/Properties.h"

namespace skip {

class Shader;

enum class Blend { Opaque, Alpha, Additive };

// How a surface looks: a shader and its properties by name. Renderers share
// one until they ask for a copy of their own.
//
// What nobody has set is neutral: numbers 0, colours white, textures white.
class Material {
 public:
  std::string name;
  std::shared_ptr<Shader> shader;  // none: the standard look of whatever draws with it
  Blend blend = Blend::Alpha;
  bool depthTest = true, depthWrite = false;
  int order = 0;  // among transparent ones: lower first

  // Of a mesh: solid ones hide what lies behind them.
  bool HidesOthers() const { return depthWrite || (blend == Blend::Opaque && depthTest); }
  // Whether its shader reads such a property, or somebody has set it.
  bool Has(PropertyName property) const;
  float Float(PropertyName property) const;
  Vec4 Vector(PropertyName property) const;
  Color GetColor(PropertyName property) const;
  std::shared_ptr<Texture> GetTexture(PropertyName property) const;
  void Set(PropertyName property, float value);
  void Set(PropertyName property, const Vec4& value);
  void Set(PropertyName property, const Color& value);
  void Set(PropertyName property, std::shared_ptr<Texture> value);

  // Whether its shader works and all its pictures are there.
  bool IsWhole() const;

  const Properties& Values() const { return values; }
  std::shared_ptr<Material> Copy() const { return std::make_shared<Material>(*this); }

 private:
  Properties values;
};
using MaterialRef = std::shared_ptr<Material>;

// Materials are authored as JSON in the package's folder "materials":
//
//   { "shader": "Stone", "blend": "alpha", "depthWrite": false, "order": 0,
//     "properties": { "color": "#5CE1E6", "restore": 0, "at": [0, 0, 1, 1],
//                     "glow": "textures/glow",
//                     "waves": { "texture": "textures/waves", "repeat": true, "mipmaps": true } } }
//
// A load gives the shared one; LoadFresh a new copy, for scenes that repaint
// theirs. What is missing or broken is logged once and shows in loud colours.
class Materials {
 public:
  MaterialRef Load(const std::string& path);  // "Stone", "lake/Water"
  MaterialRef LoadFresh(const std::string& path);
  // Of those read from a folder: whether nothing is missing or broken.
  bool AreWhole(std::string_view folder) const;
  void Forget(std::string_view folder);  // whoever uses one still keeps it
  // Those read since the last call.
  std::vector<MaterialRef> TakeNew() { return std::exchange(fresh, {}); }

 private:
  MaterialRef Read(const std::string& path);
  std::map<std::string, MaterialRef, std::less<>> loaded;
  std::vector<MaterialRef> fresh;
};

class Authored;
void ReadAuthored(const Authored& from, MaterialRef& to);  // by name; null is none

}  // namespace skip
