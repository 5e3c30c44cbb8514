#include "engine/core/Engine.h"
#include "engine/core/Input.h"
#include "engine/core/Registered.h"
#include "gameplay/song/GameScene.h"
#include "shell/GameSettings.h"
#include "shell/core/EventBus.h"
#include "shell/debug/DebugSettings.h"

namespace skip {

namespace {

// For developers: A ends the song that plays, Q and W let the pebble find its way and
// leave it to the finger again, G and H play fast and at normal speed, P shakes
// the camera.
class SongKeys : public Component {
 public:
  void OnCreated() override { SetEnabled(gameSettings().Flag(SettingNames::Developer)); }

  void OnFrame() override {
    const Input& input = *engine().input;
    DebugSettings& settings = DebugSettings::Instance();
    GameScene& song = *object().Get<GameScene>();
    if (input.KeyDown("A") && song.IsPlaying()) song.FinishLevel();
    if (input.KeyDown("Q")) settings.isCheatInGame = true;
    if (input.KeyDown("W")) settings.isCheatInGame = false;
    if (input.KeyDown("G")) song.SetPace(5);
    if (input.KeyDown("H")) song.SetPace(1);
    if (input.KeyDown("P")) EventBus::Publish(EventNames::Shake, 0);
  }
};

const Registered<SongKeys> registered{"SongKeys"};

}  // namespace

}  // namespace skip
