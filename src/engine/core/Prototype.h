#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Authored.h"
#include "engine/core/Object.h"

namespace skip {

// A tree of objects that waits to be copied: the loaded form of a template
// file. Its hooks never run; those of the copies do.
//
// A template file is JSON. Keys that begin with a capital are components with
// their authored fields, all others belong to the object:
//
//   { "name": "PauseWnd", "anchor": "fill",
//     "Image": { "sprite": "panel", "color": "#FFFFFF" },
//     "children": [
//       { "name": "title", "use": "parts/Title", "at": [0, 200], "Text": { "text": "Paused" } } ] }
//
// PrototypeReader.h tells all keys.
class Prototype {
 public:
  ~Prototype();
  // Fails with AuthoredError and the place of the mistake.
  static Template Read(std::string_view json, const std::string& name);

  const std::string& Name() const { return name; }
  const Object& Original() const { return *root; }

  // A copy, complete with its hooks when this returns. Placement is local
  // under a parent, else in the world, and stands before OnEnabled runs.
  Object& Instantiate(Object* parent = nullptr) const;
  Object& Instantiate(Object* parent, const Vec3& position, const Quat& rotation) const;

  // The same for any living object.
  static Object& Copy(const Object& original, Object* parent = nullptr);

 private:
  friend class World;
  friend class Pool;
  Prototype() = default;
  // A copy whose hooks have not run yet; WakeUp runs them.
  static Object& CopyAsleep(const Object& original, Object* parent);
  class CopiedTwins;
  static void CopyTree(const Object& from, Object& to, CopiedTwins& twins);
  static void WakeUp(Object& object);
  std::string name;
  Object* root = nullptr;
};

// Finds templates by resource path, such as "ui/PauseWnd", and keeps them.
class Templates {
 public:
  // None when it is missing or broken, with one line in the log.
  Template Load(const std::string& path);
  bool Exists(const std::string& path) const;
  // For tests and for content made at run time.
  void Put(const std::string& path, Template made);
  void Forget(std::string_view folder);

  // Features that are switched on: each lays templates/guests/<guest>/… over what it joins.
  std::vector<std::string> guests;

 private:
  std::map<std::string, Template> loaded;
};

}  // namespace skip
