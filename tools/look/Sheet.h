#pragma once

#include <string>

namespace skip {

class TestHost;

// One picture with everything that can lie on the lake, by name: the pebbles,
// the stones of every kind and what stands on them.
bool SaveSheet(TestHost& host, const std::string& file);

}  // namespace skip
