/*
 * Hands out the GameState that the engine owns and fills it: the account comes first, then the
 * pebbles, then the advert counters.
 */
#include "data/state/GameState.h"

#include "data/account/Pebbles.h"
#include "data/account/PlayerAccount.h"
#include "data/account/ShopAdRecords.h"
#include "engine/core/Engine.h"

namespace skip {

GameState& gameState() { return engine().Own<GameState>(); }

void GameState::InitAllData() {
  mAccount = Held<PlayerAccount>::Make();
  mAccount->Init();
  Pebbles::GiveBackLost();
  Pebbles::CountBonus();
  mshopInChina = Held<ShopAdRecords>::Make();
  mshopInChina->Init();
}

}  // namespace skip
