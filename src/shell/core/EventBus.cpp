/*
 * Keeps the handlers of each event in order of subscription, under the pair of its name and group,
 * and calls them with a list of values. Add, Remove and Call reach that list through
 * Subscriptions::Of, which first drops the handlers that no longer live.
 */
#include "shell/core/EventBus.h"

#include <algorithm>
#include <map>
#include <stdexcept>

#include "engine/core/Engine.h"

namespace skip {
namespace {

using Handlers = std::vector<std::shared_ptr<const EventHandler>>;

struct Subscriptions {
  std::map<std::pair<std::string, std::string>, Handlers> byEvent;

  // Those who still live.
  Handlers& Of(const Event& event) {
    Handlers& handlers = byEvent[{std::string(event.name), std::string(event.group)}];
    std::erase_if(handlers, [](const auto& handler) { return !handler->Alive(); });
    return handlers;
  }
};

Subscriptions& subscriptions() { return engine().Own<Subscriptions>(); }

}  // namespace

void EventHandler::Misfit(const std::type_info& signature) {
  throw std::invalid_argument(std::string("the values of an event do not fit its handler, ") +
                              signature.name());
}

Event EventBus::ById(LogicEventId id) {
  static constexpr std::string_view names[] = {"NONE", "TestEvent", "ShowBonus"};
  return {names[static_cast<int>(id)], "by number"};
}

void EventBus::Add(const Event& event, std::shared_ptr<const EventHandler> handler) {
  Handlers& handlers = subscriptions().Of(event);
  // The first one can speak for all, since each was checked this way when it was added. Once the
  // list is empty, another signature may begin.
  if (!handlers.empty() && handlers.front()->Signature() != handler->Signature())
    throw std::invalid_argument("the handlers of " + std::string(event.name) +
                                " take other values than this one");
  handlers.push_back(std::move(handler));
}

void EventBus::Remove(const Event& event, const EventHandler& handler) {
  Handlers& handlers = subscriptions().Of(event);
  const auto last = std::find_if(handlers.rbegin(), handlers.rend(),
                                 [&](const auto& one) { return one->Same(handler); });
  // A reverse iterator's base() lies one element further on: for a match at index 1, last.base()
  // is index 2 and std::next(last).base() is index 1, the one to erase.
  if (last != handlers.rend()) handlers.erase(std::next(last).base());
}

void EventBus::Call(const Event& event, const EventValues& values) {
  const Handlers now = subscriptions().Of(event);  // what handlers change counts from the next time
  for (const auto& handler : now)
    if (handler->Alive()) handler->Call(values);
}

}  // namespace skip
