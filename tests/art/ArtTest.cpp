/*
 * Checks the program that draws SVG files into pictures and packs these onto a page with an index.
 * It is run as a process of its own, and the tests judge it by exit code, printed words and the
 * files it leaves. Each test works in a temporary folder with a family file, whose shapes and
 * classes the drawn pictures may use. Pictures go through draw first, then pack reads the results.
 */
#include <gmock/gmock.h>
#include <sys/wait.h>

#include <array>
#include <cstdio>
#include <fstream>
#include <nlohmann/json.hpp>

#include "engine/TemporaryFolder.h"

namespace skip {
namespace {

using testing::HasSubstr;

// The exit code and what was printed to both output streams, in one text.
struct Outcome {
  int code = 0;
  std::string words;
};

// Runs the program that the content build runs; it lies beside the tests.
Outcome Art(const std::string& arguments) {
  // Found through the running test's own path, so the working directory does not matter.
  auto program = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "art";
  setenv("ART", program.c_str(), 1);  // whatever stands in the name of its folder
  FILE* pipe = popen(("\"$ART\" " + arguments + " 2>&1").c_str(), "r");
  Outcome outcome;
  std::array<char, 512> part;
  // Read to the end before pclose, which closes the pipe and waits for the program.
  while (size_t size = fread(part.data(), 1, part.size(), pipe))
    outcome.words.append(part.data(), size);
  // pclose returns a wait status, in which an exit code of 1 stands as 256.
  outcome.code = WEXITSTATUS(pclose(pipe));
  return outcome;
}

class ArtTest : public testing::Test {
 protected:
  ArtTest() {
    Write("family.svg",
          "<svg width=\"1\" height=\"1\"><style>.red { fill: #f00 }</style>"
          "<defs><circle id=\"dot\" cx=\"4\" cy=\"4\" r=\"2\"/></defs></svg>");
  }

  void Write(const std::string& name, const std::string& text) {
    // The stream ends with the statement, so the text is on the disk before the program is
    // started.
    std::ofstream(folder / name) << text;
  }

  Outcome Draw(const std::string& name, const std::string& root, const std::string& content) {
    Write(name + ".svg", "<svg " + root + ">\n" + content + "\n</svg>\n");
    return Art("draw " + (folder / name) + ".svg " + (folder / "family.svg") + " " +
               (folder / name) + ".picture");
  }

  TemporaryFolder folder;
};

TEST_F(ArtTest, BrokenPicturesStopWithPlaceAndReason) {
  struct Case {
    std::string root, content, complaint;
  };
  const std::string size = R"(width="8" height="8")";
  for (const Case& broken : std::vector<Case>{
           {size, "<g>\n<rect width=\"8\" height=\"8\"/>", "broken.svg:4: "},
           {size, "\n<cirlce r=\"4\"/>", "broken.svg:3: unknown element cirlce"},
           {size, "<rect width=\"8\" height=\"8\" fill=\"url(#sky)\"/>",
            "broken.svg:2: no shape or colour is named sky"},
           {size, "<use href=\"#dott\"/>", "broken.svg:2: no shape or colour is named dott"},
           {size, "<use href=\"#dot\" class=\"red round\"/>",
            "broken.svg:2: no class is named round"},
           {size, "<rect width=\"0\" height=\"8\"/>", "broken.svg:1: nothing can be seen"},
           {"width=\"8\"", "<use href=\"#dot\"/>", "broken.svg:1: width and height"},
           {size + " data-border=\"5 0 4 0\"", "<use href=\"#dot\"/>", "broken.svg:1: the edges"},
           {size + " data-border=\"1 1 1\"", "<use href=\"#dot\"/>",
            "broken.svg:1: data-border"}}) {
    Outcome outcome = Draw("broken", broken.root, broken.content);
    EXPECT_EQ(outcome.code, 1) << broken.content;
    EXPECT_THAT(outcome.words, HasSubstr(broken.complaint));
  }
}

TEST_F(ArtTest, PicturesLieOnThePageWhereTheIndexSays) {
  ASSERT_EQ(Draw("dot", R"(width="8" height="8" data-border="3 2 3 1")",
                 R"(<use href="#dot" class="red"/>)")
                .code,
            0);
  ASSERT_EQ(Draw("veil", R"(width="30" height="12" data-light="1" data-outset="1 2 3 4")",
                 R"(<rect width="30" height="12" fill="#0f0" fill-opacity=".5"/>)")
                .code,
            0);
  // Writes sprites.json and page-0.tex into the folder; the index names the page by its path in
  // the game, without the ending.
  ASSERT_EQ(
      Art("pack " + folder.path + " " + (folder / "dot.picture") + " " + (folder / "veil.picture"))
          .code,
      0);

  auto index = nlohmann::json::parse(std::ifstream(folder / "sprites.json"));
  EXPECT_EQ(index["pages"], nlohmann::json({"sprites/page-0"}));
  auto &dot = index["sprites"]["dot"], &veil = index["sprites"]["veil"];
  EXPECT_EQ(dot["border"], nlohmann::json({3, 2, 3, 1}));
  EXPECT_EQ(veil["outset"], nlohmann::json({1, 2, 3, 4}));

  std::ifstream page(folder / "page-0.tex", std::ios::binary);
  std::array<uint32_t, 4> header;
  page.read(reinterpret_cast<char*>(header.data()), sizeof header);
  // Skips the header of four numbers, 16 bytes, then counts 4 bytes a pixel; header[1] is the
  // width of the page. On a page 256 wide, pixel (4, 4) of a sprite at (2, 3) lies at 16 + 4 * (7
  // * 256 + 6) = 7208.
  auto pixel = [&](const nlohmann::json& sprite, int x, int y) {
    uint32_t colour = 0;
    page.seekg(16 + 4 * ((sprite["rect"][1].get<int>() + y) * header[1] +
                         sprite["rect"][0].get<int>() + x));
    page.read(reinterpret_cast<char*>(&colour), sizeof colour);
    return colour;
  };
  EXPECT_EQ(pixel(dot, 4, 4), 0xff0000ffu);  // red lowest
  // The dot has its centre at (4, 4) and a radius of 2, so the corner stays empty.
  EXPECT_EQ(pixel(dot, 0, 0), 0u);
  // Half of 255 is rounded to 0x80 in the green byte, and the alpha byte is 0.
  EXPECT_EQ(pixel(veil, 0, 0), 0x00008000u);   // premultiplied, and light covers nothing
  EXPECT_EQ(pixel(veil, -2, 0), 0x00008000u);  // the edge goes on into the padding
}

TEST_F(ArtTest, TwoNamesThatDifferOnlyInCaseAreRefused) {
  // Each picture can be drawn by itself; the clash shows when pack gets both.
  for (const char* name : {"Dot", "dot"})
    ASSERT_EQ(Draw(name, R"(width="8" height="8")", R"(<use href="#dot"/>)").code, 0);
  Outcome outcome =
      Art("pack " + folder.path + " " + (folder / "Dot.picture") + " " + (folder / "dot.picture"));
  EXPECT_EQ(outcome.code, 1);
  EXPECT_THAT(outcome.words, HasSubstr("same name"));
}

}  // namespace
}  // namespace skip
