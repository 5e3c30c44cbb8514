#include "engine/host/DriveProbe.h"

namespace skip {

namespace {
std::vector<DriveProbe*>& Probes() {
  static std::vector<DriveProbe*> probes;
  return probes;
}
}  // namespace

DriveProbe::DriveProbe() { Probes().push_back(this); }
DriveProbe::~DriveProbe() { std::erase(Probes(), this); }
const std::vector<DriveProbe*>& DriveProbe::All() { return Probes(); }

}  // namespace skip
