// Reads shaders, materials and animations of the package as the game does, and
// stops the build at what would fail there:  lookcheck PACKAGE shaders/Glass …
#include <cstdio>
#include <exception>
#include <memory>
#include <nlohmann/json.hpp>
#include <string>

#include "engine/core/Authored.h"
#include "engine/core/Engine.h"
#include "engine/core/Log.h"
#include "engine/files/Files.h"
#include "engine/render/Animation.h"
#include "engine/render/Graphics.h"
#include "engine/render/Renderer.h"

namespace {
using namespace skip;

void Read(const std::string& folder, const std::string& name) {
  Renderer& renderer = *engine().renderer;
  const bool part = name.find("/parts/") != name.npos;  // tried with the shaders it serves
  if (folder == "shaders" && !part) renderer.shaders.Load(name);
  if (folder != "materials" && folder != "animations") return;
  // Where a comma is missing, contentcheck stops the build and names the line.
  if (!nlohmann::json::accept(engine().package->Text(folder + "/" + name).value_or("{}"))) return;
  if (folder == "materials") return void(renderer.materials.Load(name));
  const nlohmann::ordered_json text = name;
  const Authored::Context context;
  AnimationRef animation;
  ReadAuthored(Authored(&text, context, name), animation);
}
}  // namespace

int main(int count, char** words) try {
  if (count < 2) {
    std::fputs("lookcheck PACKAGE shaders/NAME materials/NAME animations/NAME …\n", stderr);
    return 2;
  }
  std::unique_ptr<Graphics> graphics;
  try {
    graphics = std::make_unique<Graphics>(1, 1);
  } catch (const std::runtime_error& reason) {
    std::fprintf(stderr, "Shaders are read but not compiled: %s\n", reason.what());
  }
  EngineSetup setup;
  setup.packageFolder = words[1];
  setup.virtualTime = true;
  Engine engine(setup);
  int faults = 0;
  Log::Listen([&faults](LogKind kind, std::string_view text) {
    // Textures are painted at the same time; the game names those that are missing.
    const bool texture = text.find("there is no such texture") != std::string_view::npos;
    faults += kind == LogKind::Error && !texture;
  });
  for (int i = 2; i < count; ++i) {
    const std::string name = words[i];
    const auto slash = name.find('/');
    Read(name.substr(0, slash), name.substr(slash + 1));
  }
  return faults ? 1 : 0;
} catch (const std::exception& fault) {
  std::fprintf(stderr, "%s\n", fault.what());
  return 1;
}
