#include "ui/widgets/UIWidget.h"

#include "engine/core/Engine.h"
#include "engine/core/Log.h"
#include "engine/core/Prototype.h"
#include "engine/render/Renderer.h"
#include "engine/ui/Groups.h"
#include "engine/ui/Image.h"
#include "engine/ui/UiTweens.h"
#include "shell/GameTuning.h"
#include "ui/windows/UIRoot.h"

namespace skip {

Object& UIWidget::Copy(const std::string& path, Object* parent) {
  if (!parent) parent = &UIRoot::Instance()->RootLayer(ECanvasLayer::Main);
  const Template original = engine().templates->Load(path);
  if (original) return original->Instantiate(parent);
  Object& none = Object::Create(path, parent);
  none.SetActive(false);  // it would lie over all that is there
  return none;
}

void UIWidget::EnsureInitialized() {
  if (std::exchange(initialized, true)) return;
  Initialize();
}

void UIWidget::Show() {
  SetActive(true);
  EndFade(object());
}

void UIWidget::Fade() { FadeTo(object().Ensure<AlphaGroup>(), 0, GameTuning::UI_Fade_Time); }

// Panels of glass and others with a material of their own stay as they are.
void UIWidget::SetGray(Object& target, bool value) {
  const MaterialRef grey = engine().renderer->materials.Load("Grey");
  std::vector<Image*> images;
  target.CollectBelow(images, true);
  for (Image* image : images)
    if (image->GetMaterial() == (value ? nullptr : grey))
      image->SetMaterial(value ? grey : nullptr);
}

}  // namespace skip
