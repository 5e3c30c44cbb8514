#pragma once

namespace skip::check {

class Content;

// Templates and all else that the game itself reads as JSON can be read.
void CheckJson(Content& content);

}  // namespace skip::check
