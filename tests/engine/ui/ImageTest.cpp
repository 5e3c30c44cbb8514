/*
 * Checks the meshes that images make: how much of them shows, where their corners lie and when
 * they are made anew. A Lens on the same object as the image keeps a copy of each mesh that passes
 * through it, so a test changes the image, lets a frame go by and then looks at what the lens has
 * seen.
 */
#include "engine/render/Renderer.h"
#include "engine/ui/Image.h"
#include "engine/ui/ScreenTest.h"

namespace skip {
namespace {

// Looks at a mesh when it is made, and may change it.
class Lens : public Component, public MeshModifier {
 public:
  void ModifyMesh(UiMesh& mesh) override {
    ++looks;
    // The copy is taken before the doubling, so seen holds what came in, not what goes on to the
    // next modifier. It also gives insert a source outside the vector that grows, as a vector must
    // not be given a range of its own.
    seen = mesh;
    if (doubled)
      mesh.vertices.insert(mesh.vertices.end(), seen.vertices.begin(), seen.vertices.end());
  }
  UiMesh seen;
  bool doubled = false;
  int looks = 0;
};
const Registered<Lens> lens{"Lens"};
class SecondLens : public Lens {};
const Registered<SecondLens, Lens> secondLens{"SecondLens"};

// Adds up triangles from the indices, or without any takes each four vertices as a quad, split
// into 0 1 2 and 0 2 3. The absolute value makes the winding irrelevant, and overlaps count twice.
// A quad of 200 × 100 gives 10000 + 10000.
float AreaOf(const UiMesh& mesh) {
  const auto triangle = [&](std::size_t a, std::size_t b, std::size_t c) {
    const Vec2 ab(mesh.vertices[b].position - mesh.vertices[a].position);
    const Vec2 ac(mesh.vertices[c].position - mesh.vertices[a].position);
    return std::abs(ab.x * ac.y - ab.y * ac.x) / 2;
  };
  float area = 0;
  for (std::size_t i = 0; i < mesh.indices.size(); i += 3)
    area += triangle(mesh.indices[i], mesh.indices[i + 1], mesh.indices[i + 2]);
  for (std::size_t i = 0; mesh.indices.empty() && i < mesh.vertices.size(); i += 4)
    area += triangle(i, i + 1, i + 2) + triangle(i, i + 2, i + 3);
  return area;
}

class ImageTest : public ScreenTest {
 protected:
  // The answer refers to the lens's own copy, so it shows later meshes as well and lasts only as
  // long as the object.
  const UiMesh& Make(const std::string& fields, const std::string& size = "[200, 100]") {
    object =
        Show(R"({"name": "i", "size": )" + size + R"(, "Image": {)" + fields + R"(}, "Lens": {}})")
            .Find("i");
    Frames(1);
    return object->Get<Lens>()->seen;
  }
  static SpriteRef Framed() {
    Sprite sprite;
    sprite.name = "framed";
    sprite.size = {60, 50};
    sprite.border = {20, 10, 20, 10};
    return std::make_shared<Sprite>(sprite);
  }
  Object* object = nullptr;
};

TEST_F(ImageTest, OnlyTheFilledPartShows) {
  const struct {
    const char* fields;
    float share;
    Vec2 corner;  // that still shows: 0 0 is the lower left
  } cases[] = {
      {R"("fill": "horizontal", "amount": 0.25)", 0.25f, {0, 0}},
      {R"("fill": "vertical", "amount": 0.6)", 0.6f, {0, 0}},
      {R"("fill": "radial", "amount": 0.25)", 0.25f, {1, 1}},
      {R"("fill": "radial", "amount": 0.75)", 0.75f, {0, 0}},
      {R"("fill": "none", "amount": 0.25)", 1, {0, 0}},
  };
  for (const auto& [fields, share, corner] : cases) {
    const UiMesh& mesh = Make(fields);
    EXPECT_NEAR(AreaOf(mesh) / 20000, share, 1e-4f) << fields;
    // Positions count from the middle: corner 1 1 becomes (100, 50). The v of the texture runs
    // downward, so the same corner has uv (1, 0).
    const Vec2 wanted = (corner - 0.5f) * Vec2(200, 100);
    EXPECT_TRUE(std::any_of(mesh.vertices.begin(), mesh.vertices.end(),
                            [&](const Vertex2D& vertex) {
                              return glm::distance(Vec2(vertex.position), wanted) < 0.01f &&
                                     glm::distance(vertex.uv, Vec2(corner.x, 1 - corner.y)) < 1e-4f;
                            }))
        << fields;
  }
}

TEST_F(ImageTest, ASpriteWithBordersKeepsItsCorners) {
  Make("");
  auto& image = *object->Get<Image>();
  image.SetSprite(Framed());
  Frames(1);
  const UiMesh& mesh = object->Get<Lens>()->seen;
  // Nine quads of four vertices each. The first corner ends 20 to the right of -100 and 10 below
  // 50, at (-80, 40).
  ASSERT_EQ(mesh.vertices.size(), 36u);
  EXPECT_FLOAT_EQ(AreaOf(mesh), 20000);
  EXPECT_EQ(Vec2(mesh.vertices[2].position), Vec2(-80, 40))
      << "the lower right end of the first corner";
  EXPECT_FLOAT_EQ(mesh.vertices[2].uv.x, 20.0f / 60);
  // Both side borders together need 40 but have 20. The area is still 20 × 100, so the corners
  // shrink and do not overlap.
  object->GetRect()->SetSizeDelta({20, 100});
  Frames(1);
  EXPECT_FLOAT_EQ(AreaOf(mesh), 2000) << "smaller than its corners";
}

TEST_F(ImageTest, AMeshIsMadeOnlyWhenSomethingHasChanged) {
  Make("");
  auto& first = *object->Get<Lens>();
  auto& second = object->Add<SecondLens>();
  auto& image = *object->Get<Image>();
  first.doubled = true;
  image.Redraw();
  Frames(1);
  EXPECT_EQ(second.seen.vertices.size(), 8u) << "modifiers come one after the other";
  first.looks = 0;
  // The same colour again and a mere move leave the mesh alone. A new alpha and a new size before
  // the same frame cost one mesh, not two.
  image.SetColor(image.GetColor());
  object->GetRect()->SetAnchoredPosition({50, 0});
  Frames(3);
  EXPECT_EQ(first.looks, 0);
  image.SetAlpha(0.5f);
  object->GetRect()->SetSizeDelta({50, 50});
  Frames(3);
  EXPECT_EQ(first.looks, 1);
}

TEST_F(ImageTest, AMissingSpriteShowsAsSuch) {
  Make("");
  object->Get<Image>()->SetSprite("nobody has drawn this");
  EXPECT_EQ(object->Get<Image>()->GetSprite(), running->renderer->sprites.Missing());
}

}  // namespace
}  // namespace skip
