#pragma once

#include "data/tables/ConfigTable.h"

namespace skip {

// One test group and its share among new players, and among old ones when the
// table changes. 1 is everybody.
class ChannelData {
 public:
  int Id = 0;
  std::string Name;
  float Percent = 0, PercentOldUser = 0;
  int Key() const { return Id; }
  static const std::vector<Column>& Columns();
};

// Puts each player into one test group, at the first question, and leaves them
// there. Only a changed table draws again: with a new version of the game as
// for a new player, else only those whose group takes no old players.
class ChannelTable : public ConfigTable<ChannelData, ChannelTable> {
 public:
  static std::string TableName() { return "ChannelData"; }
  std::string GetChannel();
  void ShowText() const;  // the groups and their shares, in the log

 private:
  void DrawNewUserChannel();
  void DrawOldUserChannel();
  bool CheckTableChanged();  // once a run
  bool tableChecked = false;
};

}  // namespace skip
