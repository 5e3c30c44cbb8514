/*
 * Shows the tasks of the day, one row for each, and the gift box that opens when all are finished.
 * The rows hold pointers into the season's taskList, so what is received there changes the season
 * itself. Buttons lead to Share or AskFor, the reward of an advert returns to OnAdRewarded, and
 * after each change ShowTasks builds all rows anew from the list. InitDailyTask empties that list,
 * so ShowTasks has to follow it.
 */
#include "guests/season/DailyTaskWnd.h"

#include <algorithm>

#include "data/account/PlayerAccount.h"
#include "data/state/GameState.h"
#include "effects/screens/Flourishes.h"
#include "engine/ui/Image.h"
#include "guests/season/SeasonWindows.h"
#include "hub/GameFlow.h"
#include "shell/TextKeys.h"
#include "shell/core/Reports.h"
#include "ui/flights/TrackMoverManager.h"
#include "ui/text/Amount.h"
#include "ui/text/LanguageManager.h"
#include "ui/widgets/UIWidget.h"

namespace skip {

static const RegisteredWindow<DailyTaskWnd> registered{"DailyTaskWnd"};

namespace {

// Told when the reward is received, not when the last step is done. Types without an event of
// their own pass silently.
void ReportFinished(TaskType type) {
  using enum AnalyticsEventId;
  if (type == TaskType::Share) Reports::Event(xmas_finish_share);
  if (type == TaskType::PlaySongSuccess) Reports::Event(xmas_finish_3songs);
  if (type == TaskType::WatchAd) Reports::Event(xmas_finish_5videos);
}

// From what is shown into the purse.
void FlyGems() {
  // The flight starts at the icon of the tip window, so this runs from that window's own
  // OnClickedOk.
  constexpr int kInFlight = 4;
  TrackMoverManager::Instance().CreateDiamondOrReviveCoinTrackMover(
      TrackMoverManager::kGems, kInFlight, ReceivedTipWnd::Instance().Need("icon").Position());
}

// One task and, beside it, what can be done about it now.
class TaskItem : public DataWidget<TaskBase*> {
 public:
  // Must be set before a button can be tapped, as it is called without a test.
  std::function<void(TaskType)> onHelp;

 protected:
  void Initialize() override {
    OnClick("receive", [this] {
      Data()->Receive();
      ReportFinished(Data()->Type);
      // Draws the row again, so that "receive" gives way to "received".
      OnUpdate();
    });
    for (const char* button : {"watch", "share"}) OnClick(button, [this] { onHelp(Data()->Type); });
  }
  void OnUpdate() override {
    const TaskBase& task = *Data();
    // An unfinished task shows "watch", "share" or "underWay" by its type; a finished one shows
    // "receive" until it is paid.
    const bool open = !task.IsFinished;
    SetWords("info", task.Info, task.FinishCount);
    SetText("reward", "+" + std::to_string(task.RewardNum));
    SetText("progress", std::to_string(task.NowCount) + "/" + std::to_string(task.FinishCount));
    SetShown("progress", !task.RewardReceived);
    SetShown("received", task.RewardReceived);
    SetShown("receive", task.IsFinished && !task.RewardReceived);
    const bool watch = task.Type == TaskType::WatchAd, share = task.Type == TaskType::Share;
    SetShown("watch", open && watch);
    SetShown("share", open && share);
    SetShown("underWay", open && !watch && !share);
  }
};
const Registered<TaskItem> taskItem{"TaskItem"};

}  // namespace

void DailyTaskWnd::OnCreate() {
  WinStyle = WinStyle + WindowStyle::KeepOriginal;
  ScaleShow();
  for (const char* control : {"later", "close"}) OnClick(control, [this] { Close(); });
  OnClick("giftBox", [this] {
    // Asked at the moment of the tap: with no adverts on offer the box opens without one.
    if (adverts().AreOffered()) return AskFor(RewardAdType::DailyTaskOverVideo);
    OpenBox();
    ShowTasks();
  });
  SetShown("rest", adverts().AreOffered());  // what the box costs
  OnDailyRefresh();                          // midnight may have passed since the start
  // Comes after the refresh, because InitDailyTask raises this mark for new tasks, and by now they
  // are on show.
  ChristmasData::Instance().ShouldPopUpTask = false;
}

void DailyTaskWnd::ShowTasks() {
  ChristmasData& season = ChristmasData::Instance();
  std::vector<TaskBase>& tasks = season.taskList;
  Object& rows = Need("tasks");
  while (rows.ChildCount() > 0) rows.Child(0).Destroy();
  // By reference, since the address is handed to the row: with a copy, Receive would mark a task
  // that is gone after the loop.
  for (TaskBase& task : tasks) {
    TaskItem& row = UIWidget::Create<TaskItem>(&rows);
    row.onHelp = [this](TaskType type) {
      if (type == TaskType::Share)
        Share();
      else
        AskFor(RewardAdType::DailyTaskVideo);
    };
    row.SetData(&task);
  }

  const auto finished = std::ranges::count_if(tasks, &TaskBase::IsFinished);
  // Two of three finished give 66 percent, as the cast cuts off the rest. All finished give
  // exactly 1, so the comparisons below can rely on it, and an empty list counts as 0 and keeps
  // the box waiting.
  const float share = tasks.empty() ? 0 : static_cast<float>(finished) / tasks.size();
  const bool taken = season.TailyTaskChestReceived == 1;
  SetText("percent", PercentText(static_cast<int>(share * 100)));
  Need<Image>("bar").SetFillAmount(share);
  // Just one of these three is visible at a time.
  SetShown("giftBox", share == 1 && !taken);
  SetShown("boxWaits", share < 1 && !taken);
  SetShown("boxReceived", taken);
  constexpr int kSmallChest = 20;
  auto& stars = Need<ShopStarsRoot>("stars");
  taken ? stars.StopShine() : stars.Shine(kSmallChest);
}

void DailyTaskWnd::Share() {
  GameFlow::DoShareAppStore(Localization::Name(TextKeys::ShareText));
  ChristmasData::Instance().TryFinishDailyTask(TaskType::Share);
  Reports::Event(AnalyticsEventId::xmas_click_gift_share);
  // ShowTasks destroys the rows, among them the one whose tap has led here, so it waits until that
  // tap is over.
  In(1, [this] { ShowTasks(); });
}

void DailyTaskWnd::AskFor(RewardAdType purpose) {
  Reports::Event(purpose == RewardAdType::DailyTaskVideo ? AnalyticsEventId::xmas_click_gift_watch
                                                         : AnalyticsEventId::xmas_click_giftbox);
  // OnAdRewarded is not told what the advert was for, so it is kept here.
  asked = purpose;
  GameFlow::ShowRewardAd(purpose, {}, this, "daily_tasks");
}

void DailyTaskWnd::OnAdRewarded() {
  if (asked == RewardAdType::DailyTaskVideo)
    ChristmasData::Instance().TryFinishDailyTask(TaskType::WatchAd);
  else
    OpenBox();
  // The reward counts even when the window has been closed; only the drawing needs it.
  if (WndObject()) ShowTasks();
}

void DailyTaskWnd::OpenBox() {
  ChristmasData& season = ChristmasData::Instance();
  // Tested again although the button is hidden otherwise, because a new day may have brought new
  // tasks while the advert ran. The empty list needs its own test, as all_of is true for it.
  if (season.taskList.empty() || season.TailyTaskChestReceived == 1 ||
      !std::ranges::all_of(season.taskList, &TaskBase::IsFinished))
    return;
  season.TailyTaskChestReceived = 1;
  PlayerAccount& account = *gameState().mAccount;
  // One of three gifts by chance: 50 gems, 3 of ResCoin or 10 snowflakes. The box is marked as
  // taken before, so it gives one gift a day.
  switch (engine().random.Below(3)) {
    case 0:
      account.Gem += 50;
      ReceivedTipWnd::Show("+50", "gem");
      ReceivedTipWnd::Instance().OnClickedOk = FlyGems;
      break;
    case 1:
      account.ResCoin += 3;
      ReceivedTipWnd::Show("+3", "coin");
      break;
    default:
      season.SetSnowNum(season.SnowNum() + 10);
      ReceivedTipWnd::Show("+10", "snowflake");
  }
  GameFlow::NotifyResourcesChanged();
}

void DailyTaskWnd::OnDailyRefresh() {
  // A refresh that finds the window closed ends here and books no further one.
  if (!WndObject()) return;
  ChristmasData::Instance().InitDailyTask();
  ShowTasks();
  // OnCreate comes through here too, so this also makes the first booking.
  TimeEventManager::Instance().AddDailyRefreshEvent(this);
}

}  // namespace skip
