/*
 * Counts the Perfect and Good landings of a run as card fragments and adds them to the saved
 * record when the run is settled. The number is not stored while the song runs: Found() works it
 * out from PlayStats each time, so the label, the result report and the saved sum share one
 * source. LevelCardCountText carries it to the label, and RefreshCardFragmentCount tells that the
 * saved sum has changed.
 */
#include "guests/cards/CardFragments.h"

#include <algorithm>

#include "engine/core/Engine.h"
#include "engine/core/Registered.h"
#include "engine/render/Animator.h"
#include "engine/ui/Text.h"
#include "gameplay/road/BlockTrigger.h"
#include "gameplay/song/GameScene.h"
#include "gameplay/song/PlayStats.h"
#include "services/analytics/AnalyticDataHelper.h"
#include "shell/MessageNames.h"

namespace skip {

static const Registered<CardFragments> registered{"CardFragments"};

// A run that goes back on its way gives them back, as it does its points.
int CardFragments::Found() {
  const PlayStats& run = PlayStats::Instance();
  return run.PrefectCount + run.GoodCount;
}

void CardFragments::OnCreated() {
  Messages& messages = *engine().messages;
  messages.Listen(MessageNames::LevelPopText, *this, [&messages](int, Landing landing) {
    if (landing == Landing::Perfect || landing == Landing::Good)
      messages.Send(MessageNames::LevelCardCountText, Found());
  });
  AnalyticDataHelper::Instance().tracking.Add(*this,
                                              [](const std::string& report, ReportValues& values) {
                                                if (report == "result")
                                                  values.emplace_back("fragments", Found());
                                              });
  messages.Listen(MessageNames::RunSettled, *this, [this] {
    // What goes beyond a whole card is lost: 95 saved and 20 found make 100, not 115.
    record.cardFragment = std::min(record.cardFragment + Found(), CardRecord::kWhole);
    engine().messages->Send(MessageNames::RefreshCardFragmentCount);
  });
}

namespace {

// The fragments of this run, beside the score, until there are enough for a card.
class CardCount : public Component {
 public:
  void OnStarted() override {
    const GameScene* song = GameScene::Instance();
    // Decided once, at the start: returning here also skips the listening below, so a label that
    // is switched off gets no counts.
    if (CardRecord().IsWhole() || !song || !song->keepsResult) return object().SetActive(false);
    engine().messages->Listen(MessageNames::LevelCardCountText, *this, [this](int found) {
      object().GetBelow<Text>()->SetText(std::to_string(found));
      object().Get<Animator>()->Play("pulse");
    });
  }
};

const Registered<CardCount> countRegistered{"CardCount"};

}  // namespace
}  // namespace skip
