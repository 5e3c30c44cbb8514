// Plays the game from a script: commands from standard input, or a journey from
// a file. See tools/drive.
#include <sys/wait.h>
#include <unistd.h>

#include <charconv>
#include <filesystem>
#include <fstream>
#include <functional>
#include <iostream>

#include "Driver.h"
#include "engine/core/Log.h"
#include "engine/files/Files.h"
#include "engine/files/Preferences.h"
#include "hub/StartGame.h"

namespace {

using namespace skip;
using Json = nlohmann::json;

// What the command line and the option lines of a journey ask for. "saved" serves one start of a
// journey and is then emptied; the rest stays until another option changes it. Without a journey
// the commands come from standard input.
struct Options {
  TestHost::Options host;
  std::vector<std::pair<std::string, std::string>> saved;
  std::string features;
  std::string journey;
};

// The whole text has to be the number: "540" passes, while "540px", an empty text and a number too
// large for T are refused.
template <class T>
T NumberFrom(const std::string& text, const std::string& option) {
  T number{};
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  if (error != std::errc() || end != text.data() + text.size())
    throw DriveError(option + " takes a number, not \"" + text + "\"");
  return number;
}

// A repeated option replaces the earlier value, except for --feature and --set, which add up.
void TakeOption(Options& options, const std::string& name, const std::string& value) {
  if (name == "--data") {
    options.host.data = std::filesystem::absolute(value);
  } else if (name == "--music") {
    options.host.music = std::filesystem::absolute(value);
  } else if (name == "--size") {
    const auto cross = value.find('x');
    options.host.width = NumberFrom<int>(value.substr(0, cross), name);
    // "540x960" gives 540 and 960. Without an "x" the height is an empty text, which NumberFrom
    // refuses, so "540" alone ends in an error rather than in a guessed height.
    options.host.height = NumberFrom<int>(cross == value.npos ? "" : value.substr(cross + 1), name);
  } else if (name == "--notch") {
    options.host.notch = NumberFrom<int>(value, name);
  } else if (name == "--seed") {
    options.host.seed = NumberFrom<std::uint64_t>(value, name);
  } else if (name == "--date") {
    options.host.date = value;
  } else if (name == "--feature") {
    options.features += value + " ";
  } else if (name == "--set") {
    const auto equals = value.find('=');
    if (equals == value.npos) throw DriveError("write: --set NAME=VALUE");
    // Split at the first "=", so the value may hold more of them: "a=b=c" saves "b=c" under "a".
    options.saved.emplace_back(value.substr(0, equals), value.substr(equals + 1));
  } else {
    throw DriveError("there is no option " + name);
  }
}

void TakeOptions(Options& options, const std::vector<std::string>& words) {
  for (std::size_t i = 0; i < words.size(); ++i) {
    if (!words[i].starts_with("--")) {
      options.journey = words[i];
      continue;
    }
    // An option takes the next word whatever it looks like, hence the second step of i below.
    if (i + 1 == words.size()) throw DriveError(words[i] + " needs a value");
    TakeOption(options, words[i], words[i + 1]);
    ++i;
  }
}

// The exit code that goes with it.
int Answer(const Json& answer) {
  // One answer is one line. Bytes that are not UTF-8 are replaced, as dump would throw on them.
  // The flush lets a program at the other end of a pipe read the answer before it sends its next
  // command, and leaves no answer in the buffer for a forked child to print again.
  std::cout << answer.dump(-1, ' ', false, Json::error_handler_t::replace) << std::endl;
  return answer.contains("error") ? 1 : 0;
}

// Turns an exception into an answer with "error" and the exit code 1. Both main and the child of a
// journey run inside it, so a failed start reads like a failed command.
int Reported(const std::function<int()>& action) {
  try {
    return action();
  } catch (const std::exception& error) {
    return Answer({{"error", error.what()}});
  }
}

// One start of the game, up to its end or to the first command that fails.
int PlayOnce(const Options& options, const std::function<bool(std::string&)>& next) {
  // Features and saved values have to be in place before host.Start, since they are what the game
  // is to find when it begins. The folder is checked before them, so that nothing is written into
  // one that another game uses.
  TestHost host(options.host);
  if (host.engine().preferences->AsFound() == Preferences::Found::InUse)
    throw DriveError("another running game has the folder " + options.host.data);
  if (!options.features.empty()) {
    Files& files = *host.engine().files;
    Json settings = Json::parse(files.ReadText("settings.json").value_or("{}"));
    settings["features"] = options.features;
    files.Write("settings.json", settings.dump(2));
  }
  for (const auto& [name, value] : options.saved) Driver::SetSaved(host.engine(), name, value);
  Driver driver(host);
  host.Start(StartGame);
  host.Frame();
  for (std::string line; next(line);) {
    while (!line.empty() && std::isspace(static_cast<unsigned char>(line.back()))) line.pop_back();
    if (line.empty() || line[0] == '#') continue;
    const Json answer = driver.Do(line);
    if (Answer(answer) != 0) return 1;
    // The answer is already out by now, so whoever reads along sees one for "kill" as well.
    if (line == "kill") host.Kill();
  }
  return 0;
}

// A journey goes on after "kill": with a new start of the game on the same folder.
// Its lines with options count from the start that comes after them.
int PlayJourney(Options options) {
  std::vector<std::string> lines;
  std::ifstream file(options.journey);
  if (!file) throw DriveError(options.journey + " cannot be read");
  for (std::string line; std::getline(file, line);) lines.push_back(line);

  std::string folder;
  // All starts of a journey share this folder, which is how what one start saves reaches the next.
  // "folder" is filled only if the folder was made here, and only then is it removed at the end.
  if (options.host.data.empty()) options.host.data = folder = TestHost::FreshFolder();
  int result = 0;
  for (auto at = lines.begin(); at != lines.end() && result == 0;) {
    for (; at != lines.end() && (at->empty() || at->starts_with("--") || at->starts_with("#"));
         ++at)
      if (at->starts_with("--"))
        TakeOption(options, at->substr(0, at->find(' ')), at->substr(at->find(' ') + 1));
    // Each start gets a process of its own, so a crash ends that one and can still be reported
    // here. The child works on a copy of "at": however far it reads, the parent's stays at the
    // first command of this start.
    const pid_t game = ::fork();
    if (game == 0) {
      const auto next = [&](std::string& line) {
        if (at == lines.end()) return false;
        line = *at++;
        return true;
      };
      // The child has to end here. If it returned, it would go on with the parent's loop and play
      // the rest of the journey a second time.
      std::exit(Reported([&] { return PlayOnce(options, next); }));
    }
    int status = 0;
    ::waitpid(game, &status, 0);
    result = WIFEXITED(status) ? WEXITSTATUS(status) : 1;
    if (!WIFEXITED(status)) Answer({{"error", "the game crashed"}});
    // Finds where the next start begins, as the child's progress is unknown here. With "wait 1",
    // "kill", "tap 5 5" it goes from the first line to the third. Without a further "kill" it
    // reaches the end and the journey is over.
    at = std::find(at, lines.end(), "kill");
    if (at != lines.end()) ++at;
    // Set again, these values would overwrite what the game itself saved in the start before.
    options.saved.clear();
  }
  // A folder that cannot be removed does not change the result of the journey.
  std::error_code ignored;
  if (!folder.empty()) std::filesystem::remove_all(folder, ignored);
  return result;
}

}  // namespace

int main(int count, char** words) {
  return Reported([&] {
    Options options;
    TakeOptions(options, {words + 1, words + count});
    if (!options.journey.empty()) return PlayJourney(std::move(options));
    return PlayOnce(
        options, [](std::string& line) { return static_cast<bool>(std::getline(std::cin, line)); });
  });
}
