/*
 * Indexes component types by name and by class, and answers questions about their fields.
 * Constructing a ComponentType enters it in both indexes. Field lookups, copies and name lists
 * then climb from a class to its base through Above.
 */
#include "engine/core/Registered.h"

#include <map>
#include <stdexcept>
#include <unordered_map>

namespace skip {

namespace {

struct Known {
  std::map<std::string, const ComponentType*, std::less<>> byName;
  std::unordered_map<std::type_index, const ComponentType*> byType;
};

// Built on first use, so a registration finds the maps ready whichever source file is initialised
// first.
Known& TheKnown() {  // filled before main, by objects of all source files
  static Known known;
  return known;
}

}  // namespace

ComponentType::ComponentType(const std::type_info& type, std::string typeName,
                             std::vector<FieldInfo> fields,
                             std::function<std::unique_ptr<Component>()> make,
                             const std::type_info* base, int priority)
    : name(std::move(typeName)),
      fields(std::move(fields)),
      make(std::move(make)),
      base(base),
      priority(priority) {
  // The maps keep the bare address, so a type must stay where it was built for as long as it can
  // be looked up.
  TheKnown().byName[name] = this;
  TheKnown().byType[type] = this;
  number = static_cast<std::uint32_t>(TheKnown().byType.size());
}

const ComponentType* ComponentType::Find(std::string_view name) {
  const auto found = TheKnown().byName.find(name);
  return found == TheKnown().byName.end() ? nullptr : found->second;
}

const ComponentType* ComponentType::Find(const std::type_info& type) {
  const auto found = TheKnown().byType.find(type);
  return found == TheKnown().byType.end() ? nullptr : found->second;
}

const ComponentType& ComponentType::Of(const std::type_info& type) {
  if (const ComponentType* found = Find(type)) return *found;
  throw std::logic_error(std::string("this component class is not registered: ") + type.name());
}

// Looked up at each call, not in the constructor, because the base may be registered later than
// the class built on it.
const ComponentType* ComponentType::Above() const { return base ? Find(*base) : nullptr; }

// Its own fields come first, so a field hides one of the same name in the base.
const FieldInfo* ComponentType::FindField(std::string_view fieldName) const {
  for (const FieldInfo& field : fields)
    if (field.name == fieldName) return &field;
  const ComponentType* above = Above();
  return above ? above->FindField(fieldName) : nullptr;
}

// Base fields are copied first. Both components must be of this class, since the copiers cast
// without a check.
void ComponentType::CopyFields(const Component& from, Component& to, const Twins& twins) const {
  if (const ComponentType* above = Above()) above->CopyFields(from, to, twins);
  for (const FieldInfo& field : fields) field.copy(from, to, twins);
}

std::vector<std::string> ComponentType::FieldNames() const {
  const ComponentType* above = Above();
  std::vector<std::string> names = above ? above->FieldNames() : std::vector<std::string>();
  for (const FieldInfo& field : fields) names.push_back(field.name);
  return names;
}

}  // namespace skip
