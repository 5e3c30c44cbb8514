/*
 * Turns the JSON text of a template into a tree of objects. The first half works on JSON alone:
 * Expand replaces each "use" by the template it names, and LayGuests lays the files of switched-on
 * guests over the result. The second half walks the finished JSON: Build makes objects and
 * components, and ReadFields fills in the components afterwards. Mistakes are thrown as
 * AuthoredError with the place where they were found, and the caller owns the root throughout.
 */
#include "engine/core/PrototypeReader.h"

#include <algorithm>
#include <nlohmann/json.hpp>

#include "engine/core/Engine.h"
#include "engine/core/Prototype.h"
#include "engine/core/Registered.h"
#include "engine/files/Files.h"
#include "engine/ui/Rect.h"

namespace skip {

using Json = nlohmann::ordered_json;

namespace {

// Only plain capitals A to Z count; an empty key belongs to the object.
bool IsComponentKey(const std::string& key) {
  return !key.empty() && key[0] >= 'A' && key[0] <= 'Z';
}

Json Parse(std::string_view text, const std::string& file) {
  try {
    // The last two arguments make the parser throw on mistakes and skip comments, so templates may
    // contain them.
    return Json::parse(text, nullptr, true, true);
  } catch (const Json::parse_error& error) {
    const std::string_view before = text.substr(0, error.byte);
    const auto line = 1 + std::count(before.begin(), before.end(), '\n');
    throw AuthoredError(file + ":" + std::to_string(line) + ": " + error.what());
  }
}

void Lay(Json over, Json& base, const std::string& file);
void LayGuests(Json& base, const std::string& name);

// Follows a path such as "a/b" one name at a time. The first child of a name is the one taken;
// others of the same name are not tried.
Json& ChildAt(Json& object, std::string_view path, const std::string& file) {
  const std::size_t slash = path.find('/');
  const std::string_view name = path.substr(0, slash);
  if (object.contains("children"))
    for (Json& child : object["children"])
      if (child.value("name", "") == name)
        return slash == std::string_view::npos ? child
                                               : ChildAt(child, path.substr(slash + 1), file);
  throw AuthoredError(file + ": \"with\" finds no child \"" + std::string(path) + "\"");
}

// Replaces every "use" by what it names, with the rest laid over it.
void Expand(Json& object, const std::string& file, int depth = 0) {
  // The depth grows by one with each "use" and with each level of children, so nested children
  // count towards the limit, too.
  if (depth > 32) throw AuthoredError(file + ": templates use each other in a circle");
  if (object.contains("use")) {
    const std::string name = object["use"].get<std::string>();
    const auto text = engine().package->Text("templates/" + name);
    if (!text) throw AuthoredError(file + ": there is no template \"" + name + "\" to use");
    Json base = Parse(*text, name);
    // The base is completed first, guests included, so that what the user of the template writes
    // is laid on last and wins.
    Expand(base, name, depth + 1);
    LayGuests(base, name);
    // Neither "use" nor "with" may reach Build, which rejects keys it does not know.
    object.erase("use");
    Lay(std::move(object), base, file);
    object = std::move(base);
  }
  // Children that came with the base are already expanded; this reaches those that were added
  // beside "use", and all of them where there was no "use".
  if (object.contains("children"))
    for (Json& child : object["children"]) Expand(child, file, depth + 1);
}

// Children are added behind those of the base, null removes a key, components are merged field by
// field, and anything else is replaced. An "Image" with only a color laid over one with sprite and
// color keeps the sprite. Merging goes one level deep: a field's own value is replaced whole.
void LayOver(Json& base, const Json& over) {
  for (const auto& [key, value] : over.items()) {
    if (key == "children" && base.contains(key))
      for (const Json& child : value) base[key].push_back(child);
    else if (value.is_null())
      base.erase(key);
    else if (IsComponentKey(key) && base.contains(key))
      base[key].update(value);
    else
      base[key] = value;
  }
}

// What stands beside "use": changes to the base, and below "with" to its children.
void Lay(Json over, Json& base, const std::string& file) {
  // Applied before the new children are added, so these paths find only children of the base.
  if (over.contains("with"))
    for (const auto& [path, change] : over["with"].items())
      LayOver(ChildAt(base, path, file), change);
  over.erase("with");
  LayOver(base, over);
}

// Guests lay their own file of the same name over a template.
void LayGuests(Json& base, const std::string& name) {
  // In the order of the list, so a later guest lies over an earlier one.
  for (const std::string& guest : engine().templates->guests) {
    const std::string file = "guests/" + guest + "/" + name;
    const auto text = engine().package->Text("templates/" + file);
    if (!text) continue;
    Json over = Parse(*text, file);
    Expand(over, file);  // a template of its own may be made of others
    Lay(std::move(over), base, file);
    // The Expand above does not look into "with", so a "use" that came in that way is replaced
    // here.
    Expand(base, file);
  }
}

struct AnchorWord {
  std::string_view word;
  Vec4 anchors;  // left, bottom, right, top
};
constexpr float h = 0.5f;
// Where two opposite anchors are equal, the rectangle hangs on a line or point; where they differ,
// it stretches with its parent. So "fillTop" runs from left to right along the top edge.
const AnchorWord kAnchorWords[] = {
    {"center", {h, h, h, h}},     {"top", {h, 1, h, 1}},        {"bottom", {h, 0, h, 0}},
    {"left", {0, h, 0, h}},       {"right", {1, h, 1, h}},      {"topLeft", {0, 1, 0, 1}},
    {"topRight", {1, 1, 1, 1}},   {"bottomLeft", {0, 0, 0, 0}}, {"bottomRight", {1, 0, 1, 0}},
    {"fill", {0, 0, 1, 1}},       {"fillTop", {0, 1, 1, 1}},    {"fillBottom", {0, 0, 1, 0}},
    {"fillMiddle", {0, h, 1, h}}, {"fillLeft", {0, 0, 0, 1}},   {"fillRight", {1, 0, 1, 1}},
    {"fillCenter", {h, 0, h, 1}},
};

// Takes one of the words above or the four numbers themselves.
Vec4 ReadAnchors(const Authored& from) {
  Vec4 anchors(0);
  if (!from.IsText()) {
    ReadAuthored(from, anchors);
    return anchors;
  }
  for (const AnchorWord& entry : kAnchorWords)
    if (entry.word == from.Text()) return entry.anchors;
  from.Fail("\"" + from.Text() + "\" is no anchor");
}

void ReadRect(const Authored& from, Object& object) {
  Rect& rect = object.EnsureRect();
  const Vec4 anchors = from.Has("anchor") ? ReadAnchors(from.Member("anchor")) : Vec4(h);
  rect.SetAnchors({anchors[0], anchors[1]}, {anchors[2], anchors[3]});
  // Edge anchors hold the edge: the pivot goes to the same side.
  Vec2 pivot((anchors[0] + anchors[2]) / 2, (anchors[1] + anchors[3]) / 2);
  if (from.Has("pivot")) ReadAuthored(from.Member("pivot"), pivot);
  rect.SetPivot(pivot);
  // An axis that stretches adds nothing to its parent's size, and one that does not gets 100. So
  // "fillTop" starts with a size of (0, 100) and the pivot (0.5, 1).
  Vec2 size(anchors[0] == anchors[2] ? 100 : 0, anchors[1] == anchors[3] ? 100 : 0);
  if (from.Has("size")) ReadAuthored(from.Member("size"), size);
  rect.SetSizeDelta(size);
  if (from.Has("at")) {
    const Authored at = from.Member("at");
    rect.SetAnchoredPosition(
        {static_cast<float>(at.At(0).Number()), static_cast<float>(at.At(1).Number())});
    // A third number is depth, which the rectangle itself does not hold.
    if (at.Size() == 3) object.SetLocalZ(static_cast<float>(at.At(2).Number()));
  }
  if (from.Has("inset")) {
    Vec4 inset(0);
    ReadAuthored(from.Member("inset"), inset);
    // Insets count inwards from each side, hence the minus at right and top: [10, 20, 30, 40]
    // gives the offsets (10, 20) and (-30, -40).
    rect.SetOffsets({inset[0], inset[1]}, {-inset[2], -inset[3]});
  }
}

void ReadPlace(const Authored& from, Object& object) {
  // Any of these four keys makes it a UI object with a rectangle. With "at" alone it stays a thing
  // with a plain local position.
  if (from.Has("anchor") || from.Has("size") || from.Has("inset") || from.Has("pivot")) {
    ReadRect(from, object);
  } else if (from.Has("at")) {
    Vec3 position(0);
    ReadAuthored(from.Member("at"), position);
    object.SetLocalPosition(position);
  }
  if (from.Has("turn")) {
    Vec3 degrees(0);
    ReadAuthored(from.Member("turn"), degrees);
    object.SetLocalEuler(degrees);
  }
  if (from.Has("scale")) {
    const Authored scale = from.Member("scale");
    // One of the two stays 1, so their product serves both forms: the number 2 gives (2, 2, 2),
    // and a vector is kept as it is.
    Vec3 factors(1);
    float factor = 1;
    if (!scale.IsNumber())
      ReadAuthored(scale, factors);
    else
      ReadAuthored(scale, factor);
    object.SetLocalScale(factors * factor);
  }
}

constexpr std::string_view kObjectKeys[] = {"name", "active", "layer",   "tag",    "survives",
                                            "at",   "turn",   "scale",   "anchor", "pivot",
                                            "size", "inset",  "children"};

}  // namespace

// First all objects and components exist, then their fields are read: a field
// may refer to anything in the template.
struct PrototypeReader::Tree {
  struct Part {
    Component* component;
    // Points into the JSON that Read holds, which must therefore stay alive and unchanged until
    // ReadFields is done.
    const Json* json;
    std::string place;
  };

  void Build(const Json& json, Object& object, const std::string& place) {
    const Authored from(&json, context, place);
    if (json.contains("name")) object.name = from.Member("name").Text();
    if (json.contains("tag")) object.tag = from.Member("tag").Text();
    if (json.contains("active")) object.activeSelf = from.Member("active").Flag();
    if (json.contains("survives")) object.survives = from.Member("survives").Flag();
    ReadPlace(from, object);
    // Must follow ReadPlace, which decides whether there is a rect. A child without one takes its
    // parent's layer, and a "layer" key overrules both.
    object.layer = object.rect     ? RenderLayer::UI
                   : object.parent ? object.parent->layer
                                   : RenderLayer::Scene;
    if (json.contains("layer")) ReadAuthored(from.Member("layer"), object.layer);

    for (const auto& [key, value] : json.items()) {
      if (IsComponentKey(key))
        AddComponent(key, value, object, place);
      else if (std::find(std::begin(kObjectKeys), std::end(kObjectKeys), key) ==
               std::end(kObjectKeys))
        from.Fail("\"" + key + "\" is no property of an object");
    }
    if (!json.contains("children")) return;
    for (const Json& child : json["children"]) {
      auto* made = new Object(child.value("name", "object"));
      // Linked by hand and not by Attach, which would put the tree into a scene. It happens before
      // Build, so that the child can see its parent's layer and is freed with the tree if reading
      // fails.
      made->parent = &object;
      object.children.push_back(made);
      Build(child, *made, place + "/" + made->name);
    }
  }

  void AddComponent(const std::string& name, const Json& json, Object& object,
                    const std::string& place) {
    const ComponentType* type = ComponentType::Find(name);
    if (!type) throw AuthoredError(place + ": there is no component \"" + name + "\"");
    std::unique_ptr<Component> made = type->Make();
    made->owner = &object;
    made->SetType(*type);
    // The plain pointer is noted before the component moves into the object's list; it stays valid
    // there.
    parts.push_back({made.get(), &json, place + "/" + name});
    object.components.push_back(std::move(made));
  }

  void ReadFields() {
    for (const auto& [component, json, place] : parts) {
      // Tells the readers on which object the current component sits.
      context.holder = component->owner;
      for (const auto& [key, value] : json->items()) {
        const Authored from(&value, context, place + "." + key);
        // Every component has this switch, so it is handled here and not looked up among the
        // type's fields.
        if (key == "enabled") {
          component->enabledFlag = from.Flag();
          continue;
        }
        const FieldInfo* field = component->type->FindField(key);
        if (!field) {
          std::string known;
          for (const std::string& other : component->type->FieldNames()) known += " " + other;
          from.Fail("there is no such field; there are:" + known);
        }
        field->read(*component, from);
      }
    }
  }

  Authored::Context context;
  std::vector<Part> parts;
};

void PrototypeReader::Read(std::string_view text, Object& root) {
  Json json = Parse(text, file);
  Expand(json, file);
  // Comes after Expand, so that a guest's "with" can also reach children that came from used
  // templates.
  LayGuests(json, file);
  Tree tree;
  tree.context.root = &root;
  // The place starts with file and name and grows with each child, so that an error names the
  // whole way down.
  tree.Build(json, root, file + ": " + json.value("name", root.Name()));
  tree.ReadFields();
}

}  // namespace skip
