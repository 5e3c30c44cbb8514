#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace skip {

// A word for developers, typed in their panel or in a script of tools/drive.
// It stands once in the source file of what it tries out:
//
//   static const RegisteredCommand gems{14, "gems", [](const std::string& count) { … }};
struct RegisteredCommand {
  using Action = void (*)(const std::string& argument);
  RegisteredCommand(int number, std::string_view word, Action action);

  int number;  // their order, and how the panel lists them
  std::string_view word;
  Action action;

  static const std::vector<const RegisteredCommand*>& All();
  static bool Run(const std::string& line);  // false: nobody knows its first word
};

}  // namespace skip
