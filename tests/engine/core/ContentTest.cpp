/*
 * Checks how authored JSON becomes live objects, and what later happens to them in the pool, in
 * scenes and with messages. The fixture writes a small package of templates and scenes and
 * restarts the engine on it; the tests then load templates, instantiate them and look at the Sign
 * components, which hold a field of each kind under test. Changes to rectangles must show at once,
 * while scene changes wait for the end of the frame.
 */
#include "engine/EngineFixture.h"
#include "engine/core/Messages.h"
#include "engine/core/Pool.h"
#include "engine/core/Prototype.h"
#include "engine/core/Tween.h"
#include "engine/core/World.h"
#include "engine/ui/Rect.h"

namespace skip {
namespace {

class Sign : public Component {
 public:
  std::string text;
  std::vector<float> heights;
  Ref<Object> arrow;
  Ref<Sign> partner;
  Template spare;
  // This counter and the place below are not registered as fields, so the JSON cannot set them.
  // They record when and where the component woke.
  int enabled = 0;
  Vec3 enabledAt{0};
  void OnEnabled() override {
    ++enabled;
    enabledAt = object().Position();
  }
};
const Registered<Sign> registeredSign{
    "Sign",
    {Field("text", &Sign::text), Field("heights", &Sign::heights), Field("arrow", &Sign::arrow),
     Field("partner", &Sign::partner), Field("spare", &Sign::spare)}};

class ContentTest : public EngineTest {
 protected:
  ContentTest() {
    package.Write("templates/parts/Arrow.json",
                  R"({"name": "arrow", "at": [1, 2, 3], "Sign": {"text": "plain"},
        "children": [{"name": "tip", "Sign": {"text": "tip"}}]})");
    package.Write("templates/Post.json", R"({
      "name": "post",
      "Sign": {"text": "a", "heights": [1, 2], "arrow": "arrow", "partner": "other", "spare": "parts/Arrow"},
      "children": [
        {"use": "parts/Arrow", "Sign": {"text": "changed"}, "with": {"tip": {"active": false}}},
        {"name": "other", "Sign": {"partner": ".."}} ]})");
    package.Write("templates/Broken.json", "{");
    package.Write("scenes/One.json", R"({"objects": [{"name": "first", "Sign": {}}]})");
    package.Write("scenes/Two.json", R"({"objects": [{"name": "second"}]})");
    // The files must be written before the restart, so that the new engine starts with them in
    // place.
    Restart();
  }
};

TEST_F(ContentTest, ACopyRefersToItsOwnParts) {
  const Template post = engine().templates->Load("Post");
  ASSERT_TRUE(post);
  Object& one = post->Instantiate();
  Object& two = Prototype::Copy(one);
  const Sign& sign = *two.Get<Sign>();
  EXPECT_EQ(sign.text, "a");
  EXPECT_EQ(sign.heights, (std::vector<float>{1, 2}));
  // The reference was by name to a child, so in the copy it must lead to the copy's child and not
  // to that of the first object.
  EXPECT_EQ(sign.arrow, &two.Child(0));
  // The root names "other" as its partner, and "other" names ".." in return. Two steps therefore
  // lead back to the start, and would end at the first object if either reference had been left
  // pointing there.
  EXPECT_EQ(sign.partner->partner, &sign);
  EXPECT_EQ(sign.spare, engine().templates->Load("parts/Arrow")) << "what is outside stays shared";
}

TEST_F(ContentTest, ATemplateIsLaidOverTheOneItUses) {
  Object& post = engine().templates->Load("Post")->Instantiate();
  Object& arrow = *post.Find("arrow");
  // Only what the user of a template names is changed: the text is replaced, the place keeps the
  // template's 1, 2, 3, and "with" reaches the tip by name to switch it off without touching its
  // text.
  EXPECT_EQ(arrow.Get<Sign>()->text, "changed");
  EXPECT_EQ(arrow.LocalPosition(), Vec3(1, 2, 3));
  EXPECT_FALSE(arrow.Find("tip")->ActiveSelf());
  EXPECT_EQ(arrow.Find("tip")->Get<Sign>()->text, "tip");
}

TEST_F(ContentTest, AGuestChangesATemplateWhereverItIsUsed) {
  package.Write("templates/guests/winter/parts/Arrow.json", R"({"children": [{"name": "snow"}]})");
  Restart();
  engine().templates->guests = {"winter"};
  const Object& post = engine().templates->Load("Post")->Instantiate();
  EXPECT_TRUE(post.Find("arrow/snow"));
  const Object& bare =
      Prototype::Read(R"({"use": "parts/Arrow", "Sign": null})", "bare")->Instantiate();
  EXPECT_TRUE(bare.Find("snow"));
  // A null takes away a component that the used template brings, while the guest's child still
  // arrives.
  EXPECT_FALSE(bare.Get<Sign>());
}

TEST_F(ContentTest, MistakesAreToldWithTheirPlace) {
  const struct {
    const char* json;
    const char* told;
  } cases[] = {
      {R"({"Sing": {}})", "T: T: there is no component \"Sing\""},
      {R"({"children": [{"name": "b", "Sign": {"txt": ""}}]})",
       "T: T/b/Sign.txt: there is no such field"},
      {R"({"Sign": {"heights": [1, "x"]}})", "heights[1]: must be a number"},
      {R"({"Sign": {"arrow": "nobody"}})", "there is no object \"nobody\""},
      {R"({"colour": 1})", "\"colour\" is no property"},
      {"{\n\n\"a\" 1}", "T:3:"},
  };
  for (const auto& [json, told] : cases) {
    try {
      Prototype::Read(json, "T");
      // Reached only if Read did not throw.
      ADD_FAILURE() << json;
    } catch (const AuthoredError& error) {
      EXPECT_NE(std::string(error.what()).find(told), std::string::npos) << error.what();
    }
  }
  // Read throws, but loading by name answers a broken or missing file with an empty template.
  EXPECT_FALSE(engine().templates->Load("Broken"));
  EXPECT_FALSE(engine().templates->Load("Missing"));
}

TEST_F(ContentTest, RectanglesFollowTheirParentAtOnce) {
  Object& panel = Prototype::Read(R"({"anchor": "fill", "children": [
      {"name": "bar", "anchor": "fillTop", "at": [0, -20], "size": [-100, 50]},
      {"name": "inner", "anchor": "fill", "inset": [10, 20, 30, 40]} ]})",
                                  "panel")
                      ->Instantiate();
  // Set after the panel was made and without running a frame, so the sizes below must be worked
  // out from the current canvas.
  Rect::canvasSize = {1080, 1920};
  const Rect& bar = *panel.Find("bar")->GetRect();
  // The width is 1080 - 100, as a negative size is taken off a stretched side. The top edge lies
  // 960 above the centre, and 20 below it is 940.
  EXPECT_EQ(bar.Size(), Vec2(980, 50));
  EXPECT_EQ(Vec2(panel.Find("bar")->LocalPosition()), Vec2(0, 940));
  // The insets are left, bottom, right, top: 1080 - 10 - 30 = 1040 and 1920 - 20 - 40 = 1860. The
  // centre moves by half the difference of opposite sides, (10 - 30) / 2 and (20 - 40) / 2.
  EXPECT_EQ(panel.Find("inner")->GetRect()->Size(), Vec2(1040, 1860));
  EXPECT_EQ(Vec2(panel.Find("inner")->LocalPosition()), Vec2(-10, -10));
  panel.GetRect()->SetAnchors({0, 0}, {0.5f, 1});
  // Half the canvas is 540, less 100.
  EXPECT_EQ(bar.Size(), Vec2(440, 50));
}

TEST_F(ContentTest, ThePoolPlacesBeforeItWakesAndForgetsTheDead) {
  const Template arrow = engine().templates->Load("parts/Arrow");
  Object& parent = Object::Create("tile");
  parent.SetLocalPosition({10, 0, 0});
  Object* copy = engine().pool->Spawn(arrow, &parent, {1, 0, 0});
  // The parent's 10 and the copy's own 1 were already in force when OnEnabled ran. Placed after
  // waking, it would have seen another position.
  EXPECT_EQ(copy->Get<Sign>()->enabledAt, Vec3(11, 0, 0));
  copy->SetLocalScale(5);
  copy->Get<Sign>()->text = "kept";
  const Tween move = MoveTo(*copy, Vec3(9), 1);
  engine().pool->Recycle(copy);
  engine().pool->Recycle(copy);
  EXPECT_FALSE(move.Running()) << "or it would move whoever takes it next";
  Object* again = engine().pool->Spawn(arrow);
  Object* other = engine().pool->Spawn(arrow);
  EXPECT_EQ(again, copy);
  EXPECT_NE(other, copy) << "recycled twice, idle once";
  // The pool resets the scale but not the fields of components: the text set above is still there,
  // so a component has to reset its own state in OnEnabled, which has now run twice.
  EXPECT_EQ(again->LocalScale(), Vec3(1));
  EXPECT_EQ(again->Get<Sign>()->text, "kept");
  EXPECT_EQ(again->Get<Sign>()->enabled, 2);

  engine().pool->Recycle(again);
  // Destroyed while idle in the pool. The next Spawn must pass it over and hand out a living
  // object.
  again->Destroy();
  Frames(1);
  EXPECT_TRUE(engine().pool->Spawn(arrow)->Alive());

  Object& stranger = Object::Create("stranger");
  const Ref<Object> seen = &stranger;
  // An object the pool did not make is destroyed instead of kept, which empties the reference.
  engine().pool->Recycle(&stranger);
  EXPECT_FALSE(seen);
}

TEST_F(ContentTest, ScenesChangeAtTheEndOfTheFrameAndSurvivorsStay) {
  World& world = *engine().world;
  world.Load("One");
  // Load only places the order; the scene is there after the next frame.
  EXPECT_FALSE(world.IsLoaded("One"));
  Frames(1);
  ASSERT_TRUE(world.Find("first"));
  Object::Create("made here");
  Object& root = Object::Create("keeper");
  root.SurviveSceneLoads();
  Object& held = Object::Create("held", world.Find("first"));
  held.SurviveSceneLoads();

  // Both orders are carried out in the same frame, and the one that fails must not undo the other
  // or unload the active scene.
  const SceneLoad onTop = world.LoadOnTop("Two");
  const SceneLoad unknown = world.Load("Nowhere");
  Frames(1);
  EXPECT_TRUE(onTop.Done() && !onTop.Failed());
  EXPECT_TRUE(unknown.Failed());
  EXPECT_EQ(world.ActiveScene().Name(), "One") << "a scene that does not exist costs nothing";

  world.Load("Two");
  Frames(1);
  EXPECT_FALSE(world.Find("first"));
  EXPECT_FALSE(world.Find("made here"));
  EXPECT_FALSE(world.Find("held")) << "below another object the mark means nothing";
  EXPECT_TRUE(world.Find("keeper"));
  EXPECT_EQ(world.ActiveScene().Name(), "Two");
}

TEST_F(ContentTest, MessagesReachExactlyTheirListeners) {
  Messages& messages = *engine().messages;
  // The two messages share their first text and differ in the second, which is enough to keep
  // their listeners apart.
  constexpr Message<int> pause{"Pause", "Level"}, elsewhere{"Pause", "UI"};
  Object& window = Object::Create("window");
  std::string heard;
  messages.Listen(elsewhere, window, [&] { heard += "wrong "; });
  messages.Listen(pause, window, [&](int value) { heard += std::to_string(value) + " "; });
  // A listener without a parameter may hear a message that carries a value. Listeners are called
  // in the order in which they were added.
  messages.Listen(pause, window, [&] { heard += "second "; });
  messages.Send(pause, 3);
  EXPECT_EQ(heard, "3 second ");
  // The window owns the listeners, so its end is theirs, and nothing is added to the text.
  window.Destroy();
  messages.Send(pause, 4);
  EXPECT_EQ(heard, "3 second ");
}

}  // namespace
}  // namespace skip
