#include "Common.h"

namespace skip {

std::string ContentPath(const std::string& name) { return CONTENT_FOLDER + name; }

}  // namespace skip
