/*
 * Ties the columns of five small tables to the fields of their rows. Each list is a static inside
 * its function, built at the first call and handed out by reference from then on. A new field
 * needs an entry here beside its member in the header.
 */
#include "data/tables/SmallTables.h"

namespace skip {

const std::vector<Column>& RemoteData1::Columns() {
  static const std::vector<Column> columns{
      {"Id", &RemoteData1::Id}, {"DefaultHitSoundData", &RemoteData1::DefaultHitSoundData}};
  return columns;
}

// RoadWidth is still bound, though its value changes nothing in the game.
const std::vector<Column>& SceneData::Columns() {
  static const std::vector<Column> columns{
      {"Id", &SceneData::Id},
      {"Name", &SceneData::Name},
      {"MinFireworkTime", &SceneData::MinFireworkTime},
      {"MaxFireworkTime", &SceneData::MaxFireworkTime},
      {"RoadWidth", &SceneData::RoadWidth},
      {"PerfectAreaX", &SceneData::PerfectAreaX},
      {"PerfectAreaRate", &SceneData::PerfectAreaRate},
      {"PerfectAreaRateView", &SceneData::PerfectAreaRateView},
      {"FrontDistance", &SceneData::FrontDistance},
      {"BehindDistance", &SceneData::BehindDistance},
  };
  return columns;
}

const std::vector<Column>& TipData::Columns() {
  static const std::vector<Column> columns{{"ID", &TipData::ID}, {"Tip", &TipData::Tip}};
  return columns;
}

// GroupId is the key, so each group has its row to lead to a theme.
const std::vector<Column>& GroupThemeData::Columns() {
  static const std::vector<Column> columns{{"GroupId", &GroupThemeData::GroupId},
                                           {"ThemeId", &GroupThemeData::ThemeId}};
  return columns;
}

// The two last fields are floats, so they can hold a fraction of a point.
const std::vector<Column>& LevelExpData::Columns() {
  static const std::vector<Column> columns{{"Level", &LevelExpData::Level},
                                           {"Exp", &LevelExpData::Exp},
                                           {"StarToExp", &LevelExpData::StarToExp},
                                           {"CrownToExp", &LevelExpData::CrownToExp}};
  return columns;
}

}  // namespace skip
