#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

#include "engine/core/Math.h"

namespace skip {

class Texture;

// The name of a property of materials, looked up once and then compared as a
// number. Texts turn into one by themselves; what runs in every frame keeps it:
//   static const PropertyName restore = "restore";
class PropertyName {
 public:
  PropertyName(std::string_view text);
  PropertyName(const char* text) : PropertyName(std::string_view(text)) {}
  PropertyName(const std::string& text) : PropertyName(std::string_view(text)) {}
  const std::string& Text() const;
  bool operator==(const PropertyName&) const = default;

 private:
  int number;
};

// Values by name: all of a material, or those that one renderer puts over them.
class Properties {
 public:
  using Value = std::variant<float, Vec4, std::shared_ptr<Texture>>;

  const Value* Find(PropertyName name) const;
  void Set(PropertyName name, Value value);
  void Clear() { entries.clear(); }
  bool Empty() const { return entries.empty(); }

 private:
  struct Entry {
    PropertyName name;
    Value value;
  };
  std::vector<Entry> entries;
};

}  // namespace skip
