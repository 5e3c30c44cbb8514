/*
 * Gives its object the height of the ScrollArea above it, again at each late step so that a
 * resized window is followed. Equal heights end it early, which spares needless layout.
 */
#include "ui/parts/FullPage.h"

#include "engine/core/Registered.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Rect.h"
#include "engine/ui/ScrollArea.h"

namespace skip {

static const Registered<FullPage> registered{"FullPage"};

void FullPage::Fit() {
  const ScrollArea* list = object().GetAbove<ScrollArea>();
  if (!list) return;
  const float height = list->object().GetRect()->Height();
  Rect& page = *object().GetRect();
  if (page.Height() == height) return;
  page.SetSize({page.Width(), height});
  if (auto* graphic = object().Get<Graphic>()) graphic->AskForLayout();
}

}  // namespace skip
