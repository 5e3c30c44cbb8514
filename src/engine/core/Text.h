#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace skip {

// For names, lists and tables. Only English letters have a case here; what players
// read goes by the rules of its language instead.
std::string LowerCase(std::string_view text);
bool SameWord(std::string_view a, std::string_view b);  // in any case

// The order of a map in which a name is found however it is written.
struct IgnoreCase {
  using is_transparent = void;
  bool operator()(std::string_view a, std::string_view b) const;
};

// "1,2;3" at ",;" gives 1, 2 and 3. Each divider ends a part; empty ones count only if kept.
enum class Empty { Kept, Dropped };
std::vector<std::string_view> Split(std::string_view text, std::string_view dividers,
                                    Empty empty = Empty::Kept);

// Not empty, and without the mark that some editors put before UTF-8.
std::vector<std::string_view> Lines(std::string_view text);

}  // namespace skip
