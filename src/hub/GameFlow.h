#pragma once

#include <functional>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "shell/core/RefTo.h"
#include "shell/core/Window.h"
#include "shell/doors/Adverts.h"

namespace skip {

class SceneLoad;
class Sequence;
class SongData;
template <class T>
class Held;

enum class CostType { Free = 0, Star = 1, Gem = 2, ResCoin = 3, Crown = 4 };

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

// --- scenes, by their SceneNames (FixedKeys.h)

void LoadScene(std::string_view name);  // in place of all others, at the end of the frame
SceneLoad LoadSceneOnTop(std::string_view name);
void SetActiveScene(std::string_view name);
void QuickPlay(int songId);  // straight into a song, without the screen before it

// --- music and sounds

void PlayMusic(const std::string& file, bool loop, float startTime);
// The menu's music: the song played last, over and over.
void PlayBackMusic();
void StopMusic();
void StopBackMusic();
void SetMusicSpeed(float speed);
void ResetMusicSpeed();
void PlaySound(std::string_view name, Action onPlay = {}, float volume = 1);
// In so many seconds. What belongs to a note of the song waits in NoteSounds, for the very sample.
void PlaySound(std::string_view name, float delay, Action onPlay = {}, float volume = 1);

void AddISong(RefTo<ISongBehaviorListener> card);
void RemoveISong(RefTo<ISongBehaviorListener> card);
void ChangeMusicNotes();  // tells all song cards

// --- purchases and rewarded pauses

// Takes the price if the player can pay it.
bool PayCost(CostType type, int count);
void NotifyResourcesChanged();  // the resource bar shows the new amounts

// Offers the player a quiet pause that ends in a reward. Either `source` is
// paid, or the player is told why not and `failCallback` runs: left early, too soon after
// the last one, enough for today.
void ShowRewardAd(RewardAdType type, Action failCallback, RefTo<AdRewardReceiver> source,
                  std::string_view place = {});
// Between two screens. A phone may show something here; this game goes straight on.
void ShowIntersAd(const Action& onward);

// --- outside the game

// To what stands around it, each once a run: the game has a picture of its own now, and
// who has handed out this copy.
void HideSplash();
void SetChannelJava(const std::string& channel);
void RateUs();
void Privacy();
void TermOfService();
void AboutUs();
void DoShareAppStore(const std::string& text);
// Reports a result to a ranking, and leads there. Who cannot see it is told why.
void ReportScore(const std::string& leaderboard, std::int64_t score);
void ShowTotalLeaderboard(const std::string& leaderboard);
void Vibrate(std::int64_t milliseconds);  // on a phone, if the player likes it
// Per cent of the window's size at which the scene is drawn; 80 lets the machine's memory decide.
void SetLowResolution(int percent);
// Off: fewer lights, and sky and water drawn at half their size, for small machines.
void SetVisualEffects(bool on);

// --- the player's own songs

// Looks for audio files in the player's music folder, beside the game, and fills SongsDIY.
Sequence ScanningSongs();
struct FoundSongs : std::set<std::pair<std::string, std::string>> {};  // name and path
const FoundSongs& SongsDIY();
// A drive has not answered, so its songs are missing. Once it does, another look finds them.
bool IsMusicDriveSilent();
std::vector<Held<SongData>> GetDIYSongs();  // those that are songs already, album by album
void GetPerMissionScanning();               // opens the search for more

// --- shared notes of the screens
struct Notes : Mortal {
  bool IsPlayBackMusic = false;  // the menu's music is on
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
