/*
 * Shows recent log lines on top of the screen. While enabled, a listener puts each line into a
 * short queue, and OnFrame joins the queue into one text when something has changed. Lines written
 * while the view is hidden are not caught.
 */
#include "ui/developer/LogView.h"

#include "engine/core/Log.h"
#include "engine/core/Registered.h"
#include "engine/ui/Text.h"
#include "shell/debug/Commands.h"
#include "ui/widgets/UIWidget.h"
#include "ui/windows/UIRoot.h"

namespace skip {

static const Registered<LogView> registered{"LogView"};

static const RegisteredCommand commands[] = {
    {33, "journal", [] { LogView::Show(true); }, RegisteredCommand::Panel::Closes},
    {34, "silent", [] { LogView::Show(false); }, RegisteredCommand::Panel::Closes}};

void LogView::Show(bool shown) {
  Object& top = UIRoot::Instance()->RootLayer(ECanvasLayer::Guide);
  Object* view = top.Find("log");
  if (!view && shown) view = &UIWidget::Copy("developer/LogView", &top);
  if (view) view->SetActive(shown);
}

void LogView::OnEnabled() {
  listener = Log::Listen([this](LogKind, std::string_view line) {
    const std::lock_guard lock(mutex);
    // Of a message with several lines the first is kept; without a line break, find gives npos and
    // substr takes it whole.
    lines.emplace_back(line.substr(0, line.find('\n')));
    if (lines.size() > kLines) lines.pop_front();
    changed = true;
  });
}

void LogView::OnDisabled() { Log::Forget(listener); }

void LogView::OnFrame() {
  std::string text;
  {
    const std::lock_guard lock(mutex);
    // Reads and clears the flag under the lock, so a line that arrives later sets it anew.
    if (!std::exchange(changed, false)) return;
    for (const std::string& line : lines) text += line + '\n';
  }
  object().Get<Text>()->SetText(text);
}

}  // namespace skip
