#pragma once

#include <map>
#include <nlohmann/json.hpp>
#include <string>

namespace skip {

class TestHost;

// Sees and hears what a player does, and knows what nobody should ever meet,
// wherever they are and however they came there.
class Witness {
 public:
  explicit Witness(TestHost& host);
  ~Witness();
  Witness(const Witness&) = delete;

  // Asked some times a second: what is wrong; empty while all is well.
  std::string Fault(const nlohmann::json& state);

 private:
  using Json = nlohmann::json;
  // Each looks after one thing.
  std::string Stage(const Json& state);
  std::string Time(const Json& state);
  std::string Picture(const Json& state);
  std::string Sound(const Json& state);
  std::string Counters(const Json& state);
  std::string Belongings(const Json& state);

  // What may be so for a moment, while one thing follows another, has lasted for too long.
  bool Lasts(const std::string& what, bool now, double seconds);
  bool PlaceIsEmpty();

  TestHost& host;
  int listener;
  std::string error;  // the first one in the log
  Json before;        // what was seen the last time
  std::map<std::string, double> since;
  std::string window;  // the topmost one
  bool homeSeen = false;
};

}  // namespace skip
