/*
 * Starts the analytics service and holds back work that needs it until it has answered. Callers
 * hand their work to WhenReady, which runs, queues or drops it by status. The answer is posted to
 * the engine, where the status leaves INIT once, the remote settings are asked for and the queue
 * is emptied in order. The country and the install source are kept in the game state apart from
 * all this.
 */
#include "services/remote/CloudServices.h"

#include <algorithm>
#include <nlohmann/json.hpp>
#include <utility>
#include <vector>

#include "data/state/GameState.h"
#include "engine/core/Messages.h"
#include "engine/core/Text.h"
#include "engine/net/Http.h"
#include "services/analytics/AnalyticsService.h"
#include "services/remote/RemoteConfig.h"
#include "shell/GameSettings.h"
#include "shell/MessageNames.h"
#include "shell/core/GameLog.h"

namespace skip {

static const Registered<CloudServices> registered{"CloudServices"};

namespace {

// The text under a key of an answer from outside; empty where there is none.
std::string TextOf(const std::string& answer, const char* key) {
  // With exceptions turned off, broken text gives a discarded value, which is no object and so
  // ends as an empty text.
  const auto json = nlohmann::json::parse(answer, nullptr, false);
  if (!json.is_object()) return {};
  const auto found = json.find(key);
  return found != json.end() && found->is_string() ? found->get<std::string>() : "";
}

constexpr std::size_t kMostWaiting = 500;  // for a service that never answers
struct Waiting {
  std::vector<std::function<void()>> acts;
};

bool IsLetter(char c) { return (c >= 'A' && c <= 'Z') || (c >= 'a' && c <= 'z'); }

}  // namespace

CloudServiceStatus CloudServices::Status() {
  // Before the component exists the status counts as INIT, so early work is queued and not lost.
  const CloudServices* services = Find();
  return services ? services->status : CloudServiceStatus::INIT;
}

void CloudServices::WhenReady(std::function<void()> act) {
  // The queue belongs to the engine, not to the component, so it can fill before there is one.
  // Work beyond the limit, or after a failure, is dropped silently.
  auto& waiting = engine().Own<Waiting>().acts;
  if (Status() == CloudServiceStatus::READY)
    act();
  else if (Status() == CloudServiceStatus::INIT && waiting.size() < kMostWaiting)
    waiting.push_back(std::move(act));
}

void CloudServices::OnStarted() {
  analyticsService().Start([self = Ref(this)](bool ready) {
    engine().Post([self, ready] {
      // The component may be gone by now, and a second answer must not change the status again.
      if (!self || self->status != CloudServiceStatus::INIT) return;
      self->status = ready ? CloudServiceStatus::READY : CloudServiceStatus::FAILED;
      if (ready) RemoteConfig::Instance().LoadRemoteConfig();
      // The queue is taken out before the loop, so an act that calls WhenReady cannot change the
      // list being walked. After a failure the acts are thrown away unrun.
      for (const auto& act : std::exchange(engine().Own<Waiting>().acts, {}))
        if (ready) act();
    });
  });
  LoadCountryInfo();
}

void CloudServices::LoadCountryInfo() {
  const std::string& address = gameSettings().Text(SettingNames::CountryService);
  if (address.empty()) return;
  engine().http->FetchText(address, [](const std::string& answer) {
    std::string country = TextOf(answer, "country");
    if (country.size() != 2 || !std::ranges::all_of(country, IsLetter)) return;
    // Clearing this bit makes a letter upper case: 'd' (0x64) becomes 'D' (0x44). It relies on the
    // letter check above.
    for (char& letter : country) letter = static_cast<char>(letter & ~0x20);
    gameState().CountryCodeByIp = country;
    GameLog::Debug("The country is {0}", country);
  });
}

// Only who did not come by themselves has a source worth knowing.
void CloudServices::KeepChannel(const std::string& conversion) {
  constexpr std::size_t kLongest = 64;
  if (LowerCase(TextOf(conversion, "status")) != "non-organic") return;
  std::string source = TextOf(conversion, "source");
  // Only printable ASCII stays, so the cut by bytes below cannot split a character.
  std::erase_if(source, [](char c) { return c < ' ' || c > '~'; });
  if (source.empty()) return;
  gameState().InstallChannel = source.substr(0, kLongest);
  engine().messages->Send(MessageNames::AttributionComplete);
}

}  // namespace skip
