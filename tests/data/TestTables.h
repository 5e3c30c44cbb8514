/*
 * Supplies a small set of tables and one account as text, keyed by the path each has in a package,
 * so that a test can lay out a whole package from one map. Every .txt entry starts with a line for
 * human readers, then come the column names and the rows, split by tabs; the account is plain
 * JSON. The map is built anew on each call, so a caller may change its copy without disturbing
 * another test.
 */
#pragma once

#include <map>
#include <string>

namespace skip {

// A small package: six songs on all kinds of tabs, pebbles of every rank.
inline std::map<std::string, std::string> TestTables() {
  // The HotList of SongData_General holds 999, which has no row in SongData, and 1004 twice, so
  // whoever reads the list meets both an unknown id and a duplicate. Tidying it would take these
  // cases away.
  return {
      {"tables/SongData.txt",
       "for people\n"
       "SongId\tSortId\tName\tLevel\tUnlockType\tUnlockNum\tTabType\tNew\tRecommend\tSnowflake\n"
       "1001\t2\tFirst Light\t1\t0\t1\t0\t0\t1\t2_5\n"
       "1002\t1\tPaper Boats\t1\t1\t300\t0\t1\t0\t0_0\n"
       "1003\t3\tUndertow\t2\t8\t1\t2\t1\t0\t0_0\n"
       "1004\t4\tNight Ferry\t2\t8\t1\t0\t1\t1\t0_0\n"
       "1007\t5\tStill Water\t1\t0\t3\t0\t0\t0\t0_0\n"
       "1009\t6\tKept Aside\t1\t1\t1\t1\t1\t0\t0_0\n"
       "1010\t7\tAlmost There\t1\t1\t1\t3\t1\t0\t0_0\n"},
      {"tables/SongConfig.txt",
       "for people\nRegion\tDailyList\tHotList\n"
       "SongData_General\t1001|1002\t1004|1009|999|1002|1004\n"
       "SongData_Thai\t1003\t1003\n"},
      {"tables/WeaponData.txt",
       "for people\nId\tName\tUnlockType\tUnlockNum\tTryDuration\tSkinRank\tWenHao\n"
       "4001\tpebble_nickname_4001\t0\t0\t0\tB\t0\n"
       "4002\tpebble_nickname_4002\t1\t300\t0\tB\t0\n"
       "4003\tpebble_nickname_4003\t6\t5|2\t10\tS\t1\n"
       "4004\tpebble_nickname_4004\t5\t1\t0\tS\t0\n"},
      {"tables/LevelExpData.txt",
       "for people\nLevel\tExp\tStarToExp\tCrownToExp\n"
       "1\t100\t10\t20\n2\t200\t10\t20\n3\t300\t10\t20\n4\t400\t10\t20\n"},
      {"tables/SceneData.txt", "for people\nId\tName\tRoadWidth\n2024\t2024\t-1\n"},
      {"tables/ChannelData.txt", "for people\nId\tName\tPercent\tPercentOldUser\n1\tlake\t1\t1\n"},
      {"tables/BGConfig.txt", "for people\nID\tColor1\n9001\t1\n"},
      {"tables/BuffData.txt", "for people\nId\n5\n"},
      {"tables/GroupThemeData.txt", "for people\nGroupId\n1\n"},
      {"tables/InPurchaseData.txt", "for people\nid\tproductID\tpauses\n101\tgems\t3\n"},
      {"tables/KuaiData.txt", "for people\nId\n5001\n"},
      {"tables/RemoteData1.txt", "for people\nId\tDefaultHitSoundData\n5\t3\n"},
      {"tables/ShopGroupData.txt", "for people\nid\tproductID\n1\t4001\n"},
      {"tables/TipData.txt", "for people\nID\n1\n"},
      {"tables/ShopSkinData.txt", "for people\nid\tproductID\n1\t8956\n2\t7\n"},
      {"data/account.json", R"({"Name": "Guest", "Level": 1, "Gem": 150, "TotalStar": 0})"},
  };
}

}  // namespace skip
