/*
 * Checks how colour tables are read and how a controller carries their moods to the materials of
 * objects in the scene. A test writes its table into the package, restarts, makes a controller and
 * calls Init with the table's name; Follow then adds an object whose record is tied to one line by
 * its id. After that the test changes the mood, lets frames pass and reads the colours back from
 * the material. Landing looks, the controller's single instance and the blend formulas are checked
 * here as well.
 */
#include <gmock/gmock.h>

#include "data/tables/ThemeColorTable.h"
#include "effects/colors/ColorBlend.h"
#include "effects/colors/ColorController.h"
#include "effects/colors/MaterialColorRecord.h"
#include "effects/colors/MoodTargets.h"
#include "engine/EngineFixture.h"
#include "engine/core/Messages.h"
#include "engine/render/MeshRenderer.h"
#include "gameplay/road/BlockTrigger.h"
#include "shell/MessageNames.h"
#include "shell/core/EventBus.h"

namespace skip {

// Lets a failed comparison show the four channels as numbers.
void PrintTo(const Color& color, std::ostream* to) {
  *to << color.r << ' ' << color.g << ' ' << color.b << ' ' << color.a;
}

namespace {

using testing::ElementsAre;

class ColorsTest : public EngineTest {
 protected:
  ColorsTest() {
    package.Write("colors/lake.txt",
                  "name property kind and colours\n"
                  "Sky\ttop\t3\t000000\tFF8040\t0000FF\n"
                  "Veil\ttop\t7\ta-80\ta-FF\ta-40\n"
                  "Five\tdeep\t3\t111111\t222222\t333333\t444444\t555555\n");
    // The restart has to follow the writing of the table and precede the controller. Tests that
    // write another table repeat both steps and replace the controller pointer.
    Restart();
    controller = &Object::Create("ColorControllerObject").Add<ColorController>();
  }

  // An object that follows one line of the table, and its shared material.
  MaterialRef Follow(const char* id, MaterialRef material = std::make_shared<Material>()) {
    Object& object = Object::Create(id);
    // The object stays off until its renderer, material and id are set, so the record wakes with
    // all of them in place and not with an empty id.
    object.SetActive(false);
    object.Add<MeshRenderer>().materials = {material};
    for (const char* property : {"top", "deep"})
      material->Set(property, Color{0.5f, 0.5f, 0.5f, 1});
    object.Add<MaterialColorRecord>().colorChangeId = id;
    object.SetActive(true);
    Frames(1);
    follower = &object;
    return material;
  }

  ColorController* controller;
  Ref<Object> follower;  // the last one
};

TEST_F(ColorsTest, MistakesInATableCostOnlyTheirLine) {
  // Commas, a leading # and a carriage return are accepted. A line is dropped when its kind is no
  // number, a colour is too short or there is no colour, and of two lines with one name the first
  // stays. "Default" is added at the end by the reader itself.
  ColorTable table;
  table.Read(
      "headline\n"
      "Good,color,3,#0080FF,102030\r\n"
      "\n"
      "NoKind\tcolor\tthree\t000000\n"
      "Short\tcolor\t3\t00\n"
      "Good\tcolor\t3\tFFFFFF\n"
      "None\tcolor\t3\n"
      "Alpha\tcolor\t7\ta-80\n");
  std::vector<std::string> names;
  for (const ColorChangeConfig& config : table.configs) names.push_back(config.name);
  EXPECT_THAT(names, ElementsAre("Good", "Alpha", "Default"));
  EXPECT_EQ(table.Find("Good")->colorList[0], (Color{0, 128.0f / 255, 1, 1}));
  // A colour written as a-80 sets only alpha, 0x80 = 128 of 255, and leaves the other channels at
  // 0.
  EXPECT_EQ(table.Find("Alpha")->colorList[0], (Color{0, 0, 0, 128.0f / 255}));
}

TEST_F(ColorsTest, AChangeGoesInEqualStepsAndEndsExactly) {
  controller->Init("lake");
  const MaterialRef sky = Follow("Sky");
  EXPECT_EQ(sky->GetColor("top"), (Color{0, 0, 0, 1})) << "a newcomer takes on the present mood";

  // A duration of 1 takes 30 frames here. Red goes from 0 to 1, so it is at 15 / 30 = 0.5 halfway;
  // after frame 29 the change still runs, and frame 30 sets the target itself, without rounding
  // left over.
  controller->duration = 1;
  controller->StartChangeColor(0, 1, false);
  EXPECT_EQ(controller->currentColorId, 1);
  Frames(15);
  EXPECT_NEAR(sky->GetColor("top").r, 0.5f, 1e-4f);
  Frames(14);
  EXPECT_TRUE(controller->IsChanging());
  Frames(1);
  EXPECT_FALSE(controller->IsChanging());
  EXPECT_EQ(sky->GetColor("top"), (Color{1, 128.0f / 255, 64.0f / 255, 1}));

  controller->duration = 0;
  controller->StartChangeColor(1, 2, false);
  Frames(1);
  EXPECT_EQ(sky->GetColor("top"), (Color{0, 0, 1, 1}))
      << "without time for steps it is there at once";
}

// What a song with five moods relies on: short lines come round again, long ones do not.
TEST_F(ColorsTest, EachLineHasAsManyMoodsAsItHasColours) {
  controller->Init("lake");
  const MaterialRef sky = Follow("Sky"), five = Follow("Five");
  // Sky has three colours, so mood 4 wraps to 4 % 3 = 1, which is FF8040 with full red. Five has a
  // fifth colour of its own, 555555. SetOriginalColor below does not wrap, so Sky ignores mood 3.
  controller->StartChangeColor(0, 4, false);
  Frames(1);
  EXPECT_EQ(sky->GetColor("top").r, 1);
  EXPECT_EQ(five->GetColor("deep").r, 0x55 / 255.0f);
  controller->SetOriginalColor(3);
  EXPECT_EQ(sky->GetColor("top").r, 1) << "a line without this mood stays as it is";
  EXPECT_EQ(five->GetColor("deep").r, 0x44 / 255.0f);

  controller->BeginLight([](const Color&) { return Color{0, 1, 0, 1}; });
  Frames(2);
  for (const Color& color : {sky->GetColor("top"), five->GetColor("deep")})
    EXPECT_EQ(color, (Color{0, 1, 0, 1})) << "another light reaches all lines";
  // The present mood is 3 and now wraps for Sky as well: 3 % 3 = 0 gives black, not the red it
  // held before the light.
  controller->EndLight();
  Frames(1);
  EXPECT_EQ(sky->GetColor("top").r, 0);
  EXPECT_EQ(five->GetColor("deep").r, 0x44 / 255.0f);
}

TEST_F(ColorsTest, OnlyTheLineMadeForItFadesInColoursOfItsOwn) {
  package.Write("colors/beams.txt",
                "names\n"
                "Beam\tcolor\t12\t110000\t220000\t330000\t440000\t550000\n"
                "FeverOnly\tcolor\t12\t110000\t220000\t330000\t440000\t550000\n");
  Restart();
  controller = &Object::Create("ColorControllerObject").Add<ColorController>();
  controller->Init("beams");
  // The record gets a material of its own, apart from the one on the renderer, and two colours no
  // line of the table contains, so the checks can tell where a colour came from.
  const auto fade = [&](const char* id) {
    Follow(id);
    auto& record = *follower->Get<MaterialColorRecord>();
    record.material = std::make_shared<Material>();
    record.material->Set("color", Color{});
    record.modifyColor = {0, 1, 0, 1};
    record.FeverColor = {0, 0, 1, 1};
    return record.material;
  };
  const MaterialRef beam = fade("Beam"), own = fade("FeverOnly");
  controller->SetOriginalColor(4);
  EXPECT_EQ(beam->GetColor("color").r, 0x55 / 255.0f);
  EXPECT_EQ(own->GetColor("color").g, 1);
  // This light hands colours through unchanged, so the 0x11 found below is the first colour of
  // Beam's line and no tint. FeverOnly turns from its modifyColor to its FeverColor.
  controller->BeginLight([](const Color& color) { return color; });
  Frames(2);
  EXPECT_EQ(beam->GetColor("color").r, 0x11 / 255.0f);
  EXPECT_EQ(own->GetColor("color").b, 1);
}

TEST_F(ColorsTest, ASharedMaterialTakesEachStepOnce) {
  controller->Init("lake");
  const MaterialRef shared = Follow("Sky");
  // Two records now lead to one material. If each added its step, red would reach 1 after 15
  // frames instead of 0.5.
  Follow("Sky", shared);
  controller->SetOriginalColor(0);
  controller->duration = 1;
  controller->StartChangeColor(0, 1, false);
  Frames(15);
  EXPECT_NEAR(shared->GetColor("top").r, 0.5f, 1e-4f);
}

TEST_F(ColorsTest, AnObjectWithoutAlphaIsSwitchedOff) {
  package.Write("colors/veils.txt", "names\nVeil\ttop\t7\ta-00\ta-80\n");
  Restart();
  controller = &Object::Create("ColorControllerObject").Add<ColorController>();
  controller->Init("veils");
  const MaterialRef veil = Follow("Veil");
  EXPECT_FALSE(follower->ActiveSelf());
  // The object was switched off by its own alpha of 0, yet it must still hear of the next mood, or
  // it could never come back.
  controller->StartChangeColor(0, 1, false);
  Frames(1);
  EXPECT_TRUE(follower->ActiveSelf());
  EXPECT_EQ(veil->GetColor("top").a, 128.0f / 255);
}

TEST_F(ColorsTest, WhoComesAfterTheFirstTakesItsOtherLookAtTheNextMood) {
  package.Write("colors/lamps.txt", "names\nLamps\t-\t11\tFFFFFF\n");
  Restart();
  controller = &Object::Create("ColorControllerObject").Add<ColorController>();
  controller->Init("lamps");
  // The first follower only takes the first place, so that the next one counts as a later comer
  // and may use the material in its record.
  Follow("Lamps");
  const MaterialRef dark = Follow("Lamps"), lit = std::make_shared<Material>();
  auto& record = *follower->Get<MaterialColorRecord>();
  record.meshRenderer = follower->Get<MeshRenderer>();
  record.materials = {lit};
  EXPECT_EQ(record.meshRenderer->SharedMaterial(), dark);
  controller->StartChangeColor(0, 1, false);
  Frames(1);
  EXPECT_EQ(record.meshRenderer->SharedMaterial(), lit);

  follower->SetActive(false);  // back in the pool
  // The mood changes while the object is off. It has to catch up when it is switched on, and the
  // check allows no frame for that.
  controller->StartChangeColor(1, 0, false);
  Frames(1);
  follower->SetActive(true);
  EXPECT_EQ(record.meshRenderer->SharedMaterial(), dark);
}

TEST_F(ColorsTest, WhatComesBackFromThePoolFollowsTheMoodsOfTheNextSong) {
  controller->Init("lake");
  const MaterialRef sky = Follow("Sky");
  follower->SetActive(false);
  // The object sleeps while its controller is replaced, so on waking it must find the new one. Red
  // 1 is mood 1 of the new controller, set before the object woke.
  controller->object().Destroy();
  controller = &Object::Create("ColorControllerObject").Add<ColorController>();
  controller->Init("lake");
  controller->SetOriginalColor(1);
  follower->SetActive(true);
  EXPECT_EQ(sky->GetColor("top").r, 1);
}

TEST_F(ColorsTest, AFlameFlaresAtAPerfectLandingAndDiesDownAfterAnyOther) {
  Follow("Flame");
  auto& record = *follower->Get<MaterialColorRecord>();
  const MaterialRef burns = std::make_shared<Material>(), fades = burns->Copy(),
                    flares = burns->Copy();
  record.meshRenderer = follower->Get<MeshRenderer>();
  // The order carries the meaning: the first burns steadily, the second fades out after a lesser
  // landing, the third flares at a perfect one. They are copies, so fading one leaves the alpha of
  // the others alone.
  record.materials = {burns, fades, flares};
  follower->Add<LandingLook>();
  const auto look = [&] { return record.meshRenderer->SharedMaterial(); };
  const auto land = [](Landing landing) {
    engine().messages->Send(MessageNames::LevelPopText, 1, landing);
  };
  land(Landing::Perfect);
  EXPECT_EQ(look(), flares);
  Frames(20);
  EXPECT_EQ(look(), burns);
  land(Landing::Good);
  Frames(40);
  EXPECT_EQ(look(), fades);
  EXPECT_EQ(fades->GetColor("color").a, 0);
  land(Landing::Perfect);
  Frames(20);
  EXPECT_EQ(look(), burns);
  EXPECT_EQ(fades->GetColor("color").a, 1) << "ready for the next time";
}

TEST_F(ColorsTest, AThemeMayHaveATableOfItsOwn) {
  package.Write("colors/lake-9002.txt", "names\nSky\ttop\t3\tFFFFFF\n");
  package.Write("tables/BGConfig.txt", "themes\nID\tColor1\tColor2\n9001\t1\t2\n9002\t1\t2\n");
  Restart();
  controller = &Object::Create("ColorControllerObject").Add<ColorController>();
  for (const auto& [theme, red] : {std::pair(9001, 0.0f), {9002, 1.0f}}) {
    // The theme is chosen before Init, which looks for lake-9002.txt under theme 9002 and falls
    // back to lake.txt for 9001, as that theme has no file of its own.
    ThemeColorTable::Instance().RandomTheme(theme);
    controller->Init("lake");
    EXPECT_EQ(Follow("Sky")->GetColor("top").r, red) << theme;
    follower->Destroy();
  }
  // Theme 9002 has two colours in BGConfig, so 0 follows 1. The count comes from there and not
  // from the lines of the colour table, where Sky has just one.
  EXPECT_EQ(controller->GetNextIndex(1), 0) << "after a theme's last colour comes its first";
}

TEST_F(ColorsTest, TheNextSceneryKeepsItsControllerWhenTheOldOneGoes) {
  Object& next = Object::Create("ColorControllerObject");
  ColorController& newer = next.Add<ColorController>();
  // The old controller goes after the new one has taken over, so it may clear the instance only if
  // that still points to itself.
  controller->object().Destroy();
  EXPECT_EQ(ColorController::Instance(), &newer);
  next.Destroy();
  EXPECT_EQ(ColorController::Instance(), nullptr);
}

TEST(ColorBlendTest, MixesLikePaintingPrograms) {
  using namespace ColorBlend;
  const struct {
    const char* name;
    float (*mix)(float, float, float);
    float base, over, result;
  } cases[] = {
      {"overlay, dark", Overlay, 0.25f, 0.5f, 0.2490234f},
      {"overlay, light", Overlay, 0.75f, 0.5f, 0.7509766f},
      {"hard light, light", HardLight, 0.25f, 0.75f, 0.6264649f},
      {"hard light, dark", HardLight, 0.75f, 0.25f, 0.3735351f},
      {"soft light, dark", SoftLight, 0.25f, 0.25f, 0.1557617f},
      {"soft light, light", SoftLight, 0.25f, 0.75f, 0.3745117f},
      {"vivid light, dark", VividLight, 0.5f, 0.25f, 0},
      {"vivid light, light", VividLight, 0.5f, 0.75f, 1},
      {"vivid light, black", VividLight, 0.5f, 0, 0},
      {"vivid light, white", VividLight, 0.5f, 1, 1},
      {"dodge", ColorDodge, 0.5f, 0.5f, 1},
      {"dodge with white", ColorDodge, 0.5f, 1, 1},
      {"burn", ColorBurn, 0.5f, 0.5f, 0},
      {"burn with black", ColorBurn, 0.5f, 0, 0},
  };
  // The third argument is the middle value that the formulas divide by. Overlay of 0.25 and 0.5
  // gives 0.25 * 0.5 / (128 / 255) = 0.2490234, where plain doubling would give 0.25. Burn with
  // black and dodge with white would divide by zero and must end at 0 and 1.
  for (const auto& one : cases)
    EXPECT_NEAR(one.mix(one.base, one.over, 128.0f / 255), one.result, 1e-6f) << one.name;
}

}  // namespace
}  // namespace skip
