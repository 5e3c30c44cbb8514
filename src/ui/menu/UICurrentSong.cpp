#include "ui/menu/UICurrentSong.h"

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
  const int best = song.ScoreNum();
  SetWords("score", TextKeys::BestScore, AmountText(best));
  SetShown("score", best > 0);
  Need<UIStarList>("stars").SetNum(song.StarsWon());
  ShowGrade(Need("grade"), song.SongGrade());
}

}  // namespace skip
