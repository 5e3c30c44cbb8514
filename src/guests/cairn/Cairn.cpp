#include "engine/core/Engine.h"
#include "engine/core/Messages.h"
#include "engine/core/Registered.h"
#include "gameplay/ball/BallCtrl.h"
#include "shell/MessageNames.h"

namespace skip {
namespace {

// The pebbles that are found on the way pile up under the player's own, and hop on
// together. Each lost life costs the lowest.
class Cairn : public Component {
 public:
  void OnCreated() override {
    Messages& messages = *engine().messages;
    messages.Listen(MessageNames::LevelStart, *this, [] { BallCtrl::Instance().piles = true; });
    messages.Listen(MessageNames::BuffMissToNormal, *this,
                    [] { BallCtrl::Instance().SubOneBall(); });
  }
};
const Registered<Cairn> registered{"Cairn"};

}  // namespace
}  // namespace skip
