// Where the season is seen on the game's own screens.

#include <algorithm>

#include "data/account/PlayerAccount.h"
#include "data/state/GameState.h"
#include "engine/core/Messages.h"
#include "engine/core/World.h"
#include "engine/ui/Rect.h"
#include "engine/ui/ScrollArea.h"
#include "engine/ui/Text.h"
#include "guests/season/ChristmasData.h"
#include "guests/season/SeasonTables.h"
#include "hub/GameFlow.h"
#include "shell/MessageNames.h"
#include "shell/core/Reports.h"
#include "shell/debug/Commands.h"
#include "shell/doors/Leaderboards.h"
#include "shell/util/Format.h"
#include "ui/flights/TrackMoverManager.h"
#include "ui/menu/MainUIWnd.h"
#include "ui/result/SettlementWndNew.h"
#include "ui/result/SongOutcome.h"
#include "ui/shop/UIEquItem.h"
#include "ui/text/LanguageManager.h"

namespace skip {

class ChristmasInfoWnd;
class ChrisRankWnd;
class DailyTaskWnd;
class XmasGiftWnd;

namespace {

const RegisteredCommand moreSnow{58, "snow", [](int count) {
                                   ChristmasData& season = ChristmasData::Instance();
                                   season.SetSnowNum(season.SnowNum() + count);
                                 }};

// On some days, when the makers say so, a song brings three times as many.
int Times() { return gameState().IsXmasTripleSnowflakesget ? 3 : 1; }

// Two stars or more in an open song bring snowflakes, and count for today's tasks.
class Snowflakes : public Component {
 public:
  void OnCreated() override {
    engine().messages->Listen(MessageNames::RunSettled, *this, [](int stars) {
      ChristmasData& season = ChristmasData::Instance();
      const SongRef& song = SongOutcome::Last().song;
      season.found = 0;
      if (stars < 2 || !season.DuringChristmas()) return;
      if (song->IsUnLock() == 1) season.found = song->SnowflakeNum() * Times();
      season.SetSnowNum(season.SnowNum() + season.found);
      season.TryFinishDailyTask(TaskType::PlaySongSuccess);
      if (stars == 3) season.TryFinishDailyTask(TaskType::ThreeStarSong);
    });
  }
};
const Registered<Snowflakes> snowflakes{"Snowflakes"};

// What else counts for today's tasks, wherever the player is.
class TaskCounter : public Component {
 public:
  void OnCreated() override {
    Messages& messages = *engine().messages;
    // A surprise is told of twice: when it is found, and when it is taken.
    messages.Listen(MessageNames::UnlockEquipUI, *this, [this](int id) {
      if (std::exchange(pebble, id) != id) Count(TaskType::UnlockWeapon);
    });
    messages.Listen(MessageNames::LevelStart, *this, [this] { coins = Coins(); });
    messages.Listen(MessageNames::LevelRevive, *this, [this] {
      const int before = std::exchange(coins, Coins());
      if (coins < before) Count(TaskType::UseReviveCoin);
    });
    constexpr float kMinute = 60;
    Every(kMinute, kMinute, [] { Count(TaskType::Online); });
  }

 private:
  static void Count(TaskType type) { ChristmasData::Instance().TryFinishDailyTask(type); }
  static int Coins() { return gameState().mAccount->ResCoin; }
  int coins = 0;   // of the player, before the pebble sank
  int pebble = 0;  // won last
};
const Registered<TaskCounter> taskCounter{"TaskCounter"};

// Off season, or once its ranking is closed, its object is not there.
class TimeOverAutoDisable : public Component {
 public:
  bool isRankOverTime = false;
  bool needAlwaysExcute = false;  // not only when it is made

  void OnCreated() override { Look(); }
  void OnFrame() override {
    if (needAlwaysExcute) return Look();
    Component::OnFrame();  // which asks for no more frames
  }

 private:
  void Look() {
    const ChristmasData& season = ChristmasData::Instance();
    if (Now() > (isRankOverTime ? season.RankOverTime() : season.XmasOverTime()))
      object().SetActive(false);
  }
};
const Registered<TimeOverAutoDisable> timeOver{
    "TimeOverAutoDisable",
    {Field("isRankOverTime", &TimeOverAutoDisable::isRankOverTime),
     Field("needAlwaysExcute", &TimeOverAutoDisable::needAlwaysExcute)}};

// Snow over a song's road goes with the scenery, which follows the pebble.
class SnowOverLake : public Component {
 public:
  void OnStarted() override {
    if (Object* scenery = engine().world->Find("Scenery")) object().SetParent(scenery, Keep::Local);
  }
};
const Registered<SnowOverLake> snow{"SnowOverLake"};

// The snowflakes of the player, or those of the last song.
class SnowflakeCount : public Component, public ISnowflakeNumListener {
 public:
  bool ofLastSong = false;

  void OnCreated() override {
    ChristmasData::Instance().AddSnowflakeNumListener(*this);
    OnSnowflakeNumChange();
  }
  void OnSnowflakeNumChange() override {
    const ChristmasData& season = ChristmasData::Instance();
    Text& text = *object().GetBelow<Text>(true);
    text.SetText(ofLastSong ? "+" + std::to_string(season.found)
                            : std::to_string(season.SnowNum()));
    if (!ofLastSong) return;
    object().SetActive(season.found > 0);
    object().Find("triple")->SetActive(Times() > 1);
  }
};
const Registered<SnowflakeCount> count{"SnowflakeCount",
                                       {Field("ofLastSong", &SnowflakeCount::ofLastSong)}};

// The snowflakes of the last song fly from its stars to their number. For a quiet pause it
// brings twice as many more.
class SnowflakeOffer : public UIWidget, public AdRewardReceiver {
 public:
  void OnCreated() override {
    ShowNumber(false);
    engine().messages->Listen(MessageNames::ShowExpText, *this, [this] {
      SettlementWndNew::Instance().WhenInFront([this] { Fly(); }, kGemsHaveFlown);
    });
    SetText("doubled", "+" + std::to_string(More()));
    OnClick("double", [this] {
      GameFlow::ShowRewardAd(RewardAdType::DoubleReward, {}, this, "snowflakes");
      Reports::Event(AnalyticsEventId::xmas_click__snowflakes_double);
    });
  }
  void OnAdRewarded() override {
    ChristmasData& season = ChristmasData::Instance();
    const int more = More();
    season.found += more;
    season.SetSnowNum(season.SnowNum() + more);
    SetShown("double", false);
  }

 private:
  static constexpr float kGemsHaveFlown = 1.8f;  // seconds
  static int More() { return 2 * ChristmasData::Instance().found; }
  void ShowNumber(bool shown) {
    SetShown("won", shown);
    SetShown("double", shown);
  }
  void Fly() {
    constexpr int kInFlight = 4;  // however many there are
    if (ChristmasData::Instance().found == 0) return;
    const auto landed = [self = Ref(this)] {
      if (self) self->ShowNumber(true);
    };
    TrackMoverManager::Instance().FlyTo(&Need("flake"), "flights/Snowflake", kInFlight,
                                        SettlementWndNew::Instance().Need("star1").Position(),
                                        landed);
  }
};
const Registered<SnowflakeOffer> offer{"SnowflakeOffer"};

// How long the season still lasts.
class UITimeView : public Component {
 public:
  void OnCreated() override {
    Every(0, 1, [this] { Show(); });
    engine().messages->Listen(MessageNames::LanguagleChangeUI, *this, [this] { Show(); });
  }

 private:
  void Show() {
    const auto left = ChristmasData::Instance().XmasOverTime() - Now();
    const auto hours = std::chrono::duration_cast<std::chrono::hours>(left).count();
    object().Get<Text>()->SetText(left.count() < 0
                                      ? Localization::Name("season_over")
                                      : Localization::Name("season_left", hours / 24, hours % 24));
  }
};
const Registered<UITimeView> timeView{"UITimeView"};

// The season's pebble cannot be bought while it is a gift.
class SeasonPebble : public Component {
 public:
  void OnCreated() override {
    card = object().Get<UIEquItem>();
    card->drawn.Add(*this, [this] { Show(); });
    card->OnClick("seasonGift", [this] { OpenGifts(); });
  }

 private:
  void OpenGifts() {
    ChristmasData::Instance().Clickequip(std::to_string(card->GetProductId()));
    GameFlow::OpenWnd<XmasGiftWnd>();
    Show();
  }
  void Show() {
    const WeaponData& pebble = *card->Pebble();
    ChristmasData& season = ChristmasData::Instance();
    const bool ofSeason = pebble.Opens() == ItemLockType::FEATURED && season.DuringChristmas();
    const bool gift = ofSeason && pebble.IsUnlock() != 1;
    card->SetShown("seasonTag", ofSeason);
    if (!std::exchange(hears, true))  // the card has bound its own answer by now
      card->OnClick("blockCast", [this] {
        card->Need("seasonGift").ActiveSelf() ? OpenGifts() : card->OnClickBlockCast();
      });
    card->SetShown("seasonGift", gift);
    if (!gift) return;
    card->SetShown("cost", false);
    for (const auto& row : GiftTable::Instance().GetAllItem())
      if (row->WeaponId == pebble.Id)
        card->SetText(
            "seasonNeed",
            FormatText("{0}/{1}", std::min(season.SnowNum(), row->TargetCount), row->TargetCount));
    card->SetShown("seasonDot", season.GetClickequip(std::to_string(pebble.Id)) == 1);
  }
  Ref<UIEquItem> card;
  bool hears = false;
};
const Registered<SeasonPebble> seasonPebble{"SeasonPebble"};

// Says where something of the season is new, or waits to be taken.
class SeasonDot : public UIWidget {
 public:
  bool tasks = false, gifts = false;  // authored: of what it tells

  void OnCreated() override {
    Every(0, 1, [this] { SetShown("dot", (tasks && TasksWait()) || (gifts && GiftsWait())); });
  }

 private:
  static bool TasksWait() {
    const ChristmasData& season = ChristmasData::Instance();
    return season.ShouldPopUpTask || std::ranges::any_of(season.taskList, [](const auto& task) {
             return task.IsFinished && !task.RewardReceived;
           });
  }
  static bool GiftsWait() {
    return std::ranges::any_of(GiftTable::Instance().GetAllItem(),
                               [](const auto& gift) { return gift->CanBeTaken(); });
  }
};
const Registered<SeasonDot> dot{
    "SeasonDot", {Field("tasks", &SeasonDot::tasks), Field("gifts", &SeasonDot::gifts)}};

// Above the songs of the season: the ways to all the rest of it.
class SeasonHead : public UIWidget {
 public:
  void OnCreated() override {
    SetShown("seasonRank", leaderboards().Available());
    using enum AnalyticsEventId;
    Opens<ChristmasInfoWnd>("seasonInfo", xmas_click_description);
    Opens<DailyTaskWnd>("seasonTasks", xmas_click_request);
    Opens<XmasGiftWnd>("seasonGifts", xmas_click_gift);
    Opens<ChrisRankWnd>("seasonRank", xmas_click_ranking);
  }

 private:
  template <class Window>
  void Opens(std::string_view control, AnalyticsEventId report) {
    OnClick(control, [report] {
      GameFlow::OpenWnd<Window>();
      Reports::Event(report);
    });
  }
};
const Registered<SeasonHead> head{"SeasonHead"};

// Where a list has been scrolled down, the way back to its top.
class UIBackToTop : public UIWidget {
 public:
  Ref<ScrollArea> list;

  void OnCreated() override {
    Need("toTop").SetAsLastSibling();  // others lay their cards there, too
    OnClick("toTop", [] {
      MainUIWnd::Instance().SetBackToTop();
      Reports::Event(AnalyticsEventId::xmas_click_topicon);
    });
    list->moved.Add(*this, [this](const Vec2&) {
      constexpr float kFar = 20;  // units
      SetShown("toTop", list->Content()->GetRect()->AnchoredPosition().y >= kFar &&
                            ChristmasData::Instance().DuringChristmas());
    });
  }
};
const Registered<UIBackToTop> backToTop{"UIBackToTop", {Field("list", &UIBackToTop::list)}};

}  // namespace
}  // namespace skip
