/*
 * Sends text commands to a driver and checks the JSON it answers with. The fixture writes a
 * package with one scene, starts a host on it and hands that host to the driver; tests then send
 * lines through Do, which wants success, or Error, which returns the complaint. Probes that live
 * during a test add to the reported state and say where the finger goes, so game situations can be
 * staged without a game. The first test stands apart and checks expectations against plain JSON.
 */
#include <gmock/gmock.h>

#include <filesystem>

#include "Driver.h"
#include "Expectation.h"
#include "engine/TemporaryFolder.h"
#include "engine/core/Log.h"
#include "engine/core/World.h"

namespace skip {
namespace {

using Json = nlohmann::json;
using testing::HasSubstr;

TEST(ExpectationTest, ComparesAPlaceInTheState) {
  const Json state = Json::parse(R"({
      "scene": "Home", "song": {"score": 120, "id": "First Light"}, "account": null,
      "windows": ["MainWnd", "PauseWnd"], "controls": [{"name": "start"}]})");
  // The words after the operator are joined by spaces, so "First", "Light" equals "First Light". A
  // place that is missing, even below a null account, equals null, but neither a comparison nor
  // "lacks" is met there. In a list, "has" finds plain strings as well as objects by their name.
  const struct {
    std::vector<std::string> words;
    bool met;
  } cases[] = {
      {{"song.score", ">", "100"}, true},         {{"song.score", "<=", "100"}, false},
      {{"song.id", "=", "First", "Light"}, true}, {{"song.combo", ">=", "0"}, false},
      {{"account", "=", "null"}, true},           {{"account.gems", "=", "null"}, true},
      {{"windows", "has", "PauseWnd"}, true},     {{"windows", "lacks", "PauseWnd"}, false},
      {{"controls", "has", "start"}, true},       {{"nothing", "lacks", "start"}, false},
      {{"song.score", "~", "1"}, false},          {{"song.score"}, false}};
  for (const auto& [words, met] : cases) EXPECT_EQ(Unmet(words, state).empty(), met) << words[0];
}

class DriverTest : public testing::Test {
 protected:
  // The scene has to be written before the host starts on the folder. The closing wait gives the
  // scene some frames, so that tests begin with its controls in place.
  DriverTest() {
    package.Write("scenes/One.json", R"({"objects": [
      {"name": "Main", "Canvas": {}, "children": [
        {"name": "button", "at": [0, 300], "size": [540, 200], "Graphic": {}, "Button": {}},
        {"name": "below", "at": [0, -300], "size": [540, 200], "Graphic": {}, "Button": {}},
        {"name": "cover", "at": [0, -300], "size": [600, 300], "Graphic": {}, "Button": {}},
        {"name": "field", "size": [540, 100], "Graphic": {}, "TextInput": {},
         "children": [{"name": "label", "anchor": "fill", "Text": {}}]}]}]})");
    TestHost::Options options;
    options.package = package.path;
    host.emplace(options);
    host->Start([](Engine& engine) { engine.world->Load("One"); });
    driver.emplace(*host);
    Do("wait 0.1");
  }
  Json Do(const std::string& line) {
    const Json answer = driver->Do(line);
    EXPECT_TRUE(answer.contains("t")) << line;
    // The message is put together only when the check fails, so answer["error"] is read only when
    // that key exists, as a const Json requires.
    EXPECT_FALSE(answer.contains("error")) << line << ": " << answer["error"];
    return answer;
  }
  std::string Error(const std::string& line) { return driver->Do(line).value("error", ""); }

  // The order matters: members are destroyed in reverse, so the driver goes before its host and
  // the host before its folder.
  TemporaryFolder package;
  std::optional<TestHost> host;
  std::optional<Driver> driver;
};

TEST_F(DriverTest, TellsWhatAPersonSeesFromTheTopLeft) {
  const Json state = Do("state");
  EXPECT_EQ(state["scene"], "One");
  // The scene is shown at half size with its origin in the middle of the screen, at 270, 480. The
  // button's centre lies 300 / 2 = 150 above that, at y 330, and half its height of 100 brings the
  // top to 280; likewise x is 270 - 135 = 135.
  EXPECT_EQ(state["controls"][0], Json::parse(R"(
      {"name": "button", "text": "", "x": 135, "y": 280, "w": 270, "h": 100})"));
  // The cover comes later among the children and is larger at the same place, so nothing of
  // "below" can be seen or touched.
  EXPECT_EQ(Unmet({"controls", "lacks", "below"}, state), "");
}

TEST_F(DriverTest, TouchesOnlyWhatAFingerCanReach) {
  Do("tap button");
  EXPECT_THAT(Error("tap below"), HasSubstr("cover"));
  EXPECT_THAT(Error("tap nobody"), HasSubstr("nobody"));
  EXPECT_THAT(Error("until nobody 0.5"), HasSubstr("0.5 s"));
  EXPECT_THAT(Error("dance"), HasSubstr("dance"));
  EXPECT_NE(Error("wait long"), "");
  EXPECT_NE(Error("resize 0x5"), "");
}

TEST_F(DriverTest, TypesIntoTheFieldThatWasTouched) {
  EXPECT_THAT(Error("type Anna"), HasSubstr("focus"));
  // This is the middle of the screen, where the field lies because it has no "at".
  Do("tap 270 480");
  Do("type Anna B.");
  Do("key Backspace");
  EXPECT_EQ(Do("state")["controls"].back()["text"], "Anna B");
}

TEST_F(DriverTest, SavesPictureAndSound) {
  Do("shot " + (package / "a.png"));
  Do("wait 1");
  Do("sound " + (package / "a.wav"));
  EXPECT_GT(std::filesystem::file_size(package / "a.png"), 100u);
  EXPECT_GT(std::filesystem::file_size(package / "a.wav"), 48000u * 4);
  EXPECT_NE(Error("shot /no/such/folder/a.png"), "");
}

// A road that wants the finger at a place of its own in each frame.
struct Road : DriveProbe {
  std::optional<Vec2> SteerTo(Steering steering) override {
    return Vec2(steering == Steering::Land ? 100 : 200, 50);
  }
  void Describe(Json& state) const override { state["song"] = {{"score", 3}}; }
};

TEST_F(DriverTest, SteersWhereTheGameSaysAndTellsWhatItKnows) {
  // The probe is passed to nobody: being alive is enough for the driver to ask it, so it must
  // outlive the commands below.
  const Road road;
  Do("steer on");
  Do("wait 0.1");
  ASSERT_EQ(host->engine().input->Touches().size(), 1u);
  EXPECT_EQ(host->engine().input->Touches()[0].position, Vec2(100, 50));
  Do("steer miss");
  Do("wait 0.1");
  EXPECT_EQ(host->engine().input->Touches()[0].position, Vec2(200, 50));
  Do("steer off");
  Do("wait 0.1");
  EXPECT_TRUE(host->engine().input->Touches().empty());
  Do("expect song.score = 3");
}

// A game in which all sorts of things happen.
struct Happenings : DriveProbe {
  // Keys in now replace those already in the state, so a case can stage windows and controls too.
  // It must be an object by then, since update throws on null.
  void Describe(Json& state) const override { state.update(now); }
  Json now;
};

TEST_F(DriverTest, EndsWhereAPlayerWouldMeetAFault) {
  // An empty fault means the change is fine. Going from 100 to 40 gems is reported as 60 lost,
  // while going from 1500 to 300 is accepted, because a control showed the price of 1 200
  // beforehand.
  const struct {
    const char *before, *now, *fault;
  } cases[] = {
      {R"({"account": {"gems": 100, "stars": 3, "level": 1}})",
       R"({"account": {"gems": 200, "stars": 3, "level": 2}})", ""},
      {R"({"account": {"gems": 100, "stars": 3, "level": 1}})",
       R"({"account": {"gems": 40, "stars": 3, "level": 1}})", "60 gems"},
      {R"({"account": {"gems": 1500, "stars": 3, "level": 1}, "controls": [{"text": "only 1 200"}]})",
       R"({"account": {"gems": 300, "stars": 3, "level": 1}})", ""},
      {R"({"account": {"gems": 100, "stars": 3, "level": 1}})",
       R"({"account": {"gems": 100, "stars": 0, "level": 1}})", "stars were lost"},
      {R"({"song": {"time": 5}, "windows": ["PauseWnd"]})",
       R"({"song": {"time": 6}, "windows": ["PauseWnd"]})", "runs on"},
      {"{}", R"({"windows": ["PrepareWnd", "ShopWnd"]})", "together"},
      {"{}", R"({"windows": ["InGameWnd"], "controls": [{"name": "songs"}, {"name": "settings"}]})",
       "tabs"},
      {"{}", R"({"music": ["a", "b"]})", "over other music"},
      {"{}", R"({"music": [], "windows": ["InGameWnd"]})", "nothing can be heard"},
      {"{}", R"({"windows": ["MainUIWnd"]})", "black"}};
  Happenings game;
  for (const auto& [before, now, fault] : cases) {
    // A new driver has no earlier state to compare with, so the last case cannot show up as a loss
    // in this one.
    driver.emplace(*host);
    game.now = Json::parse(before);
    Do("wait 0.5");
    game.now = Json::parse(now);
    // Every string contains the empty one, so a case without a fault needs an exact match instead
    // of HasSubstr.
    EXPECT_THAT(Error("wait 5"), fault[0] ? testing::Matcher<std::string>(HasSubstr(fault)) : "")
        << now;
  }
  game.now = Json::object();
  driver.emplace(*host);
  Log::Error("something has gone wrong");
  EXPECT_THAT(Error("wait 0.1"), HasSubstr("something"));
}

}  // namespace
}  // namespace skip
