/*
 * Keeps materials, marks for own copies and overrides by slot, in three lists that grow separately
 * and on demand. A slot past the end of one counts as empty, as shared or as having no overrides.
 * Setting a shared material takes the mark away, so the next OwnMaterial copies again.
 */
#include "engine/render/Drawable.h"

#include "engine/core/Engine.h"
#include "engine/render/Renderer.h"

namespace skip {

void Drawable::OnEnabled() { engine().renderer->drawables.Add(*this); }
void Drawable::OnDisabled() { engine().renderer->drawables.Remove(*this); }

void Drawable::SetSharedMaterials(std::vector<MaterialRef> list) {
  materials = std::move(list);
  own.clear();
}

MaterialRef Drawable::SharedMaterial(int slot) const {
  const auto place = static_cast<std::size_t>(slot);
  return place < materials.size() ? materials[place] : nullptr;
}

void Drawable::SetSharedMaterial(MaterialRef material, int slot) {
  const auto place = static_cast<std::size_t>(slot);
  if (place >= materials.size()) materials.resize(place + 1);
  materials[place] = std::move(material);
  if (place < own.size()) own[place] = false;
}

Material& Drawable::OwnMaterial(int slot) {
  const auto place = static_cast<std::size_t>(slot);
  if (place >= materials.size()) materials.resize(place + 1);
  if (place >= own.size()) own.resize(place + 1);
  MaterialRef& material = materials[place];
  // An empty slot gets a new material instead of a copy. Later calls return the same one while the
  // mark stands.
  if (!own[place] || !material)
    material = material ? material->Copy() : std::make_shared<Material>();
  own[place] = true;
  return *material;
}

// The reference holds only until a higher slot makes the list grow.
Properties& Drawable::Overrides(int slot) {
  const auto place = static_cast<std::size_t>(slot);
  if (place >= overrides.size()) overrides.resize(place + 1);
  return overrides[place];
}

const Material* Drawable::FlatLook(bool additive) const {
  static const Material light = [] {
    Material material;
    material.blend = Blend::Additive;
    return material;
  }();
  // A material in slot 0 wins, whatever `additive` says.
  if (const Material* chosen = SharedMaterial().get()) return chosen;
  return additive ? &light : nullptr;
}

const Properties* Drawable::FindOverrides(std::size_t slot) const {
  return slot < overrides.size() && !overrides[slot].Empty() ? &overrides[slot] : nullptr;
}

bool Drawable::IsVisible() const {
  // Seen in frame 41, it counts as visible in 41 and 42, not in 43. Without the first test, the
  // initial -1 would pass in frame 0.
  return seenInFrame >= 0 && seenInFrame >= engine().clock.FrameNumber() - 1;
}

void Drawable::MarkVisible() { seenInFrame = engine().clock.FrameNumber(); }

}  // namespace skip
