/*
 * Plays a simple economy against the authored tables and fails if the player must run a fourth
 * time before another song opens. The content files are packed for the TestGame, and each round of
 * the loop earns gems and experience, then opens what these allow.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <filesystem>

#include "Common.h"
#include "data/account/PlayerAccount.h"
#include "data/state/GameState.h"
#include "data/tables/SmallTables.h"
#include "data/tables/SongTable.h"
#include "shell/TestGame.h"

namespace skip {
namespace {

Packaged AuthoredTables() {
  Packaged tables;
  for (const char* folder : {"tables", "data"})
    for (const auto& file : std::filesystem::directory_iterator(ContentPath(folder)))
      if (const auto text = Files::ReadPath(file.path()))
        tables[folder + ("/" + file.path().filename().string())] =
            std::string(text->begin(), text->end());
  return tables;
}

// Somebody wins all stars in every run, and buys the cheapest song as soon as it can be paid.
TEST(Album, TheNextSongIsNeverMoreThanThreeRunsAway) {
  TestGame game(AuthoredTables());
  gameState().InitAllData();
  SongList closed = SongTable::Instance().GetAllItem();
  std::erase_if(closed, [](const SongRef& song) {
    const SongLockType lock = song->LockType();
    return lock == SongLockType::OPEN || lock == SongLockType::ADUnlock;  // these cost nothing
  });
  std::ranges::sort(closed, {}, [](const SongRef& song) { return song->GetUnlockNum(0); });
  ASSERT_GT(closed.size(), 6U);

  int gems = gameState().mAccount->Gem, level = 1;
  float experience = 0;
  // An opening sets runs to 0 and the increment makes it 1, so the limit counts runs since the
  // last opening, not the whole game.
  for (int runs = 1; !closed.empty(); ++runs) {
    ASSERT_LE(runs, 3) << closed.size() << " songs are still closed";
    const auto step = LevelExpTable::Instance().GetItem(level);
    gems += 300;
    experience += 3 * step->StarToExp;
    if (experience >= static_cast<float>(step->Exp)) {
      experience -= static_cast<float>(step->Exp);
      ++level;
    }
    // The sort above makes this spend from cheap to dear: 500 gems against prices of 200, 250 and
    // 400 open two songs and leave 50.
    const auto opened = std::erase_if(closed, [&](const SongRef& song) {
      const int needed = song->GetUnlockNum(0);
      if (song->LockType() == SongLockType::Crowns) return level >= needed;
      if (gems < needed) return false;
      gems -= needed;
      return true;
    });
    if (opened > 0) runs = 0;
  }
}

}  // namespace
}  // namespace skip
