#pragma once

#include <map>
#include <string>
#include <string_view>

#include "shell/core/AnalyticsEventId.h"

namespace skip {

// What the rooms below the services tell the statistics. With nobody behind
// the door (Door<Reports::Receiver>) it goes nowhere.
class Reports {
 public:
  using Properties = std::map<std::string, std::string>;
  static void Event(AnalyticsEventId id, const Properties& properties = {}) {
    Event(NameOf(id), properties);
  }
  static void Event(std::string_view name, const Properties& properties = {});
  // One that those who brought the player here hear of, too.
  static void Milestone(std::string_view name, const Properties& properties = {});
  // The second kind of report, with names of its own: what a single player does.
  static void Track(std::string_view name, const Properties& properties);
  static void UserProperty(std::string_view name, const std::string& value);

  class Receiver {
   public:
    virtual ~Receiver() = default;
    virtual void Event(const std::string&, const Properties&) {}
    virtual void Milestone(const std::string& name, const Properties& about) { Event(name, about); }
    virtual void Track(const std::string&, const Properties&) {}
    virtual void UserProperty(const std::string&, const std::string&) {}
  };
};

}  // namespace skip
