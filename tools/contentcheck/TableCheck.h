#pragma once

namespace skip::check {

class Content;
class Texts;

// Every cell fits its field, nothing that the game relies on is missing, and
// whatever a row names is there.
void CheckTables(Content& content, const Texts& texts);

}  // namespace skip::check
