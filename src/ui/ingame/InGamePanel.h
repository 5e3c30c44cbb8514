#pragma once

#include <vector>

#include "engine/core/Component.h"
#include "engine/core/Schedule.h"

namespace skip {

class Animator;
class ComStar;
class JudgeResultQueue;
class LivesDisplay;
class Slider;
class Text;
enum class Landing;

// What stands over the road while a song plays: points, progress with its
// stars, combo, lives, the marks of the landings and the pause button. It keeps
// to the edges, and nothing on it takes touches but that button.
class InGamePanel : public Component {
 public:
  void UpdateScoreText(int score);
  void ShowText(int combo, Landing landing);
  void RefreshHp(int lives, int total);
  void ShowNotMissLine();  // a life is gone, but not the last one
  void HideAllScreen();    // the red edges, once there are lives again
  void ShowReviveMASK();   // light ones, as the pebble comes back
  void SetStarPos(int index, float share);
  void ActiveStar();  // those that the run has brought so far
  void SetCoinNum();  // a gem more: for a moment one sees how many there are
  void ShowSpeedUp();
  void PlayRoundTransition(int round);  // the song begins once more

  // --- pause and resume (InGamePause.cpp)
  void ShowPauseButton(bool shown);
  void PauseEvent();                // not once the run is over
  void ShowCountDown(int seconds);  // back into the song; 0: it goes on

  void OnCreated() override;
  void OnEnabled() override;
  void OnDisabled() override;
  void OnStarted() override;
  void OnFrame() override;

  // --- authored
  Ref<Slider> processBar;
  std::vector<Ref<ComStar>> stars;
  Ref<Text> scoreText, ScoreMultipleTxt, ComboNum, countDownText, TextRond, coinNum;
  Ref<Object> pauseBtn, countDownPanel, UpPausePanel;
  Ref<Object> CloseCountDown;  // in the pause button's place while it counts down: go on now
  Ref<Animator> Combo, missAllScreen, speedUpBanner, roundAni, Kuang, coins;
  Ref<JudgeResultQueue> judgeResultQueue;
  Ref<LivesDisplay> lives;

 private:
  void ShiftTopBarForTutorial();
  void TickProgress();
  void SetColor(int index);  // the lake takes on another colour
  bool MissesFinger();

  float lastProgress = 0;
  bool counted = false;  // down, in the last frame
  bool fell = false;
  float fingerGone = 0;  // seconds
};

}  // namespace skip
