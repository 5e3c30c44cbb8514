#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

#include "engine/core/Math.h"
#include "engine/render/Texture.h"

namespace skip {

class Shader;

enum class Blend { Opaque, Alpha, Additive };

// How a surface looks: a shader and its properties by name. Renderers share
// one until they ask for a copy of their own.
class Material {
 public:
  std::string name;
  std::shared_ptr<Shader> shader;
  Blend blend = Blend::Alpha;
  bool depthTest = true, depthWrite = false;
  int order = 0;  // among transparent ones: lower first

  bool Has(std::string_view property) const;
  float Float(std::string_view property) const;  // 0 when missing
  Vec4 Vector(std::string_view property) const;
  Color GetColor(std::string_view property) const;
  std::shared_ptr<Texture> GetTexture(std::string_view property) const;
  void Set(std::string_view property, float value);
  void Set(std::string_view property, const Vec4& value);
  void Set(std::string_view property, const Color& value);
  void Set(std::string_view property, std::shared_ptr<Texture> value);

  std::shared_ptr<Material> Copy() const { return std::make_shared<Material>(*this); }

 private:
  friend class Renderer;
  friend class Batcher;
  struct Property {
    std::string name;
    std::variant<float, Vec4, std::shared_ptr<Texture>> value;
    int location = -2;  // in the shader; -2: not looked up yet
  };
  const Property* Find(std::string_view property) const;
  Property& Ensure(std::string_view property);
  std::vector<Property> properties;
};
using MaterialRef = std::shared_ptr<Material>;

// Materials are authored as JSON under "materials/": shader, blend, properties.
// A load gives the shared one; LoadFresh a new copy, for scenes that repaint theirs.
class Materials {
 public:
  MaterialRef Load(const std::string& path);
  MaterialRef LoadFresh(const std::string& path);
  void Clear();

 private:
  std::map<std::string, MaterialRef, std::less<>> loaded;
};

class Authored;
void ReadAuthored(const Authored& from, MaterialRef& to);

}  // namespace skip
