#pragma once

namespace skip {

// The milestones of a day's revenue. What the makers have set last holds; each start
// asks for something newer ("revenueTable" in settings.json, an address).
class RevenueTable {
 public:
  static void Load();
};

}  // namespace skip
