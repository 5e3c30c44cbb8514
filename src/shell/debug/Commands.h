#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace skip {

// A word for developers, typed in their panel or in a script of tools/drive. It
// stands once in the source file of what it tries out. What the action takes has
// to follow the word: a number, a text, or numbers with points between them.
//
//   static const RegisteredCommand gems{27, "gems", [](int count) { … }};   // gems 500
class RegisteredCommand {
 public:
  // How the panel finds the word in what was typed. If nothing is said: within it
  // where something has to follow, else the text is the word.
  enum class Match { Whole, Within, WithinInAnyCase };
  enum class Panel { Stays, Hides, Closes };  // once it is done

  template <class Action>
  RegisteredCommand(int number, std::string_view word, Action action, Panel after = Panel::Hides,
                    std::optional<Match> match = {}, const char* file = __builtin_FILE())
      : RegisteredCommand(number, word, std::function(std::move(action)), after, match, file) {}
  template <class Result, class... Taken>
  RegisteredCommand(int number, std::string_view word, std::function<Result(Taken...)> action,
                    Panel after, std::optional<Match> match, const char* file)
      : number(number),
        word(word),
        match(match.value_or(sizeof...(Taken) ? Match::Within : Match::Whole)),
        after(after),
        takesText((std::is_same_v<std::remove_cvref_t<Taken>, std::string> || ...)),
        guest(GuestOf(file)),
        read(Reading(std::function<void(Taken...)>(std::move(action)))) {
    Enter();
  }

  RegisteredCommand(const RegisteredCommand&) = delete;

  const int number;  // their order, and how the panel lists them
  const std::string_view word;
  const Match match;
  const Panel after;
  // A word that belongs to a guest sleeps as long as that does.
  bool IsAwake() const;

  static const std::vector<const RegisteredCommand*>& All();

  // What a text in the panel asks for, in order. One that cannot be read as a
  // whole asks for nothing. Where it begins with a word that takes a text, all the
  // rest is that text, whatever words lie in it.
  struct Call {
    std::function<void()> action;
    Panel after;
  };
  static std::vector<Call> In(const std::string& text);
  // A line "WORD" or "WORD ARGUMENT". False: nobody knows the word.
  static bool Run(const std::string& line);

 private:
  // None: the argument cannot be read.
  using Reader = std::function<std::function<void()>(const std::string& argument)>;
  template <class T>
  static std::optional<T> Argument(const std::string& text);

  static Reader Reading(std::function<void()> action) {
    return [action = std::move(action)](const std::string&) { return action; };
  }
  template <class Taken>
  static Reader Reading(std::function<void(Taken)> action) {
    return [action = std::move(action)](const std::string& text) -> std::function<void()> {
      auto argument = Argument<std::remove_cvref_t<Taken>>(text);
      if (!argument) return {};
      return [action, argument = std::move(*argument)] { action(argument); };
    };
  }

  static std::string_view GuestOf(std::string_view sourceFile);
  bool IsIn(const std::string& text) const;
  void Enter();

  const bool takesText;
  const std::string_view guest;  // in whose folder it stands; empty: it is the game's
  Reader read;
};

}  // namespace skip
