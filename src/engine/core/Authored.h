#pragma once

#include <memory>
#include <stdexcept>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "engine/core/Math.h"
#include "engine/core/Ref.h"

namespace skip {

class Component;
class Object;
class Prototype;
using Template = std::shared_ptr<const Prototype>;

// A mistake in an authored file, with its place in it.
struct AuthoredError : std::runtime_error {
  using std::runtime_error::runtime_error;
};

// One value of an authored file (JSON), as the reader of a field sees it.
class Authored {
 public:
  struct Context {  // what its words refer to
    Object* root = nullptr;
    Object* holder = nullptr;  // the object whose component is being read
  };
  Authored(const void* json, const Context& context, std::string place);

  bool Flag() const;
  double Number() const;
  std::string Text() const;
  bool IsText() const;
  bool IsNumber() const;
  bool IsNone() const;
  int Size() const;                                // of a list
  Authored At(int index) const;                    // of a list
  bool Has(std::string_view member) const;         // of a record
  Authored Member(std::string_view member) const;  // of a record
  std::vector<std::string> Members() const;
  // Where this value stands, for messages: "ui/PauseWnd: title/Text.color".
  const std::string& Place() const { return place; }
  [[noreturn]] void Fail(const std::string& reason) const;

  // The object that this text names: a path from the object that holds the
  // field ("../title", "icon"), or from the root ("/panel/title").
  Object& ReferredObject() const;
  Template ReferredTemplate() const;

 private:
  const void* json;
  const Context* context;
  std::string place;
};

// Which copy stands for which original, while a tree of objects is copied.
class Twins {
 public:
  virtual ~Twins() = default;
  virtual Object* Of(Object* original) const = 0;
  virtual Component* Of(Component* original) const = 0;
};

// --- how the kinds of fields are read; add an overload for a type of your own

void ReadAuthored(const Authored& from, bool& to);
void ReadAuthored(const Authored& from, int& to);
void ReadAuthored(const Authored& from, float& to);
void ReadAuthored(const Authored& from, std::string& to);
void ReadAuthored(const Authored& from, Vec2& to);
void ReadAuthored(const Authored& from, Vec3& to);
void ReadAuthored(const Authored& from, Vec4& to);
void ReadAuthored(const Authored& from, Color& to);  // "#RRGGBB", "#RRGGBBAA" or a list
bool ParseColor(std::string_view text, Color& to);   // false: no colour
void ReadAuthored(const Authored& from, Ref<Object>& to);
void ReadAuthored(const Authored& from, Template& to);

// Enumerations are authored by name; specialise this beside the enumeration:
//   template <> inline constexpr EnumName<Side> kEnumNames<Side>[] = {{"left", Side::Left}, …};
template <class E>
struct EnumName {
  std::string_view name;
  E value;
};
template <class E>
inline constexpr EnumName<E> kEnumNames[1] = {};

template <class E>
requires std::is_enum_v<E>
void ReadAuthored(const Authored& from, E& to) {
  const std::string text = from.Text();
  for (const auto& entry : kEnumNames<E>)
    if (entry.name == text) {
      to = entry.value;
      return;
    }
  from.Fail("\"" + text + "\" is not one of the names it can have");
}

// The component of a class on the object that the text names; see Registered.h.
template <class C>
requires std::is_base_of_v<Component, C>
void ReadAuthored(const Authored& from, Ref<C>& to);

template <class T>
void ReadAuthored(const Authored& from, std::vector<T>& to) {
  to.clear();
  for (int i = 0; i < from.Size(); ++i) ReadAuthored(from.At(i), to.emplace_back());
}

template <class T>
void MapTwins(T&, const Twins&) {}
template <class T>
void MapTwins(Ref<T>& reference, const Twins& twins) {
  if constexpr (std::is_same_v<T, Object>) {
    if (Object* twin = twins.Of(reference.Get())) reference = twin;
  } else if constexpr (std::is_base_of_v<Component, T>) {
    if (Component* twin = twins.Of(static_cast<Component*>(reference.Get())))
      reference = static_cast<T*>(twin);
  }
}
template <class T>
void MapTwins(std::vector<T>& list, const Twins& twins) {
  for (T& entry : list) MapTwins(entry, twins);
}

}  // namespace skip
