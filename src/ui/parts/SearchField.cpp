/*
 * Shows the "clear" button only while the field holds text, and gives the field the focus both
 * when it is created and after each tap on that button.
 */
#include "ui/parts/SearchField.h"

#include "engine/core/Registered.h"
#include "engine/ui/Button.h"
#include "engine/ui/TextInput.h"

namespace skip {

static const Registered<SearchField> registered{"SearchField"};

void SearchField::OnCreated() {
  TextInput& input = *object().Get<TextInput>();
  Object& clear = *object().Control("clear");
  input.changed.Add(*this, [&clear](const std::string& text) { clear.SetActive(!text.empty()); });
  clear.Get<Button>()->clicked.Add(*this, [&input] {
    input.SetText("");
    input.Focus();  // the touch has taken it away
  });
  input.Focus();
}

}  // namespace skip
