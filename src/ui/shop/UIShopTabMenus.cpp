#include "ui/shop/UIShopTabMenus.h"

#include "engine/ui/Toggle.h"

namespace skip {

static const Registered<UIShopTabMenus> registered{"UIShopTabMenus"};

void UIShopTabMenus::Initialize() {
  std::vector<Toggle*> toggles;
  object().CollectBelow(toggles, true);
  for (int index = 0; index < static_cast<int>(toggles.size()); ++index)
    toggles[index]->changed.Add(*this, [this, index](bool on) {
      if (on && onToggleChange) onToggleChange(index);
    });
}

}  // namespace skip
