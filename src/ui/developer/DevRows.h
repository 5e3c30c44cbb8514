#pragma once

#include "data/tables/SongTable.h"
#include "data/tables/WeaponTable.h"
#include "shell/debug/Commands.h"
#include "ui/widgets/UIWidget.h"

namespace skip {

// A song in the developer panel: what the player has made of it, to be changed.
class SongInfo : public DataWidget<SongRef> {
 public:
  void DoAddStar();  // up to three, with the account's total
  void DoAddCrown();
  void DoUnLock();

 protected:
  void Initialize() override;
  void OnUpdate() override;
};

// A pebble that trials make the player's own.
class EquipInfo : public DataWidget<WeaponRef> {
 public:
  void DoAddRecord();  // one trial more, but never the last
  void DoTime();       // a trial that runs ends in a moment

 protected:
  void Initialize() override;
  void OnUpdate() override;
};

// A word that developers know. A tap writes it down.
class CommandWord : public DataWidget<const RegisteredCommand*> {
 public:
  std::function<void()> chosen;

 protected:
  void Initialize() override;
  void OnUpdate() override;
};

// A row more in a list of which one is chosen.
void AddChoice(Object& list, const std::string& label, bool on, std::function<void()> chosen);

}  // namespace skip
