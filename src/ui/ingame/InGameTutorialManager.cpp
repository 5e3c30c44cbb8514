/*
 * Drives the timed hints of a tutorial song and one extra tip after a fall. LevelStart opens
 * TutorialWnd and resets the hints; from then on each frame compares them with the song's passed
 * time and passes only changes on to the window. The landing message notes at a fall whether a
 * finger was down, and the later LevelRevive decides by that note whether the tip is due.
 * RunSettled closes the window, after which OnFrame finds none and does nothing.
 */
#include "ui/ingame/InGameTutorialManager.h"

#include "data/state/GameState.h"
#include "engine/core/Engine.h"
#include "engine/core/Input.h"
#include "engine/core/Messages.h"
#include "engine/core/Registered.h"
#include "gameplay/road/BlockTrigger.h"
#include "gameplay/song/GameScene.h"
#include "hub/GameFlow.h"
#include "shell/MessageNames.h"
#include "ui/ingame/TutorialWnd.h"

namespace skip {

// Only one of the two strings is filled, and ProcessTutorial later tells the kinds apart by
// whether txtContentStr is empty.
static void ReadAuthored(const Authored& from, InGameTutorialData& to) {
  ReadAuthored(from.Member("from"), to.startTime);
  ReadAuthored(from.Member("to"), to.endTime);
  const bool tells = from.Has("tells");
  ReadAuthored(from.Member(tells ? "tells" : "shows"), tells ? to.txtContentStr : to.imgNameStr);
}

static const Registered<InGameTutorialManager> registered{
    "InGameTutorialManager",
    {Field("inGameTutorialDatas", &InGameTutorialManager::inGameTutorialDatas)}};

void InGameTutorialManager::OnCreated() {
  Messages& messages = *engine().messages;
  messages.Listen(MessageNames::LevelStart, *this, &InGameTutorialManager::Begin);
  messages.Listen(MessageNames::LevelPopText, *this, [this](int, Landing landing) {
    if (landing == Landing::Death) steered = !engine().input->Touches().empty();
  });
  messages.Listen(MessageNames::LevelRevive, *this, &InGameTutorialManager::ShowMissTips);
  messages.Listen(MessageNames::RunSettled, *this, [] { GameFlow::Close<TutorialWnd>(); });
}

void InGameTutorialManager::Begin() {
  GameFlow::Close<TutorialWnd>();
  if (!gameState().InTutorial()) return;
  missTipPending = true;
  // A hint still marked as shown from the last run would bring no change, and so no call, in this
  // one.
  for (InGameTutorialData& hint : inGameTutorialDatas) hint.isShow = false;
  GameFlow::OpenWnd<TutorialWnd>();
}

void InGameTutorialManager::OnFrame() {
  if (TutorialWnd* window = TutorialWnd::GetWindow()) ProcessTutorial(*window);
}

void InGameTutorialManager::ProcessTutorial(TutorialWnd& window) {
  const double time = object().Get<GameScene>()->mPassedTime;
  const bool waits = window.ShowsMissTips();  // one word at a time
  for (InGameTutorialData& hint : inGameTutorialDatas) {
    // The start is excluded and the end included: a hint from 2 to 4 is not yet due at 2.0 but
    // still is at 4.0, so two that adjoin never overlap.
    const bool due = !waits && time > hint.startTime && time <= hint.endTime;
    // Stores the new state and compares it with the old one, so the window is called once when a
    // hint begins and once when it ends. While the miss tip shows, due is false, which takes a
    // visible hint away and brings it back afterwards if its time still runs.
    if (due == std::exchange(hint.isShow, due)) continue;
    if (hint.txtContentStr.empty())
      window.ShowHint(hint.imgNameStr, due);
    else if (due)
      window.ShowStroy(hint.txtContentStr, &hint == &inGameTutorialDatas.back());
  }
}

void InGameTutorialManager::ShowMissTips() {
  // Checked before the flag is used up, so a fall without a finger leaves the tip pending for a
  // later one.
  if (!steered) return;  // the song itself asks for the finger that was missing
  if (!std::exchange(missTipPending, false)) return;
  if (TutorialWnd* window = TutorialWnd::GetWindow()) window->ShowMissTips("miss_hint");
}

}  // namespace skip
