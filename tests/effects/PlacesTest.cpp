/*
 * Checks the scenery along the road: where pieces stand, when they are seen, and how they come
 * back after a replay or a revive. SceneryTest dresses a scene with a set of pieces, loads a song
 * of sixty notes and lets it play, then reads the children of the spawner. QuayTest needs no song
 * and drives single components by contacts, messages and events, with frames run in between. The
 * last test sets up a host of its own and reads back painted pixels.
 */
#include <gmock/gmock.h>

#include "effects/colors/ColorController.h"
#include "effects/places/Aurora.h"
#include "effects/places/Backdrops.h"
#include "effects/places/DecorationSpawner.h"
#include "effects/places/Fox.h"
#include "effects/places/Quay.h"
#include "effects/places/Ribbons.h"
#include "effects/places/Searchlight.h"
#include "effects/places/SmallThings.h"
#include "effects/places/Weather.h"
#include "effects/riders/Rotators.h"
#include "engine/core/Collider.h"
#include "engine/core/Messages.h"
#include "engine/core/Pool.h"
#include "engine/host/TestHost.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/ParticleSystem.h"
#include "engine/render/Renderer.h"
#include "engine/render/SpriteRenderer.h"
#include "gameplay/SongFixture.h"
#include "shell/MessageNames.h"
#include "shell/core/EventBus.h"

namespace skip {
namespace {

class SceneryTest : public SongTest {
 protected:
  // A song of a minute; its star comes in the tenth second.
  DecorationSpawner& Dress(DecorationSet set) {
    // The state and the song have to name the same scene, the one whose set is stored under 7
    // below.
    gameState().sceneId = 7;
    gameState().playSong->Scene = 7;
    Object& pieces = Object::Create("pieces");
    // The object is off while the spawner is added and filled, so the set is already there when it
    // turns active.
    pieces.SetActive(false);
    auto& spawner = pieces.Add<DecorationSpawner>();
    spawner.places[7] = std::move(set);
    pieces.SetActive(true);
    std::vector<ChartNote> notes;
    for (int i = 1; i <= 60; ++i) notes.push_back(Note(static_cast<float>(i)));
    notes[9].NodeType = NodeType::Star;
    Load(notes);
    return spawner;
  }
  // The name is written into the description as well, since Depths picks the spawned pieces by it.
  static Template Piece(const std::string& name, float width) {
    return Prototype::Read(
        R"({ "name": ")" + name + R"(", "ObjectWidth": { "width": )" + std::to_string(width) + "}}",
        name);
  }
  // Hidden children are left out, so a piece that has been put away does not count. The depths are
  // sorted because the order of the children need not be that along the road; front() is thus the
  // nearest.
  static std::vector<float> Depths(const Object& spawner, const std::string& name) {
    std::vector<float> depths;
    for (const Object* piece : spawner.Children())
      if (piece->Name() == name && piece->IsActive()) depths.push_back(piece->Position().z);
    std::sort(depths.begin(), depths.end());
    return depths;
  }
};

TEST_F(SceneryTest, WhatLiesEndToEndReachesBeyondTheRoad) {
  DecorationSet set;
  set.fixed = {Piece("quay", 300)};
  const auto& spawner = Dress(set);
  // Each piece is 300 wide, so they stand 300 apart, without a gap.
  EXPECT_THAT(Depths(spawner.object(), "quay"), testing::ElementsAre(0, 300, 600, 900));
}

TEST_F(SceneryTest, APlaceWithoutPiecesStaysBare) {
  // Nothing is stored for scene 8, and both calls must cope with the missing entry.
  gameState().sceneId = 8;
  auto& spawner = Object::Create("pieces").Add<DecorationSpawner>();
  spawner.CreateStaticObject(600);
  spawner.ResetPlay();
  EXPECT_EQ(spawner.object().ChildCount(), 0);
}

TEST_F(SceneryTest, PiecesOverTheRoadComeAheadOfThePebbleFromTheFirstStarOn) {
  DecorationSet set;
  set.middle = {Piece("arch", 0)};
  set.extraDistance = 10;
  const auto& spawner = Dress(set);
  Start();
  // Five seconds are before the star in the tenth, so there must be no arch yet; five more reach
  // it.
  Play(5);
  EXPECT_TRUE(Depths(spawner.object(), "arch").empty());
  Play(5);
  const auto before = Depths(spawner.object(), "arch");
  ASSERT_FALSE(before.empty());
  EXPECT_GT(before.front(), BallCtrl::Find()->object().Position().z);

  EventBus::Publish(EventNames::restoration);  // the song is played again
  EXPECT_TRUE(Depths(spawner.object(), "arch").empty());
}

TEST_F(SceneryTest, InAnotherLightNothingNewIsSeenThatColoursWithThePlace) {
  DecorationSet set;
  // This component is what sets the arch apart here: the pieces that have it are held back while
  // another light is on.
  set.middle = {Prototype::Read(R"({ "name": "arch", "MaterialColorRecord": {} })", "arch")};
  set.extraDistance = 10;
  const auto& spawner = Dress(set);
  auto& colors = Object::Create("ColorControllerObject").Add<ColorController>();
  colors.Init("lake");
  Start();
  Play(12);
  const auto seen = [&] {
    const auto& pieces = spawner.object().Children();
    // Counted by layer and not by activity, because a piece can be there and yet lie on a layer
    // that is not seen.
    return std::ranges::count(pieces, static_cast<int>(RenderLayer::Scene), &Object::Layer);
  };
  const auto before = seen();
  ASSERT_GT(before, 0);
  // The colours come back unchanged, so it is the light being on, not what it does to them, that
  // holds new pieces back.
  colors.BeginLight([](const Color& color) { return color; });
  Play(10);
  EXPECT_EQ(seen(), before);
  colors.EndLight();
  Play(10);
  EXPECT_GT(seen(), before);
}

TEST_F(SceneryTest, WhatStepsBackForAReviveIsSeenInTheNextRun) {
  DecorationSet set;
  set.middle = {Prototype::Read(
      R"({ "name": "arch", "MaterialColorRecord": {}, "MeshRenderer": {} })", "arch")};
  const auto& spawner = Dress(set);
  Start();
  Play(12);
  ASSERT_FALSE(Depths(spawner.object(), "arch").empty());
  const MaterialRef look = std::make_shared<Material>();
  look->Set("color", Color{});
  // The piece gets a material that the test keeps hold of, so its alpha can be read directly.
  spawner.object().Child(0).Get<MeshRenderer>()->materials = {look};
  auto& offer = ScreenStandIn<ReviveWnd>::Get();
  offer.open = true;
  // An open offer fades the piece out completely. Closing it by a replay, rather than by going on,
  // must bring the alpha back too.
  Frames(60);
  EXPECT_EQ(look->GetColor("color").a, 0);
  offer.open = false;
  engine().messages->Send(MessageNames::LevelRePlay, 0);  // the player begins anew from there
  Frames(60);
  EXPECT_EQ(look->GetColor("color").a, 1);
}

TEST_F(SceneryTest, WhatGoesAlongWithTheEyeHangsWhereItWasAuthored) {
  DecorationSet set;
  set.camera = {Prototype::Read(R"({ "name": "snow", "at": [0, 1, 14] })", "snow")};
  Dress(set);
  Object& eye = Object::Create("eye");
  eye.Add<Camera>().marked = true;
  // The second round follows a restoration: exactly one child means that the snow was neither lost
  // nor hung up twice.
  for (int run = 0; run < 2; ++run) {
    Frames(2);
    ASSERT_EQ(eye.ChildCount(), 1);
    EXPECT_EQ(eye.Child(0).LocalPosition(), Vec3(0, 1, 14));
    EventBus::Publish(EventNames::restoration);
  }
}

TEST_F(SceneryTest, AFrameCoversTheViewInAWindowOfAnyShape) {
  Object::Create("eye").Add<Camera>().marked = true;
  auto& frame = Object::Create("frame").Add<BackgroundFitter>();
  frame.size = {9, 16};
  engine().Resize(900, 1600);
  Frames(2);
  const float upright = frame.object().LocalScale().x;
  engine().Resize(1600, 900);
  Frames(2);
  // The view keeps its height while its width goes from 9/16 to 16/9 of it, so the frame grows by
  // (16/9) / (9/16) = 256/81, about 3.16 times.
  EXPECT_NEAR(frame.object().LocalScale().x, upright * 256 / 81, 0.01f);
}

TEST_F(SceneryTest, WhatPassesHighAboveTheRoadHasTheAirToItself) {
  DecorationSet set;
  set.middle = {Piece("arch", 0)};
  set.high = {Piece("birds", 0)};
  set.extraDistance = 10;  // an arch every five seconds
  set.highDeltaTime = 12;
  const auto& spawner = Dress(set);
  Start();
  Play(35);
  const auto birds = Depths(spawner.object(), "birds");
  ASSERT_GE(birds.size(), 2u);
  // The stretch that must be free runs from the nearest birds to 12 * 17 = 204 units beyond them,
  // 12 being the highDeltaTime set above. Arches exactly at either end are allowed.
  for (const float arch : Depths(spawner.object(), "arch"))
    EXPECT_FALSE(arch > birds[0] && arch < birds[0] + 12 * 17) << arch;
}

// On a machine that draws every third step it seems gone between two pictures.
struct Glimpsed : Drawable {
  void Show(SceneView&) override {}
  void OnFrame() override {
    // Marked in one frame of three, so the sight of it lapses for two frames at a time. A fade
    // that began again at each glimpse would never get to its end.
    if (engine().clock.FrameNumber() % 3 == 0) MarkVisible();
  }
};
const Registered<Glimpsed> registeredGlimpsed{"Glimpsed"};

TEST_F(EngineTest, WhatComesIntoSightFadesInOnce) {
  Object& island = Object::Create("island");
  auto& look = island.Add<Glimpsed>();
  look.materials = {std::make_shared<Material>()};
  look.materials[0]->Set("color", Color{1, 1, 1, 0.5f});
  island.Add<VisibleFadeIn>();
  Frames(60);
  // The fade has to stop at the alpha the material came with, 0.5, and not run on to 1.
  EXPECT_FLOAT_EQ(look.OwnMaterial().GetColor("color").a, 0.5f);
}

class QuayTest : public EngineTest {
 protected:
  // The components under test tell the boxes apart by tag, so the contact can be handed to them
  // directly, without anything having to move.
  static Collider& Box(const char* tag) {
    Object& box = Object::Create(tag);
    box.tag = tag;
    return box.Add<Collider>();
  }
};

TEST_F(QuayTest, ABoatSwingsAsideAndIsHomeAgainWhenItsRowStepsAhead) {
  Object& row = Object::Create("row");
  auto& boat = Object::Create("boat", &row).Add<Building>();
  boat.m_leftRight = 2;
  auto& end = Object::Create("end", &row).Add<EndBuilding>();
  end.m_buildings = {&boat};
  Frames(1);

  // The pebble's own box leaves the boat where it is; only the one tagged SoundRoad swings it, by
  // 3 along its own z.
  boat.OnContactBegin(Box("Player"));
  Frames(60);
  EXPECT_EQ(boat.object().LocalPosition().z, 0);
  boat.OnContactBegin(Box("SoundRoad"));
  Frames(60);
  EXPECT_NEAR(boat.object().LocalPosition().z, 3, 1e-4f);

  // For the end of the row it is the other way round: SoundRoad does nothing, and Player sends the
  // whole row on by 150 and puts the boat back at 0 at once.
  end.OnContactBegin(Box("SoundRoad"));
  EXPECT_EQ(row.Position().x, 0);
  end.OnContactBegin(Box("Player"));
  EXPECT_EQ(row.Position().x, -150);
  EXPECT_EQ(boat.object().LocalPosition().z, 0);
}

TEST_F(QuayTest, WhatHasSteppedAheadIsThereAgainForAPebbleThatIsLedBack) {
  Object& lamps = Object::Create("lamps");
  Object& last = Object::Create("end", &lamps);
  last.SetLocalZ(225);
  auto& end = last.Add<EndEffect>();
  Frames(1);
  // Each pass takes the lamps 220 further: 225 + 3 * 220 = 885.
  for (int passed = 0; passed < 3; ++passed) end.OnContactBegin(Box("Player"));
  const struct {
    float pebble, end;  // along the road
  } ways[] = {{700, 885}, {500, 665}, {450, 665}, {10, 225}};
  // A step is taken back as long as the end still lies ahead of the pebble. At 700 a step to 665
  // would fall behind, so it stays at 885; at 500 it goes to 665. At 450 the next step would be
  // 445, just behind, so it stays; at 10 two steps lead back to 225. The rows build on each other
  // and need this order.
  for (const auto& way : ways) {
    engine().messages->Send(MessageNames::LevelGoBack, way.pebble);
    EXPECT_EQ(last.Position().z, way.end);
  }
}

TEST_F(QuayTest, HammeringOnASearchlightCostsTheCount) {
  auto& run = Object::Create("searchlight").Add<RunPlayerState>();
  for (int i = 0; i < 3; ++i) {
    run.Hit();
    // Twelve frames between the hits are enough for each of them to count.
    Frames(12);
  }
  EXPECT_EQ(run.Score, 3);
  for (int i = 0; i < 3; ++i) run.Hit();
  EXPECT_EQ(run.Score, 4) << "the first of them counts, two are forgiven";
  // The third hit that comes too soon is one too many: the count falls to 0 and the lives are full
  // again.
  run.Hit();
  EXPECT_EQ(run.Score, 0);
  EXPECT_EQ(run.Lives, RunPlayerState::kLives);
}

TEST_F(QuayTest, ALanternGoesOnWithOneBoxAndOutWithTheNext) {
  Object& lantern = Object::Create("lantern");
  auto& light = Object::Create("light", &lantern).Add<Building>();
  light.SetEnabled(false);
  lantern.Add<ToggleBehaviourByTrigger>().UIElement = &light;
  lantern.Add<Collider>();
  for (const bool on : {true, false}) {
    // The box appears at the origin, where the lantern is, so they touch. It stays there, and the
    // light must switch once for each new box and not again in every frame of the touch.
    Box("passer");
    Frames(3);  // met, and still touched
    EXPECT_EQ(light.IsEnabled(), on);
  }
}

TEST_F(QuayTest, ALockedThingKeepsItsTurnOnOneThatTurns) {
  Object& lamp = Object::Create("lamp");
  lamp.Add<Spinner>();
  Object& glass = Object::Create("glass", &lamp);
  glass.SetLocalEuler({0, 30, 0});
  glass.Add<RotationLock>();
  Frames(20);
  EXPECT_NEAR(lamp.Euler().y, 20, 1);
  // The lamp has turned by about 20 degrees; a glass that simply went along would be at 50, and
  // the lock keeps it at its own 30.
  EXPECT_NEAR(glass.Euler().y, 30, 0.01f);
}

TEST_F(QuayTest, APebbleRollsUntilItRidesAndThenTurnsUpright) {
  Object& body = Object::Create("body");
  body.SetLocalEuler({34, 0, 0});
  Object& stone = Object::Create("stone", &body);
  auto& rolling = stone.Add<Rotator>();
  rolling.z = 1.2f;
  // How far the stone's own up axis leans along x: about 0 when upright, negative once it has
  // rolled over to one side.
  const auto sideways = [&stone] { return (stone.Rotation() * Vec3(0, 1, 0)).x; };
  Frames(30);
  EXPECT_LT(sideways(), -0.3f);
  // Called twice on purpose of the check: the second call must not overwrite the remembered tilt
  // of 34 with the straightened one, or there would be nothing to recover below.
  for (int stones = 0; stones < 2; ++stones) rolling.SetOrignVector();
  Frames(30);
  EXPECT_NEAR((stone.Rotation() * Vec3(0, 1, 0)).y, 1, 1e-4f);
  EXPECT_GT((stone.Rotation() * Vec3(0, 0, 1)).x, 0.5f);
  rolling.RecoverOrignVector();
  EXPECT_NEAR(body.LocalEuler().x, 34, 1e-3f);
  Frames(30);
  EXPECT_LT(sideways(), -0.3f);
}

TEST_F(QuayTest, AWheelTurnsOverItsTop) {
  auto& wheel = Object::Create("wheel").Add<Rotator>();
  wheel.x = 3;
  // Three degrees a frame make a quarter turn in 30 frames, so the up axis goes through 0, -1, 0
  // and 1. The full round matters because an angle about x that is read back from a rotation folds
  // over at 90 degrees.
  for (const float up : {0.f, -1.f, 0.f, 1.f}) {
    Frames(30);
    EXPECT_NEAR((wheel.object().Rotation() * Vec3(0, 1, 0)).y, up, 0.1f);
  }
}

TEST_F(QuayTest, AnAimShowsAPictureWhereItIsOne) {
  auto& picture = Object::Create("picture").Add<SpriteRenderer>();
  auto& light = Object::Create("light").Add<MeshRenderer>();
  light.materials = {std::make_shared<Material>()};
  // Both aims hear the same event. Only the one with a sprite takes the picture, while the
  // material of the other must be left without a texture.
  for (Object* aim : {&picture.object(), &light.object()}) aim->Add<RefZhunXing>();
  const auto found = std::make_shared<Sprite>();
  EventBus::Publish(EventNames::ChangeZhunxing, SpriteRef(found));
  EXPECT_EQ(picture.sprite, found);
  EXPECT_FALSE(light.materials[0]->Has("mainTexture"));
}

TEST_F(QuayTest, ABurstLetsTheWaterFlareUpForAMoment) {
  auto& weather = Object::Create("weather").Add<ChangeWeather>();
  weather.id = 3;
  weather.EndValue = 2;
  weather.material = std::make_shared<Material>();
  Frames(1);
  weather.Change(4);
  Frames(10);
  EXPECT_EQ(weather.material->Float("flare"), 0) << "that was another weather";
  weather.Change(3);
  // Seven frames bring the flare close to its EndValue of 2, and a hundred more let it die down to
  // 0.
  Frames(7);
  EXPECT_GT(weather.material->Float("flare"), 1.5f);
  Frames(100);
  EXPECT_EQ(weather.material->Float("flare"), 0);
}

TEST_F(QuayTest, AllBubblesRiseWithABurst) {
  const Object& bubbles = Prototype::Read(R"({ "QipaoPlay": {}, "children": [
      { "name": "small", "ParticleSystem": { "startsItself": false } },
      { "name": "large", "ParticleSystem": { "startsItself": false } } ] })",
                                          "bubbles")
                              ->Instantiate();
  Frames(1);
  // The other weather comes first, while nothing plays yet. Neither kind starts by itself, so
  // whatever plays afterwards was started by the event.
  for (const int weather : {4, 3}) {
    EventBus::Publish(EventNames::ChangeWeather, weather);
    for (const Object* kind : bubbles.Children())
      EXPECT_EQ(kind->Get<ParticleSystem>()->IsPlaying(), weather == 3) << kind->Name();
  }
}

TEST_F(QuayTest, ABuoyFromThePoolFloatsWhereItIsPutNow) {
  const Template buoy = Prototype::Read(R"({ "name": "buoy", "FloatBob": {} })", "buoy");
  for (const float depth : {300.0f, 50.0f}) {
    Object* piece = engine().pool->Spawn(buoy, nullptr, {0, 0, depth});
    // Moved after it left the pool and before its first frame, as a spawner may do. The buoy must
    // take its resting place from here, and on the second round not from the 300 of its earlier
    // life.
    piece->Translate({6, 0, 0});  // beside the road
    Frames(2);
    EXPECT_EQ(piece->Position().x, 6);
    EXPECT_EQ(piece->Position().z, depth);
    engine().pool->Recycle(piece);
  }
}

TEST_F(QuayTest, ABuoyOfTheLastPlayCreaksNoLonger) {
  Object& buoy = Object::Create("buoy");
  buoy.Add<AudioSource>();
  const auto& creak = buoy.Add<RepeatingEffectSound>();
  // The next creak is already waiting when the component has been added; hiding the object has to
  // call it off.
  EXPECT_TRUE(creak.HasPendingCalls());
  buoy.SetActive(false);  // back in the pool
  EXPECT_FALSE(creak.HasPendingCalls());
}

TEST_F(QuayTest, AFoxLeapsAtEachNewSectionOfTheSong) {
  Object& fox = Object::Create("fox");
  const auto& way = fox.Add<Animator>();
  fox.Add<DogAniCor>();
  EventBus::Publish(EventNames::ChangeAnima, 1);
  EXPECT_EQ(way.Get("leapRight"), 1);
}

TEST_F(QuayTest, OfTwoCurtainsOneComesWhileTheOtherGoes) {
  package.Write("colors/song.txt",
                "name\tproperty\tkind\tviolet\tgreen\n"
                "Sky\ttop\t3\t800080\t008000\n");
  Restart();
  auto& colors = Object::Create("ColorControllerObject").Add<ColorController>();
  colors.Init("song");
  Object& curtains = Object::Create("curtains");
  // With one material between them, fading a curtain out would take the other along, so each must
  // come to an alpha of its own.
  const MaterialRef light = std::make_shared<Material>();  // they share it, as authored
  for (const char* mood : {"green", "violet"})             // the place has them in another order
    Object::Create("strips", &Object::Create("holder", &Object::Create(mood, &curtains)))
        .Add<MeshRenderer>()
        .materials = {light};
  curtains.Add<AuroraChangeColor>();
  const auto shown = [&](std::size_t mood) {
    // Violet is mood 0 in the table but the second child here, hence 1 - mood. A curtain that is
    // switched off counts as alpha 0.
    const Object& curtain = curtains.Child(1 - mood);
    const auto* strips = curtain.Child(0).Child(0).Get<MeshRenderer>();
    return curtain.ActiveSelf() ? strips->SharedMaterial()->GetColor("color").a : 0;
  };
  const auto turnTo = [&](std::size_t mood, int frames) {
    // The id is set before the message, so that whoever hears it finds the new mood.
    colors.currentColorId = static_cast<int>(mood);
    engine().messages->Send(MessageNames::AuroraChangeColor);
    Frames(frames);
  };
  for (const std::size_t mood : {0u, 1u, 0u}) {
    turnTo(mood, 120);
    EXPECT_GT(shown(mood), 0.1f) << mood;
    EXPECT_EQ(shown(1 - mood), 0) << mood;
  }
  // Thirty frames are too few for the change to finish. Turning back then must bring the first
  // curtain in again, and its unfinished way out must not hide it later.
  turnTo(1, 30);
  turnTo(0, 120);
  EXPECT_GT(shown(0), 0.1f) << "it was still on its way out";
  EXPECT_EQ(shown(1), 0);
}

TEST_F(QuayTest, LanternsHangOnTheLineBetweenItsEnds) {
  Object& object = Object::Create("string");
  // Off until the ribbon, the lantern and the count are set, so that the string is hung with all
  // of them known.
  object.SetActive(false);
  auto& ribbon = object.Add<PathRibbon>();
  auto& line = object.Add<LanternString>();
  line.lantern = Prototype::Read(R"({ "name": "lantern" })", "lantern");
  line.lanterns = 3;
  object.SetActive(true);
  ASSERT_EQ(object.ChildCount(), 3u);
  EXPECT_EQ(object.Child(1).LocalPosition(), Vec3(0, 10, 0)) << "it sags in its middle";
  EXPECT_EQ(ribbon.controlPoints.front(), line.from);
  EXPECT_EQ(ribbon.controlPoints.back(), line.to);
}

// The first row of a window is its lowest one.
TEST(InkTest, APictureInInkStandsUprightInTheWindow) {
  TestHost::Options options;
  options.width = options.height = 2;
  // No fixture stands behind this test, so the host has to live as long as engine() is used.
  const TestHost host(options);
  Renderer& renderer = *engine().renderer;
  const std::uint32_t lightAbove[] = {0xFFFFFFFF, 0xFFFFFFFF, 0xFF000000, 0xFF000000};
  renderer.Paint(*Texture::Make(2, 2, Texture::Format::Rgba8, lightAbove),
                 *RenderTexture::OfWindow(2, 2), *renderer.materials.Load("north/InkWash"));
  int width = 0, height = 0;
  const auto pixels = renderer.ReadPixels(width, height);
  EXPECT_GT(pixels.front(), 150);
  // With four values to a pixel and two pixels to a row, index 8 opens the second row, which has
  // to be the dark one.
  EXPECT_LT(pixels[8], 100);
}

}  // namespace
}  // namespace skip
