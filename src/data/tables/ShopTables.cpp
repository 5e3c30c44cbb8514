/*
 * Ties the columns of the shop's tables to their fields, and finds, sorts and checks their rows.
 * Offers name what they sell by productID, which the comparer turns into a pebble of WeaponTable.
 * What a player has of an ornament is not in its row but saved under a key made from the row's id,
 * so it is read anew at each question.
 */
#include "data/tables/ShopTables.h"

#include <algorithm>
#include <tuple>

#include "data/state/GameState.h"
#include "data/tables/WeaponTable.h"
#include "engine/core/Prototype.h"
#include "shell/util/Format.h"

namespace skip {

// A cell holds a name or a number. The names stand in the order of the enum, so that an index is
// the value: "Kuai" and "2" both give 2. Anything else, such as "9" or an unknown word, returns
// false and leaves the field as it was.
bool ReadCell(std::string_view cell, ShopDataType& field) {
  constexpr std::string_view names[] = {"DanJi",     "LianJi",  "Kuai", "vip",
                                        "privilege", "diamond", "All"};
  const auto name = std::find(std::begin(names), std::end(names), cell);
  const int value = name != std::end(names) ? static_cast<int>(name - std::begin(names))
                                            : ParseInt(cell).value_or(-1);
  if (value < 0 || value > static_cast<int>(ShopDataType::All)) return false;
  field = static_cast<ShopDataType>(value);
  return true;
}

const std::vector<Column>& ShopGroupData::Columns() {
  static const std::vector<Column> columns{{"dataType", &ShopGroupData::dataType},
                                           {"id", &ShopGroupData::id},
                                           {"productID", &ShopGroupData::productID}};
  return columns;
}

// Keeps the order of the table; when nothing fits, the result is empty.
std::vector<Held<ShopGroupData>> ShopGroupTable::GetShopDataByType(ShopDataType type) const {
  std::vector<Held<ShopGroupData>> found;
  for (const auto& row : rows)
    if (type == ShopDataType::All || row->dataType == type) found.push_back(row);
  return found;
}

Held<ShopGroupData> ShopGroupTable::GetShopDataByProductId(std::string_view productId) const {
  return FirstRow(rows, [=](const auto& row) { return row->productID == productId; });
}

bool ShopGroupComparer::operator()(const Held<ShopGroupData>& one,
                                   const Held<ShopGroupData>& other) const {
  // Tuples compare by group first and by id only within one: a featured pebble 30 is (0, 30) and
  // comes before a locked 12 at (1, 12). A featured one stays in front even when unlocked. Offers
  // without a pebble are all (3, 0), hence equal, and keep their order only in a stable sort.
  // Unlocking must not change while a sort runs.
  const auto place = [](const Held<ShopGroupData>& offer) {
    const auto pebble = WeaponTable::Instance().GetItem(ParseInt(offer->productID).value_or(0));
    if (!pebble) return std::tuple(3, 0);
    const bool featured = pebble->Opens() == ItemLockType::FEATURED;
    return std::tuple(featured ? 0 : pebble->IsUnlock() == 1 ? 2 : 1, pebble->Id);
  };
  return place(one) < place(other);
}

const std::vector<Column>& ShopSkinData::Columns() {
  static const std::vector<Column> columns{{"id", &ShopSkinData::id},
                                           {"productID", &ShopSkinData::productID},
                                           {"Title", &ShopSkinData::Title},
                                           {"imageName", &ShopSkinData::imageName},
                                           {"islimited", &ShopSkinData::islimited},
                                           {"cost", &ShopSkinData::cost},
                                           {"canTry", &ShopSkinData::canTry},
                                           {"tryTime", &ShopSkinData::tryTime},
                                           {"desc", &ShopSkinData::desc},
                                           {"position", &ShopSkinData::position},
                                           {"templateName", &ShopSkinData::templateName}};
  return columns;
}

// Id 12 and "IsUnlock" give "Skin.12_IsUnlock". Another format, or another id in the table, would
// lose what players have saved.
std::string ShopSkinData::KeyOf(std::string_view value) const {
  return FormatText("Skin.{0}_{1}", id, value);
}
// VIP counts as unlocked without anything being written, so the saved value holds again once IsVIP
// is no longer 1.
int ShopSkinData::IsUnlock() const {
  return gameState().IsVIP == 1 ? 1 : Saved<int>(KeyOf("IsUnlock"), 0).Get();
}
void ShopSkinData::SetIsUnlock(int value) { Saved<int>(KeyOf("IsUnlock"), 0) = value; }
bool ShopSkinData::IsTrying() const {
  return canTry == 1 && IsTrialRunning(tryTime, tryPlayTime());
}

// A row that names no template passes at any position. The engine is asked for a template only
// when the ornament is worn at kOrnament.
bool ShopSkinTable::IsHere(const ShopSkinData& skin) {
  return skin.templateName.empty() ||
         (skin.position == ShopSkinData::kOrnament &&
          engine().templates->Exists("song/ornaments/" + skin.templateName));
}

Held<ShopSkinData> ShopSkinTable::GetItem(int productID) const {
  return FirstRow(rows, [=](const auto& row) { return row->productID == productID; });
}

const std::vector<Column>& InPurchaseData::Columns() {
  static const std::vector<Column> columns{
      {"id", &InPurchaseData::id},
      {"dataType", &InPurchaseData::dataType},
      {"productID", &InPurchaseData::productID},
      {"imageName", &InPurchaseData::imageName},
      {"amount", &InPurchaseData::amount},
      {"pauses", &InPurchaseData::pauses},
      {"descText", &InPurchaseData::descText},
      {"isHot", &InPurchaseData::isHot},
  };
  return columns;
}

Held<InPurchaseData> InPurchaseTable::GetItem(std::string_view productId) const {
  return FirstRow(rows, [=](const auto& row) { return row->productID == productId; });
}

}  // namespace skip
