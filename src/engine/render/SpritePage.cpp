#include "engine/render/SpritePage.h"

#include <fstream>

#include "engine/core/Engine.h"
#include "engine/core/Log.h"
#include "engine/files/Files.h"
#include "engine/render/Graphics.h"
#include "engine/render/Renderer.h"

namespace skip {

namespace {
constexpr double kRestAfter = 10;  // seconds: a short look at another screen loads nothing anew
}

SpritePage::SpritePage(const std::string& path) {
  name = path;
  width = height = 1;  // where there is none
  Guarded(name + ".tex", [&] {
    Head head{};
    std::ifstream file(engine().package->Path(name), std::ios::binary);
    file.read(reinterpret_cast<char*>(&head), sizeof head);
    head.Check();
    width = static_cast<int>(head.width);
    height = static_cast<int>(head.height);
  });
}

unsigned SpritePage::Id() const {
  drawn = engine().clock.RealNow();
  if (!pixels && Graphics::Ready()) {
    Guarded(name + ".tex", [&] {
      const FileView file(engine().package->Path(name));
      pixels = Read(file.Content(), false, false, /*page=*/true);
    });
    if (!pixels) pixels = engine().renderer->sprites.Missing()->texture;
  }
  return pixels ? pixels->Id() : 0;
}

void SpritePage::Rest() {
  if (engine().clock.RealNow() - drawn > kRestAfter) pixels = nullptr;
}

}  // namespace skip
