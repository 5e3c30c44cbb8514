/*
 * Places what stands behind windows after they change. BackgroundExtWnd::Locate picks the topmost
 * visible page and box with the flag Background, moves the picture directly behind the page, fades
 * out its siblings further back, and puts the veil behind the box. Picture, veil and the list of
 * covered screens are held once per engine in Shared, which Setbg and PlayVisiable also reach
 * through Picture. BackgroundBlurWnd::Locate keeps no state of its own and chooses anew which soft
 * water is on.
 */
#include "ui/windows/Backgrounds.h"

#include <algorithm>
#include <ranges>

#include "data/state/GameState.h"
#include "data/tables/SongData.h"
#include "engine/render/Animator.h"
#include "engine/ui/Groups.h"
#include "engine/ui/Image.h"
#include "engine/ui/UiTweens.h"
#include "shell/core/GameUtil.h"
#include "ui/sprites/SpriteManager.h"
#include "ui/widgets/EventTriggerListener.h"
#include "ui/widgets/UIWidget.h"
#include "ui/windows/WindowManager.h"

namespace skip {

namespace {

constexpr float kCovers = 0.15f;  // seconds

struct Backdrop {
  Ref<Object> object;
  Ref<Window> window;  // stands before it

  Object& Get(const char* name) {
    if (object) return *object;
    object = &UIWidget::Copy(name, nullptr);
    // The handler reads window at the time of the click, so the one set here serves whichever
    // window the backdrop stands behind later.
    EventTriggerListener::Get(*object).onPointerClick = [this](const PointerEvent&) {
      if (window && window->CloseByClickBackground()) window->Close();
    };
    return *object;
  }
};

struct Covered {
  Ref<Object> object;
  Tween fading;
};

struct Shared {
  Backdrop picture, veil;
  Tween veiling;
  std::vector<Covered> covered;
};
Shared& shared() { return engine().Own<Shared>(); }

Object& Picture() { return shared().picture.Get("ui/Background"); }
// Also where the template is missing: no screen fails for its background.
template <class C>
C& PartOfPicture() {
  return Picture().Ensure<C>();
}

void PutBehind(Object& backdrop, const Ref<Window>& window) {
  backdrop.SetActive(static_cast<bool>(window));
  if (!window) return;
  const Object& front = *window->WndObject();
  backdrop.SetParent(front.Parent(), Keep::Local);
  // As first sibling the backdrop is counted in the window's index. A window at 3 moves to 4, and
  // index 3 is then the place directly behind it. A backdrop left in front would land one place
  // too low.
  backdrop.SetAsFirstSibling();
  backdrop.SetSiblingIndex(front.SiblingIndex() - 1);
}

// What was seen fades while the new page comes; it takes no touches any more.
void Cover(Covered& page) {
  Object& object = *page.object;
  object.Ensure<RayCaster>().SetEnabled(false);
  if (auto* animator = object.Get<Animator>()) animator->SetEnabled(false);
  page.fading = FadeTo(object.Ensure<AlphaGroup>(), 0, kCovers).OnComplete([&object] {
    GameUtil::ChangeChildrenLayer(object, RenderLayer::Hidden);
  });
}

void Uncover(Covered& page) {
  if (!page.object) return;
  Object& object = *page.object;
  page.fading.Kill();
  GameUtil::ChangeChildrenLayer(object, RenderLayer::UI);
  object.Ensure<AlphaGroup>().alpha = 1;
  object.Ensure<RayCaster>().SetEnabled(true);
  if (auto* animator = object.Get<Animator>()) animator->SetEnabled(true);
}

void CoverAllBehind(const Object& backdrop) {
  // With A and B covered before and B and C behind now, B keeps its entry and its running fade, C
  // is covered, and A comes back. An inactive backdrop skips the loop, so all of them come back.
  std::vector<Covered> before = std::exchange(shared().covered, {});
  for (int i = 0; backdrop.IsActive() && i < backdrop.SiblingIndex(); ++i) {
    Object& object = backdrop.Parent()->Child(i);
    const auto known = std::ranges::find(before, Ref(&object), &Covered::object);
    if (known != before.end()) {
      shared().covered.push_back(*known);
      before.erase(known);
    } else {
      Cover(shared().covered.emplace_back(Covered{&object, {}}));
    }
  }
  for (Covered& page : before) Uncover(page);
}

// It darkens what lies behind a box, and clears with it, softly. From one box to the next in
// the same frame it stays.
void Veil(const Ref<Window>& box) {
  Backdrop& veil = shared().veil;
  veil.window = box;
  const bool isNew = !veil.object;
  if (!box && isNew) return;
  Object& object = veil.Get("ui/Veil");
  auto& alpha = object.Ensure<AlphaGroup>();
  if (isNew) alpha.alpha = 0;
  // With no box the veil is left where it was, takes no more touches at once, and is switched off
  // only when its fade ends.
  if (box) PutBehind(object, box);
  object.Ensure<Image>().hit = static_cast<bool>(box);
  shared().veiling.Kill();
  shared().veiling =
      FadeTo(alpha, box ? 1 : 0, kCovers).OnComplete([&object, stays = static_cast<bool>(box)] {
        object.SetActive(stays);
      });
}

}  // namespace

void BackgroundExtWnd::Locate() {
  Ref<Window> page, box;
  // The list runs from the lowest to the topmost, so the last match wins. Layers up to SubWindow
  // count as pages, those from Popup on as boxes.
  for (const Ref<Window>& window : WindowManager::AllWindows())
    if (window->Visible() && window->WinStyle.Contains(WindowStyle::Background))
      (window->CanvasLayer() > ECanvasLayer::SubWindow ? box : page) = window;

  Backdrop& picture = shared().picture;
  // A different page starts with the picture at alpha 1; while the page stays the same, a fade
  // begun by PlayVisiable is left alone.
  if (!(std::exchange(picture.window, page) == page)) PartOfPicture<AlphaGroup>().alpha = 1;
  PutBehind(Picture(), page);
  CoverAllBehind(Picture());
  Veil(box);
}

void BackgroundExtWnd::Setbg(SpriteRef picture) {
  PartOfPicture<Image>().SetSprite(picture);
  PartOfPicture<Image>().SetAlpha(picture ? 1 : 0);
}

void BackgroundExtWnd::Setbg() {
  if (gameState().playSong) Setbg(SpriteManager::GetScene(gameState().playSong->SceneBg));
}

void BackgroundExtWnd::PlayVisiable(float duration) {
  PartOfPicture<AlphaGroup>().alpha = 0;
  FadeTo(PartOfPicture<AlphaGroup>(), 1, duration);
}

void BackgroundExtWnd::FadeVisiable(Object& old, float duration) {
  FadeTo(old.Ensure<AlphaGroup>(), 0, duration).In(Ease::InOutSine).OnComplete([&old] {
    old.Destroy();
  });
}

void BackgroundBlurWnd::Locate() {
  // Goes from the topmost window down. A popup with IgnoreBlur and no water leaves clear true, so
  // the water of the page below it is on; that page then sets clear to false, and water further
  // down is off.
  bool clear = true;
  for (const Ref<Window>& window : std::views::reverse(WindowManager::AllWindows())) {
    if (!window->Visible()) continue;
    Object* water = window->WndObject()->Find("stillWater");
    if (water) water->SetActive(clear);
    if (water ||
        (window->CanBeActiveWindow() && !window->WinStyle.Contains(WindowStyle::IgnoreBlur)))
      clear = false;
  }
}

}  // namespace skip
