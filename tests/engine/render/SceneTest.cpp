/*
 * Draws small scenes through the running engine and compares single pixels with colours worked out
 * by hand. The fixture's camera stands ten units before the origin, and the picture is 40 by 30
 * pixels unless resized, so one unit at the origin is 1.5 pixels. Tests set up objects and
 * materials, let Draw() or DrawFlat() fill the picture, and then ask Pixel(), whose rows count
 * from the top. Two helper components join the frame from inside: one repaints the finished image,
 * the other throws at a chosen moment.
 */
#include <algorithm>

#include "engine/core/World.h"
#include "engine/render/Camera.h"
#include "engine/render/DrawingTest.h"
#include "engine/render/Graphics.h"
#include "engine/render/SceneView.h"
#include "engine/render/SkinnedMeshRenderer.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/ui/TextMesh.h"

namespace skip {
namespace {

// The colour leaves already multiplied by its alpha, which the blended results below rest on. As
// an instance value, color may differ between squares of one draw call; dark takes its share off
// the brightness, so 0.2 turns 255 into 204.
constexpr const char* kFlatPaint = R"(#pragma mesh
instance vec4 color;
uniform float dark;
#pragma fragment
void main() { ink = vec4(color.rgb * (1.0 - dark), 1.0) * color.a; }
)";

// Ignores where the object stands: the mesh lands around the eye, one unit ahead in z, wherever
// the camera goes. Its renderer needs surrounds for that reason.
constexpr const char* kAroundTheEye = R"(#pragma mesh
#pragma vertex
void main() { gl_Position = viewProjection * vec4(eye + position + vec3(0.0, 0.0, 1.0), 1.0); }
#pragma fragment
void main() { ink = vec4(0.0, 0.0, 1.0, 1.0); }
)";

class SceneTest : public DrawingTest {
 protected:
  SceneTest() {
    camera = &Object::Create("camera").Add<Camera>();
    camera->marked = true;
    camera->fieldOfView = 90;
    camera->object().SetLocalPosition({0, 0, -10});
    paint = std::make_shared<Material>();
    paint->shader = renderer().shaders.Make("paint", kFlatPaint);
  }

  // A square of that many units, in the plane of x and y.
  MeshRenderer& Square(const Vec3& at, float side, const Color& color, Blend blend) {
    // Made by the first call and then kept, so the squares of a test share one mesh. The count of
    // draw calls relies on this, and a change to the mesh, such as its far, reaches all of them.
    if (!square) {
      std::vector<MeshVertex> vertices(4);
      // i % 2 picks left or right, and the whole-number i / 2 picks bottom or top: 2 gives (-0.5,
      // 0.5). Corners 1 and 2 form the diagonal that both triangles share.
      for (int i = 0; i < 4; ++i)
        vertices[static_cast<std::size_t>(i)].position = {i % 2 - 0.5f, i / 2 - 0.5f, 0};
      square = Mesh::Make(vertices, std::vector<std::uint32_t>{0, 1, 2, 1, 2, 3});
    }
    auto& renderer = Object::Create("square").Add<MeshRenderer>();
    renderer.mesh = square;
    // Has to come before OwnMaterial(), which gives this renderer a copy of paint; the blend and
    // colour set next then stay with this square.
    renderer.SetSharedMaterial(paint);
    renderer.OwnMaterial().blend = blend;
    renderer.OwnMaterial().Set("color", color);
    renderer.object().SetLocalPosition(at);
    renderer.object().SetLocalScale(side);
    return renderer;
  }

  // Runs a whole frame, steps included, and reads it back. Changes made after it do not show in
  // the stored picture until it is called again.
  void Draw() {
    Frames(1);
    picture = renderer().ReadPixels(pictureWidth, pictureHeight);
  }

  Camera* camera;
  MaterialRef paint;
  std::shared_ptr<Mesh> square;
};

TEST_F(SceneTest, TheWorldIsSeenWithXToTheRightYUpAndZAway) {
  // At a distance of 10 and with 90 degrees 15 pixels are 10 units up from the middle.
  Square({5, 2.5f, 0}, 2, {1, 0, 0, 1}, Blend::Opaque);
  Square({10, 5, 10}, 2, {0, 1, 0, 1}, Blend::Opaque);  // behind it, in the same direction
  Draw();
  // The red centre lies 7.5 pixels right of the middle and 3.75 above it: column 27, row 29 - 18 =
  // 11. The next two pixels are its mirror images and would be lit if an axis were flipped. Green
  // is twice as far away and twice as far off the middle, so it falls on the same spot and must
  // lose by depth.
  EXPECT_EQ(Pixel(27, 11), "FF0000");
  EXPECT_EQ(Pixel(12, 11), "000000");
  EXPECT_EQ(Pixel(27, 18), "000000");

  camera->object().SetLocalEuler({30, 0, 0});  // looks down: things rise in the picture
  const Vec3 seen = camera->WorldToScreen({5, 2.5f, 0});
  EXPECT_GT(seen.y, 15 + 3.75f);
  const Vec3 back = camera->ScreenToWorld(seen);
  EXPECT_LT(glm::distance(back, Vec3(5, 2.5f, 0)), 1e-3f);
  Draw();
  EXPECT_EQ(Pixel(static_cast<int>(seen.x), 29 - static_cast<int>(seen.y)), "FF0000");
}

TEST_F(SceneTest, ASmallBackgroundLeavesTheRestSharp) {
  Square({0, 0, 0}, 6, {1, 0, 0, 1}, Blend::Opaque);
  Material& sky = Square({10, 0, 0}, 20, {0, 0, 1, 1}, Blend::Opaque).OwnMaterial();
  // Without a depth test and with a lower order, blue is laid down first, as a background. It
  // covers the columns from 20 on, so column 20 shows red over it, 30 the background alone and 8
  // neither.
  sky.depthTest = false;
  sky.order = -1;
  renderer().SetBackgroundScale(0.5f);
  for (const float scale : {1.0f, 0.8f}) {
    renderer().SetRenderScale(scale);
    Draw();
    EXPECT_EQ(Pixel(20, 15), "FF0000") << scale;
    EXPECT_EQ(Pixel(30, 15), "0000FF") << scale;
    EXPECT_EQ(Pixel(8, 15), "000000") << scale;
  }
  sky.Set("color", Color{0, 1, 0, 1});
  Draw();  // it moves at half the rate
  Draw();
  EXPECT_EQ(Pixel(30, 15), "00FF00");
}

TEST_F(SceneTest, WhatSurroundsTheViewerIsNeverLeftBehind) {
  MeshRenderer& sky = Square({0, 0, 0}, 1, {0, 0, 1, 1}, Blend::Opaque);
  sky.OwnMaterial().shader = renderer().shaders.Make("around", kAroundTheEye);
  // The object itself stays 50000 units behind the camera, and judged by that place it would be
  // left out before its shader could move it.
  sky.surrounds = true;
  camera->object().SetLocalZ(50000);  // after most of an hour on the road
  Draw();
  EXPECT_EQ(Pixel(20, 15), "0000FF");
}

TEST_F(SceneTest, SeeThroughThingsAreDrawnFromFarToNearOverSolidOnes) {
  Square({0, 0, 0}, 20, {0, 0, 1, 0.2f}, Blend::Alpha);
  Square({0, 0, 5}, 30, {0, 1, 0, 0.2f}, Blend::Alpha);
  Square({0, 0, 8}, 40, {1, 0, 0, 1}, Blend::Opaque);
  Square({0, 0, 20}, 60, {1, 1, 1, 1}, Blend::Alpha);  // hidden
  Draw();
  // Over red, a fifth of green gives (0.8, 0.2, 0), and a fifth of blue over that gives (0.64,
  // 0.16, 0.2), or A3 29 33. The nearer square is made first, so drawing in the order of creation
  // would end in A33329.
  EXPECT_EQ(Pixel(20, 15), "A32933");
}

TEST_F(SceneTest, CopiesThatDifferInTheirOwnValuesTakeOneCall) {
  for (int i = 0; i < 20; ++i)
    Square({i - 10, 0, 0}, 1, {static_cast<float>(i % 2), 1, 0, 1}, Blend::Opaque);
  Draw();
  // The materials are separate copies but differ in an instance value alone. The pixels below fall
  // on the squares at x = 0 and x = 1, where i is 10 and 11, and show that each kept its own
  // colour.
  EXPECT_EQ(renderer().figures.drawCalls, 1);
  EXPECT_EQ(Pixel(20, 15), "00FF00");
  EXPECT_EQ(Pixel(21, 15), "FFFF00");
}

TEST_F(SceneTest, AModelBendsWhereABoneIsTurned) {
  // A post of eight units; its upper half hangs on the second bone.
  MeshData post;
  // The row at 4 comes twice: corners 0 to 3 follow the first bone and 4 to 7 the second, so no
  // triangle is stretched between the halves when they part.
  for (const float row : {0.0f, 4.0f, 4.0f, 8.0f})
    for (const float side : {-1.0f, 1.0f}) post.vertices.push_back({.position = {side, row, 0}});
  post.indices = {0, 1, 2, 1, 2, 3, 4, 5, 6, 5, 6, 7};
  post.parts = {{0, 12}};
  post.bones = {{{0, 0, 0}, -1}, {{0, 4, 0}, 0}};
  post.holds.resize(8);
  for (int i = 4; i < 8; ++i) post.holds[static_cast<std::size_t>(i)].bone[0] = 1;
  const auto mesh = Mesh::Make(post.vertices, post.indices, post.parts);
  mesh->skin = std::make_shared<MeshData>(post);

  const auto stand = [&](float x) -> SkinnedMeshRenderer& {
    Object& object = Object::Create("post");
    // Off during the setup, so that it comes on with mesh, material and place already set.
    object.SetActive(false);
    auto& renderer = object.Add<SkinnedMeshRenderer>();
    renderer.mesh = mesh;
    renderer.SetSharedMaterial(paint);
    object.SetLocalPosition({x, -6, 0});
    object.SetActive(true);
    return renderer;
  };
  SkinnedMeshRenderer& bent = stand(-8);
  stand(6);
  Draw();
  // The joint is at (-8, -2), four units above the foot of the post. A quarter turn clockwise lays
  // the upper half to its right, from x = -8 to -4; pixel (12, 18) looks at about (-5, -2.3).
  bent.Bones()[1]->SetLocalEuler({0, 0, -90});
  Draw();
  EXPECT_EQ(Pixel(8, 15), "000000") << "the upper half has left its place";
  EXPECT_EQ(Pixel(12, 18), "FFFFFF") << "and points to the right";
  EXPECT_EQ(Pixel(8, 21), "FFFFFF") << "the lower one stands";
  EXPECT_EQ(Pixel(29, 15), "FFFFFF") << "others of the same model do, too";
}

TEST_F(SceneTest, MaterialsAreSharedUntilOneIsMadeOnesOwn) {
  paint->Set("color", Color{1, 0, 0, 1});
  MeshRenderer& left = Square({-8, 0, 0}, 8, {}, Blend::Opaque);
  MeshRenderer& right = Square({8, 0, 0}, 8, {}, Blend::Opaque);
  // Square() gave both a copy of their own. This puts paint itself back, so that its later change
  // to green reaches both.
  left.SetSharedMaterial(paint);
  right.SetSharedMaterial(paint);
  paint->blend = Blend::Opaque;
  paint->Set("color", Color{0, 1, 0, 1});
  Draw();
  EXPECT_EQ(Pixel(8, 15) + Pixel(32, 15), "00FF0000FF00");

  left.OwnMaterial().Set("color", Color{0, 0, 1, 1});
  EXPECT_EQ(&left.OwnMaterial(), left.SharedMaterial().get());
  right.Overrides().Set("dark", 0.2f);
  Draw();
  EXPECT_EQ(Pixel(8, 15) + Pixel(32, 15), "0000FF00CC00");
  EXPECT_EQ(paint->Float("dark"), 0);
}

TEST_F(SceneTest, ASmallerSceneFillsTheWindowAndLeavesTheScreensSharp) {
  Square({0, 20, 0}, 40, {1, 0, 0, 1}, Blend::Opaque);  // the upper half
  renderer().SetRenderScale(0.6f);
  // The quad covers one pixel, in row 29 - 3 = 26. If it were enlarged along with the smaller
  // scene, its white would spill onto the neighbours checked below.
  DrawFlat([](Batcher& batcher) { batcher.Quads(nullptr, Ink::Picture, Quad({{3, 3}, {4, 4}})); });
  EXPECT_EQ(Pixel(1, 1), "FF0000");
  EXPECT_EQ(Pixel(38, 12), "FF0000");
  EXPECT_EQ(Pixel(38, 18), "000000");
  EXPECT_EQ(Pixel(3, 26), "FFFFFF");
  EXPECT_EQ(Pixel(4, 26) + Pixel(3, 25), "000000000000");
}

// Swaps red and green.
class SwapColors : public ImageHook {
 public:
  Material material;
  int width = 0;
  void OnImage(const Texture& source, const RenderTexture& destination) override {
    width = destination.Width();
    engine().renderer->Paint(source, destination, material);
  }
};
const Registered<SwapColors> registeredSwap{"SwapColors"};

TEST_F(SceneTest, AModelHasTheSameFrontInTheWindowAndInASmallerPicture) {
  // The corners of its two triangles lie in opposite orders: only the upper one looks at us.
  Square({0, 0, 0}, 20, {}, Blend::Opaque).OwnMaterial().shader = renderer().shaders.Make(
      "sides",
      "#pragma mesh\n#pragma fragment\n"
      "void main() { ink = gl_FrontFacing ? vec4(1.0) : vec4(1.0, 0.0, 0.0, 1.0); }");
  // Drawing by way of a texture can turn the image upside down, which swaps the front and back of
  // triangles; the second round would reveal that.
  for (const float scale : {1.0f, 0.5f}) {
    renderer().SetRenderScale(scale);
    Draw();
    EXPECT_EQ(Pixel(8, 26) + Pixel(31, 4), "FF0000FFFFFF") << scale;
  }
}

TEST_F(SceneTest, HooksRepaintThePictureOneAfterAnother) {
  Square({0, 20, 0}, 40, {1, 0, 0, 1}, Blend::Opaque);
  auto& hook = camera->object().Add<SwapColors>();
  hook.material.shader = renderer().shaders.Make(
      "swap", "#pragma screen\n#pragma fragment\nvoid main() { ink = texture(source, uv).grba; }");
  const auto copy = RenderTexture::Make(10, 10);
  camera->CaptureInto(copy);
  Draw();
  EXPECT_EQ(Pixel(20, 3) + Pixel(20, 26), "00FF00000000");
  camera->object().Add<SwapColors>().material = hook.material;
  DrawFlat([&](Batcher& batcher) {  // the capture shows what the player saw, the right way up
    batcher.Quads(copy.get(), Ink::Picture, Quad({{0, 0}, {20, 30}}));
  });
  // The copy dates from the first picture, with one swap, and is still green. Two hooks cancel
  // each other out, so the picture beside it is red again.
  EXPECT_EQ(Pixel(5, 3) + Pixel(5, 26), "00FF00000000");
  EXPECT_EQ(Pixel(30, 3) + Pixel(30, 26), "FF0000000000");

  renderer().SetBackgroundScale(0.5f);  // a lighter picture has fewer pixels to repaint
  Draw();
  EXPECT_LT(hook.width, 30);
  EXPECT_EQ(Pixel(30, 3) + Pixel(30, 26), "FF0000000000");

  renderer().SetBackgroundScale(1);
  Resize(2000, 1000);
  Draw();
  // Compares two truth values: in software the hook must get fewer than 1300 of the 2000 columns,
  // otherwise at least 1300.
  EXPECT_EQ(hook.width < 1300, Graphics::InSoftware());
  EXPECT_EQ(Pixel(1990, 10) + Pixel(1990, 990), "FF0000000000");
}

TEST_F(SceneTest, WhatIsSmallIsDrawnSimplyAndSlowPicturesSeldom) {
  MeshRenderer& thing = Square({0, 0, 0}, 10, {1, 0, 0, 1}, Blend::Opaque);
  const std::vector<MeshVertex> corners(3);
  thing.mesh->far = Mesh::Make(corners, std::vector<std::uint32_t>{0, 1, 2});
  Draw();
  EXPECT_EQ(renderer().figures.triangles, 2);
  thing.object().SetLocalZ(100);
  Draw();
  EXPECT_EQ(renderer().figures.triangles, 1);

  camera->target = RenderTexture::Make(8, 8);
  camera->every = 3;
  std::string drawn;
  for (int i = 0; i < 7; ++i) {
    Draw();
    drawn += std::to_string(renderer().figures.drawCalls);
  }
  // One digit for each frame: the first is drawn, then every third, and the frames between count
  // no draw call.
  EXPECT_EQ(drawn, "1001001");
}

TEST_F(SceneTest, TheMainCameraIsTheMarkedOneThatIsOn) {
  Camera& other = Object::Create("other").Add<Camera>();
  EXPECT_EQ(Camera::Main(), camera);
  other.marked = true;
  EXPECT_EQ(Camera::Main(), camera);
  camera->SetEnabled(false);
  EXPECT_EQ(Camera::Main(), &other);
  other.object().SetActive(false);
  EXPECT_EQ(Camera::Main(), camera);  // off, but better than none
  Square({0, 0, 0}, 40, {1, 0, 0, 1}, Blend::Opaque);
  Draw();
  EXPECT_EQ(Pixel(20, 15), "000000");
  camera->object().Destroy();
  other.object().Destroy();
  EXPECT_EQ(Camera::Main(), nullptr);
}

// Fails at one moment of a frame.
class Broken : public Drawable {
 public:
  enum { Stepping, Showing, Drawing } at = Stepping;
  void FailAt(int moment) const {
    if (at == moment) throw std::runtime_error("test: this error is expected");
  }
  void Step(float) override { FailAt(Stepping); }
  void Show(SceneView& view) override {
    // Thrown before the object enters the view, so DrawFlat is reached only when this moment
    // passes.
    FailAt(Showing);
    view.AddFlat(*this, Vec3(0), 0);
  }
  void DrawFlat(Batcher&, const Vec3&, const Vec3&) override { FailAt(Drawing); }
};
const Registered<Broken> registeredBroken{"Broken"};

TEST_F(SceneTest, AnErrorCostsOnlyTheThingItComesFrom) {
  auto& broken = Object::Create("broken").Add<Broken>();
  Square({0, 0, 0}, 40, {1, 0, 0, 1}, Blend::Alpha);
  // The broken object is made before the square, so an error that ended the whole step or picture
  // would cost the red as well.
  for (const auto moment : {Broken::Stepping, Broken::Showing, Broken::Drawing}) {
    broken.at = moment;
    Draw();
    EXPECT_EQ(Pixel(20, 15), "FF0000") << moment;
  }
}

// They fill the atlas of letters more than once, which is emptied then.
TEST_F(SceneTest, ManyNewLettersAreThereInTheirFirstPicture) {
  std::string letters;
  for (char32_t letter = 0xC0; letter < 0x180; ++letter) {
    letters += static_cast<char>(0xC0 | letter >> 6);
    letters += static_cast<char>(0x80 | (letter & 0x3F));
    if (letter % 16 == 15) letters += '\n';
  }
  Object::Create("words").Add<TextMesh>().SetText(letters);
  Draw();
  const auto first = picture;
  // A black picture has at least three zero bytes in each of its 1200 pixels, so fewer zeros mean
  // that something was written.
  EXPECT_LT(std::ranges::count(first, 0), 3 * 40 * 30) << "not all black";
  Draw();
  EXPECT_TRUE(first == picture);
}

TEST_F(SceneTest, GlassShowsASoftCopyOfTheScene) {
  Resize(64, 64);
  Object& red = Square({0, 20, 0}, 40, {1, 0, 0, 1}, Blend::Opaque).object();
  Material glass;
  glass.shader = renderer().shaders.Make(
      "glass", "#pragma flat\n#pragma fragment\nvoid main() { ink = vec4(Behind(), 1.0); }");
  const auto screen = [&](Batcher& batcher) {
    // Blue lies under the glass and must not show through: Behind() gives the scene without these
    // flat quads.
    batcher.Quads(nullptr, Ink::Picture, Quad({{0, 0}, {32, 64}}, {0, 0, 1, 1}));
    batcher.Quads(nullptr, Ink::Picture, Quad({{0, 0}, {32, 64}}), &glass);
  };
  DrawFlat(screen);
  EXPECT_EQ(Pixel(40, 30) + Pixel(40, 33), "FF0000000000");  // beside the glass: a sharp edge
  // Four bytes make a pixel, red first, and the edge of the scene is at row 32. Red found five
  // rows below it proves that the copy is blurred.
  const int above = picture[(26 * 64 + 16) * 4], edge = picture[(32 * 64 + 16) * 4],
            below = picture[(37 * 64 + 16) * 4];
  EXPECT_TRUE(above > edge && edge > below && below > 0) << above << " " << edge << " " << below;
  EXPECT_EQ(Pixel(16, 2), "FF0000");
  EXPECT_EQ(Pixel(16, 62), "000000");

  // A screen that covers the scene keeps the copy, until all is painted anew.
  red.Destroy();
  renderer().KeepScene();
  DrawFlat(screen);
  EXPECT_EQ(Pixel(16, 2), "FF0000");
  renderer().PaintAll();
  DrawFlat(screen);
  EXPECT_EQ(Pixel(16, 2), "000000");
}

}  // namespace
}  // namespace skip
