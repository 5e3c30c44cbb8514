/*
 * Writes shaders, materials, textures and sprites into the package, restarts the engine with
 * Reload and looks at what is drawn and logged. Most tests follow the order write, Reload, load by
 * name, draw, check, because Reload starts again with what the package then holds. Broken assets
 * are expected to log one error that names the place, and to be replaced by something conspicuous.
 * The last tests cover the lookup of sprites and how long their pages stay in memory.
 */
#include "engine/render/DrawingTest.h"

namespace skip {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

class MaterialTest : public DrawingTest {
 protected:
  void DrawWith(const Material& material) {
    DrawFlat([&](Batcher& batcher) {
      batcher.Quads(nullptr, Ink::Picture, Quad({{0, 0}, {40, 30}}), &material);
    });
  }
  // Squares of magenta and near black: nobody overlooks them.
  void ExpectLoud() {
    // The two pixels lie eight apart, in squares of different colour. Which of them is magenta
    // does not matter.
    EXPECT_THAT((std::vector{Pixel(4, 4), Pixel(12, 4)}),
                testing::UnorderedElementsAre("FF0FFF", "000F00"));
  }
};

// Mixes the texture with the colour: a share of 0 shows only the map, a share of 1 only the
// colour.
constexpr const char* kPaint = R"(#pragma flat
uniform vec4 color;
uniform float share;
uniform sampler2D map;
#pragma fragment
void main() { ink = vec4(mix(texture(map, uv).rgb, color.rgb, share), 1.0); }
)";

TEST_F(MaterialTest, AuthoredPropertiesReachTheShader) {
  package.Write("shaders/Paint.glsl", kPaint);
  package.Write("materials/lake/Red.json",
                R"({"shader": "Paint", "properties": {"color": "#FF0000", "share": 0.5}})");
  Reload();
  const MaterialRef shared = renderer().materials.Load("lake/Red");
  DrawWith(*shared);
  // Half red and half the white of the unset map: red stays at FF, the others come to 80.
  EXPECT_EQ(Pixel(20, 15), "FF8080");  // what nobody set is white

  // Both are taken before shared changes, so they must keep 0.5 while shared goes to 1. A second
  // Load, by contrast, returns the shared material itself.
  const MaterialRef own = shared->Copy(), fresh = renderer().materials.LoadFresh("lake/Red");
  shared->Set("share", 1.0f);
  EXPECT_EQ(renderer().materials.Load("lake/Red"), shared);
  EXPECT_EQ(own->Float("share"), 0.5f);
  EXPECT_EQ(fresh->Float("share"), 0.5f);
  shared->Set("map", Plain(0xFF00FF00));
  // With a share of 0 the red no longer counts, and the green map alone is seen.
  shared->Set("share", 0.0f);
  DrawWith(*shared);
  EXPECT_EQ(Pixel(20, 15), "00FF00");

  EXPECT_TRUE(shared->Has("color"));
  EXPECT_FALSE(shared->Has("colour"));
  EXPECT_THAT(errors, ElementsAre());
}

// The property r has the name of a colour component, and color is declared only after the fragment
// line. Both must still be found as properties.
TEST_F(MaterialTest, APropertyMayHaveAnyNameAndStandAnywhere) {
  package.Write("shaders/Paint.glsl", R"(#pragma flat
uniform float r;
#pragma fragment
uniform vec4 color;
void main() { ink = vec4(color.r * r, color.gba); }
)");
  package.Write("materials/Orange.json",
                R"({"shader": "Paint", "properties": {"color": "#FF8000", "r": 0.2}})");
  Reload();
  DrawWith(*renderer().materials.Load("Orange"));
  // Red is 255 * 0.2 = 51, which is 33; green and blue pass unchanged.
  EXPECT_EQ(Pixel(20, 15), "338000");
}

TEST_F(MaterialTest, WhatIsBrokenIsLoggedWithItsPlaceAndSeen) {
  package.Write("shaders/Paint.glsl", kPaint);
  package.Write(
      "shaders/Typo.glsl",
      "// a comment\n#pragma flat\n#pragma fragment\nvoid main() {\n  ink = vec3(1.0);\n}\n");
  package.Write("shaders/Kind.glsl", "#pragma flat\nuniform mat4 turn;\n");
  package.Write("shaders/Part.glsl", "#pragma flat\n#include \"parts/None\"\n");
  package.Write("materials/Typo.json", R"({"shader": "Typo"})");
  package.Write("materials/Kind.json", R"({"shader": "Kind"})");
  package.Write("materials/Part.json", R"({"shader": "Part"})");
  package.Write("materials/Lost.json",
                R"({"shader": "Nowhere", "properties": {"color": "#FFFFFF"}})");
  package.Write("materials/Word.json", R"({"shader": "Paint", "properties": {"colr": 1}})");
  package.Write("materials/Json.json", "{");
  Reload();
  // Messages are matched in part, up to the file and, where there is one, the line: the faulty
  // assignment in Typo.glsl is on its fifth line.
  const struct {
    const char *material, *message;
  } cases[] = {
      {"Typo", "shaders/Typo.glsl:5: "},
      {"Kind", "shaders/Kind.glsl:2: a property is a float, a vec4 or a sampler2D"},
      {"Part", "shaders/Part.glsl:2: there is no part \"parts/None\" to include"},
      {"Lost", "shaders/Nowhere.glsl: there is no such shader"},
      {"Word", "materials/Word.json: Word.properties.colr: the shader has no such property"},
      {"Json", "materials/Json.json: "},
      {"None", "materials/None.json: there is no such material"},
  };
  for (const auto& entry : cases) {
    errors.clear();
    // Loads and draws twice but expects a single message, so a failure must be remembered and not
    // reported again.
    for (int twice = 0; twice < 2; ++twice) DrawWith(*renderer().materials.Load(entry.material));
    EXPECT_THAT(errors, ElementsAre(HasSubstr(entry.message)));
    ExpectLoud();
  }
}

TEST_F(MaterialTest, TexturesAndSpritesThatAreMissingOrBrokenAreSeen) {
  package.Write("textures/Short.tex", std::string("STEX\1\0\0\0\1\0\0\0\0\0\0\0", 16));
  package.Write("textures/Huge.tex", std::string("STEX\xFF\xFF\xFF\xFF\1\0\0\0\0\0\0\0", 16));
  Reload();
  for (const char* name : {"textures/Short", "textures/Huge", "textures/None"}) {
    errors.clear();
    const auto texture = renderer().sprites.LoadTexture(name);
    EXPECT_EQ(texture, renderer().sprites.LoadTexture(name));
    EXPECT_EQ(texture, renderer().sprites.Missing()->texture);
    EXPECT_THAT(errors, ElementsAre(HasSubstr(name)));
  }
}

TEST_F(MaterialTest, SpritesAreFoundByNameInAnyCase) {
  std::string page("STEX\4\0\0\0\2\0\0\0\0\0\0\0", 16);
  // Two rows of four pixels, four bytes each: the first row is grey, the second white.
  page += std::string(4 * 4, '\x40') + std::string(4 * 4, '\xFF');
  package.Write("sprites/page-0.tex", page);
  package.Write("sprites/sprites.json", R"({"pages": ["sprites/page-0"], "sprites": {
    "Star": {"page": 0, "rect": [0, 1, 4, 1]}, "panel": {"page": 0, "rect": [2, 0, 2, 1], "border": [1, 0, 1, 0]}}})");
  Reload();
  const SpriteRef star = renderer().sprites.Find("sTAR"), panel = renderer().sprites.Find("panel");
  ASSERT_TRUE(star && panel);
  EXPECT_EQ(renderer().sprites.Find("moon"), nullptr);
  // The lookup ignores case, but the sprite keeps the name as it was written.
  EXPECT_EQ(star->name, "Star");
  EXPECT_EQ(star->size, Vec2(4, 1));
  // The star begins in row 1 of 2, hence 0.5.
  EXPECT_EQ(star->uvMin, Vec2(0, 0.5f));
  EXPECT_EQ(panel->border, Vec4(1, 0, 1, 0));
  DrawFlat([&](Batcher& batcher) {
    auto quad = Quad({{0, 0}, {40, 30}});
    // Maps the quad's 0 to 1 onto the star's part of the page. Without it the grey row would show
    // as well.
    for (Vertex2D& corner : quad) corner.uv = star->uvMin + corner.uv * (star->uvMax - star->uvMin);
    batcher.Quads(star->texture.get(), Ink::Picture, quad);
  });
  EXPECT_EQ(Pixel(20, 28), "FFFFFF");
}

TEST_F(MaterialTest, APageOfSpritesIsInMemoryOnlyWhileItIsDrawn) {
  const auto write = [this](char value) {
    package.Write("sprites/page-0.tex",
                  std::string("STEX\4\0\0\0\4\0\0\0\0\0\0\0", 16) + std::string(4 * 16, value));
  };
  write('\xFF');
  package.Write("sprites/sprites.json", R"({"pages": ["sprites/page-0"], "sprites": {
    "dot": {"page": 0, "rect": [0, 0, 4, 4]}}})");
  Reload();
  const SpriteRef dot = renderer().sprites.Find("dot");
  // Asks dot for its texture at each draw, so one SpriteRef serves before and after the page is
  // read again.
  const auto draw = [&] {
    DrawFlat([&](Batcher& batcher) {
      batcher.Quads(dot->texture.get(), Ink::Picture, Quad({{0, 0}, {40, 30}}));
    });
    return Pixel(20, 15);
  };
  EXPECT_EQ(draw(), "FFFFFF");
  // Changes only the file. As long as the page stays in memory, drawing must still show white.
  write('\x40');
  running->Frame(0.5);
  EXPECT_EQ(draw(), "FFFFFF") << "still there";
  // DrawFlat has cleared drawUi, so nothing draws the sprite during these twelve seconds and the
  // page can be dropped. The next draw then has to read the new file.
  for (int second = 0; second < 12; ++second) running->Frame(1);
  EXPECT_NE(draw(), "FFFFFF") << "read anew";
}

}  // namespace
}  // namespace skip
