#pragma once

#include <algorithm>
#include <string>
#include <vector>

#include "data/Held.h"
#include "data/tables/PlaceNumbers.h"

namespace skip {

class PlayerAccount;
class ShopAdRecords;
class SongData;
class ShopGroupData;

enum class GamePhase { INHOME = 0, INGAME = 1, INGLOD = 2 };
// The place in the flow of play.
enum class PlayFlowPos { None = 0, PrepareWnd = 1, INGAME = 2 };

// What the game knows only while it runs. Any screen may read and write it.
class RunValues {
 public:
  // --- the song
  Held<SongData> playSong;  // chosen for play; choose with SetPlaySong
  void SetPlaySong(Held<SongData> song);
  void ForgetRevives();      // a song begins, not only a run
  float PlaySongLength = 0;  // seconds
  std::string ScenceName;    // the scene of the place it was played in last
  GamePhase Gamestate = GamePhase::INHOME;
  PlayFlowPos gamesPos = PlayFlowPos::None;  // this and gameStart follow GameScene's stage
  void SetGamesPos(PlayFlowPos place);       // tells the others when it changes
  bool gameStart = false;                    // and has not ended
  bool isRetry = false;                      // the next start is a retry
  // "retry", "own", "daily" or "normal", for the statistics; a retry counts once.
  std::string GetSongType();
  bool IsFirstSong = false;  // chosen as the first one of a new player, who is on the way with it
  int FiristSongMissNum = 0;
  int NativeReviveTimes = 0;
  int curSceneColor = -1;
  // Songs played since the start, since the game was last hidden, since the last advert.
  int TotalPlayCount = 0, PlayCount = 0, PlayCountForAd = 0;

  // --- the player; made by InitAllData
  Held<PlayerAccount> mAccount;
  Held<ShopAdRecords> mshopInChina;

  int FestivalsType = 0;  // the festival that the scenery shows; 1: winter

  // --- the song list
  // The song of which a part is heard in the menus, and the one whose part is being
  // fetched; -1: none. Whoever asks for other music, or for none, ends both.
  int mAuditionId = -1, fetchedAuditionId = -1;
  bool HasAudition() const { return mAuditionId != -1; }
  bool IsAuditioned(int song) const { return song == mAuditionId || song == fetchedAuditionId; }
  void EndAudition() { mAuditionId = fetchedAuditionId = -1; }
  std::vector<int> dirtySongs;  // cards to draw again

  // --- shop and offers
  bool InGameWeaponRedPointAppear = false, InShopWeaponRedPointAppear = false;
  bool isOpenedShop = false;
  int RanDomUnlockId = 0;  // the pebble that the lake gave last
  bool autoOpenVipPanel = false;
  bool IsPopWnd = true;  // the evening pass may offer itself
  static constexpr int DailyMaxRewardCount = 5;

  // --- result
  int ShowRecommendListCount = 0;
  static constexpr int ListInterval = 5;
  bool IsFirstOpenShowRateUs = true;

  // --- adverts
  float adicoldtime = 0, advcoldtime = 0;  // seconds between two of a kind
  double revenue = 0;
  std::string networkNameAdi, networkNameAdv, networkNameNative;
  bool NativeReplaceADV = false;  // the last reward was paid by another kind of advert
  bool ShowAdvEnterGame = false;  // a reward has opened a song that is still to be played

  // --- the start and the machine
  bool InSplash = false;                        // the first scene still stands
  bool IsFirstOld = false;                      // the start leads straight into the last song
  bool LimitFrameSwitch = false;                // 30 pictures a second will do on small machines
  std::vector<std::string> supportedLanguages;  // of the language table, in its order
  bool isOpenIPCheck = true;

  // --- set by the developer panel
  std::vector<int> FPSlist;  // what is left out, to find what makes a machine slow
  bool Tests(int number) const { return std::ranges::find(FPSlist, number) != FPSlist.end(); }
  int SceneSCId = 0;
  int framOffest = 0;
  bool lockScene = false;
  int lockSceneId = PlaceNumbers::Lake;
  bool OpenBigPrize = false;
};

}  // namespace skip
