/*
 * Carries out the requests that reach beyond the game's own screens: pages, splash, clipboard,
 * rankings, vibration and the scales of drawing. The pages share one helper, which does nothing
 * when its setting is empty. What may happen only once a run is remembered in a record that the
 * engine owns. A ranking answers later through a callback, and its failures reach the player as
 * toasts.
 */
#include "data/state/GameState.h"
#include "data/state/TestGroups.h"
#include "engine/core/Pool.h"
#include "engine/host/Device.h"
#include "engine/render/Renderer.h"
#include "hub/GameFlow.h"
#include "shell/GameSettings.h"
#include "shell/MessageNames.h"
#include "shell/TextKeys.h"
#include "shell/core/GameLog.h"
#include "shell/debug/Commands.h"
#include "shell/debug/DebugSettings.h"
#include "shell/device/SDKManager.h"
#include "shell/doors/Leaderboards.h"

namespace skip::GameFlow {
namespace {

void OpenPage(const char* setting) {
  // The message goes out with 60 before the address is opened, and again with 0 if the device
  // could not open it, so a failed try leaves no cooling behind.
  const std::string& page = gameSettings().Text(setting);
  if (page.empty()) return;
  engine().messages->Send(MessageNames::SetAppOpenCooling, 60);
  if (!engine().device->OpenAddress(page))
    engine().messages->Send(MessageNames::SetAppOpenCooling, 0);
}

int ScaleForMemory() {
  // A tried value above 0 wins over the machine's memory.
  if (const float tried = DebugSettings::Instance().rtCamera; tried > 0)
    return static_cast<int>(tried);
  const float gigabytes = gameState().GetMemoryLevel();
  const bool soft = gigabytes <= 4 || gameState().OtherChannel == TestGroups::SoftPicture;
  // Up to 2 gives 60, up to 3 gives 70, up to 4 gives 80, more gives 100. The SoftPicture group
  // gets 80 even with 8, but still 60 or 70 on smaller machines.
  return gigabytes <= 2 ? 60 : gigabytes <= 3 ? 70 : soft ? 80 : 100;
}

struct OnceARun {
  bool splashHidden = false, channelSent = false;
};

}  // namespace

void HideSplash() {
  // The exchange sets the flag and hands back the old one, so a second call finds true and stops.
  if (!std::exchange(engine().Own<OnceARun>().splashHidden, true))
    SDKManager::Instance().CurrentActivity().HideSplash();
}

void SetChannelJava(const std::string& channel) {
  // An empty name is turned away before the flag is touched, so a later call with a real one still
  // gets through.
  if (!channel.empty() && !std::exchange(engine().Own<OnceARun>().channelSent, true))
    SDKManager::Instance().CurrentActivity().SetChannel(channel);
}

void RateUs() { OpenPage(SettingNames::StorePage); }
void Privacy() { OpenPage(SettingNames::PrivacyPolicy); }
void TermOfService() { OpenPage(SettingNames::TermsOfService); }
void AboutUs() { OpenPage(SettingNames::AboutPage); }

void DoShareAppStore(const std::string& text) {
  const std::string& store = gameSettings().Text(SettingNames::StorePage);
  engine().device->SetClipboard(store.empty() ? text : text + ' ' + store);
  ShowToast(TextKeys::ShareCopied);
}

void ReportScore(const std::string& leaderboard, std::int64_t score) {
  if (leaderboard.empty()) return;  // own songs have none
  GameLog::Info("Ranking {0}: {1}", leaderboard, score);
  leaderboards().ReportScore(leaderboard, score);
}

void ShowTotalLeaderboard(const std::string& leaderboard) {
  leaderboards().Show(leaderboard, [](RankingStatus status) {
    GameLog::Debug("The ranking has answered {0}", static_cast<int>(status));
    switch (status) {
      case RankingStatus::InternalError:
      case RankingStatus::Timeout:
      case RankingStatus::NetworkError:
        return ShowToast(TextKeys::RankingAway);
      case RankingStatus::VersionUpdateRequired:
        return ShowToast(TextKeys::RankingTooOld);
      case RankingStatus::NotAuthorized:
        return ShowToast(TextKeys::RankingSignIn);
      case RankingStatus::Valid:
        return;
    }
  });
}

static const RegisteredCommand ranking{59, "ranking", ShowTotalLeaderboard,
                                       RegisteredCommand::Panel::Stays};
static const RegisteredCommand standings{61, "standings", [] { ShowTotalLeaderboard(""); },
                                         RegisteredCommand::Panel::Stays};

void Vibrate(std::int64_t milliseconds) {
  if (gameState().IsVibrate == 1) engine().device->Vibrate(static_cast<int>(milliseconds));
}

void SetLowResolution(int percent) {
  // With 3 gigabytes and no tried value, 80 becomes 0.7, while 75 is 0.75 on every machine.
  engine().renderer->SetRenderScale((percent == 80 ? ScaleForMemory() : percent) / 100.0f);
}

void SetVisualEffects(bool on) {
  // Set before the message goes out, so a listener that reads it finds the new value.
  gameState().IsLowLevel = !on;
  engine().renderer->SetBackgroundScale(on ? 1 : 0.5f);
  engine().pool->Clear();  // bursts that wait there were made with as much to show as before
  engine().messages->Send(MessageNames::VisualEffects, on);
}

}  // namespace skip::GameFlow
