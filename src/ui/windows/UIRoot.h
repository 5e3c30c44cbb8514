#pragma once

#include "engine/core/Component.h"
#include "ui/windows/ECanvasLayer.h"

namespace skip {

class Canvas;
class UICommonReturn;
class UIFps;
class UIMainMenu;
class UIMask;
class UIResourceBar;
class UIWidget;

// The one object under which all screens stand. It has a canvas for each layer,
// each with a container that keeps clear of notches, and it owns what several
// windows share: resource bar, tab bar, return button, input mask.
class UIRoot : public Component {
 public:
  static UIRoot* Instance();

  Object& SafeLayer(ECanvasLayer layer) const;
  Object& RootLayer(ECanvasLayer layer) const;
  Canvas& LayerCanvas(ECanvasLayer layer) const;
  void PutOnCanvas(ECanvasLayer layer, UIWidget& widget) const;
  // All that stands on the safe layers, away or back.
  void FadeScreens(float alpha) const;

  // Made at their first use, and hidden until somebody shows them.
  UIResourceBar& ResourceBar();
  UIMainMenu& MainMenu();
  UICommonReturn& CommonReturn();
  bool HasMainMenu() const { return static_cast<bool>(mMainMenu); }
  bool HasCommonReturn() const { return static_cast<bool>(mCommonReturn); }
  UIMask* Mask() const;
  void ShowFps(bool shown) const;

  // Once the tables are there: what every screen may need.
  void CreateCommonComponent();
  void DestroyCommonComponent();
  bool CommonComponentExists() const { return commonComponentExists; }

  void OnCreated() override;
  void OnDestroyed() override;

  std::vector<Ref<Canvas>> canvases;  // authored: one for each layer, from the back to the front

 private:
  Ref<UIResourceBar> mResourceBar;
  Ref<UIMainMenu> mMainMenu;
  Ref<UICommonReturn> mCommonReturn;
  Ref<UIMask> mMask;
  Ref<UIFps> mFps;
  bool commonComponentExists = false;
};

}  // namespace skip
