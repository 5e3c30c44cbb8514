#include "engine/core/Engine.h"
#include "engine/core/Registered.h"
#include "engine/ui/Text.h"
#include "shell/MessageNames.h"

namespace skip {
namespace {

// The fragments of this run, beside the score.
class CardCount : public Component {
 public:
  void OnCreated() override {
    engine().messages->Listen(MessageNames::LevelCardCountText, *this, [this](int found) {
      object().Get<Text>()->SetText(std::to_string(found));
    });
  }
};

const Registered<CardCount> registered{"CardCount"};

}  // namespace
}  // namespace skip
