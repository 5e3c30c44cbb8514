#include "engine/core/Messages.h"
#include "engine/core/Registered.h"
#include "engine/ui/Button.h"
#include "guests/adverts/AdvertService.h"
#include "shell/MessageNames.h"

namespace skip {
namespace {

// A row of the settings, where the law wants the player to be asked about adverts.
class ConsentEntry : public Component {
 public:
  void OnCreated() override {
    object().SetActive(advertService().NeedsConsent());
    object().Get<Button>()->clicked.Add(*this, [] {
      advertService().AskConsent(
          [](bool) { engine().messages->Send(MessageNames::SetAppOpenCooling, 60); });
    });
  }
};
const Registered<ConsentEntry> registered{"ConsentEntry"};

}  // namespace
}  // namespace skip
