#pragma once

#include <functional>
#include <string>
#include <string_view>

namespace skip {

enum class LogKind { Info, Warning, Error };

// The lines that end up on the terminal. A line is never a signal to other code,
// and never shown to the player. The same error from the same place is written
// once, then counted.
namespace Log {

void Info(std::string_view text);
void Warning(std::string_view text);
void Error(std::string_view text);

using Listener = std::function<void(LogKind kind, std::string_view text)>;
// Hears every line that is written from now on. The number takes the listener off again.
int Listen(Listener listener);
void Forget(int listener);

// The text of the error being handled; call it inside a catch block.
std::string CurrentError();
// Writes it with the place where it ended something.
void Caught(std::string_view place);

}  // namespace Log

// Runs game code at the border between engine and game: an error ends this
// call only, is logged with its place, and the frame goes on.
template <class Action>
bool Guarded(std::string_view place, Action&& action) {
  try {
    action();
    return true;
  } catch (...) {
    Log::Caught(place);
    return false;
  }
}

}  // namespace skip
