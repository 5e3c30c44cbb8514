#include "engine/core/Engine.h"

#include <malloc.h>

#include <algorithm>
#include <stdexcept>

#include "engine/audio/Audio.h"
#include "engine/core/Input.h"
#include "engine/core/Log.h"
#include "engine/core/Messages.h"
#include "engine/core/Pool.h"
#include "engine/core/Prototype.h"
#include "engine/core/Schedule.h"
#include "engine/core/Tween.h"
#include "engine/core/World.h"
#include "engine/files/Files.h"
#include "engine/files/Preferences.h"
#include "engine/files/SpareFolder.h"
#include "engine/host/Device.h"
#include "engine/net/Http.h"
#include "engine/render/Renderer.h"
#include "engine/ui/UiSystem.h"

namespace skip {

namespace {

Engine* current = nullptr;

constexpr double kFixedStep = 0.02;
constexpr int kFixedStepsAtMost = 10;     // a frame; what a long frame has more is dropped
constexpr double kLongestFrame = 1.0;     // more is a sleeping machine, not a slow one
constexpr std::chrono::seconds kLeap(2);  // of the wall clock: some machines sleep unnoticed

}  // namespace

Engine& engine() {
  if (!current) throw std::logic_error("there is no engine yet");
  return *current;
}
bool EngineExists() { return current != nullptr; }

Engine::Engine(const EngineSetup& given) : random(given.seed), setup(given) {
  if (current) throw std::logic_error("there is an engine already");
  current = this;
  // Textures, songs and what drivers keep of a program, in pieces of 32 KB, go back to the system
  // at once, instead of leaving holes among small things.
  mallopt(M_MMAP_THRESHOLD, 32000);
  device = setup.device ? setup.device : std::make_shared<Device>();
  localOffset = device->LocalOffset();
  clock.Advance(0, setup.wallTime, localOffset);
  package = std::make_unique<Package>(setup.packageFolder);
  preferences =
      std::make_unique<Preferences>(setup.dataFolder.empty() ? "" : setup.dataFolder + "/saved.db");
  if (!setup.dataFolder.empty()) SpareFolder::ClearAway(setup.dataFolder);
  if (preferences->AsFound() == Preferences::Found::InUse)
    spareFolder = std::make_unique<SpareFolder>(setup.dataFolder);
  files = std::make_unique<Files>(spareFolder ? spareFolder->Path() : setup.dataFolder);
  http = std::make_unique<Http>();
  input = std::make_unique<Input>();
  messages = std::make_unique<Messages>();
  schedule = std::make_unique<Schedule>(clock);
  tweens = std::make_unique<Tweens>(clock);
  audio = std::make_unique<Audio>(setup.sound, setup.virtualTime);
  renderer = std::make_unique<Renderer>(setup.graphics);
  ui = std::make_unique<UiSystem>();
  templates = std::make_unique<Templates>();
  world = std::make_unique<World>();
  pool = std::make_unique<Pool>();
  Resize(setup.width, setup.height);
}

Engine::~Engine() {
  world->Clear();  // everything that lives says good-bye while all services still answer
  preferences->Save();
  pool.reset();
  templates.reset();
  world.reset();
  own.clear();
  ui.reset();
  renderer.reset();
  audio.reset();
  current = nullptr;
}

void Engine::Resize(int width, int height) {
  setup.width = std::max(width, 1);
  setup.height = std::max(height, 1);
  renderer->Resize(setup.width, setup.height);
  ui->Resize(setup.width, setup.height);
}

void Engine::SetPaused(bool now) {
  if (paused == now) return;
  paused = now;
  audio->SetPaused(paused);
  // Frame takes a leap of the wall clock for a machine that slept; this pause must not look so.
  if (!paused && !setup.virtualTime) Advance(0, std::chrono::system_clock::now());
  world->Pause(paused);
  if (paused) preferences->Save();
}

void Engine::SetFocused(bool now) {
  focused = now;
  world->Focus(Focused());
}

void Engine::SetCovered(bool now) {
  covered = now;
  world->Focus(Focused());
}

void Engine::Quit() {
  if (quitting) return;
  quitting = true;
  world->Quit();
  preferences->Save();
}

void Engine::Post(std::function<void()> work) {
  const std::lock_guard lock(postedMutex);
  posted.push_back(std::move(work));
}

void Engine::Frame(double elapsed) {
  const auto step =
      std::chrono::duration_cast<WallTime::duration>(std::chrono::duration<double>(elapsed));
  Frame(elapsed, clock.Utc() + step);
}

void Engine::Frame(double elapsed, WallTime utc) {
  if (paused) return;
  audio->BeginFrame();
  const std::chrono::duration<double> slept = utc - clock.Utc();
  const bool wakesUp = elapsed > kLongestFrame || slept.count() > elapsed + kLeap.count();
  if (wakesUp && !setup.virtualTime) {
    world->Pause(true);
    world->Pause(false);
    elapsed = 0;
  }

  input->Step();
  {
    const std::lock_guard lock(postedMutex);
    working.swap(posted);
  }
  for (const auto& work : working) Guarded("an answer from outside", work);
  working.clear();
  http->Step();
  Advance(elapsed, utc);

  world->StartNew();
  ui->StepPointer();
  FixedSteps();
  world->Frame();
  schedule->Step();
  tweens->Step();
  renderer->Step(clock.FrameTime());
  ui->StepScroll();
  world->LateStep();
  ui->StepLayout();
  audio->Step(elapsed);
  if (drawing) renderer->DrawFrame();
  schedule->StepDrawn();
  world->EndFrame();
  preferences->Commit();
}

// Summer begins with a full minute, and who travels finds the clocks changed soon enough.
void Engine::Advance(double elapsed, WallTime utc) {
  using std::chrono::floor, std::chrono::minutes;
  if (floor<minutes>(utc) != floor<minutes>(clock.Utc())) localOffset = device->LocalOffset();
  clock.Advance(elapsed, utc, localOffset);
}

void Engine::FixedSteps() {
  fixedDue += clock.FrameTime();
  int steps = static_cast<int>(fixedDue / kFixedStep + 1e-6);
  fixedDue -= steps * kFixedStep;
  for (steps = std::min(steps, kFixedStepsAtMost); steps > 0; --steps) {
    world->FixedStep();
    world->StepContacts();
  }
}

}  // namespace skip
