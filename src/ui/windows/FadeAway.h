#pragma once

namespace skip {

class Object;

// Ends a screen as Destroy does, but its picture takes a moment to go. Nothing of it
// runs any more, and touches pass through.
void FadeAway(Object& screen);

}  // namespace skip
