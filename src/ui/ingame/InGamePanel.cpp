/*
 * Displays the state of a run on the panel over the road. Other code pushes score, landings, lives
 * and stars in through the public methods, while progress is polled from GameScene on a timer.
 * Totals such as stars, gems and the multiplier are read from PlayStats at the moment of the call,
 * so PlayStats has to be updated first. Most effects are named animator states, with "rest" as the
 * idle one.
 */
#include "ui/ingame/InGamePanel.h"

#include "data/state/GameState.h"
#include "data/tables/SongData.h"
#include "engine/core/Registered.h"
#include "engine/render/Animator.h"
#include "engine/ui/Button.h"
#include "engine/ui/Rect.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "gameplay/road/BlockTrigger.h"
#include "gameplay/song/GameScene.h"
#include "gameplay/song/PlayStats.h"
#include "gameplay/song/RunTuning.h"
#include "hub/GameFlow.h"
#include "services/analytics/AnalyticHelper.h"
#include "shell/TextKeys.h"
#include "shell/core/EventBus.h"
#include "ui/ingame/ComStar.h"
#include "ui/ingame/JudgeResultQueue.h"
#include "ui/ingame/LivesDisplay.h"
#include "ui/text/Amount.h"
#include "ui/text/LanguageManager.h"

namespace skip {

static const Registered<InGamePanel> registered{
    "InGamePanel",
    {
        Field("processBar", &InGamePanel::processBar),
        Field("stars", &InGamePanel::stars),
        Field("scoreText", &InGamePanel::scoreText),
        Field("ScoreMultipleTxt", &InGamePanel::ScoreMultipleTxt),
        Field("ComboNum", &InGamePanel::ComboNum),
        Field("countDownText", &InGamePanel::countDownText),
        Field("pauseBtn", &InGamePanel::pauseBtn),
        Field("countDownPanel", &InGamePanel::countDownPanel),
        Field("UpPausePanel", &InGamePanel::UpPausePanel),
        Field("CloseCountDown", &InGamePanel::CloseCountDown),
        Field("Combo", &InGamePanel::Combo),
        Field("missAllScreen", &InGamePanel::missAllScreen),
        Field("speedUpBanner", &InGamePanel::speedUpBanner),
        Field("roundAni", &InGamePanel::roundAni),
        Field("TextRond", &InGamePanel::TextRond),
        Field("Kuang", &InGamePanel::Kuang),
        Field("coins", &InGamePanel::coins),
        Field("coinNum", &InGamePanel::coinNum),
        Field("judgeResultQueue", &InGamePanel::judgeResultQueue),
        Field("lives", &InGamePanel::lives),
    }};

void InGamePanel::OnCreated() {
  // RunTuning is shared beyond this panel, so a pause flag left from an earlier run is cleared
  // here.
  RunTuning::Instance().IsPauseBtn = false;
  pauseBtn->Get<Button>()->clicked.Add(*this, [this] { PauseEvent(); });
  CloseCountDown->Get<Button>()->clicked.Add(*this, [] {
    // The button only asks the song to end the count-down; the scene may already be gone when it
    // is pressed.
    if (GameScene* song = GameScene::Instance()) song->CloseCountDown();
  });
  EventBus::Subscribe(EventNames::ChangeColor, *this, &InGamePanel::SetColor);
}

// The lower resolution lasts just as long as the panel is enabled; OnDisabled sets it back to 100
// for the other screens.
void InGamePanel::OnEnabled() { GameFlow::SetLowResolution(80); }
void InGamePanel::OnDisabled() { GameFlow::SetLowResolution(100); }

void InGamePanel::OnStarted() {
  if (gameState().InTutorial() && !gameState().KnowsTheGame()) ShiftTopBarForTutorial();
  PlayStats::Instance().ResumeLife(0);
  // Ten times a second rather than every frame, so the bar and lastProgress can lag by about a
  // tenth of a second.
  Every(0.1f, 0.1f, [this] { TickProgress(); });
  const SongData& song = *gameState().playSong;
  AnalyticHelper::QVSongEvent(AnalyticsEventId::show_IngameWnd, song.SongId,
                              {{"scene", song.Scene}});
}

// Nobody counts in the very first song: there are the stones, a finger and a word. Pause, fall and
// landings still show and hide what counts, but out of sight.
void InGamePanel::ShiftTopBarForTutorial() {
  // Moved instead of switched off, because other methods call SetActive or Play on these parts and
  // would bring them back into view. The shift is added to the present position, so it must run
  // only once.
  constexpr Vec2 kOutOfSight{5000, 0};
  for (Object* part : {&scoreText->object(), &ScoreMultipleTxt->object(), &processBar->object(),
                       &coins->object(), &Combo->object()}) {
    Rect& rect = *part->GetRect();
    rect.SetAnchoredPosition(rect.AnchoredPosition() + kOutOfSight);
  }
  // The bar is out of sight now, and a star flying to it would leave the screen.
  for (const Ref<ComStar>& star : stars) star->flies = false;
}

void InGamePanel::TickProgress() {
  const GameScene* song = GameScene::Instance();
  // Without a scene the last value stays, both on the bar and in lastProgress, which OnFrame also
  // reads to decide on the finger hint.
  if (!song) return;
  lastProgress = song->GetProgress();
  processBar->SetValue(lastProgress);
}

void InGamePanel::ActiveStar() {
  // A StarCount of 2 lights indices 0 and 1 and puts out 2. Each call sets them all, so it also
  // works when the count has gone down.
  for (int star = 0; star < static_cast<int>(stars.size()); ++star)
    stars[star]->ActiveStar(PlayStats::Instance().StarCount > star);
}

void InGamePanel::SetCoinNum() {
  const int found = PlayStats::Instance().DiamondGainCount;
  coinNum->SetText(AmountText(found));
  // At zero the counter goes back to rest, so a reset shows no gems.
  coins->Play(found > 0 ? "pass" : "rest");
}

void InGamePanel::SetColor(int) { Kuang->Play("shine"); }

// Throws if there is no star with this index.
void InGamePanel::SetStarPos(int index, float share) { stars.at(index)->SetThreshold(share); }

void InGamePanel::UpdateScoreText(int score) { scoreText->SetText(AmountText(score)); }

void InGamePanel::RefreshHp(int now, int total) {
  lives->RefreshHp(now, total);
  // The edges stay red at zero lives and are cleared only once there is a life again.
  if (now > 0) HideAllScreen();
}

void InGamePanel::ShowText(int combo, Landing landing) {
  if (landing == Landing::Perfect) judgeResultQueue->AddNewJudgment(Judgement::PREFECT);
  if (landing == Landing::Good) judgeResultQueue->AddNewJudgment(Judgement::GOOD);
  // Marks still waiting in the queue belong to earlier landings and would look wrong over a lost
  // run. Perfect and Good add one mark each; other landings add none.
  if (landing == Landing::Death) {
    missAllScreen->Play("noLifeLeft");
    judgeResultQueue->Clear();
  }

  ComboNum->SetText(std::to_string(combo));
  const std::string multiple = "×" + std::to_string(PlayStats::Instance().ScoreMultiple());
  // The text on display serves as the memory of the last multiplier, so the pop plays only on a
  // change and not at each landing.
  if (multiple != ScoreMultipleTxt->GetText()) {
    ScoreMultipleTxt->SetText(multiple);
    ScoreMultipleTxt->object().Get<Animator>()->Play("pop");
  }
  // 0 is rest, 1 pops in, and from 2 on it plays "again".
  Combo->Play(combo > 1 ? "again" : combo > 0 ? "pop" : "rest");
}

void InGamePanel::ShowNotMissLine() { missAllScreen->Play("lifeLost"); }

void InGamePanel::HideAllScreen() { missAllScreen->Play("rest"); }

void InGamePanel::ShowReviveMASK() { Kuang->Play("revive"); }

// Whoever makes another song faster has a sign of its own.
void InGamePanel::ShowSpeedUp() {
  // The banner is shown in cup mode alone; in other modes the call does nothing.
  if (ChosenMode() == SongMode::Cups) speedUpBanner->Play("pass");
}

void InGamePanel::PlayRoundTransition(int round) {
  TextRond->SetText(Localization::Name(TextKeys::Round) + " " + std::to_string(round));
  roundAni->Play("pass");
}

}  // namespace skip
