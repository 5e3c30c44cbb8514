#pragma once

#include "data/tables/ConfigTable.h"
#include "data/tables/PlaceNumbers.h"

namespace skip {

// Single numbers by id; the head of the table tells what each is.
class RemoteData1 {
 public:
  int Id = 0, DefaultHitSoundData = 0;
  int Key() const { return Id; }
  static const std::vector<Column>& Columns();
};

class RemoteDataTable : public ConfigTable<RemoteData1, RemoteDataTable> {
 public:
  static std::string TableName() { return "RemoteData1"; }
  static constexpr int kInterstitialPause = 4, kRewardedPause = 5;  // rows: seconds between adverts
  int NativeShowTime() const { return Value(8); }
  int NativePriority() const { return Value(9); }

 private:
  int Value(int id) const { return ContainsItem(id) ? GetItem(id)->DefaultHitSoundData : 0; }
};

// The surroundings a song is played in. Distances are in thousandths; a
// negative one leaves things as they are.
class SceneData {
 public:
  int Id = 0;
  std::string Name;
  int MinFireworkTime = 0, MaxFireworkTime = 0;
  int RoadWidth = 0;  // changes nothing: all roads are as wide as a hand reaches (RoadSize)
  int PerfectAreaX = 0, PerfectAreaRate = 0, PerfectAreaRateView = 0;
  int FrontDistance = 0, BehindDistance = 0;

  int Key() const { return Id; }
  static const std::vector<Column>& Columns();
};

class SceneTable : public ConfigTable<SceneData, SceneTable> {
 public:
  static std::string TableName() { return "SceneData"; }
  static constexpr int kNeeded = PlaceNumbers::Lake;
};

class TipData {
 public:
  int ID = 0;
  std::string Tip;
  int Key() const { return ID; }
  static const std::vector<Column>& Columns();
};

class TipTable : public ConfigTable<TipData, TipTable> {
 public:
  static std::string TableName() { return "TipData"; }
};

// The theme that the menu wears while a group of songs is on screen.
class GroupThemeData {
 public:
  int GroupId = 0, ThemeId = 0;
  int Key() const { return GroupId; }
  static const std::vector<Column>& Columns();
};

class GroupThemeTable : public ConfigTable<GroupThemeData, GroupThemeTable> {
 public:
  static std::string TableName() { return "GroupThemeData"; }
};

// What it takes to leave a level, and what a star and a crown bring on it.
class LevelExpData {
 public:
  int Level = 0, Exp = 0;
  float StarToExp = 0, CrownToExp = 0;
  int Key() const { return Level; }
  static const std::vector<Column>& Columns();
};

class LevelExpTable : public ConfigTable<LevelExpData, LevelExpTable> {
 public:
  static std::string TableName() { return "LevelExpData"; }
};

// --- rows without a table of their own: screens make them where they need them

struct RewardData {
  int ID = 0;
  int Reward = 0;    // 1 a song, 2 a pebble, 3 revive coins, 4 gems
  int RewardID = 0;  // of the song or pebble
  int Amount = 0;
};

}  // namespace skip
