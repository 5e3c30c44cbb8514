#include "ui/flights/TrackMoverManager.h"

#include <cmath>

#include "engine/core/Engine.h"
#include "engine/core/Prototype.h"
#include "engine/core/Registered.h"
#include "engine/core/Tween.h"
#include "engine/ui/Rect.h"
#include "shell/GameConst.h"
#include "shell/GameFlow.h"
#include "ui/widgets/UIResourceBar.h"
#include "ui/windows/UIRoot.h"

namespace skip {

static const Registered<TrackMoverManager> registered{"TrackMoverManager"};

namespace {

constexpr float kPause = 0.15f;   // seconds between two gems
constexpr float kFlight = 0.75f;  // seconds on the way

struct Current {
  Ref<TrackMoverManager> manager;
};

Vec2 MiddleOf(const Object& control) { return control.GetRect()->Pixels().Center(); }

}  // namespace

TrackMoverManager& TrackMoverManager::Instance() {
  Ref<TrackMoverManager>& manager = engine().Own<Current>().manager;
  if (!manager) {
    Object& sky = Object::Create("flights", &UIRoot::Instance()->RootLayer(ECanvasLayer::Guide));
    sky.EnsureRect();
    manager = &sky.Add<TrackMoverManager>();
  }
  return *manager;
}

void TrackMoverManager::CreateDiamondTrackMover(int num, const Object& from,
                                                std::function<void()> overEvent) {
  GameFlow::PlaySound(GameConst::Sound_Diamond);
  object().SetAsLastSibling();
  Run(Burst(num, MiddleOf(from), std::move(overEvent)));
}

Sequence TrackMoverManager::Burst(int num, Vec2 from, std::function<void()> overEvent) {
  const int round = clears;
  const auto landed = std::make_shared<int>(0);
  for (int launched = 0; launched < num && round == clears; ++launched) {
    LaunchOne(from, landed);
    co_await Seconds{kPause};
  }
  while (*landed < num && round == clears) co_await NextFrame{};
  if (overEvent) overEvent();
}

void TrackMoverManager::LaunchOne(const Vec2& from, const std::shared_ptr<int>& landed) {
  const Template gem = engine().templates->Load("widgets/FlyingGem");
  if (!gem) return void(++*landed);
  const Rect& sky = *object().GetRect();
  const Vec2 start = sky.FromPixels(from);
  const Vec2 end = sky.FromPixels(MiddleOf(UIRoot::Instance()->ResourceBar().GetDiamondTF()));
  // It leaves upwards, more or less, and bends towards the counter.
  const float heading = engine().random.Between(30.0f, 160.0f) * kPi / 180;
  const Vec2 bend = start + Vec2(std::cos(heading), std::sin(heading)) * 420.0f;

  Object& flying = gem->Instantiate(&object(), Vec3(start, 0), Quat(1, 0, 0, 0));
  const auto fly = [&flying, start, bend, end](float way) {
    const float left = 1 - way;
    flying.SetLocalPosition(
        Vec3(start * left * left + bend * 2.0f * left * way + end * way * way, 0));
  };
  Animate(
      flying, [] { return 0.0f; }, fly, 1, kFlight)
      .In(Ease::InQuad)
      .OnComplete([this, &flying, landed] {
        flying.Destroy();
        ++*landed;
        ShowArrival();
      });
}

void TrackMoverManager::ShowArrival() {
  const Template flash = engine().templates->Load("widgets/GemArrival");
  if (!flash) return;
  const Object& icon = UIRoot::Instance()->ResourceBar().GetDiamondTF();
  const Vec2 place = object().GetRect()->FromPixels(MiddleOf(icon));
  flash->Instantiate(&object(), Vec3(place, 0), Quat(1, 0, 0, 0)).DestroyIn(0.5f);
}

void TrackMoverManager::ClearAllTrackMover() {
  ++clears;
  while (object().ChildCount() > 0) object().Child(0).Destroy();
}

}  // namespace skip
