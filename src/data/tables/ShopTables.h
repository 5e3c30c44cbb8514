#pragma once

#include "data/tables/ConfigTable.h"
#include "shell/prefs/Saved.h"

namespace skip {

// What an offer of the shop sells. `All` only asks for every kind.
enum class ShopDataType {
  DanJi = 0,
  LianJi = 1,
  Kuai = 2,
  vip = 3,
  privilege = 4,
  diamond = 5,
  All = 6
};
bool ReadCell(std::string_view cell, ShopDataType& field);

// One offer: a pebble by its id, or a product of the store by its name.
class ShopGroupData {
 public:
  ShopDataType dataType = ShopDataType::DanJi;
  int id = 0;
  std::string productID;

  int Key() const { return id; }
  static const std::vector<Column>& Columns();
};

class ShopGroupTable : public ConfigTable<ShopGroupData, ShopGroupTable> {
 public:
  static std::string TableName() { return "ShopGroupData"; }
  std::vector<Held<ShopGroupData>> GetShopDataByType(ShopDataType type) const;
  Held<ShopGroupData> GetShopDataByProductId(std::string_view productId) const;
};

// The order of pebbles on the shelf: favourites of the shop, then locked ones,
// then unlocked ones, each by id; offers without a pebble last. For stable_sort.
struct ShopGroupComparer {
  bool operator()(const Held<ShopGroupData>& one, const Held<ShopGroupData>& other) const;
};

// An ornament that a pebble can wear.
class ShopSkinData {
 public:
  int id = 0;
  int productID = 0;
  std::string Title, imageName;
  int islimited = 0, cost = 0, canTry = 0;
  int tryTime = 0;  // minutes
  std::string desc;
  int position = 0;  // where it is worn: an ornament in kOrnament, where alone it is seen
  std::string templateName;

  int Key() const { return id; }
  static const std::vector<Column>& Columns();
  int IsUnlock() const;
  void SetIsUnlock(int value);
  Saved<int> IsOwn() const { return Saved<int>(KeyOf("IsOwn"), 0); }
  Saved<DateTime> tryPlayTime() const { return Saved<DateTime>(KeyOf("tryPlayTime"), kMinDate); }
  bool IsTrying() const;

  static constexpr int kDefault = 8956;  // everybody's
  static constexpr int kOrnament = 1;

 private:
  std::string KeyOf(std::string_view value) const;
};

class ShopSkinTable : public ConfigTable<ShopSkinData, ShopSkinTable> {
 public:
  static std::string TableName() { return "ShopSkinData"; }
  static bool IsHere(const ShopSkinData& skin);     // where it would be seen
  Held<ShopSkinData> GetItem(int productID) const;  // by product, not by key
};

// A pack of gems in the store.
class InPurchaseData {
 public:
  int id = 0;
  ShopDataType dataType = ShopDataType::DanJi;
  std::string productID, imageName;
  int amount = 0, pauses = 0;  // gems, and how many quiet pauses earn them
  std::string descText;
  int isHot = 0;  // 1: with the mark of what is liked

  int Key() const { return id; }
  static const std::vector<Column>& Columns();
};

class InPurchaseTable : public ConfigTable<InPurchaseData, InPurchaseTable> {
 public:
  static std::string TableName() { return "InPurchaseData"; }
  static bool IsHere(const InPurchaseData& pack) { return pack.pauses > 0; }
  using ConfigTable::GetItem;
  Held<InPurchaseData> GetItem(std::string_view productId) const;
};

}  // namespace skip
