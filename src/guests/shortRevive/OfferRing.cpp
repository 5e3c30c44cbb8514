#include "effects/colors/ColorController.h"
#include "engine/core/Registered.h"
#include "engine/ui/Image.h"
#include "shell/util/FileUtil.h"

namespace skip {
namespace {

// The ring of the offer wears the colour that the song has come to.
class OfferRing : public Component {
 public:
  void OnStarted() override {
    if (const ColorController* place = ColorController::Instance())
      object().Get<Image>()->SetColor(AppUtil::HexToColor(place->GetCurColorRGBA()));
  }
};
const Registered<OfferRing> registered{"OfferRing"};

}  // namespace
}  // namespace skip
