/*
 * Reads a page's size from the head of its file at once, but its pixels when Id() first needs
 * them; Rest() drops them after 10 seconds without a call of Id().
 */
#include "engine/render/SpritePage.h"

#include <array>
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

SpritePage::SpritePage(const std::string& path, bool seenFromAfar) : seenFromAfar(seenFromAfar) {
  name = path;
  // Sprites divides by these, so they must not be 0.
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
  if (!Graphics::Ready()) return 0;
  // LoadPage() may put it off and return null; then a clear pixel stands in and the next call asks
  // again.
  if (!pixels) pixels = engine().renderer->sprites.LoadPage(name, seenFromAfar);
  if (pixels) return pixels->Id();
  if (!nothing) nothing = Make(1, 1, Format::Rgba8, std::array<std::uint8_t, 4>{}.data());
  return nothing->Id();
}

void SpritePage::Rest() {
  if (engine().clock.RealNow() - drawn > kRestAfter) pixels = nothing = nullptr;
}

}  // namespace skip
