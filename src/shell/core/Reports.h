#pragma once

#include <functional>
#include <map>
#include <string>
#include <string_view>

namespace skip {

// What lower rooms tell the statistics. Until a service takes the reports, they
// go nowhere.
class Reports {
 public:
  using Properties = std::map<std::string, std::string>;
  static void Event(std::string_view name, const Properties& properties = {});
  static void UserProperty(std::string_view name, const std::string& value);

  struct Receiver {
    std::function<void(std::string_view name, const Properties&)> event;
    std::function<void(std::string_view name, const std::string& value)> userProperty;
  };
  static void SetReceiver(Receiver receiver);
};

}  // namespace skip
