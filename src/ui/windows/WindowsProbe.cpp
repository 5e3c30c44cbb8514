#include <nlohmann/json.hpp>

#include "engine/host/DriveProbe.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Groups.h"
#include "ui/windows/WindowManager.h"

namespace skip {
namespace {

// The windows before the player, from the lowest to the topmost.
class WindowsProbe : public DriveProbe {
  void Describe(nlohmann::json& state) const override {
    for (const Ref<Window>& window : WindowManager::AllWindows()) {
      const Object& screen = *window->WndObject();
      const auto* touches = screen.Get<RayCaster>();  // off below another page
      if ((!touches || touches->IsEnabled()) && screen.GetBelow<Graphic>())
        state["windows"].push_back(window->PrefabName());
    }
  }
};

const WindowsProbe probe;

}  // namespace
}  // namespace skip
