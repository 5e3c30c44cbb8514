#pragma once

#include <string>

namespace skip {

// A whole number as people read it: 38 750. The gap does not break at a line's end.
std::string AmountText(int amount);

}  // namespace skip
