#pragma once

namespace skip::check {

class Content;

// Whatever templates and scenes show by its name is there.
void CheckNames(Content& content);

}  // namespace skip::check
