/*
 * Compares the control names in the windows' source code with the objects in their templates.
 * AskedFor searches the sources with regular expressions and collects the names under the window
 * they belong to. The test then loads each registered window's template and looks for those names
 * in its tree, so a control that was renamed on one side shows up without opening the window.
 */
#include <filesystem>
#include <fstream>
#include <map>
#include <regex>
#include <set>

#include "Common.h"
#include "engine/core/Text.h"
#include "shell/core/Window.h"
#include "ui/UiFixture.h"

namespace skip {
namespace {

// The controls that each window asks for by name, as its sources say.
std::map<std::string, std::set<std::string>> AskedFor() {
  static const std::regex kOwner(
      R"((?:RegisteredWindow<(\w+)>|\n(?:[\w:<>&*]+ )*(\w*Wnd\w*)::\w+\())");
  // The name has to be a whole literal, followed by a comma or a closing bracket. OnClick("close",
  // ...) yields close, while a name put together with + is passed over.
  static const std::regex kName(
      R"re((?:\bNeed(?:<[\w:]+>)?|OnClick|SetText|SetWords|SetShown)\("(\w+)"[,)])re");
  std::map<std::string, std::set<std::string>> asked;
  for (const char* room : {"../src/ui", "../src/guests"})
    for (const auto& file : std::filesystem::recursive_directory_iterator(ContentPath(room))) {
      if (file.path().extension() != ".cpp") continue;
      std::ifstream stream(file.path());
      const std::string text{std::istreambuf_iterator<char>(stream), {}};
      std::set<std::string> owners;
      const std::sregex_iterator end;
      for (std::sregex_iterator at(text.begin(), text.end(), kOwner); at != end; ++at)
        owners.insert((*at)[1].matched ? (*at)[1] : (*at)[2]);
      const bool hasRows = text.find(": public DataWidget<") != text.npos;
      // A name can be assigned to a window only if the file has a single owner, and rows have
      // templates of their own.
      if (owners.size() != 1 || hasRows) continue;  // several share the file
      for (std::sregex_iterator at(text.begin(), text.end(), kName); at != end; ++at)
        asked[*owners.begin()].insert((*at)[1]);
    }
  return asked;
}

bool Has(const Object& object, const std::string& name) {
  return SameWord(object.Name(), name) ||
         std::ranges::any_of(object.Children(), [&](Object* child) { return Has(*child, name); });
}

TEST_F(UiTest, EveryControlThatAWindowAsksForIsInItsTemplate) {
  // The guests have to be known before the first template is loaded, as windows of theirs are
  // checked too.
  for (const auto& guest : std::filesystem::directory_iterator(ContentPath("templates/guests")))
    engine().templates->guests.push_back(guest.path().filename());
  const auto asked = AskedFor();
  int found = 0;
  for (const WindowType* type : WindowType::All()) {
    const auto names = asked.find(type->Name());
    const Template window = engine().templates->Load("windows/" + type->Name());
    if (names == asked.end() || !window) continue;
    for (const std::string& name : names->second) {
      ++found;
      EXPECT_TRUE(Has(window->Original(), name)) << type->Name() << " has no " << name;
    }
  }
  // If the patterns stopped matching the sources, nothing would be compared and the loop would
  // pass, so a least number is required.
  EXPECT_GT(found, 100);
}

}  // namespace
}  // namespace skip
