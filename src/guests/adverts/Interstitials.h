#pragma once

#include <functional>
#include <optional>

#include "engine/core/Messages.h"
#include "shell/core/ComponentSingleton.h"
#include "shell/prefs/Saved.h"

namespace skip {

// Adverts between two screens: not too soon after the last one, not for ever in
// one day, and never for those who have bought themselves free of them.
class Interstitials : public ComponentSingleton<Interstitials> {
 public:
  using Onward = std::function<void()>;
  static constexpr int kMostADay = 20;

  bool MayShow();
  // False: there is nothing to show, and `onward` will not run. A gift may follow, at
  // the next quiet moment.
  bool Show(const Onward& onward);
  void ShowAnnounced();             // if the player is still at home
  void RequestInterstitialVideo();  // or not: every other time
  void CountSeen();                 // whoever has asked for it: one may have paid a reward
  // Machines with much memory keep two of them loaded.
  static bool UseDoubleAdi();

  void OnFrame() override;
  void OnPause(bool paused) override;
  void OnFocus(bool focused) override;

 private:
  void OnInstance() override;
  bool OthersTake(const Question<>& moment);
  bool BeforeReviveOffer();
  static std::string NextUnit();  // empty: none is ready, and they are asked for again
  void ShowAtWindow(const std::string& from, const std::string& to);
  bool WantsBanner() const;
  void ShowBanner(bool shown);
  void ShowNative();
  bool OfferFreeReward();

  std::optional<double> lastClosed, lastNative;  // real seconds since the start of the game
  Saved<int> AdiShow{"Account.AdiShow", 0};      // ever
  Saved<int> shownToday{"Adverts.DailyIntersCount", 0};
  SavedDay countedDay{"Adverts.IntersCountDate", kLongAgo};
  std::string window;  // the one that has the player
  bool bannerShown = false;
  bool others = false;        // are asked now
  bool away = false;          // the game was hidden since that window came
  int steps = 0;              // towards a gift, of which the player has not been told
  std::optional<float> idle;  // real seconds in which nobody did anything; none before a touch
};

}  // namespace skip
