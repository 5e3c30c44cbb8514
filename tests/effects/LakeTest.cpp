/*
 * Checks a lake that shows itself while no other marked camera is at work, a sky painter that
 * changes its pace with the mood, and rings where the water is touched. The fixture hangs the
 * camera below the view that the lake switches on and off. Most changes are looked for after a
 * frame has run, while a touch answers at once.
 */
#include "effects/lake/CalmLake.h"
#include "effects/lake/Evening.h"
#include "effects/lake/WaterTouch.h"
#include "engine/EngineFixture.h"
#include "engine/core/Messages.h"
#include "engine/core/World.h"
#include "shell/MessageNames.h"

namespace skip {
namespace {

class LakeTest : public EngineTest {
 protected:
  LakeTest() {
    Object& root = Object::Create("lake");
    Object& view = Object::Create("view", &root);
    eye = &Object::Create("camera", &view);
    eye->SetLocalPosition({0, 3, -10});
    lake = &root.Add<CalmLake>();
    lake->view = &view;
    lake->camera = &eye->Add<Camera>();
  }
  Ref<Object> eye;
  Ref<CalmLake> lake;
};

TEST_F(LakeTest, TheCalmLakeIsThereWhenNoSceneShowsAnything) {
  Frames(1);
  EXPECT_TRUE(lake->view->IsActive());
  auto& scene = Object::Create("scene").Add<Camera>();
  scene.marked = true;
  Frames(1);
  EXPECT_FALSE(lake->view->IsActive());
  scene.SetEnabled(false);  // the menus came over a song
  Frames(1);
  EXPECT_TRUE(lake->view->IsActive());
}

TEST_F(LakeTest, ANewMoodPaintsTheSkyInItsFirstFrame) {
  auto& evening = Object::Create("evening").Add<Evening>();
  auto& painter = Object::Create("painter").Add<Camera>();
  evening.painter = &painter;
  Frames(1);
  EXPECT_EQ(painter.every, evening.every) << "an evening is slow";
  // The message brings the interval down to 1 for a single frame; the frame after it must find the
  // slow one again.
  engine().messages->Send(MessageNames::AuroraChangeColor);
  Frames(1);
  EXPECT_EQ(painter.every, 1);
  EXPECT_TRUE(painter.IsActiveAndEnabled());
  Frames(1);
  EXPECT_EQ(painter.every, evening.every);
}

TEST_F(LakeTest, ATouchMakesARingWhereTheFingerMeetsTheWater) {
  auto& touch = Object::Create("water").Add<WaterTouch>();
  touch.ring = Prototype::Read(R"({ "name": "ring" })", "ring");
  Frames(1);
  const Vec3 place{1.5f, 0, -2};
  PointerEvent event;
  // The place is projected to the screen and pressed there, so the ring has to come back to where
  // the projection began, on the water at height 0.
  event.position = lake->camera->WorldToScreen(place);
  touch.OnPress(event);
  const Object* ring = engine().world->Find("ring");
  ASSERT_TRUE(ring);
  EXPECT_LT(glm::distance(ring->Position(), place), 1e-3f);

  // The pointer is dropped before its object is destroyed, and the old ring has to go so that the
  // last search can only find a new one.
  ring = nullptr;
  engine().world->Find("ring")->Destroy();
  // This point is 20 up and the camera only 3, so the line of sight climbs and meets no water
  // ahead.
  event.position = lake->camera->WorldToScreen({0, 20, 40});
  touch.OnPress(event);
  EXPECT_FALSE(engine().world->Find("ring")) << "the sky does not answer";
}

}  // namespace
}  // namespace skip
