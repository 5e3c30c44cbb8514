#include "guests/cards/CardFragments.h"

#include <algorithm>

#include "engine/core/Engine.h"
#include "engine/core/Registered.h"
#include "gameplay/road/BlockTrigger.h"
#include "shell/MessageNames.h"

namespace skip {

static const Registered<CardFragments> registered{"CardFragments"};

void CardFragments::OnCreated() {
  Messages& messages = *engine().messages;
  messages.Listen(MessageNames::LevelPopText, *this, [&, this](int, Landing landing) {
    if (landing == Landing::Perfect || landing == Landing::Good)
      messages.Send(MessageNames::LevelCardCountText, ++found);
  });
  messages.Listen(MessageNames::RunSettled, *this, [this] {
    cardFragment = std::min(cardFragment + std::exchange(found, 0), kWhole);
  });
}

}  // namespace skip
