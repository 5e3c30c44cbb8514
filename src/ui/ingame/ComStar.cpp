#include "ui/ingame/ComStar.h"

#include <string>

#include "data/state/GameState.h"
#include "data/tables/SongData.h"
#include "engine/core/Registered.h"
#include "engine/render/Animator.h"
#include "engine/ui/Image.h"
#include "engine/ui/Rect.h"

namespace skip {

static const Registered<ComStar> registered{
    "ComStar", {Field("starBg", &ComStar::starBg), Field("star", &ComStar::star)}};

void ComStar::OnStarted() {
  const int mode = gameState().playSong->IsHard();
  const std::string sprite = mode == 0   ? "progressStar"
                             : mode == 2 ? "progressCup"
                                         : "progressCrown";
  star->SetSprite(sprite);
  starBg->SetSprite(sprite + "Off");
}

void ComStar::SetThreshold(float share) {
  object().EnsureRect().SetAnchors({share, 0.5f}, {share, 0.5f});
}

void ComStar::ActiveStar(bool lit) {
  if (lit == isLit) return;
  isLit = lit;
  object().Get<Animator>()->Play(lit ? "light" : "rest");
}

}  // namespace skip
