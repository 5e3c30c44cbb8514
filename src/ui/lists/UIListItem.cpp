/*
 * Puts the key from Data() into the words named after the row's object.
 */
#include "ui/lists/UIListItem.h"

namespace skip {

static const Registered<UITextItem> registered{"UITextItem"};

void UITextItem::OnUpdate() { SetWords(object().Name(), Data()); }

}  // namespace skip
