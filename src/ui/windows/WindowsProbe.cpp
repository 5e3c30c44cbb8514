#include <nlohmann/json.hpp>

#include "engine/host/DriveProbe.h"
#include "engine/ui/Graphic.h"
#include "ui/windows/WindowManager.h"

namespace skip {
namespace {

// The windows before the player, from the lowest to the topmost.
class WindowsProbe : public DriveProbe {
  void Describe(nlohmann::json& state) const override {
    for (const Ref<Window>& window : WindowManager::AllWindows())
      if (window->WndObject()->Layer() != RenderLayer::Hidden &&
          window->WndObject()->GetBelow<Graphic>())
        state["windows"].push_back(window->PrefabName());
  }
};

const WindowsProbe probe;

}  // namespace
}  // namespace skip
