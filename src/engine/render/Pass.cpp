/*
 * Holds the values in force and a serial number that each Begin raises.
 */
#include "engine/render/Pass.h"

namespace skip {

namespace {
Pass current;
unsigned serial = 1;
}  // namespace

void Pass::Begin() const {
  current = *this;
  ++serial;
}

const Pass& Pass::Current() { return current; }
unsigned Pass::Serial() { return serial; }

}  // namespace skip
