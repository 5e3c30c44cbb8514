#pragma once

#include <memory>
#include <vector>

#include "engine/core/Component.h"
#include "guests/buffs/Buff.h"

namespace skip {

// The worn pebble helps: what its row lists joins in from the start of a song until
// the next start, or until the song is left.
class Buffs : public Component {
 public:
  void OnCreated() override;
  void OnDestroyed() override { buffs.clear(); }

 private:
  void ReplaceWeaponBuff();
  void TellFever(bool on);
  void OnGameOver(float);

  std::vector<std::unique_ptr<Buff>> buffs;  // in the row's order
  bool isInFever = false;
};

}  // namespace skip
