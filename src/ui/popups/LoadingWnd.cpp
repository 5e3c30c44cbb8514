/*
 * Covers the scene with the chosen song's pictures, a tip and a progress bar. OnShow puts
 * everything back to its start, so the window can be shown again. UpdateProgress moves the bar
 * from outside, or FillSequence does so in timed steps; OnHide stops both timers and leaves a
 * fading copy behind.
 */
#include "ui/popups/LoadingWnd.h"

#include "data/state/GameState.h"
#include "data/tables/SmallTables.h"
#include "data/tables/SongData.h"
#include "engine/core/Prototype.h"
#include "engine/render/Animator.h"
#include "engine/ui/Groups.h"
#include "engine/ui/Image.h"
#include "engine/ui/Slider.h"
#include "hub/GameFlow.h"
#include "shell/FixedKeys.h"
#include "shell/TextKeys.h"
#include "shell/util/CommonUtil.h"
#include "ui/sprites/SpriteManager.h"
#include "ui/windows/Backgrounds.h"
#include "ui/windows/UIRoot.h"

namespace skip {

static const RegisteredWindow<LoadingWnd> registered{"LoadingWnd"};

namespace {
// Step 20 reaches 100; UpdateProgress caps the later ones, which then change nothing.
constexpr int kFillStep = 5, kFillSteps = 50;
constexpr float kFade = 0.4f;
constexpr float kSoon = 0.5f;  // a bar that is full by then is never seen
}  // namespace

void LoadingWnd::OnCreate() {
  WinStyle = WindowStyle::KeepOriginal | WindowStyle::HideResources | WindowStyle::InRootLayer |
             WindowStyle::Notice;
  OnClick("return", [this] {
    ShowReturn(false);
    GameFlow::LoadScene(SceneNames::Home);
    Close();
  });
  OnShow();
}

void LoadingWnd::OnShow() {
  // Without a window object there are no controls to fill.
  if (!WndObject()) return;
  // Before a song has been chosen the template's own picture stays.
  if (const auto& song = gameState().playSong) {
    SpriteManager::ShowScene(Need<Image>("background"), song->SceneBg);
    SpriteManager::ShowCover(Need<Image>("cover"), song->Cover);
    SetText("name", song->Name);
    SetText("author", song->Author);
    SetShown("song", true);
  }
  // Set directly, because UpdateProgress would refuse to go back to 0.
  Need<Slider>("progress").SetValue(0);
  ShowNumber(0);
  ShowReturn(false);
  SetShown("howFar", false);
  // The bar is looked at when the time is up, not now. OnHide cancels the call through this
  // handle.
  slow = In(kSoon, [this] { SetShown("howFar", Need<Slider>("progress").Value() < 100); });
  SetAsLastSibling();
  const auto& tips = TipTable::Instance().GetAllItem();
  if (tips.empty()) return;
  // Indexes are used up from the back, and a new shuffled row is made only when none is left.
  if (tipTurns.empty()) {
    constexpr int kRounds = 5;
    tipTurns = CommonUtil::GetRandomIndexArr(static_cast<int>(tips.size()), kRounds);
  }
  SetWords("text", tips[tipTurns.back()]->Tip);
  tipTurns.pop_back();
}

// What was seen fades away, while the song below can be touched already.
void LoadingWnd::OnHide() {
  fillRoutine.Stop();
  slow.Cancel();
  if (!WndObject()) return;
  // A copy beside the window can fade on its own after the window has been hidden.
  Object& picture = Prototype::Copy(*WndObject(), WndObject()->Parent());
  picture.SetName("fading");
  // What had faded in stays, and does not begin anew.
  for (const char* part : {"song", "water", "howFar"})
    picture.Find(part)->Get<Animator>()->SetEnabled(false);
  picture.Add<RayCaster>().SetEnabled(false);
  // The copy may come from a window that is already inactive.
  picture.SetActive(true);
  BackgroundExtWnd::FadeVisiable(picture, kFade);
}

void LoadingWnd::ShowNumber(int value) { SetWords("label", TextKeys::Loading, value); }

void LoadingWnd::UpdateProgress(int value) {
  auto& bar = Need<Slider>("progress");
  value = std::min(value, 100);
  // With the bar at 40 a value of 30 is passed over; 130 counts as 100.
  if (bar.Value() >= static_cast<float>(value)) return;
  bar.SetValue(static_cast<float>(value));
  ShowNumber(value);
}

// Runs on the UI root, not on the window, so the sequence can outlast it. FillSequence therefore
// holds a Ref and asks before each step whether the window is still there.
void LoadingWnd::StarCoutrineScence() { fillRoutine = UIRoot::Instance()->Run(FillSequence(this)); }

Sequence LoadingWnd::FillSequence(Ref<LoadingWnd> window) {
  for (int step = 1; step <= kFillSteps && window && window->WndObject(); ++step) {
    window->UpdateProgress(step * kFillStep);
    co_await Seconds{0.01f};
  }
}

}  // namespace skip
