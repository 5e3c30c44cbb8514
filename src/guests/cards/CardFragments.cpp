#include "guests/cards/CardFragments.h"

#include <algorithm>

#include "engine/core/Engine.h"
#include "engine/core/Registered.h"
#include "engine/render/Animator.h"
#include "engine/ui/Text.h"
#include "gameplay/road/BlockTrigger.h"
#include "services/analytics/AnalyticDataHelper.h"
#include "shell/MessageNames.h"

namespace skip {

static const Registered<CardFragments> registered{"CardFragments"};

void CardFragments::OnCreated() {
  Messages& messages = *engine().messages;
  messages.Listen(MessageNames::LevelPopText, *this, [&, this](int, Landing landing) {
    if (landing == Landing::Perfect || landing == Landing::Good)
      messages.Send(MessageNames::LevelCardCountText, ++found);
  });
  AnalyticDataHelper::Instance().tracking.Add(
      *this, [this](const std::string& report, ReportValues& values) {
        if (report == "result") values.emplace_back("fragments", found);
      });
  messages.Listen(MessageNames::RunSettled, *this, [this] {
    record.cardFragment =
        std::min(record.cardFragment + std::exchange(found, 0), CardRecord::kWhole);
    engine().messages->Send(MessageNames::RefreshCardFragmentCount);
  });
}

namespace {

// The fragments of this run, beside the score, until there are enough for a card.
class CardCount : public Component {
 public:
  void OnCreated() override {
    if (CardRecord().IsWhole()) return object().SetActive(false);
    engine().messages->Listen(MessageNames::LevelCardCountText, *this, [this](int found) {
      object().GetBelow<Text>()->SetText(std::to_string(found));
      object().Get<Animator>()->Play("pulse");
    });
  }
};

const Registered<CardCount> countRegistered{"CardCount"};

}  // namespace
}  // namespace skip
