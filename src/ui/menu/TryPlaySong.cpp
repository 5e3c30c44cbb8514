/*
 * Fetches the music of one song and plays its excerpt over and over. Listen notes the wanted song
 * in fetchedAuditionId and starts loading; Fetched drops an answer that is no longer wanted, and
 * otherwise hands the clip to Play. Play only sets the times and the state, and OnFrame does the
 * playing from there. LoadRing draws the progress that Listen's callbacks leave behind.
 */
#include "ui/menu/TryPlaySong.h"

#include "data/state/GameState.h"
#include "engine/ui/Image.h"
#include "hub/GameFlow.h"
#include "resources/audio/AudioClipLoader.h"
#include "resources/audio/AudioManager.h"
#include "services/analytics/AnalyticHelper.h"
#include "shell/TextKeys.h"
#include "shell/core/GameLog.h"

namespace skip {

static const Registered<TryPlaySong> registered{"TryPlaySong"};
static const Registered<LoadRing> registeredRing{"LoadRing"};

namespace {
constexpr float kUsualLength = 10;
constexpr float kFade = 1;
}  // namespace

void TryPlaySong::Listen(const SongRef& song) {
  int& fetched = gameState().fetchedAuditionId;
  // -1 stands for no song. A second call for song 7 while it is on its way turns 7 into -1, so the
  // method returns below, and Fetched ignores the clip when it comes.
  fetched = fetched == song->SongId ? -1 : song->SongId;
  GameFlow::ChangeMusicNotes();
  if (fetched != song->SongId) return;
  AnalyticHelper::QVSongEvent(AnalyticsEventId::btn_listen, song->SongId);
  progress = 0;
  AudioClipLoader& clips = AudioClipLoader::Instance();
  // Songs of the player's own have negative ids and are loaded by a way of their own, which
  // reports no progress.
  if (song->SongId < 0) {
    // The Ref tells whether this object still exists when the answer comes, which may be after the
    // scene has gone.
    clips.PreLoadDIY(song->File, [self = Ref(this), song, &clips](bool) {
      if (self) self->Fetched(song, clips.LoadDIY());
    });
  } else {
    clips.Preload(
        {song->File},
        [self = Ref(this), song, &clips](int index) {
          if (self) self->Fetched(song, index < 0 ? nullptr : clips.Load(song->File));
        },
        [self = Ref(this)](float done) {
          if (self) self->progress = done;
        });
  }
}

void TryPlaySong::Fetched(const SongRef& song, const ClipRef& clip) {
  int& fetched = gameState().fetchedAuditionId;
  if (fetched != song->SongId) return;  // another one was asked for meanwhile
  fetched = -1;
  if (clip)
    Play(*song, clip);
  else
    GameFlow::ShowToast(song->SongId < 0 ? AudioClipLoader::Instance().WhyNoDIY()
                                         : TextKeys::PreviewFailed);
  GameFlow::ChangeMusicNotes();
}

void TryPlaySong::Play(const SongData& song, const ClipRef& clip) {
  gameState().mAuditionId = song.SongId;
  GameFlow::notes().IsPlayBackMusic = false;
  m_Clip = clip;
  m_StartTime = song.TryStart;
  // From 30 to 45 gives 15 seconds. Without an end, the usual 10 are played from the start time.
  m_Length = song.TryEnd > 0 ? song.TryEnd - song.TryStart : kUsualLength;
  if (m_Length <= 0) GameLog::Error("The excerpt of {0} is {1} seconds long", song.Name, m_Length);
  m_State = TryPlayState::STOP;
  m_Elapsed = m_Length;  // it begins in the next frame
}

void TryPlaySong::EndListening() {
  gameState().fetchedAuditionId = -1;  // nor is one heard that is still on its way
  // The menu's music is started again only if an excerpt had taken its place; a song still being
  // fetched had not.
  if (gameState().HasAudition()) {
    AudioManager::Instance().StopFadeOutTweener();
    GameFlow::PlayBackMusic();
  }
  GameFlow::ChangeMusicNotes();
}

void TryPlaySong::OnFrame() {
  if (!gameState().HasAudition()) return;
  m_Elapsed += engine().clock.FrameTime();
  AudioManager& audio = AudioManager::Instance();
  // With a length of 15, the music starts at 0, begins to fade out after 14 and has ended after
  // 15. QUIT then goes to STOP with the time still past the length, so the next frame starts over.
  switch (m_State) {
    case TryPlayState::STOP:
      if (m_Elapsed <= m_Length) return;
      m_Elapsed = 0;
      audio.PlayMusic(m_Clip, false, m_StartTime);
      audio.FadeInMusic(0, kFade);
      m_State = TryPlayState::PLAY;
      break;
    case TryPlayState::PLAY:
      if (m_Elapsed <= m_Length - kFade) return;
      audio.FadeOutMusic(kFade);
      m_State = TryPlayState::QUIT;
      break;
    case TryPlayState::QUIT:
      if (m_Elapsed > m_Length) m_State = TryPlayState::STOP;
      break;
  }
}

void LoadRing::OnFrame() {
  const float left = 1 - TryPlaySong::Instance().Progress();
  // A quarter fetched leaves 0.75 of the ring. At no progress it is empty and not full, so that it
  // stays out of sight while nothing is being fetched.
  object().Get<Image>()->SetFillAmount(left < 1 ? left : 0);
}

}  // namespace skip
