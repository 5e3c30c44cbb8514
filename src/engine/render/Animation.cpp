#include "engine/render/Animation.h"

#include <algorithm>
#include <cstring>
#include <map>
#include <nlohmann/json.hpp>
#include <sstream>
#include <stdexcept>

#include "engine/core/Authored.h"
#include "engine/core/Engine.h"
#include "engine/core/Log.h"
#include "engine/files/Files.h"

namespace skip {

template <>
inline constexpr EnumName<Animation::What> kEnumNames<Animation::What>[] = {
    {"position", Animation::What::Position}, {"offset", Animation::What::Offset},
    {"rotation", Animation::What::Rotation}, {"scale", Animation::What::Scale},
    {"alpha", Animation::What::Alpha},       {"color", Animation::What::Color},
    {"active", Animation::What::Active}};
template <>
inline constexpr EnumName<Ease> kEnumNames<Ease>[] = {
    {"linear", Ease::Linear},       {"inQuad", Ease::InQuad},   {"outQuad", Ease::OutQuad},
    {"inOutQuad", Ease::InOutQuad}, {"inCubic", Ease::InCubic}, {"outCubic", Ease::OutCubic},
    {"inOutSine", Ease::InOutSine}, {"outBack", Ease::OutBack}, {"outElastic", Ease::OutElastic}};

int Animation::Find(std::string_view state) const {
  const auto found = std::find_if(states.begin(), states.end(),
                                  [state](const State& one) { return one.name == state; });
  return found == states.end() ? -1 : static_cast<int>(found - states.begin());
}

Vec4 Animation::Track::At(float time) const {
  const auto next =
      std::find_if(keys.begin(), keys.end(), [time](const Key& key) { return key.time > time; });
  if (next == keys.begin()) return next->value;
  if (next == keys.end()) return keys.back().value;
  const Key& from = *(next - 1);
  if (what == What::Active) return from.value;
  const float t = (time - from.time) / (next->time - from.time);
  return from.value + (next->value - from.value) * Eased(next->ease, t);
}

namespace {
Vec4 ReadValue(const Authored& from, Animation::What what) {
  if (what == Animation::What::Active) return Vec4(from.Flag() ? 1 : 0);
  if (what == Animation::What::Color) {
    Color color;
    ReadAuthored(from, color);
    return {color.r, color.g, color.b, color.a};
  }
  if (from.IsNumber() && (what == Animation::What::Alpha || what == Animation::What::Scale))
    return Vec4(static_cast<float>(from.Number()));
  Vec3 value;
  ReadAuthored(from, value);
  return Vec4(value, 0);
}

Animation::Track ReadTrack(const std::string& name, const Authored& from) {
  Animation::Track track;
  const auto dot = name.rfind('.');
  if (dot == std::string::npos) from.Fail("a track is called \"object.what\"");
  track.object = name.substr(0, dot);
  const auto* what = std::find_if(
      std::begin(kEnumNames<Animation::What>), std::end(kEnumNames<Animation::What>),
      [&](const auto& entry) { return entry.name == std::string_view(name).substr(dot + 1); });
  if (what == std::end(kEnumNames<Animation::What>)) from.Fail("nothing of that name can change");
  track.what = what->value;
  for (int i = 0; i < from.Size(); ++i) {
    const Authored entry = from.At(i);
    if (entry.Size() < 2 || entry.Size() > 3) entry.Fail("a key has a time, a value and an ease");
    Animation::Key key;
    ReadAuthored(entry.At(0), key.time);
    key.value = ReadValue(entry.At(1), track.what);
    if (entry.Size() == 3) ReadAuthored(entry.At(2), key.ease);
    if (!track.keys.empty() && key.time <= track.keys.back().time)
      entry.Fail("keys stand in their order");
    track.keys.push_back(key);
  }
  if (track.keys.empty()) from.Fail("has no keys");
  return track;
}

Animation::Condition ReadCondition(const Authored& from) {
  std::istringstream words(from.Text());
  Animation::Condition condition;
  std::string comparison;
  words >> condition.parameter;
  if (words >> comparison) {
    condition.comparison = comparison[0];
    if (comparison.size() != 1 || !std::strchr("<>=", comparison[0]) || !(words >> condition.value))
      from.Fail("a condition is \"name\", \"!name\" or \"name < 1\"");
  } else if (condition.parameter.starts_with('!')) {
    condition.parameter.erase(0, 1);
    condition.comparison = '=';
  }
  return condition;
}

std::vector<Animation::Way> ReadWays(const Authored& from, const Animation& animation) {
  std::vector<Animation::Way> ways;
  for (int i = 0; i < from.Size(); ++i) {
    const Authored entry = from.At(i);
    Animation::Way way;
    way.to = animation.Find(entry.Member("to").Text());
    if (way.to < 0) entry.Member("to").Fail("there is no such state");
    if (entry.Has("when")) {
      const Authored when = entry.Member("when");
      if (when.IsText())
        way.when.push_back(ReadCondition(when));
      else
        for (int k = 0; k < when.Size(); ++k) way.when.push_back(ReadCondition(when.At(k)));
    }
    if (entry.Has("after")) ReadAuthored(entry.Member("after"), way.after);
    if (entry.Has("fade")) ReadAuthored(entry.Member("fade"), way.fade);
    if (way.when.empty() && way.after < 0) entry.Fail("needs \"when\" or \"after\"");
    ways.push_back(std::move(way));
  }
  return ways;
}

AnimationRef ReadAnimation(const Authored& from) {
  auto animation = std::make_shared<Animation>();
  const Authored states = from.Member("states");
  for (const std::string& name : states.Members()) {
    const Authored entry = states.Member(name);
    Animation::State& state = animation->states.emplace_back();
    state.name = name;
    if (entry.Has("length")) ReadAuthored(entry.Member("length"), state.length);
    if (state.length <= 0) entry.Fail("lasts no time");
    if (entry.Has("speed")) ReadAuthored(entry.Member("speed"), state.speed);
    if (entry.Has("speedBy")) ReadAuthored(entry.Member("speedBy"), state.speedBy);
    if (entry.Has("loop")) ReadAuthored(entry.Member("loop"), state.loop);
    if (!entry.Has("tracks")) continue;
    const Authored tracks = entry.Member("tracks");
    for (const std::string& track : tracks.Members())
      state.tracks.push_back(ReadTrack(track, tracks.Member(track)));
  }
  if (animation->states.empty()) states.Fail("needs one state at least");
  for (Animation::State& state : animation->states)
    if (const Authored entry = states.Member(state.name); entry.Has("ways"))
      state.ways = ReadWays(entry.Member("ways"), *animation);
  if (from.Has("ways")) animation->ways = ReadWays(from.Member("ways"), *animation);
  return animation;
}

struct Animations {
  std::map<std::string, AnimationRef> loaded;

  AnimationRef Load(const std::string& name) {
    const auto known = loaded.find(name);
    if (known != loaded.end()) return known->second;
    AnimationRef& animation = loaded[name];
    Guarded("animations/" + name + ".json", [&] {
      const auto text = engine().package->Text("animations/" + name);
      if (!text) throw std::runtime_error("there is no such animation");
      const auto json = nlohmann::ordered_json::parse(*text);
      const Authored::Context context;
      animation = ReadAnimation(Authored(&json, context, name));
    });
    return animation;
  }
};
}  // namespace

void ReadAuthored(const Authored& from, AnimationRef& to) {
  if (from.IsNone())
    to = nullptr;
  else
    to = from.IsText() ? engine().Own<Animations>().Load(from.Text()) : ReadAnimation(from);
}

}  // namespace skip
