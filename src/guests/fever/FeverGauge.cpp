#include "engine/core/Engine.h"
#include "engine/core/Messages.h"
#include "engine/core/Registered.h"
#include "engine/render/Animator.h"
#include "engine/ui/Image.h"
#include "engine/ui/UiTweens.h"
#include "shell/MessageNames.h"

namespace skip {
namespace {

// A ring that fills with perfect landings and runs out while the lake glows. As long
// as that lasts, the score pulses with every point.
class FeverGauge : public Component {
 public:
  Ref<Image> ferverImg;
  Ref<Animator> glow, score;

  void OnCreated() override {
    Messages& messages = *engine().messages;
    messages.Listen(MessageNames::LevelFeverRate, *this, [this](float percent) {
      filling.Kill();
      filling = FillTo(*ferverImg, percent / 100, 0.2f);
      if (percent == 0) glow->Play("rest");
    });
    messages.Listen(MessageNames::LevelFeverPop, *this, [this] { glow->Play("glow"); });
    messages.Listen(MessageNames::LevelUpdateText, *this, [this](int) {
      if (glow->IsIn("glow")) score->Play("pulse");
    });
  }

 private:
  Tween filling;
};
const Registered<FeverGauge> registered{
    "FeverGauge",
    {Field("ferverImg", &FeverGauge::ferverImg), Field("glow", &FeverGauge::glow),
     Field("score", &FeverGauge::score)}};

}  // namespace
}  // namespace skip
