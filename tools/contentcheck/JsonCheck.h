#pragma once

namespace skip::check {

class Content;

// Templates and all else that the game itself reads as JSON can be read.
void CheckJson(Content& content);

// What a new player starts with is named as the game names it.
void CheckAccount(Content& content);

}  // namespace skip::check
