/*
 * Gives access to the canvases of the layers and makes the widgets that windows share. The first
 * root to be created registers itself as the current one, which Instance returns until that root
 * is destroyed. Resource bar, menu and return button are made on request, while
 * CreateCommonComponent makes the mask and mFps and sets the flag that Window::OnActive checks
 * before it arranges the shared widgets.
 */
#include "ui/windows/UIRoot.h"

#include "engine/core/Registered.h"
#include "engine/render/Renderer.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Groups.h"
#include "engine/ui/UiTweens.h"
#include "shell/GameSettings.h"
#include "shell/core/GameLog.h"
#include "shell/debug/Commands.h"
#include "shell/debug/DebugSettings.h"
#include "ui/widgets/CommonWidgets.h"
#include "ui/widgets/UIMainMenu.h"
#include "ui/widgets/UIResourceBar.h"
#include "ui/windows/WindowManager.h"

namespace skip {

static const Registered<UIRoot> registered{"UIRoot", {Field("canvases", &UIRoot::canvases)}};

namespace {
struct Current {
  Ref<UIRoot> root;
};
Ref<UIRoot>& current() { return engine().Own<Current>().root; }

// Bar, menu and return button as their templates have them now.
const RegisteredCommand renew{82, "renew", [] {
                                UIRoot::Instance()->DestroyCommonComponent();
                                // The flag must be set again before the window's turn is repeated,
                                // as OnActive arranges bar, menu and button only while it is set.
                                UIRoot::Instance()->CreateCommonComponent();
                                if (Window* window = WindowManager::ActiveWindow())
                                  window->Active();
                              }};
}  // namespace

UIRoot* UIRoot::Instance() { return current().Get(); }

void UIRoot::OnCreated() {
  if (current()) {
    GameLog::Warn("A second UI root has come and goes again");
    return object().Destroy();
  }
  current() = this;
}

void UIRoot::OnDestroyed() {
  // A second root that OnCreated sent away also ends here, and must leave the first one
  // registered.
  if (current() == this) current() = nullptr;
}

Canvas& UIRoot::LayerCanvas(ECanvasLayer layer) const {
  // The layer's number is the index, from Main at 0 to Guide at 5; at() throws when the list has
  // no such entry.
  return *canvases.at(static_cast<int>(layer));
}
Object& UIRoot::RootLayer(ECanvasLayer layer) const { return LayerCanvas(layer).object(); }
Object& UIRoot::SafeLayer(ECanvasLayer layer) const {
  return *Ref(RootLayer(layer).Find("SafeArea"));
}

void UIRoot::PutOnCanvas(ECanvasLayer layer, UIWidget& widget) const {
  widget.object().SetParent(&SafeLayer(layer), Keep::Local);
}

void UIRoot::FadeScreens(float alpha) const {
  constexpr float kFade = 0.3f;
  for (int layer = 0; layer < static_cast<int>(ECanvasLayer::unknown); ++layer) {
    // Only the safe layers fade, so a window that InRootLayer has put directly on a root layer is
    // not touched by this.
    Object& screens = SafeLayer(static_cast<ECanvasLayer>(layer));
    FadeTo(screens.Ensure<AlphaGroup>(), alpha, kFade);
  }
}

// Who asks for one does not yet show it.
template <class W>
static W& MadeOnce(Ref<W>& widget, Object& layer) {
  if (!widget) {
    widget = &UIWidget::Create<W>(&layer);
    widget->SetActive(false);
  }
  return *widget;
}

UIResourceBar& UIRoot::ResourceBar() {
  return MadeOnce(mResourceBar, SafeLayer(ECanvasLayer::SubWindow));
}
UIMainMenu& UIRoot::MainMenu() { return MadeOnce(mMainMenu, SafeLayer(ECanvasLayer::SubWindow)); }
UICommonReturn& UIRoot::CommonReturn() {
  return MadeOnce(mCommonReturn, RootLayer(ECanvasLayer::Common));
}

UIMask* UIRoot::Mask() const { return mMask.Get(); }
void UIRoot::ShowFps(bool shown) const {
  if (mFps) mFps->SetActive(shown);
}

void UIRoot::CreateCommonComponent() {
  // After DestroyCommonComponent the flag is false but the mask may still be there; then this call
  // only sets the flag and makes neither mask nor mFps twice.
  if (std::exchange(commonComponentExists, true) || mMask) return;
  Object& top = RootLayer(ECanvasLayer::Guide);
  if (gameSettings().Flag(SettingNames::Developer)) UIWidget::Create<UIHLX>(&top);
  mMask = &UIWidget::Create<UIMask>(&top);
  mFps = &UIWidget::Create<UIFps>(&top);
  mFps->SetActive(DebugSettings::showFps());
  // It comes at its first use else, in the middle of a result that opens.
  engine().renderer->materials.Load("Outline");
}

void UIRoot::DestroyCommonComponent() {
  if (mResourceBar) mResourceBar->Close();
  if (mMainMenu) mMainMenu->Close();
  if (mCommonReturn) mCommonReturn->Close();
  commonComponentExists = false;
}

}  // namespace skip
