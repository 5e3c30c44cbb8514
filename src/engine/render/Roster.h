#pragma once

#include <algorithm>
#include <vector>

namespace skip {

// Who takes part, oldest first. Members may come and go while the list is
// walked: the gone are skipped at once, the new wait for the next walk.
template <class T>
class Roster {
 public:
  void Add(T& member) { members.push_back(&member); }

  void Remove(T& member) {
    const auto found = std::find(members.begin(), members.end(), &member);
    if (found == members.end()) return;
    if (walks)
      *found = nullptr;
    else
      members.erase(found);
  }

  T* First() const { return members.empty() ? nullptr : members.front(); }

  template <class Action>
  void Each(Action action) {
    const struct Walk {
      Roster& roster;
      explicit Walk(Roster& roster) : roster(roster) { ++roster.walks; }
      ~Walk() {
        if (--roster.walks == 0) std::erase(roster.members, nullptr);
      }
    } walk(*this);
    const std::size_t count = members.size();
    for (std::size_t i = 0; i < count; ++i)
      if (T* member = members[i]) action(*member);
  }

 private:
  std::vector<T*> members;
  int walks = 0;
};

}  // namespace skip
