/*
 * Builds materials from their JSON and keeps the shared ones by path. Load looks among those first
 * and calls Read for a new path; LoadFresh calls Read each time and its result is not kept there,
 * so AreWhole and Forget do not reach it. Either way Read adds the material to the list that
 * TakeNew hands out.
 */
#include <algorithm>
#include <nlohmann/json.hpp>
#include <stdexcept>

#include "engine/core/Authored.h"
#include "engine/core/Engine.h"
#include "engine/core/Log.h"
#include "engine/files/Files.h"
#include "engine/render/Material.h"
#include "engine/render/Renderer.h"
#include "engine/render/Shader.h"

namespace skip {

template <>
inline constexpr EnumName<Blend> kEnumNames<Blend>[] = {
    {"opaque", Blend::Opaque}, {"alpha", Blend::Alpha}, {"additive", Blend::Additive}};

namespace {
// The form of the value decides its type. A "#" must be looked for before other text, or "#5CE1E6"
// would be loaded as a texture. What is neither number, text nor an object with "texture", such as
// [0, 0, 1, 1], is read as a vector.
void ReadProperty(const Authored& from, PropertyName name, Material& material) {
  if (from.IsNumber()) {
    material.Set(name, static_cast<float>(from.Number()));
  } else if (from.IsText() && from.Text().starts_with('#')) {
    Color color;
    ReadAuthored(from, color);
    material.Set(name, color);
  } else if (from.IsText() || from.Has("texture")) {
    std::shared_ptr<Texture> texture;
    ReadAuthored(from, texture);
    material.Set(name, std::move(texture));
  } else {
    Vec4 value;
    ReadAuthored(from, value);
    material.Set(name, value);
  }
}

void ReadMaterial(const Authored& from, Material& material) {
  for (const std::string& key : from.Members()) {
    const Authored value = from.Member(key);
    if (key == "shader") {
      material.shader = engine().renderer->shaders.Load(value.Text());
    } else if (key == "blend") {
      ReadAuthored(value, material.blend);
    } else if (key == "depthTest") {
      ReadAuthored(value, material.depthTest);
    } else if (key == "depthWrite") {
      ReadAuthored(value, material.depthWrite);
    } else if (key == "order") {
      ReadAuthored(value, material.order);
    } else if (key == "properties") {
      for (const std::string& name : value.Members()) {
        // Names can be checked only against a shader that has been read already; without one any
        // name passes.
        if (material.shader && !material.shader->Reads(name))
          value.Member(name).Fail("the shader has no such property");
        ReadProperty(value.Member(name), name, material);
      }
    } else {
      value.Fail("is not a part of a material");
    }
  }
}
}  // namespace

MaterialRef Materials::Read(const std::string& path) {
  auto material = std::make_shared<Material>();
  material->name = path;
  const std::string place = "materials/" + path;
  const bool whole = Guarded(place + ".json", [&] {
    const auto text = engine().package->Text(place);
    if (!text) throw std::runtime_error("there is no such material");
    // The ordered kind keeps members as the file has them. The usual one sorts by name, which
    // would put "properties" before "shader".
    const auto json = nlohmann::ordered_json::parse(*text);
    const Authored::Context context;
    ReadMaterial(Authored(&json, context, path), *material);
  });
  // What was read before the failure stays; only the shader is replaced, so callers get a material
  // in any case.
  if (!whole) material->shader = engine().renderer->shaders.Missing();
  fresh.push_back(material);
  return material;
}

MaterialRef Materials::Load(const std::string& path) {
  const auto known = loaded.find(path);
  if (known != loaded.end()) return known->second;
  // One that failed is kept too, so its file is not read again until its folder is forgotten.
  return loaded[path] = Read(path);
}

bool Materials::AreWhole(std::string_view folder) const {
  return std::all_of(loaded.begin(), loaded.end(), [&](const auto& entry) {
    return !IsInFolder(entry.first, folder) || entry.second->IsWhole();
  });
}

void Materials::Forget(std::string_view folder) { ForgetFolder(loaded, folder); }

MaterialRef Materials::LoadFresh(const std::string& path) { return Read(path); }

void ReadAuthored(const Authored& from, MaterialRef& to) {
  to = from.IsNone() ? nullptr : engine().renderer->materials.Load(from.Text());
}

}  // namespace skip
