#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace skip {

// How many adverts the player has watched towards each thing of the shop that
// is paid that way.
struct ShopAdRecord {
  std::string productId;
  int shoptype = 0;
  int playerAdTimes = 0, NeedAdTimes = 0;
};

class ShopAdRecords {
 public:
  void Init() { ReadData(); }
  void ReadData();
  void RecordData() const;

  // "1/4" for the card; a single advert and an unknown product have texts of their own.
  std::string GetAdTimes(std::string_view productId) const;
  int TimesNeeded(std::string_view productId) const;  // 0 for an unknown one
  // One more advert. True when it was the last one needed; the count then starts again.
  bool AddAdTimes(std::string_view productId);

  std::vector<ShopAdRecord> shopAdDatas;
};

}  // namespace skip
