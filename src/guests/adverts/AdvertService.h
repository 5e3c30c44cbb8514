#pragma once

#include <functional>
#include <string>
#include <vector>

#include "shell/core/Door.h"

namespace skip {

enum class AdFormat { Rewarded, Interstitial, Banner, AppOpen, Native, RewardedInterstitial };

// What a service tells of one of its adverts.
struct AdEvent {
  enum Kind {
    Ready,
    Loaded,
    LoadFailed,
    Shown,
    ShowFailed,
    Clicked,
    Earned,
    Closed,
    Paid,
    Removed
  } kind;
  AdFormat format = AdFormat::Rewarded;
  std::string unit{}, network{};
  double revenue = 0;
  int error = 0;
};

// A service that shows adverts; here there is none. A real one is one class that
// stands behind this door, and owes this: `Ready` once it has started; an answer to
// each Load; Shown, Earned if it was watched to its end, and Closed for each Show.
// Nobody waits for ever if it forgets one of them. It may tell from any thread.
class AdvertService {
 public:
  virtual ~AdvertService() = default;
  virtual bool Start(std::function<void(AdEvent)> tell) { return static_cast<void>(tell), false; }
  virtual void Load(AdFormat, const std::string& unit) { static_cast<void>(unit); }
  // Native ones stay for so many seconds; all others know that themselves.
  virtual void Show(AdFormat, const std::string& unit, int seconds) {
    static_cast<void>(unit), static_cast<void>(seconds);
  }
  virtual void Hide(const std::string& unit) { static_cast<void>(unit); }  // the banner
  virtual void SetSegment(int key, const std::vector<int>& values) {
    static_cast<void>(key), static_cast<void>(values);
  }
  virtual void ShowDebugger() {}
  // Where the law asks for the player's word first.
  virtual bool NeedsConsent() { return false; }
  virtual void AskConsent(std::function<void(bool given)> done) { done(true); }
};

inline AdvertService& advertService() { return Door<AdvertService>::Open(); }

}  // namespace skip
