#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <utility>
#include <variant>
#include <vector>

#include "shell/core/Door.h"

namespace skip {

using ReportValue = std::variant<bool, int, std::int64_t, double, std::string>;
// What a report says beside its name, in order.
using ReportValues = std::vector<std::pair<std::string, ReportValue>>;

// The services outside that would hear the game's reports. The game ships with
// none: these answers send nothing to anybody. A build that has one puts it
// behind the door.
class AnalyticsService {
 public:
  virtual ~AnalyticsService() = default;
  // Answers once, from any thread: whether it can be used in this run.
  virtual void Start(std::function<void(bool ready)> done) { done(true); }
  // Tells, perhaps much later, where the player has come from: a JSON text.
  virtual void StartAttribution(std::function<void(std::string)> tell) { static_cast<void>(tell); }
  // How the game is played. Only texts, doubles and 64-bit numbers arrive here.
  virtual void LogEvent(const std::string&, const ReportValues&) {}
  // What came of an installation; all values are texts.
  virtual void LogAttribution(const std::string&, const ReportValues&) {}
  // What a single player does, and what is known of them. Of players who want none of
  // it nothing comes but this word.
  virtual void SetTracking(bool on) { static_cast<void>(on); }
  // Goes with every later one.
  virtual void SetSuperProperties(const ReportValues&) {}
  virtual void Track(const std::string&, const ReportValues&) {}
  virtual void SetUser(const ReportValues&) {}
  virtual void SetUserOnce(const ReportValues&) {}
};

inline AnalyticsService& analyticsService() { return Door<AnalyticsService>::Open(); }

}  // namespace skip
