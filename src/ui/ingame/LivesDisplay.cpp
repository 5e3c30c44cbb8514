/*
 * Draws the lives afresh from the two numbers of each call, as single drops or as one drop with a
 * text. The previous count is kept only to notice a loss, which lets a pooled copy of the reduce
 * text rise from the drop concerned. While the tuning hides the bar nothing else is updated, the
 * kept count included.
 */
#include "ui/ingame/LivesDisplay.h"

#include <algorithm>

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
    {Field("hpTemplate", &LivesDisplay::hpTemplate), Field("hpTxt", &LivesDisplay::hpTxt),
     Field("hpReduceTxt", &LivesDisplay::hpReduceTxt)}};

namespace {
constexpr int kDrops = 3;  // that have room beside the bar
constexpr Color hpNormalColor{0.106f, 0.961f, 0.969f, 1};
// Of the last one: lighter than a lost one also for eyes that see no red.
constexpr Color hpLowColor{1, 0.42f, 0.42f, 1};
}  // namespace

void LivesDisplay::RefreshHp(int now, int total) {
  object().SetActive(gameTuning().isNeedShowHpBar);
  if (!gameTuning().isNeedShowHpBar) return;
  // A total of 3 gives three drops; a total of 5 gives one drop and a text such as "4/5".
  const bool asNumber = total > kDrops;
  const int drops = asNumber ? 1 : total;
  // The list only grows, and drops beyond the present need are switched off in the loop below.
  while (static_cast<int>(hpObjs.size()) < drops)
    hpObjs.push_back(engine().pool->Spawn(*hpTemplate, &object()));
  const Color color = now < 2 ? hpLowColor : hpNormalColor;
  for (int life = 0; life < static_cast<int>(hpObjs.size()); ++life) {
    hpObjs[life]->SetActive(life < drops);  // a pebble may have brought more than have room
    Object& lit = *hpObjs[life]->Find("lit");
    lit.SetActive(life < now);
    lit.Get<Image>()->SetColor(color);
  }
  hpTxt->object().SetActive(asNumber);
  hpTxt->SetText(std::to_string(now) + "/" + std::to_string(total));
  hpTxt->SetColor(color);
  // From 3 lives to 2 this shows -1 at hpObjs[2], the drop that has just gone dark; with a single
  // drop the index is held at 0. The kept count starts at 0, so the first call shows no loss, and
  // neither does a gain.
  if (now >= 0 && now < currentLives)
    SetReduceHpTxtAni(now - currentLives, *hpObjs[std::min(now, drops - 1)]);
  currentLives = now;
}

void LivesDisplay::SetReduceHpTxtAni(int lost, Object& from) {
  constexpr float kRise = 43, kSeconds = 0.75f, kApart = 0.03f;
  Object* copy = engine().pool->Spawn(hpReduceTxt->object(), &from);
  Text& text = *copy->Get<Text>();
  text.SetText(std::to_string(lost));
  text.SetAlpha(1);
  // Popups that overlap start 0.03 seconds apart: the first at once, the second after 0.03, the
  // third after 0.06.
  const float delay = kApart * static_cast<float>(hpReducePopups++);
  FadeTo(text, 0, kSeconds).Delay(delay);
  // Lasts exactly as long as the fade, so the copy is already invisible when it goes back to the
  // pool.
  MoveYTo(*copy, kRise, kSeconds).Delay(delay).Relative().OnComplete([this, copy = Ref(copy)] {
    --hpReducePopups;
    engine().pool->Recycle(copy.Get());
  });
}

}  // namespace skip
