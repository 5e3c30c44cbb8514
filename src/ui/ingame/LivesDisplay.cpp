#include "ui/ingame/LivesDisplay.h"

#include "engine/core/Engine.h"
#include "engine/core/Pool.h"
#include "engine/core/Registered.h"
#include "engine/core/Tween.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "engine/ui/UiTweens.h"
#include "shell/GameTuning.h"

namespace skip {

static const Registered<LivesDisplay> registered{
    "LivesDisplay",
    {Field("hpTemplate", &LivesDisplay::hpTemplate),
     Field("hpReduceTxt", &LivesDisplay::hpReduceTxt)}};

namespace {
constexpr Color hpLowColor{0.97f, 0.29f, 0.39f, 1};  // of the last one
}

void LivesDisplay::RefreshHp(int now, int total) {
  object().SetActive(gameTuning().isNeedShowHpBar);
  if (!gameTuning().isNeedShowHpBar) return;
  while (static_cast<int>(hpObjs.size()) < total)
    hpObjs.push_back(engine().pool->Spawn(*hpTemplate, &object()));
  const int lives = static_cast<int>(hpObjs.size());
  for (int life = 0; life < lives; ++life) {
    Object& lit = *hpObjs[life]->Find("lit");
    lit.SetActive(life < now);
    lit.Get<Image>()->SetColor(now < 2 ? hpLowColor : Color());
  }
  if (now >= 0 && now < currentLives && now < lives)
    SetReduceHpTxtAni(now - currentLives, *hpObjs[now]);
  currentLives = now;
}

void LivesDisplay::SetReduceHpTxtAni(int lost, Object& from) {
  constexpr float kRise = 43, kSeconds = 0.75f;
  Object* copy = engine().pool->Spawn(hpReduceTxt->object(), &from);
  Text& text = *copy->Get<Text>();
  text.SetText(std::to_string(lost));
  text.SetAlpha(1);
  FadeTo(text, 0, kSeconds);
  MoveYTo(*copy, kRise, kSeconds).Relative().OnComplete([copy = Ref(copy)] {
    engine().pool->Recycle(copy.Get());
  });
}

}  // namespace skip
