#pragma once

#include "data/tables/SongTable.h"
#include "engine/core/Tween.h"
#include "shell/doors/Adverts.h"
#include "ui/result/SongOutcome.h"
#include "ui/windows/Window.h"

namespace skip {

// The end of a song. What the run was worth has been saved before this opens;
// now the stars light up, the points count up and the gems fly to their
// counter. A tap ends all that at once, and every button works as soon as it can
// be seen.
class SettlementWndNew : public WindowBase<SettlementWndNew>, public AdRewardReceiver {
 public:
  void OnClickReplay(int mode);  // 1: on its hard road, 2: for the cups
  void GoHome();
  void FinishReveal();           // all at once
  void OnAdRewarded() override;  // three times the gems

 protected:
  void OnCreate() override;
  void OnClose() override;

 private:
  // --- what it shows (SettlementWndNew.cpp)
  Sequence LeaveRoad();
  static void ShowRoad(bool shown);
  void ShowSong();
  void ShowCounts();
  void NameLevel();
  void ShowWaysOut();
  void ChooseNextSong();
  void ShowAdvice();
  void ShowFavorite();
  void RefreshSongs();
  void ShowSonglist();

  // --- the reveal (ResultReveal.cpp)
  void ShowResultTexts();
  Sequence PlayStarSequence();
  Sequence ActivateNewStars();
  void ShowScore(float points);
  void CountFinish();
  void TellLevel();

  // --- ways out (ResultButtons.cpp)
  void Leave();
  void FirstGoNext();
  void OnClickNextLevel();
  void OnClickHome();
  void OnClickSeeMore();
  void OnClickFavorite();
  void OnClickTripleReward();
  void LetTripleGo();

  SongOutcome outcome;
  SongRef nextSong;
  SequenceHandle starSequence;
  Tween scoreRun;
  bool revealOver = false, finishCounted = false;
  bool tripled = false;  // asked for, or paid
};

}  // namespace skip
