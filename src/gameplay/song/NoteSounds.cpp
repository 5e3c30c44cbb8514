#include "gameplay/song/NoteSounds.h"

#include <algorithm>

#include "gameplay/song/GameScene.h"
#include "shell/doors/Resources.h"

namespace skip {

void NoteSounds::Add(std::string_view name, double second, float volume) {
  double due = second + GameScene::MusicDelay();
  // What has only just happened, such as a found star, cannot be early: it is heard at once.
  if (GameScene::Plays()) due = std::max(due, GameScene::Instance()->mPassedTime);
  waiting.push_back({std::string(name), due, volume});
  if (GameScene::Plays()) Play();
}

void NoteSounds::Play() {
  constexpr double kLastFrames = 0.05;  // what is nearer than that waits in the mixer
  constexpr double kMissed = -0.1;      // whoever goes back on the road hears nothing twice
  const double now = GameScene::Instance()->mPassedTime;
  std::erase_if(waiting, [now](const Waiting& sound) {
    const double left = sound.second - now;
    if (left > kLastFrames) return false;
    if (left > kMissed)
      resources().PlaySound(sound.name, {}, sound.volume, std::max(static_cast<float>(left), 0.0f));
    return true;
  });
}

}  // namespace skip
