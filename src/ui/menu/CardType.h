#pragma once

#include <algorithm>

#include "data/tables/SongData.h"
#include "engine/core/Math.h"
#include "shell/TextKeys.h"

namespace skip {

// How the road of a song feels: a word and a colour on its cards.
struct CardType {
  std::string_view key;
  Color color;

  explicit CardType(const SongData& song) {
    constexpr Color kColors[] = {{0.36f, 0.88f, 0.9f}, {1, 0.82f, 0.4f}, {1, 0.73f, 0.68f}};
    const int type = std::clamp(song.CardType, 0, 2);
    key = TextKeys::CardTypes[type];
    color = kColors[type];
  }
};

}  // namespace skip
