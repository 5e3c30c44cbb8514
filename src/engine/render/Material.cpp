/*
 * Keeps and hands out a material's properties, and judges whether it can be shown as meant. A
 * getter looks the name up and falls back to a neutral value if it is absent or of another type,
 * so callers need no check of their own. Colours are stored as Vec4, so what was set as a colour
 * can be read as a vector and the other way round.
 */
#include "engine/render/Material.h"

#include <algorithm>

#include "engine/core/Engine.h"
#include "engine/render/Renderer.h"
#include "engine/render/Shader.h"

namespace skip {

bool Material::Has(PropertyName property) const {
  return values.Find(property) || (shader && shader->Reads(property));
}

float Material::Float(PropertyName property) const {
  const auto* value = values.Find(property);
  const float* number = value ? std::get_if<float>(value) : nullptr;
  return number ? *number : 0;
}

Vec4 Material::Vector(PropertyName property) const {
  const auto* value = values.Find(property);
  const Vec4* vector = value ? std::get_if<Vec4>(value) : nullptr;
  return vector ? *vector : Vec4(1);
}

Color Material::GetColor(PropertyName property) const {
  const Vec4 parts = Vector(property);
  return {parts.r, parts.g, parts.b, parts.a};
}

std::shared_ptr<Texture> Material::GetTexture(PropertyName property) const {
  const auto* value = values.Find(property);
  const auto* texture = value ? std::get_if<std::shared_ptr<Texture>>(value) : nullptr;
  return texture ? *texture : nullptr;
}

bool Material::IsWhole() const {
  if (!shader) return true;
  // A picture that failed to load is known by its texture being the very one that stands in for
  // missing sprites, so pointers are compared.
  const auto& missing = engine().renderer->sprites.Missing()->texture;
  const auto& inputs = shader->Inputs();
  return !shader->IsBroken() && std::none_of(inputs.begin(), inputs.end(), [&](const auto& input) {
    return input.type == Shader::Type::Picture && GetTexture(input.name) == missing;
  });
}

void Material::Set(PropertyName property, float value) { values.Set(property, value); }
void Material::Set(PropertyName property, const Vec4& value) { values.Set(property, value); }
void Material::Set(PropertyName property, const Color& value) {
  values.Set(property, Vec4(value.r, value.g, value.b, value.a));
}
void Material::Set(PropertyName property, std::shared_ptr<Texture> value) {
  values.Set(property, std::move(value));
}

}  // namespace skip
