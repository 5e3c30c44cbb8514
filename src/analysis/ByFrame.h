#pragma once

#include <algorithm>
#include <vector>

namespace skip {

// Lists of what happens in a song, ordered by the frame `index`: beats, changes.

// The first from this frame on; else the last of all, or an empty one.
template <class T>
T NextOf(const std::vector<T>& list, int index) {
  if (list.empty()) return {};
  const auto next = std::ranges::lower_bound(list, index, {}, &T::index);
  return next == list.end() ? list.back() : *next;
}

// The last one before this frame; else the first of all, or an empty one.
template <class T>
T PreviousOf(const std::vector<T>& list, int index) {
  if (list.empty()) return {};
  const auto next = std::ranges::lower_bound(list, index, {}, &T::index);
  return next == list.begin() ? *next : *std::prev(next);
}

}  // namespace skip
