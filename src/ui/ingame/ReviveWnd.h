#pragma once

#include "data/tables/SongTable.h"
#include "shell/doors/Adverts.h"
#include "ui/windows/Window.h"

namespace skip {

// After a fall the run waits five seconds for the player: on from here (a house
// card or a coin), again from the start, another song, or the result. Whatever
// comes first holds; everything later does nothing.
class ReviveWnd : public WindowBase<ReviveWnd>, public AdRewardReceiver {
 public:
  ECanvasLayer CanvasLayer() const override { return ECanvasLayer::Common; }
  void OnAdRewarded() override;
  // --- for any offer after a fall
  static bool IsFree();  // to go on
  static void Replay();  // again from the start
  // Does it go on by itself when the time is up? The very first time: a result would end the
  // lesson for somebody who is still reading what a fall means.
  static bool EndsInSong();
  // What is left of its seconds. They run out also where a template lacks what shows them.
  static void ShowTime(const Window& offer, float left, float seconds);

 protected:
  void OnCreate() override;
  void OnClose() override;
  void OnShow() override {
    if (WndObject()) ShowPrices();  // what lay over it may have changed them
  }

 private:
  void ShowRun();
  void ShowWaysOut();
  void ShowWaysOn();
  void ShowPrices();

  Sequence CountDown();

  void OnClickContinue();
  void OnClickReviveCoin();
  void OnClickNextSong();
  void OnClickRetry();
  void OnClickNoThanks();

  bool NextIsFree() const;
  void RequestRewardAd(int reward);
  void Revive();
  void PlayNextSong();

  static constexpr float kOffer = 5;  // seconds
  float mTimeLeft = kOffer;
  SequenceHandle mCountDownRoutine;
  bool mAdRequested = false;  // the run waits for a house card, and nothing else counts
  int adRewardType = 0;       // what that one is for
  SongRef mNextSong;
};

}  // namespace skip
