// Shows a scene of the package without the game around it, and how long it
// takes to draw: look OUT.png SCENE [SECONDS [WIDTHxHEIGHT]]
// Or all that can lie on the lake: look OUT.png
#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <exception>
#include <vector>

#include "Sheet.h"
#include "engine/core/Engine.h"
#include "engine/core/World.h"
#include "engine/host/TestHost.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"

namespace {
using namespace skip;

double Milliseconds(clockid_t clock) {
  timespec now;
  clock_gettime(clock, &now);
  return static_cast<double>(now.tv_sec) * 1e3 + static_cast<double>(now.tv_nsec) * 1e-6;
}

// The best of many pictures: on a busy machine the others measure the neighbours.
void Measure(TestHost& host) {
  constexpr int kPictures = 120;
  Renderer& renderer = *host.engine().renderer;
  double best = 1e9;
  std::vector<double> work;
  for (int i = 0; i < kPictures; ++i) {
    host.engine().drawing = false;
    host.engine().Frame(1.0 / 60);
    const double start = Milliseconds(CLOCK_MONOTONIC),
                 worked = Milliseconds(CLOCK_PROCESS_CPUTIME_ID);
    renderer.DrawFrame();
    renderer.Finish();
    best = std::min(best, Milliseconds(CLOCK_MONOTONIC) - start);
    work.push_back(Milliseconds(CLOCK_PROCESS_CPUTIME_ID) - worked);
  }
  std::sort(work.begin(), work.end());
  std::printf("draw %.2f ms, work on all processors %.2f ms, %d calls, %d triangles\n", best,
              work[kPictures / 20], renderer.figures.drawCalls, renderer.figures.triangles);
}

// Places have no camera: they are seen from where a song shows them.
void AddEye() {
  Object& eye = Object::Create("eye");
  eye.SetLocalPosition({0, 8.4f, -9.6f});
  eye.SetLocalEuler({30, 0, 0});
  auto& camera = eye.Add<Camera>();
  camera.fieldOfView = 90;
  camera.farthest = 3000;
  camera.marked = true;
}
}  // namespace

int main(int count, char** words) try {
  if (count < 2) {
    std::fputs("look OUT.png [SCENE [SECONDS [WIDTHxHEIGHT]]]\n", stderr);
    return 2;
  }
  TestHost::Options options;
  if (count > 4) std::sscanf(words[4], "%dx%d", &options.width, &options.height);
  TestHost host(options);
  if (count == 2) return SaveSheet(host, words[1]) ? 0 : 1;
  host.engine().world->Load(words[2]);
  if (!Camera::Main()) AddEye();
  host.Frames(std::max(static_cast<int>((count > 3 ? std::atof(words[3]) : 1) * 60), 2));
  if (!host.SavePicture(words[1])) return 1;
  Measure(host);
  return 0;
} catch (const std::exception& fault) {
  std::fprintf(stderr, "%s\n", fault.what());
  return 1;
}
