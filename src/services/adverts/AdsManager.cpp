/*
 * Checks whether a reward may be had, starts the pause that earns it and passes the reward on at
 * its end. ShowRewardAd asks for the daily limit first and for the time since the last reward
 * second, and only then reports a request. The pause answers through one callback, which either
 * refuses or notes the reward and calls the receiver. The day's count lies in RecordStore.
 */
#include "services/adverts/AdsManager.h"

#include "data/account/PlayerAccount.h"
#include "data/state/GameState.h"
#include "data/state/RecordStore.h"
#include "engine/core/Log.h"
#include "hub/GameFlow.h"
#include "services/adverts/HouseCards.h"
#include "services/analytics/AnalyticDataHelper.h"
#include "services/analytics/AnalyticHelper.h"
#include "shell/GameSettings.h"
#include "shell/MessageNames.h"
#include "shell/TextKeys.h"
#include "shell/debug/DebugSettings.h"
#include "shell/doors/Screens.h"
#include "shell/util/CommonUtil.h"

namespace skip {

static const Behind<Adverts, AdsManager> door;

namespace {

constexpr const char* kRewarded = "Adverts.Rewarded";       // when the last one ended
constexpr const char* kToday = "Adverts.DailyRewardCount";  // how many there were

}  // namespace

// The waiting time is not asked for here, so a reward that is offered can still be refused as too
// soon.
bool AdsManager::AreOffered() const {
  const bool anybody =
      gameSettings().Flag(SettingNames::HouseCards) || HouseCards::Instance().replaced;
  return anybody && !IsOverRewardAstrict();
}

void AdsManager::ShowRewardAd(RewardAdType type, std::function<void()> refused,
                              RefTo<AdRewardReceiver> source, std::string_view place) {
  const auto refuse = [refused = std::move(refused)](std::string_view reason) {
    GameFlow::ShowToast(reason);
    refused();
  };
  if (IsOverRewardAstrict()) return refuse(TextKeys::AdvertDailyLimit);
  const bool fails =
      type == RewardAdType::Continue && DebugSettings::Instance().testReviveAdvertisementBug;
  if (IsTooSoon() || fails) return refuse(TextKeys::AdvertNotAvailable);
  ReportRequest(std::string(place));
  // Everything is captured by copy, as the pause may end long after this method has returned;
  // place becomes a string because a view might not live that long.
  const std::function<void(bool)> ended = [=, place = std::string(place)](bool stayed) {
    AnalyticHelper::QVFireEvent(AnalyticsEventId::gt_ad_show_end,
                                {{"purpose", std::string(NameOf(type))},
                                 {"window", screens().ActiveWindowName()},
                                 {"success", stayed}});
    if (!stayed) return refuse(TextKeys::AdvertNotAvailable);
    // Reached only when the player has stayed, so leaving early costs neither waiting time nor one
    // of the day's rewards.
    CommonUtil::RecordTime(kRewarded, true);
    if (!gameState().NativeReplaceADV)
      RecordStore::Instance().SetRecordDataForDayInt(kToday, RewardsToday() + 1);
    if (type == RewardAdType::UnlockSong) gameState().ShowAdvEnterGame = true;
    // Time and count are noted by now, so a reward without a receiver still uses one up.
    if (!source)
      return Log::Error("A reward for " + std::string(NameOf(type)) + " found nobody to take it");
    const ReportValues where{{"window", screens().ActiveWindowName()}, {"place", place}};
    AnalyticHelper::QVFireEvent(AnalyticsEventId::adv_show_success, where);
    AnalyticDataHelper::Track("reward", where);
    source.Get()->OnAdRewarded();
  };
  // The house card steps in when Ask gives false. It may answer false at once, for instance while
  // another card is showing, and that ends in refuse.
  if (!engine().messages->Ask(MessageNames::RewardPause, type, ended))
    HouseCards::Instance().Show(ended);
}

bool AdsManager::IsTooSoon() const {
  return !CommonUtil::CheckTime(kRewarded, gameState().advcoldtime, true);
}

int AdsManager::RewardsToday() { return RecordStore::Instance().GetRecordDataForDayInt(kToday, 0); }
// The 30th reward of a day is still given; with 30 noted, the next request is refused.
bool AdsManager::IsOverRewardAstrict() { return RewardsToday() >= kMostADay; }

void AdsManager::ReportRequest(const std::string& place) {
  const std::string window = screens().ActiveWindowName();
  AnalyticHelper::QVFireEvent(AnalyticsEventId::adv_button_click,
                              {{"window", window}, {"place", place}});
  AnalyticHelper::QVFireEvent(AnalyticsEventId::adv_request, {{"window", window}});

  // Counts requests, not rewards: it grows before the pause begins, however that ends.
  Saved<int>& count = gameState().mAccount->AdvShow;
  count += 1;
  using enum AnalyticsEventId;
  AnalyticHelper::QVMilestone(
      count,
      {{1, adv_show_1}, {2, adv_show_2}, {4, adv_show_4}, {6, adv_show_6}, {10, adv_show_10}});
}

}  // namespace skip
