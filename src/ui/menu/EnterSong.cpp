#include "ui/menu/EnterSong.h"

#include <ranges>
#include <utility>

#include "data/state/GameState.h"
#include "data/state/TestGroups.h"
#include "data/tables/SongData.h"
#include "engine/core/Messages.h"
#include "engine/host/Device.h"
#include "hub/GameFlow.h"
#include "resources/audio/AudioManager.h"
#include "services/analytics/AnalyticDataHelper.h"
#include "services/analytics/AnalyticHelper.h"
#include "shell/FixedKeys.h"
#include "shell/GameConst.h"
#include "shell/GameTuning.h"
#include "shell/MessageNames.h"
#include "shell/core/GameUtil.h"
#include "shell/doors/Leaderboards.h"
#include "shell/doors/Screens.h"
#include "ui/flights/TrackMoverManager.h"
#include "ui/menu/MainUIWnd.h"
#include "ui/widgets/UIMainMenu.h"
#include "ui/widgets/UIResourceBar.h"
#include "ui/windows/Backgrounds.h"
#include "ui/windows/UIRoot.h"
#include "ui/windows/WindowManager.h"

namespace skip {

class NoNetworkWnd;

namespace {

struct Starting {
  SequenceHandle sequence;
};

bool WaitsForNetwork(const SongData& song) {
  return gameState().OtherChannel == TestGroups::Connected && song.SongId > 0 &&
         !engine().device->NetworkReachable() && gameState().IsVIP != 1 &&
         GameUtil::IsNewerDay(Now(), gameState().FirstOpenDate) &&
         gameState().GetUnlockAndPlayedSongID(song.SongId) < 0;
}

// How players come to their songs: each time that they take another way than before.
void ReportStyle(const SongData& song) {
  const Window* shown = WindowManager::ActiveWindow();
  if (!shown || gameState().ChooseSongStyle == shown->PrefabName()) return;
  gameState().ChooseSongStyle = shown->PrefabName();
  AnalyticDataHelper::Track("choose_song",
                            {{"screen", shown->PrefabName()}, {"song", song.SongId}});
}

void ReportPlay(const SongData& song, PlaySource source) {
  using enum AnalyticsEventId;
  constexpr const char* kSources[] = {"normal", "card_unlock", "card_try", "gem_unlock"};
  AnalyticHelper::QVFireEvent(gt_button_play, {{"window", screens().ActiveWindowName()},
                                               {"source", kSources[static_cast<int>(source)]}});
  AnalyticHelper::QVSongEvent(btn_main_play, song.SongId);
  ReportFirstPlay(song.SongId);
  AnalyticHelper::QVSongEvent(PLAY, song.SongId);
  Saved<int>("LastClickSongId", 0) = song.SongId;
}

// For one test group a song that is known well starts as a cup run.
void ChooseMode(const SongData& song) {
  if (gameState().OtherChannel == TestGroups::Cups &&
      (song.StarsWon() == 3 || song.CrownNum() == 3))
    song.IsHard() = SongMode::Cups;
}

Sequence Leave(SongRef song) {
  co_await Seconds{0.15f};  // the tap is seen and heard first
  gameState().SetPlaySong(song);
  if (auto* home = MainUIWnd::GetWindow()) home->SetPositionRecord();
  if (WindowManager::ActiveWindow()) {
    // Home, search or a result, and last what lies over it: they would shine through that.
    constexpr float kBehind = 0.1f;
    float seconds = GameTuning::UI_Fade_Time;
    for (const Ref<Window>& shown : std::views::reverse(WindowManager::AllWindows())) {
      if (!shown->Visible() || shown->WinStyle.Contains(WindowStyle::Notice)) continue;
      shown->FadeClose(false, std::exchange(seconds, kBehind));
    }
    TrackMoverManager::Instance().ClearAllTrackMover();  // gems on their way to the purse
    UIRoot::Instance()->MainMenu().Fade();
    UIRoot::Instance()->ResourceBar().Fade();
    BackgroundExtWnd::Setbg();  // the loading screen shows the same picture
    BackgroundExtWnd::PlayVisiable(GameTuning::UI_Fade_Time);
    AudioManager::Instance().FadeOutMusic(GameTuning::UI_Fade_Time);
    co_await Seconds{GameTuning::UI_Fade_Time};
  }
  GameFlow::LoadScene(SceneNames::Song);
}

}  // namespace

void ReportFirstPlay(int songId) {
  Saved<int> first("EventFirstPlay", 0);
  if (first >= 1) return;
  AnalyticHelper::QVSongEvent(AnalyticsEventId::first_PLAY, songId);
  first = 1;
}

void EnterSong(const SongRef& song, PlaySource source) {
  SequenceHandle& starting = engine().Own<Starting>().sequence;
  if (starting.Running()) return;
  GameFlow::PlaySound(GameConst::Sound_Click);
  if (WaitsForNetwork(*song)) return GameFlow::OpenWnd<NoNetworkWnd>();
  screens().SetInputMask(true);  // the song's scene lowers it
  gameState().EndAudition();     // the part that is heard fades with the screen
  engine().messages->Send(MessageNames::SetInsertEquipActive, false);
  ReportStyle(*song);
  ReportPlay(*song, source);
  ChooseMode(*song);
  leaderboards().AskForBest(song->LeaderBoardId, [song](int score, const std::string& player) {
    song->LocaHightScore() = score;
    song->LocaHightID() = player;
  });
  starting = UIRoot::Instance()->Run(Leave(song));
}

}  // namespace skip
