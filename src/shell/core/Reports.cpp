/*
 * Passes each report to the Receiver behind the door, with its name as a string of its own.
 */
#include "shell/core/Reports.h"

#include "shell/core/Door.h"

namespace skip {

std::string_view NameOf(AnalyticsEventId id) {
  std::string_view rest = kAnalyticsEventNames;
  // The id says how many names to skip, so the list must keep the order of the ids. With "A, B, C"
  // and 2, each round cuts a name, its comma and the space, which leaves "C"; the last name has no
  // comma and runs to the end.
  for (int skip = static_cast<int>(id); skip > 0; --skip) rest.remove_prefix(rest.find(',') + 2);
  return rest.substr(0, rest.find(','));
}

void Reports::Event(std::string_view name, const Properties& properties) {
  Door<Receiver>::Open().Event(std::string(name), properties);
}

void Reports::Milestone(std::string_view name, const Properties& properties) {
  Door<Receiver>::Open().Milestone(std::string(name), properties);
}

void Reports::Track(std::string_view name, const Properties& properties) {
  Door<Receiver>::Open().Track(std::string(name), properties);
}

void Reports::UserProperty(std::string_view name, const std::string& value) {
  Door<Receiver>::Open().UserProperty(std::string(name), value);
}

}  // namespace skip
