/*
 * Writes lines to stderr and passes them on to the listeners, with one mutex around both so that
 * threads do not mix their lines. Error counts equal texts first and lets only some of them
 * through to Tell.
 */
#include "engine/core/Log.h"

#include <cstdio>
#include <map>
#include <mutex>
#include <unordered_map>

namespace skip::Log {

namespace {

struct State {
  // Recursive, because listeners are called with the lock held and may log or call Forget
  // themselves.
  std::recursive_mutex mutex;
  std::map<int, Listener> listeners;
  int nextListener = 1;
  std::unordered_map<std::string, int> errors;  // how often each has come
};

State& TheState() {
  // Never deleted, so that destructors of static objects can still log while the program ends.
  static auto* state = new State;
  return *state;
}

void Write(LogKind kind, std::string_view text) {
  static constexpr const char* kWords[] = {"", "warning: ", "error: "};
  std::fprintf(stderr, "%s%.*s\n", kWords[static_cast<int>(kind)], static_cast<int>(text.size()),
               text.data());
}

void Tell(LogKind kind, std::string_view text) {
  State& state = TheState();
  const std::lock_guard lock(state.mutex);
  Write(kind, text);
  const auto listeners = state.listeners;  // a listener may take itself off
  for (const auto& [number, listener] : listeners) listener(kind, text);
}

}  // namespace

void Info(std::string_view text) { Tell(LogKind::Info, text); }
void Warning(std::string_view text) { Tell(LogKind::Warning, text); }

void Error(std::string_view text) {
  State& state = TheState();
  int count;
  {
    const std::lock_guard lock(state.mutex);
    // Keeps the table from growing without end; after this, known errors are written in full
    // again.
    if (state.errors.size() > 1000) state.errors.clear();
    count = ++state.errors[std::string(text)];
  }
  // In full once; then only each time the count has grown tenfold.
  int power = 1;
  while (power < count) power *= 10;
  // The 1st, 10th and 100th time are written; at 11 the power is already 100, so nothing comes
  // until then.
  if (count == 1)
    Tell(LogKind::Error, text);
  else if (count == power)
    Tell(LogKind::Error, std::string(text) + " (" + std::to_string(count) + " times)");
}

int Listen(Listener listener) {
  State& state = TheState();
  const std::lock_guard lock(state.mutex);
  state.errors.clear();  // so that it hears of each
  state.listeners[state.nextListener] = std::move(listener);
  return state.nextListener++;
}

void Forget(int listener) {
  State& state = TheState();
  const std::lock_guard lock(state.mutex);
  state.listeners.erase(listener);
}

std::string CurrentError() {
  try {
    // Throws the error being handled once more to learn its type; with none being handled, this
    // ends the program.
    throw;
  } catch (const std::exception& error) {
    return error.what();
  } catch (...) {
    return "an error without a text";
  }
}

void Caught(std::string_view place) { Error(std::string(place) + ": " + CurrentError()); }

}  // namespace skip::Log
