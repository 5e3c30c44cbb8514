/*
 * Looks up the name, text and picture of a reward once, in the constructor, so that ShowOn only
 * has to put them on a card. Amounts build theirs from the number and the pile; pebbles, ornaments
 * and songs take theirs from the row of their table.
 */
#include "ui/parts/RewardIconData.h"

#include "data/tables/ShopTables.h"
#include "data/tables/SongTable.h"
#include "data/tables/WeaponTable.h"
#include "shell/TextKeys.h"
#include "ui/parts/UIBaseIcon.h"
#include "ui/text/Amount.h"

namespace skip {

RewardIconData::RewardIconData(RewardIconType type, int id, int num, int pile)
    : mIconType(type), mId(id), mNum(num) {
  // For Diamond, a pile of 2 gives the picture "gem2"; Snowflake has one picture whatever the
  // pile.
  const auto amount = [&](std::string_view kind, std::string picture) {
    mName = kind;
    mInfo = "+" + AmountText(num);
    mIconImgName = std::move(picture);
  };
  const auto thing = [&](std::string_view kind, const auto& row, auto name, auto picture) {
    mName = kind;
    // An unknown id keeps the kind it was given but leaves mInfo and mIconImgName empty, the sign
    // that there is no such thing.
    if (!row) return;
    mInfo = (*row).*name;
    mIconImgName = (*row).*picture;
  };
  switch (type) {
    case RewardIconType::Diamond:
      amount(TextKeys::RewardGems, "gem" + std::to_string(pile));
      break;
    case RewardIconType::ReviveCoin:
      amount(TextKeys::RewardCoins, "coin" + std::to_string(pile));
      break;
    case RewardIconType::Snowflake:
      amount(TextKeys::RewardSnowflakes, "snowflake");
      break;
    case RewardIconType::Weapon:
      thing(TextKeys::RewardPebble, WeaponTable::Instance().GetItem(id), &WeaponData::Name,
            &WeaponData::IconStr);
      break;
    case RewardIconType::Skin:
      thing(TextKeys::OrnamentsTitle, ShopSkinTable::Instance().GetItem(id), &ShopSkinData::Title,
            &ShopSkinData::imageName);
      break;
    case RewardIconType::Song:
      thing(TextKeys::RewardSong, SongTable::Instance().GetItem(id), &SongData::Name,
            &SongData::Cover);
      break;
  }
}

UIBaseIcon& RewardIconData::ShowOn(const Controls& card, std::string_view picture,
                                   std::string_view info) const {
  card.SetWords(info, mInfo);
  // Both names must be those of controls on the card: `info` takes the words, `picture` carries
  // the icon.
  auto& icon = UIWidget::Attach<UIBaseIcon>(card.Need(picture));
  icon.SetIconData(*this);
  return icon;
}

}  // namespace skip
