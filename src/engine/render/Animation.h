#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Math.h"
#include "engine/core/Tween.h"

namespace skip {

// How an object and those below it move: named states with their tracks, and
// the ways from one to another. Authored under "animations/", or in place:
//
//   { "states": {
//       "wait": { "length": 2, "loop": true,
//                 "tracks": { "arrow.rotation": [[0, [0, 0, 0]], [2, [0, 0, 360]]] },
//                 "ways": [ { "to": "pop", "when": "hit", "fade": 0.1 } ] },
//       "pop":  { "length": 0.4, "tracks": { ".scale": [[0, 1], [0.2, 1.3, "outBack"], [0.4, 1]] },
//                 "ways": [ { "to": "wait", "after": 1 } ] } },
//     "ways": [ { "to": "fall", "when": ["hurt", "lives < 1"] } ] }
//
// The first state is where it begins. A track names an object (a path; none: the
// animated one itself) and what changes: position, offset (from where it stood at
// first), rotation, scale, alpha, color, active. A key is a time, a value and the
// ease on the way to it. Ways beside the states are open from all of them.
struct Animation {
  enum class What { Position, Offset, Rotation, Scale, Alpha, Color, Active };
  struct Key {
    float time = 0;
    Vec4 value{0};
    Ease ease = Ease::Default;
  };
  struct Track {
    std::string object;
    What what = What::Position;
    std::vector<Key> keys;
    Vec4 At(float time) const;
  };
  struct Condition {  // "hit", "!grounded", "lives < 1"
    std::string parameter;
    char comparison = '>';  // < > =
    float value = 0;
  };
  struct Way {
    int to = 0;
    std::vector<Condition> when;  // all of them
    float after = -1;             // not before this share of the state's length
    float fade = 0;               // seconds
  };
  struct State {
    std::string name;
    float length = 1, speed = 1;
    std::string speedBy;  // a parameter that multiplies the speed
    bool loop = false;
    std::vector<Track> tracks;
    std::vector<Way> ways;
  };
  std::vector<State> states;
  std::vector<Way> ways;

  int Find(std::string_view state) const;  // -1: there is none
};
using AnimationRef = std::shared_ptr<const Animation>;

class Authored;
void ReadAuthored(const Authored& from, AnimationRef& to);

}  // namespace skip
