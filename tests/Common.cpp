#include "Common.h"

#include <cstdlib>

#include "engine/host/TestHost.h"

namespace skip {

// Half of the tests' time would be waiting for the disk.
static const int scratch = ::setenv("TMPDIR", TestHost::Scratch().c_str(), 0);

std::string ContentPath(const std::string& name) { return CONTENT_FOLDER + name; }

}  // namespace skip
