/*
 * Reads the values of authored JSON files and turns them into fields. An Authored is a light view
 * of one value; At and Member give views of what lies inside and lengthen the place by a step, so
 * that a mistake found deep down is reported with its whole path. A value of the wrong kind ends
 * in Fail, which throws, and the ReadAuthored overloads build on these checks instead of repeating
 * them.
 */
#include "engine/core/Authored.h"

#include <nlohmann/json.hpp>

#include "engine/core/Engine.h"
#include "engine/core/Object.h"
#include "engine/core/Prototype.h"

namespace skip {

using Json = nlohmann::ordered_json;

namespace {
// The header knows the value only as a void pointer and so does without the JSON library. The
// pointer must come from an ordered_json; the cast cannot notice another type.
const Json& In(const void* json) { return *static_cast<const Json*>(json); }
}  // namespace

// Only the place is owned. The JSON and the context are kept as pointers and must outlive this
// view and those taken from it.
Authored::Authored(const void* json, const Context& context, std::string place)
    : json(json), context(&context), place(std::move(place)) {}

void Authored::Fail(const std::string& reason) const { throw AuthoredError(place + ": " + reason); }

bool Authored::Flag() const {
  if (!In(json).is_boolean()) Fail("must be true or false");
  return In(json).get<bool>();
}

double Authored::Number() const {
  if (!In(json).is_number()) Fail("must be a number");
  return In(json).get<double>();
}

std::string Authored::Text() const {
  if (!In(json).is_string()) Fail("must be a text");
  return In(json).get<std::string>();
}

bool Authored::IsText() const { return In(json).is_string(); }
bool Authored::IsNumber() const { return In(json).is_number(); }
bool Authored::IsNone() const { return In(json).is_null(); }

int Authored::Size() const {
  if (!In(json).is_array()) Fail("must be a list");
  return static_cast<int>(In(json).size());
}

Authored Authored::At(int index) const {
  // Size comes first to mind a value that is no list: it fails with its own message unless the
  // index is already negative.
  if (index < 0 || index >= Size()) Fail("needs more entries than " + std::to_string(Size()));
  return {&In(json)[static_cast<std::size_t>(index)], *context,
          place + "[" + std::to_string(index) + "]"};
}

// Gives false for a value that is no record, where Member would throw, so optional members can be
// asked for first.
bool Authored::Has(std::string_view member) const {
  return In(json).is_object() && In(json).contains(member);
}

Authored Authored::Member(std::string_view member) const {
  if (!In(json).is_object()) Fail("must be a record");
  const auto found = In(json).find(member);
  if (found == In(json).end()) Fail("lacks \"" + std::string(member) + "\"");
  return {&*found, *context, place + "." + std::string(member)};
}

std::vector<std::string> Authored::Members() const {
  if (!In(json).is_object()) Fail("must be a record");
  std::vector<std::string> names;
  // An ordered_json keeps its members in the order of the file, and so does this list.
  for (const auto& [name, value] : In(json).items()) names.push_back(name);
  return names;
}

// Steps up first, then searches downwards. "../title" moves from the holder to its parent and
// looks for "title" there; "." or an empty text means the starting object itself. Climbing past
// the topmost object leaves null and ends in the failure below.
Object& Authored::ReferredObject() const {
  const std::string path = Text();
  std::string_view rest = path;
  Object* at = context->holder;
  if (rest.starts_with('/')) {
    at = context->root;
    rest.remove_prefix(1);
  }
  while (at && rest.starts_with("..")) {
    at = at->Parent();
    rest.remove_prefix(rest.starts_with("../") ? 3 : 2);
  }
  if (at && !rest.empty() && rest != ".") {
    Object* below = at->Find(rest);
    // A plain name may stand anywhere in the template.
    if (!below && rest.find('/') == std::string_view::npos) below = context->root->Control(rest);
    at = below;
  }
  if (!at) Fail("there is no object \"" + path + "\"");
  return *at;
}

Template Authored::ReferredTemplate() const {
  const std::string path = Text();
  Template found = engine().templates->Load(path);
  if (!found) Fail("there is no template \"" + path + "\"");
  return found;
}

void ReadAuthored(const Authored& from, bool& to) { to = from.Flag(); }
void ReadAuthored(const Authored& from, float& to) { to = static_cast<float>(from.Number()); }
void ReadAuthored(const Authored& from, std::string& to) { to = from.Text(); }

void ReadAuthored(const Authored& from, int& to) {
  const double number = from.Number();
  to = ToInt(number);
  // A fraction such as 2.5 equals no int, so the comparison refuses it, while 3.0 passes as 3.
  if (to != number) from.Fail("must be a whole number");
}

namespace {
template <class V>
void ReadVector(const Authored& from, V& to) {
  // Checked before reading, so that a list that is too long is refused as well as one that is too
  // short.
  if (from.Size() != V::length())
    from.Fail("must have " + std::to_string(V::length()) + " numbers");
  for (int i = 0; i < V::length(); ++i) to[i] = static_cast<float>(from.At(i).Number());
}
}  // namespace

void ReadAuthored(const Authored& from, Vec2& to) { ReadVector(from, to); }
void ReadAuthored(const Authored& from, Vec3& to) { ReadVector(from, to); }
void ReadAuthored(const Authored& from, Vec4& to) { ReadVector(from, to); }

void ReadAuthored(const Authored& from, Color& to) {
  if (!from.IsText()) {
    // Parts that the list leaves out stay 1: [1, 0, 0] is an opaque red.
    Vec4 parts(1);
    for (int i = 0; i < from.Size(); ++i) {
      if (i > 3) from.Fail("a colour has four parts at most");
      parts[i] = static_cast<float>(from.At(i).Number());
    }
    to = {parts.r, parts.g, parts.b, parts.a};
  } else if (!ParseColor(from.Text(), to)) {
    from.Fail("\"" + from.Text() + "\" is no colour; write #RRGGBB or #RRGGBBAA");
  }
}

bool ParseColor(std::string_view text, Color& to) {
  if (text.starts_with('#')) text.remove_prefix(1);
  if (text.size() != 6 && text.size() != 8) return false;
  // Must come before std::stoi, which would throw on other letters and accept signs or spaces. On
  // a refusal the colour stays untouched.
  if (text.find_first_not_of("0123456789abcdefABCDEF") != std::string_view::npos) return false;
  float parts[4] = {0, 0, 0, 1};
  // Two digits make one part: "#FF8000" gives 1, 128 / 255 and 0, and alpha keeps its 1.
  for (std::size_t i = 0; i * 2 < text.size(); ++i)
    parts[i] = static_cast<float>(std::stoi(std::string(text.substr(i * 2, 2)), nullptr, 16)) / 255;
  to = {parts[0], parts[1], parts[2], parts[3]};
  return true;
}

void ReadAuthored(const Authored& from, Ref<Object>& to) { to = &from.ReferredObject(); }
void ReadAuthored(const Authored& from, Template& to) { to = from.ReferredTemplate(); }

}  // namespace skip
