/*
 * Asks the player a question or tells them something in a box. MessageBoxWnd takes a Question,
 * whose border decides whether it waits for a button or closes by itself; MessageBoxWnd1 is a
 * plain box with two buttons. In both, a button closes the box first and then runs its callback.
 * Two commands open the first kind with any words.
 */
#include "ui/popups/MessageBoxWnd.h"

#include "engine/core/Registered.h"
#include "engine/ui/Fingers.h"
#include "engine/ui/UiSystem.h"
#include "engine/ui/UiTweens.h"
#include "shell/debug/Commands.h"
#include "ui/widgets/EventTriggerListener.h"

namespace skip {

static const RegisteredWindow<MessageBoxWnd> registered{"MessageBoxWnd"};
static const RegisteredWindow<MessageBoxWnd1> registeredPlain{"MessageBoxWnd1"};

namespace {
// As long as the box stands, Return answers it, also after a click beside it.
class KeepsKeys : public Component, public SelectTaker {
 public:
  void OnDeselect() override {
    // The row takes the selection back, but not when it loses it because the box has gone.
    if (MessageBoxWnd::Exist()) engine().ui->Select(&object());
  }
};
const Registered<KeepsKeys> registeredKeys{"KeepsKeys"};

constexpr float kReadIn = 2;  // seconds until a box without buttons closes
constexpr float kFade = 1;

// To see the boxes with words of any length.
const RegisteredCommand ask{141, "question", [](const std::string& words) {
                              MessageBoxWnd::Show({.content = words, .topLayer = true});
                            }};
const RegisteredCommand tell{
    142, "notice", [](const std::string& words) {
      MessageBoxWnd::Show({.content = words, .border = BorderStyle::Alpha, .topLayer = true});
    }};
}  // namespace

void MessageBoxWnd::Show(Question question) {
  if (auto* open = GetWindow()) open->Close();
  MessageBoxWnd& box = Instance();
  // Has to be set before Open, since OnCreate reads the words, border and buttons from it.
  box.question = std::move(question);
  box.Open();
}

void MessageBoxWnd::OnCreate() {
  WinStyle = WindowStyle::KeepOriginal | WindowStyle::Background | WindowStyle::Notice;
  SetText("title", question.title);
  SetShown("title", !question.title.empty());
  SetText("content", question.content);
  // An empty label keeps the one from the template.
  if (!question.ok.empty()) SetText("okLabel", question.ok);
  // There are two cancel buttons, and needShowIcon chooses the quiet one. Words, click and
  // visibility go to the chosen one, and the other is hidden below.
  const std::string cancel = question.needShowIcon ? "quietCancel" : "cancel";
  if (!question.cancel.empty()) SetText(cancel + "Label", question.cancel);
  OnClick("ok", [this] { Answer(&Question::onOk); });
  OnClick(cancel, [this] { Answer(&Question::onCancel); });

  const bool staysOpen = question.border == BorderStyle::Solid;
  // Any border but Solid drops the buttons that were asked for, as such a box closes by itself.
  const ButtonStyle buttons = staysOpen ? question.buttons : ButtonStyle::NONE;
  SetShown("ok", buttons == ButtonStyle::OK_CANCLE || buttons == ButtonStyle::OK);
  SetShown(cancel, buttons == ButtonStyle::OK_CANCLE || buttons == ButtonStyle::CANCLE);
  SetShown(question.needShowIcon ? "cancel" : "quietCancel", false);
  SetShown("buttons", buttons != ButtonStyle::NONE);
  if (buttons != ButtonStyle::NONE)
    AnswerByReturn(Need(buttons == ButtonStyle::CANCLE ? cancel : "ok"));
  // Starts after 2 - 1 = 1 second and takes 1, so it is gone just when Close comes at 2.
  if (question.border == BorderStyle::Alpha) FadeTo(Alpha(), 0, kFade).Delay(kReadIn - kFade);
  ScaleShow();
  if (!staysOpen) In(kReadIn, [this] { Close(); });
}

// For those at a keyboard it is the first button; Escape is the last one.
void MessageBoxWnd::AnswerByReturn(Object& first) {
  Object& row = Need("buttons");
  // The row holds the selection in place of the button, and Return there becomes a click on
  // `first`. That is kept by reference, so it must live as long as the row.
  EventTriggerListener::Get(row).onSubmit = [&first] { Fingers::Click(first); };
  row.Add<KeepsKeys>();
  engine().ui->Select(&row);
}

void MessageBoxWnd::Answer(std::function<void()> Question::*answer) {
  // Moved out first, as the question may go with the box. Both callbacks are emptied so that a
  // second click while it closes finds nothing to run.
  const std::function<void()> chosen = std::move(question.*answer);
  question.onOk = question.onCancel = {};
  Close();
  // Runs after Close, so that it can open a box of its own without that one being closed here.
  if (chosen) chosen();
}

void MessageBoxWnd1::OnCreate() {
  WinStyle = WindowStyle::KeepOriginal | WindowStyle::Background | WindowStyle::Notice;
  for (const char* button : {"ok", "cancel"}) OnClick(button, [this] { Close(); });
  ScaleShow();
}

void MessageBoxWnd1::Show(const std::string& title, const std::string& content,
                          std::function<void()> onOk, std::function<void()> onCancel) {
  MessageBoxWnd1& box = Instance();
  // Opened first, the other way round from MessageBoxWnd: here the words go straight to the
  // controls and OnCreate reads none of them.
  box.Open();
  box.SetText("title", title);
  box.SetText("content", content);
  const auto answer = [&box](std::function<void()> chosen) {
    return [&box, chosen = std::move(chosen)] {
      const std::function<void()> kept = chosen;  // it goes with the box
      box.Close();
      if (kept) kept();
    };
  };
  box.OnClick("ok", answer(std::move(onOk)));
  box.OnClick("cancel", answer(std::move(onCancel)));
}

}  // namespace skip
