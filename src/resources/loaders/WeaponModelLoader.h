#pragma once

#include "data/tables/WeaponTable.h"
#include "engine/core/Prototype.h"

namespace skip {

// The model of a pebble, read when it is first asked for; none where it is missing.
Template ModelOf(const WeaponData& pebble);

}  // namespace skip
