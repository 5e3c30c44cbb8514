/*
 * Keeps one process-wide map from the address of a class's key to its WindowType, filled by
 * constructors and read by All and Find.
 */
#include "shell/core/Window.h"

#include <map>
#include <utility>

namespace skip {
namespace {

std::map<const void*, const WindowType*>& Types() {
  // Made on the first call, so windows registered from other source files find it ready whatever
  // the order of static initialisation.
  static std::map<const void*, const WindowType*> types;
  return types;
}

}  // namespace

WindowType::WindowType(const void* key, std::string name, IWindow& (*instance)(), bool (*exist)())
    : name(std::move(name)), instance(instance), exist(exist) {
  Types()[key] = this;
}

std::vector<const WindowType*> WindowType::All() {
  std::vector<const WindowType*> all;
  for (const auto& [key, type] : Types()) all.push_back(type);
  return all;
}

const WindowType* WindowType::Find(const void* key) {
  const auto found = Types().find(key);
  return found == Types().end() ? nullptr : found->second;
}

}  // namespace skip
