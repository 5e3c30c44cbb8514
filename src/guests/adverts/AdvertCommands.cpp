// Words for those who try out the adverts.

#include <typeinfo>

#include "data/state/GameState.h"
#include "guests/adverts/AdMax.h"
#include "guests/adverts/AdRevenue.h"
#include "guests/adverts/Interstitials.h"
#include "services/analytics/AnalyticsService.h"
#include "shell/core/GameLog.h"
#include "shell/debug/Commands.h"

namespace skip {
namespace {

using Panel = RegisteredCommand::Panel;

// What is made up here must not get into anybody's figures.
void TestRevenue(float revenue) {
  // Compares the exact class behind the door, so any class derived from AnalyticsService refuses
  // the command too.
  if (typeid(analyticsService()) != typeid(AnalyticsService))
    return GameLog::Error("Somebody listens: no revenue is made up");
  // Goes straight to CalRevenue, so the day's worth stays as it is. The format is left at its
  // default, and the impression counts as a rewarded one. The stored sums do grow.
  AdRevenue::CalRevenue({.kind = AdEvent::Paid, .network = "test", .revenue = revenue});
}

// "worth" sets an amount that CalRevenue adds to every paid advert from then on, until it is set
// anew. "weave" loads the banner that "ribbon" shows and "bare" hides.
const RegisteredCommand commands[] = {
    {14, "worth", [](float more) { gameState().revenue = more; }, Panel::Hides,
     RegisteredCommand::Match::WithinInAnyCase},
    {37, "network", [] { advertService().ShowDebugger(); }},
    {40, "mediation",
     [] {
       GameLog::SetDebugLevel(static_cast<int>(EDebugLevel::Debug));
       advertService().ShowDebugger();
     }},
    {41, "impression", TestRevenue, Panel::Closes},
    {42, "weave", [] { advertService().Load(AdFormat::Banner, AdUnits::Banner); }},
    {43, "ribbon", [] { advertService().Show(AdFormat::Banner, AdUnits::Banner, 0); }},
    {44, "bare", [] { advertService().Hide(AdUnits::Banner); }},
    {74, "perhaps",
     [] {
       // Nothing may happen: RequestInterstitialVideo goes on only if its random draw is above 50,
       // and Show may still refuse.
       if (Interstitials* adverts = Interstitials::Find()) adverts->RequestInterstitialVideo();
     }},
};

}  // namespace
}  // namespace skip
