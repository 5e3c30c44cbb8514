#include "shell/core/Reports.h"

#include "engine/core/Engine.h"

namespace skip {

void Reports::Event(std::string_view name, const Properties& properties) {
  if (const Receiver& receiver = engine().Own<Receiver>(); receiver.event)
    receiver.event(name, properties);
}

void Reports::UserProperty(std::string_view name, const std::string& value) {
  if (const Receiver& receiver = engine().Own<Receiver>(); receiver.userProperty)
    receiver.userProperty(name, value);
}

void Reports::SetReceiver(Receiver receiver) { engine().Own<Receiver>() = std::move(receiver); }

}  // namespace skip
