/*
 * Finds a pebble's model by its name, under "song/balls/".
 */
#include "resources/loaders/WeaponModelLoader.h"

namespace skip {

Template ModelOf(const WeaponData& pebble) {
  return engine().templates->Load("song/balls/" + pebble.Model());
}

}  // namespace skip
