/*
 * Draws screens for real and judges them by their pixels. Draw runs a frame and reads the picture
 * into the fixture, together with its width and height; Ink and the small lambdas then look at
 * those pixels, so they need a Draw before them. The tests cover text in several scripts, the
 * number of draw calls, letters after their atlas was emptied, and fading masks.
 */
#include <cstdlib>

#include "engine/render/DrawingTest.h"
#include "engine/text/GlyphAtlas.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/ScreenTest.h"

namespace skip {
namespace {

// Bases are built in this order and taken down in reverse, so WithGraphics is there before the
// engine fixture and outlasts it.
class PictureTest : protected WithGraphics, public ScreenTest {
 protected:
  // Draws a frame. To look at it, name a folder in SKIPSTONE_PICTURES.
  void Draw(const std::string& name) {
    Frames(1);
    pixels = running->renderer->ReadPixels(width, height);
    if (const char* folder = std::getenv("SKIPSTONE_PICTURES"))
      running->renderer->SavePicture(std::string(folder) + "/" + name + ".png");
  }
  // How many pixels in these rows (from the top) are brighter than the panel.
  int Ink(int fromRow, int toRow) const {
    int count = 0;
    for (int i = fromRow * width; i < toRow * width; ++i)
      count += pixels[static_cast<std::size_t>(i) * 4] > 128;
    return count;
  }
  std::vector<std::uint8_t> pixels;
  int width = 0, height = 0;
};

TEST_F(PictureTest, OnePanelSpeaksSixScripts) {
  const std::vector<std::string> texts{
      "Touch and drag to begin: the pebble skips across the lake, in time with the music.",
      "المس واسحب للبدء: تقفز الحصاة عبر البحيرة على إيقاع الموسيقى Skipstone الجميلة.",
      "แตะและลากเพื่อเริ่มเล่น ก้อนกรวดจะกระโดดข้ามทะเลสาบไปพร้อมกับจังหวะเพลงที่คุณชอบ",
      "触摸并拖动即可开始，小石子随着音乐的节拍在黄昏的湖面上跳跃，落在每一块石头上。",
      "タッチしてドラッグすると始まります。小石は音楽に合わせて夕暮れの湖を跳ねていきます。",
      "터치하고 드래그하여 시작하세요. 조약돌이 음악에 맞춰 해질녘 호수 위를 건너뜁니다."};
  std::string rows;
  // By reference, as the row to be aligned right is recognised by its address among the texts.
  for (const std::string& text : texts)
    rows +=
        (rows.empty() ? "" : ",") +
        (R"({"name": "row", "Text": {"wrap": true, "size": 44, "align": ")" +
         std::string(&text == &texts[1] ? "right" : "left") + R"(", "text": ")" + text + R"("}})");
  Object& panel =
      *Show(
           R"({"name": "panel", "size": [1000, 0], "Image": {"color": "#1B1F4B"}, "ContentFitter": {},
    "VerticalGroup": {"padding": [48, 48, 48, 48], "spacing": [0, 40], "childWidth": "fill", "childHeight": "preferred"},
    "children": [)" +
           rows + "]}")
           .Find("panel");
  Draw("six-scripts");
  int last = 0;
  for (const Object* row : panel.Children()) {
    const Box box = row->GetRect()->Local();
    // Position is in pixels but the box in units, two to a pixel, hence the halves. Taking the sum
    // from the height turns it into a row counted from the top.
    const auto top = height - static_cast<int>(row->Position().y + box.max.y / 2);
    const auto bottom = height - static_cast<int>(row->Position().y + box.min.y / 2);
    EXPECT_EQ(Ink(last, top - 2), 0) << "between the rows";
    EXPECT_GT(Ink(top, (top + bottom) / 2), 400);
    EXPECT_GT(Ink((top + bottom) / 2, bottom), 100) << "each takes two lines";
    // Six rows are left for what hangs below the box. Of the gap of 40 units, or 20 pixels, that
    // leaves 12 rows to be found empty, as the check also stops 2 short.
    last = bottom + 6;
  }
}

TEST_F(PictureTest, AFullScreenTakesFewDrawCalls) {
  std::string all;
  for (int i = 0; i < 400; ++i)
    all += (i ? "," : "") +
           (R"({"anchor": "bottomLeft", "size": [90, 40], "at": [)" + std::to_string(i % 10 * 100) +
            "," + std::to_string(i / 10 * 45) +
            (i % 4 ? R"(], "Image": {"color": "#5CE1E6"}})" : R"(], "Text": {"text": "Lake"}})"));
  Object& main = Show(all);
  const auto other = std::make_shared<Material>();
  // Every fourth object is a text, and the one after it gets the other material. So three kinds
  // take turns, and a draw call for each change would be hundreds. Nothing overlaps: 90 × 40 on
  // steps of 100 × 45.
  for (int i = 1; i < 400; i += 4) main.Child(i).Get<Graphic>()->SetMaterial(other);
  Draw("full");
  EXPECT_LE(running->renderer->figures.drawCalls, 6);
  EXPECT_GT(Ink(0, height), 10000);
}

// Words in the world may empty it after the screens were laid out.
TEST_F(PictureTest, LettersStayWhenTheirAtlasIsEmptied) {
  Show(R"({"size": [800, 200], "Text": {"text": "Lake", "size": 120}})");
  Draw("letters");
  const int before = Ink(0, height);
  running->ui->letters->Clear();
  // DrawFrame alone, without a frame of the engine. The pixels are read after the second picture,
  // so the first is not judged.
  for (int picture = 0; picture < 2; ++picture) running->renderer->DrawFrame();
  pixels = running->renderer->ReadPixels(width, height);
  EXPECT_GT(before, 0);
  EXPECT_EQ(Ink(0, height), before);
}

TEST_F(PictureTest, WhatLiesWholeWithinAFadingSideIsFaintThere) {
  Show(R"({"anchor": "fill", "RectMask": {"fadeAside": 400}, "children": [
    {"anchor": "left", "at": [100, 0], "size": [200, 60], "Image": {"color": "#FFFFFF"}},
    {"anchor": "center", "size": [100, 60], "Image": {"color": "#FFFFFF"}}]})");
  Draw("sides");
  const auto at = [this](int x) {
    return pixels[static_cast<std::size_t>(height / 2 * width + width * x / 1080) * 4];
  };
  // The first image spans 100 to 300 units, all within the fading 400. Its middle at 200 is half
  // way, so about 128 of 255; the one at 540 is past the fade.
  EXPECT_NEAR(at(200), 128, 8);
  EXPECT_EQ(at(540), 255);
}

// As the names in a list do, which have a mask of their own.
TEST_F(PictureTest, WhatIsCutOffWithinAFadingEdgeFadesWithIt) {
  Show(R"({"anchor": "fill", "RectMask": {"fadeBelow": 600}, "children": [
    {"name": "plain", "anchor": "bottomLeft", "at": [100, 120], "size": [200, 60],
     "Image": {"color": "#FFFFFF"}},
    {"name": "cut", "anchor": "bottomRight", "at": [-100, 120], "size": [200, 60], "RectMask": {},
     "children": [{"anchor": "fill", "Image": {"color": "#FFFFFF"}}]}]})");
  Draw("edge");
  const auto at = [this](int x) {
    // Both images have their middle 150 units above the bottom, which is row 960 - 75 = 885. There
    // the fade has come to 150 / 600, a quarter of 255 and so about 64, and the inner mask must
    // not change that.
    const int row = height - height * 150 / 1920;
    return pixels[static_cast<std::size_t>(row * width + x) * 4];
  };
  EXPECT_NEAR(at(width * 200 / 1080), 64, 8);
  EXPECT_EQ(at(width * 880 / 1080), at(width * 200 / 1080));
}

}  // namespace
}  // namespace skip
