#include <algorithm>
#include <stdexcept>

#include "data/state/GameState.h"
#include "data/tables/SongTable.h"
#include "engine/core/Log.h"
#include "engine/core/Prototype.h"
#include "engine/core/Schedule.h"
#include "engine/core/World.h"
#include "hub/GameFlow.h"
#include "shell/FixedKeys.h"
#include "shell/TextKeys.h"
#include "shell/debug/Commands.h"
#include "shell/doors/Screens.h"

namespace skip {

class LoadingWnd;
class MainUIWnd;

namespace GameFlow {

Notes& notes() { return engine().Own<Notes>(); }

// Part of the game is missing, and with it perhaps the only way on.
static void TellOfMissing(bool homeStands) {
  screens().SetInputMask(false);
  screens().ShowMessage(screens().Text(TextKeys::ContentMissing), [homeStands] {
    if (!homeStands) return engine().Quit();
    LoadScene(SceneNames::Home);
  });
}

void OpenWindow(const WindowType* type, const Action& onOpen) {
  if (!type) {
    Log::Error("A window was to open that no source file names in a RegisteredWindow");
    return;
  }
  IWindow& window = type->Instance();
  const bool stands = Guarded(type->Name(), [&] { type->Exist() ? window.Show() : window.Open(); });
  if (!stands) return TellOfMissing(type != WindowType::Of<MainUIWnd>());
  if (onOpen) onOpen();
}

static void OpenNamed(const std::string& name) {
  const auto types = WindowType::All();
  const auto type = std::ranges::find(types, name, &WindowType::Name);
  if (type == types.end() || !engine().templates->Exists("windows/" + name))
    throw std::invalid_argument("there is no window " + name + ", or its feature sleeps");
  // Many tell of a song.
  if (!gameState().playSong) gameState().SetPlaySong(SongTable::Instance().GetSongBySortId(1));
  OpenWindow(*type, {});
}
static const RegisteredCommand open{72, "open", OpenNamed};

void ShowLoading(bool show) {
  // A song that the start leads to opens under its screen, so nothing else may cover it.
  const bool firstSong = gameState().InTutorial();
  if (!show) {
    if (!firstSong) Hide<LoadingWnd>();
  } else if (Exist<LoadingWnd>() || !(firstSong || std::exchange(gameState().IsFirstOld, false))) {
    OpenWnd<LoadingWnd>();
  }
}

void ShowToast(std::string_view key) { screens().ShowToast(screens().Text(key)); }

void LoadScene(std::string_view name) {
  const SceneLoad load = engine().world->Load(std::string(name));
  engine().schedule->In(notes(), 0, [load, home = name == SceneNames::Home] {
    if (load.Failed()) TellOfMissing(!home);
  });
}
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
