#pragma once

namespace skip::check {

class Content;

// The colours of a place: its tables of moods have the same lines, and there are some that home
// wears after it.
void CheckPlaces(Content& content);

}  // namespace skip::check
