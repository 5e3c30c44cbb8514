#include "ui/windows/Backgrounds.h"

#include <ranges>

#include "data/state/GameState.h"
#include "data/tables/SongData.h"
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

struct Backdrop {
  Ref<Object> object;
  Ref<Window> window;  // stands before it

  Object& Get(const char* name) {
    if (object) return *object;
    object = &UIWidget::Copy(name, nullptr);
    EventTriggerListener::Get(*object).onPointerClick = [this](const PointerEvent&) {
      if (window && window->CloseByClickBackground()) window->Close();
    };
    return *object;
  }
};

struct Shared {
  Backdrop picture, veil;
  std::vector<Ref<Object>> covered;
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
  backdrop.SetAsFirstSibling();
  backdrop.SetSiblingIndex(front.SiblingIndex() - 1);
}

void SetCovered(Object& object, bool covered) {
  GameUtil::ChangeChildrenLayer(object, covered ? RenderLayer::Hidden : RenderLayer::UI);
  object.Ensure<RayCaster>().SetEnabled(!covered);
}

// Whatever the last call covered comes back first, so nothing is ever forgotten.
void CoverAllBehind(const Object& backdrop) {
  for (const Ref<Object>& object : std::exchange(shared().covered, {}))
    if (object) SetCovered(*object, false);
  if (!backdrop.IsActive()) return;
  for (int i = 0; i < backdrop.SiblingIndex(); ++i) {
    Object& object = backdrop.Parent()->Child(i);
    SetCovered(object, true);
    shared().covered.push_back(&object);
  }
}

}  // namespace

void BackgroundExtWnd::Locate() {
  Ref<Window> page, box;
  for (const Ref<Window>& window : WindowManager::AllWindows())
    if (window->Visible() && window->WinStyle.Contains(WindowStyle::Background))
      (window->CanvasLayer() > ECanvasLayer::SubWindow ? box : page) = window;

  Backdrop& picture = shared().picture;
  if (!(std::exchange(picture.window, page) == page)) PartOfPicture<AlphaGroup>().alpha = 1;
  PutBehind(Picture(), page);
  CoverAllBehind(Picture());
  shared().veil.window = box;
  PutBehind(shared().veil.Get("ui/Veil"), box);
}

void BackgroundExtWnd::Setbg(SpriteRef picture) {
  PartOfPicture<Image>().SetSprite(picture);
  PartOfPicture<Image>().SetAlpha(picture ? 1 : 0);
}

void BackgroundExtWnd::Setbg() {
  if (gameState().playSong) Setbg(SpriteManager::GetScene(gameState().playSong->SceneBg));
}

void BackgroundExtWnd::PlayVisiable(bool visiable, float duration, float delay) {
  PartOfPicture<AlphaGroup>().alpha = visiable ? 0 : 1;
  FadeTo(PartOfPicture<AlphaGroup>(), visiable ? 1 : 0, duration).Delay(delay);
}

void BackgroundExtWnd::FadeVisiable(Object& old, float duration) {
  FadeTo(old.Ensure<AlphaGroup>(), 0, duration).In(Ease::InOutSine).OnComplete([&old] {
    old.Destroy();
  });
}

void BackgroundBlurWnd::Locate() {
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
