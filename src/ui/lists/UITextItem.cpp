/*
 * Shows the text of its data under the row's own name.
 */
#include "ui/lists/UITextItem.h"

namespace skip {

static const Registered<UITextItem> registered{"UITextItem"};

void UITextItem::OnUpdate() { SetWords(object().Name(), Data()); }

}  // namespace skip
