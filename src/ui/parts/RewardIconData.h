#pragma once

#include <string>
#include <string_view>

namespace skip {

class Controls;
class UIBaseIcon;

enum class RewardIconType { Diamond, ReviveCoin, Weapon, Skin, Song, Snowflake };

// What stands for a thing that can be won, bought or lent: its picture and what it
// is called. Every card that shows such a thing takes both from here.
struct RewardIconData {
  RewardIconData() = default;
  // `id` is that of a pebble, an ornament or a song. Of all else there is an amount,
  // and a picture with more of it for each `pile` up to 3.
  explicit RewardIconData(RewardIconType type, int id, int num = 1, int pile = 1);

  RewardIconType mIconType = RewardIconType::Diamond;
  int mId = 0, mNum = 0;
  std::string mName;         // key of what kind of thing it is
  std::string mInfo;         // its own name, or the key of that; "+20" of an amount
  std::string mIconImgName;  // empty: there is no such thing
  UIBaseIcon& ShowOn(const Controls& card, std::string_view picture, std::string_view info) const;
};

}  // namespace skip
