#pragma once

#include <nlohmann/json.hpp>
#include <optional>
#include <stdexcept>
#include <string>
#include <vector>

#include "Witness.h"
#include "engine/core/Input.h"
#include "engine/host/DriveProbe.h"
#include "engine/host/TestHost.h"

namespace skip {

// A command that could not be done, with the reason for whoever wrote the script.
struct DriveError : std::runtime_error {
  using std::runtime_error::runtime_error;
};

// Plays the game by commands, one a line; see tools/drive for the list. Touches
// and keys go the way that those of a window go. Positions are pixels, origin
// top left.
class Driver {
 public:
  explicit Driver(TestHost& host) : host(host), witness(host) {}

  // Always has "t", the game's time; "error" tells that it could not be done.
  nlohmann::json Do(const std::string& line);
  // Before the game starts. Its rooms know how they save; what none of them
  // claims is stored plainly.
  static void SetSaved(Engine& game, const std::string& name, const std::string& value);
  // What "steer" does before each frame; for those who make the frames themselves.
  void MoveSteeringFinger();

 private:
  using Words = std::vector<std::string>;

  nlohmann::json Carry(const std::string& line);
  void Wait(const Words& words);
  void Until(Words words);
  void Tap(const Words& words);
  void Drag(const Words& words);
  void Type(const std::string& text);
  void Key(const std::string& name);
  void Steer(const std::string& how);
  void Focus(bool has);
  void Background(bool hidden);
  void Resize(const std::string& size);
  void Save(const std::string& what, const std::string& file);
  void Expect(const Words& words);
  nlohmann::json Wander(const Words& words);
  nlohmann::json State();

  void Frame();
  void Look();
  void Push(InputEvent::Kind kind, int finger, Vec2 fromBottom);

  TestHost& host;
  Witness witness;
  std::optional<DriveProbe::Steering> steering;
  bool steeringFingerDown = false;
  Vec2 steeringPlace{0};
};

}  // namespace skip
