#include "shell/core/Reports.h"

#include "shell/core/Door.h"

namespace skip {

void Reports::Event(std::string_view name, const Properties& properties) {
  Door<Receiver>::Open().Event(std::string(name), properties);
}

void Reports::UserProperty(std::string_view name, const std::string& value) {
  Door<Receiver>::Open().UserProperty(std::string(name), value);
}

}  // namespace skip
