#include <algorithm>
#include <stdexcept>

#include "data/state/GameState.h"
#include "data/tables/SongTable.h"
#include "engine/core/Log.h"
#include "hub/GameFlow.h"
#include "shell/FixedKeys.h"
#include "shell/debug/Commands.h"
#include "shell/doors/Screens.h"

namespace skip {

class LoadingWnd;

namespace GameFlow {

Notes& notes() { return engine().Own<Notes>(); }

void OpenWindow(const WindowType* type, const Action& onOpen) {
  if (!type) {
    Log::Error("A window was to open that is not registered");
    return;
  }
  IWindow& window = type->Instance();
  if (type->Exist())
    window.Show();
  else
    window.Open();
  if (onOpen) onOpen();
}

static void OpenNamed(const std::string& name) {
  const auto types = WindowType::All();
  const auto type = std::ranges::find(types, name, &WindowType::Name);
  if (type == types.end()) throw std::invalid_argument("there is no window " + name);
  OpenWindow(*type, {});
}
static const RegisteredCommand open{72, "open", OpenNamed};

void ShowLoading(bool show) {
  // The first song opens under the start-up screen, so nothing else may cover it.
  const bool firstSong = gameState().InTutorial();
  if (!show) {
    if (!firstSong) Hide<LoadingWnd>();
  } else if (Exist<LoadingWnd>() || !firstSong) {
    OpenWnd<LoadingWnd>();
  }
}

void ShowToast(std::string_view key) { screens().ShowToast(screens().Text(key)); }

void LoadScene(std::string_view name) { engine().world->Load(std::string(name)); }
SceneLoad LoadSceneOnTop(std::string_view name) {
  return engine().world->LoadOnTop(std::string(name));
}
void QuickPlay(int songId) {
  gameState().SetPlaySong(SongTable::Instance().GetItem(songId));
  LoadScene(SceneNames::Song);
}
void SetActiveScene(std::string_view name) { engine().world->MakeActive(name); }

}  // namespace GameFlow

}  // namespace skip
