/*
 * Owns the buffs of the worn pebble and passes the events of a song on to them. A level start
 * builds the list anew; judging, revival, fever and game over then go through it in order. All
 * buffs share one landing, so each judges what the ones before it have left.
 */
#include "guests/buffs/Buffs.h"

#include <utility>

#include "data/account/PlayerAccount.h"
#include "data/state/GameState.h"
#include "data/tables/WeaponTable.h"
#include "engine/core/Engine.h"
#include "engine/core/Messages.h"
#include "engine/core/Registered.h"
#include "shell/EventNames.h"
#include "shell/MessageNames.h"
#include "shell/core/EventBus.h"

namespace skip {

static const Registered<Buffs> registered{"Buffs"};

void Buffs::OnCreated() {
  Messages& messages = *engine().messages;
  messages.Listen(MessageNames::LevelStart, *this, &Buffs::ReplaceWeaponBuff);
  messages.Listen(MessageNames::LevelJudging, *this,
                  [this](const NotePoint& note, Landing& landing) {
                    for (const auto& buff : buffs) buff->OnJudging(note, landing);
                  });
  messages.Listen(MessageNames::LevelRevive, *this, [this] {
    for (const auto& buff : buffs) buff->OnRevive();
  });
  messages.Listen(MessageNames::LevelFeverPop, *this, [this] { TellFever(true); });
  messages.Listen(MessageNames::LevelFeverRate, *this, [this](float rate) {
    if (rate <= 0) TellFever(false);
  });
  EventBus::Subscribe(EventNames::GameOver, *this, &Buffs::OnGameOver);
}

void Buffs::OnGameOver(float) {
  for (const auto& buff : buffs) buff->OnGameOver();
}

void Buffs::ReplaceWeaponBuff() {
  // The old buffs undo their changes to the tuning as they go, so they must be gone before the new
  // ones make theirs.
  buffs.clear();
  isInFever = false;
  const auto pebble = WeaponTable::Instance().GetItem(gameState().mAccount->SelectedWeaponId);
  if (!pebble) return;
  for (int id : pebble->Buffs())
    if (auto buff = Buff::Create(id)) buffs.push_back(std::move(buff));
}

void Buffs::TellFever(bool on) {
  // Drops repeats: a rate of 0 may come while no fever is on, and FeverScoreBuff would multiply
  // its points again at a second start.
  if (std::exchange(isInFever, on) == on) return;
  for (const auto& buff : buffs) buff->OnFever(on);
}

}  // namespace skip
