#pragma once

#include "engine/host/FramePacer.h"
#include "engine/host/Host.h"
#include "engine/host/SdlInput.h"
#include "engine/host/WindowPlace.h"

struct SDL_Window;

namespace skip {

// The game as a player has it: a window that can be resized, real time, the
// sound card.
class DesktopHost : public Host {
 public:
  DesktopHost() = default;
  ~DesktopHost() override;

  // Until the player closes the window. Returns the program's exit code.
  int Run(StartGame start);

 private:
  bool OpenWindow();
  bool MakeContext();
  void Begin(StartGame start);
  void SetIcon();
  void ChooseSwapInterval();
  void TakeEvents();
  void TakeWindowEvent(int event);
  int StepsOfAPicture(FramePacer::Clock::time_point now) const;

  WindowPlace place{PlayerFolder()};
  SDL_Window* window = nullptr;
  void* context = nullptr;
  std::unique_ptr<SdlInput> input;
  FramePacer pacer;
  FramePacer::Clock::time_point frameBegan;
  FramePacer::Clock::time_point touched;  // the last time that the player did something here
  bool hidden = false, focused = true;
};

}  // namespace skip
