// The words of the developer panel that belong to the whole game. Features have theirs
// beside what they try out.

#include "data/account/PlayerAccount.h"
#include "data/state/GameState.h"
#include "data/tables/ChannelTable.h"
#include "data/tables/PlaceNumbers.h"
#include "data/tables/SongTable.h"
#include "gameplay/song/GameScene.h"
#include "gameplay/song/RunTuning.h"
#include "hub/GameFlow.h"
#include "shell/GameTuning.h"
#include "shell/core/EventBus.h"
#include "shell/core/GameLog.h"
#include "shell/debug/Commands.h"
#include "shell/debug/DebugSettings.h"
#include "shell/device/SDKManager.h"
#include "shell/doors/Leaderboards.h"
#include "shell/prefs/SecurePrefs.h"
#include "shell/util/CommonUtil.h"
#include "ui/popups/MessageBoxWnd.h"
#include "ui/windows/UIRoot.h"

namespace skip {

// The names are enough here, as they serve only as template arguments of OpenWnd and Exist.
class AdjustDelayWnd;
class GuideWnd;
class NotEnoughDiamondWnd;
class PrepareWnd;

namespace {

using Panel = RegisteredCommand::Panel;
constexpr auto kAnyCase = RegisteredCommand::Match::WithinInAnyCase;

DebugSettings& debug() { return DebugSettings::Instance(); }

// Purse and total are named by pointers to members, so that one function serves gems and coins
// alike. Both must rise before the notice goes out, or its listeners could read a purse and a
// total that do not fit together.
void Give(Saved<int> PlayerAccount::*purse, Saved<int> PlayerAccount::*total, int count) {
  PlayerAccount& account = *gameState().mAccount;
  account.*purse += count;
  account.*total += count;
  GameFlow::NotifyResourcesChanged();
}

// A negative factor changes nothing, but 0 is let through. The factor is kept in the settings as
// well as handed to the engine; a song is told only if there is one, so the word also works
// outside a run.
void SetClock(float factor) {
  if (factor < 0) return;
  debug().clock = factor;
  engine().clock.SetTimeScale(factor);
  if (GameScene* song = GameScene::Instance()) song->SetPace(factor);  // and that of its music
}

// Takes 10 to 200, both included; anything else leaves the resolution alone. Two words lead here,
// resolution and pixels.
void SetResolution(int percent) {
  if (percent < 10 || percent > 200) return;
  debug().rtCamera = static_cast<float>(percent);
  GameFlow::SetLowResolution(percent);
}

// Counts from 1, as people do: 1 picks the first row of the table. With 0, or a number beyond the
// last row, the channel stays as it was. The word channel sets the same field from a typed name,
// without looking into the table.
void SetGroup(int number) {
  const auto& groups = ChannelTable::Instance().GetAllItem();
  if (number >= 1 && number <= static_cast<int>(groups.size()))
    gameState().OtherChannel = groups[number - 1]->Name;
}

// The log and the game state each hold the level, so both have to be set together.
void SetLogLevel(EDebugLevel level) {
  GameLog::SetDebugLevel(static_cast<int>(level));
  gameState().DebugLevel = static_cast<int>(level);
}

// Without a song there is no leaderboard to ask, and nothing is logged. The answer arrives through
// tell, which captures nothing and so does not depend on this function still running. It gets the
// score first but prints the player first.
void AskForBest() {
  if (!gameState().playSong) return;
  const auto tell = [](int score, const std::string& player) {
    GameLog::Info("The best of all is {0} with {1}", player, score);
  };
  leaderboards().AskForBest(gameState().playSong->LeaderBoardId, tell);
}

// Nothing is deleted until the box is answered with OK. The game quits right after the deletion,
// before it can go on with values that are no longer saved.
void ForgetAll() {
  MessageBoxWnd::Show({.content = "All that is saved goes for good, and the game closes.",
                       .topLayer = true,
                       .onOk = [] {
                         SecurePrefs::DeleteAll();
                         engine().Quit();
                       }});
}

// The engine owns the receiver that the word between creates, because a local one would be gone as
// soon as the handler returned.
struct RewardTest : Mortal, AdRewardReceiver {
  void OnAdRewarded() override { GameLog::Info("The reward has come"); }
};

// An entry holds a number, the word, the action and, where the defaults will not do, what becomes
// of the panel and how the word is matched. An action with a parameter gets what was typed with
// the word, already in the type of that parameter.
const RegisteredCommand commands[] = {
    // --- the run
    {2, "cheat", [] { debug().isCheatInGame = true; }},
    {3, "racing",
     [] {
       debug().isCheatInGame = true;
       SetClock(10);
     }},
    {4, "timing", [] { GameFlow::OpenWnd<AdjustDelayWnd>(); }},
    {6, "hints", [] { gameState().mAccount->GM_Guide = 1; }},
    {16, "tremble", [](int milliseconds) { gameTuning().Vibrate_Time_Weak = milliseconds; },
     Panel::Hides, kAnyCase},
    {25, "faster", [](int tenths) { debug().AddSpeed = static_cast<float>(tenths) / 10; },
     Panel::Hides, kAnyCase},
    // Two things at one word: the pebble turns as fast as the song goes.
    {18, "speed", [](int speed) { RunTuning::Instance().ballspeed = static_cast<float>(speed); },
     Panel::Hides, kAnyCase},
    {62, "speed", [](int speed) { debug().playerSpeed = static_cast<float>(speed); }},
    {63, "clock", SetClock},
    {97, "patience", [] { debug().waitsForFinger = !debug().waitsForFinger; }},
    {26, "stranded",
     [] { debug().testReviveAdvertisementBug = !debug().testReviveAdvertisementBug; }},
    {67, "burden", [](int load) { debug().NeedLag = load; }, Panel::Closes},
    {71, "landing", [](const std::string& sound) { debug().hitSoundName = sound; }, Panel::Closes},

    // --- the picture
    {12, "place",
     [](int number) {
       // Counted from 1, hence the -1: 1 is Lake itself, 2 the number after it. The place is set
       // before the lock is switched on.
       gameState().lockSceneId = PlaceNumbers::Lake - 1 + number;
       gameState().lockScene = true;
     },
     Panel::Hides, kAnyCase},
    {13, "anywhere", [] { gameState().lockScene = false; }},
    {15, "offset", [](int frames) { gameState().framOffest = frames; }, Panel::Hides, kAnyCase},
    {19, "scenery", [](int set) { gameState().SceneSCId = set; }, Panel::Hides, kAnyCase},
    {22, "resolution", SetResolution, Panel::Stays, kAnyCase},
    {24, "pixels", SetResolution, Panel::Stays, kAnyCase},
    {30, "fewlights", [] { GameFlow::SetVisualEffects(false); }},
    {32, "alllights", [] { GameFlow::SetVisualEffects(true); }},
    {54, "embers",  // with smaller numbers the fever's
     [](int number) {
       // 98 turns the effects off and 99 turns them on; other numbers do nothing here.
       if (number == 98 || number == 99) GameFlow::SetVisualEffects(number == 99);
     }},
    {55, "frames",
     [] {
       // showFps() is written through, so it gives access to the setting itself. The new value is
       // kept in a local so that the setting and the display on the root agree.
       const bool shown = !DebugSettings::showFps();
       DebugSettings::showFps() = shown;
       UIRoot::Instance()->ShowFps(shown);
     }},
    {56, "slowest", [](int rate) { debug().SetFPSMin(rate); }, Panel::Stays},

    // --- songs
    {107, "listen", [](int song) { EventBus::Publish(EventNames::LevelUpTryPlay, song); }},
    {108, "perform",
     [](const std::string& name) {
       // An unknown name gives an empty reference, and then no song starts.
       if (const SongRef song = SongTable::Instance().GetSongByName(name))
         GameFlow::QuickPlay(song->SongId);
     }},

    // --- what the player owns
    {27, "gems", [](int count) { Give(&PlayerAccount::Gem, &PlayerAccount::TotalGem, count); }},
    {35, "coins",
     [](int count) { Give(&PlayerAccount::ResCoin, &PlayerAccount::TotalResCoin, count); }},
    {51, "allsongs",
     [] {
       for (const SongRef& song : SongTable::Instance().GetAllItem())
         if (song->IsUnLock() != 1) song->SetIsUnLock(1);
     }},
    {109, "unlearn", [](const std::string& value) { SecurePrefs::DeleteKey(value); }},
    {64, "forgetall", ForgetAll, Panel::Hides},

    // --- tests and reports
    {20, "whichtable",
     [] {
       // The numbers in braces pick the arguments, not their order in the text: {3} is printed
       // second but is the last argument. Whoever adds one must keep the numbers in step.
       GameLog::Error(
           "Songs come from {0}, everybody's: {3}; the country is known to the card: {1}, the "
           "system: {2}",
           SongTable::TableName(), AndroidTool::HaveSimToGetIP(), AndroidTool::DeviceToGetIP(),
           SongTable::ISCopyTable());
     }},
    {23, "between",
     [] {
       GameFlow::ShowRewardAd(RewardAdType::ShowInts, {}, &engine().Own<RewardTest>(), "developer");
     },
     Panel::Stays},
    {28, "tests",
     [](const std::vector<int>& numbers) {
       // The typed list replaces the former one as a whole, and the log shows what was understood
       // of it.
       gameState().FPSlist = numbers;
       GameLog::Error("Tests that run: {0}", CommonUtil::JoinList(numbers, ','));
     }},
    {31, "borders", [] { DebugSettings::IpSim() = !DebugSettings::IpSim(); }},
    {36, "group", SetGroup, Panel::Closes},
    {38, "players", SetGroup, Panel::Closes},
    {39, "channel", [](const std::string& name) { gameState().OtherChannel = name; }},
    {45, "everyline", [] { SetLogLevel(EDebugLevel::Debug); }},
    {46, "fewlines", [] { SetLogLevel(EDebugLevel::Info); }},
    {60, "champion", AskForBest, Panel::Stays},
    {57, "mistake", [] { GameLog::Error("A mistake, made to be found in the log"); }},

    // --- screens; the first three only put the panel away
    {8, "away", [] {}},
    {9, "enough", [] {}},
    {29, "later", [] {}},
    {50, "purse", [] { GameFlow::OpenWnd<NotEnoughDiamondWnd>(); }},
    {66, "guide",
     [] {
       // In place of the screen before a song, or of the next one.
       if (GameFlow::Exist<PrepareWnd>()) return GameFlow::OpenWnd<GuideWnd>();
       gameState().ShowPlayGameWndNum = 0;
     },
     Panel::Closes},
};

}  // namespace
}  // namespace skip
