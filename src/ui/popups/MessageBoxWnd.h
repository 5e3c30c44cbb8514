#pragma once

#include "ui/windows/Window.h"

namespace skip {

enum class ButtonStyle { OK_CANCLE, OK, CANCLE, NONE };
enum class BorderStyle {
  Toast,  // no buttons; it closes by itself
  Alpha,  // the same, and it fades
  Solid,
};

// A question or a notice that waits for an answer. Texts stand as they are
// given; buttons without one say the usual words.
//
//   MessageBoxWnd::Show({.content = "Start over?", .onOk = [] { … }});
class MessageBoxWnd : public WindowBase<MessageBoxWnd> {
 public:
  struct Question {
    std::string title{}, content{}, ok{}, cancel{};
    ButtonStyle buttons = ButtonStyle::OK_CANCLE;
    BorderStyle border = BorderStyle::Solid;
    bool topLayer = false;                     // above everything else
    bool needShowIcon = false;                 // "cancel" is a quiet word with a line under it
    std::function<void()> onOk{}, onCancel{};  // one of them, once
  };
  // Takes the place of a box that is still open.
  static void Show(Question question);

  ECanvasLayer CanvasLayer() const override {
    return question.topLayer ? ECanvasLayer::Guide : ECanvasLayer::MessageBox;
  }
  bool CanBeActiveWindow() const override { return false; }

 protected:
  void OnCreate() override;

 private:
  using Window::Show;
  void AnswerByReturn(Object& first);
  void Answer(std::function<void()> Question::*answer);
  Question question;
};

// The same in its plainest form: always with both buttons, always solid.
class MessageBoxWnd1 : public WindowBase<MessageBoxWnd1> {
 public:
  static void Show(const std::string& title, const std::string& content,
                   std::function<void()> onOk = {}, std::function<void()> onCancel = {});

  ECanvasLayer CanvasLayer() const override { return ECanvasLayer::MessageBox; }
  bool CanBeActiveWindow() const override { return false; }

 protected:
  void OnCreate() override;

 private:
  using Window::Show;
};

}  // namespace skip
