// Reads every template and scene of the package as the game does, with the
// components of all rooms, and names each thing in them that it does not know:
//   templatecheck PACKAGE-FOLDER
#include <filesystem>
#include <iostream>

#include "engine/core/Engine.h"
#include "engine/core/Log.h"
#include "engine/core/Prototype.h"
#include "engine/core/World.h"

int main(int count, char** words) {
  if (count != 2) {
    std::cerr << "templatecheck PACKAGE-FOLDER\n";
    return 2;
  }
  int faults = 0;  // each is a line of the log already
  skip::Log::Listen([&](skip::LogKind kind, std::string_view) {
    if (kind == skip::LogKind::Error) ++faults;
  });
  skip::EngineSetup setup;
  setup.packageFolder = words[1];
  setup.virtualTime = true;
  skip::Engine engine(setup);

  const std::filesystem::path guests = setup.packageFolder + "/templates/guests";
  if (std::filesystem::exists(guests))
    for (const auto& guest : std::filesystem::directory_iterator(guests))
      engine.templates->guests.push_back(guest.path().filename());

  int read = 0;
  const auto each = [&](const char* kind, const auto& load) {
    const std::filesystem::path folder = setup.packageFolder + "/" + kind;
    if (!std::filesystem::exists(folder)) return;
    for (const auto& file : std::filesystem::recursive_directory_iterator(folder)) {
      if (file.path().extension() != ".json") continue;
      std::string name = file.path().lexically_relative(folder).replace_extension();
      // What a guest brings is read with what it is laid over: guests/cards/windows/InGameWnd.
      if (name.starts_with("guests/")) name.erase(0, name.find('/', 7) + 1);
      skip::Guarded(std::string(kind) + "/" + name, [&] { load(name); });
      ++read;
    }
  };
  each("templates", [&](const std::string& name) { engine.templates->Load(name); });
  each("scenes", [](const std::string& name) { skip::World::ReadScene(name); });
  std::cout << read << " templates and scenes, " << faults << " faults\n";
  return faults == 0 && read > 0 ? 0 : 1;
}
