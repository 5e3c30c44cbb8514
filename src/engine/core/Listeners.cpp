/*
 * Names a listener's owner for the log by walking from its object up through all parents; a null
 * pointer fails both casts and gets the fallback text.
 */
#include "engine/core/Listeners.h"

#include "engine/core/Object.h"

namespace skip {

std::string Describe(const Mortal* mortal) {
  const auto* component = dynamic_cast<const Component*>(mortal);
  const auto* object = component ? &component->object() : dynamic_cast<const Object*>(mortal);
  if (!object) return "nothing that lives in a scene";
  std::string text = object->Name();
  for (const Object* at = object->Parent(); at; at = at->Parent()) text = at->Name() + '/' + text;
  return component ? text + ": " + component->TypeName() : text;
}

}  // namespace skip
