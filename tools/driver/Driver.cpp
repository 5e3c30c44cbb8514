/*
 * Plays the game by lines of text: each line becomes input, frames or a question, and the answer
 * is JSON. Do catches what goes wrong, Carry picks the command, and the commands push input and
 * let Frame run the game on. Frame also moves the steering finger and regularly lets the witness
 * look at the State, so a fault can surface in the middle of a long wait. Errors travel as
 * exceptions up to Do, which turns them into an answer. Places in commands and in State are
 * measured from the top, while the input counts from the bottom.
 */
#include "Driver.h"

#include <algorithm>
#include <cmath>
#include <sstream>

#include "Expectation.h"
#include "Wanderer.h"
#include "engine/core/World.h"
#include "engine/files/Preferences.h"
#include "engine/ui/UiSystem.h"

namespace skip {

using Json = nlohmann::json;
using Kind = InputEvent::Kind;

namespace {

// Two numbers, so that a tap or drag can happen while the other finger goes on steering.
constexpr int kFinger = 0, kSteeringFinger = 1;

// The whole word must be a number: "2.5" is one, "2.5s" is not, as the stream has not reached its
// end. The classic locale keeps the point as the decimal sign whatever the system is set to.
std::optional<double> NumberOf(const std::string& word) {
  double number = 0;
  std::istringstream stream(word);
  stream.imbue(std::locale::classic());
  if (!(stream >> number) || !stream.eof() || !std::isfinite(number)) return {};
  return number;
}

// A missing word, a word that is no number and a negative number all end in the same hint on
// usage.
double Need(const std::vector<std::string>& words, std::size_t place, const char* usage) {
  const auto number = place < words.size() ? NumberOf(words[place]) : std::nullopt;
  if (!number || *number < 0) throw DriveError(std::string("write: ") + usage);
  return *number;
}

std::string Join(const std::vector<std::string>& words) {
  std::string text;
  for (const std::string& word : words) text += (text.empty() ? "" : " ") + word;
  return text;
}

bool GameKnows(const std::string& line) {
  // any_of stops at the first probe that takes the line, so the order of the probes decides if two
  // know it.
  return std::ranges::any_of(DriveProbe::All(), [&](DriveProbe* probe) { return probe->Do(line); });
}

// Sixty frames make a second: 0.5 gives 30, and 0.004 is rounded to none.
int FramesIn(double seconds) { return static_cast<int>(std::lround(seconds * 60)); }

}  // namespace

Json Driver::Do(const std::string& line) {
  Json answer = Json::object();
  try {
    answer = Carry(line);
    // One more look after the command, since Frame looks only now and then and some commands run
    // no frame.
    Look();
  } catch (const std::exception& error) {
    answer = {{"error", error.what()}, {"command", line}};
  }
  // Set after the catch, because the error replaces the whole answer; so failures carry the time
  // as well, in seconds rounded to thousandths.
  answer["t"] = std::round(host.engine().clock.RealNow() * 1000) / 1000;
  return answer;
}

Json Driver::Carry(const std::string& line) {
  std::istringstream stream(line);
  std::string command, rest;
  stream >> command;
  // rest keeps its inner spaces, for file names and typed text; words holds the same split up, for
  // numbers and names.
  std::getline(stream >> std::ws, rest);
  Words words;
  std::string word;
  for (std::istringstream parts(rest); parts >> word;) words.push_back(word);

  if (host.engine().Quitting()) throw DriveError("the game has ended");
  if (command == "state") return State();
  if (command == "wander") return Wander(words);
  // The chain ends with the probes: a line that no branch knows is offered to them whole, and only
  // if none takes it is the command unknown. These commands answer with an empty object, to which
  // Do adds the time.
  if (command == "wait")
    Wait(words);
  else if (command == "until")
    Until(words);
  else if (command == "tap")
    Tap(words);
  else if (command == "drag")
    Drag(words);
  else if (command == "type")
    Type(rest);
  else if (command == "key")
    Key(rest);
  else if (command == "drop")
    engine().input->Push({InputEvent::Kind::File, 0, {}, rest});
  else if (command == "steer")
    Steer(rest);
  else if (command == "expect")
    Expect(words);
  else if (command == "background" || command == "foreground")
    Background(command == "background");
  else if (command == "focus" || command == "unfocus")
    Focus(command == "focus");
  else if (command == "resize")
    Resize(rest);
  else if (command == "shot" || command == "sound")
    Save(command, rest);
  else if (command != "kill")
    if (!GameKnows(line)) throw DriveError("there is no command \"" + command + "\"");
  return Json::object();
}

void Driver::Save(const std::string& what, const std::string& file) {
  if (file.empty()) throw DriveError("write: " + what + " FILE");
  if (!(what == "shot" ? host.SavePicture(file) : host.SaveSound(file)))
    throw DriveError(file + " could not be written");
}

void Driver::Frame() {
  const Clock& clock = host.engine().clock;
  const std::int64_t before = clock.FrameNumber();
  // Before the frame, so that the game sees the finger's new place in this very frame.
  MoveSteeringFinger();
  host.Frame();
  constexpr int kLook = 30;
  // Every 30th frame is half a second. If the clock stands still on such a number, comparing it
  // with the number before keeps each call from looking again.
  if (clock.FrameNumber() % kLook == 0 && clock.FrameNumber() != before) Look();  // not if hidden
}

void Driver::Look() {
  const std::string fault = witness.Fault(State());
  if (!fault.empty()) throw DriveError(fault);
}

void Driver::Push(Kind kind, int finger, Vec2 fromBottom) {
  host.engine().input->Push({kind, finger, fromBottom, {}});
}

void Driver::Wait(const Words& words) {
  for (int i = FramesIn(Need(words, 0, "wait SECONDS")); i > 0; --i) Frame();
}

void Driver::Until(Words words) {
  double seconds = 30;
  // A last word that is a number is the time limit, but only if a name is left before it: "until
  // 5" waits for something called 5.
  if (words.size() > 1)
    if (const auto number = NumberOf(words.back())) {
      seconds = *number;
      words.pop_back();
    }
  if (words.empty()) throw DriveError("write: until NAME [SECONDS]");
  const std::string name = Join(words);
  UiSystem& ui = *host.engine().ui;
  // Looks before the first frame, so a thing already there costs no time, and once more after the
  // last. The 30 seconds taken by default are 1800 frames.
  for (int i = FramesIn(seconds); !ui.FindTouchPlace(name).found; --i) {
    if (i <= 0)
      throw DriveError(name + " did not come within " + Json(seconds).dump() +
                       " s: " + ui.FindTouchPlace(name).reason);
    Frame();
  }
}

void Driver::Tap(const Words& words) {
  if (words.empty()) throw DriveError("write: tap NAME, or: tap X Y");
  Vec2 place;
  // Exactly two numbers are a place, anything else is a name, which may have several words. With a
  // height of 1000, a Y of 100 becomes 900 from the bottom.
  if (words.size() == 2 && NumberOf(words[0]) && NumberOf(words[1])) {
    place = {*NumberOf(words[0]), host.engine().Height() - *NumberOf(words[1])};
  } else {
    const TouchPlace found = host.engine().ui->FindTouchPlace(Join(words));
    if (!found.found) throw DriveError(Join(words) + " cannot be touched: " + found.reason);
    place = found.position;
  }
  // A frame between down and up, so that the game does not get both at once.
  Push(Kind::Down, kFinger, place);
  Frame();
  Push(Kind::Up, kFinger, place);
  Frame();
}

void Driver::Drag(const Words& words) {
  double numbers[5];
  for (std::size_t i = 0; i < 5; ++i) numbers[i] = Need(words, i, "drag X1 Y1 X2 Y2 SECONDS");
  const float top = static_cast<float>(host.engine().Height());
  const Vec2 from(numbers[0], top - numbers[1]), to(numbers[2], top - numbers[3]);
  // At least one frame, which also keeps the division below from dividing by 0.
  const int frames = std::max(FramesIn(numbers[4]), 1);
  Push(Kind::Down, kFinger, from);
  Frame();
  // The last step has the factor 1, so the finger has arrived at the end before it is lifted.
  for (int i = 1; i <= frames; ++i) {
    Push(Kind::Move, kFinger, from + (to - from) * (static_cast<float>(i) / frames));
    Frame();
  }
  Push(Kind::Up, kFinger, to);
  Frame();
}

void Driver::Type(const std::string& text) {
  if (!host.engine().input->textFocus) throw DriveError("no text field has the focus");
  host.engine().input->Push({Kind::Text, 0, {}, text});
  Frame();
}

void Driver::Key(const std::string& name) {
  if (name.empty()) throw DriveError("write: key NAME, such as Return, Escape or A");
  host.engine().input->Push({Kind::KeyDown, 0, {}, name});
  Frame();
  host.engine().input->Push({Kind::KeyUp, 0, {}, name});
  Frame();
}

// Only notes the wish; the finger follows with the next frame. After "off", that frame lifts it if
// it was down.
void Driver::Steer(const std::string& how) {
  if (how == "on")
    steering = DriveProbe::Steering::Land;
  else if (how == "miss")
    steering = DriveProbe::Steering::Miss;
  else if (how == "off")
    steering.reset();
  else
    throw DriveError("write: steer on, steer off, or steer miss");
}

void Driver::SetSaved(Engine& game, const std::string& name, const std::string& value) {
  // A probe that takes the name goes first; only what none takes ends up in the preferences.
  for (DriveProbe* probe : DriveProbe::All())
    if (probe->SetSaved(name, value)) return;
  // The look of the value decides its type: 5 is saved as int, 0.5 as float. Text that is no JSON
  // does not throw here and is saved as it stands, as are words like true.
  const auto parsed = nlohmann::json::parse(value, nullptr, false);
  if (parsed.is_number_integer())
    game.preferences->Set(name, parsed.get<int>());
  else if (parsed.is_number())
    game.preferences->Set(name, parsed.get<float>());
  else
    game.preferences->Set(name, value);
}

// The finger goes down when there is something to steer, and up when not.
void Driver::MoveSteeringFinger() {
  std::optional<Vec2> target;
  if (steering)
    for (DriveProbe* probe : DriveProbe::All())
      if ((target = probe->SteerTo(*steering))) break;
  // Kept for the frame in which the target is gone: the finger is then lifted where it was last.
  if (target) steeringPlace = *target;
  if (target || steeringFingerDown)
    Push(!target              ? Kind::Up
         : steeringFingerDown ? Kind::Move
                              : Kind::Down,
         kSteeringFinger, steeringPlace);
  steeringFingerDown = target.has_value();
}

void Driver::Background(bool hidden) {
  Engine& game = host.engine();
  // Focus goes before the pause and comes back after it, so the two branches mirror each other.
  if (hidden) game.SetFocused(false);
  game.SetPaused(hidden);
  if (!hidden) game.SetFocused(true);
  Frame();
}

void Driver::Focus(bool has) {
  host.engine().SetFocused(has);
  Frame();
}

void Driver::Resize(const std::string& size) {
  int width = 0, height = 0;
  char rest = 0;
  // The extra %c catches what follows the height: "800x600" fills two fields and passes,
  // "800x600px" fills three and is refused.
  if (std::sscanf(size.c_str(), "%dx%d%c", &width, &height, &rest) != 2 || width < 1 ||
      height < 1 || width > 8192 || height > 8192)
    throw DriveError("write: resize WIDTHxHEIGHT");
  host.Resize(width, height);
  Frame();
}

void Driver::Expect(const Words& words) {
  const std::string reason = Unmet(words, State());
  if (!reason.empty()) throw DriveError(reason);
}

Json Driver::Wander(const Words& words) {
  const double until = host.engine().clock.RealNow() + Need(words, 0, "wander SECONDS [SEED]");
  // Without a seed it is 1, so two runs without one start alike. A fraction is cut off.
  const double seed = words.size() > 1 ? Need(words, 1, "wander SECONDS [SEED]") : 1;
  Wanderer wanderer(host.engine(), static_cast<std::uint64_t>(seed));
  try {
    while (host.engine().clock.RealNow() < until) {
      // Uses Carry, not Do, so that an error ends the walk instead of becoming an answer. The
      // catch below adds the last lines, to show what led to it.
      Carry(wanderer.Next(State()));
      Look();
      const std::string fault = wanderer.Fault();
      if (!fault.empty()) throw DriveError(fault);
    }
  } catch (const DriveError& error) {
    throw DriveError(error.what() + ("; before it: " + wanderer.LastLines()));
  }
  return wanderer.Report();
}

Json Driver::State() {
  Engine& game = host.engine();
  // The windows, song and account are only laid out here, as an empty list and nulls; the probes
  // get the state last and can fill them in.
  Json state{{"scene", game.world->ActiveScene().Name()},
             {"windows", Json::array()},
             {"controls", Json::array()},
             {"song", nullptr},
             {"account", nullptr}};
  // y is the upper edge counted from the top: with a height of 1000 and a max.y of 900 it is 100.
  // So x and y can be used in a tap as they are.
  for (const UiControl& control : game.ui->Controls())
    state["controls"].push_back({{"name", control.name},
                                 {"text", control.text},
                                 {"x", std::lround(control.box.min.x)},
                                 {"y", std::lround(game.Height() - control.box.max.y)},
                                 {"w", std::lround(control.box.Size().x)},
                                 {"h", std::lround(control.box.Size().y)}});
  for (const DriveProbe* probe : DriveProbe::All()) probe->Describe(state);
  return state;
}

}  // namespace skip
