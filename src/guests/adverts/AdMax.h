#pragma once

#include <map>

#include "engine/core/Listeners.h"
#include "engine/core/Schedule.h"
#include "guests/adverts/AdvertService.h"
#include "shell/core/ComponentSingleton.h"
#include "shell/doors/Adverts.h"

namespace skip {

// Keeps the adverts of the service loaded and shows them, one at a time, with the
// sound off, and as if another window lay over the game: what counts seconds waits. Who asks for
// one is answered once, whatever the service does.
class AdMax : public ComponentSingleton<AdMax> {
 public:
  bool IsStarted() const { return started; }
  bool IsReady(const std::string& unit) const;
  void Load(const std::string& unit);
  // The unit that shall be shown now; empty: none stands ready. A native one comes
  // before all others, however little it pays. Of those, unless `byPrice`, the first.
  std::string NativeSDKPriceHigh(bool useInter, bool useReward, bool byPrice) const;
  bool CanShowNative() const;

  void Show(const std::string& unit, RewardAdType purpose, std::function<void(bool earned)> ended);
  bool OnScreen() const { return static_cast<bool>(ended); }
  // The last one. Some never come, and keep the player waiting until they are given up.
  bool WasSeen() const { return shown; }
  bool NeverCame() const;
  // For those that nobody has asked for: a song that loads or runs is left in peace.
  bool MayInterrupt() const;

  Listeners<const AdEvent&> told;  // by the service, one a frame at most

  void Init() override;
  void OnFrame() override;

 private:
  struct Unit {
    bool ready = false;
    double revenue = 0;
    int failures = 0;
    SequenceHandle reload;
  };
  // The first among equals.
  std::string BestPaid(const std::vector<std::string>& units) const;
  void Begin();  // the service is there
  void Hear(const AdEvent& event);
  void LoadAgainLater(const AdEvent& failed);
  Sequence LoadIn(float pause, std::string name);
  void End(bool earned);

  std::map<std::string, Unit> units;
  bool started = false;
  // --- what is shown
  std::function<void(bool)> ended;
  RewardAdType purpose = RewardAdType::NONE;  // of the last one, too
  std::string unit;
  bool shown = false, earned = false;
  float waited = 0;  // real seconds since the last sign of life
};

// The places in the game for which the service has adverts.
namespace AdUnits {
inline const std::string Rewarded = "rewarded", Inter = "inter", Inter2 = "inter2",
                         Banner = "banner", Open = "open", Offer = "offer";
const std::vector<std::string>& Natives();  // native1 to native10
bool IsNativeOff();                         // no more of these are loaded
AdFormat FormatOf(const std::string& unit);
}  // namespace AdUnits

}  // namespace skip
