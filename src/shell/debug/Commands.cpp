#include "shell/debug/Commands.h"

#include <algorithm>

#include "engine/host/DriveProbe.h"

namespace skip {
namespace {

std::vector<const RegisteredCommand*>& Commands() {
  static std::vector<const RegisteredCommand*> commands;
  return commands;
}

struct CommandProbe : DriveProbe {
  bool Do(const std::string& line) override { return RegisteredCommand::Run(line); }
};
const CommandProbe probe;

}  // namespace

RegisteredCommand::RegisteredCommand(int number, std::string_view word, Action action)
    : number(number), word(word), action(action) {
  Commands().push_back(this);
  std::ranges::sort(Commands(), {}, &RegisteredCommand::number);
}

const std::vector<const RegisteredCommand*>& RegisteredCommand::All() { return Commands(); }

bool RegisteredCommand::Run(const std::string& line) {
  const std::size_t space = std::min(line.find(' '), line.size());
  const auto found = std::ranges::find(Commands(), line.substr(0, space), &RegisteredCommand::word);
  if (found == Commands().end()) return false;
  (*found)->action(line.substr(std::min(space + 1, line.size())));
  return true;
}

}  // namespace skip
