/*
 * Reads keys and ranges from authored data and evaluates gradients and curves at a moment.
 * ReadKeys fills a list in order of time, and Between relies on that order when it looks for the
 * two keys around the moment. Gradient and Curve share both templates and differ only in the key
 * member they pass.
 */
#include "engine/render/Gradient.h"

#include <algorithm>

#include "engine/core/Authored.h"

namespace skip {

namespace {
// Mixes the keys around a moment.
template <class Key, class Value>
Value Between(const std::vector<Key>& keys, Value Key::*value, float time, const Value& otherwise) {
  if (keys.empty()) return otherwise;
  // The first key at or after the moment. With keys 0 at 0 and 1 at 0.5, time 0.25 lies halfway
  // and gives 0.5. Two keys at the same time make a step: exactly there the earlier one counts,
  // just after it the later one.
  const auto next =
      std::find_if(keys.begin(), keys.end(), [time](const Key& key) { return key.time >= time; });
  if (next == keys.begin()) return keys.front().*value;
  if (next == keys.end()) return keys.back().*value;
  const Key &from = *(next - 1), &to = *next;
  return Lerp(from.*value, to.*value, (time - from.time) / std::max(to.time - from.time, 1e-6f));
}

template <class Key, class Value>
void ReadKeys(const Authored& from, std::vector<Key>& to, Value Key::*value) {
  to.clear();
  for (int i = 0; i < from.Size(); ++i) {
    const Authored entry = from.At(i);
    if (entry.Size() != 2) entry.Fail("a key has a time and a value");
    Key key;
    ReadAuthored(entry.At(0), key.time);
    ReadAuthored(entry.At(1), key.*value);
    // Equal times pass, which allows such steps.
    if (!to.empty() && key.time < to.back().time) entry.Fail("keys stand in their order");
    to.push_back(key);
  }
}
}  // namespace

Color Gradient::At(float time) const {
  // The alpha inside the colour keys is replaced here by the one from the alpha keys.
  return Between(colors, &ColorKey::color, time, Color{})
      .WithAlpha(Between(alphas, &AlphaKey::alpha, time, 1.0f));
}

float Curve::At(float time) const { return Between(keys, &Key::value, time, 1.0f); }

void ReadAuthored(const Authored& from, Gradient& to) {
  // In this form a list that is not given keeps the keys that `to` already had.
  if (from.Has("colors") || from.Has("alphas")) {
    if (from.Has("colors")) ReadKeys(from.Member("colors"), to.colors, &Gradient::ColorKey::color);
    if (from.Has("alphas")) ReadKeys(from.Member("alphas"), to.alphas, &Gradient::AlphaKey::alpha);
    return;
  }
  ReadKeys(from, to.colors, &Gradient::ColorKey::color);
  to.alphas.clear();
  // The short form has one list, so each colour's alpha becomes an alpha key at the same time; At
  // would ignore it otherwise.
  for (const auto& key : to.colors) to.alphas.push_back({key.time, key.color.a});
}

void ReadAuthored(const Authored& from, Curve& to) { ReadKeys(from, to.keys, &Curve::Key::value); }

void ReadAuthored(const Authored& from, Range& to) {
  // One number sets both ends, so At gives it for any share.
  if (from.IsNumber()) {
    ReadAuthored(from, to.low);
    to.high = to.low;
    return;
  }
  if (from.Size() != 2) from.Fail("must be a number or a pair of them");
  ReadAuthored(from.At(0), to.low);
  ReadAuthored(from.At(1), to.high);
}

void ReadAuthored(const Authored& from, ColorRange& to) {
  if (from.IsText()) {
    ReadAuthored(from, to.low);
    to.high = to.low;
    return;
  }
  if (from.Size() != 2) from.Fail("must be a colour or a pair of them");
  ReadAuthored(from.At(0), to.low);
  ReadAuthored(from.At(1), to.high);
}

}  // namespace skip
