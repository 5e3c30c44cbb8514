/*
 * Queues short notices and shows them one after another as copies of the "toast" control. Show
 * only fills `pending`; Step, run on every update, takes one out when the pause is over, and Add
 * builds it and starts its life of tweens. `toasts` holds those that stand, until they fade by
 * themselves or Push takes them out.
 */
#include "ui/popups/HintBoxWnd.h"

#include <cmath>

#include "engine/core/Prototype.h"
#include "engine/ui/Groups.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Text.h"
#include "engine/ui/UiTweens.h"
#include "hub/GameFlow.h"
#include "shell/core/UpdateDispatcher.h"
#include "shell/util/TransformUtil.h"

namespace skip {

static const RegisteredWindow<HintBoxWnd> registered{"HintBoxWnd"};

namespace {
constexpr std::size_t kMostPending = 2, kMostStanding = 2;
constexpr float kPause = 0.3f;  // between two notices
constexpr float kMove = 0.15f;
constexpr float kRise = 50;
constexpr float kGap = 12;
constexpr float kMargins = 100, kLongWord = 120;

// Lines of about the same length.
float WidthFor(float words, float most) {
  // Words of 900 with a most of 700 need 900 / 600, so 2 lines, and get 450 + 120 + 100 = 670.
  // Words of 200 fit on one line and get 300.
  const float lines = std::ceil(words / (most - kMargins));
  return std::min(words / lines + (lines > 1 ? kLongWord : 0) + kMargins, most);
}

Tween Rise(Object& object, float by) {
  return SlideTo(object, {0, by}, kMove).Relative().In(Ease::OutQuad);
}
}  // namespace

void HintBoxWnd::Show(const std::string& text, float seconds, float higher) {
  GameFlow::OpenWnd<HintBoxWnd>();
  HintBoxWnd& window = Instance();
  // A third may still join; beyond that new ones are dropped until Step has cut the queue to the
  // latest two.
  if (window.pending.size() > kMostPending) return;
  // The interval runs only while something waits, so a rest of it may be left from long ago.
  if (window.toasts.empty()) window.interval = 0;
  window.pending.push_back({text, seconds, higher});
}

void HintBoxWnd::OnCreate() {
  WinStyle = WindowStyle::Notice | WindowStyle::InRootLayer;  // seen in a quiet pause, too
  UpdateDispatcher::Attach(WndObject())->OnUpdate.Add(*this, [this] { Step(); });
}

void HintBoxWnd::Step() {
  if (pending.empty()) return;
  while (pending.size() > kMostPending) pending.pop_front();
  if (interval > 0) {
    interval -= engine().clock.FrameTime();
    return;
  }
  interval = kPause;
  const Notice notice = std::move(pending.front());
  pending.pop_front();
  Add(notice);
}

void HintBoxWnd::Add(const Notice& notice) {
  Object& toast = Prototype::Copy(Need("toast"), WndObject());
  Text& words = *toast.Control("text")->Get<Text>();
  words.SetText(notice.text);
  toast.SetActive(true);
  Rect& rect = *toast.GetRect();
  // The copy's width is still the template's here and serves as the most; the words must be set
  // before they are measured.
  rect.SetSize({WidthFor(words.PreferredWidth(), rect.Width()), rect.Height()});
  TransformUtil::SetAnchoredPosY(rect, rect.AnchoredPosition().y + notice.higher);
  RebuildLayout(toast);
  // Comes before push_front, or the new toast would be pushed up as well.
  Push(rect.Height() + kGap);

  AlphaGroup& group = *toast.Get<AlphaGroup>();
  group.alpha = 0;
  TweenGroup life(toast);
  life.Append(FadeTo(group, 1, kMove))
      .Join(Rise(toast, kRise))
      .Pause(notice.seconds)
      .Append(FadeTo(group, 0, kMove))
      .OnComplete([this, &toast] {
        std::erase_if(toasts, [&](const Toast& other) { return other.object == &toast; });
        toast.Destroy();
      });
  toasts.push_front({&toast, life});
}

// Makes room for a new one; the oldest have to go.
void HintBoxWnd::Push(float height) {
  for (const Toast& toast : toasts) Rise(*toast.object, height);
  // The new one is not counted yet, so up to three stand until the next Push.
  for (; toasts.size() > kMostStanding; toasts.pop_back()) {
    Toast& oldest = toasts.back();
    // Its own fade must not work on the same alpha as the one below.
    oldest.life.Kill();
    Object& object = *oldest.object;
    FadeTo(*object.Get<AlphaGroup>(), 0, kPause).OnComplete([&object] { object.Destroy(); });
  }
}

}  // namespace skip
