#include "engine/host/TestHost.h"

#include <sys/statvfs.h>
#include <unistd.h>

#include <cmath>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <stdexcept>

#include "engine/audio/Audio.h"
#include "engine/audio/WavFile.h"
#include "engine/host/TestDevice.h"
#include "engine/net/Http.h"
#include "engine/render/Graphics.h"
#include "engine/render/Renderer.h"
#include "engine/ui/UiSystem.h"

namespace skip {

namespace {

constexpr double kStep = 1.0 / 60;
constexpr int kDrawnFrame = 120;  // one in so many, so that a fault in drawing does not hide

WallTime NoonOf(const std::string& date) {
  std::tm day{};
  const char* end = ::strptime(date.c_str(), "%Y-%m-%d", &day);
  if (!end || *end) throw std::runtime_error("\"" + date + "\" is no date like 2026-06-15");
  day.tm_hour = 12;
  return std::chrono::system_clock::from_time_t(::timegm(&day));
}

}  // namespace

std::string TestHost::Scratch() {
  constexpr std::uintmax_t kRoom = 1 << 30;  // bytes; many runs share it
  const char* memory = "/dev/shm";
  struct statvfs room {};
  const bool fits = !std::getenv("TMPDIR") && ::access(memory, W_OK) == 0 &&
                    ::statvfs(memory, &room) == 0 && room.f_bavail * room.f_frsize >= kRoom &&
                    !(room.f_flag & ST_NOEXEC);  // some tests run what they write
  return fits ? memory : std::filesystem::temp_directory_path().string();
}

std::string TestHost::FreshFolder() {
  std::string folder = Scratch() + "/skipstone-XXXXXX";
  if (!::mkdtemp(folder.data())) throw std::runtime_error("no folder can be made at " + folder);
  return folder;
}

TestHost::TestHost(const Options& options) : heard(std::tmpfile()) {
  EngineSetup setup;
  setup.wallTime = wallTime = NoonOf(options.date);
  setup.packageFolder = options.package;
  if (options.graphics) graphics = std::make_unique<Graphics>(options.width, options.height);
  if (options.data.empty()) freshFolder = FreshFolder();
  setup.dataFolder = options.data.empty() ? freshFolder : options.data;
  setup.seed = options.seed;
  setup.width = options.width;
  setup.height = options.height;
  setup.graphics = options.graphics;
  setup.sound = setup.virtualTime = true;
  const auto device = std::make_shared<TestDevice>();
  device->musicFolder = options.music.empty() ? setup.dataFolder + "/Music" : options.music;
  device->notch = options.notch;
  device->userPicture = setup.dataFolder + "/.face";
  device->applications = setup.dataFolder + "/applications";
  setup.device = device;
  game = std::make_unique<Engine>(setup);
  game->audio->KeepHeard(heard != nullptr);
}

TestHost::~TestHost() {
  game->Quit();
  game.reset();
  graphics.reset();
  if (heard) std::fclose(heard);
  RemoveFreshFolder();
}

void TestHost::RemoveFreshFolder() {
  std::error_code ignored;
  if (!freshFolder.empty()) std::filesystem::remove_all(freshFolder, ignored);
}

void TestHost::Frame() {
  // Requests to a real server need real time, so the game's must not run ahead of it.
  game->http->Wait(static_cast<float>(kStep));
  game->drawing = graphics && game->clock.FrameNumber() % kDrawnFrame == 0;
  // The clock on the wall goes on while the game is in the background.
  wallTime += std::chrono::duration_cast<WallTime::duration>(std::chrono::duration<double>(kStep));
  game->Frame(kStep, wallTime);
  if (!heard) return;
  constexpr int kAudible = 30;
  std::vector<std::int16_t> samples;
  for (const float sample : game->audio->TakeHeard()) {
    samples.push_back(static_cast<std::int16_t>(std::lround(sample * 32767)));
    if (samples.back() > kAudible) anythingHeard = true;
  }
  if (!samples.empty()) std::fwrite(samples.data(), sizeof samples[0], samples.size(), heard);
}

void TestHost::Frames(int count) {
  for (int i = 0; i < count && !game->Quitting(); ++i) Frame();
}

void TestHost::Resize(int width, int height) {
  if (graphics) graphics->Resize(width, height);
  game->Resize(width, height);
}

void TestHost::DrawWhole() {
  game->ui->StepLayout();
  // The last frame may be long ago: the sky is painted only now and then, and glass
  // renews what it shows in one of two.
  game->renderer->PaintAll();
  do {
    game->renderer->DrawFrame();
    game->renderer->Finish();  // as a window does: stones mirror the sky that is painted by now
    game->renderer->DrawFrame();
  } while (!game->renderer->sprites.PictureWhole());
}

bool TestHost::SavePicture(const std::string& file) {
  if (!graphics) return false;
  DrawWhole();
  return game->renderer->SavePicture(file);
}

bool TestHost::SaveSound(const std::string& file) {
  if (!heard) return false;
  std::ofstream target(file, std::ios::binary);
  target << WavFile::Head(2, game->audio->Rate(), static_cast<std::size_t>(std::ftell(heard)));
  std::rewind(heard);
  std::vector<char> piece(1 << 17);
  while (const std::size_t count = std::fread(piece.data(), 1, piece.size(), heard))
    target.write(piece.data(), static_cast<std::streamsize>(count));
  target.close();
  std::fclose(heard);
  heard = std::tmpfile();
  return target.good();
}

void TestHost::Kill() {
  RemoveFreshFolder();
  ::_exit(0);
}

}  // namespace skip
