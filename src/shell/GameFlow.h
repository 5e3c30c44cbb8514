#pragma once

#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Messages.h"
#include "engine/core/World.h"
#include "shell/core/RefTo.h"
#include "shell/core/Window.h"

namespace skip {

class SongData;
template <class T>
class Held;

enum class CostType { Free = 0, Star = 1, Gem = 2, ResCoin = 3, Crown = 4 };

// What a rewarded pause is for.
enum class RewardAdType {
  NONE = 0,
  UnlockSong = 1,
  UnlockEquip = 2,
  Continue = 3,
  DoubleReward = 4,
  ShowInts = 5,
  DailyTaskVideo = 6,
  DailyTaskOverVideo = 7,
  FreeDiamonds = 8,
  FreeReviveCoin = 9,
  TryPlayGame = 10,
  RewardGetAll = 11,
};

// A window or card that asks for a rewarded pause and pays what it promised.
class AdRewardReceiver {
 public:
  virtual ~AdRewardReceiver() = default;
  virtual void OnAdRewarded() = 0;
};

// A song card: it shows which song plays, so it hears when that changes.
class ISongBehaviorListener {
 public:
  virtual ~ISongBehaviorListener() = default;
  virtual void OnSongBehavior() = 0;
};

// The hub between the screens: whoever wants a window, another scene, music, a
// purchase or a rewarded pause asks here. Every call returns at once, and every
// callback is answered exactly once.
namespace GameFlow {

using Action = std::function<void()>;

// --- windows: a declaration (`class PauseWnd;`) is enough to name one

// Opens the window, or shows it again when it exists. It stands, and `onOpen`
// has run, when this returns.
template <class W>
void OpenWnd(const Action& onOpen = {});
template <class W>
bool Exist();  // open, perhaps hidden
template <class W>
void Hide();  // these two do nothing when it does not exist
template <class W>
void Close();

// The screen that covers the loading of a scene.
void ShowLoading(bool show);
void ShowToast(std::string_view key);  // of a text in the player's language

// --- scenes (SceneNames.h)

void LoadScene(const std::string& name);  // in place of all others, at the end of the frame
SceneLoad LoadSceneOnTop(const std::string& name);
void SetActiveScene(const std::string& name);

void SendMessage(Ref<Mortal> sender, Message message, MessageData data = {});

// --- music and sounds

void PlayMusic(const std::string& file, bool loop, float startTime);
// The menu's music: the song played last, over and over.
void PlayBackMusic();
void StopMusic();
void StopBackMusic();
void SetMusicSpeed(float speed);
void ResetMusicSpeed();
void PlaySound(std::string_view name, Action onPlay = {});
void PlaySound(std::string_view name, float delay, Action onPlay = {});

void AddISong(RefTo<ISongBehaviorListener> card);
void RemoveISong(RefTo<ISongBehaviorListener> card);
void ChangeMusicNotes();  // tells all song cards

// --- purchases and rewarded pauses

// Takes the price if the player can pay it.
bool PayCost(CostType type, int count);
void NotifyResourcesChanged();  // the resource bar shows the new amounts

// Offers the player a quiet pause that ends in a reward. Either `source` is paid,
// or `failCallback` says why not: left early, too soon after the last one, enough for today.
void ShowRewardAd(RewardAdType type, std::function<void(const std::string& reason)> failCallback,
                  RefTo<AdRewardReceiver> source, std::string_view place = {});
// Between two screens. A phone may show something here; this game goes straight on.
void ShowIntersAd(const Action& onward);

// --- outside the game

void RateUs();
void Privacy();
void TermOfService();
void AboutUs();
void DoShareAppStore(const std::string& text);
// Per cent of the window's size at which the scene is drawn; 80 lets the machine's memory decide.
void SetLowResolution(int percent);

// --- the player's own songs

// Looks for audio files in the player's music folder: SongsDIY, name to path.
void ScanningSongs();
const std::map<std::string, std::string>& SongsDIY();
// The number under which a song of this name is saved: the same for ever, never above 0.
int GetDIYSongId(std::string_view name);
std::vector<Held<SongData>> GetDIYSongs();
void GetPerMissionScanning();  // opens the search for songs

// --- shared notes of the screens
struct Notes {
  int adRewardType = 0;  // set by who asks for a reward, read back in OnAdRewarded
  bool IsPlayBackMusic = false;
  int TryMusicId = 0;  // the song whose preview plays
};
Notes& notes();

// --- how windows are reached

void OpenWindow(const WindowType* type, const Action& onOpen);

template <class W>
void OpenWnd(const Action& onOpen) {
  OpenWindow(WindowType::Of<W>(), onOpen);
}
template <class W>
bool Exist() {
  const WindowType* type = WindowType::Of<W>();
  return type && type->Exist();
}
template <class W>
void Hide() {
  if (Exist<W>()) WindowType::Of<W>()->Instance().Hide();
}
template <class W>
void Close() {
  if (Exist<W>()) WindowType::Of<W>()->Instance().Close();
}

}  // namespace GameFlow

}  // namespace skip
