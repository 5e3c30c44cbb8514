#include <sstream>

#include "effects/colors/MaterialColorRecord.h"
#include "engine/core/Authored.h"
#include "engine/core/Engine.h"
#include "engine/core/World.h"
#include "shell/debug/Commands.h"

namespace skip {

namespace {

using Record = MaterialColorRecord;

constexpr struct {
  std::string_view name;
  void (Record::*mix)(const Color&);
} kModes[] = {{"multiply", &Record::BlendMultiplyAllRenderersColor},
              {"screen", &Record::ScreenAllRenderersColor},
              {"lineardodge", &Record::LinearDodgeAllRenderersColor},
              {"linearburn", &Record::LinearBurnAllRenderersColor},
              {"colordodge", &Record::ColorDodgeAllRenderersColor},
              {"colorburn", &Record::ColorBurnAllRenderersColor},
              {"overlay", &Record::OverlayAllRenderersColor},
              {"hardlight", &Record::HardLightAllRenderersColor},
              {"softlight", &Record::SoftLightAllRenderersColor},
              {"vividlight", &Record::VividLightAllRenderersColor}};

// For who paints a place: "blend overlay FF8A5C" mixes a colour into the pieces beside the
// road, as a painting program would; "blend normal FF8A5C" lays half of it over them.
void Blend(const std::string& how) {
  std::istringstream words(how);
  std::string mode, digits;
  words >> mode >> digits;
  Color color;
  if (!ParseColor(digits, color)) return;
  for (Record* record : engine().world->FindComponents<Record>()) {
    if (mode == "normal") record->BlendNormalAllRenderersColor(color, 0.5f);
    for (const auto& [name, mix] : kModes)
      if (name == mode) (record->*mix)(color);
  }
}

const RegisteredCommand blend{90, "blend", Blend};

}  // namespace

}  // namespace skip
