/*
 * Free functions that pass requests for windows, notices, scenes and messages on to the engine,
 * the screens or a window type.
 */
#include "engine/core/Log.h"
#include "shell/GameFlow.h"
#include "shell/doors/Screens.h"

namespace skip::GameFlow {

Notes& notes() { return engine().Own<Notes>(); }

void OpenWindow(const WindowType* type, const Action& onOpen) {
  // Of() gives null for an unregistered class; then onOpen does not run either.
  if (!type) {
    Log::Error("A window was to open that is not registered");
    return;
  }
  IWindow& window = type->Instance();
  // A window that is open but hidden only needs showing; Open is for one that is not open yet.
  if (type->Exist())
    window.Show();
  else
    window.Open();
  if (onOpen) onOpen();
}

void ShowToast(std::string_view key) { screens().ShowToast(screens().Text(key)); }

void LoadScene(const std::string& name) { engine().world->Load(name); }
SceneLoad LoadSceneOnTop(const std::string& name) { return engine().world->LoadOnTop(name); }
void SetActiveScene(const std::string& name) { engine().world->MakeActive(name); }

void SendMessage(Ref<Mortal> sender, Message message, MessageData data) {
  engine().messages->Send(message, std::move(data), sender);
}

}  // namespace skip::GameFlow
