/*
 * Draws one song as a large card and lets a tap on its playArea enter it. OnUpdate reads the song
 * afresh at each drawing: the way that SongWay::Last gives decides the best score, the row of
 * marks and the grade, so these belong to one way of playing. OnUpdate reads Data() without asking
 * whether there is a song, so one must be set first.
 */
#include "ui/menu/UICurrentSong.h"

#include "data/tables/SongWay.h"
#include "engine/ui/Image.h"
#include "shell/TextKeys.h"
#include "ui/menu/CardType.h"
#include "ui/menu/EnterSong.h"
#include "ui/menu/UIStarList.h"
#include "ui/sprites/SpriteManager.h"
#include "ui/text/Amount.h"
#include "ui/text/LanguageManager.h"

namespace skip {

static const Registered<UICurrentSong> registered{"UICurrentSong"};

void UICurrentSong::Initialize() {
  OnClick("playArea", [this] { EnterSong(Data()); });
}

void UICurrentSong::OnUpdate() {
  const SongData& song = *Data();
  SpriteManager::ShowCover(Need<Image>("cover"), song.Cover);
  Need<Image>("cardFrame").SetColor(CardType(song).color.WithAlpha(0.6f));
  SetText("name", song.Name);
  SetText("author", song.Author);
  // All of one road: the one that was played last.
  const std::string way = SongWay::Last(song);
  const int best = song.BestScore(way);
  SetWords("score", TextKeys::BestScore, AmountText(best));
  SetShown("score", best > 0);
  // A way that starts with kHard shows crowns, kCups cups, anything else stars; a hidden row still
  // gets its number.
  const bool hard = way.starts_with(SongWay::kHard), cups = way.starts_with(SongWay::kCups);
  const std::tuple<const char*, bool, int> kRows[] = {{"stars", !hard && !cups, song.StarsWon()},
                                                      {"crowns", hard, song.CrownNum()},
                                                      {"cups", cups, song.CupNum()}};
  for (const auto& [row, shown, won] : kRows) {
    SetShown(row, shown);
    Need<UIStarList>(row).SetNum(won);
  }
  ShowGrade(Need("grade"), song.SongGrade(way));
}

}  // namespace skip
