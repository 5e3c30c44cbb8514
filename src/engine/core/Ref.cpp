#include "engine/core/Ref.h"

#include <string>
#include <vector>

namespace skip {

namespace {

// Which generation lives in each slot; a slot is used again when its owner is gone.
struct Register {
  std::vector<std::uint32_t> generations{0};
  std::vector<std::uint32_t> free;
};

Register& TheRegister() {
  static auto* instance = new Register;  // outlives every static Mortal
  return *instance;
}

}  // namespace

Mortal::Mortal() {
  Register& all = TheRegister();
  if (all.free.empty()) {
    slot = static_cast<std::uint32_t>(all.generations.size());
    all.generations.push_back(1);
  } else {
    slot = all.free.back();
    all.free.pop_back();
  }
  generation = all.generations[slot];
}

Mortal::~Mortal() { Perish(); }

bool Mortal::Alive() const { return IsLiving(slot, generation); }

void Mortal::Perish() {
  if (!Alive()) return;
  Register& all = TheRegister();
  ++all.generations[slot];
  all.free.push_back(slot);
}

bool IsLiving(std::uint32_t slot, std::uint32_t generation) {
  return TheRegister().generations[slot] == generation;
}

DeadReference::DeadReference(const char* type)
    : std::runtime_error(std::string("used something that is gone or was never there: ") + type) {}

}  // namespace skip
