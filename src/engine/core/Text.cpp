/*
 * Compares and cuts up plain text byte by byte. Comparison folds A to Z through one helper, so
 * equality, ordering and lower-casing agree. The splitting functions return views into the
 * caller's text, which must outlive them.
 */
#include "engine/core/Text.h"

#include <algorithm>

namespace skip {
namespace {

char Lower(char letter) {
  return letter >= 'A' && letter <= 'Z' ? static_cast<char>(letter + ('a' - 'A')) : letter;
}

}  // namespace

std::string LowerCase(std::string_view text) {
  std::string lower(text);
  std::ranges::transform(lower, lower.begin(), Lower);
  return lower;
}

bool SameWord(std::string_view a, std::string_view b) {
  return std::ranges::equal(a, b, {}, Lower, Lower);
}

bool IgnoreCase::operator()(std::string_view a, std::string_view b) const {
  return std::ranges::lexicographical_compare(a, b, {}, Lower, Lower);
}

std::vector<std::string_view> Split(std::string_view text, std::string_view dividers, Empty empty) {
  std::vector<std::string_view> parts;
  while (true) {
    const std::size_t end = text.find_first_of(dividers);
    const std::string_view part = text.substr(0, end);
    if (empty == Empty::Kept || !part.empty()) parts.push_back(part);
    if (end == text.npos) return parts;
    // Steps past one divider only: with empty parts kept, "a,,b" at "," gives an empty middle part
    // and "a," an empty last one.
    text.remove_prefix(end + 1);
  }
}

std::vector<std::string_view> Lines(std::string_view text) {
  if (text.starts_with("\xEF\xBB\xBF")) text.remove_prefix(3);
  return Split(text, "\r\n", Empty::Dropped);
}

}  // namespace skip
