#pragma once

#include <functional>

namespace skip::GameFlow {

// For offers that nobody has asked for. Each says whether it shows something; after one that does
// none is let through for a while: who has more to say waits for another moment. False: nothing
// is shown.
bool LetOnePopUp(const std::function<bool()>& offer);
// Something has that could not wait.
void HasPoppedUp();

}  // namespace skip::GameFlow
