/*
 * Clears away the loading and prepare windows, then waits for the first touch on the lake, which
 * reports the tap, starts the song and closes this window. It listens for the press, not the
 * release.
 */
#include "ui/ingame/GuideWnd.h"

#include "data/state/GameState.h"
#include "data/tables/SongData.h"
#include "hub/GameFlow.h"
#include "services/analytics/AnalyticHelper.h"
#include "ui/ingame/SongStart.h"
#include "ui/widgets/EventTriggerListener.h"

namespace skip {

class LoadingWnd;
class PrepareWnd;

static const RegisteredWindow<GuideWnd> registered{"GuideWnd"};

void GuideWnd::OnCreate() {
  GameFlow::Hide<LoadingWnd>();
  GameFlow::Close<PrepareWnd>();
  AnalyticHelper::QVFireEvent(AnalyticsEventId::gt_guide);
  // The finger that starts the song goes on steering, so it counts from its first touch.
  EventTriggerListener::Get(Need("lake")).onPointerDown = [this](const PointerEvent&) {
    OnTapToPlay();
  };
}

void GuideWnd::OnTapToPlay() {
  const int place = gameState().playSong->SortId;
  // Songs with SortId 1 and 2 report an event of their own in addition to the common one.
  if (place == 1) AnalyticHelper::QVFireEvent(AnalyticsEventId::btn_guide_go1);
  if (place == 2) AnalyticHelper::QVFireEvent(AnalyticsEventId::btn_guide_go2);
  AnalyticHelper::QVFireEvent(AnalyticsEventId::btn_guide_go);
  StartSong();
  Close();
}

}  // namespace skip
